#include "rates/rate_table.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "core/value_types.h"
#include "rates/built_in_tables.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

enum Column { Rate = 1, From = 2 };

_TSetP rateColumns()
{
    _TSetP columns;
    columns.AddField(u"prcR"_s, u"Oprocentowanie"_s, ValueType::F, 6, 2);
    columns.AddField(u"dtOd"_s, u"od dnia"_s, ValueType::DT, 10);
    return columns;
}

void appendRates(_TbZapDOK &rows, const std::vector<RateRow> &rates)
{
    _TSetP &row = rows.fields();
    for (const auto [from, annual] : rates) {
        row.SetReal(Rate, annual);
        row.SetDate(From, from);
        rows.Append();
    }
    row.ClearValues();
}

std::vector<RateRow> ratesOf(const _TbZapDOK &rows)
{
    std::vector<RateRow> rates;
    _TSetP row = rows.fields();
    for (int i = 1; i <= rows.Count(); ++i) {
        row.UnpackRecord(rows.record(i));
        // A 6-byte real is not quite the 11.3 that was typed; rounding gives it back.
        rates.push_back({row.GetDate(From), RoundKwota(row.GetReal(Rate))});
    }
    return rates;
}

/// As the editor of the table shows it.
QString rateText(double annual)
{
    const auto *bytes = reinterpret_cast<const char *>(&annual);
    const ShortText text = ValueToText({ValueType::D, 6, 2}, bytes);
    return QString::fromLatin1(text.data(), text.size());
}

QString rateSinceText(PackedDate from, double annual)
{
    return FormatKwota(annual, 6) + u" % od "_s + DateToText(from);
}

/// The first row that is not after the one before, or whose rate is bad.
template <typename IsBadRate>
TableFault firstFault(const _TbZapDOK &rows, IsBadRate isBadRate, const QString &badRate)
{
    RateRow previous;
    int number = 0;
    for (const RateRow &row : ratesOf(rows)) {
        ++number;
        if (row.from <= previous.from)
            return {number, u"Nieprawidłowa/powtórzona data : "_s + DateToText(row.from)};
        if (isBadRate(row.annual, previous.annual))
            return {number, badRate + rateText(row.annual)};
        previous = row;
    }
    return {};
}

/// Rates have two decimals, and none is lower than the least that can be typed.
constexpr double lowestRate = 0.00999;

TableFault unreadable(const _TbZapDOK &rows)
{
    return firstFault(
        rows, [](double annual, double) { return annual < lowestRate; },
        u"Nieprawidłowa stopa oprocentowania : "_s);
}

bool acceptsRateCell(const _TSetP &row, int column)
{
    return column == Rate ? row.GetReal(Rate) >= lowestRate : row.GetDate(From) != 0;
}

} // namespace

_tabela_odsetek::_tabela_odsetek(InterestKind kind)
    : kind_(kind)
{
}

_tabela_odsetek::_tabela_odsetek(InterestKind kind, TSLTBS &tables, const QString &folder,
                                 const QString &shortName, const QString &title)
    : kind_(kind)
    , table_(&tables.Add(folder, shortName, title, rateColumns()))
{
    table_->rules = {acceptsRateCell, CheckTable, unreadable};
}

QStringList _tabela_odsetek::LoadKind()
{
    if (!table_)
        return {};
    table_->sortKey = u"dtOd"_s;
    table_->subtitle = rateTableTitle(kind_);
    const QStringList told =
        table_->Load([this](_TbZapDOK &rows) { appendRates(rows, builtInRates(kind_)); });
    RebuildSegments();
    return told;
}

void _tabela_odsetek::RebuildSegments()
{
    InterestRates::operator=(InterestRates(ratesOf(table_->rows())));
}

std::vector<RateRow> _tabela_odsetek::GetRates() const
{
    return table_ ? ratesOf(table_->rows()) : std::vector<RateRow>();
}

void _tabela_odsetek::SetRates(const std::vector<RateRow> &rates)
{
    if (!table_)
        return;
    table_->rows().Clear();
    appendRates(table_->rows(), rates);
    RebuildSegments();
}

void _tabela_odsetek::SetFixedRate(double annual)
{
    if (kind_ == InterestKind::UM)
        InterestRates::operator=(fixed(annual > lowestRate ? annual : 0));
}

QString _tabela_odsetek::GetFixedRateText() const
{
    if (kind_ != InterestKind::UM || segments().empty())
        return {};
    return FormatKwota12(segments().front().annual).trimmed() + u" %"_s;
}

QString _tabela_odsetek::currentRateText() const
{
    if (segments().empty() || kind_ == InterestKind::UM)
        return {};
    const Segment &latest = segments().back();
    return rateSinceText(latest.first, latest.annual);
}

QStringList _tabela_odsetek::missingRates() const
{
    const std::vector<RateRow> rates = GetRates();
    QStringList missing;
    for (const RateRow &row : builtInRates(kind_)) {
        if (!rates.empty() && row.from > rates.front().from &&
            !std::ranges::count(rates, row.from, &RateRow::from))
            missing += rateSinceText(row.from, row.annual).trimmed();
    }
    return missing;
}

QString _tabela_odsetek::GetRateLabel() const
{
    const bool isUsers = table_ && table_->state() == _opis_TBS::User;
    const bool isSystemCopy = table_ && table_->isFromSystemCopy();
    return (isUsers ? u"->| "_s : isSystemCopy ? u">   "_s : u"    "_s) + currentRateText();
}

QStringList _tabela_odsetek::ListRates() const
{
    const QString rule(32, u'-');
    QStringList lines = {u"  "_s + name(), rule, u"|   Od daty   | Oprocentowanie | "_s, rule};
    if (kind_ == InterestKind::UM) {
        const double annual = segments().empty() ? 0 : segments().front().annual;
        return lines << QString(16, u' ') + FormatKwota12(annual);
    }
    for (const Segment &segment : segments())
        lines += u"   %1   %2 "_s.arg(DateToText(segment.first), FormatKwota(segment.annual, 6));
    return lines;
}

TableFault _tabela_odsetek::CheckTable(const _TbZapDOK &rows)
{
    return firstFault(
        rows, [](double annual, double previous) { return annual == previous; },
        u"Powtórzona stopa oprocentowania : "_s);
}
