#include "core/text_tools.h"
#include "harness/harness.h"
#include "print/test_print_ui.h"
#include "printouts/interest_note.h"
#include "printouts/sample_statement.h"
#include "rn/random_documents.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

class InterestNoteTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        samples_.printouts.UserAccount.SetAccount(u"Gmina Przykładów"_s, {}, {},
                                                  u"PL61109010140000071219812874"_s);
    }
    void isReadAndPrinted();
    void citesTheCivilCodeWhereItApplies_data();
    void citesTheCivilCodeWhereItApplies();
    void addsUp();
    void namesTheWholeDebtor();
    void hasRoomForRatesOfThreeDigits();
    void closingStaysWithTheLastRow();
    void pagesBeginWithReceivables();

private:
    /// Payments pay principal alone.
    Settlement settled(RnDocument document)
    {
        document.header.KWF = u"US3K60"_s;
        return samples_.settled(document);
    }
    InterestNote note(const Settlement &settlement)
    {
        const NoteTerms terms = {u"NODS/12/2024"_s, PackDate(2024, 5, 20), u"7"_s};
        return {settlement, samples_.debtor, terms, samples_.program, samples_.printouts};
    }
    static QList<PrintedPage> printed(const InterestNote &note)
    {
        TestPrintUi ui;
        PrintTarget target;
        return PrintDrawing(ui, note.printout().drawing, target) ? ui.pages()
                                                                 : QList<PrintedPage>();
    }

    SampleDocuments samples_;
};

void InterestNoteTest::citesTheCivilCodeWhereItApplies_data()
{
    QTest::addColumn<QString>("code");
    QTest::addColumn<bool>("cites");
    QTest::newRow("a rent") << u"US3K20"_s << true;
    QTest::newRow("between firms") << u"TH3K20"_s << false;
    QTest::newRow("a benefit") << u"US3K03"_s << true;
    QTest::newRow("a tax") << u"PD3K00"_s << false;
}

void InterestNoteTest::citesTheCivilCodeWhereItApplies()
{
    QFETCH(QString, code);
    RnDocument document = samples_.rents(2, 1);
    document.header.KWF = code;
    const QString text = note(samples_.settled(document)).PrintNotaText().join(u'\n');
    QTEST(text.contains(u"Kodeks Cywilny"_s), "cites");
    QVERIFY(text.contains(u"obciążamy Państwa odsetkami"_s));
}

/// The interest takes two lines in words. Rates have changed since the due dates, there was a
/// break, and of one receivable interest was written off. What is not due yet isn't listed.
void InterestNoteTest::isReadAndPrinted()
{
    RnDocument document = samples_.rents(3, 2);
    document.receivables[0].kwtN = 96935824.99;
    document.receivables[0].TerZ = PackDate(2020, 2, 10);
    document.receivables[1].OpisN =
        u"<NG> Rozliczenie wody i ogrzewania za sezon grzewczy 2020/2021, lokal 12"_s;
    document.payments[0].kwtWpl = 96936567.49;
    document.payments[1].dtWpl = PackDate(2022, 1, 31);
    document.payments[1].OpisWpl =
        u"Przelew, wyciąg nr 119 <2022.02.01> z rachunku pełnomocnika dłużnika"_s;
    document.breaks = {{PackDate(2020, 4, 1), PackDate(2020, 5, 31)}};
    Receivable writeOff;
    writeOff.TerZ = PackDate(2022, 3, 1);
    writeOff.kwtODP = 5;
    writeOff.dtODP = PackDate(2022, 3, 1);
    writeOff.OpisODP = u"<OD>"_s;
    document.receivables.push_back(writeOff);
    document.receivables.push_back(document.receivables[2]);
    document.receivables.back().TerZ = PackDate(2030, 1, 10);

    const InterestNote sample = note(settled(document));
    QString text;
    for (const QString &line : sample.PrintNotaText())
        text += StripTrailingBlanks(line) + u'\n';
    text += u"\n- - -\n\n"_s;
    for (const PrintedPage &page : printed(sample))
        text += page.lines().join(u'\n') + u'\n';
    QCOMPARE(text, QString::fromUtf8(testData("interest_note.txt")));
}

/// It never asks for more than the calculator shows as due, its pieces are its interest, and its
/// receivables are what the statement says, too.
void InterestNoteTest::addsUp()
{
    RandomDocuments documents(11);
    int pieces = 0;
    for (int i = 0; i < 500; ++i) {
        const Settlement settlement = samples_.settled(documents.next(u"US3K"_s));
        const InterestNote sample = note(settlement);
        double interest = 0;
        for (const NoteReceivable &receivable : sample.receivables) {
            for (const LatePayment &payment : receivable.payments) {
                double sum = 0;
                int days = 0;
                for (const InterestRow &piece : payment.pieces) {
                    QVERIFY(piece.interest >= 0);
                    sum += piece.interest;
                    days += piece.days;
                    ++pieces;
                }
                QCOMPARE(Grosze(sum), Grosze(payment.interest));
                if (!payment.pieces.empty())
                    QCOMPARE(days, payment.days);
                interest += payment.interest;
            }
            interest -= receivable.forgiven;
        }
        QCOMPARE(Grosze(sample.interest), Grosze(interest));
        QVERIFY(sample.interest <= CalcTotals(settlement.document).interestDue + 0.001);
        double principal = 0;
        for (const Receivable &row : settlement.document.receivables)
            principal += row.result.principalPaid + row.result.principalDue;
        QCOMPARE(Grosze(sample.principal), Grosze(principal));
    }
    QVERIFY(pieces > 1000);
}

void InterestNoteTest::namesTheWholeDebtor()
{
    const _Plt debtor = samples_.debtor;
    samples_.debtor.fields.SetTextByName(u"Imie", u"Przedsiębiorstwo Produkcyjno-Handlowe"_s);
    samples_.debtor.fields.SetTextByName(u"Naz", u"Kowalski i Wspólnicy Spółka Jawna"_s);
    const InterestNote issued = note(settled(samples_.rents(2, 1)));
    samples_.debtor = debtor;
    const QString text = issued.PrintNotaText().join(u'\n');
    QVERIFY2(text.contains(u"Spółka Jawna "_s), qPrintable(text));
}

void InterestNoteTest::hasRoomForRatesOfThreeDigits()
{
    RnDocument document = samples_.rents(2, 1);
    document.receivables[0].TerZ = PackDate(1991, 1, 10);
    document.payments[0].dtWpl = PackDate(1991, 3, 1);
    const InterestNote sample = note(settled(document));
    QString text = sample.PrintNotaText().join(u'\n');
    for (const PrintedPage &page : printed(sample))
        text += page.lines().join(u'\n');
    QVERIFY2(text.count(u"140,00 %"_s) > 1 && !text.contains(u"??"_s), qPrintable(text));
}

void InterestNoteTest::closingStaysWithTheLastRow()
{
    // Where a page ends, the closing needs a new one for three counts of rows in a row.
    for (int rows = 3; rows <= 40; rows += 3) {
        const QList<PrintedPage> pages = printed(note(settled(samples_.rents(rows, rows / 2 + 1))));
        for (const PrintedPage &page : pages)
            QVERIFY(page.texts.last().bottom < page.height - 14 * 72 / 25.4);
        const QStringList lines = pages.last().lines();
        const qsizetype sum = lines.indexOf(QRegularExpression(u"^Razem:.*"_s));
        QVERIFY(sum > 3); // below the header
        QVERIFY(lines[sum + 1].startsWith(u"Kwota odsetek do zapłaty"_s));
        QVERIFY(lines.join(u'\n').contains(u"Pieczęć i podpisy:"_s));
    }
}

/// Each rent was paid in three parts, and the last one in more than a page holds.
void InterestNoteTest::pagesBeginWithReceivables()
{
    RnDocument document = samples_.rents(20, 0);
    for (Receivable &row : document.receivables) {
        row.kwtN = 300;
        row.TerZ = PackDate(2021, 1, 10);
    }
    document.receivables.back().kwtN = 3000;
    constexpr int parts = 19 * 3;
    for (int n = 0; n < parts + 30; ++n) {
        Payment row;
        row.kwtWpl = 100;
        row.dtWpl = PackDate(2021, 2 + n / 28, 1 + n % 28);
        document.payments.push_back(row);
    }
    const InterestNote sample = note(settled(document));
    const QString lastBegins = DateToText(document.payments[parts].dtWpl);

    QStringList rows;
    const QStringList text = sample.PrintNotaText();
    constexpr int headerLines = 6;
    for (qsizetype n = 0; n < text.size(); ++n) {
        if (text[n].startsWith(BreakMark))
            rows += text[n + headerLines];
    }
    for (const PrintedPage &page : printed(sample).mid(1)) {
        const QStringList lines = page.lines();
        rows += lines.value(lines.indexOf(QRegularExpression(u"^Opis wpłaty.*"_s)) + 1);
    }
    QVERIFY(rows.filter(u"Czynsz"_s).size() > 6);
    for (const QString &row : std::as_const(rows)) {
        const qsizetype paid = row.indexOf(QRegularExpression(u"2021\\.0[2-9]"_s));
        QVERIFY2(row.contains(u"Czynsz"_s) || row.mid(paid, lastBegins.size()) > lastBegins,
                 qPrintable(row));
    }
}

ADD_TESTS(InterestNoteTest)
#include "interest_note_test.moc"
