// A folder with the description of a dictionary, as users write them, and the record files that
// come into being there.
#pragma once

#include "core/windows1250.h"
#include "recordfiles/record_table.h"

#include <QFile>
#include <QTemporaryDir>

// Gives a test its own temporary folder with a ready dictionary KONTR and gathers the reports of
// top. describe() adds or replaces descriptions, table() opens a dictionary by one of its indexes,
// and add() inserts a line into it.
class DictionaryFolder
{
public:
    /// Contractors by their identifiers, by name, and by year and amount.
    DictionaryFolder()
    {
        describe(QStringLiteral("KONTR"), QStringLiteral("KONTR|Kontrahenci|\n"
                                                         "{id|Identyfikator|6 XS|NP,WLD}\n"
                                                         "{naz|Nazwa|40 S}\n"
                                                         "{rok|Rok|4 W}\n"
                                                         "{kwota|Kwota|12 ZD 2}\n"
                                                         "{nip|NIP|13 NIP}\n"
                                                         "INDEKS|id|\n"
                                                         "INDEKS|naz id|\n"
                                                         "INDEKS|rok kwota|\n"));
        top.OnReport = [this](const QString &report) { reports += report; };
    }

    void describe(const QString &name, const QString &text) const
    {
        // An existing description is overwritten. The text has to fit into Windows-1250, since the
        // result of the conversion is used unchecked.
        QFile file(folder.filePath(name + QStringLiteral(".DES")));
        if (!file.open(QIODevice::WriteOnly) || file.write(*Windows1250::fromText(text)) < 0)
            qFatal("cannot describe a dictionary");
    }

    // Indexes count from 1 in the order of the INDEKS lines: 2 sorts KONTR by name.
    TableDesc table(int index = 1, const QString &name = QStringLiteral("KONTR"))
    {
        return TableDesc(top.Open(name), index);
    }

    QTemporaryDir folder;
    // Must stay below folder, whose path it needs when it is created.
    _TbTop top{folder.path()};
    QStringList reports;
};

/// "id|naz|rok|kwota|nip"
inline void add(TableDesc &table, const QString &line)
{
    // The line may end early, as "K1|Nazwa|" does.
    table.Fields.LineToTexts(*Windows1250::fromText(line));
    if (!table.TopInsert().ok())
        qFatal("not inserted: %s", qPrintable(line));
}
