// The program around a window, for tests: a day that stays, answers from a list, settings that are
// gone with the test.
#pragma once

#include "core/calendar.h"
#include "harness/scripted_prompter.h"
#include "platform/data_path.h"
#include "platform/program_params.h"
#include "platform/settings.h"
#include "toolkit/window_services.h"

#include <QDir>
#include <QTemporaryDir>

/// Friday, 17 May 2024, until a test says otherwise.
class TestCalendar : public SystemCalendar
{
public:
    QDateTime now() const override { return time; }

    QDateTime time = QDateTime(QDate(2024, 5, 17), QTime(12, 30));
};

struct TestServices {
    TestServices()
    {
        dataPath.SetLevels({folder.path(), QStringLiteral("YRT_CALC"), {}, {}});
        for (const QString &name : {QStringLiteral("DSK"), QStringLiteral("DANE")}) {
            dataPath.SetLevel3(name);
            QDir().mkpath(dataPath.GetFullPath());
        }
    }

    QTemporaryDir folder;
    TestCalendar calendar;
    ScriptedPrompter prompter;
    TRegistryVELT settings{folder.filePath(QStringLiteral("settings.ini"))};
    TPathVELT dataPath; ///< of the folder for documents; the program's own files lie in DSK
    TParametryAP printouts;
    WindowServices services{prompter, calendar, settings, dataPath, printouts};
};
