#include "core/text_tools.h"
#include "harness/harness.h"
#include "print/test_print_ui.h"
#include "printouts/sample_statement.h"
#include "printouts/settlement_card.h"
#include "rn/random_documents.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

/// What a settlement can bring: interest from the start, write-offs of principal and of interest,
/// costs, a payment before the due date, a deduction, a refund, an overpayment, a break, and rows
/// that are left out.
static RnDocument eventfulDocument()
{
    RnDocument document;
    document.header = {u"US4KC0"_s, u"Najem lokalu nr 12"_s, 0, 0, 0};
    const auto owe = [&](double amount, PackedDate due, const QString &text) -> Receivable & {
        Receivable row;
        row.kwtN = amount;
        row.TerZ = due;
        row.OpisN = text;
        document.receivables.push_back(row);
        return document.receivables.back();
    };
    const auto pay = [&](double amount, PackedDate date, const QString &text) -> Payment & {
        Payment row;
        row.kwtWpl = amount;
        row.dtWpl = date;
        row.OpisWpl = text;
        document.payments.push_back(row);
        return document.payments.back();
    };
    owe(742.5, PackDate(2021, 1, 10), u"Czynsz za 2021.01"_s).OdsP = 12.5;
    Receivable &partly =
        owe(1000, PackDate(2021, 2, 10),
            u"Rozliczenie wody i ogrzewania za sezon grzewczy 2020/2021, lokal 12"_s);
    partly.OdsP = 10;
    partly.kwtODP = 200;
    partly.dtODP = PackDate(2021, 5, 31);
    partly.OpisODP = u"Umorzenie"_s;
    owe(16, PackDate(2021, 4, 10), u"<KU>Upomnienie"_s);
    owe(100, PackDate(2021, 4, 20), u"<KS>Wpis sądowy"_s);
    Receivable &writeOff = owe(0, PackDate(2021, 6, 30), u"Decyzja GK 5/2021"_s);
    writeOff.kwtODP = 15;
    writeOff.dtODP = PackDate(2021, 6, 30);
    writeOff.OpisODP = u"<OD>"_s;
    owe(500, PackDate(2021, 8, 10), u"Czynsz za 2021.08"_s);
    owe(1234567.89, PackDate(2021, 9, 10), u"Kara umowna"_s).ZAZ = true;

    pay(800, PackDate(2021, 4, 15), u"Przelew, wyciąg nr 118<2021.04.16>"_s).kwtWplOK = 50;
    pay(1000, PackDate(2021, 7, 15),
        u"Przelew, wyciąg nr 201, wpłata za lipiec i część sierpnia 2021"_s);
    Payment &refunded = pay(900, PackDate(2021, 9, 15), u"Przelew"_s);
    refunded.kwtZwrt = 150;
    refunded.dtZwrt = PackDate(2021, 10, 1);
    document.breaks = {{PackDate(2021, 3, 1), PackDate(2021, 3, 31)}};
    return document;
}

class SettlementCardTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void areReadAsText();
    void showTheWholeStamp();
    void arePrinted();
    void namesHowItWasSettled_data();
    void namesHowItWasSettled();
    void addUp_data();
    void addUp();
    void instalmentsHaveTheirDueDates();
    void printsWhatWasKept();
    void namesEnteredInterestThatWasPaid();
    void groupsStayTogether();
    void endWhenTheyAreStopped();
    void tellThatNothingWasPaidOrOwed();

private:
    _DokRN_Out card(const RnDocument &document, CardSide side)
    {
        return {samples_.settled(document, PackDate(2022, 6, 30)), side, u"KOWALSKI.vyc"_s,
                samples_.program, samples_.printouts};
    }
    static QList<PrintedPage> printed(const _DokRN_Out &card)
    {
        TestPrintUi ui;
        PrintTarget target;
        return PrintDrawing(ui, card.printout().drawing, target) ? ui.pages()
                                                                 : QList<PrintedPage>();
    }

    SampleDocuments samples_;
};

void SettlementCardTest::areReadAsText()
{
    QString text;
    for (const CardSide side : {CardSide::Receivables, CardSide::Payments})
        for (const QString &line : card(eventfulDocument(), side).PrintText())
            text += StripTrailingBlanks(line) + u'\n';
    QCOMPARE(text, QString::fromUtf8(testData("settlement_cards.txt")));
}

void SettlementCardTest::showTheWholeStamp()
{
    const QStringList stamp =
        std::exchange(samples_.printouts.UserStampLines,
                      {u"Zakład Gospodarowania Nieruchomościami w Przykładowie"_s, QString(),
                       u"           ul. Generała Maczka 123A/12"_s});
    const QStringList text = card(eventfulDocument(), CardSide::Payments).PrintText();
    for (const QString &line : std::exchange(samples_.printouts.UserStampLines, stamp))
        QVERIFY2(text.join(u'\n').contains(line), qPrintable(text.join(u'\n')));
}

void SettlementCardTest::arePrinted()
{
    QString text;
    for (const CardSide side : {CardSide::Receivables, CardSide::Payments})
        for (const PrintedPage &page : printed(card(eventfulDocument(), side)))
            text += page.lines().join(u'\n') + u'\n';
    QCOMPARE(text, QString::fromUtf8(testData("settlement_cards_printed.txt")));
}

void SettlementCardTest::namesHowItWasSettled_data()
{
    QTest::addColumn<QString>("code");
    QTest::addColumn<QString>("rates");
    QTest::addColumn<QString>("allocation");
    const QString single = u"proporcjonalnie-pojedynczo"_s;
    QTest::newRow("crossed codes") << u"KL1K00"_s << u"Stopa redyskonta weksli"_s << single;
    QTest::newRow("taxes") << u"PZ1K00"_s << u"Ods.podatkowe-PODATKI"_s << single;
    QTest::newRow("agreed") << u"UM1K20"_s << u"Odsetki umowne 8,50 %"_s << single;
    QTest::newRow("maintenance fund") << u"US1K10"_s << u"Odsetki ustawowe za opóźnienie"_s
                                      << u"od 2015.09.18 1.Odsetki 2.Należn.główne-ogółem"_s;
}
void SettlementCardTest::namesHowItWasSettled()
{
    QFETCH(const QString, code);
    RnDocument document = samples_.rents(2, 1);
    document.header.KWF = code;
    document.header.StPrc = 8.5;
    const _DokRN_Out made = card(document, CardSide::Receivables);
    QTEST(made.rates, "rates");
    QTEST(made.allocation, "allocation");
    const QString text = made.PrintText().join(u'\n');
    QVERIFY(text.contains(u"("_s + made.rates + u")"_s) && text.contains(made.allocation));
}

void SettlementCardTest::addUp_data()
{
    QTest::addColumn<QString>("code");
    for (const QString &code :
         {u"US0K"_s, u"US1K"_s, u"US2K"_s, u"US3K"_s, u"US4K"_s, u"PZ1K"_s, u"US1K1"_s})
        QTest::newRow(qPrintable(code)) << code;
}

/// The sums of the cards are those of the calculator's tables, whatever happened.
void SettlementCardTest::addUp()
{
    QFETCH(QString, code);
    RandomDocuments documents(7);
    for (int i = 0; i < 300; ++i) {
        const Settlement settlement = samples_.settled(documents.next(code), PackDate(2022, 6, 30));
        ReceivableResult owed;
        for (const Receivable &row : settlement.document.receivables) {
            owed.principalPaid += row.result.principalPaid;
            owed.interestPaid += row.result.interestPaid;
            owed.principalDue += row.result.principalDue;
            owed.interestDue += row.result.interestDue;
            owed.interestOnPaid += row.result.interestOnPaid;
        }
        double overpaid = 0;
        for (const Payment &row : settlement.document.payments)
            overpaid += row.result.overpayment;

        const auto cardOf = [&](CardSide side) {
            return _DokRN_Out(settlement, side, {}, samples_.program, samples_.printouts);
        };
        const auto sum = [](const _DokRN_Out &card, CardColumn column) {
            return *card.sums.amounts[size_t(column)];
        };
        const _DokRN_Out receivables = cardOf(CardSide::Receivables);
        const _DokRN_Out payments = cardOf(CardSide::Payments);
        for (const _DokRN_Out &card : {receivables, payments}) {
            QCOMPARE(Grosze(sum(card, CardColumn::PrincipalPaid)), Grosze(owed.principalPaid));
            QCOMPARE(Grosze(sum(card, CardColumn::InterestPaid)), Grosze(owed.interestPaid));
            QCOMPARE(Grosze(*card.totals.back().amounts[4]),
                     Grosze(owed.principalDue + owed.interestDue));
            QCOMPARE(Grosze(*card.totals.back().amounts[5]), Grosze(overpaid));
        }
        QCOMPARE(Grosze(sum(receivables, CardColumn::Balance)), Grosze(owed.principalDue));
        QCOMPARE(Grosze(sum(receivables, CardColumn::Interest) - owed.interestPaid),
                 Grosze(owed.interestDue));
        QCOMPARE(Grosze(sum(payments, CardColumn::Balance)), Grosze(overpaid));
        QCOMPARE(Grosze(sum(payments, CardColumn::Interest)), Grosze(owed.interestOnPaid));
        QCOMPARE(Grosze(payments.charged + payments.deductions),
                 Grosze(owed.principalPaid + owed.interestPaid + overpaid + payments.takenBack));
    }
}

void SettlementCardTest::instalmentsHaveTheirDueDates()
{
    RnDocument document = samples_.rents(2, 1);
    document.header.KWF = u"US1H00"_s;
    const Settlement settlement = samples_.settled(document, PackDate(2020, 12, 1));
    const _DokRN_Out made(settlement, CardSide::Payments, {}, samples_.program, samples_.printouts);
    QCOMPARE(made.date, DateToText(document.payments[0].dtWpl)); // with all that was paid
    QSet<QString> dates;
    for (const CardEntry &entry : made.groups[0].entries)
        dates += entry.date;
    QCOMPARE(dates, (QSet<QString>{u"2021.01.10"_s, u"2021.02.10"_s}));
}

/// What a bank or a bailiff has kept is a deduction below 0.
void SettlementCardTest::printsWhatWasKept()
{
    RnDocument document = samples_.rents(1, 1);
    document.payments[0].kwtWplOK = -5;
    QStringList lines;
    for (const PrintedPage &page : printed(card(document, CardSide::Payments)))
        lines += page.lines();
    QCOMPARE(lines.filter(u"Potrącenia: -5,00"_s).size(), 2); // of the payment, and of all
}

/// It has no symbol, as costs have.
void SettlementCardTest::namesEnteredInterestThatWasPaid()
{
    RnDocument document = samples_.rents(1, 1);
    document.receivables[0].OpisN = u"<OD>"_s;
    const QStringList paid = card(document, CardSide::Payments).PrintText().filter(u"-->N001."_s);
    QCOMPARE(paid.size(), 1);
    QVERIFY2(paid[0].contains(u"Odsetki"_s), qPrintable(paid[0]));
}

void SettlementCardTest::groupsStayTogether()
{
    // With one row more and half a payment, another line of a group falls on the end of the page.
    for (int rows = 5; rows <= 19; rows += 2) {
        int headings = 0;
        for (const PrintedPage &page :
             printed(card(samples_.rents(rows, rows / 2), CardSide::Receivables))) {
            const QStringList lines = page.lines();
            QVERIFY(page.texts.last().bottom < page.height - 14 * 72 / 25.4);
            for (int i = 0; i < lines.size(); ++i) {
                if (!lines[i].contains(u"Termin zapł.:"_s))
                    continue;
                ++headings;
                QVERIFY(lines.value(i + 1).contains(QRegularExpression(u"^(W0|\\+)"_s)));
            }
            QVERIFY(!lines[2].startsWith(u"Przypisy:"_s));
        }
        QCOMPARE(headings, std::min(rows, 18)); // the others aren't due yet
    }
}

void SettlementCardTest::endWhenTheyAreStopped()
{
    TestPrintUi ui;
    ui.stopsAfter = 10;
    PrintTarget target;
    PrintDrawing(ui, card(samples_.rents(40, 20), CardSide::Receivables).printout().drawing,
                 target);
    const QString text = ui.pageLines().value(0).join(u'\n');
    QVERIFY(text.contains(u"przerwane przez użytkownika"_s));
    QVERIFY(!text.contains(u"R a z e m:"_s));
}

void SettlementCardTest::tellThatNothingWasPaidOrOwed()
{
    const _DokRN_Out unpaid = card(samples_.rents(2, 0), CardSide::Payments);
    QCOMPARE(unpaid.PrintText(), QStringList{u"Brak wpłat do rozliczenia !!!"_s});
    QCOMPARE(printed(unpaid).value(0).lines(), QStringList{u"Brak wpłat do rozliczenia !"_s});
    QVERIFY(card({}, CardSide::Receivables).printout().lines.isEmpty());

    const _DokRN_Out unowed = card(samples_.rents(0, 1), CardSide::Receivables);
    const QString page = printed(unowed).value(0).lines().join(u'\n');
    QVERIFY(page.startsWith(u"Gmina Przykładów KARTA ROZLICZEŃ NALEŻNOŚCI"_s));
    QVERIFY(page.contains(u"Przypisy: 0,00 R a z e m:"_s));
}

ADD_TESTS(SettlementCardTest)
#include "settlement_card_test.moc"
