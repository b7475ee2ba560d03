#include "sn/windows/instalment_reports.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "core/text_tools.h"
#include "print/report_pages.h"

using namespace Qt::StringLiterals;

namespace
{

void addTerms(_TMessSL &text, const InstalmentReport &report)
{
    const auto add = [&](const QString &line) { text.AddBoxText(line, 3); };
    const QString amount = FormatKwota12(report.terms.kwtSR);
    const QString start = DateToText(report.terms.DtUM);
    if (report.kind == DebtKind::SN) {
        add(u"*  Cena  sprzedaży     :"_s + amount + u"      Data  umowy:  "_s + start);
    } else if (report.kind == DebtKind::ZO) {
        add(u"*  Kwota zwrotu        :"_s + amount + u"     Termin zwrotu:  "_s + start);
    } else {
        add(u"*  Opłata adiacencka           :"_s + FormatKwota12(report.amountBeforeIndexing) +
            u"      Data   decyzji:  "_s + DateToText(report.decision));
        add(u"*  Wskaźnik waloryzacji opłaty :   "_s + QString::number(report.index, 'f', 6) +
            u"  (opłata ustalona decyzją=100)"_s);
        add(u"*  Opłata zwaloryzowana        :"_s + amount + u"      Termin zapłaty:  "_s + start);
    }
    add(u"*  Odsetki kapitałowe "_s +
        (report.onInstalments ? u"od rat"_s : u"od części niezapłaconej"_s) +
        u" zostały obliczone wg : "_s);
    add(Blanks(7) + report.rateTable + u" wg stanu na dzień: "_s + start);
    add(u"*  Współczynnik procentowy stopy procentowej:"_s + FormatKwota12(report.terms.WspPrc));
}

void addAmounts(_TMessSL &text, int column, const QString &head, double principal, double interest)
{
    text.ClearBoxLine();
    text.PutText(head, column);
    text.PutText(FormatKwota12(principal), 38);
    text.PutText(FormatKwota12(interest), 52);
    text.PutText(FormatKwota12(principal + interest), 70);
    text.AddLine();
}

} // namespace

void addBreakdown(_TMessSL &text, const Interest &interest, int rateColumn, int interestColumn)
{
    for (const InterestRow &row : interest.rows) {
        text.ClearBoxLine();
        text.PutText(DateToText(row.first), 3);
        text.PutText(DateToText(row.last), 15);
        text.PutText(QString::number(row.days).rightJustified(5), 27);
        text.PutText(FormatKwota12(row.rate), rateColumn);
        text.PutText(FormatKwota12(row.interest), interestColumn);
        text.AddLine();
    }
    text.AddRule();
    text.ClearLine();
    text.PutText(u"R a z e m:"_s, 10);
    text.PutText(QString::number(interest.days).rightJustified(5), 27);
    text.PutText(FormatKwota12(interest.total), interestColumn);
    text.AddLine();
}

QStringList instalmentReport(const std::vector<Instalment> &rows, const InstalmentReport &report)
{
    _TMessSL text(85);
    text.AddEmptyLine();
    text.AddText(u"     *** "_s + report.title + u"  ***              "_s +
                 DateToText(report.today));
    text.AddEmptyLine();
    text.AddRule();
    addTerms(text, report);
    text.AddRule();
    const qsizetype header = text.size();
    text.AddBoxText(
        u" Numer|  Termin    |             |   Spłata      |  Odsetki     |    Kwota raty    "_s,
        2);
    text.AddBoxText(
        u" raty |wpłaty raty |             |należn.głównej | kapitałowe   |      [PLN]       "_s,
        2);
    text.AddBoxRule();
    int number = 0;
    double principal = 0;
    double interest = 0;
    for (const Instalment &row : rows) {
        const QString head = QString::number(++number).rightJustified(3) + Blanks(3);
        addAmounts(text, 4, head + DateToText(row.TerZ), row.kwtN, row.odsKAP);
        principal = RoundKwota(principal + row.kwtN);
        interest = RoundKwota(interest + row.odsKAP);
    }
    text.AddBoxRule();
    addAmounts(text, 6, u"R a z e m :"_s, principal, interest);
    text.AddRule();
    constexpr int headerLines = 3;
    return withColumnHeader(text, header, headerLines, report.title);
}

_TMessSL interestHistory(const Interest &interest, const InterestHistory &history)
{
    _TMessSL text(70);
    text.AddText(u"VELT-YRT    Historia obliczania odsetek od kapitału."_s);
    text.AddText(
        u"VELT-YRT    Obliczenia odsetek kapitałowych dla pozycji: %1"_s.arg(history.number));
    text.AddRule();
    const bool bearsInterest = interest.days > 0; // not what is due on the first day
    text.AddBoxText(u"*  Kapitał: "_s + FormatKwota12(interest.amount) + u"   Okres: "_s +
                        DateToText(bearsInterest ? interest.first : history.dueDate) + u" - "_s +
                        DateToText(bearsInterest ? interest.last : history.dueDate),
                    3);
    text.AddBoxText(u"*  "_s + history.rateTable + u" na dzień: "_s + DateToText(history.settledOn),
                    3);
    text.AddRule();
    text.AddBoxText(u"     Okres            Ilość dni     Stopa %      Kwota odsetek     "_s, 2);
    text.AddBoxRule();
    addBreakdown(text, interest, 32, 50);
    text.append(u" "_s);
    return text;
}
