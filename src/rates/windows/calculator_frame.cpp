#include "rates/windows/calculator_frame.h"

#include "toolkit/look.h"
#include "toolkit/scrolled_page.h"
#include "toolkit/window_header.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QScreen>
#include <QToolButton>
#include <QVBoxLayout>

#include <algorithm>

using namespace Qt::StringLiterals;

static QToolButton *headerButton(const QString &name, const QString &text, const QString &hint)
{
    auto *button = new QToolButton;
    button->setObjectName(name);
    button->setText(text);
    button->setToolTip(hint);
    button->setAutoRaise(true);
    button->setFocusPolicy(Qt::TabFocus);
    return button;
}

CalculatorFrame::CalculatorFrame(const QString &name, QWidget *owner)
    : QWidget(owner, (owner ? Qt::Dialog : Qt::Window) | Qt::FramelessWindowHint)
    , header_(makeHeader(name))
    , content_(nullptr)
{
    setAttribute(Qt::WA_TranslucentBackground);
    auto *controls = new QWidget;
    content_ = new QVBoxLayout(controls);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(1, 1, 1, 1);
    layout->setSpacing(0);
    layout->addWidget(header_);
    content_->setContentsMargins(Look::margin, Look::margin, Look::margin, Look::margin);
    content_->setSpacing(Look::gap);
    layout->addWidget(new ScrolledPage(controls), 1);
    // On the way from one window of ours to another, none is active for a moment.
    leaving_.setSingleShot(true);
    leaving_.setInterval(300);
    leaving_.callOnTimeout(this, &CalculatorFrame::hideFromOthers);
    connect(qApp, &QGuiApplication::applicationStateChanged, &leaving_,
            [this](Qt::ApplicationState state) {
                if (state == Qt::ApplicationActive)
                    leaving_.stop();
                else
                    leaving_.start();
            });
}

WindowHeader *CalculatorFrame::makeHeader(const QString &name)
{
    auto *header = new WindowHeader;
    header->setObjectName(u"PanNagWin"_s);
    header->setCursor(Qt::SizeAllCursor);
    header->setStyleSheet(uR"(
QLabel { color: %1; font-size: 12pt; font-weight: bold; }
QToolButton { color: %1; border: none; border-radius: 4px; padding: 5px 10px; }
QToolButton:hover, QToolButton:focus { background: rgba(255, 255, 255, 50); }
)"_s.arg(Look::surface.name()));
    QToolButton *help = headerButton(u"TBtnHelp"_s, u"Pomoc"_s, u"F1"_s);
    QToolButton *exit = headerButton(u"LabExit"_s, u"X"_s, u"Esc"_s);
    for (QToolButton *button : {help, exit})
        button->setCursor(Qt::ArrowCursor);
    connect(help, &QToolButton::clicked, this, &CalculatorFrame::TBtnHelpClick);
    connect(exit, &QToolButton::clicked, this, &QWidget::close);

    auto *layout = new QHBoxLayout(header);
    layout->setContentsMargins(Look::margin, Look::gap, Look::gap, Look::gap);
    layout->addWidget(new QLabel(name));
    layout->addStretch();
    layout->addWidget(help);
    layout->addWidget(exit);
    return header;
}

/// A window that the calculator has opened needs it behind itself.
void CalculatorFrame::hideFromOthers()
{
    if (!QApplication::activeModalWidget())
        hide();
}

void CalculatorFrame::showEvent(QShowEvent *event)
{
    QWidget::showEvent(event);
    if (std::exchange(isPlaced_, true))
        return;
    const QRect room = screen()->availableGeometry();
    resize(sizeHint().boundedTo(room.size()));
    // On a screen that is too small, the header is what must be seen.
    const QPoint place = room.center() - rect().center();
    move(place.x(), std::max(place.y(), room.top()));
}

void CalculatorFrame::keyPressEvent(QKeyEvent *event)
{
    if (event->key() == Qt::Key_Escape)
        close();
    else if (event->key() == Qt::Key_F1)
        TBtnHelpClick();
    else
        QWidget::keyPressEvent(event);
}

void CalculatorFrame::paintEvent(QPaintEvent *)
{
    header_->paintWindow();
}
