#include "folders/summaries.h"
#include "harness/harness.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/rn_document_file.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

static PackedDate day(const char *text)
{
    return TextToDate(QString::fromLatin1(text));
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
    QStringList files() const { return documentFiles(folder_->path(), u"vyc"_s); }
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
        const DocumentList list = listDocuments(
            files(), [](const QString &file) { return describeReceivables(file, allKinds); });
        QCOMPARE(list.documents.size(), 3u);
        const ListedDocument &tax = list.documents[0];
        QCOMPARE(
            (QStringList{tax.name(), tax.type, tax.status, tax.heading, tax.debtor, tax.town}),
            QStringList({u"ABAK"_s, u"PP"_s, u"N  P    "_s, u"Podatek"_s, u"Abak"_s, u"Łódź"_s}));
        QVERIFY(tax.changed.isValid());
        QVERIFY(!list.documents[2].problem.isEmpty());
        QVERIFY(list.documents[1].matches({u"łódź"_s, u"ŻAK"_s}));
        QVERIFY(!list.documents[1].matches({u"łódź"_s, u"abak"_s}));
    }

    void benefitsAreToldFromOtherReceivables()
    {
        const DocumentList list = listDocuments(
            files(), [](const QString &file) { return describeReceivables(file, refundKinds); });
        QCOMPARE(list.documents.size(), 2u);
        QCOMPARE(list.documents[0].debtor, u"Żak"_s); // as the calculator of benefits saves it
        QVERIFY(!list.documents[1].isReadable);       // nobody knows whose it is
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
        QCOMPARE(summary.leftOut[0], u"Uszkodzony plik dokumentu: zly.vyc, wiersz 1."_s);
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
        _DokRN1 debt = document(u"Raty"_s, u"NO1K00"_s, u"Ratajski"_s);
        const auto owe = [](RnDocument &rows, double amount, const char *date) {
            Receivable &row = rows.receivables.emplace_back();
            row.kwtN = amount;
            row.TerZ = day(date);
        };
        const auto pay = [](RnDocument &rows, double amount, const char *date) {
            Payment &row = rows.payments.emplace_back();
            row.kwtWpl = amount;
            row.dtWpl = day(date);
        };
        owe(debt.main, 1500, "2023.12.31");
        pay(debt.main, 400, "2024.02.10");
        debt.showsInstalments = true;
        debt.instalments.header = {u"NO1H00"_s, u"Raty"_s, day("2024.04.01"), 0, 0};
        owe(debt.instalments, 550, "2024.05.01");
        owe(debt.instalments, 550, "2024.07.01");
        pay(debt.instalments, 500, "2024.05.02");
        save(u"raty.vyc"_s, debt);

        const auto rb27 = [&](const char *from, const char *to) {
            return summary(SummaryKind::Rb27, from, to).rows.at(1).amounts;
        };
        QCOMPARE(rb27("", "2024.03.31"), std::vector({1500.0, 400.0, 1100.0, 1100.0, 0.0}));
        QCOMPARE(rb27("2024.04.01", "2024.06.30"), std::vector({0.0, 500.0, 600.0, 50.0, 0.0}));
        QCOMPARE(rb27("", "2024.07.02"), std::vector({1500.0, 900.0, 600.0, 600.0, 0.0}));
        SummaryQuery payments{.kind = SummaryKind::Payments, .to = day("2024.06.30")};
        payments.debtor = u"ratajski"_s;
        QCOMPARE(lines(summarize(files(), payments, *tables_).rows),
                 u"PP/Ratajski/raty/2024.02.10/: 400.00 400.00 0.00 0.00 0.00\n"
                 "PP/Ratajski/raty/2024.05.02/: 500.00 500.00 0.00 0.00 0.00"_s);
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

    void paymentsOfAPeriodAreListed()
    {
        const Summary summary = this->summary(SummaryKind::Payments, "2024.02.01", "2024.03.31");
        QCOMPARE(summary.rows.size(), 1u);
        const SummaryRow &row = summary.rows[0];
        QCOMPARE(row.texts[3], u"2024.02.10"_s);
        QCOMPARE(row.amounts[0], 400.0);
        QCOMPARE(RoundKwota(row.amounts[1] + row.amounts[2]), 400.0);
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
        query.debtor = u"żak"_s;
        query.address = u"łódź"_s;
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
