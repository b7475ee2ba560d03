#include "toolkit/grid_delegate.h"

#include "core/text_tools.h"
#include "toolkit/index_definition.h"
#include "toolkit/input_filter.h"
#include "toolkit/look.h"
#include "toolkit/record_grid.h"

#include <QApplication>
#include <QClipboard>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPainter>
#include <QTextLayout>

using namespace Qt::StringLiterals;

namespace
{

constexpr int padding = 5;
constexpr int buttonWidth = 18;
constexpr QColor lines{223, 229, 236};

/// Keys with which the grid is steered, also while a cell is being typed.
bool steersGrid(const QKeyEvent &key)
{
    if (key.matches(QKeySequence::Paste))
        return isTable(QApplication::clipboard()->text());
    switch (key.key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
    case Qt::Key_Tab:
    case Qt::Key_Backtab:
    case Qt::Key_Escape:
    case Qt::Key_Up:
    case Qt::Key_Down:
    case Qt::Key_PageUp:
    case Qt::Key_PageDown: return true;
    case Qt::Key_L: return isDictionaryKey(key);
    case Qt::Key_Y:
    case Qt::Key_Backslash: return key.modifiers() == Qt::ControlModifier;
    default: return false;
    }
}

bool isMomentary(Qt::FocusReason reason)
{
    return reason == Qt::ActiveWindowFocusReason || reason == Qt::MenuBarFocusReason ||
           reason == Qt::PopupFocusReason;
}

/// Right behind the last character leads on, as it does in spreadsheets; held down, it only gets
/// there.
bool leadsOn(const QKeyEvent &key, const QLineEdit &box)
{
    return key.key() == Qt::Key_Right && !(key.modifiers() & ~Qt::KeypadModifier) &&
           !key.isAutoRepeat() && !box.hasSelectedText() &&
           box.cursorPosition() == box.text().size();
}

} // namespace

GridDelegate::GridDelegate(_TTabela &grid)
    : QStyledItemDelegate(&grid)
    , grid_(grid)
{
}

QRect GridDelegate::dictionaryButton(const QRect &cell)
{
    return cell.adjusted(cell.width() - buttonWidth, 0, 0, 0);
}

/// A text that blanks push to the end of its field is an amount, too.
static Qt::Alignment alignmentOf(const PoleDesc &field, const QString &words)
{
    const bool isPushed = words.startsWith(u' ') && words.size() == field.Width;
    return Qt::AlignVCenter |
           (isNumber(field.ValueType) || isPushed ? Qt::AlignRight : Qt::AlignLeft);
}

void drawGridCell(QPainter &painter, const QRect &cell, const QColor &background)
{
    painter.fillRect(cell, background);
    painter.setPen(lines);
    painter.drawLine(cell.topRight(), cell.bottomRight());
    painter.drawLine(cell.bottomLeft(), cell.bottomRight());
}

void drawGridText(QPainter &painter, const QRect &cell, const PoleDesc &field, QStringView text,
                  bool wraps)
{
    const QRect room = cell.adjusted(padding, 0, -padding, 0);
    // Texts may be aligned by the blanks before them.
    const QString words =
        isNumber(field.ValueType) ? text.trimmed().toString() : StripTrailingBlanks(text);
    const int flags = int(alignmentOf(field, words));
    if (wraps)
        painter.drawText(room, flags | Qt::TextWordWrap, words);
    else
        painter.drawText(room, flags,
                         painter.fontMetrics().elidedText(words, Qt::ElideRight, room.width()));
}

QColor GridDelegate::background(const QStyleOptionViewItem &option, const QModelIndex &index) const
{
    const int col = index.column() + 1;
    const int row = index.row() + 1;
    if (grid_.rows().isRefused(col, row))
        return Look::error;
    const QColor own = grid_.OnCellColour ? grid_.OnCellColour(col, row) : QColor();
    if (own.isValid())
        return own;
    if (grid_.TintEvery > 0 && row % grid_.TintEvery == 0)
        return Look::tint;
    return option.palette.color(QPalette::Base);
}

void GridDelegate::paint(QPainter *painter, const QStyleOptionViewItem &option,
                         const QModelIndex &index) const
{
    const int col = index.column() + 1;
    const int row = index.row() + 1;
    const bool isCurrent = index == grid_.currentCell();
    QRect cell = option.rect;
    drawGridCell(*painter, cell, background(option, index));
    if (option.state & QStyle::State_Selected && !isCurrent) {
        QColor veil = Look::accent;
        veil.setAlpha(38);
        painter->fillRect(cell, veil);
    }
    const bool hasFocus = grid_.hasFocus() || grid_.isAncestorOf(QApplication::focusWidget());
    if (isCurrent && (hasFocus || !grid_.isReadOnly(col))) {
        painter->setPen(QPen(hasFocus ? Look::accent : Look::border, 2));
        painter->drawRect(cell.adjusted(1, 1, -1, -1));
    }
    if (isCurrent && grid_.offersDictionary()) {
        QStyleOption arrow = option;
        arrow.rect = dictionaryButton(cell).adjusted(4, 0, -4, 0);
        QApplication::style()->drawPrimitive(QStyle::PE_IndicatorArrowDown, &arrow, painter);
        cell.setRight(dictionaryButton(cell).left());
    }
    painter->setFont(option.font);
    const QColor own = grid_.OnTextColour ? grid_.OnTextColour(col, row) : QColor();
    const bool isQuiet = grid_.RowIsMarked(row) || !grid_.isEnabled();
    painter->setPen(isQuiet ? Look::quietText : own.isValid() ? own : Look::text);
    drawGridText(*painter, cell, grid_.FieldSet().GetDesc(col), grid_.rows().cell(col, row),
                 wrapsTexts);
}

QSize GridDelegate::sizeHint(const QStyleOptionViewItem &option, const QModelIndex &index) const
{
    const QRect room(0, 0, wrapsTexts ? grid_.columnWidth(index.column()) - 2 * padding : 10000,
                     10000);
    const QString text = index.data().toString().trimmed();
    const QRect needed =
        option.fontMetrics.boundingRect(room, wrapsTexts ? Qt::TextWordWrap : 0, text);
    return needed.size() + QSize(2 * padding + 1, padding + 1);
}

// --- Typing

QWidget *GridDelegate::createEditor(QWidget *parent, const QStyleOptionViewItem &option,
                                    const QModelIndex &index) const
{
    const PoleDesc &field = grid_.FieldSet().GetDesc(index.column() + 1);
    auto *box = new QLineEdit(parent);
    box->setFrame(false);
    box->setFont(option.font);
    box->setAlignment(alignmentOf(field, {}));
    box->setTextMargins(padding - 2, 0, padding - 2, 0);
    auto *filter = new InputFilter(box);
    filter->setField(field);
    connect(box, &QLineEdit::textEdited, &grid_, &_TTabela::typed);
    connect(filter, &InputFilter::refused, &grid_, [this](const QString &why) {
        grid_.Test_ib({99, grid_.CurCol(), why});
    });
    return box;
}

/// What is typed is in the cell already, but for the blanks around it.
void GridDelegate::setEditorData(QWidget *editor, const QModelIndex &index) const
{
    const QString text = index.data().toString().trimmed();
    if (static_cast<QLineEdit *>(editor)->text().trimmed() != text)
        editor->findChild<InputFilter *>()->show(text);
}

void GridDelegate::setModelData(QWidget *, QAbstractItemModel *, const QModelIndex &) const
{
    grid_.settleTyped();
}

void GridDelegate::updateEditorGeometry(QWidget *editor, const QStyleOptionViewItem &option,
                                        const QModelIndex &) const
{
    QRect place = option.rect.adjusted(2, 2, -2, -2);
    if (grid_.offersDictionary())
        place.setRight(dictionaryButton(option.rect).left());
    editor->setGeometry(place);
}

bool GridDelegate::eventFilter(QObject *editor, QEvent *event)
{
    if (event->type() == QEvent::KeyPress || event->type() == QEvent::ShortcutOverride) {
        auto *key = static_cast<QKeyEvent *>(event);
        if (!steersGrid(*key) && !leadsOn(*key, *static_cast<QLineEdit *>(editor))) {
            if (event->type() == QEvent::KeyPress)
                grid_.Test_ib(-1);
            return false;
        }
        event->accept();
        if (event->type() == QEvent::KeyPress)
            QCoreApplication::sendEvent(&grid_, event);
        return true;
    }
    // Whoever looks into another window or a menu for a moment goes on typing where he was. A menu
    // gives the keyboard back to the box, and to nobody once that is gone.
    if (event->type() == QEvent::FocusOut &&
        isMomentary(static_cast<QFocusEvent *>(event)->reason()))
        return false;
    return QStyledItemDelegate::eventFilter(editor, event);
}
