#include "harness/harness.h"
#include "print/test_print_ui.h"
#include "printouts/instalment_card.h"
#include "printouts/instalment_statement.h"
#include "printouts/sample_statement.h"

#include <random>

using namespace Qt::StringLiterals;

class InstalmentCardsTest : public QObject
{
    Q_OBJECT

    SampleDocuments samples_;

    /// A flat sold in yearly instalments: one paid late, one in part, the rest ahead of its time.
    static _DokSN sale(int instalments)
    {
        _DokSN document;
        document.header.KWF = u"RW1K3"_s;
        document.header.NazDok = u"Lokal nr 7, ul. Polna 3"_s;
        document.header.DtUM = PackDate(2019, 6, 30);
        document.header.DtBr = PackDate(2023, 12, 31);
        document.header.kwtSR = 4000.0 * instalments;
        for (int i = 0; i < instalments; ++i) {
            Instalment row;
            row.kwtN = 4000;
            row.TerZ = PackDate(2020 + i, 3, 31);
            document.instalments.push_back(row);
        }
        document.instalments.front().OpisN = u"Przeksięgowana z umowy przedwstępnej"_s;
        const auto pay = [&](double amount, PackedDate date, const QString &text) {
            InstalmentPayment row;
            row.kwtWpl = amount;
            row.dtWpl = date;
            row.OpisWpl = text;
            document.payments.push_back(row);
        };
        pay(4200, PackDate(2020, 5, 15), u"Przelew, wyciąg nr 98 z dnia 15 maja, rata pierwsza"_s);
        pay(3000, PackDate(2021, 3, 31), u"PL61109010140000071219812874"_s);
        pay(6000, PackDate(2023, 2, 10), u"Kasa"_s);
        return document;
    }
    InstalmentSettlement settled(const _DokSN &document, const InstalmentRules &rules)
    {
        return settle(document, rules,
                      {samples_.program.rates(InterestKind::US),
                       samples_.program.rates(InterestKind::RW), false});
    }
    static QStringList printed(const Printout &printout, TestPrintUi &ui)
    {
        PrintTarget target;
        if (!PrintDrawing(ui, printout.drawing, target))
            return {};
        QStringList lines;
        for (const QStringList &page : ui.pageLines())
            lines += page;
        return lines;
    }
    InstalmentDebt debt(const InstalmentSettlement &settlement, DebtKind kind) const
    {
        return {.settlement = settlement,
                .debtor = samples_.debtor,
                .kind = kind,
                .allocation = allocationOf(InstalmentRules::Sale)};
    }
    /// Instalments and payments of any amounts and days, some of them marked or later.
    static _DokSN anyDebt(std::mt19937 &random)
    {
        const auto number = [&random](int from, int to) {
            return std::uniform_int_distribution(from, to)(random);
        };
        _DokSN document = sale(number(1, 8));
        document.header.kwtSR = 0;
        for (Instalment &row : document.instalments) {
            row.kwtN = number(1, 500000) / 100.0;
            row.odsKAP = number(0, 9999) / 100.0;
            document.header.kwtSR += row.kwtN;
        }
        document.payments.resize(size_t(number(0, 8)));
        for (InstalmentPayment &row : document.payments) {
            row.kwtWpl = number(1, 500000) / 100.0;
            row.dtWpl = DateAddDays(document.header.DtUM, number(0, 2000));
            row.ZAZ = number(1, 9) == 1;
        }
        sortByDates(document);
        return document;
    }
    void addsUp(const InstalmentSettlement &settlement, DebtKind kind) const
    {
        const InstalmentDebt of = debt(settlement, kind);
        const _DokSN_Out owed(of, CardSide::Receivables, samples_.program, samples_.printouts);
        const _DokSN_Out paid(of, CardSide::Payments, samples_.program, samples_.printouts);
        const _TDokumentSN statement(of, samples_.program, samples_.printouts);

        for (const InstalmentCardColumn column :
             {InstalmentCardColumn::Principal, InstalmentCardColumn::CapitalInterest,
              InstalmentCardColumn::LateInterest}) {
            const size_t n = size_t(column);
            QCOMPARE(owed.sums[n].value_or(0), RoundKwota(owed.summary[n].paid));
            QCOMPARE(paid.sums[n].value_or(0), RoundKwota(statement.paymentSums[n + 1]));
            QCOMPARE(owed.sums[n].value_or(0), paid.sums[n].value_or(0));
        }
        QCOMPARE(owed.sums[size_t(InstalmentCardColumn::InterestDue)].value_or(0),
                 RoundKwota(owed.summary[2].owed));
        QCOMPARE(RoundKwota(statement.summary.front().amount), owed.summary[3].due());
        QCOMPARE(owed.sums[size_t(InstalmentCardColumn::Balance)].value_or(0),
                 RoundKwota(owed.overdue.principalDue));
        for (const InstalmentCardGroup &payment : paid.groups) {
            double spread = 0;
            for (const InstalmentCardColumn column :
                 {InstalmentCardColumn::Principal, InstalmentCardColumn::CapitalInterest,
                  InstalmentCardColumn::LateInterest, InstalmentCardColumn::Balance})
                spread += payment.sums[size_t(column)].value_or(0);
            QCOMPARE(RoundKwota(spread), payment.amount);
        }
    }

private Q_SLOTS:
    void areReadAsText()
    {
        const InstalmentSettlement settlement = settled(sale(5), InstalmentRules::Sale);
        const InstalmentDebt of = debt(settlement, DebtKind::SN);
        QStringList lines = _TDokumentSN(of, samples_.program, samples_.printouts).PrintText();
        for (const CardSide side : {CardSide::Receivables, CardSide::Payments})
            lines += _DokSN_Out(of, side, samples_.program, samples_.printouts).PrintText();
        const QStringList expected =
            QString::fromUtf8(testData("instalment_cards.txt")).split(u'\n');
        for (qsizetype i = 0; i < std::max(lines.size(), expected.size() - 1); ++i)
            QCOMPARE(lines.value(i), expected.value(i));
    }

    /// Entries add up to the sums, and these to what the settlement says of its rows.
    void addUp_data()
    {
        QTest::addColumn<int>("kind");
        QTest::newRow("sale") << int(DebtKind::SN);
        QTest::newRow("levy") << int(DebtKind::OA);
        QTest::newRow("credit") << int(DebtKind::KK);
    }
    void addUp()
    {
        QFETCH(int, kind);
        const InstalmentRules rules = kind == int(DebtKind::SN) ? InstalmentRules::Sale
                                      : kind == int(DebtKind::OA)
                                          ? InstalmentRules::Levy
                                          : InstalmentRules::CreditWithoutPrepayment;
        _DokSN document = sale(4);
        if (kind == int(DebtKind::KK)) {
            for (Instalment &row : document.instalments)
                row.odsKAP = 350.5;
        }
        document.payments.back().kwtWpl = 20000; // more than is owed
        addsUp(settled(document, rules), DebtKind(kind));
        std::mt19937 random(20240517);
        for (int i = 0; i < 500 && !QTest::currentTestFailed(); ++i)
            addsUp(settled(anyDebt(random), rules), DebtKind(kind));
    }

    void saysHowInterestIsCharged_data()
    {
        QTest::addColumn<int>("fields");
        QTest::addColumn<QString>("code");
        QTest::addColumn<QString>("basis");
        const QString unpaid = u"liczone od niespłaconej części należności głównej"_s;
        const int estate = int(DebtFields::RealEstate);
        const int credit = int(DebtFields::Credit);
        QTest::newRow("sale") << estate << u"RW1K3"_s << unpaid;
        QTest::newRow("agreed") << estate << u"UM0K5"_s << u"liczone od rat, stopa 8,50 %"_s;
        QTest::newRow("credit") << credit << u"RW1K62"_s << unpaid;
        QTest::newRow("growing instalments") << credit << u"RW1K63"_s << u"liczone od rat"_s;
    }
    void saysHowInterestIsCharged()
    {
        QFETCH(const int, fields);
        QFETCH(const QString, code);
        _DokSN document = sale(2);
        document.header.KWF = code;
        document.header.StPrc = 8.5;
        const InstalmentSettlement settlement = settled(document, InstalmentRules::Sale);
        const _TDokumentSN made(debtOf(settlement, samples_.debtor, DebtFields(fields)),
                                samples_.program, samples_.printouts);
        QTEST(made.summary[2].remark.trimmed(), "basis");
    }

    /// They keep their numbers.
    void leavesOutLaterPayments()
    {
        _DokSN document = sale(5);
        document.header.DtBr = PackDate(2021, 12, 31);
        const InstalmentSettlement settlement = settled(document, InstalmentRules::Sale);
        const _TDokumentSN made(debt(settlement, DebtKind::SN), samples_.program,
                                samples_.printouts);
        QCOMPARE(made.payments.size(), 2u);
        QCOMPARE(RoundKwota(made.paymentSums[0]), RoundKwota(made.paymentSums[4]));
    }

    /// Of a date that lies ahead. A table is named only when interest was charged by it.
    void namesTheRatesThatItUsed()
    {
        _DokSN document = sale(1);
        document.header.DtBr = samples_.program.calendar().today() + 1;
        const InstalmentSettlement settlement = settled(document, InstalmentRules::Sale);
        const auto warning = [&](DebtKind kind, InterestKind interest) {
            InstalmentDebt of = debt(settlement, kind);
            of.capitalInterest = interest;
            return _TDokumentSN(of, samples_.program, samples_.printouts)
                .warning.section(u" wg"_s, 0, 0);
        };
        const QString table = u"Tabela stóp procentowych"_s;
        QCOMPARE(warning(DebtKind::SN, InterestKind::RW), table + u" redyskonta weksli"_s);
        QCOMPARE(warning(DebtKind::SN, InterestKind::UM), table);
        QCOMPARE(warning(DebtKind::KK, InterestKind::RW), table);
    }

    /// Interest on two parts may round to a grosz less than that on the whole, which was paid.
    void sumsHoldTheGroszOfRounding()
    {
        _DokSN document = sale(1);
        document.header.DtUM = document.instalments[0].TerZ = PackDate(2021, 3, 31);
        document.instalments[0].kwtN = 900;
        document.payments.resize(2);
        document.payments[0].kwtWpl = 152.57;
        document.payments[1].kwtWpl = 760;
        for (InstalmentPayment &row : document.payments)
            row.dtWpl = PackDate(2021, 6, 30);
        const InstalmentSettlement settlement = settled(document, InstalmentRules::Sale);
        const _DokSN_Out card(debt(settlement, DebtKind::SN), CardSide::Receivables,
                              samples_.program, samples_.printouts);
        QCOMPARE(card.summary[2].owed, 12.57);
        QCOMPARE(card.sums[size_t(InstalmentCardColumn::InterestDue)].value_or(0), 12.57);
    }

    void arePrinted()
    {
        for (const int count : {1, 5, 30, 60}) {
            const InstalmentSettlement settlement = settled(sale(count), InstalmentRules::Sale);
            const InstalmentDebt of = debt(settlement, DebtKind::SN);
            TestPrintUi ui;
            const QStringList lines =
                printed(_TDokumentSN(of, samples_.program, samples_.printouts).printout(), ui);
            QCOMPARE(lines.filter(u"Kwota łączna do zapłaty:"_s).size(), 1);
            QCOMPARE(lines.filter(u"R a z e m :"_s).size(), 1);
            QVERIFY(lines.contains(u"1. Przeksięgowana z umowy przedwstępnej"_s));
            QVERIFY(ui.pageLines().last().size() > 6); // never the notes alone
            for (const QStringList &page : ui.pageLines())
                QCOMPARE(page.filter(u"strona:"_s).size(), 1);

            TestPrintUi cardUi;
            const _DokSN_Out card(of, CardSide::Receivables, samples_.program, samples_.printouts);
            const QStringList cardLines = printed(card.printout(), cardUi);
            QCOMPARE(cardLines.filter(u"Ogółem należności do zapłaty:"_s).size(), 1);
            QCOMPARE(cardLines.filter(u"odsetki kapitałowe wg: Stopa redyskonta weksli"_s).size(),
                     1);
        }
    }

    /// Every page of a long text says whose it is, and has its number once.
    void textHasPages()
    {
        const InstalmentSettlement settlement = settled(sale(150), InstalmentRules::Sale);
        const QStringList lines =
            _TDokumentSN(debt(settlement, DebtKind::SN), samples_.program, samples_.printouts)
                .PrintText();
        const QStringList tops = lines.filter(u"strona  "_s);
        QVERIFY(tops.size() > 2);
        QCOMPARE(tops.size(), lines.filter(u"@|"_s).size() + 1);
        QVERIFY(tops.first().startsWith(u"Program VELT-YRT  "_s));
        for (const QString &top : tops.mid(1))
            QVERIFY(top.startsWith(u"@|Program VELT-YRT Dok.: Lokal nr 7, ul. Polna 3 "_s));
    }

    /// Names of rates may be long, and a debt large.
    void textStaysInItsBox()
    {
        _DokSN document = sale(3);
        for (Instalment &row : document.instalments) {
            row.kwtN = 12345678.9;
            row.odsKAP = 2345678.9;
        }
        document.header.DtBr = PackDate(2022, 2, 1);
        document.payments.resize(1);
        document.payments.front().kwtWpl = 45000000;
        const InstalmentSettlement settlement =
            settled(document, InstalmentRules::CreditWithoutPrepayment);
        InstalmentDebt of = debt(settlement, DebtKind::KK);
        of.capitalInterest = InterestKind::UZ;
        of.allocation = allocationOf(InstalmentRules::CreditWithoutPrepayment);
        for (const CardSide side : {CardSide::Receivables, CardSide::Payments}) {
            const QStringList lines =
                _DokSN_Out(of, side, samples_.program, samples_.printouts).PrintText();
            QCOMPARE(lines.filter(of.allocation).size(), 1);
            for (const QString &line : lines) {
                QCOMPARE(line.size(), 142);
                if (line.startsWith(u"  |"))
                    QVERIFY2(line.endsWith(u'|'), qUtf8Printable(line));
            }
        }
    }

    void tellThatNothingWasPaid()
    {
        _DokSN document = sale(2);
        document.payments.clear();
        const InstalmentSettlement settlement = settled(document, InstalmentRules::Sale);
        const _DokSN_Out card(debt(settlement, DebtKind::SN), CardSide::Payments, samples_.program,
                              samples_.printouts);
        QCOMPARE(card.PrintText(), QStringList{u"Brak wpłat do rozliczenia !!!"_s});
    }
};

ADD_TESTS(InstalmentCardsTest)
#include "instalment_cards_test.moc"
