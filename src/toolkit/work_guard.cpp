#include "toolkit/work_guard.h"

#include <QAbstractButton>
#include <QApplication>
#include <QKeyEvent>

static constexpr auto stopProperty = "stopsWork";
static constexpr int noticed = 40; // milliseconds

static bool isFromTheUser(const QEvent *event)
{
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
    case QEvent::Wheel:
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
    case QEvent::Shortcut:
    case QEvent::ContextMenu:
    case QEvent::InputMethod:
    case QEvent::DragEnter:
    case QEvent::Drop:
    case QEvent::TouchBegin:
    case QEvent::TabletPress: return true;
    case QEvent::Close: return event->spontaneous();
    default: return false;
    }
}

WorkGuard::WorkGuard(QAbstractButton *stop)
    : stop_(stop)
    , dialogBefore_(QApplication::activeModalWidget())
{
    stop->setProperty(stopProperty, true);
    sinceLast_.start();
    QCoreApplication::instance()->installEventFilter(this);
}

WorkGuard::~WorkGuard()
{
    stop_->setEnabled(false); // too late: the work is done
    letEventsIn();
}

void WorkGuard::letEventsIn()
{
    QCoreApplication::processEvents();
    sinceLast_.start();
}

bool WorkGuard::isDue() const
{
    return sinceLast_.elapsed() >= noticed;
}

/// The window that shows the work, or one that this belongs to.
bool WorkGuard::isNeeded(const QObject *window) const
{
    const QWidget *needed = stop_->window();
    while (needed && needed != window)
        needed = needed->parentWidget();
    return needed;
}

bool WorkGuard::eventFilter(QObject *receiver, QEvent *event)
{
    if (event->type() == QEvent::Close && isNeeded(receiver)) {
        event->ignore(); // whoever closes it, the work would go on in a window that is gone
        return true;
    }
    if (!isFromTheUser(event) || receiver->property(stopProperty).toBool())
        return false;
    // Events come to the native window first and from there to its widgets.
    if (!receiver->isWidgetType() && event->type() != QEvent::Shortcut)
        return false;
    // A question that the work itself asks must be answered.
    const QWidget *dialog = QApplication::activeModalWidget();
    if (dialog && dialog != dialogBefore_)
        return false;
    const bool escape = event->type() == QEvent::KeyPress &&
                        static_cast<QKeyEvent *>(event)->key() == Qt::Key_Escape;
    if (escape && stop_->isVisible())
        stop_->click();
    // What is accepted goes no further; what asks for leave (to close, to drop) is refused it.
    const bool asks = event->type() == QEvent::Close || event->type() == QEvent::DragEnter;
    event->setAccepted(!asks);
    return true;
}
