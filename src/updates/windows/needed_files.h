// Fetches files that a window needs and that don't come with the program: pages of official forms,
// the list of tax offices. The editors of enforcement titles offer it.
#pragma once

#include "toolkit/window_services.h"
#include "updates/update_server.h"

#include <QStringList>

#include <optional>

class QWidget;

struct NeededFiles {
    QString serverFolder;
    QString localFolder;
    QStringList names;
    QString caption;
    QString question; ///< in two lines, before they are fetched for the first time
    QString present;  ///< what is said of those that are there; behind the folder

    bool areHere() const;
};

/// Whether they are all there afterwards; nothing when the user keeps those that he has.
std::optional<bool> fetchNeeded(const NeededFiles &files, const WindowServices &services,
                                QWidget *owner, const UpdateServer &server = formServer());
