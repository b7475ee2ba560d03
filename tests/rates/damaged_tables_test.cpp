// Files of rates, price indices and days off whose end is missing: none may change an amount
// without a word.
#include "harness/harness.h"
#include "rates/program_tables.h"

using namespace Qt::StringLiterals;

class DamagedTablesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void lackNoRowUnnoticed()
    {
        const SystemCalendar clock;
        TPLOAG program(clock);
        QCOMPARE(program.LoadTables({}), QStringList());
        for (const QString &name : {u"ODSETKIU1"_s, u"GUSMWCTU"_s, u"DNIWOLNE"_s}) {
            const _TbZapDOK &rows = program.tables.Find(name)->rows();
            QByteArray text;
            QVERIFY(rows.WriteTextDefs(text, name, u"Tabela|Opis"_s, {}, {}));
            constexpr qsizetype lineEnd = 2;
            for (qsizetype size = 0; size < text.size() - lineEnd; size += 7) {
                _TSetP fields = rows.fields();
                _TbZapDOK read(fields);
                LineReader lines(QByteArrayView(text).first(size));
                read.ReadTextDefs(lines);
                QVERIFY2(lines.badLine() > 0, QByteArray::number(size));
            }
        }
    }
};

ADD_TESTS(DamagedTablesTest)
#include "damaged_tables_test.moc"
