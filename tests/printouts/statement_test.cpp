#include "attachments/liability_decision.h"
#include "core/text_tools.h"
#include "harness/harness.h"
#include "print/test_print_ui.h"
#include "printouts/amount_texts.h"
#include "printouts/sample_statement.h"
#include "printouts/statement.h"
#include "rn/random_documents.h"

using namespace Qt::StringLiterals;

class StatementTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void isReadAsText();
    void isTheAttachmentOfADecision();
    void isWholeOnSmallPaper();
    void numbersWhatItLists();
    void sumsAreThoseOfTheTables();
    void headingSumsWhatIsListed();
    void namesEnteredInterestAndRefunds();
    void showsWhatWasForgiven();
    void eachWriteOffShowsItsOwn();
    void totalsStayWithTheirRows();
    void longNamesAreWhole();
    void tellsThatNothingIsOwed();

private:
    static void addsUp(const _TDokumentRN &listed, const _TREE_ZAP &ledger);
    _TDokumentRN statement(const RnDocument &document)
    {
        return {samples_.settled(document), samples_.debtor, samples_.program, samples_.printouts};
    }
    static QList<PrintedPage> printed(const _TDokumentRN &statement)
    {
        TestPrintUi ui;
        PrintTarget target;
        return PrintDrawing(ui, statement.printout().drawing, target) ? ui.pages()
                                                                      : QList<PrintedPage>();
    }

    SampleDocuments samples_;
};

/// A rent with a long description, costs of a reminder, a write-off of interest, a deduction and a
/// break; what falls due later, and what is marked, doesn't count.
void StatementTest::isReadAsText()
{
    RnDocument document = samples_.rents(3, 2);
    document.receivables[1].OpisN =
        u"<NG> Rozliczenie wody i ogrzewania za sezon grzewczy 2020/2021, lokal 12"_s;
    Receivable costs;
    costs.kwtN = 16;
    costs.TerZ = PackDate(2021, 4, 10);
    costs.OpisN = u"<KU>"_s;
    document.receivables.push_back(costs);
    Receivable later = document.receivables[0];
    later.TerZ = PackDate(2027, 1, 10);
    document.receivables.push_back(later);
    document.payments[0].ZAZ = true;
    document.payments[1].kwtWplOK = 100;
    document.breaks = {{PackDate(2022, 1, 1), PackDate(2022, 3, 31)}};

    const _TDokumentRN listed = statement(document);
    QString text;
    for (const QString &line : listed.PrintText())
        text += StripTrailingBlanks(line) + u'\n';
    QCOMPARE(text, QString::fromUtf8(testData("statement.txt")));
    const QString breaks = u"(okresy przerw w obliczaniu odsetek: 1)"_s;
    QVERIFY(text.contains(breaks));
    QVERIFY(printed(listed).value(0).lines().join(u'\n').contains(breaks));
}

void StatementTest::isTheAttachmentOfADecision()
{
    _DecUZ decision;
    decision.NrDecUZ = u"GK.3141.5.2025"_s;
    decision.DtDecUZ = PackDate(2025, 5, 12);
    decision.document = samples_.settled(samples_.rents(2, 0), PackDate(2025, 5, 1)).document;
    decision.document.header.DtBr = PackDate(2025, 5, 1);
    _TDokumentRN attachment(decision, samples_.debtor, samples_.program, samples_.printouts);
    QVERIFY(attachment.PrintText().join(u'\n').contains(
        u"Załącznik do decyzji: GK.3141.5.2025 z dnia 2025.05.12"_s));
    const QString page = printed(attachment).value(0).lines().join(u'\n');
    QVERIFY(page.contains(u"Załącznik do decyzji: GK.3141.5.2025 z dnia: 2025.05.12"_s));
    QVERIFY(page.contains(u"wg stanu na dzień: 2025.05.01"_s));

    attachment.decisionNumber.clear(); // to be written by hand
    const QString dated = u"Załącznik do decyzji: z dnia"_s;
    QVERIFY(attachment.PrintText().join(u'\n').contains(dated));
    QVERIFY(printed(attachment).value(0).lines().join(u'\n').contains(dated));
}

/// Its last columns say what is due.
void StatementTest::isWholeOnSmallPaper()
{
    TestPrintUi ui;
    PrintTarget target{.paper = QPageSize(QPageSize::A5)};
    QVERIFY(PrintDrawing(ui, statement(samples_.rents(3, 1)).printout().drawing, target));
    const PrintedPage page = ui.pages().value(0);
    QCOMPARE(qRound(page.width), 420);
    QVERIFY(page.lines().join(u'\n').contains(u"Do zapłaty"_s));
    for (const PrintedText &text : page.texts)
        QVERIFY2(text.right < page.width, qPrintable(text.text));
}

void StatementTest::numbersWhatItLists()
{
    RnDocument document = samples_.rents(3, 3);
    document.receivables[0].TerZ = PackDate(2030, 1, 1);
    document.payments[0].OpisWpl = u"<2030.01.01> Przelew"_s;
    const _TDokumentRN listed = statement(document);
    QCOMPARE(listed.receivables.rows.size(), 2u);
    QCOMPARE(listed.receivables.rows[0].number, 1);
    QCOMPARE(listed.payments.rows.size(), 2u);
    QCOMPARE(listed.payments.rows[0].number, 2);
}

/// Whatever the document, the statement comes to what the calculator shows.
void StatementTest::sumsAreThoseOfTheTables()
{
    RandomDocuments documents(20250630);
    for (int i = 0; i < 1000; ++i) {
        RnDocument document = documents.next(u"US%1K"_s.arg(i % 5));
        document.header.KWF.back() = QChar(u'0' + i % 8); // the kind of benefit
        const Settlement settlement = samples_.settled(document);
        std::array<double, StatementRow::amountCount> owed = {};
        for (const Receivable &row : settlement.document.receivables) {
            if (row.ZAZ)
                continue;
            owed[1] += row.result.principalPaid;
            owed[2] += row.result.principalDue;
            owed[4] += row.result.interestPaid;
            owed[5] += row.result.interestDue;
        }
        const _TDokumentRN listed(settlement, samples_.debtor, samples_.program,
                                  samples_.printouts);
        for (const int n : {1, 2, 4, 5})
            QVERIFY2(qAbs(listed.receivables.sums[n] - owed[n]) < 0.005,
                     qPrintable(u"document %1, column %2"_s.arg(i).arg(n)));
        addsUp(listed, settlement.ledger);
        if (QTest::currentTestFailed())
            QFAIL(qPrintable(listed.PrintText().join(u'\n')));
    }
}

/// Whoever adds up the paper by hand comes to its own sums.
void StatementTest::addsUp(const _TDokumentRN &listed, const _TREE_ZAP &ledger)
{
    for (const StatementRow &row : listed.receivables.rows) {
        if (row.firstAmount != 0)
            continue;
        QCOMPARE(Grosze(row.amounts[0] - row.amounts[1]), Grosze(row.amounts[2]));
        if (row.amounts[5] >= 0) // or it takes interest off others, too
            QCOMPARE(Grosze(row.amounts[3] - row.amounts[4]), Grosze(row.amounts[5]));
    }
    double principal = 0;
    for (const StatementRow &row : listed.receivables.rows)
        if (!QStringList{u"Koszty upomnienia"_s, u"Koszty sądowe"_s, u"Odsetki"_s}.contains(
                row.description))
            principal += row.amounts[0];
    const QString heading = listed.header.join(u' ');
    const QString told = FormatKwotaZl(RoundKwota(principal), 12).trimmed();
    QVERIFY2(!heading.contains(u"w wysokości"_s) || heading.contains(told), qPrintable(heading));

    const auto &owed = listed.receivables.sums;
    const auto &paid = listed.payments.sums;
    QCOMPARE(Grosze(paid[1] + paid[2]), Grosze(owed[1]));
    QCOMPARE(Grosze(paid[3]), Grosze(owed[4]));

    double parts = 0;
    for (const StatementSum &sum : listed.receivablesSummary)
        parts += sum.amount;
    QCOMPARE(Grosze(parts), Grosze(2 * listed.receivablesSummary.front().amount));

    double refunded = 0;
    for (const ZapRec &entry : ledger)
        refunded += entry.kind == ZapKind::Refund ? entry.amount : 0;
    const StatementSum &last = listed.paymentsSummary.back();
    const bool isRefund = QString::fromUtf16(last.drawn).startsWith(u"zwrócono"_s);
    QCOMPARE(Grosze(isRefund ? last.amount : 0), Grosze(refunded));
    QCOMPARE(Grosze(paid[0] - paid[4] - paid[5]), Grosze(refunded));
}

/// Not what falls due later.
void StatementTest::headingSumsWhatIsListed()
{
    RnDocument document = samples_.rents(3, 0);
    document.header.KWF = u"US1K03"_s;
    document.receivables[2].TerZ = PackDate(2030, 1, 1);
    const QString heading = statement(document).header.join(u' ');
    QVERIFY2(heading.contains(u"w wysokości 1 485,00 zł"_s), qPrintable(heading));
    QVERIFY2(heading.contains(u"2021.01 - 2021.02"_s), qPrintable(heading));
}

void StatementTest::namesEnteredInterestAndRefunds()
{
    RnDocument document = samples_.rents(1, 1);
    document.header.KWF = u"US1K80"_s;
    document.payments[0].kwtZwrt = 300;
    document.payments[0].dtZwrt = document.payments[0].dtWpl;
    Receivable interest;
    interest.kwtN = 50;
    interest.TerZ = PackDate(2023, 1, 10);
    interest.OpisN = u"<OD>"_s;
    document.receivables.push_back(interest);
    document.payments[0].OpisWpl = u"<NG>"_s;
    const _TDokumentRN listed = statement(document);
    QCOMPARE(listed.receivables.rows[1].description, u"Odsetki"_s);
    QCOMPARE(listed.payments.rows[0].description, u"(zwrot 300,00 zł)"_s);
    const QString text = listed.PrintText().join(u'\n');
    QVERIFY2(text.contains(u"odsetki przypisane:        50,00 zł"_s), qPrintable(text));
    QVERIFY2(text.contains(u"zwrócono:       300,00 zł"_s), qPrintable(text));
    QVERIFY2(!text.contains(u"koszty"_s), qPrintable(text));
}

/// What is forgiven stands in its own row, and the interest of the others is whole.
void StatementTest::showsWhatWasForgiven()
{
    RnDocument document = samples_.rents(2, 0);
    const _TDokumentRN before = statement(document);
    Receivable writeOff;
    writeOff.TerZ = PackDate(2022, 3, 1);
    writeOff.kwtODP = 100;
    writeOff.dtODP = PackDate(2022, 3, 1);
    writeOff.OpisODP = u"<OD>"_s;
    document.receivables.push_back(writeOff);
    const _TDokumentRN after = statement(document);
    const std::vector<StatementRow> &rows = after.receivables.rows;
    QCOMPARE(rows.size(), 3u);
    for (const size_t n : {0, 1})
        QCOMPARE(rows[n].amounts, before.receivables.rows[n].amounts);
    QCOMPARE(rows[2].description, u"Odpis odsetek"_s);
    QCOMPARE(rows[2].amountText(5).trimmed(), u"-100,00"_s);
    QCOMPARE(rows[2].amountText(4), QString());
    QCOMPARE(after.receivables.sums[5], before.receivables.sums[5] - 100);
}

/// An earlier write-off goes before a later one, wherever it stands, and what is decided after the
/// settlement has forgiven nothing.
void StatementTest::eachWriteOffShowsItsOwn()
{
    RnDocument document = samples_.rents(1, 0);
    const auto writeOff = [&](double amount, PackedDate date) {
        Receivable row;
        row.TerZ = PackDate(2022, 3, 1);
        row.kwtODP = amount;
        row.dtODP = date;
        row.OpisODP = u"<OD>"_s;
        document.receivables.push_back(row);
    };
    const double interest = statement(document).receivables.sums[5];
    writeOff(50, PackDate(2050, 1, 1));
    writeOff(interest, PackDate(2022, 9, 1));
    writeOff(10, PackDate(2022, 3, 1));
    const Settlement settlement = samples_.settled(document);
    const std::vector<double> forgiven = forgivenInterest(settlement.document, settlement.date);
    QCOMPARE(forgiven, std::vector({0.0, 0.0, RoundKwota(interest - 10), 10.0}));
    double posted = 0;
    for (const ZapRec &entry : settlement.ledger) {
        if (entry.kind != ZapKind::WriteOff)
            continue;
        QCOMPARE(entry.interest, forgiven[entry.IdN - 1]);
        posted += entry.interest;
    }
    QCOMPARE(RoundKwota(posted), RoundKwota(interest));
    QCOMPARE(RoundKwota(statement(document).receivables.sums[5]), 0.0);
}

void StatementTest::totalsStayWithTheirRows()
{
    // Where a page ends, the totals need a new one for five counts of rows in a row.
    for (int rows = 1; rows <= 60; rows += 5) {
        const QList<PrintedPage> pages = printed(statement(samples_.rents(rows, rows / 6)));
        QStringList owed;
        for (const PrintedPage &page : pages) {
            const QStringList lines = page.lines();
            QVERIFY(page.texts.last().bottom < page.height - 14 * 72 / 25.4);
            for (int i = 0; i < lines.size(); ++i) {
                if (lines[i].contains(u"Czynsz"_s))
                    owed += lines[i];
                if (lines[i].startsWith(u"R a z e m :"_s)) {
                    QVERIFY(lines[i - 1].contains(u"Czynsz"_s) ||
                            lines[i - 1].contains(u"Przelew"_s));
                    QVERIFY(lines[i + 1].startsWith(u"Kwota łączna"_s));
                }
                if (lines[i].startsWith(u"Kwota Termin"_s) || lines[i].startsWith(u"Kwota Data"_s))
                    QVERIFY(lines[i + 1].contains(u". "_s)); // no header stands alone
            }
        }
        QCOMPARE(owed.size(), rows);
        QCOMPARE(pages.last().lines().last(), u"US1K40"_s);
    }
}

void StatementTest::longNamesAreWhole()
{
    samples_.debtor.fields.SetTextByName(u"Naz", u"Brzęczyszczykiewicz-Gżegżółkowski"_s);
    samples_.debtor.fields.SetTextByName(u"Imie", u"Grzegorz Maksymilian Konstanty"_s);
    const PrintedPage page = printed(statement(samples_.rents(2, 0))).value(0);
    for (const PrintedText &text : page.texts)
        QVERIFY(text.right < page.width - 9 * 72 / 25.4);
    const QString text = page.lines().join(QString()).remove(u' ');
    QVERIFY(text.contains(samples_.debtor.GetNameAddressLine().remove(u' ')));
}

void StatementTest::tellsThatNothingIsOwed()
{
    const QStringList told{u"Brak należności do rozliczenia !!!"_s};
    QCOMPARE(statement({}).PrintText(), told);
    QCOMPARE(printed(statement({})).value(0).lines(), told);
}

ADD_TESTS(StatementTest)
#include "statement_test.moc"
