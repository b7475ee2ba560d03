#include "harness/harness.h"
#include "printouts/windows/late_interest_history.h"
#include "rn/settlement.h"

using namespace Qt::StringLiterals;

/// See data/late_interest_history.txt.
class LateInterestHistoryTest : public QObject
{
    Q_OBJECT

    static constexpr PackedDate due = PackDate(2023, 1, 31);
    static constexpr PackedDate date = PackDate(2023, 12, 31);

    static QStringList historyOf(RnDocument document)
    {
        const InterestRates rates({{PackDate(2020, 1, 1), 12}, {PackDate(2023, 7, 1), 8}});
        const Settlement settled = settle(document, date, rates);
        const Receivable &row = settled.document.receivables[0];
        const bool isPaid = row.result.principalDue == 0;
        return lateInterestHistory(
            {.amount = isPaid ? row.kwtN : row.result.principalDue,
             .from = row.TerZ,
             .to = date,
             .parts = latePartsOf(settled.ledger, 1, date),
             .initial = isPaid ? row.OdsP : 0,
             .charged = isPaid ? row.result.interestCharged : row.result.interestOnUnpaid,
             .terms = settled.terms,
             .rates = u"Odsetki ustawowe za opóźnienie"_s});
    }

private Q_SLOTS:
    void tellsPeriodByPeriod()
    {
        RnDocument unpaid;
        unpaid.header.KWF = u"US1K00"_s;
        Receivable &row = unpaid.receivables.emplace_back();
        row.kwtN = 1000;
        row.TerZ = due;
        RnDocument withBreaks = unpaid;
        withBreaks.receivables[0].kwtN = 23456789;
        withBreaks.breaks = {{PackDate(2023, 3, 1), PackDate(2023, 3, 31)},
                             {PackDate(2023, 7, 1), date}};
        RnDocument tax = unpaid;
        tax.header.KWF = u"PZ1K00"_s;
        RnDocument paid = unpaid;
        paid.receivables[0].OdsP = 12;
        paid.payments.resize(2);
        paid.payments[0].kwtWpl = 300;
        paid.payments[0].dtWpl = PackDate(2023, 3, 15);
        paid.payments[1].kwtWpl = 2000;
        paid.payments[1].dtWpl = PackDate(2023, 9, 1);
        RnDocument paidInPart = paid;
        paidInPart.payments.pop_back();
        RnDocument withoutInterest = unpaid;
        withoutInterest.receivables[0].OpisN = u"<NO> Kaucja"_s;
        RnDocument booked = unpaid;
        booked.receivables[0].TerZ = PackDate(2024, 1, 31);
        booked.receivables[0].OpisN = u"<2023.12.15>"_s;

        const QStringList texts = historyOf(unpaid) + historyOf(withBreaks) + historyOf(tax) +
                                  historyOf(paid) + historyOf(paidInPart) +
                                  historyOf(withoutInterest) + historyOf(booked);
        QCOMPARE(texts,
                 QString::fromUtf8(testData("late_interest_history.txt")).trimmed().split(u'\n'));
    }
};

ADD_TESTS(LateInterestHistoryTest)
#include "late_interest_history_test.moc"
