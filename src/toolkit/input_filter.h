// What may be typed or pasted into the text box of a field. Numbers, dates and codes stand as they
// come: with a character left out they would be other ones, so the field judges them whole when the
// box is left. Texts hold what can be written to files, no more than their width. The parameter
// panel has one for each box, the record grid one for its editor.
#pragma once

#include "core/field_set.h"

#include <QValidator>

class QKeyEvent;
class QLineEdit;

/// Whether the key writes something. Some systems report AltGr, with which Polish letters are
/// typed, as Ctrl and Alt.
bool isTyped(const QKeyEvent &key);

/// A value from another program as a user would type it: with ordinary blanks only, an amount
/// without its currency, and a date without what stands behind it.
QString asTyped(QString value, ValueType type);

class InputFilter : public QValidator
{
    Q_OBJECT

public:
    /// Filters the box from now on, with a beep for what it refuses; until setField all is refused.
    explicit InputFilter(QLineEdit *box);

    void setField(const PoleDesc &field);

    /// Puts a text into the box as it is. QLineEdit::setText would be checked like typing.
    void show(const QString &text);

    State validate(QString &text, int &cursor) const override;

Q_SIGNALS:
    /// Of a character that no file can hold, and of those for which there is no room.
    void refused(const QString &why) const;

protected:
    bool eventFilter(QObject *box, QEvent *event) override;

private:
    QString cleaned(QString added) const;
    bool accepts(const QString &added) const;

    QLineEdit *box_;
    InputChars chars_;
    ValueType type_ = ValueType::Text;
    int width_ = 0;
    QString before_; ///< the text as it stands, to tell what a change adds
    bool showing_ = false;
    bool isDoubleClick_ = false; ///< whose button isn't released yet
};
