// What holds for every settlement, tried on documents made at random.
#include "harness/harness.h"
#include "rates/built_in_tables.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/random_documents.h"
#include "rn/receivable_kind.h"
#include "rn/transcript.h"

using namespace Qt::StringLiterals;

namespace
{

constexpr int documentsOfEach = 200;

bool isSameAmount(double a, double b)
{
    return RoundKwota(a) == RoundKwota(b);
}

bool isSchedule(const Settlement &settlement)
{
    return CalcCode::of(settlement.document.header.KWF).schedule;
}

} // namespace

class SettlementRulesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void rules_data()
    {
        QTest::addColumn<QString>("code");
        for (const char *code : {"US0K", "US1K", "PZ1K", "US2K", "US3K", "US4K", "US0H", "US1H",
                                 "PZ1H", "US2H", "US3H", "US4H"})
            QTest::addRow("%s", code) << QString::fromLatin1(code);
    }
    void rules()
    {
        QFETCH(const QString, code);
        const PackedDate date = PackDate(code.endsWith(u'H') ? 2017 : 2022, 12, 30);
        RandomDocuments documents(1);
        for (int i = 0; i < documentsOfEach; ++i) {
            const RnDocument document = documents.next(code);
            const Settlement settlement = settle(document, date, rates_);
            everyPaymentIsAccountedFor(settlement);
            everyReceivableAddsUp(settlement);
            theLedgerAgreesWithTheRows(settlement);
            markedRowsChangeNothing(document, settlement);
            whoPaysWhatIsDueOwesNothing(settlement);
            if (QTest::currentTestFailed()) {
                qInfo().noquote() << Transcript::question(settlement).join(u'\n') << "\n->\n"
                                  << Transcript::results(settlement).join(u'\n');
                return;
            }
        }
    }

private:
    void everyPaymentIsAccountedFor(const Settlement &settlement)
    {
        std::vector<double> refunds(settlement.document.payments.size());
        for (const ZapRec &entry : settlement.ledger) {
            if (entry.kind == ZapKind::Refund)
                refunds[entry.IdW - 1] = entry.amount;
        }
        for (std::size_t i = 0; i < refunds.size(); ++i) {
            const Payment &row = settlement.document.payments[i];
            const PaymentResult &result = row.result;
            QVERIFY(std::min({result.principal, result.interest, result.costs,
                              result.overpayment}) >= 0);
            QVERIFY(
                isSameAmount(result.settled, result.principal + result.interest + result.costs));
            const bool counts =
                !row.ZAZ && (isSchedule(settlement) || bookedOn(row) <= settlement.date);
            QVERIFY(isSameAmount(result.settled + result.overpayment + refunds[i],
                                 counts ? row.kwtWpl + row.kwtWplOK : 0));
        }
    }

    void everyReceivableAddsUp(const Settlement &settlement)
    {
        for (const Receivable &row : settlement.document.receivables) {
            const ReceivableResult &r = row.result;
            QVERIFY(std::min({r.principalPaid, r.principalDue, r.principalWrittenOff,
                              r.interestCharged, r.interestPaid, r.interestDue,
                              r.interestWrittenOff, r.interestOnPaid, r.interestOnUnpaid}) >= 0);
            const double principal = r.principalPaid + r.principalDue + r.principalWrittenOff;
            const PackedDate booked = GetDateMarker(row.OpisN, row.TerZ).date;
            const bool isDue = isSchedule(settlement)
                                   ? row.TerZ >= settlement.date
                                   : std::max(row.TerZ, booked) <= settlement.date;
            if (isDue && !row.ZAZ)
                QVERIFY(isSameAmount(principal, row.kwtN));
            else
                QVERIFY(principal < row.kwtN + 0.005);
            QVERIFY(isSameAmount(r.interestDue,
                                 r.interestCharged - r.interestPaid - r.interestWrittenOff));
            QVERIFY(isSameAmount(r.totalDue, r.principalDue + r.interestDue));
        }
    }

    void theLedgerAgreesWithTheRows(const Settlement &settlement)
    {
        ZapTotals principal;
        ZapTotals interest;
        FundShares paid;
        double costsDue = 0;
        for (const Receivable &row : settlement.document.receivables) {
            const ReceivableResult &r = row.result;
            if (IsKindNG(row.kpr))
                principal.due += r.principalDue;
            else if (!IsKindDue(row.kpr) || GetKindCode(row.OpisN) != 610)
                costsDue += r.principalDue;
            interest.charges += r.interestCharged;
            interest.writeOffs += r.interestWrittenOff;
            interest.payments += r.interestPaid;
            interest.due += r.interestDue;
        }
        double interestPaid = 0;
        for (const Payment &row : settlement.document.payments) {
            principal.overpayments += row.result.overpayment;
            interestPaid += row.result.interest;
            paid += row.result.shares;
        }
        const _TREE_ZAP::Totals &ledger = settlement.ledger.totals;
        QVERIFY(isSameAmount(principal.due, ledger.principal.due));
        QVERIFY(isSameAmount(principal.overpayments, ledger.principal.overpayments));
        QVERIFY(
            isSameAmount(costsDue, ledger.KU.due + ledger.KS.due + ledger.NK.due + ledger.KP.due));
        QVERIFY(isSameAmount(interest.charges, ledger.interest.charges));
        QVERIFY(isSameAmount(interest.writeOffs, ledger.interest.writeOffs));
        QVERIFY(isSameAmount(interest.payments, ledger.interest.payments));
        QVERIFY(isSameAmount(interest.payments, interestPaid));
        QVERIFY(isSameAmount(interest.due, ledger.interest.due));
        QVERIFY(isSameAmount(0, ledger.interest.overpayments));
        QVERIFY(isSameAmount(paid.BP, ledger.BP.payments));
        QVERIFY(isSameAmount(paid.GW + paid.GD, ledger.GW.payments + ledger.GD.payments));
        QVERIFY(isSameAmount(interest.due, CalcTotals(settlement.document).interestDue));
    }

    /// As if nothing had been owed and paid with them.
    void markedRowsChangeNothing(const RnDocument &document, const Settlement &settlement)
    {
        RnDocument emptied = document;
        for (Receivable &row : emptied.receivables) {
            if (row.ZAZ)
                row.kwtN = row.OdsP = row.kwtODP = 0;
        }
        std::erase_if(emptied.payments, [](const Payment &row) { return row.ZAZ; });
        const Settlement without = settle(emptied, settlement.date, rates_);
        for (size_t i = 0; i < document.receivables.size(); ++i)
            QVERIFY(settlement.document.receivables[i].result ==
                    without.document.receivables[i].result);
        RnDocument kept = settlement.document;
        std::erase_if(kept.payments, [](const Payment &row) { return row.ZAZ; });
        QVERIFY(kept.payments == without.document.payments);
        QCOMPARE(settlement.ledger.count(), without.ledger.count());
    }

    /// On that day, and in the mode that never pays interest but for it. The instalments of a
    /// schedule are due on many days; money that came later but counts already would come after it.
    void whoPaysWhatIsDueOwesNothing(const Settlement &settlement)
    {
        RnDocument document = settlement.document;
        const bool paysInterest =
            CalcCode::of(document.header.KWF).mode != AllocationMode::PrincipalFirst;
        Payment payment;
        payment.dtWpl = settlement.date;
        for (const Receivable &row : document.receivables)
            payment.kwtWpl += paysInterest ? row.result.totalDue : row.result.principalDue;
        const auto isLater = [&](const Payment &row) {
            return row.dtWpl > settlement.date && bookedOn(row) <= settlement.date;
        };
        if (isSchedule(settlement) || std::ranges::any_of(document.payments, isLater))
            return;
        document.payments.push_back(payment);
        sortByDates(document);
        const Settlement paid = settle(document, settlement.date, rates_);
        for (const Receivable &row : paid.document.receivables)
            QCOMPARE(paysInterest ? row.result.totalDue : row.result.principalDue, 0.0);
    }

    const InterestRates rates_{builtInRates(InterestKind::US)};
};

ADD_TESTS(SettlementRulesTest)

#include "settlement_rules_test.moc"
