// The upper edge of a window that has no border from the system. The window is dragged by it, and
// drawn in one piece with it.
#pragma once

#include <QWidget>

#include <optional>

class WindowHeader : public QWidget
{
    Q_OBJECT

public:
    using QWidget::QWidget;

    /// Called when the window is painted, which needs Qt::WA_TranslucentBackground for its corners.
    void paintWindow() const;

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;

private:
    std::optional<QPoint> grabbedAt_; ///< while it is dragged
};
