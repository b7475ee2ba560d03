// What happens to a due date that is typed and falls on a day off, beside that the user is told:
// the choice in the menu of options, which is kept from run to run.
#pragma once

#include "toolkit/window_services.h"

#include <QActionGroup>

class QToolBar;

class DueDateOptions : public QActionGroup
{
    Q_OBJECT

public:
    enum Move { Never, Ask, Always }; ///< in the order of the items

    /// It is kept under the sub-key of the window's settings. Its actions are the items of the
    /// menu.
    DueDateOptions(const QString &subKey, const WindowServices &services, QWidget *window);

    Move move() const;
    /// It is there while due dates are asked about or moved.
    void addPicture(QToolBar &bar);

private:
    const QString subKey_;
    const WindowServices services_;
};
