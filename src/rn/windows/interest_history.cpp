#include "rn/windows/interest_history.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "core/text_tools.h"
#include "print/windows/report_display.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"
#include "rn/windows/rn_form.h"
#include "toolkit/message_lines.h"

using namespace Qt::StringLiterals;

namespace
{
/// What stands in one row of the text, or below all of them.
struct Line {
    PackedDate first = 0;
    PackedDate last = 0;
    int days = 0;
    int allDays = -1; ///< with those of breaks; -1 without any
    double rate = 0;
    double interest = 0;
    double withoutBreaks = 0;
};
} // namespace

static std::vector<Line> linesOf(const Interest &interest)
{
    std::vector<Line> lines;
    for (size_t i = 0; i < interest.rows.size(); ++i) {
        const InterestRow &row = interest.rows[i];
        const InterestRow excluded =
            interest.excludedRows.empty() ? InterestRow() : interest.excludedRows[i];
        lines.push_back({.first = row.first,
                         .last = row.last,
                         .days = row.days - excluded.days,
                         .allDays = row.segmentDays,
                         .rate = row.rate,
                         .interest = RoundKwota(row.interest - excluded.interest),
                         .withoutBreaks = RoundKwota(row.interest)});
    }
    return lines;
}

static Line totalOf(const std::vector<Line> &lines)
{
    Line total;
    for (const Line &line : lines) {
        total.days += line.days;
        total.interest = RoundKwota(total.interest + line.interest);
        total.withoutBreaks = RoundKwota(total.withoutBreaks + line.withoutBreaks);
    }
    return total;
}

QStringList interestHistory(const InterestQuestion &asked, const InterestRates &rates,
                            const QString &ratesName, const Breaks &breaks)
{
    const bool hasBreaks = !breaks.isEmpty();
    const std::vector<Line> lines =
        linesOf(hasBreaks ? rates.CalcInterestLOP(asked.from, asked.to, asked.amount, breaks)
                          : rates.CalcInterest(asked.from, asked.to, asked.amount));
    const Line total = totalOf(lines);
    const qsizetype widest = FormatKwota12(total.withoutBreaks).trimmed().size();
    const auto amounts = [&](const Line &line) {
        const QString amount = FormatKwota12(line.interest);
        return hasBreaks ? amount + u" / "_s +
                               FormatKwota12(line.withoutBreaks).trimmed().rightJustified(widest)
                         : amount;
    };

    const QString by = u"   wg stóp procentowych odsetek:   \""_s + ratesName + u'"';
    const int width = std::max(hasBreaks ? 85 : 70, int(by.size()) + 3);
    _TMessSL text(width);
    const QString title = u"VELT-YRT    Historia obliczania odsetek."_s;
    text.append(title);
    text.AddRule();
    text.AddBoxText(u"*  Kwota: "_s + FormatKwota12(asked.amount) +
                        u"                 Termin zapłaty:  "_s + DateToText(asked.from),
                    3);
    text.AddBoxText(
        u"*  Odsetki za opóźnienie w zapłacie obliczone na dzień: "_s + DateToText(asked.to), 3);
    text.AddBoxText(by, 3);
    text.AddRule();
    text.AddBoxText(
        hasBreaks
            ? u"     Okres             Ilość dni        Stopa %          Kwota odsetek            "_s
            : u"     Okres             Ilość dni        Stopa %      Kwota odsetek"_s,
        2);
    text.AddBoxRule();
    const auto put = [width](std::initializer_list<std::pair<int, QString>> parts) {
        QString line = Blanks(width);
        for (const auto &[column, part] : parts)
            PutAtColumn(part, line, column);
        return StripTrailingBlanks(line);
    };
    for (const Line &line : lines) {
        QString days = u"%1"_s.arg(line.days, 5);
        if (line.allDays >= 0)
            days += u"/%1"_s.arg(line.allDays);
        const QString row = put({{3, DateToText(line.first)},
                                 {15, DateToText(line.last)},
                                 {27, days},
                                 {37, FormatKwota12(line.rate)},
                                 {56, amounts(line)}});
        text.AddBoxText(row.trimmed(), 3);
    }
    text.AddRule();
    text.AddText(
        put({{10, u"R a z e m:"_s}, {27, u"%1"_s.arg(total.days, 5)}, {56, amounts(total)}}));
    if (asked.isTax)
        text.AddText(put({{10, u"Po zaokrągleniu odsetek od podatków:"_s},
                          {56, FormatKwota12(RoundTaxInterest(asked.to, total.interest))}}));
    if (hasBreaks)
        text.AddText(put({{10, u"Były okresy przerw w obliczaniu odsetek !"_s}}));
    return text;
}

/// On what is still to be paid; on the whole receivable when that is nothing.
static void TBtnHistClick(ReceivablesWindow &window)
{
    _TTabela &grid = window.form().TabN().grid();
    grid.RowToRecordAt(grid.CurRow());
    const _TSetP &row = grid.FieldSet();
    const double unpaid = window.result() ? row.GetReal(row.FindField(u"kwt3")) : 0;
    const RnDocument document = window.document().shown();
    const CalcCode code = CalcCode::of(document.header.KWF);

    InterestQuestion asked;
    asked.amount = IsZeroAmount(unpaid) ? row.GetReal(row.FindField(u"kwtN")) : unpaid;
    asked.from = row.GetDate(row.FindField(u"TerZ"));
    asked.to = document.header.DtBr;
    asked.isTax = code.taxInterest();
    if (asked.from == 0 || IsZeroAmount(asked.amount))
        return;
    if (asked.to == 0)
        asked.to = window.services().calendar.today();
    if (code.schedule)
        std::swap(asked.from, asked.to);
    const QStringList lines =
        interestHistory(asked, window.TbOds(), window.TbOds().name(), breaksOf(document));
    _TDispPrintDok(window.services(), &window).Show(lines, lines.first());
}

void addInterestHistory(ReceivablesWindow &window)
{
    window.commands().setRoutine(u"TBtnHist"_s, [&window] { TBtnHistClick(window); });
}
