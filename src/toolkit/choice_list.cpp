#include "toolkit/choice_list.h"

#include <QHelpEvent>
#include <QKeyEvent>
#include <QToolTip>

/// Where the list has little room, the choice that stands may be cut.
bool ChoiceList::event(QEvent *event)
{
    if (event->type() != QEvent::ToolTip || width() >= sizeHint().width())
        return QComboBox::event(event);
    QToolTip::showText(static_cast<QHelpEvent *>(event)->globalPos(),
                       currentText().trimmed() + u'\n' + toolTip(), this);
    return true;
}

/// Enter takes the choice that stands.
void ChoiceList::keyPressEvent(QKeyEvent *event)
{
    switch (event->key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter: Q_EMIT activated(currentIndex()); break;
    case Qt::Key_Up:
    case Qt::Key_Down:
    case Qt::Key_Space:
    case Qt::Key_F4: showPopup(); break;
    default: event->ignore();
    }
}

void ChoiceList::wheelEvent(QWheelEvent *event)
{
    event->ignore();
}
