// The designer of form definitions: someone takes the scan of a form, marks its fields on the
// pages, names them, tries them with test data, and saves a ".frm" file that the program prints on.
//
// A definition is edited as a table or as text; each is made from the other when the user changes
// over, so both are always the same definition.
#pragma once

#include "print/form_definition_text.h"
#include "print/windows/form_view.h"

class QCheckBox;
class QComboBox;
class QDoubleSpinBox;
class QLabel;
class QLineEdit;
class QPlainTextEdit;
class QPushButton;
class QRadioButton;
class QStackedWidget;
class _TKomLineGOX;
class _TTabela;

class FormDesigner : public TViewFormBMP
{
    Q_OBJECT

public:
    FormDesigner(const WindowServices &services, QWidget *owner);

    /// The definition as it would be saved.
    QStringList lines();

public Q_SLOTS:
    /// Asks before changes are lost.
    void reject() override;

private:
    // --- Making the window
    void makeCommands();
    QWidget *makeDefinition();
    QLayout *makeHeader();
    QWidget *makeFieldTable();
    QLayout *makePageTools();
    QLayout *makePageTables();
    QLayout *makeFontTools();

    // --- The definition
    void load(const _TSetP_BitMap &form);
    bool isText() const;
    void takeHeader();
    void showForm(QWidget *shown);
    void showAsText(const QStringList &lines);
    void showAsTable(const _TSetP_BitMap &form);
    void toText();
    void toTable();
    _TSetP_BitMap current();
    bool isSound(const _TSetP_BitMap &form);
    void changed();
    void markChanged(bool isChanged);
    void drawPages();

    // --- Files
    void SBNewFormClick();
    void SBReadFormClick();
    bool SBSaveFormClick();
    bool mayGoOn();
    void readTestData();
    void saveTestData();
    void editTestData();

    // --- Pages
    void SBAddObrazClick();
    void addPage(FormPage page);
    void SBDelObrazClick();
    QString imageInFolder(const QString &chosen);
    void choosePage(int index);
    void takePageTables();
    FormPage *chosenPage();

    // --- Fields
    QStringList fieldLines();
    bool isAccepted();
    void placeField(int page, QPointF place);
    void describeFont();
    void insertFont(bool onlyWhereEmpty);
    void chooseOptions();

    const WindowServices &services_;
    _TSetP_BitMap form_; ///< its pages and its size; the fields are in the table
    _TSetP testData_;
    bool isChanged_ = false;
    bool isLoading_ = false;
    QFont font_; ///< for new fields
    QColor colour_ = Qt::black;

    _TSetP fieldRow_;
    _TSetP blockRow_;
    _TSetP pointRow_;
    QWidget *definition_;
    QLineEdit *EKoment_;
    QDoubleSpinBox *w_mm_;
    QDoubleSpinBox *h_mm_;
    QComboBox *Frm_dpi_;
    QRadioButton *RB_Tab_;
    QRadioButton *RB_tekst_;
    QStackedWidget *forms_; ///< the table or the text
    _TTabela *fieldTable_;
    QPlainTextEdit *MemoDefP_;
    QWidget *pageTools_;
    QComboBox *CBFileList_;
    QPushButton *SBAddObraz_;
    QPushButton *SBDelObraz_;
    QLabel *LRozmiarStrony_;
    QCheckBox *CBResource_;
    QLineEdit *resource_;
    _TTabela *blocks_;
    _TTabela *points_;
    QLabel *fontText_;
    QLabel *hint_;
    _TKomLineGOX *KomLine_;
    QAction *preview_ = nullptr;
    QAction *testSwitch_ = nullptr;
    QAction *imageSwitch_ = nullptr;
    QAction *emptySwitch_ = nullptr;
};
