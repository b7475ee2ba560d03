#include "attachments/title_change.h"
#include "attachments/title_issue.h"
#include "core/document_formats.h"
#include "harness/harness.h"
#include "rn/random_documents.h"
#include "rn/settlement.h"
#include "rn/typed_rows.h"

#include <functional>

using namespace Qt::StringLiterals;

/// A title is made on 15 May 2024, then its document changes, and on 30 June the office tells what
/// has become of it.
class TitleChangeTest : public QObject
{
    Q_OBJECT

    using Changes = std::function<void(_DokRN1 &)>;

    static PackedDate date(int month, int day) { return PackDate(2024, month, day); }

    static Changes pay(double amount, PackedDate day, const QString &description = u"<NG>"_s)
    {
        return [row = paid(amount, day, description)](_DokRN1 &document) {
            document.main.payments.push_back(row);
        };
    }
    static Changes owe(const Receivable &row)
    {
        return [=](_DokRN1 &document) { document.main.receivables.push_back(row); };
    }
    static Changes writeOff(double amount, PackedDate day)
    {
        return [=](_DokRN1 &document) {
            document.main.receivables[0].kwtODP = amount;
            document.main.receivables[0].dtODP = day;
        };
    }
    static Changes correct(double amount, PackedDate dueDate)
    {
        return [=](_DokRN1 &document) {
            document.main.receivables[0].kwtN = amount;
            document.main.receivables[0].TerZ = dueDate;
        };
    }
    static Settlement settled(_DokRN1 &document, PackedDate day)
    {
        document.main.header.DtBr = day;
        sortByDates(document.main);
        Settlement settlement = settle(document.main, day, InterestRates::fixed(10));
        document.main = settlement.document;
        return settlement;
    }

    /// "500.00 - 100.00 (06.03) = 400.00" for the costs and each row.
    static QString told(const TitleChange &change)
    {
        QStringList lines;
        const auto number = [](double value) { return QString::number(value, 'f', 2); };
        const auto add = [&](const NoticeRow &row) {
            QString line = number(row.amount);
            for (const auto &[day, amount] : row.payments)
                line += u" - %1 (%2)"_s.arg(number(amount), DateToText(day).sliced(5));
            lines += line + u" = "_s + number(row.due);
        };
        add(change.costs);
        for (const NoticeRow &row : change.rows)
            add(row);
        if (change.isExtinguished())
            lines += u"wygaśnięcie"_s;
        return lines.join(u", "_s);
    }

private Q_SLOTS:
    void isTheTitleLessWhatCameIn_data()
    {
        QTest::addColumn<std::vector<Changes>>("changes");
        QTest::addColumn<QString>("expected");
        const auto row = [](const char *name, const std::vector<Changes> &changes,
                            const QString &expected) {
            QTest::newRow(name) << changes << expected;
        };
        const QString rest = u", 300.00 = 300.00"_s;
        row("after the title", {pay(100, date(6, 3))},
            u"16.00 = 16.00, 400.00 - 100.00 (06.03) = 300.00"_s + rest);
        row("entered after the title, but dated before it",
            {pay(100, date(3, 2)), pay(30, date(5, 2)), pay(10, date(6, 3))},
            u"16.00 = 16.00, 400.00 - 10.00 (06.03) = 260.00"_s + rest);
        const Changes describe = [](_DokRN1 &document) {
            document.main.payments[0].OpisWpl += u" wyciąg 7"_s;
        };
        row("beside an earlier one that was described anew", {describe, pay(10, date(6, 3))},
            u"16.00 = 16.00, 400.00 - 10.00 (06.03) = 390.00"_s + rest);
        row("of costs, also later ones",
            {owe(owed(20, date(6, 1), u"<KU>"_s)), pay(26, date(6, 3), u"<KU>"_s)},
            u"16.00 - 16.00 (06.03) = 0.00, 400.00 = 400.00"_s + rest);
        row("of all but later costs",
            {owe(owed(20, date(6, 30), u"<KU>"_s)), pay(900, date(6, 3), {})},
            u"16.00 - 16.00 (06.03) = 0.00, 400.00 - 400.00 (06.03) = 0.00, "
            "300.00 - 300.00 (06.03) = 0.00, wygaśnięcie"_s);
        row("of costs before the title, entered after it", {pay(16, date(5, 2), u"<KU>"_s)},
            u"16.00 = 0.00, 400.00 = 400.00"_s + rest);
        row("beside costs that were taken back",
            {[](_DokRN1 &document) { document.main.receivables.pop_back(); }},
            u"16.00 = 0.00, 400.00 = 400.00"_s + rest);
        const QString asItWas = u"16.00 = 16.00, 400.00 = 400.00"_s + rest;
        row("none", {}, asItWas);
        row("of interest alone", {pay(3, date(5, 2), u"<OD>"_s)}, asItWas);
        row("and a write-off", {writeOff(50, date(6, 1)), pay(10, date(6, 3))},
            u"400.00 - 10.00 (06.03) = 340.00"_s);
        row("and a higher amount", {correct(600, date(1, 31)), pay(10, date(6, 3))},
            u"400.00 - 10.00 (06.03) = 490.00"_s);
        row("and another due date", {correct(500, date(2, 10)), pay(200, date(6, 3))},
            u"400.00 - 200.00 (06.03) = 200.00"_s);
        // The authority would stop enforcing it.
        const QString othersPaid = u"16.00 = 16.00, 400.00 = 400.00, 300.00 = 200.00"_s;
        row("beside a receivable that is gone", {[](_DokRN1 &document) {
                document.main.receivables.erase(document.main.receivables.begin());
            }},
            othersPaid);
        row("beside one that is marked",
            {[](_DokRN1 &document) { document.main.receivables[0].ZAZ = true; }}, othersPaid);
    }
    void isTheTitleLessWhatCameIn()
    {
        QFETCH(std::vector<Changes>, changes);
        QFETCH(QString, expected);
        _DokRN1 document;
        document.main.header.KWF = u"US1K40"_s;
        document.main.receivables = {owed(500, date(1, 31), u"Czynsz I"_s),
                                     owed(300, date(2, 29), u"Czynsz II"_s),
                                     owed(16, date(4, 15), u"<KU>"_s)};
        pay(100, date(4, 2))(document);
        settled(document, date(5, 15));
        const _TW1 title = *newTitle({document, {}}).title;
        document.sources[paperName(title)] = sourceFrom(document.main);
        for (const Changes &change : changes)
            change(document);
        const Settlement june = settled(document, date(6, 30));
        const QString text = told(changeOf(title, june, document.sources));
        QVERIFY2(text.contains(expected), qPrintable(text));
    }

    /// The bank's statement tells when.
    void aPaymentOfItsDayIsBookedLater()
    {
        _DokRN1 document;
        document.main.header.KWF = u"NO1K40"_s;
        document.main.receivables = {owed(500, date(1, 31))};
        pay(100, date(5, 15))(document);
        settled(document, date(5, 15));
        const _TW1 title = *newTitle({document, {}}).title;
        document.sources[paperName(title)] = sourceFrom(document.main);
        document.main.payments[0].OpisWpl += u" <2024.05.16>"_s;
        const Settlement june = settled(document, date(6, 30));
        QCOMPARE(told(changeOf(title, june, document.sources)), u"0.00 = 0.00, 400.00 = 400.00"_s);
    }

    /// It came in before the title, and was entered after it. Of costs that were typed, or of a
    /// title without its source, nothing else tells that they are paid.
    void costsThatWerePaidBefore_data()
    {
        QTest::addColumn<bool>("hasRow");
        QTest::addColumn<bool>("hasSource");
        QTest::newRow("with a row") << true << true;
        QTest::newRow("without a source") << true << false;
        QTest::newRow("typed") << false << true;
    }
    void costsThatWerePaidBefore()
    {
        QFETCH(const bool, hasRow);
        QFETCH(const bool, hasSource);
        _DokRN1 document;
        document.main.header.KWF = u"NO1K40"_s;
        document.main.receivables = {owed(500, date(1, 31))};
        if (hasRow)
            owe(owed(16, date(4, 15), u"<KU>"_s))(document);
        settled(document, date(5, 15));
        _TW1 title = *newTitle({document, {}}).title;
        title.MainSet.SetReal(title.MainSet.FindField(title.version()[TitleField::ReminderCosts]),
                              16);
        if (hasSource)
            document.sources[paperName(title)] = sourceFrom(document.main);
        pay(600, date(5, 10), {})(document);
        const Settlement june = settled(document, date(6, 30));
        const TitleChange change = changeOf(title, june, document.sources);
        QCOMPARE(told(change).section(u',', 0, 0), u"16.00 = 0.00"_s);
    }

    /// The mark is gone that leaves the costs out of the claims of a title without interest. Its
    /// day tells the receivable.
    void aDamagedFileEndsNoEnforcement()
    {
        _DokRN1 document;
        document.main.header = {u"NO1K00"_s, u"Nowak"_s, date(5, 15), 0, 0};
        document.main.receivables = {owed(500, date(1, 31)), owed(16, date(4, 15), u"<KU>"_s)};
        document.main = settle(document.main, date(5, 15), InterestRates::fixed(0)).document;
        const _TW1 title = *newTitle({document, {}}).title;
        RnDocument source = sourceFrom(document.main);
        source.receivables.back().ZAZ = false;
        pay(100, date(6, 3))(document);
        const Settlement june = settle(document.main, date(6, 30), InterestRates::fixed(0));
        const TitleChange change = changeOf(title, june, {{paperName(title), source}});
        QCOMPARE(told(change), u"16.00 = 16.00, 500.00 - 100.00 (06.03) = 400.00"_s);
    }

    /// Another program has left no source, and corrected one of the rents of January since.
    void withoutItsSourceATitleTellsItsReceivables()
    {
        _DokRN1 document;
        document.main.header.KWF = u"NO1K40"_s;
        document.main.receivables = {owed(200, date(1, 10)), owed(500, date(1, 31)),
                                     owed(300, date(1, 31)), owed(90, date(2, 29))};
        pay(200, date(4, 2))(document);
        settled(document, date(5, 15));
        const _TW1 title = *newTitle({document, {}}).title;
        document.main.receivables[2].kwtN = 350;
        pay(510, date(6, 3))(document);
        const Settlement june = settled(document, date(6, 30));
        QCOMPARE(told(changeOf(title, june, {})),
                 u"0.00 = 0.00, 500.00 - 500.00 (06.03) = 0.00, 300.00 - 10.00 (06.03) = 340.00, "
                 "90.00 = 90.00"_s);
    }

    /// Whatever the payments of each day have repaid, what the title has less all of it is due.
    void itsPaymentsAddUp()
    {
        RandomDocuments documents(20260608);
        const InterestRates rates({{PackDate(2010, 1, 1), 8}, {PackDate(2018, 1, 1), 11.25}});
        int severalDays = 0;
        for (int i = 0; i < 800; ++i) {
            TitleBasis basis;
            RnDocument &document = basis.document.main;
            document = documents.next(u"US%1K"_s.arg(i % 5));
            for (Receivable &row : document.receivables)
                row.kwtODP = 0;
            std::erase_if(document.payments, [](const Payment &row) {
                return row.kwtZwrt != 0 || bookedOn(row) != row.dtWpl;
            });
            document.header.DtBr = PackDate(2019, 6, 30);
            document = settle(document, document.header.DtBr, rates).document;
            const std::optional<_TW1> title = newTitle(basis).title;
            if (!title)
                continue;
            const PaperSources sources{{paperName(*title), sourceFrom(document)}};
            document.header.DtBr = PackDate(2024, 6, 30);
            const TitleChange change =
                changeOf(*title, settle(document, document.header.DtBr, rates), sources);
            for (const NoticeRow &row : change.rows) {
                double left = row.amount;
                for (const auto &[day, amount] : row.payments)
                    left -= amount;
                severalDays += row.payments.size() > 1;
                QVERIFY2(std::abs(left - row.due) < 0.005,
                         qPrintable(u"document %1: %2, not %3"_s.arg(i).arg(left).arg(row.due)));
            }
        }
        QVERIFY2(severalDays > 30, qPrintable(QString::number(severalDays)));
    }
};

ADD_TESTS(TitleChangeTest)
#include "title_change_test.moc"
