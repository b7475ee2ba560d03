// What exists once while the program runs: settings, data folders, tables, the data of the office,
// and the prompter that asks the user. main() makes a Program and hands it to the main window,
// which gives every calculator what it needs of it. A test makes its own.
#pragma once

#include "core/calendar.h"
#include "parties/user_data.h"
#include "platform/data_location.h"
#include "platform/program_params.h"
#include "platform/settings.h"
#include "rates/program_tables.h"
#include "recordfiles/windows/index_definitions.h"
#include "toolkit/prompter.h"
#include "toolkit/window_services.h"

#include <memory>

class Program
{
public:
    /// Finds or makes the data folders, loads the tables and reads what the user has typed in
    /// earlier runs. Nothing that goes wrong stops it. With tracing it tells each step.
    Program(std::unique_ptr<Prompter> prompterToOwn, const TRegistryVELT &settingsToUse,
            const DataPlaces &places, bool traces = false);
    Q_DISABLE_COPY_MOVE(Program)

    const SystemCalendar clock;
    const std::unique_ptr<Prompter> prompter;
    TRegistryVELT settings;
    const DataLocation folders;
    TPLOAG tables;
    _UserData userData;
    TParametryAP printouts;
    _TbTop recordFiles;
    TSLVELT dictionaries;

    /// What every window is made with.
    WindowServices services();
    void editUserData(QWidget *owner);
    /// What the user must know of the start: folders that cannot be made, damaged tables.
    void tellStartProblems(QWidget *owner);
    void TraceMessage(const QString &text);

private:
    void readChangedUserData();

    bool traces_;
    QStringList startProblems_;
};
