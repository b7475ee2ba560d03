#include "print/windows/report_edit.h"

#include "print/text_file.h"
#include "toolkit/look.h"

#include <QMimeData>
#include <QPainter>
#include <QScrollBar>
#include <QTextBlock>

#include <algorithm>

using namespace Qt::StringLiterals;

static constexpr QColor viewColour{255, 242, 236};

ReportEdit::ReportEdit(QWidget *parent)
    : QPlainTextEdit(parent)
{
    setLineWrapMode(NoWrap);
    setTabChangesFocus(true);
    document()->setDocumentMargin(Look::margin); // counts as a change until a text is loaded
    load({}, false);
}

void ReportEdit::setLines(const QStringList &lines)
{
    // A line may hold several; then the text would have more of them than the list.
    lines_ = lines.join(u'\n').split(u'\n');
    edited_ = isEdited();
    load(isEditing() ? lines_ : withoutMarkup(lines_), isEditing());
}

QStringList ReportEdit::lines() const
{
    return isEditing() ? toPlainText().split(u'\n') : lines_;
}

void ReportEdit::setEditing(bool editing)
{
    if (editing == isEditing())
        return;
    edited_ = isEdited();
    lines_ = lines();
    const int line = textCursor().blockNumber();
    const int column = textCursor().positionInBlock();
    const int scrolled = verticalScrollBar()->value();

    load(editing ? lines_ : withoutMarkup(lines_), editing);
    const QTextBlock block = document()->findBlockByNumber(line);
    const qsizetype sameColumn = editing ? RawColumnOf(lines_[line], column + 1) - 1 : column;
    QTextCursor caret(block);
    caret.setPosition(block.position() + std::min(int(sameColumn), block.length() - 1));
    setTextCursor(caret);
    verticalScrollBar()->setValue(scrolled);
}

void ReportEdit::load(const QStringList &text, bool editable)
{
    // The caret is there in both cases, to select text by keyboard.
    setTextInteractionFlags(editable ? Qt::TextEditorInteraction
                                     : Qt::TextSelectableByMouse | Qt::TextSelectableByKeyboard);
    const QColor &ground = editable ? Look::surface : viewColour;
    setStyleSheet(u"ReportEdit { background: %1; border: none; }"_s.arg(ground.name()));
    setPlainText(text.join(u'\n'));
}

std::optional<TextSelection> ReportEdit::selection() const
{
    const QTextCursor selected = textCursor();
    const bool isMatch = selected.selectionStart() == found_.selectionStart() &&
                         selected.selectionEnd() == found_.selectionEnd();
    if (!selected.hasSelection() || isMatch)
        return {};
    const auto place = [this, shown = lines()](int position) {
        const QTextBlock block = document()->findBlock(position);
        const int column = position - block.position() + 1;
        const bool isRaw = isEditing();
        return std::pair(block.blockNumber() + 1,
                         isRaw ? column : int(RawColumnOf(shown[block.blockNumber()], column)));
    };
    const auto [firstLine, firstColumn] = place(selected.selectionStart());
    const auto [lastLine, lastColumn] = place(selected.selectionEnd() - 1);
    return TextSelection{firstLine, firstColumn, lastLine, lastColumn};
}

bool ReportEdit::findText(const QString &text, QTextDocument::FindFlags flags, bool up)
{
    const QTextCursor caret = textCursor();
    const int start = caret.selectionStart();
    const int length = caret.selectionEnd() - start;
    int from = start + (length > 0 ? 1 : 0);
    if (up) { // the match must end before the caret, but may lie within a longer selection
        const int end = length > text.size() ? start + int(text.size()) - 1 : start;
        from = end - int(text.size()) + 1;
        flags |= QTextDocument::FindBackward;
    }
    const QTextCursor found = from < 0 ? QTextCursor() : document()->find(text, from, flags);
    if (found.isNull())
        return false;
    setTextCursor(found);
    found_ = found;
    return true;
}

void ReportEdit::insertFromMimeData(const QMimeData *source)
{
    QStringList lines = source->text().split(u'\n');
    std::transform(lines.begin(), lines.end(), lines.begin(), withoutTabs);
    insertPlainText(lines.join(u'\n'));
}

void ReportEdit::keyPressEvent(QKeyEvent *event)
{
    if (event->key() != Qt::Key_Insert || event->modifiers() != Qt::NoModifier || !isEditing()) {
        QPlainTextEdit::keyPressEvent(event);
        return;
    }
    setOverwriteMode(!overwriteMode());
    Q_EMIT overwriteChanged();
}

/// A line that is no text tells pages apart.
void ReportEdit::paintEvent(QPaintEvent *event)
{
    QPlainTextEdit::paintEvent(event);
    if (isEditing())
        return;
    QPainter painter(viewport());
    painter.setPen(Look::accent);
    for (QTextBlock block = firstVisibleBlock(); block.isValid(); block = block.next()) {
        const double top = blockBoundingGeometry(block).translated(contentOffset()).top();
        if (top > viewport()->height())
            break;
        if (lines_.value(block.blockNumber()).startsWith(BreakMark) && block.blockNumber() > 0)
            painter.drawLine(QLineF(0, top, viewport()->width(), top));
    }
}
