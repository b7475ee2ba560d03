// What the user who has logged in may do. Without such a user everybody may do everything.
#pragma once

#include <QStringList>

class Prompter;
class QWidget;

struct UserRights {
    QString userName;
    QStringList operations; ///< their names; the first has number 1
    QString rights;         ///< "1" at the place of each operation that is allowed
    bool hasAll = false;
    bool isChecked = true;

    bool allows(int operation) const;
    /// Tells the user when it is refused.
    bool Check(int operation, Prompter &prompter, QWidget *owner) const;
};
