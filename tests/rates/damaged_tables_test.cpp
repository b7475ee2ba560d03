// Damaged files of rates, price indices and days off: none may change an amount without a word.
#include "core/text_sum.h"
#include "harness/damage.h"
#include "harness/harness.h"
#include "rates/program_tables.h"

using namespace Qt::StringLiterals;

class DamagedTablesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void neverChangeUnnoticed_data()
    {
        QTest::addColumn<bool>("hasSum");
        for (const char *name : {"ODSETKIU1", "GUSMWCTU", "DNIWOLNE"}) {
            QTest::newRow(name) << true;
            QTest::addRow("%s of an older program", name) << false;
        }
    }
    void neverChangeUnnoticed()
    {
        QFETCH(const bool, hasSum);
        const SystemCalendar clock;
        TPLOAG program(clock);
        QCOMPARE(program.LoadTables({}), QStringList());
        const QString name = QString::fromLatin1(QTest::currentDataTag()).section(u' ', 0, 0);
        const _TbZapDOK &rows = program.tables.Find(name)->rows();
        QByteArray text;
        QVERIFY(rows.WriteTextDefs(text, name, u"Tabela|Opis"_s, {}, {}));

        const auto check = [&](const Damage &damage) {
            _TSetP fields = rows.fields();
            _TbZapDOK read(fields);
            LineReader lines(damage.text);
            if (!read.ReadTextDefs(lines).ok() || !lines.warning().isEmpty())
                return;
            // Without a sum a changed digit is a digit, and swapped rows are rows.
            if (!hasSum && (damage.what.startsWith("byte") || damage.what.startsWith("swapped")))
                return;
            QCOMPARE(read.Count(), rows.Count());
            for (int i = 1; i <= rows.Count(); ++i)
                QVERIFY2(read.record(i) == rows.record(i), damage.what);
        };
        damageEverywhere(hasSum ? withSum(text) : text, 11, check);
    }
};

ADD_TESTS(DamagedTablesTest)
#include "damaged_tables_test.moc"
