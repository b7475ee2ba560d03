#include "printouts/windows/late_interest_history.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "core/text_tools.h"
#include "toolkit/message_lines.h"

#include <algorithm>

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

std::vector<Line> linesOf(const LatePart &part, const InterestTerms &terms)
{
    const Interest interest =
        terms.breaks.isEmpty()
            ? terms.rates.CalcInterest(part.from, part.to, part.amount)
            : terms.rates.CalcInterestLOP(part.from, part.to, part.amount, terms.breaks);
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

void add(Line &total, const Line &line)
{
    total.interest = RoundKwota(total.interest + line.interest);
    total.withoutBreaks = RoundKwota(total.withoutBreaks + line.withoutBreaks);
}

} // namespace

QStringList lateInterestHistory(const LateInterest &interest)
{
    const bool hasBreaks = !interest.terms.breaks.isEmpty();
    Line total{.interest = interest.initial, .withoutBreaks = interest.initial};
    std::vector<std::vector<Line>> linesOfParts;
    for (const LatePart &part : interest.parts) {
        linesOfParts.push_back(linesOf(part, interest.terms));
        int days = 0;
        for (const Line &line : linesOfParts.back()) {
            add(total, line);
            days += line.days;
        }
        total.days = std::max(total.days, days); // the parts begin on the same day
    }
    const qsizetype widest = FormatKwota12(total.withoutBreaks).trimmed().size();
    const auto amounts = [&](const Line &line) {
        const QString amount = FormatKwota12(line.interest);
        return hasBreaks ? amount + u" / "_s +
                               FormatKwota12(line.withoutBreaks).trimmed().rightJustified(widest)
                         : amount;
    };

    const QString by = u"   wg stóp procentowych odsetek:   \""_s + interest.rates + u'"';
    const int width = std::max(hasBreaks ? 85 : 70, int(by.size()) + 3);
    _TMessSL text(width);
    text.append(u"VELT-YRT    Historia obliczania odsetek."_s);
    text.AddRule();
    text.AddBoxText(u"*  Kwota: "_s + FormatKwota12(interest.amount) +
                        u"                 Termin zapłaty:  "_s + DateToText(interest.from),
                    3);
    text.AddBoxText(
        u"*  Odsetki za opóźnienie w zapłacie obliczone na dzień: "_s + DateToText(interest.to), 3);
    text.AddBoxText(by, 3);
    text.AddRule();
    text.AddBoxText(
        hasBreaks
            ? u"     Okres             Ilość dni        Stopa %          Kwota odsetek            "_s
            : u"     Okres             Ilość dni        Stopa %      Kwota odsetek"_s,
        2);
    text.AddBoxRule();
    const auto put = [width](std::initializer_list<std::pair<int, QString>> parts) {
        QString line(width, u' ');
        for (const auto &[column, part] : parts)
            PutAtColumn(part, line, column);
        return StripTrailingBlanks(line);
    };
    if (interest.initial != 0)
        text.AddBoxText(
            put({{3, u"Odsetki początkowe"_s},
                 {56, amounts({.interest = interest.initial, .withoutBreaks = interest.initial})}})
                .trimmed(),
            3);
    for (size_t i = 0; i < interest.parts.size(); ++i) {
        const LatePart &part = interest.parts[i];
        if (!part.name.isEmpty())
            text.AddBoxText(part.name + u": "_s + FormatKwota12(part.amount).trimmed(), 3);
        for (const Line &line : linesOfParts[i]) {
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
    }
    if (interest.initial == 0 && std::ranges::all_of(linesOfParts, &std::vector<Line>::empty))
        text.AddBoxText(u"Odsetek nie naliczono."_s, 3);
    text.AddRule();
    text.AddText(
        put({{10, u"R a z e m:"_s}, {27, u"%1"_s.arg(total.days, 5)}, {56, amounts(total)}}));
    if (interest.charged && (interest.terms.tax || interest.charged != total.interest))
        text.AddText(put({{10, interest.terms.tax ? u"Po zaokrągleniu odsetek od podatków:"_s
                                                  : u"Po zaokrągleniach w rozliczeniu:"_s},
                          {56, FormatKwota12(*interest.charged)}}));
    if (hasBreaks)
        text.AddText(put({{10, u"Były okresy przerw w obliczaniu odsetek !"_s}}));
    return text;
}
