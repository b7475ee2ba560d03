#include "harness/harness.h"
#include "rn/transcript.h"

using namespace Qt::StringLiterals;

namespace
{

QString nameOf(ZapKind kind)
{
    switch (kind) {
    case ZapKind::Due: return u"due"_s;
    case ZapKind::PrincipalPaid: return u"principal"_s;
    case ZapKind::InterestPaid: return u"interest"_s;
    case ZapKind::CapitalInterestPaid: return u"capital interest"_s;
    case ZapKind::Prepayment: return u"ahead"_s;
    case ZapKind::CapitalInterestPrepaid: return u"capital interest ahead"_s;
    case ZapKind::Opening: return u"opening"_s;
    case ZapKind::Payment: return u"received"_s;
    case ZapKind::Overpayment: return u"overpaid"_s;
    case ZapKind::WriteOff: return u"written off"_s;
    case ZapKind::Refund: return u"refund"_s;
    case ZapKind::WrittenOffAccrual: return u"accrued"_s;
    }
    return {};
}

/// "#5 N1 W1 principal 100.00 + 4.93 in 150 days, in the accounts on 2023.06.30"
QStringList entriesOf(const _TREE_ZAP &ledger)
{
    const auto number = [](int id) { return id >= ZapId::Refund ? u"-"_s : QString::number(id); };
    QStringList lines;
    for (const ZapRec &entry : ledger) {
        const bool isOfPayment = entry.kind == ZapKind::PrincipalPaid ||
                                 entry.kind == ZapKind::InterestPaid ||
                                 entry.kind == ZapKind::Overpayment;
        const bool isOfReceivable = entry.kind == ZapKind::Opening || entry.kind == ZapKind::Due;
        const PackedDate day = isOfPayment      ? entry.paymentBooked
                               : isOfReceivable ? entry.receivableBooked
                                                : entry.posted;
        QString line = u"#%1 N%2 W%3 %4 %5"_s.arg(entry.NrZap)
                           .arg(number(entry.IdN), number(entry.IdW), nameOf(entry.kind))
                           .arg(entry.amount, 0, 'f', 2);
        if (entry.interest != 0)
            line += u" + %1 in %2 days"_s.arg(entry.interest, 0, 'f', 2).arg(entry.days);
        lines += line + u", "_s + DateToText(day);
    }
    return lines;
}

} // namespace

class LedgerTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    /// Every step of a settlement leaves its entry, in the order in which cards print them.
    void entries()
    {
        const Transcript::Case test =
            Transcript::read(u"# all kinds of entries\n"
                             "document US4KC0 2023.12.31 at 2000.01.01=12\n"
                             "owed 1000.00 2023.01.31 \"rent\" interest=50.00 written-off=200.00 "
                             "on=2023.03.31 reason=\"<2023.04.03> remitted\"\n"
                             "owed 11.60 2023.02.28 \"<KU>\"\n"
                             "owed 100.00 2023.10.31 \"\"\n"
                             "paid 500.00 2023.06.30 \"<2023.07.03> transfer\"\n"
                             "paid 600.00 2023.07.31 \"\" refund=50.00 on=2023.08.31\n"_s)
                .first();
        const Settlement settlement = settle(test.document, test.date, test.rates);
        const QStringList expected = {
            u"#6 N0 W1 received 500.00, 2023.06.30"_s,
            u"#10 N0 W2 received 600.00, 2023.07.31"_s,
            u"#1 N1 W0 opening 1000.00 + 50.00 in 0 days, 2023.01.31"_s,
            u"#2 N1 W1 accrued 0.00 + 3.88 in 59 days, 2023.04.03"_s,
            u"#3 N1 W1 written off 200.00 + 13.88 in 59 days, 2023.01.31"_s,
            u"#8 N1 W1 principal 408.95 + 20.17 in 150 days, 2023.07.03"_s,
            u"#9 N1 W1 interest 79.45, 2023.07.03"_s,
            u"#12 N1 W2 principal 391.05 + 23.27 in 181 days, 2023.07.31"_s,
            u"#13 N1 W2 interest 3.99, 2023.07.31"_s,
            u"#16 N1 W- due 0.00, 2023.01.31"_s,
            u"#4 N2 W0 opening 11.60, 2023.02.28"_s,
            u"#7 N2 W1 principal 11.60, 2023.07.03"_s,
            u"#17 N2 W- due 0.00, 2023.02.28"_s,
            u"#5 N3 W0 opening 100.00, 2023.10.31"_s,
            u"#14 N3 W2 ahead 100.00, 2023.10.31"_s,
            u"#18 N3 W- due 0.00, 2023.10.31"_s,
            u"#11 N- W2 refund 50.00, 2023.08.31"_s,
            u"#15 N- W2 overpaid 54.96, 2023.07.31"_s};
        QCOMPARE(entriesOf(settlement.ledger).join(u'\n'), expected.join(u'\n'));

        // The payments card is made of copies.
        _TREE_ZAP byPayment(_TREE_ZAP::Order::PaymentFirst);
        for (const ZapRec &entry : settlement.ledger) {
            if (entry.IdW == 2)
                byPayment.AddEntry(entry);
        }
        QCOMPARE(byPayment.begin()->kind, ZapKind::Payment);
        QCOMPARE(byPayment.count(), 6);
    }

    void emptyEntriesAreLeftOut()
    {
        _TREE_ZAP ledger;
        ZapRec entry;
        entry.kind = ZapKind::Payment;
        ledger.AddEntry(entry);
        QVERIFY(ledger.isEmpty());
        entry.amountPaid = 1;
        ledger.AddEntry(entry);
        QCOMPARE(ledger.count(), 1);
    }
};

ADD_TESTS(LedgerTest)

#include "ledger_test.moc"
