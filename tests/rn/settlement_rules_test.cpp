// What holds for every settlement, tried on documents made at random.
#include "harness/harness.h"
#include "rates/built_in_tables.h"
#include "rn/calc_code.h"
#include "rn/random_documents.h"
#include "rn/receivable_kind.h"
#include "rn/settlement.h"

using namespace Qt::StringLiterals;

namespace
{

const PackedDate settlementDate = PackDate(2022, 12, 31);

bool isSameAmount(double a, double b)
{
    return RoundKwota(a) == RoundKwota(b);
}

} // namespace

class SettlementRulesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void rules_data()
    {
        QTest::addColumn<int>("mode");
        QTest::addColumn<bool>("isWindow");
        for (int mode = 0; mode < 5; ++mode) {
            QTest::addRow("document, mode %d", mode) << mode << false;
            QTest::addRow("window, mode %d", mode) << mode << true;
        }
    }
    void rules()
    {
        QFETCH(const int, mode);
        QFETCH(const bool, isWindow);
        const Profile &profile = isWindow ? Profile::Window : Profile::Document;
        RandomDocuments documents(mode);
        for (int i = 0; i < 300; ++i) {
            const RnDocument document = documents.next(mode);
            const Settlement settlement = settle(document, settlementDate, profile, rates_);
            everyPaymentIsAccountedFor(settlement);
            nothingIsPaidBeyondWhatIsOwed(settlement);
            theLedgerAgreesWithTheRows(settlement);
            markedRowsChangeNothing(document, settlement, profile);
            if (QTest::currentTestFailed())
                return;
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
            const double spread =
                result.principal + result.interest + result.costs + result.overpayment + refunds[i];
            if (row.ZAZ || row.dtWpl > settlement.date)
                QVERIFY(isSameAmount(spread, 0));
            else
                QVERIFY(isSameAmount(spread, row.kwtWpl + row.kwtWplOK));
        }
    }

    void nothingIsPaidBeyondWhatIsOwed(const Settlement &settlement)
    {
        for (const Receivable &row : settlement.document.receivables) {
            const ReceivableResult &result = row.result;
            const bool counts = !row.ZAZ && row.TerZ <= settlement.date;
            QVERIFY(isSameAmount(counts ? row.kwtN : 0, result.principalPaid + result.principalDue +
                                                            result.principalWrittenOff));
            QVERIFY(result.principalDue >= 0);
            // Interest on the parts of an amount can differ from that on the whole by grosze.
            QVERIFY(result.interestDue > -0.1);
            QVERIFY(isSameAmount(result.totalDue, result.principalDue + result.interestDue));
        }
    }

    void theLedgerAgreesWithTheRows(const Settlement &settlement)
    {
        const DocumentTotals totals = CalcTotals(settlement.document);
        const _TREE_ZAP::Totals &ledger = settlement.ledger.totals;
        QVERIFY(isSameAmount(totals.principalDue, ledger.principal.due));
        QVERIFY(isSameAmount(totals.costsDue, ledger.KU.due));
        QVERIFY(
            isSameAmount(totals.interestDue, ledger.interest.due - ledger.interest.overpayments));
        double overpaid = 0;
        FundShares paid;
        for (const Payment &row : settlement.document.payments) {
            overpaid += row.result.overpayment;
            paid += row.result.shares;
        }
        QVERIFY(isSameAmount(overpaid, ledger.principal.overpayments));
        QVERIFY(isSameAmount(paid.BP, ledger.BP.payments));
        QVERIFY(isSameAmount(paid.GW + paid.GD, ledger.GW.payments + ledger.GD.payments));
        const YearAccount &account = settlement.ledger.accounts.interest;
        const DebCredAcc balance = GetYearAccountClosing(account);
        QVERIFY(isSameAmount(totals.interestDue, balance.debit - balance.credit));
    }

    /// As if nothing had been owed and paid with them.
    void markedRowsChangeNothing(const RnDocument &document, const Settlement &settlement,
                                 const Profile &profile)
    {
        RnDocument emptied = document;
        for (Receivable &row : emptied.receivables) {
            if (row.ZAZ)
                row.kwtN = row.OdsP = row.kwtODP = 0;
        }
        std::erase_if(emptied.payments, [](const Payment &row) { return row.ZAZ; });
        const Settlement without = settle(emptied, settlementDate, profile, rates_);
        for (size_t i = 0; i < document.receivables.size(); ++i)
            QVERIFY(settlement.document.receivables[i].result ==
                    without.document.receivables[i].result);
        RnDocument kept = settlement.document;
        std::erase_if(kept.payments, [](const Payment &row) { return row.ZAZ; });
        QVERIFY(kept.payments == without.document.payments);
        QCOMPARE(settlement.ledger.count(), without.ledger.count());
    }

    const InterestRates rates_{builtInRates(InterestKind::US)};
};

ADD_TESTS(SettlementRulesTest)

#include "settlement_rules_test.moc"
