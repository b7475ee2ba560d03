#include "toolkit/choice_list.h"

#include <QKeyEvent>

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
