#include "rates/program_tables.h"

#include "core/polish_letters.h"
#include "rates/built_in_tables.h"

#include <QDateTime>
#include <QDir>

using namespace Qt::StringLiterals;

namespace
{

_TSetP dayOffColumns()
{
    _TSetP columns;
    columns.AddField(u"data"_s, u"Data"_s, ValueType::S, 13);
    columns.AddField(u"Stat"_s, u"Status (W/R)"_s, ValueType::XC, 1, 0, 0, TextOption::WLD);
    columns.AddField(u"Opis"_s, u"Komentarz"_s, ValueType::S, 30);
    return columns;
}

_TSetP priceIndexColumns()
{
    constexpr QStringView months[] = {u"I",   u"II",   u"III", u"IV", u"V",  u"VI",
                                      u"VII", u"VIII", u"IX",  u"X",  u"XI", u"XII"};
    _TSetP columns;
    columns.AddField(u"rok"_s, u"Rok"_s, ValueType::XB, 4);
    for (int month = 1; month <= 12; ++month) {
        const QString name = u"m%1"_s.arg(month, 2, 10, QChar(u'0'));
        const QString caption = months[month - 1].toString().rightJustified(4);
        columns.AddField(name, caption, ValueType::F, 5, 1);
    }
    return columns;
}

_TSetP legalBasisColumns()
{
    _TSetP columns;
    columns.AddField(u"Ident"_s, u"Id"_s, ValueType::XC, 6);
    columns.AddField(u"Opis"_s, u"  Objaśnienia"_s, ValueType::S, 40, 0, 26);
    columns.AddField(u"Lin1"_s, u"     Tekst linia 1"_s, ValueType::S, 128, 0, 60);
    columns.AddField(u"Lin2"_s, u"     Tekst linia 2"_s, ValueType::S, 128, 0, 60);
    return columns;
}

/// Legal bases by the codes that electronic enforcement titles use.
_TSetP legalBasisCodeColumns()
{
    _TSetP columns;
    columns.AddField(u"kod_pp"_s, u"Kod podst.prawnej"_s, ValueType::XS, 20, 0, 0, TextOption::WLD);
    columns.AddField(u"PodstPr"_s, u"Podstawa prawna"_s, ValueType::S, 128, 0, 60);
    columns.AddField(u"RodzNal"_s, u"Rodzaj należności"_s, ValueType::S, 128, 0, 60);
    return columns;
}

struct ParameterTable {
    QStringView shortName;
    QStringView title;
    _TSetP (*columns)();
    void (*fillDefaults)(_TbZapDOK &);
};

constexpr QStringView daysOffName = u"DNIWOLNE";
constexpr QStringView priceIndexName = u"GUSMWCTU";

constexpr ParameterTable parameterTables[] = {
    {daysOffName, u"Wykaz dni wolnych od pracy", dayOffColumns, FillDefaultHolidays},
    {priceIndexName, u"Miesięczne wskaźniki cen towarów i usług|Poprzedni miesiąc = 100",
     priceIndexColumns, FillDefaultPriceIndices},
    {u"PRAWO", u"Stosowane podstawy prawne", legalBasisColumns, FillDefaultLegalBases},
    {legalBasisCodesName, u"Kody podstaw prawnych dla elektroniczego tytułu wykonawczego",
     legalBasisCodeColumns, nullptr},
};

std::vector<DayOffRow> daysOffOf(const _TbZapDOK &rows)
{
    std::vector<DayOffRow> days;
    _TSetP row = rows.fields();
    for (int i = 1; i <= rows.Count(); ++i) {
        row.UnpackRecord(rows.record(i));
        days.push_back({row.GetTrimText(1), row.GetTrimText(2), row.GetTrimText(3)});
    }
    return days;
}

QString keyOf(const _opis_TBS &table)
{
    return table.shortName().toLower();
}

/// By table, what tells that its copies are others now: their sizes and times. Some drives count
/// time in seconds, so that of a new file doesn't tell yet, and its content does.
QHash<QString, QString> copiesIn(const QString &folder)
{
    constexpr int coarsestTime = 3;
    const QDateTime now = QDateTime::currentDateTime();
    QHash<QString, QString> copies;
    for (const QFileInfo &file :
         QDir(folder).entryInfoList({u"*.tbs"_s, u"*.vtbs"_s}, QDir::Files, QDir::Name)) {
        const QDateTime time = file.lastModified();
        QString &known = copies[file.completeBaseName().toLower()];
        known += u"%1 %2 %3|"_s.arg(file.suffix()).arg(file.size()).arg(time.toMSecsSinceEpoch());
        if (time.secsTo(now) < coarsestTime)
            known += QString::fromLatin1(readFile(file.filePath()).bytes.toHex());
    }
    return copies;
}

} // namespace

const QStringList *_stale_TXT::FindText(QStringView name) const
{
    for (const QStringList &text : texts_) {
        if (!text.isEmpty() && EqualNoCase(text.first(), name))
            return &text;
    }
    return nullptr;
}

TPLOAG::TPLOAG(const Calendar &clock)
    : calendar_(clock)
{
    for (int kind = 0; kind < InterestKindCount; ++kind)
        rates_.emplace_back(InterestKind(kind));
}

QStringList TPLOAG::LoadTables(const QString &folder)
{
    folder_ = folder;
    for (const KindOfInterest &known : kindsOfInterest()) {
        if (!known.tableName.isEmpty())
            rates(known.kind) =
                _tabela_odsetek(known.kind, tables, folder, known.tableName.toString(),
                                known.tableTitle.toString());
    }
    for (const ParameterTable &table : parameterTables)
        tables.Add(folder, table.shortName.toString(), table.title.toString(), table.columns());

    QStringList told;
    for (int slot = 1; slot <= tables.Count(); ++slot)
        told += Load(tables.slot(slot));
    return told;
}

QStringList TPLOAG::Load(_opis_TBS &table)
{
    const QStringList told = read(table);
    Q_EMIT tablesChanged();
    return told;
}

void TPLOAG::readChanged()
{
    Q_EMIT newestWanted();
    if (!QFileInfo(folder_).isDir()) // a drive that is gone for a while takes no rates along
        return;
    const QHash<QString, QString> copies = copiesIn(folder_);
    QStringList doubts;
    for (int slot = 1; slot <= tables.Count(); ++slot) {
        _opis_TBS &table = tables.slot(slot);
        if (copies.value(keyOf(table)) == loadedCopies_.value(keyOf(table)))
            continue;
        if (const QString fault = table.faultOfCopies(); fault.isEmpty())
            doubts += Load(table);
        else
            doubts << fault << u"Nadal używana jest tabela wczytana wcześniej."_s;
    }
    if (doubts == doubts_)
        return;
    doubts_ = doubts;
    if (!doubts.isEmpty())
        Q_EMIT changesDoubted(doubts);
}

QStringList TPLOAG::read(_opis_TBS &table)
{
    loadedCopies_[keyOf(table)] = copiesIn(table.folder()).value(keyOf(table));
    for (_tabela_odsetek &rates : rates_) {
        if (rates.table() == &table)
            return rates.LoadKind();
    }
    _opis_TBS::Filler defaults;
    for (const ParameterTable &known : parameterTables) {
        if (!EqualNoCase(table.shortName(), known.shortName))
            continue;
        defaults = known.fillDefaults;
        table.SetTitle(known.title.toString()); // the user's subtitle goes with the user's copy
        table.sortKey.clear();
    }
    QStringList told = table.Load(defaults);
    if (EqualNoCase(table.shortName(), daysOffName))
        calendar_.setDaysOff(daysOffOf(table.rows()));
    if (EqualNoCase(table.shortName(), priceIndexName))
        priceIndices_ = _Tabela_WSK_GUS(table.rows());
    return told;
}

QStringList TPLOAG::missingRates() const
{
    QStringList missing;
    for (const _tabela_odsetek &rates : rates_) {
        if (const QStringList lacking = rates.missingRates(); !lacking.isEmpty())
            missing += rates.name().trimmed() + u": "_s + lacking.join(u", "_s);
    }
    return missing;
}

const _tabela_odsetek &TPLOAG::rates(InterestKind kind) const
{
    return rates_[int(kind == InterestKind::PZ ? InterestKind::PD : kind)];
}

_tabela_odsetek &TPLOAG::rates(InterestKind kind)
{
    return const_cast<_tabela_odsetek &>(std::as_const(*this).rates(kind));
}

_tabela_odsetek TPLOAG::ratesOfDocument(InterestKind kind, double agreedRate) const
{
    _tabela_odsetek charged = rates(ratesOfDocumentKind(kind).value_or(InterestKind::US));
    charged.SetFixedRate(agreedRate); // of no other kind
    return charged;
}
