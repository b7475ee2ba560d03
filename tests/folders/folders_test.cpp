#include "../rn/random_documents.h"
#include "attachments/rn_document_file.h"
#include "folders/folder_reader.h"
#include "folders/summaries.h"
#include "harness/harness.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"

#include <QTemporaryDir>

#include <atomic>

using namespace Qt::StringLiterals;

static PackedDate day(const char *text)
{
    return TextToDate(QString::fromLatin1(text));
}

static void owe(RnDocument &rows, double amount, const char *date)
{
    Receivable &row = rows.receivables.emplace_back();
    row.kwtN = amount;
    row.TerZ = day(date);
}

static void pay(RnDocument &rows, double amount, const char *date)
{
    Payment &row = rows.payments.emplace_back();
    row.kwtWpl = amount;
    row.dtWpl = day(date);
}

/// Two debtors of a town, and a file that nobody can read.
class FoldersTest : public QObject
{
    Q_OBJECT

    TestCalendar clock_;
    std::unique_ptr<TPLOAG> tables_;
    std::unique_ptr<QTemporaryDir> folder_;

    void save(const QString &name, const _DokRN1 &document)
    {
        QCOMPARE(SaveToFile(document, folder_->filePath(name)), QString());
    }
    static _DokRN1 document(const QString &name, const QString &code, const QString &surname)
    {
        _DokRN1 document;
        document.main.header = {code, name, day("2024.05.17"), 0, 0};
        document.debtor.fields.SetTextByName(u"Naz", surname);
        document.debtor.fields.SetTextByName(u"Mst", u"Łódź");
        return document;
    }
    /// 1500 are owed, and instalments from April on.
    static _DokRN1 inInstalments(const QString &interest = u"NO"_s)
    {
        _DokRN1 debt = document(u"Raty"_s, interest + u"1K00"_s, u"Ratajski"_s);
        owe(debt.main, 1500, "2023.12.31");
        debt.showsInstalments = true;
        debt.instalments.header = {interest + u"1H00"_s, u"Raty"_s, day("2024.04.01"), 0, 0};
        debt.schedule.terms.DtPSZ = debt.instalments.header.DtBr;
        return debt;
    }
    QStringList files() const { return documentFiles(folder_->path(), u"vyc"_s).value(); }
    std::vector<ListedDocument> listed(FolderReader &reader) const
    {
        reader.read(folder_->path());
        return QTest::qWaitFor([&] { return !reader.isReading(); }) ? reader.documents()
                                                                    : std::vector<ListedDocument>();
    }
    Summary summary(SummaryKind kind, const char *from, const char *to) const
    {
        return summarize(files(), {.kind = kind, .from = day(from), .to = day(to)}, *tables_);
    }
    static QString lines(const std::vector<SummaryRow> &rows)
    {
        QStringList lines;
        for (const SummaryRow &row : rows) {
            QString line = row.texts.join(u'/') + u':';
            for (const double amount : row.amounts)
                line += u' ' + QString::number(amount, 'f', 2);
            lines += line;
        }
        return lines.join(u'\n');
    }

private Q_SLOTS:
    void init()
    {
        folder_ = std::make_unique<QTemporaryDir>();
        tables_ = std::make_unique<TPLOAG>(clock_);
        QCOMPARE(tables_->LoadTables(folder_->path()), QStringList());

        _DokRN1 rent = document(u"Czynsz"_s, u"US1K00"_s, u"Żak"_s);
        rent.main.receivables.resize(2);
        rent.main.receivables[0].kwtN = 1000;
        rent.main.receivables[0].TerZ = day("2023.12.31");
        rent.main.receivables[1].kwtN = 500;
        rent.main.receivables[1].TerZ = day("2024.02.29");
        rent.main.receivables[1].OpisN = u"luty <2024.01.15>"_s; // booked before it is due
        rent.main.payments.resize(2);
        rent.main.payments[0].kwtWpl = 400;
        rent.main.payments[0].dtWpl = day("2024.02.10");
        rent.main.payments[1].kwtWpl = 100;
        rent.main.payments[1].dtWpl = day("2024.06.10");
        save(u"zak.vyc"_s, rent);

        _DokRN1 tax = document(u"Podatek"_s, u"NO1K00"_s, u"Abak"_s);
        tax.main.receivables.resize(1);
        tax.main.receivables[0].kwtN = 300;
        tax.main.receivables[0].TerZ = day("2024.01.31");
        save(u"ABAK.VYC"_s, tax);
        QVERIFY(!writeFile(folder_->filePath(u"zly.vyc"_s), "{OPIS_TABELI}\r\nabc"));
        QVERIFY(!writeFile(folder_->filePath(u"inny.txt"_s), "x"));
    }

    void theIndexListsWhatLiesInTheFolder()
    {
        std::atomic<int> count = 0;
        FolderReader reader(u"vyc"_s, [&](const QString &file) {
            ++count;
            return describeReceivables(file, allKinds);
        });
        const std::vector<ListedDocument> documents = listed(reader);
        QCOMPARE(documents.size(), 3u);
        const ListedDocument &tax = documents[0];
        QCOMPARE(
            (QStringList{tax.name(), tax.type, tax.status, tax.heading, tax.debtor, tax.town}),
            QStringList({u"ABAK"_s, u"PP"_s, u"N  P    "_s, u"Podatek"_s, u"Abak"_s, u"Łódź"_s}));
        QVERIFY(tax.changed.isValid());
        QVERIFY(!documents[2].problem.isEmpty());
        QVERIFY(documents[1].matches({u"łódź"_s, u"ŻAK"_s}));
        QVERIFY(documents[1].matches({u"lodz"_s, u"Zak"_s}));
        QVERIFY(!documents[1].matches({u"łódź"_s, u"abak"_s}));

        // Again only those that have changed, and the damaged one.
        save(u"ABAK.VYC"_s, document(u"Podatek"_s, u"NO1K00"_s, u"Abakowicz"_s));
        count = 0;
        QCOMPARE(listed(reader).at(0).debtor, u"Abakowicz"_s);
        QCOMPARE(int(count), 2);
        QVERIFY(QFile::remove(folder_->filePath(u"zak.vyc"_s)));
        QCOMPARE(listed(reader).size(), 2u);

        reader.read(folder_->path() + u'/'); // it is the same
        QCOMPARE(reader.documents().size(), 2u);
        QVERIFY(folder_->remove());
        QVERIFY(listed(reader).empty());
        QVERIFY(!reader.isThere());
    }

    void benefitsAreToldFromOtherReceivables()
    {
        FolderReader reader(
            u"vyc"_s, [](const QString &file) { return describeReceivables(file, refundKinds); });
        const std::vector<ListedDocument> documents = listed(reader);
        QCOMPARE(documents.size(), 2u);
        QCOMPARE(documents[0].debtor, u"Żak"_s); // as the calculator of benefits saves it
        QVERIFY(!documents[1].isReadable);       // nobody knows whose it is
    }

    /// What the calculator shows on that day.
    void statesAreThoseOfEachDocument()
    {
        const LoadedDocument rent = LoadFromFile(folder_->filePath(u"zak.vyc"_s));
        const Settlement settled =
            settle(rent.document->main, day("2024.05.17"), tables_->rates(InterestKind::US));
        const DocumentTotals totals = CalcTotals(settled.document);
        QVERIFY(totals.interestDue > 0);
        const Summary summary = this->summary(SummaryKind::States, "", "2024.05.17");
        QCOMPARE(summary.rows.size(), 2u);
        QCOMPARE(summary.rows[1].amounts,
                 std::vector({totals.principalDue, totals.interestDue, 0.0,
                              RoundKwota(totals.principalDue + totals.interestDue), 0.0}));
        QCOMPARE(summary.leftOut.size(), 1);
        QCOMPARE(summary.leftOut[0], u"zly.vyc: Uszkodzony wiersz pliku: 2."_s);
    }

    /// The turnover of two halves is that of the whole; what was charged less what was paid is due.
    void turnoverOfPeriodsAddsUp()
    {
        const auto turnover = [&](const char *from, const char *to) {
            return summary(SummaryKind::Turnover, from, to).rows[1].amounts;
        };
        const auto first = turnover("", "2024.01.31");
        const auto second = turnover("2024.02.01", "2024.06.30");
        const auto whole = turnover("", "2024.06.30");
        QCOMPARE(first[0], 1500.0); // booked in January, though due in February
        QCOMPARE(second[0], 0.0);
        for (const size_t account : {0, 3, 6}) {
            for (const size_t part : {0, 1})
                QCOMPARE(RoundKwota(first[account + part] + second[account + part]),
                         whole[account + part]);
            QCOMPARE(whole[account + 2], RoundKwota(whole[account] - whole[account + 1]));
        }
        QCOMPARE(RoundKwota(whole[1] + whole[4] + whole[7]), 500.0);
    }

    /// What was paid before instalments were granted stays paid, and nothing is charged twice.
    void instalmentsGoOnWhereTheDebtEnded()
    {
        _DokRN1 debt = inInstalments();
        pay(debt.main, 400, "2024.02.10");
        owe(debt.instalments, 550, "2024.05.01");
        owe(debt.instalments, 550, "2024.07.01");
        pay(debt.instalments, 500, "2024.05.02");
        save(u"raty.vyc"_s, debt);

        const auto rb27 = [&](const char *from, const char *to) {
            return summary(SummaryKind::Rb27, from, to).rows.at(1).amounts;
        };
        QCOMPARE(rb27("", "2024.03.31"), std::vector({1500.0, 400.0, 1100.0, 1100.0, 0.0}));
        QCOMPARE(rb27("2024.04.01", "2024.06.30"), std::vector({1100.0, 500.0, 600.0, 50.0, 0.0}));
        QCOMPARE(rb27("", "2024.07.02"), std::vector({1500.0, 900.0, 600.0, 600.0, 0.0}));
        SummaryQuery payments{.kind = SummaryKind::Payments, .to = day("2024.06.30")};
        payments.debtor = u"ratajski"_s;
        QCOMPARE(lines(summarize(files(), payments, *tables_).rows),
                 u"PP/Ratajski/raty/2024.02.10/: 400.00 0.00 400.00 0.00 0.00 0.00\n"
                 "PP/Ratajski/raty/2024.05.02/: 500.00 0.00 500.00 0.00 0.00 0.00"_s);
    }

    /// It made them smaller, and is income, though it came in after their period began. A payment
    /// that is entered with the instalments, too, is one.
    void whatWasPaidBeforeTheFirstInstalmentCounts()
    {
        _DokRN1 debt = inInstalments();
        pay(debt.main, 200, "2024.04.10");
        pay(debt.main, 100, "2024.04.05");
        pay(debt.main, 100, "2024.04.05"); // of his wife
        owe(debt.instalments, 600, "2024.05.01");
        owe(debt.instalments, 600, "2024.07.01");
        pay(debt.instalments, 100, "2024.04.05");
        save(u"raty.vyc"_s, debt);

        for (const auto &[to, paid] : {std::pair("2024.04.04", 0.0), {"2024.04.30", 400.0}})
            QCOMPARE(summary(SummaryKind::Rb27, "", to).rows.at(1).amounts,
                     std::vector({1500.0, paid, 1500.0 - paid, paid == 0 ? 1500.0 : 0.0, 0.0}));

        const auto remarks = [&](const char *to) {
            return summary(SummaryKind::Rb27, "", to).doubtful;
        };
        pay(debt.instalments, 650, "2024.05.01");
        owe(debt.main, 800, "2024.05.10");
        save(u"raty.vyc"_s, debt);
        QCOMPARE(remarks("2024.04.30"), QStringList());
        QCOMPARE(remarks("2024.06.30"),
                 QStringList(u"raty.vyc: Dokument pokazuje raty, więc nie liczą się należności "
                             "spoza harmonogramu: 800,00 zł"_s));
        pay(debt.main, 300, "2024.05.20");
        pay(debt.instalments, 650, "2024.06.01");
        debt.instalments.payments.back().OpisWpl = u"*HR Rata 2"_s; // which nobody has received
        save(u"raty.vyc"_s, debt);
        QCOMPARE(remarks("2024.05.31").mid(1),
                 QStringList(u"raty.vyc: Dokument pokazuje raty, więc nie liczą się wpłaty na "
                             "należności: 300,00 zł"_s));
        QCOMPARE(remarks("2024.06.30").mid(2),
                 QStringList(u"raty.vyc: Liczą się zaplanowane wpłaty rat (*HR): 650,00 zł"_s));
        debt.showsInstalments = false;
        save(u"raty.vyc"_s, debt);
        const QString paid = u"raty.vyc: Dokument pokazuje należności, więc nie liczą się wpłaty "
                             "na raty: 650,00 zł"_s;
        const QString overdue =
            u"raty.vyc: Dokument pokazuje należności, więc nie liczą się terminy rat"_s;
        QCOMPARE(remarks("2024.03.31"), QStringList()); // it was owed as a whole
        QCOMPARE(remarks("2024.06.30"), QStringList({paid, overdue}));
        QCOMPARE(remarks("2024.07.02"), QStringList(paid));
    }

    /// They still owe what came in after they were planned: counted as income, it would be owed on
    /// top of the debt.
    void instalmentsDoNotKnowLaterRows()
    {
        _DokRN1 debt = inInstalments();
        pay(debt.main, 300, "2024.04.10");
        owe(debt.instalments, 1200, "2024.05.01");
        debt.schedule.rows = {{.TerZR = day("2024.05.01"), .kwtR = 1200, .RNG = 1200}};
        debt.main.header.DtBr = day("2024.04.10");
        keepSource(debt.sources, debt.schedule, debt.main);
        debt.main.payments[0].OpisWpl = u"WB 7 <2024.04.11>"_s;
        pay(debt.main, 10, "2024.03.28"); // known to a report of March
        pay(debt.main, 50, "2024.04.01"); // in the afternoon
        pay(debt.main, 200, "2024.04.05");
        owe(debt.main, 70, "2024.03.20");
        save(u"raty.vyc"_s, debt);

        const Summary summary = this->summary(SummaryKind::Rb27, "", "2024.04.30");
        QCOMPARE(summary.rows.at(1).amounts, std::vector({1510.0, 310.0, 1200.0, 0.0, 0.0}));
        const QString shown = u"raty.vyc: Dokument pokazuje raty, więc nie liczą się "_s;
        QCOMPARE(summary.doubtful,
                 (QStringList{shown + u"należności spoza harmonogramu: 70,00 zł"_s,
                              shown + u"wpłaty na należności: 250,00 zł"_s,
                              u"raty.vyc: Harmonogram nie uwzględnia wpłat, które wpisano "
                              "później: 10,00 zł"_s}));
    }

    /// What comes in until its period begins makes its instalments smaller.
    void aScheduleIsMadeAhead()
    {
        _DokRN1 debt = inInstalments();
        debt.main.header.DtBr = day("2024.03.15");
        pay(debt.main, 300, "2024.03.20");
        owe(debt.instalments, 1200, "2024.05.01");
        debt.schedule.rows = {{.TerZR = day("2024.05.01"), .kwtR = 1200, .RNG = 1200}};
        keepSource(debt.sources, debt.schedule, debt.main);
        save(u"raty.vyc"_s, debt);
        QCOMPARE(summary(SummaryKind::Rb27, "", "2024.04.30").doubtful, QStringList());
    }

    /// Instalments that were granted before don't know it.
    void whatWasWrittenOffIsNotOwed()
    {
        _DokRN1 debt = inInstalments();
        debt.main.header.KWF = u"NO1KC0"_s;
        debt.main.receivables[0].kwtODP = 600;
        debt.main.receivables[0].dtODP = day("2024.06.15");
        debt.showsInstalments = false;
        owe(debt.instalments, 1500, "2024.05.01");
        save(u"raty.vyc"_s, debt);
        QCOMPARE(summary(SummaryKind::Rb27, "", "2024.06.30").rows.at(1).amounts,
                 std::vector({900.0, 0.0, 900.0, 900.0, 0.0}));
    }

    /// What instalments owe is what their calculator shows.
    void unfinishedInstalments()
    {
        _DokRN1 debt = inInstalments();
        pay(debt.main, 200, "2024.04.10");
        owe(debt.instalments, 1500, "2024.05.01");
        debt.instalments.receivables[0].ZAZ = true; // left out, it owes nothing
        save(u"raty.vyc"_s, debt);
        for (const char *to : {"2024.04.05", "2024.06.30"})
            QCOMPARE(summary(SummaryKind::Rb27, "", to).rows.at(1).amounts.at(2), 0.0);

        debt.instalments.receivables[0].ZAZ = false;
        for (const auto &[start, problem] :
             {std::pair("", u"Nie podano daty: \"Początek okresu ratalnego\""_s),
              {"2024.05.02",
               u"Data początku okresu ratalnego jest późniejsza niż terminy rat."_s}}) {
            debt.instalments.header.DtBr = day(start);
            save(u"raty.vyc"_s, debt);
            QVERIFY(summary(SummaryKind::Rb27, "", "2024.06.30")
                        .leftOut.contains(u"raty.vyc: "_s + problem));
        }
    }

    /// The main document would charge them for longer.
    void lateInstalmentsBearNoFurtherInterest()
    {
        _DokRN1 debt = inInstalments(u"US"_s);
        owe(debt.instalments, 1500, "2024.05.01");
        save(u"raty.vyc"_s, debt);
        const QString late = u"raty.vyc: Dokument pokazuje raty, więc od zaległych rat nie liczą "
                             "się odsetki po ich terminie"_s;
        for (const auto &[to, remarks] :
             {std::pair("2024.04.30", QStringList()), {"2024.06.30", QStringList(late)}})
            QCOMPARE(summary(SummaryKind::States, "", to).doubtful, remarks);
    }

    /// The calculator would refuse it, too.
    void whatCannotBeSettledIsLeftOut()
    {
        _DokRN1 unfinished = document(u"Czynsz"_s, u"US1K00"_s, u"Nowak"_s);
        unfinished.main.receivables.resize(2);
        unfinished.main.receivables[0].kwtN = 100;
        unfinished.main.receivables[0].TerZ = day("2024.01.31");
        unfinished.main.receivables[1].kwtN = 200;
        save(u"nowak.vyc"_s, unfinished);
        const Summary summary = this->summary(SummaryKind::States, "", "2024.05.17");
        QCOMPARE(summary.rows.size(), 2u);
        QCOMPARE(summary.leftOut[0],
                 u"nowak.vyc: Tabela należności, wiersz 2: Nie podano terminu zapłaty."_s);
    }

    /// Interest is missing, or was charged where none accrues, and a payment went elsewhere.
    void whatTheCalculatorTellsIsToldHere()
    {
        _DokRN1 old = document(u"Czynsz"_s, u"MX1K00"_s, u"Nowak"_s);
        owe(old.main, 1000, "2000.06.30");
        pay(old.main, 100, "2024.02.10");
        old.main.payments[0].OpisWpl = u"<#7>"_s;
        old.breaks = {{day("2023.01.01"), day("2023.02.28")}};
        save(u"nowak.vyc"_s, old);
        const QString told = u"nowak.vyc: Brak stóp % dla dni przed 2006.02.21   "
                             "Brak należności <#7>   Przerwy wyłączone"_s;
        for (const SummaryKind kind : {SummaryKind::States, SummaryKind::Payments})
            QCOMPARE(summary(kind, "", "2024.05.17").doubtful, QStringList(told));
        QCOMPARE(summary(SummaryKind::Documents, "", "2024.05.17").doubtful, QStringList());
    }

    /// What was due on the first day, and fell due since. 1000 bear 12.64 until 400 are paid, of
    /// which 4.99 are for interest; 604.99 then bear 16.97 until the last day, and 500 bear 4.78.
    void reportsBeginWithWhatWasDue()
    {
        QCOMPARE(summary(SummaryKind::Rb27, "2024.02.01", "2024.03.31").rows[1].amounts,
                 std::vector({1526.74, 400.0, 1126.74, 1126.74, 0.0}));
    }

    /// Each payment is the sum of its parts and of what was refunded, in the period of the refund.
    void paymentsOfAPeriodAreListed()
    {
        _DokRN1 overpaid = document(u"Opłata"_s, u"NO1K80"_s, u"Bąk"_s);
        overpaid.main.receivables.resize(1);
        overpaid.main.receivables[0].kwtN = 250;
        overpaid.main.receivables[0].TerZ = day("2024.01.31");
        overpaid.main.payments.resize(1);
        Payment &payment = overpaid.main.payments[0];
        payment.kwtWpl = 500;
        payment.dtWpl = day("2024.02.05");
        payment.OpisWpl = u"WB 5<2024.02.04>"_s;
        payment.kwtZwrt = 200;
        payment.dtZwrt = day("2024.03.20");
        save(u"bak.vyc"_s, overpaid);

        const auto payments = [&](const char *from, const char *to) {
            return lines(summary(SummaryKind::Payments, from, to).rows);
        };
        QCOMPARE(payments("2024.02.01", "2024.03.31"),
                 u"PP/Bąk/bak/2024.02.05/WB 5 (zaksięgowana 2024.02.04): 500.00 200.00 250.00 0.00 "
                 u"0.00 50.00\n"
                 "PP/Żak/zak/2024.02.10/: 400.00 0.00 395.01 4.99 0.00 0.00"_s);
        QCOMPARE(
            payments("2024.02.01", "2024.02.05"),
            u"PP/Bąk/bak/2024.02.05/WB 5 (zaksięgowana 2024.02.04): 500.00 0.00 250.00 0.00 0.00 250.00"_s);
        QCOMPARE(payments("2024.03.01", "2024.03.31"),
                 u"PP/Bąk/bak/2024.03.20/zwrot wpłaty z 2024.02.05: "
                 "0.00 200.00 0.00 0.00 0.00 -200.00"_s);
        // The report of the period tells the same.
        QCOMPARE(summary(SummaryKind::Rb27, "2024.03.01", "2024.03.31").rows[1].amounts,
                 std::vector({-250.0, -200.0, 0.0, 0.0, 50.0}));

        // What was paid ahead pays what falls due later.
        owe(overpaid.main, 30, "2024.04.30");
        save(u"bak.vyc"_s, overpaid);
        QCOMPARE(payments("2024.04.01", "2024.05.17"),
                 u"PP/Bąk/bak/2024.05.17/zaliczenie wpłaty z 2024.02.05: "
                 "0.00 0.00 30.00 0.00 0.00 -30.00"_s);
    }

    /// Whatever a document holds: what was due before the period, less what was overpaid, and what
    /// was charged in it is the claim; less what came in, it is what is due at its end.
    void summariesAgree()
    {
        RandomDocuments random(7);
        for (int i = 0; i < 60; ++i) {
            _DokRN1 some = document(u"Los"_s, {}, u"Los"_s);
            some.main = random.next(u"US%1K"_s.arg(i % 5));
            save(u"los%1.vyc"_s.arg(i), some);
        }
        const std::vector<SummaryRow> before = summary(SummaryKind::States, "", "2018.12.31").rows;
        const std::vector<SummaryRow> after = summary(SummaryKind::States, "", "2020.06.30").rows;
        const auto period = [&](SummaryKind kind) {
            return summary(kind, "2019.01.01", "2020.06.30").rows;
        };
        const std::vector<SummaryRow> turnover = period(SummaryKind::Turnover);
        const std::vector<SummaryRow> report = period(SummaryKind::Rb27);
        std::map<QString, std::array<double, 4>> received;
        for (const SummaryRow &row : period(SummaryKind::Payments)) {
            const std::vector<double> &is = row.amounts;
            QCOMPARE(RoundKwota(is[0] - is[1]), RoundKwota(is[2] + is[3] + is[4] + is[5]));
            std::array<double, 4> &sums = received[row.texts[2]];
            sums[0] += is[0] - is[1];
            for (const size_t part : {1, 2, 3}) // principal, interest, costs
                sums[part] += is[part + 1];
        }
        QVERIFY(report.size() > 30); // the others can't be settled
        for (size_t i = 0; i < report.size(); ++i) {
            const std::vector<double> &is = report[i].amounts;
            const std::vector<double> &was = before[i].amounts;
            const std::vector<double> &moved = turnover[i].amounts;
            const QByteArray file = report[i].texts[2].toUtf8();
            const double claim = RoundKwota(was[3] - was[4] + moved[0] + moved[3] + moved[6]);
            QVERIFY2(IsZeroAmount(is[0] - claim), file);
            const std::array<double, 4> &sums = received[report[i].texts[2]];
            QVERIFY2(IsZeroAmount(RoundKwota(is[1] - sums[0])), file);
            for (const size_t part : {1, 2, 3})
                QVERIFY2(IsZeroAmount(RoundKwota(moved[3 * part - 2] - sums[part])), file);
            QVERIFY2(IsZeroAmount(RoundKwota(is[0] - is[1] - after[i].amounts[3] + is[4])), file);
        }
    }

    /// The sums go without them, and the clerk must know.
    void excludedRowsAreNamed()
    {
        _DokRN1 rent = *LoadFromFile(folder_->filePath(u"zak.vyc"_s)).document;
        rent.main.receivables[1].ZAZ = true;
        rent.main.payments[0].ZAZ = true;
        rent.main.payments[1].ZAZ = true;
        save(u"zak.vyc"_s, rent);
        QCOMPARE(summary(SummaryKind::States, "", "2024.05.17").doubtful,
                 QStringList(u"zak.vyc: Wyłączono z obliczeń - Tabela należności, wiersze: 2;  "
                             "Tabela wpłat, wiersze: 1, 2"_s));
    }

    void queriesNarrowAndTypesSumUp()
    {
        const Summary all = summary(SummaryKind::Rb27, "", "2024.05.17");
        const std::vector<SummaryRow> types = aggregated(all.rows);
        QCOMPARE(types.size(), 1u);
        QCOMPARE(types[0].texts, QStringList({u"PP"_s, u"2"_s}));
        for (size_t i = 0; i < types[0].amounts.size(); ++i)
            QCOMPARE(types[0].amounts[i],
                     RoundKwota(all.rows[0].amounts[i] + all.rows[1].amounts[i]));

        SummaryQuery query{.kind = SummaryKind::Documents, .to = day("2024.05.17")};
        query.debtor = u"zak"_s;
        query.address = u"lodz"_s;
        QCOMPARE(lines(summarize(files(), query, *tables_).rows),
                 u"PP/Żak/zak/N  P    /Czynsz/Łódź:"_s);
        query.description = u"podatek"_s;
        QVERIFY(summarize(files(), query, *tables_).rows.empty());
    }

    void workThatIsEndedSaysSo()
    {
        const auto stopAtSecond = [](int done, int count) { return done < 1 && count == 3; };
        const SummaryQuery query{.kind = SummaryKind::States, .to = day("2024.05.17")};
        const Summary summary = summarize(files(), query, *tables_, stopAtSecond);
        QVERIFY(!summary.isWhole);
        QCOMPARE(summary.rows.size(), 1u);
    }
};

ADD_TESTS(FoldersTest)
#include "folders_test.moc"
