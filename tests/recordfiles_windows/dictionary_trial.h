// A program with dictionaries, and the hands of its user: commands are chosen by their texts.
#pragma once

#include "harness/for_everyone.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "recordfiles/dictionary_folder.h"
#include "recordfiles/windows/index_definitions.h"
#include "toolkit/status_line.h"

#include <QAction>

struct DictionaryTrial {
    SkorowidzDesc &dictionary(const QString &name = QStringLiteral("KONTR"))
    {
        return *dictionaries.OpenBrowser(name);
    }

    static void choose(const QWidget &window, const QString &command)
    {
        auto *action = partSaying<QAction>(window, command);
        QVERIFY2(action->isEnabled(), qPrintable(command));
        action->trigger();
    }
    static bool canChoose(const QWidget &window, const QString &command)
    {
        for (const QAction *action : window.findChildren<QAction *>()) {
            if (action->text() == command)
                return action->isEnabled();
        }
        return false;
    }
    static QString status(const QWidget &window)
    {
        return partOf<_TKomLineGOX>(window)->text().trimmed();
    }

    TestServices program;
    DictionaryFolder folder;
    TSLVELT dictionaries{folder.top, program.services};
};
