// A program with dictionaries, and the hands of its user: commands are chosen by their texts.
#pragma once

#include "harness/for_everyone.h"
#include "harness/test_services.h"
#include "recordfiles/dictionary_folder.h"
#include "recordfiles/windows/index_definitions.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QTest>

struct DictionaryTrial {
    SkorowidzDesc &dictionary(const QString &name = QStringLiteral("KONTR"))
    {
        return *dictionaries.OpenBrowser(name);
    }

    static void choose(const QWidget &window, const QString &command)
    {
        for (QAction *action : window.findChildren<QAction *>()) {
            if (action->text() == command) {
                if (!action->isEnabled())
                    QFAIL(qPrintable(command + QStringLiteral(" cannot be chosen")));
                action->trigger();
                return;
            }
        }
        QFAIL(qPrintable(QStringLiteral("no command ") + command));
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
        return window.findChild<_TKomLineGOX *>()->text().trimmed();
    }

    TestServices program;
    DictionaryFolder folder;
    TSLVELT dictionaries{folder.top, program.services};
};
