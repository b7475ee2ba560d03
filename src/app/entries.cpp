#include "app/entries.h"

#include "toolkit/look.h"

#include <QKeyEvent>
#include <QPainter>

using namespace Qt::StringLiterals;

namespace
{

constexpr int padding = 10;
constexpr int badgeWidth = 36;

/// The characters at the front of a rate label that tell where the rates come from.
constexpr int markLength = 4;

QFont bold(QFont font)
{
    font.setBold(true);
    return font;
}

QFont smaller(QFont font)
{
    font.setPointSizeF(font.pointSizeF() * 0.9);
    return font;
}

} // namespace

Entry::Entry(const QString &text, const QString &hint, const QColor &colour)
    : colour_(colour)
{
    setText(text);
    setToolTip(hint);
    setToolTipDuration(6000);
    setCursor(Qt::PointingHandCursor);
    setAttribute(Qt::WA_Hover);
    setFocusPolicy(Qt::StrongFocus);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
}

int Entry::rowHeight() const
{
    return 2 * fontMetrics().height() + padding;
}

/// A button waits for its animation when its shortcut is typed, and keys that follow would be taken
/// by the main window.
bool Entry::event(QEvent *event)
{
    if (event->type() != QEvent::Shortcut)
        return QAbstractButton::event(event);
    click();
    return true;
}

void Entry::keyPressEvent(QKeyEvent *event)
{
    switch (event->key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter: click(); break;
    case Qt::Key_Up:
    case Qt::Key_Left: walk(&QWidget::previousInFocusChain); break;
    case Qt::Key_Down:
    case Qt::Key_Right: walk(&QWidget::nextInFocusChain); break;
    default: QAbstractButton::keyPressEvent(event);
    }
}

/// To the next entry in that direction that takes the keyboard in the same ways. So the arrows
/// don't lead from a calculator to the button that ends the program.
void Entry::walk(QWidget *(QWidget::*step)() const)
{
    for (QWidget *next = (this->*step)(); next != this; next = (next->*step)()) {
        if (!qobject_cast<Entry *>(next) || next->focusPolicy() != focusPolicy() ||
            !next->isVisible())
            continue;
        next->setFocus(Qt::TabFocusReason);
        return;
    }
}

void Entry::paintGround(QPainter &painter) const
{
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    if (isLit()) {
        painter.setBrush(colour_);
        painter.drawRoundedRect(rect(), 6, 6);
    }
    if (hasFocus()) {
        painter.setBrush(Qt::NoBrush);
        painter.setPen(QPen(colour_, 1.5));
        painter.drawRoundedRect(QRectF(rect()).adjusted(1, 1, -1, -1), 5, 5);
    }
}

CalculatorEntry::CalculatorEntry(const QString &caption, const QString &badge, const QString &hint,
                                 const QColor &colour)
    : Entry(caption, hint, colour)
    , badge_(badge)
{
}

QSize CalculatorEntry::sizeHint() const
{
    const int textWidth = fontMetrics().horizontalAdvance(text());
    return {3 * padding + badgeWidth + textWidth, rowHeight()};
}

void CalculatorEntry::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    paintGround(painter);

    const QColor badgeColour = isLit() ? Look::surface : colour_;
    QRectF badge(padding, 0, badgeWidth, fontMetrics().height() + 6);
    badge.moveTop((height() - badge.height()) / 2);
    if (badge_.isEmpty()) {
        // Belongs to the entry above.
        const QPointF corner = badge.center();
        painter.setPen(QPen(badgeColour, 2));
        painter.drawPolyline(QPolygonF{corner - QPointF(0, 12), corner, corner + QPointF(10, 0)});
    } else {
        painter.setPen(Qt::NoPen);
        painter.setBrush(badgeColour);
        painter.drawRoundedRect(badge, 4, 4);
        painter.setPen(isLit() ? colour_ : Look::surface);
        painter.setFont(bold(font()));
        painter.drawText(badge, Qt::AlignCenter, badge_);
    }
    painter.setPen(isLit() ? Look::surface : palette().color(QPalette::WindowText));
    painter.setFont(font());
    painter.drawText(rect().adjusted(2 * padding + badgeWidth, 0, 0, 0),
                     Qt::AlignVCenter | Qt::TextSingleLine, text());
}

RateEntry::RateEntry(const QString &caption, const QString &hint)
    : Entry({}, hint, Look::accent)
    , caption_(caption)
    , hint_(hint)
{
    setAccessibleName(caption);
}

void RateEntry::setLabel(const QString &label)
{
    setText(label);
    const QString mark = label.left(markLength).trimmed();
    setToolTip(mark.isEmpty()   ? hint_
               : mark == u">"_s ? hint_ + u"\n>  stawki z kopii systemowej tabeli"_s
                                : hint_ + u"\n->|  stawki z tabeli użytkownika"_s);
}

QSize RateEntry::sizeHint() const
{
    return {2 * padding + QFontMetrics(smaller(font())).horizontalAdvance(caption_), rowHeight()};
}

void RateEntry::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    paintGround(painter);

    const QRect texts = rect().adjusted(padding, padding / 2, -padding, -padding / 2);
    painter.setPen(isLit() ? Look::surface : Look::quietText);
    painter.setFont(smaller(font()));
    painter.drawText(texts, Qt::AlignTop | Qt::TextSingleLine, caption_);

    const QString rate = text().mid(markLength).trimmed();
    const qsizetype end = rate.indexOf(u'%') + 1;
    QRect line = texts;
    const auto draw = [&](const QString &part, const QFont &partFont, const QColor &colour) {
        painter.setFont(partFont);
        painter.setPen(isLit() ? Look::surface : colour);
        painter.drawText(line, Qt::AlignBottom | Qt::TextSingleLine, part);
        line.setLeft(line.left() + QFontMetrics(partFont).horizontalAdvance(part + u' '));
    };
    if (const QString mark = text().left(markLength).trimmed(); !mark.isEmpty())
        draw(mark, bold(font()), QColor(0xB0521B));
    draw(rate.left(end), bold(font()), Look::accent);
    draw(rate.mid(end).trimmed(), font(), Look::text);
}
