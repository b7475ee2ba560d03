#include "rates/windows/calculator_frame.h"

#include "toolkit/look.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QPainter>
#include <QScreen>
#include <QToolButton>
#include <QVBoxLayout>
#include <QWindow>

#include <optional>

using namespace Qt::StringLiterals;

namespace
{

constexpr int cornerRadius = 8;

/// Takes its window along when it is dragged.
class Header : public QWidget
{
public:
    using QWidget::QWidget;

protected:
    void mousePressEvent(QMouseEvent *event) override
    {
        if (event->button() != Qt::LeftButton)
            return;
        // Wayland lets nobody else move a window. Elsewhere the window manager would take the focus
        // while it does, as another program would.
        if (QGuiApplication::platformName().startsWith(u"wayland"))
            window()->windowHandle()->startSystemMove();
        else
            grabbedAt_ = event->globalPosition().toPoint() - window()->pos();
    }
    void mouseMoveEvent(QMouseEvent *event) override
    {
        if (grabbedAt_)
            window()->move(event->globalPosition().toPoint() - *grabbedAt_);
    }
    void mouseReleaseEvent(QMouseEvent *) override { grabbedAt_.reset(); }

private:
    std::optional<QPoint> grabbedAt_;
};

QToolButton *headerButton(const QString &name, const QString &text, const QString &hint)
{
    auto *button = new QToolButton;
    button->setObjectName(name);
    button->setText(text);
    button->setToolTip(hint);
    button->setAutoRaise(true);
    button->setFocusPolicy(Qt::TabFocus);
    return button;
}

} // namespace

CalculatorFrame::CalculatorFrame(const QString &name, QWidget *owner)
    : QWidget(owner, (owner ? Qt::Dialog : Qt::Window) | Qt::FramelessWindowHint)
    , header_(makeHeader(name))
    , content_(new QVBoxLayout)
{
    setAttribute(Qt::WA_TranslucentBackground);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(1, 1, 1, 1);
    layout->setSpacing(0);
    layout->addWidget(header_);
    content_->setContentsMargins(Look::margin, Look::margin, Look::margin, Look::margin);
    content_->setSpacing(Look::gap);
    layout->addLayout(content_, 1);
    connect(qApp, &QGuiApplication::applicationStateChanged, this,
            &CalculatorFrame::programStateChanged);
}

QWidget *CalculatorFrame::makeHeader(const QString &name)
{
    auto *header = new Header;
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

/// Our own windows may become active, and those that the calculator has opened need it behind them.
void CalculatorFrame::programStateChanged(Qt::ApplicationState state)
{
    if (state != Qt::ApplicationActive && !QApplication::activeModalWidget())
        hide();
}

void CalculatorFrame::showEvent(QShowEvent *event)
{
    QWidget::showEvent(event);
    if (std::exchange(isPlaced_, true))
        return;
    const QRect room = screen()->availableGeometry();
    resize(sizeHint().boundedTo(room.size()));
    move(room.center() - rect().center());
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
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    const QRectF frame = QRectF(rect()).adjusted(0.5, 0.5, -0.5, -0.5);
    painter.setPen(Look::accent);
    painter.setBrush(Look::ground);
    painter.drawRoundedRect(frame, cornerRadius, cornerRadius);
    painter.setClipRect(0, 0, width(), header_->geometry().bottom());
    painter.setBrush(Look::accent);
    painter.drawRoundedRect(frame, cornerRadius, cornerRadius);
}
