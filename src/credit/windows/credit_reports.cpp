#include "credit/windows/credit_reports.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "core/text_tools.h"
#include "core/value_types.h"
#include "core/windows1250.h"
#include "print/report_pages.h"
#include "toolkit/message_lines.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace
{

constexpr int columnHeaderLines = 3;

/// A large number has fewer decimals.
QString real(double value, int width, int decimals)
{
    for (double end = std::pow(10, width - decimals - 1); decimals > 0 && value >= end; end *= 10)
        --decimals;
    const ValueFormat format = {ValueType::D, quint8(width), quint8(decimals)};
    char bytes[sizeof(double)];
    NumberToValue(format, value, bytes);
    return Windows1250::toText(ValueToText(format, bytes));
}

/// "      0.09782000000   -          9,78 %"
QString rateText(double percent)
{
    return real(percent / 100, 14, 11) + u"   -  "_s + FormatKwota12(percent) + u" %"_s;
}

void addHeading(_TMessSL &text, const ReportFrame &frame)
{
    constexpr int stampHeight = 5;
    text.AddEmptyLine();
    for (int line = 0; line < stampHeight; ++line)
        text.AddText(frame.stampLines.value(line, Blanks(4)));
}

struct Placed {
    int column;
    QString text;
};
void addBoxLine(_TMessSL &text, std::initializer_list<Placed> parts)
{
    text.ClearBoxLine();
    for (const Placed &part : parts)
        text.PutText(part.text, part.column);
    text.AddLine();
}

QString instalmentKind(const _Harmonogram &schedule)
{
    const auto amount = [](double value) { return FormatKwota12(value).trimmed(); };
    const CreditPlan &plan = schedule.plan;
    switch (schedule.terms.instalmentKind) {
    case InstalmentKind::Decreasing: return u"malejące  "_s;
    case InstalmentKind::Increasing: return u"rosnące  "_s;
    case InstalmentKind::Equal: break;
    }
    const QString kind = u"stałej wysokości (rata wyznaczona: %1 , rata wyrównująca: %2)"_s.arg(
        amount(plan.instalment), amount(plan.rows.back().kwtNGODS));
    return plan.estimate == 0 ? kind : kind + u" [%1]"_s.arg(amount(plan.estimate));
}

void addTerms(_TMessSL &text, const _Harmonogram &schedule, double interest)
{
    const CreditTerms &terms = schedule.terms;
    CreditAmounts amounts = terms.amounts;
    amounts.interest = interest;
    const auto add = [&](const QString &line) { text.AddBoxText(line, 3); };
    add(u"*  Kwota kredytowana        :"_s + FormatKwota12(amounts.credited()) + Blanks(25) +
        u"Całkowita kwota kredytu   :"_s + FormatKwota12(amounts.paidOut()));
    add(u"*  Kwota odsetek            :"_s + FormatKwota12(interest));
    add(u"*  Pozaodsetkowe koszty potrącane   :"_s + FormatKwota12(amounts.kwtPOKP) + Blanks(17) +
        u"Całkowita kwota kosztów   :"_s + FormatKwota12(amounts.totalCost()));
    add(u"*  Pozaodsetkowe koszty kredytowane :"_s + FormatKwota12(amounts.kwtPOKK));
    add(u"*  Pozaodset.koszty opłacane osobno :"_s + FormatKwota12(amounts.kwtPOKD) + Blanks(17) +
        u"Całkowita kwota do zapłaty:"_s + FormatKwota12(amounts.payable()));
    const QString fixedRate = terms.interestKind == InterestKind::UM && terms.StPrc != 0
                                  ? FormatKwota12(terms.StPrc).trimmed() + u" %"_s
                                  : QString();
    add(u"*  Typ odsetek         : "_s + interestKindName(terms.interestKind) + u"  "_s +
        fixedRate);
    add(u"*  Nalicznie odsetek   : "_s + (terms.instalmentKind == InstalmentKind::Increasing
                                              ? u"od rat spłaty kwoty kredytowanej "_s
                                              : u"od części niespłaconej kwoty kredytowanej "_s));
    add(u"*  Rodzaj rat          : "_s + instalmentKind(schedule));
    add(u"*  Liczba rat          : %1 - %2  - odstępy czasowe wyznaczone w %3"_s.arg(
        QString::number(terms.lbR), terms.frequency().name.toString(),
        terms.byMonths ? u"równych miesiącach"_s : u"w rzeczywistej liczbie dni"_s));
    add({});
    constexpr double lowestTold = 0.009; // per cent; what is lower is no cost
    const std::optional<double> annualCost = schedule.annualCost().Compute(false);
    if (annualCost && *annualCost > lowestTold)
        add(u"*  RRSO                :"_s + rateText(*annualCost) + Blanks(5) +
            FormatKwota12(schedule.meanTermPercent()) + u"%  "_s);
}

} // namespace

QStringList scheduleReport(const _Harmonogram &schedule, const ReportFrame &frame)
{
    const CreditTerms &terms = schedule.terms;
    double principal = 0;
    double interest = 0;
    for (const CreditInstalment &row : schedule.plan.rows) {
        principal = RoundKwota(principal + row.kwtRNG);
        interest = RoundKwota(interest + row.kwtRODS);
    }

    _TMessSL text(120);
    addHeading(text, frame);
    text.AddText(u">>> Dokument: "_s + terms.NazKred.leftJustified(50) + Blanks(15) +
                 DateToText(frame.today));
    text.AddText(u"    Harmonogram spłaty kredytu: Nr %1      z dnia %2"_s.arg(terms.NrHR)
                     .arg(DateToText(terms.DtHR)));
    text.AddText(u"    Kwota udzielonego kredytu:"_s + FormatKwota12(terms.amounts.UKRED) +
                 Blanks(28) + u"Data uruchomienia kredytu: "_s + DateToText(terms.DtUM));
    text.AddEmptyLine();
    text.AddRule();
    addTerms(text, schedule, interest);
    text.AddRule();
    const qsizetype header = text.size();
    text.AddBoxText(
        u" Numer|  Termin   | Spłata        |  Odsetki     |    Kwota raty    |Podstawa "
        "i okres oprocentowania    |            "_s,
        2);
    text.AddBoxText(u" raty |spłaty raty|należn.głównej |od kwoty kred.|                  |"_s +
                        (terms.byMonths ? u"   [ w równych miesiącach]         |            "_s
                                        : u"         [ w dniach ]              |            "_s),
                    2);
    text.AddBoxRule();
    int number = 0;
    for (const CreditInstalment &row : schedule.plan.rows)
        addBoxLine(text, {{4, QString::number(++number).rightJustified(3)},
                          {9, DateToText(row.TerS)},
                          {22, FormatKwota12(row.kwtRNG)},
                          {37, FormatKwota12(row.kwtRODS)},
                          {52, FormatKwota12(row.kwtNGODS)},
                          {71, row.POPRC.trimmed()}});
    text.AddBoxRule();
    addBoxLine(text, {{6, u"R a z e m :"_s},
                      {22, FormatKwota12(principal)},
                      {37, FormatKwota12(interest)},
                      {52, FormatKwota12(principal + interest)}});
    text.AddRule();
    return withColumnHeader(text, header, columnHeaderLines, u"Harmonogram: "_s + terms.NazKred);
}

QStringList annualCostReport(const _RRSO &cost, const ReportFrame &frame)
{
    const CreditAmounts &amounts = cost.amounts();
    const bool byMonths = cost.isByMonths();
    double repaid = 0;
    double charged = 0;
    double worth = 0;
    for (const _RRSO::Flow &flow : cost.flows()) {
        repaid += flow.kwtRS;
        charged += flow.kwtOP;
        worth += flow.SklS;
    }
    const bool hasInterest = !IsZeroAmount(amounts.interest);
    const double payable = hasInterest ? amounts.payable() : repaid + charged;

    _TMessSL text(128);
    addHeading(text, frame);
    text.AddText(u"VELT-YRT-KK"_s + Blanks(33) + u"<><>  Raport z obliczeń RRSO   <><>"_s +
                 Blanks(38) + DateToText(frame.today));
    text.AddEmptyLine();
    text.AddText(u"     Kredyt:  "_s + cost.name());
    text.AddText(u"     RRSO  :"_s + (cost.rate() ? rateText(*cost.rate()) : u" ? ? ?"_s) +
                 Blanks(13) + u"Ułamek roku obliczany wg "_s +
                 (byMonths ? u" równych miesiecy."_s : u" rzeczywistej liczby dni."_s));
    text.AddRule();
    const auto add = [&](const QString &line) { text.AddBoxText(line, 3); };
    add(u"*  Kwota kredytu       :"_s + FormatKwota12(amounts.UKRED) + Blanks(20) +
        u"Data uruchomienia kredytu:  "_s + DateToText(cost.start()));
    add(u"*  Kwota kredytowana   :"_s + FormatKwota12(amounts.credited()));
    if (hasInterest)
        add(u"*  Kwota odsetek       :"_s + FormatKwota12(amounts.interest));
    add(u"*  Pozaodsetkowe koszty potrącane   :"_s + FormatKwota12(amounts.kwtPOKP) + Blanks(21) +
        u"*  Całkowita kwota kredytu   :"_s + FormatKwota12(amounts.paidOut()));
    add(u"*  Pozaodsetkowe koszty kredytowane :"_s + FormatKwota12(amounts.kwtPOKK) +
        (hasInterest
             ? Blanks(21) + u"*  Całkowity koszt kredytu   :"_s + FormatKwota12(amounts.totalCost())
             : QString()));
    add(u"*  Pozaodst.koszty  opłacane osobno :"_s + FormatKwota12(amounts.kwtPOKD) + Blanks(21) +
        u"*  całkowita kwota do zapłaty:"_s + FormatKwota12(payable));
    text.AddRule();
    const qsizetype header = text.size();
    text.AddBoxText(
        u" Nr  |  Termin  |   Kwota    |  Wnoszona  |   Tytuł wnoszonej       |Liczba |"_s +
            (byMonths ? u" Liczba równych| Ułamek |         UR|  Składnik  "_s
                      : u"w roku |w roku | Ułamek |         UR|  Składnik  "_s),
        2);
    text.AddBoxText(
        u" Raty|          |   SPŁATY   |   OPŁATA   |       opłaty            |  dni  |"_s +
            (byMonths ? u"    miesięcy   |  roku  |(1+RRSO)^  |    sumy    "_s
                      : u" \"365\" | \"366\" |  roku  |(1+RRSO)^  |    sumy    "_s),
        2);
    text.AddBoxRule();
    for (const _RRSO::Flow &flow : cost.flows()) {
        text.ClearBoxLine();
        text.PutText(DateToText(flow.TerZ), 8);
        text.PutText(QString::number(flow.days.total).rightJustified(5), 73);
        if (flow.NrRaty == 0) {
            text.PutText(FormatKwota12(flow.kwtOP), 32);
            text.PutText(flow.Opis.left(25), 45);
        } else {
            text.PutText(QString::number(flow.NrRaty).rightJustified(5), 2);
            text.PutText(FormatKwota12(flow.kwtRS), 19);
        }
        if (byMonths) {
            text.PutText(QString::number(flow.LMCR).rightJustified(5), 83);
        } else {
            text.PutText(QString::number(flow.days.commonYearDays).rightJustified(5), 81);
            text.PutText(QString::number(flow.days.leapYearDays).rightJustified(5), 89);
        }
        text.PutText(real(flow.Okres, 10, 5), 94);
        text.PutText(real(flow.POTG, 10, 5), 105);
        text.PutText(FormatKwota12(flow.SklS), 115);
        text.AddLine();
    }
    text.AddBoxRule();
    const QString rate = cost.rate() ? FormatKwota12(*cost.rate()).trimmed() : u"? ? ?"_s;
    addBoxLine(text, {{6, u"R a z e m :"_s},
                      {19, FormatKwota12(repaid)},
                      {32, FormatKwota12(charged)},
                      {48, u"do zapłaty "_s + FormatKwota12(repaid + charged).trimmed()},
                      {74, u"<------  RRSO: "_s + rate + u" %  ------>"_s},
                      {115, FormatKwota12(worth)}});
    text.AddRule();
    return withColumnHeader(text, header, columnHeaderLines, u"RRSO: "_s + cost.name());
}
