#include "toolkit/window_header.h"

#include "toolkit/look.h"

#include <QGuiApplication>
#include <QMouseEvent>
#include <QPainter>
#include <QWindow>

static constexpr int cornerRadius = 8;

void WindowHeader::paintWindow() const
{
    QPainter painter(window());
    painter.setRenderHint(QPainter::Antialiasing);
    const QRectF frame = QRectF(window()->rect()).adjusted(0.5, 0.5, -0.5, -0.5);
    painter.setPen(Look::accent);
    painter.setBrush(Look::ground);
    painter.drawRoundedRect(frame, cornerRadius, cornerRadius);
    painter.setClipRect(0, 0, window()->width(), geometry().bottom() + 1);
    painter.setBrush(Look::accent);
    painter.drawRoundedRect(frame, cornerRadius, cornerRadius);
}

void WindowHeader::mousePressEvent(QMouseEvent *event)
{
    if (event->button() != Qt::LeftButton)
        return;
    // Wayland lets nobody else move a window. Elsewhere the window manager would take the focus
    // while it does, and the program would look as if the user had turned to another one.
    if (QGuiApplication::platformName().startsWith(u"wayland"))
        window()->windowHandle()->startSystemMove();
    else
        grabbedAt_ = event->globalPosition().toPoint() - window()->pos();
}

void WindowHeader::mouseMoveEvent(QMouseEvent *event)
{
    if (grabbedAt_)
        window()->move(event->globalPosition().toPoint() - *grabbedAt_);
}

void WindowHeader::mouseReleaseEvent(QMouseEvent *)
{
    grabbedAt_.reset();
}
