#include "rates/reference_table.h"

#include "core/polish_letters.h"

#include <QFile>

using namespace Qt::StringLiterals;

_opis_TBS::_opis_TBS(const QString &folder, const QString &shortName, const QString &title_,
                     const _TSetP &columns)
    : folder_(folder)
    , shortName_(shortName)
    , userCopy_(copyName(u".tbs"))
    , columns_(columns)
    , rows_(columns_)
{
    SetTitle(title_);
}

void _opis_TBS::SetTitle(const QString &text)
{
    title = text.section(u'|', 0, 0);
    subtitle = text.section(u'|', 1);
}

QString _opis_TBS::copyName(QStringView ending) const
{
    return folder_.isEmpty() ? QString() : u"%1/%2%3"_s.arg(folder_, shortName_, ending);
}

QStringList _opis_TBS::Load(const Filler &defaults)
{
    KeptFile systemCopy(copyName(u".vtbs"));
    QStringList told;
    for (KeptFile *copy : {&userCopy_, &systemCopy}) {
        const FileContent content = copy->read();
        if (!CheckFileExists(copy->name()))
            continue;
        const QString problem = take(*copy, content);
        if (problem.isEmpty()) {
            isFromSystemCopy_ = copy == &systemCopy;
            state_ = rows_.Count() == 0 ? Empty : isFromSystemCopy_ ? System : User;
            return told.isEmpty() ? told : told << u"Użyto tabeli systemowej."_s;
        }
        told += problem;
        copy->warning = problem; // its rows may still be found in it
    }
    rows_.Clear();
    if (defaults)
        defaults(rows_);
    state_ = rows_.Count() > 0 ? System : Empty;
    isFromSystemCopy_ = false;
    if (!told.isEmpty())
        told += state_ == Empty ? u"Tabela jest pusta."_s : u"Użyto danych programu."_s;
    return told;
}

/// Read apart, so that a damaged file changes nothing.
QString _opis_TBS::faultOfCopies() const
{
    _opis_TBS onDisk(folder_, shortName_, title, columns_);
    onDisk.rules = rules;
    return onDisk.Load().value(0);
}

/// Empty when the rows were taken, else what is wrong with the file.
QString _opis_TBS::take(const KeptFile &copy, const FileContent &content)
{
    if (content.problem)
        return content.problem.message();

    _TSetP columns = columns_;
    _TbZapDOK rows(columns);
    LineReader lines(content.bytes);
    const RecordText text = rows.ReadTextDefs(lines);
    const QString damaged = u"Uszkodzony plik tabeli \"%1\": %2"_s.arg(title, copy.name());
    if (lines.badLine() > 0)
        return damaged + u", wiersz %1."_s.arg(lines.badLine());
    if (const TableFault fault = rules.checkFile ? rules.checkFile(rows) : TableFault())
        return damaged + u'\n' + fault.message();

    columns_ = columns;
    takeRows(rows);
    sortKey = text.sortFields;
    comment = text.comment;
    if (title.isEmpty())
        SetTitle(text.extra);
    else
        subtitle = text.extra.section(u'|', 1);
    return {};
}

void _opis_TBS::takeRows(const _TbZapDOK &newRows)
{
    if (&newRows == &rows_)
        return;
    rows_.Clear();
    for (int i = 1; i <= newRows.Count(); ++i)
        rows_.appendRecord(newRows.record(i));
}

QString _opis_TBS::Save(const _TbZapDOK &newRows, const QString &newSubtitle,
                        const QString &newSortKey)
{
    if (folder_.isEmpty())
        return u"Nie ma folderu dla tabeli \"%1\"."_s.arg(title);
    QByteArray text;
    const QString header = title + u'|' + newSubtitle;
    if (!newRows.WriteTextDefs(text, shortName_, header, newSortKey, comment))
        return u"Opis tabeli \"%1\" zawiera znaki, których nie można zapisać."_s.arg(title);
    if (const FileProblem problem = userCopy_.write(text))
        return problem.message();
    takeRows(newRows);
    subtitle = newSubtitle;
    sortKey = newSortKey;
    state_ = User;
    return {};
}

QString _opis_TBS::copyInForce() const
{
    if (CheckFileExists(fileName()))
        return fileName();
    return isFromSystemCopy_ ? copyName(u".vtbs") : QString();
}

FileProblem _opis_TBS::SetAside()
{
    const QString copy = copyInForce();
    const FileContent content = readFile(copy);
    if (content.problem)
        return content.problem;
    if (const FileProblem problem = writeFile(copyName(u".prev"), content.bytes))
        return problem;
    constexpr int accessRefused = 5;
    return QFile::remove(existingName(copy)) ? FileProblem() : FileProblem{accessRefused, copy};
}

void _opis_TBS::DeleteSystemCopy()
{
    QFile::remove(existingName(copyName(u".vtbs")));
}

bool _opis_TBS::FindRow(QStringView key)
{
    // Through the column, so that the key gets its width, case and blanks.
    _TSetP sought = columns_;
    sought.SetText(1, key);
    rows_.Rewind();
    while (rows_.Next()) {
        if (EqualNoCase(columns_.GetText(1), sought.GetText(1)))
            return true;
    }
    return false;
}

QString _opis_TBS::GetFieldText(QStringView column) const
{
    return columns_.GetText(columns_.FindField(column));
}

QString _opis_TBS::columnsText() const
{
    QString text = u"\r\n\r\nOpis struktury i formatów pól tabeli:\r\n"_s + QString(45, u'=');
    for (int i = 1; i <= columns_.Count(); ++i)
        text += u"\r\nkol.%1 : "_s.arg(i, 2) + columns_.GetDescLine(i);
    return text;
}

QString _opis_TBS::sortKeyText(const QString &key)
{
    return key.isEmpty() ? QString() : u"\r\n\r\nKlucz sortowania tabeli: \"%1\""_s.arg(key);
}

QString _opis_TBS::elementWord(int count)
{
    const int units = count % 10;
    const bool isTeen = count / 10 % 10 == 1;
    if (count == 1)
        return u" element"_s;
    return units >= 2 && units <= 4 && !isTeen ? u" elementy"_s : u" elementów"_s;
}

_opis_TBS &TSLTBS::Add(const QString &folder, const QString &shortName, const QString &title,
                       const _TSetP &columns)
{
    if (_opis_TBS *table = FindWithPath(shortName, folder))
        return *table;
    return *tables_.emplace_back(std::make_unique<_opis_TBS>(folder, shortName, title, columns));
}

_opis_TBS *TSLTBS::Find(QStringView shortName) const
{
    for (const auto &table : tables_) {
        if (EqualNoCase(table->shortName(), shortName))
            return table.get();
    }
    return nullptr;
}

_opis_TBS *TSLTBS::FindWithPath(QStringView shortName, const QString &folder) const
{
    for (const auto &table : tables_) {
        if (EqualNoCase(table->shortName(), shortName) && table->folder() == folder)
            return table.get();
    }
    return nullptr;
}
