#include "rates/unsaved_edits.h"

#include "rates/reference_table.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

static QString fileOf(const _opis_TBS &table)
{
    return table.folder() + u'/' + table.shortName() + u".edycja"_s;
}

static QStringList texts(const QJsonValue &list)
{
    QStringList texts;
    for (const QJsonValue text : list.toArray())
        texts += text.toString();
    return texts;
}

FileProblem keepEdits(const _opis_TBS &table, const UnsavedEdits &edits)
{
    QJsonArray rows;
    for (const QStringList &row : edits.rows)
        rows += QJsonArray::fromStringList(row);
    const QJsonObject content{{u"plik"_s, QString::fromLatin1(edits.copy)},
                              {u"opis"_s, edits.subtitle},
                              {u"klucz"_s, edits.sortKey},
                              {u"kolumny"_s, QJsonArray::fromStringList(edits.columns)},
                              {u"wiersze"_s, rows}};
    return writeFile(fileOf(table), QJsonDocument(content).toJson());
}

std::optional<UnsavedEdits> keptEdits(const _opis_TBS &table)
{
    const QString file = fileOf(table);
    if (table.folder().isEmpty() || !CheckFileExists(file))
        return {};
    const QJsonObject content = QJsonDocument::fromJson(readFile(file).bytes).object();
    UnsavedEdits edits{content[u"plik"].toString().toLatin1(),
                       content[u"opis"].toString(),
                       content[u"klucz"].toString(),
                       texts(content[u"kolumny"]),
                       {}};
    for (const QJsonValue row : content[u"wiersze"].toArray())
        edits.rows += texts(row);
    return edits.columns.isEmpty() ? std::nullopt : std::optional(edits);
}

void forgetEdits(const _opis_TBS &table)
{
    if (!table.folder().isEmpty())
        QFile::remove(fileOf(table));
}
