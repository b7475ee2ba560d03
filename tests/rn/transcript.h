// Settlements as plain lines: a document above, what became of it below "->". See
// data/settlements.txt.
#pragma once

#include "rn/settlement.h"

#include <QRegularExpression>
#include <QStringList>

namespace Transcript
{
using namespace Qt::StringLiterals;

/// `owed 1000.00 2023.01.31 "rent" interest=50.00 written-off=100.00 on=2023.05.31 reason="<OD>"`
struct Line {
    QStringList words;
    QString text;
    QMap<QString, QString> more;

    explicit Line(const QString &line)
    {
        static const QRegularExpression word(u"(?:[\\w-]+=)?\"[^\"]*\"|\\S+"_s);
        for (auto match = word.globalMatch(line); match.hasNext();) {
            QString found = match.next().captured();
            if (found.startsWith(u'"'))
                text = found.remove(u'"');
            else if (found.contains(u'='))
                more[found.section(u'=', 0, 0)] = found.section(u'=', 1).remove(u'"');
            else
                words += found;
        }
    }
    double amount(const QString &name) const { return more.value(name).toDouble(); }
    PackedDate date(const QString &name) const { return TextToDate(more.value(name)); }
};

struct Case {
    QString title;
    RnDocument document;
    PackedDate date = 0;
    bool isTyped = false; ///< in the calculator, too
    InterestRates rates;
    QStringList expected;
};

inline void addLine(Case &test, const QString &text)
{
    const Line line(text);
    const QString kind = line.words[0];
    const double amount = line.words[1].toDouble();
    const PackedDate date = TextToDate(line.words[2]);
    const bool isExcluded = line.words.contains(u"excluded"_s);
    if (kind == u"owed") {
        Receivable row;
        row.kwtN = amount;
        row.TerZ = date;
        row.OpisN = line.text;
        row.OdsP = line.amount(u"interest"_s);
        row.kwtODP = line.amount(u"written-off"_s);
        row.dtODP = line.date(u"on"_s);
        row.OpisODP = line.more.value(u"reason"_s);
        row.ZAZ = isExcluded;
        test.document.receivables.push_back(row);
    } else if (kind == u"paid") {
        Payment row;
        row.kwtWpl = amount;
        row.dtWpl = date;
        row.OpisWpl = line.text;
        row.kwtWplOK = line.amount(u"deduction"_s);
        row.kwtZwrt = line.amount(u"refund"_s);
        row.dtZwrt = line.date(u"on"_s);
        row.OpisZwrt = line.more.value(u"reason"_s);
        row.ZAZ = isExcluded;
        test.document.payments.push_back(row);
    } else if (kind == u"break") {
        test.document.breaks.push_back({TextToDate(line.words[1]), date});
    } else { // "window US1K00 2023.12.31 at 2020.01.01=12,2023.07.01=8"
        test.isTyped = kind == u"window";
        test.document.header.KWF = line.words[1];
        test.date = date;
        std::vector<RateRow> rates;
        for (const QString &rate : text.section(u" at "_s, 1).split(u','))
            rates.push_back(
                {TextToDate(rate.section(u'=', 0, 0)), rate.section(u'=', 1).toDouble()});
        test.rates = InterestRates(rates);
    }
}

inline QString amounts(const QList<std::pair<QString, double>> &parts)
{
    QStringList texts;
    for (const auto &[name, amount] : parts) {
        if (RoundKwota(amount) != 0)
            texts += name + u' ' + QString::number(amount, 'f', 2);
    }
    return texts.join(u", "_s);
}

inline QString funds(const FundShares &shares)
{
    return amounts({{u"BP"_s, shares.BP}, {u"GW"_s, shares.GW}, {u"GD"_s, shares.GD}});
}

inline QString line(const QString &head, const QList<std::pair<QString, QString>> &groups)
{
    QStringList texts;
    for (const auto &[name, text] : groups) {
        if (!text.isEmpty())
            texts += name + text;
    }
    return head + u": "_s + (texts.isEmpty() ? u"nothing"_s : texts.join(u"; "_s));
}

/// What became of each row.
inline QStringList results(const Settlement &settlement)
{
    QStringList lines;
    int number = 0;
    for (const Receivable &row : settlement.document.receivables) {
        const ReceivableResult &r = row.result;
        lines += line(u"owed %1"_s.arg(++number),
                      {{u"principal "_s, amounts({{u"paid"_s, r.principalPaid},
                                                  {u"written off"_s, r.principalWrittenOff},
                                                  {u"due"_s, r.principalDue}})},
                       {u"interest "_s, amounts({{u"charged"_s, r.interestCharged},
                                                 {u"paid"_s, r.interestPaid},
                                                 {u"written off"_s, r.interestWrittenOff},
                                                 {u"due"_s, r.interestDue}})},
                       {u"funds "_s, funds(r.shares)}});
    }
    number = 0;
    for (const Payment &row : settlement.document.payments) {
        const PaymentResult &r = row.result;
        lines += line(u"paid %1"_s.arg(++number),
                      {{QString(), amounts({{u"principal"_s, r.principal},
                                            {u"interest"_s, r.interest},
                                            {u"costs"_s, r.costs},
                                            {u"overpaid"_s, r.overpayment}})},
                       {u"funds "_s, funds(r.shares)}});
    }
    return lines;
}

/// A document as it stands above "->", without its rates.
inline QStringList question(const Settlement &settlement)
{
    const RnDocument &document = settlement.document;
    const auto option = [](const QString &name, double amount) {
        return amount == 0 ? QString() : u" %1=%2"_s.arg(name).arg(amount, 0, 'f', 2);
    };
    const auto row = [](const QString &kind, double amount, PackedDate date, const QString &text) {
        return u"%1 %2 %3 \"%4\""_s.arg(kind).arg(amount, 0, 'f', 2).arg(DateToText(date), text);
    };
    const auto ending = [](bool hasOther, PackedDate on, const QString &reason, bool isExcluded) {
        return (hasOther ? u" on=%1 reason=\"%2\""_s.arg(DateToText(on), reason) : QString()) +
               (isExcluded ? u" excluded"_s : QString());
    };
    QStringList lines = {u"document "_s + document.header.KWF + u' ' + DateToText(settlement.date) +
                         u" at"_s};
    for (const Receivable &r : document.receivables)
        lines += row(u"owed"_s, r.kwtN, r.TerZ, r.OpisN) + option(u"interest"_s, r.OdsP) +
                 option(u"written-off"_s, r.kwtODP) +
                 ending(r.kwtODP != 0, r.dtODP, r.OpisODP, r.ZAZ);
    for (const Payment &r : document.payments)
        lines += row(u"paid"_s, r.kwtWpl, r.dtWpl, r.OpisWpl) + option(u"deduction"_s, r.kwtWplOK) +
                 option(u"refund"_s, r.kwtZwrt) +
                 ending(r.kwtZwrt != 0, r.dtZwrt, r.OpisZwrt, r.ZAZ);
    for (const Break &r : document.breaks)
        lines += u"break "_s + DateToText(r.DtB1) + u' ' + DateToText(r.DtE1);
    return lines;
}

/// Cases are separated by empty lines; a title begins with "#".
inline QList<Case> read(const QString &text)
{
    QList<Case> cases;
    for (const QString &block : text.split(u"\n\n"_s, Qt::SkipEmptyParts)) {
        if (!block.startsWith(u'#'))
            continue;
        Case test;
        bool isExpected = false;
        for (const QString &row : block.split(u'\n', Qt::SkipEmptyParts)) {
            if (row.startsWith(u'#'))
                test.title += row.mid(2);
            else if (row == u"->")
                isExpected = true;
            else if (isExpected)
                test.expected += row;
            else
                addLine(test, row);
        }
        cases += test;
    }
    return cases;
}
} // namespace Transcript
