// The text in the viewer. While it is read its markup is hidden and a coloured line shows where
// pages begin; while it is edited the markup is text like all else.
#pragma once

#include "print/line_markup.h"

#include <QPlainTextEdit>

class ReportEdit : public QPlainTextEdit
{
    Q_OBJECT

public:
    explicit ReportEdit(QWidget *parent = nullptr);

    /// With their markup.
    void setLines(const QStringList &lines);
    QStringList lines() const;

    void setEditing(bool editing);
    bool isEditing() const { return !isReadOnly(); }
    /// The user has changed the text.
    bool isEdited() const { return edited_ || document()->isModified(); }

    /// What the user has selected of lines(); a match that findText has marked isn't.
    std::optional<TextSelection> selection() const;

    /// Selects the next match below or above the caret; false when there is none.
    bool findText(const QString &text, QTextDocument::FindFlags flags, bool up);

Q_SIGNALS:
    /// The Ins key was pressed: typing replaces what stands there, or no longer.
    void overwriteChanged();

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void insertFromMimeData(const QMimeData *source) override;
    void paintEvent(QPaintEvent *event) override;

private:
    void load(const QStringList &text, bool editable);

    QStringList lines_; ///< while they are read
    bool edited_ = false;
    QTextCursor found_;
};
