// The designer of form definitions: someone takes the scan of a form, marks its fields on the
// pages, names them, tries them with test data, and saves a ".frm" file that the program prints on.
//
// A definition is edited as a table or as text; each is made from the other when the user changes
// over, so both are always the same definition.
#pragma once

#include "platform/kept_file.h"
#include "print/form_definition.h"
#include "print/windows/form_view.h"

#include <QTimer>

class FieldTable;
class FormTestData;
class InputFilter;
class PageDivision;
class PageList;
class QComboBox;
class QLabel;
class QLineEdit;
class QPlainTextEdit;
class QRadioButton;
class QStackedWidget;
class SampleFont;
class _TKomLineGOX;

class FormDesigner : public TViewFormBMP
{
    Q_OBJECT

public:
    FormDesigner(const WindowServices &services, QWidget *owner);

    /// The definition as it would be saved.
    QStringList lines();
    void keepAtSessionEnd();

public Q_SLOTS:
    /// Asks before changes are lost.
    void reject() override;

protected:
    void SBPageClick(int page) override;
    DrawnPages outputPages() override { return drawn(false); }
    QString pageSuffix() const override { return QStringLiteral(" (Strona-%1)"); }
    int dpi() const override { return form_.dpi; }

private:
    // --- Making the window
    void makeCommands();
    void makeSwitches();
    QWidget *makeDefinition();
    QLayout *makeHeader();

    // --- Table, text and pages
    bool isText() const;
    void load(const _TSetP_BitMap &form);
    void takeTyped();
    void showForm(QWidget *shown);
    void showAsText(const QStringList &lines);
    void showAsTable(const _TSetP_BitMap &form);
    void RB_TabClick();
    void RB_tekstClick();
    _TSetP_BitMap current();
    bool isSound(const _TSetP_BitMap &form);

    // --- What is seen of it
    void refresh();
    DrawnPages drawn(bool withDivision);
    void showCaption();
    void markField();
    void BtnPreviewClick();
    bool isEditing() const;
    void showDefinition(bool on);
    void ImageDblClick(int page, QPointF place);

    // --- Files
    bool isChanged() { return lines() != kept_; }
    bool isAccepted();
    bool AskSaveChanges();
    void startWith(const _TSetP_BitMap &form, const KeptFile &file = KeptFile());
    void SBNewFormClick();
    void SBReadFormClick();
    bool SBSaveFormClick();
    void moveTo(const QString &file);
    void SBtnGetFTPClick();

    const WindowServices &services_;
    _TSetP_BitMap form_; ///< its size and pages; the fields are in their table
    KeptFile file_;
    QStringList kept_; ///< the definition as it is in its file
    QTimer soon_;      ///< draws the pages anew after something was typed
    FormTestData *testData_;

    QWidget *definition_;
    QLineEdit *EKoment_;
    InputFilter *commentFilter_;
    QLineEdit *w_mm_;
    QLineEdit *h_mm_;
    QComboBox *Frm_dpi_;
    QRadioButton *RB_Tab_;
    QRadioButton *RB_tekst_;
    QStackedWidget *forms_; ///< the table or the text
    FieldTable *fields_;
    QPlainTextEdit *MemoDefP_;
    SampleFont *font_;
    PageList *pages_;
    PageDivision *division_;
    _TKomLineGOX *KomLine_;
    QLabel *LHelpBmp_;
    QAction *save_ = nullptr;
    QAction *preview_ = nullptr;
    QAction *edit_ = nullptr;
    QAction *testSwitch_ = nullptr;
    QAction *imageSwitch_ = nullptr;
    QAction *emptySwitch_ = nullptr;
};
