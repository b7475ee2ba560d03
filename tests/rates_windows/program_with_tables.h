// The program as the windows of tables know it: tables whose copies lie in a folder of their own.
#pragma once

#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "rates/program_tables.h"

#include <QAction>

struct ProgramWithTables : TestServices {
    ProgramWithTables() { load(); }

    void load() { QCOMPARE(tables.LoadTables(folder.path()), QStringList()); }
    _opis_TBS &table(QStringView name) { return *tables.tables.Find(name); }
    QString path(const QString &name) const { return folder.filePath(name); }
    void write(const QString &name, const QByteArray &text)
    {
        QFile file(path(name));
        QVERIFY(file.open(QIODevice::WriteOnly));
        file.write(text);
    }
    /// "ODSETKIU1.prev ODSETKIU1.tbs"
    QString files() const { return QDir(folder.path()).entryList(QDir::Files).join(u' '); }

    /// On 1250.50 zł from 15 January to 1 March 2024.
    double interest()
    {
        return tables.rates(InterestKind::US)
            .CalcInterest(PackDate(2024, 1, 15), PackDate(2024, 3, 1), 1250.50)
            .total;
    }

    TPLOAG tables{calendar};
};

/// What a menu shows now, its disabled commands in brackets.
inline QString shown(const QList<QAction *> &actions)
{
    QStringList texts;
    for (const QAction *action : actions) {
        if (action->isVisible() && !action->isSeparator())
            texts += action->isEnabled() ? action->text().trimmed()
                                         : QLatin1Char('(') + action->text() + QLatin1Char(')');
    }
    return texts.join(QLatin1String(" | "));
}
