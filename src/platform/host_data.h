// How the computer is known in its network, for the report on the system, and who works on it.
#pragma once

#include <QString>

struct HostData {
    QString name;
    QString address; ///< empty without a network
};
/// Asks the computer alone, never a server, so that it doesn't wait.
HostData GetHostData();

/// Under this name the user has logged in.
QString loginName();
