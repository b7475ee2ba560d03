#include "attachments/schedule_generation.h"
#include "harness/harness.h"
#include "help/help_examples.h"
#include "help/help_texts.h"
#include "rn/windows/examples.h"
#include "rn/windows/rn_view.h"
#include "sn/instalment_columns.h"
#include "sn/sn_document_fields.h"
#include "toolkit/csv_file.h"
#include "toolkit/grid_rows.h"
#include "toolkit/receivables.h"

using namespace Qt::StringLiterals;

/// What the help texts say of amounts is what the program says.
class HelpTextsTest : public QObject
{
    Q_OBJECT

    SystemCalendar clock_;
    TPLOAG tables_{clock_};

private Q_SLOTS:
    void initTestCase() { QCOMPARE(tables_.LoadTables({}), QStringList()); }

    /// Addresses are set when the program is built; nobody is sent to one that isn't there.
    void addresses()
    {
        const auto told = [](const HelpValues &values) {
            return helpText(u"HelpTW1"_s, values).filter(u"Wejście:"_s).join(u'|').simplified();
        };
        HelpValues values;
        QCOMPARE(told(values), QString());
        values.titlesPage = u"https://etw.example.org"_s;
        QCOMPARE(told(values), u"Wejście: https://etw.example.org"_s);
    }

    void examples_data()
    {
        QTest::addColumn<int>("count");
        QTest::newRow("HelpRN") << 2;
        QTest::newRow("HelpRNP") << 1;
        QTest::newRow("HelpAllocation") << 1;
        QTest::newRow("HelpAllocationNP") << 1;
        QTest::newRow("HelpFA") << 1;
        QTest::newRow("ExampleNP") << 1;
    }
    void examples()
    {
        const QStringList text = helpText(QString::fromLatin1(QTest::currentDataTag()), {});
        const std::vector<HelpExample> examples = HelpExamples(tables_).read(text);
        QTEST(int(examples.size()), "count");
        for (const HelpExample &example : examples)
            QCOMPARE(example.stated, example.computed);
    }

    /// The document that the help tells of is the one that the calculator shows.
    void exampleOfBenefits()
    {
        const QString text = helpText(u"ExampleNP"_s, {}).join(u'\n').simplified();
        const RnDocument document = benefitExamples()[0].document();
        QVERIFY(text.contains(u"Kod: %1 Rozliczenie na: %2"_s.arg(
            document.header.KWF, DateToText(document.header.DtBr))));
        for (const Receivable &row : document.receivables)
            QVERIFY2(text.contains(u"%1 %2 %3"_s.arg(amountInText(row.kwtN), DateToText(row.TerZ),
                                                     row.OpisN)),
                     qPrintable(row.OpisN));
        for (const Payment &row : document.payments)
            QVERIFY2(
                text.contains(u"%1 %2 %3 %4"_s.arg(amountInText(row.kwtWpl), DateToText(row.dtWpl),
                                                   row.OpisWpl, amountInText(row.kwtWplOK))),
                qPrintable(row.OpisWpl));
    }

    void readyDocuments()
    {
        const QStringList text = helpText(u"HelpRN"_s, {});
        for (const RnExample &example : rnExamples()) {
            const RnDocument document = example.document();
            const InterestKind kind = CalcCode::of(document.header.KWF).interestKind;
            double due = 0;
            for (const Receivable &row : settle(document, document.header.DtBr,
                                                tables_.rates(ratesOfDocumentKind(kind).value()))
                                             .document.receivables)
                due += row.result.totalDue;
            const QString number = example.caption.toString().section(u' ', 0, 0);
            const QString amount = FormatKwota12(due) + u" zł"_s;
            QVERIFY2(std::ranges::any_of(text,
                                         [&](const QString &line) {
                                             return line.startsWith(u"  "_s + number) &&
                                                    line.endsWith(amount);
                                         }),
                     qPrintable(number + amount));
        }
    }

    /// A code on the screen can be looked up.
    void calculationCodes()
    {
        const QString text = helpText(u"HelpRN"_s, {}).join(u'\n');
        for (const InterestKind kind : offeredInterest()) {
            QString entry = u' ' + interestKindCode(kind) + u"  "_s;
            if (kind == InterestKind::KL || kind == InterestKind::RW) // each has the other's rates
                entry += offeredInterestName(kind).toLower();
            QVERIFY2(text.contains(entry), qPrintable(entry));
        }
        for (const RnView &view : rnViews()) {
            const QString code = inView({}, view).text();
            const QString name = view.caption.toString().section(u' ', 0, 0);
            if (view.funds == FundMode::PP)
                QVERIFY2(text.contains(u" %1 %2"_s.arg(code.back()).arg(name)), qPrintable(name));
        }
    }

    void fileToImport()
    {
        QStringList text = helpText(u"HelpCsvImport"_s, {});
        const QStringList file = text.filter(QRegularExpression(u"^ +\\d[^;]*;\\d[^;]*;"_s));
        _TSetP columns = columnsOf(receivableFields(), receivableColumns(CalcCode()));
        Table table(columns);
        QCOMPARE(appendCsv(table.rows(), file.join(u'\n').remove(u"  "_s).toUtf8()), QString());
        QCOMPARE(table.DataRows(), 2);
        for (int row = 1; row <= table.DataRows(); ++row)
            QVERIFY(text.contains(u"  %1  %2  %3"_s.arg(table.cellText(1, row).trimmed(),
                                                        table.cellText(2, row),
                                                        table.cellText(3, row).trimmed())));
    }

    void columnsToImport_data()
    {
        QTest::addColumn<QString>("table");
        QTest::addColumn<QString>("titles");
        const auto add = [](const QString &table, const _TSetP &record,
                            const TableColumns &columns) {
            const _TSetP fields = columnsOf(record, columns);
            QStringList titles;
            for (int col = 1; col <= fields.Count(); ++col)
                if (!columns[size_t(col) - 1].isResult)
                    titles += fields.GetDesc(col).Caption.trimmed();
            QTest::addRow("%s", qPrintable(table)) << table << titles.join(u"; "_s);
        };
        add(u"F5, F6 należności"_s, receivableFields(), receivableColumns(CalcCode()));
        add(u"F5, F6 wpłaty"_s, paymentFields(), paymentColumns(CalcCode()));
        add(u"F9 raty"_s, instalmentFields(DebtFields::RealEstate),
            instalmentColumns(DebtKind::SN, false));
        add(u"F9 wpłaty"_s, instalmentPaymentFields(), instalmentPaymentColumns(DebtKind::SN));
        add(u"F10 raty"_s, instalmentFields(DebtFields::Credit),
            instalmentColumns(DebtKind::KK, false));
        add(u"F10 wpłaty"_s, instalmentPaymentFields(), instalmentPaymentColumns(DebtKind::KK));
    }
    /// Each calculator has an order of its own.
    void columnsToImport()
    {
        QFETCH(QString, table);
        QFETCH(QString, titles);
        const QString told = table + u' ' + titles.simplified();
        QVERIFY2(
            std::ranges::any_of(helpText(u"HelpCsvImport"_s, {}),
                                [&](const QString &line) { return line.simplified() == told; }),
            qPrintable(told));
    }

    void schedule()
    {
        ScheduleTerms terms;
        terms.DtPSZ = PackDate(2009, 10, 10);
        terms.KwtNG = 975;
        terms.OdsP = 59.40;
        terms.KwtKU = 11.60;
        terms.dtPR = PackDate(2009, 11, 1);
        terms.kwtRF = 300;
        const QString text = helpText(u"HelpSchedule"_s, {}).join(u'\n').simplified();
        for (const double amount : {terms.KwtNG, terms.OdsP, terms.KwtKU, terms.kwtRF})
            QVERIFY(text.contains(amountInText(amount)));
        _HR schedule;
        schedule.terms = terms;
        QVERIFY(
            makeInstalments(schedule, {{}, tables_.rates(InterestKind::US)}, tables_.calendar()));
        for (const _HR::Instalment &row : schedule.rows) {
            QString line = DateToText(row.TerZR);
            for (const double amount : {row.kwtR, row.RNG, row.ROdsP, row.ROds, row.RKU})
                line += u' ' + amountInText(amount);
            QVERIFY2(text.contains(line), qPrintable(line));
        }
    }
};

ADD_TESTS(HelpTextsTest)
#include "help_texts_test.moc"
