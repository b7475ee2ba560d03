// "TBtnHist": how the interest on the receivable in the current row has come about, rate by rate.
#include "calculator/entry_table.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "core/text_tools.h"
#include "rates/rate_table.h"
#include "rn/settlement.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"
#include "rn/windows/rn_form.h"
#include "toolkit/message_lines.h"
#include "toolkit/record_grid.h"

using namespace Qt::StringLiterals;

namespace
{

constexpr int daysColumn = 27;
constexpr int rateColumn = 37;
constexpr int interestColumn = 56;

/// A line of the breakdown, or its sum: days and interest without the breaks, and all of them.
struct Line {
    int days = 0;
    int allDays = 0;
    double interest = 0;
    double wholeInterest = 0;
};

/// "    1 234,50", with breaks "    1 234,50 / 1 300,00".
QString interestText(const Line &line, const Line &sum, bool hasBreaks)
{
    const QString text = FormatKwota12(line.interest);
    const auto whole = [](const Line &of) { return FormatKwota12(of.wholeInterest).trimmed(); };
    return hasBreaks ? text + u" / "_s + whole(line).rightJustified(whole(sum).size()) : text;
}

_TMessSL history(double amount, PackedDate from, PackedDate to, const Breaks &breaks,
                 const _tabela_odsetek &rates)
{
    const bool hasBreaks = !breaks.isEmpty();
    const Interest interest = rates.CalcInterestLOP(from, to, amount, breaks);
    std::vector<Line> pieces;
    Line sum;
    for (size_t i = 0; i < interest.rows.size(); ++i) {
        const InterestRow &piece = interest.rows[i];
        const InterestRow &excluded = interest.excludedRows[i];
        const Line line = {piece.days - excluded.days, piece.days,
                           RoundKwota(piece.interest - excluded.interest),
                           RoundKwota(piece.interest)};
        sum.days += line.days;
        sum.interest += line.interest;
        sum.wholeInterest += line.wholeInterest;
        pieces.push_back(line);
    }

    _TMessSL text(hasBreaks ? 85 : 70);
    text.append(u"VELT-YRT    Historia obliczania odsetek."_s);
    text.AddRule();
    text.AddBoxText(u"*  Kwota: "_s + FormatKwota12(amount) + Blanks(17) + u"Termin zapłaty:  "_s +
                        DateToText(from),
                    3);
    text.AddBoxText(u"*  Odsetki za opóźnienie w zapłacie obliczone na dzień: "_s + DateToText(to),
                    3);
    text.AddBoxText(u"   wg stóp procentowych odsetek:   \"%1\""_s.arg(rates.name().trimmed()), 3);
    text.AddRule();
    text.AddBoxText(hasBreaks
                        ? u"     Okres             Ilość dni        Stopa %          Kwota "
                          "odsetek            "_s
                        : u"     Okres             Ilość dni        Stopa %      Kwota odsetek"_s,
                    2);
    text.AddBoxRule();
    for (size_t i = 0; i < pieces.size(); ++i) {
        const InterestRow &piece = interest.rows[i];
        QString line(interestColumn, u' ');
        PutAtColumn(DateToText(piece.first), line, 1);
        PutAtColumn(DateToText(piece.last), line, 13);
        QString days = u"%1"_s.arg(pieces[i].days, 5);
        if (hasBreaks)
            days += u"/%1"_s.arg(pieces[i].allDays);
        PutAtColumn(days, line, daysColumn - 2);
        PutAtColumn(FormatKwota12(piece.rate), line, rateColumn - 2);
        text.AddBoxText(line.left(interestColumn - 3) + interestText(pieces[i], sum, hasBreaks), 3);
    }
    text.AddRule();
    QString total(interestColumn - 1, u' ');
    PutAtColumn(u"R a z e m:"_s, total, 10);
    PutAtColumn(u"%1"_s.arg(sum.days, 5), total, daysColumn);
    text.AddText(total + interestText(sum, sum, hasBreaks));
    if (hasBreaks)
        text.AddText(Blanks(9) + u"Były okresy przerw w obliczaniu odsetek !"_s);
    return text;
}

} // namespace

void addInterestHistory(ReceivablesWindow &window)
{
    window.commands().setRoutine(u"TBtnHist"_s, [&window] {
        const Settlement &settlement = *window.result();
        const int row = window.form().TabN().grid().CurRow();
        if (row < 1 || row > int(settlement.document.receivables.size()))
            return;
        const Receivable &receivable = settlement.document.receivables[row - 1];
        const double due = receivable.result.principalDue;
        const double amount = IsZeroAmount(due) ? receivable.kwtN : due;
        if (receivable.TerZ == 0 || IsZeroAmount(amount))
            return;
        PackedDate from = receivable.TerZ;
        PackedDate to = settlement.date;
        if (CalcCode::of(settlement.document.header.KWF).schedule)
            std::swap(from, to);
        history(amount, from, to, breaksOf(settlement.document), window.TbOds())
            .ShowInWindow(window.services().prompter, &window);
    });
}
