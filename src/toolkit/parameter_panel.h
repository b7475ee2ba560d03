// The parameter panel: one labelled input for each field of a field set, and the way of a value
// from the keyboard into the set. Windows use it wherever a record is typed: headers of documents,
// settings, and the parameter dialog, which is a window around one.
//
// Enter and Tab check a field and go on to the next; a refused field keeps the focus and its text.
// Shift+Tab, Esc and the mouse leave it all the same; the check of the whole panel finds it again.
// What is typed stays in the boxes until then, so the set holds accepted values only.
#pragma once

#include "core/field_set.h"
#include "toolkit/field_hint.h"
#include "toolkit/field_messages.h"
#include "toolkit/look.h"
#include "toolkit/panel_layout.h"

#include <QPointer>
#include <QWidget>

#include <functional>
#include <set>
#include <vector>

class Calendar;
class InputFilter;
class QComboBox;
class QKeyEvent;
class QLabel;
class QLineEdit;

class _TRPar : public QWidget
{
    Q_OBJECT

public:
    /// Serves the set, which must outlive the panel and keep its fields. The inputs are empty until
    /// RecordToControls.
    _TRPar(_TSetP &set, const Calendar &calendar, QWidget *parent = nullptr);

    // --- Routines of the owning window

    using Check = std::function<FieldVerdict(_TRPar &panel)>;
    using Notice = std::function<void(_TRPar &panel)>;

    /// Shows an error as _TKomLineGOX::ShowError does; code -1 clears it. Without it errors only
    /// beep.
    std::function<void(int code, const QString &text)> OnStatusError;
    Check OnFieldCheck;  ///< of a field that the set has accepted
    Check OnRecordCheck; ///< after all fields have passed
    Notice OnFieldEnter;
    Notice OnFieldAccepted;
    Notice OnEscape;
    Notice OnPicked; ///< a value was taken from a dictionary
    /// A key that the panel has no use for; true when the window has used it.
    std::function<bool(int field, QKeyEvent *key)> OnKeyDownOther;

    // --- Where the keyboard goes

    int FirstField = 1;
    int LastField;                 ///< Up, Down and Enter leave the panel beyond these two
    QPointer<QWidget> PrevControl; ///< above the first field
    QPointer<QWidget> NextControl; ///< below the last field
    QPointer<QLabel> HintLabel;    ///< shows the caption and the hint of the field entered
    /// Set by a check routine: the next move goes to the first empty field.
    bool JumpToEmpty = false;

    // --- State

    int CurrentField() const { return current_; }
    int ErrorField() const { return error_; }             ///< 0: none
    bool FieldChanged() const { return fieldChanged_; }   ///< by the last field that was accepted
    QString TextBefore() const { return textBefore_; }    ///< which that field had
    bool FieldNotBlank() const { return fieldNotBlank_; } ///< the last field that was left
    bool Modified() const { return modified_; }           ///< there is input since ClearModified
    bool PanelEnabled() const { return panelEnabled_; }

    // --- Values

    void ControlsToRecord();
    void RecordToControls();
    /// As RecordToControls, with empty boxes in place of zeros.
    void RecordToControlsNoZeros();
    /// Shows the value of one field again, after the set has changed.
    void RecordToControl(int n);
    QByteArray GetFieldValue(int n);
    QString GetFieldText(int n);
    void SetFieldValue(int n, QByteArrayView value);
    void SetFieldText(int n, QStringView text);
    /// Also true for a choice field, which has no text of its own.
    bool IsFieldEmpty(int n) const;
    /// A text stands there that is no value. Nothing may take its place until it is mended.
    bool IsFieldRefused(int n) const;
    /// Another text stands there than the one that was accepted last.
    bool IsFieldTyped(int n) const;
    bool AnyFieldFilled() const;
    /// Choices stay.
    void ClearAll();
    void ClearModified();
    /// A window that fills fields for the user says so.
    void MarkModified() { modified_ = true; }

    // --- Checks and focus

    /// As ControlsToRecord, but a text that is no value would be lost: it is told, and its field
    /// gets the focus.
    bool ReadableToRecord();

    /// Fields may be left by the mouse, or not at all: what was typed there is accepted as by
    /// Enter, or gets the focus.
    bool AcceptTyped();
    /// Checks every field and the record; the first fault is told and gets the focus.
    bool CheckAllFields();
    bool ValidateCurrentField();
    /// The field's own check, which CheckAllFields runs.
    void SetCheckRoutine(int n, Check routine);
    /// The first usable field from n on gets the focus.
    void FocusField(int n);
    /// To the next field (+1), the one before (-1) or none (0); false when the current one is
    /// refused.
    bool MoveField(int step);
    /// Opens the dictionary of the current field.
    void OpenDictionary();

    // --- Appearance

    /// Captions, options and dictionaries may have changed. Happens by itself when the panel is
    /// shown.
    void Relayout();
    /// Lets the captions of the n-th fields of all lines end at one edge, as those of the first do.
    void AlignColumn(int n);
    /// A heading above the field, which then begins a line.
    void AddSectionTitle(int n, const QString &text, const QColor &background = {});
    void AddSectionTitleAt(QStringView fieldName, const QString &text,
                           const QColor &background = {});
    void FreeSectionTitles();
    void SetCaptionColor(const QColor &color);
    void SetCaptionBackground(const QColor &color);
    void SetChoiceListColor(const QColor &color);
    void SetFieldHint(int n, const QString &text);
    void SetFieldHints(FieldHints hints);
    QString FieldHint(int n) const;
    void EnableField(int n, bool enable = true);
    void DisableField(int n) { EnableField(n, false); }
    bool IsFieldEnabled(int n) const;
    void EnableAll(bool enable = true);
    void DisableAll() { EnableAll(false); }
    void ShowField(int n, bool show = true);
    void ShowAll(bool show = true);
    void HideAll() { ShowAll(false); }
    /// The text box or the list of a field; none for an index that no field has.
    QWidget *input(int n) const;

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;
    int heightForWidth(int width) const override;

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    void changeEvent(QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void showEvent(QShowEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    /// The widgets of one field, and what the panel knows of it.
    struct TEdit1 {
        QLabel *caption = nullptr;
        QLabel *title = nullptr;       ///< of the section that the field begins
        QLineEdit *edit = nullptr;     ///< none in a choice field
        InputFilter *filter = nullptr; ///< of the edit
        QAction *dictButton = nullptr; ///< in the edit; seen when the field has a dictionary
        QComboBox *list = nullptr;     ///< only in a choice field
        QString hint;
        QString accepted; ///< the text or choice as it was last shown or accepted
        Check CheckRoutine;
    };

    TEdit1 &row(int n) { return rows_[size_t(n - 1)]; }
    const TEdit1 &row(int n) const { return rows_[size_t(n - 1)]; }
    int count() const { return int(rows_.size()); }
    bool isField(int n) const { return n >= 1 && n <= count(); }
    int fieldOf(const QObject *widget) const;
    bool isLocked(int n) const;
    bool isUsable(int n) const;
    bool anyUsable(int first, int last) const;

    void createRow(int n);
    void describeRow(int n);

    bool readControl(int n);
    void showText(int n, const QString &text);
    QString valueText(int n) const;

    /// What becomes of the keyboard when the current field is refused.
    enum class Refused { Stays, Leaves };
    bool moveField(int step, Refused refused);
    bool acceptCurrentField(Refused refused);
    FieldVerdict checkText(int n, bool wholePanel);
    void acceptInput(int n);
    void refuse(int n, const FieldVerdict &verdict);
    void report(int n, const FieldVerdict &verdict);
    void clearStatus();
    void setErrorField(int n);
    void forgetRefused(int n);

    void scrollTo(int n);
    void enterField(int n);
    void focusInput(int n);
    void selectText(int n);
    bool leaveFor(QWidget *first, QWidget *second);

    bool keyPressed(int n, QKeyEvent *key);
    bool movingKey(int n, const QKeyEvent &key);
    bool goOn();
    bool goBack(Refused refused);
    void emptyBox(int n);
    void nextChoice(int n);
    void choiceChanged(int n, int index);

    void openPicker(int n);
    void takePicked(int n, const QString &key);

    PanelPlan plan(int width) const;
    void flowAgain();
    void placeRows();
    void markRow(int n);
    void selectToReplace(int n);

    _TSetP &set_;
    const Calendar &calendar_;
    std::vector<TEdit1> rows_;
    std::vector<FieldSize> sizes_;
    std::set<int> alignedColumns_{1};
    int inputHeight_ = 0;
    QColor captionColor_ = Look::quietText;
    int current_ = 1;
    int entered_ = 0;      ///< the field that has the focus; 0: none
    bool isFresh_ = false; ///< since it was entered, no key was pressed in it, and no click ended
    int error_ = 0;
    bool fieldChanged_ = false;
    QString textBefore_;
    bool fieldNotBlank_ = false;
    bool modified_ = false;
    bool panelEnabled_ = true;
};
