#include "toolkit/question_box.h"

#include "platform/program_info.h"
#include "toolkit/input_filter.h"
#include "toolkit/look.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QPainter>
#include <QPrinter>
#include <QRegularExpression>
#include <QScreen>
#include <QScrollArea>
#include <QScrollBar>
#include <QVBoxLayout>

#include <algorithm>
#include <array>

using namespace Qt::StringLiterals;

namespace
{

constexpr int mostButtons = 6;
constexpr int narrowest = 300;
constexpr int narrowestButton = 86;
constexpr int comfortableWidth = 620;

QStringList captions(const QString &buttons)
{
    QStringList list = buttons.split(u'|');
    if (list.last().isEmpty())
        list.removeLast();
    return list.mid(0, mostButtons);
}

QIcon picture(MessageIcon message)
{
    constexpr std::array names = {"confirm"_L1,  "error"_L1,       "exclamation"_L1,
                                  "warning"_L1,  "information"_L1, "question"_L1,
                                  "no-entry"_L1, "stop"_L1,        "pause"_L1};
    return Look::icon("message-"_L1 + names[size_t(message) - 1]);
}

/// The widest line of a text, in pixels.
qreal widthOf(const QStringList &lines, const QFontMetricsF &metrics)
{
    qreal width = 0;
    for (const QString &line : lines)
        width = std::max(width, metrics.horizontalAdvance(line));
    return width;
}

/// Prints lines one below the other in the largest type, up to 10 points, that holds the widest.
bool printLines(QPrinter &printer, const QStringList &lines)
{
    QPainter painter;
    if (!painter.begin(&printer))
        return false;
    const QRectF page = printer.pageRect(QPrinter::DevicePixel);
    QFont font = Look::fixedFont();
    while (font.pointSizeF() > 5 && widthOf(lines, QFontMetricsF(font, &printer)) > page.width())
        font.setPointSizeF(font.pointSizeF() - 0.5);
    painter.setFont(font);

    const QFontMetricsF metrics(font, &printer);
    qreal top = 0;
    for (const QString &line : lines) {
        if (top + metrics.height() > page.height()) {
            if (!printer.newPage())
                return false;
            top = 0;
        }
        painter.drawText(QPointF(0, top + metrics.ascent()), line);
        top += metrics.lineSpacing();
    }
    return painter.end() && printer.printerState() != QPrinter::Error;
}

} // namespace

TMessQuest::TMessQuest(QWidget *owner, const Question &question, Prompter &prompter)
    : QDialog(owner)
    , question_(question)
    , prompter_(prompter)
{
    // Without a title the system would show the name of the program's file.
    setWindowTitle(question.caption.isEmpty() ? programTitle() : question.caption);
    question_.text.remove(u'\r');

    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(Look::margin, Look::margin, Look::margin, Look::margin);
    column->setSpacing(Look::margin);
    column->addWidget(makeMessage(), 1);
    column->addLayout(makeButtons());

    if (!buttons_.isEmpty()) {
        const bool known = question.defaultButton >= 1 && question.defaultButton <= buttons_.size();
        QPushButton *first = buttons_.at(known ? question.defaultButton - 1 : 0);
        first->setDefault(true);
        first->setFocus();
    }
    // The arrow keys scroll a long text; Enter presses the default button all the same.
    if (auto *area = findChild<QScrollArea *>())
        area->setFocus();
    if (question.offset)
        moveToOffset(*question.offset);
}

Answer TMessQuest::Run()
{
    if (question_.beep)
        QApplication::beep();
    const int button = exec();
    Answer answer{button};
    if (button > 0) {
        for (const QCheckBox *box : std::as_const(checkBoxes_))
            answer.states += box->isChecked() ? u'1' : u'0';
    }
    return answer;
}

QSize TMessQuest::largestMessage() const
{
    return screen()->availableSize() * 0.8;
}

/// A message that is larger than the screen scrolls.
QWidget *TMessQuest::makeMessage()
{
    auto *message = new QWidget;
    auto *row = new QHBoxLayout(message);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(Look::margin);
    if (question_.icon != MessageIcon::None) {
        auto *image = new QLabel;
        image->setObjectName(u"Image"_s);
        image->setPixmap(picture(question_.icon).pixmap(QSize(32, 32), devicePixelRatio()));
        row->addWidget(image, 0, Qt::AlignTop);
    }
    auto *column = new QVBoxLayout;
    column->setSpacing(Look::gap);
    column->addStretch();
    row->addLayout(column, 1);
    addText(column, question_.text);
    for (const QString &line : std::as_const(question_.lines)) {
        if (line.startsWith("[X]"_L1))
            addCheckBox(column, line.mid(3).trimmed());
        else
            addText(column, line);
    }
    column->addStretch();

    const QSize most = largestMessage();
    const QSize size = message->sizeHint().expandedTo(QSize(narrowest, 0));
    message->setMinimumSize(size);
    if (size.boundedTo(most) == size)
        return message;
    auto *area = new QScrollArea;
    area->setFrameShape(QFrame::NoFrame);
    area->setWidget(message);
    const int bar = area->verticalScrollBar()->sizeHint().width();
    area->setMinimumSize((size + QSize(bar, bar)).boundedTo(most));
    return area;
}

void TMessQuest::addText(QVBoxLayout *column, const QString &text)
{
    auto *label = new QLabel(text);
    label->setObjectName(u"Mess"_s);
    label->setTextFormat(Qt::PlainText);
    if (question_.font)
        label->setFont(*question_.font);
    const QFontMetricsF metrics(label->font());
    constexpr int besideText = 32 + Look::margin + 20; // the picture, and a scroll bar
    const int comfortable = std::min(comfortableWidth, largestMessage().width() - besideText);
    if (!question_.font && widthOf(text.split(u'\n'), metrics) > comfortable) {
        static const QRegularExpression blanks(u"\\s"_s);
        const int longestWord = int(widthOf(text.split(blanks), metrics)) + 2;
        const int width = std::max(comfortable, longestWord); // a path has no place to break
        label->setWordWrap(true);
        label->setMinimumSize(width, label->heightForWidth(width));
    }
    column->addWidget(label);
}

void TMessQuest::addCheckBox(QVBoxLayout *column, const QString &caption)
{
    const qsizetype index = checkBoxes_.size();
    const QString states = question_.states.trimmed();
    auto *box = new QCheckBox(caption);
    box->setChecked(index < states.size() && states.at(index) == u'1');
    checkBoxes_ += box;
    column->addWidget(box);
}

QLayout *TMessQuest::makeButtons()
{
    int widest = narrowestButton;
    int together = 0;
    for (QString caption : captions(question_.buttons)) {
        if (question_.number > 0 && buttons_.size() + 1 == question_.defaultButton)
            caption += u" (%1)"_s.arg(question_.number);
        auto *button = new QPushButton(caption);
        buttons_ += button;
        const int answer = int(buttons_.size());
        connect(button, &QPushButton::clicked, this, [this, answer] { done(answer); });
        button->installEventFilter(this);
        widest = std::max(widest, button->sizeHint().width());
        together += button->sizeHint().width() + Look::gap;
    }

    auto *row = new QBoxLayout(QBoxLayout::LeftToRight);
    row->setSpacing(Look::gap);
    if (question_.printable) {
        auto *print = new QPushButton(Look::icon(u"print"_s), u"&Drukuj"_s);
        print->setObjectName(u"BBPrint"_s);
        connect(print, &QPushButton::clicked, this, &TMessQuest::BBPrintClick);
        row->addWidget(print);
    }
    row->addStretch();
    if (together > screen()->availableSize().width() * 0.8)
        row->setDirection(QBoxLayout::TopToBottom);
    const bool equal = widest * buttons_.size() <= comfortableWidth;
    for (QPushButton *button : std::as_const(buttons_)) {
        if (equal)
            button->setMinimumWidth(widest);
        row->addWidget(button);
    }
    return row;
}

void TMessQuest::moveToOffset(QPoint offset)
{
    const QRect visible = screen()->availableGeometry();
    const QSize size = sizeHint();
    QPoint corner = (parentWidget() ? parentWidget()->window()->pos() : visible.topLeft()) + offset;
    if (corner.x() + size.width() > visible.right())
        corner.setX(std::max(visible.left(), visible.right() - size.width() - 10));
    if (corner.y() + size.height() > visible.bottom())
        corner.setY(std::max(visible.top(), visible.bottom() - size.height() - 10));
    move(corner);
}

/// The underlined letter of a button presses it without Alt too.
QPushButton *TMessQuest::buttonOf(const QKeyEvent &key) const
{
    if (key.modifiers() != Qt::NoModifier)
        return nullptr;
    const QKeySequence letter(Qt::ALT | Qt::Key(key.key()));
    for (QPushButton *button : findChildren<QPushButton *>())
        if (QKeySequence::mnemonic(button->text()) == letter)
            return button;
    return nullptr;
}

/// Neither the blanks and letters of a text nor the Enter behind it are an answer, nor is the
/// Shift+Enter before the next row of a table.
bool TMessQuest::isText(const QKeyEvent &key)
{
    const bool isEnter = key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter;
    if (!isEnter && !isTyped(key))
        return false;
    const bool isForRow = isEnter && key.modifiers() & Qt::ShiftModifier;
    return typing_.takes((isEnter && !isForRow) || key.key() == Qt::Key_Space || buttonOf(key));
}

bool TMessQuest::eventFilter(QObject *button, QEvent *event)
{
    return (event->type() == QEvent::KeyPress && isText(*static_cast<QKeyEvent *>(event))) ||
           QDialog::eventFilter(button, event);
}

void TMessQuest::keyPressEvent(QKeyEvent *event)
{
    if (isText(*event))
        return;
    if (QPushButton *button = buttonOf(*event))
        button->click();
    else
        QDialog::keyPressEvent(event);
}

void TMessQuest::BBPrintClick()
{
    QPrinter printer(QPrinter::HighResolution);
    printer.setDocName(windowTitle());
    if (!prompter_.choosePrinter(this, printer))
        return;
    if (!printLines(printer,
                    QStringList{question_.caption, QString()} + question_.text.split(u'\n')))
        prompter_.MsgBoxError(u"Wystąpił błąd podczas sporządzania wydruku !"_s, {}, u"Błąd !!!"_s);
}
