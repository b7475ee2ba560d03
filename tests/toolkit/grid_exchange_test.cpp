// Tables on their way to spreadsheets and back, through the clipboard.
#include "harness/harness.h"
#include "receivables.h"
#include "toolkit/grid_exchange.h"

using namespace Qt::StringLiterals;

class GridExchangeTest : public QObject
{
    Q_OBJECT

    static RefusedValues pasteText(GridModel &rows, int col, int row, const QString &text)
    {
        QMimeData copied;
        copied.setText(text);
        return paste(rows, col, row, copied).refused;
    }

    _TSetP fields_ = smallTableFields();

private Q_SLOTS:
    void pastesABlockOfASpreadsheet()
    {
        Table table(fields_);
        appendRows(table, {u"1|2024.01.01|a"_s, u"2|2024.01.02|b"_s});
        const RefusedValues refused = pasteText(
            table.rows(), 2, 2,
            u"2024-02-01\t\"dwa\nwiersze\"\t\tpoza tabelą\r\n\r\n3 lutego\tc\r\n\td\r\n"_s);
        QCOMPARE(rowsOf(table),
                 (QStringList{u"1,00|2024.01.01|a"_s, u"2,00|2024.02.01|dwa wiersze"_s,
                              u"|3 lutego|c"_s, u"||d"_s}));
        QCOMPARE(refused.size(), size_t(1));
        QCOMPARE(refused.front().row, 3);

        Table amounts(fields_);
        QVERIFY(pasteText(amounts.rows(), 1, 1,
                          u"1\u00a0234,50 zł\n2\u202f000\n1.234,50\n1,234.50\n1.234.000"_s)
                    .empty());
        QCOMPARE(rowsOf(amounts), (QStringList{u"1 234,50||"_s, u"2 000,00||"_s, u"1 234,50||"_s,
                                               u"1 234,50||"_s, u"1 234 000,00||"_s}));
        QCOMPARE(pasteText(amounts.rows(), 1, 1, u"1.234"_s).size(), size_t(1)); // or 1.23 ?

        const RefusedValues cut = pasteText(amounts.rows(), 3, 1, QString(200, u'x'));
        QVERIFY(amounts.cellText(3, 1).startsWith(u"xx"));
        QVERIFY(refusedText(amounts.rows(), cut).contains(u"nie zmieścił się cały"));
    }

    /// Views lock and unlock columns while the table stands.
    void lockedColumnsKeepTheirValues()
    {
        _TSetP fields = smallTableFields();
        fields.SetStateBits(1, FieldState::Locked);
        Table table(fields);
        pasteText(table.rows(), 1, 1, u"1\t2024.01.01\ta"_s);
        QCOMPARE(rowsOf(table), QStringList{u"|2024.01.01|a"_s});

        fields.ClearStateBits(1, FieldState::Locked);
        fields.SetStateBits(3, FieldState::Locked);
        pasteText(table.rows(), 1, 1, u"1\t2024.01.03\tc\n2\t2024.01.02\tb"_s);
        QCOMPARE(rowsOf(table), (QStringList{u"1,00|2024.01.03|a"_s, u"2,00|2024.01.02|"_s}));
    }

    void copiesForSpreadsheets()
    {
        _TSetP fields = smallTableFields();
        fields.AddField(u"znak"_s, u"±"_s, ValueType::S, 1);
        Table table(fields);
        appendRows(table, {u"1234,5|2024.01.01|\"a\"|x"_s, u"2||b|y"_s});
        QCOMPARE(clipboardText(table.rows(), {1, 1, 4, 2}, true),
                 u"Kwota\tTermin\tOpis\r\n1 234,50\t2024.01.01\t\"\"\"a\"\"\"\r\n2,00\t\tb\r\n"_s);
        const QString text = clipboardText(table.rows(), {2, 1, 3, 1}, false);
        QCOMPARE(text, u"2024.01.01\t\"\"\"a\"\"\"\r\n"_s);
        pasteText(table.rows(), 2, 2, text);
        QCOMPARE(table.cellText(3, 2), u"\"a\""_s);
        const CellBlock one{3, 1, 3, 1};
        QCOMPARE(clipboardData(table.rows(), one, false, Copied::Cells)->text(), u"\"a\"\r\n"_s);
    }

    /// Whatever either of the tables shows.
    void rowsGoWholeToATableLikeTheirs()
    {
        _TSetP fields = smallTableFields();
        Table from(fields);
        appendRows(from, {u"1000|2024.01.01|\"a\""_s, u"25O|2024.01.02|b"_s});
        from.rows().setMarked(2, true);
        from.rows().setInUse(2, false);
        const auto rows = clipboardData(from.rows(), {1, 1, 3, 2}, true, Copied::Rows);
        QCOMPARE(rows->text(), u"Kwota\tOpis\r\n1 000,00\t\"\"\"a\"\"\"\r\n25O\tb\r\n"_s);

        Table to(fields);
        appendRows(to, {u"5||c"_s, u""_s});
        Pasted pasted = paste(to.rows(), 1, 2, *rows);
        QCOMPARE(pasted.marks, (std::vector{false, true}));
        QCOMPARE(pasted.refused.size(), size_t(1));
        QCOMPARE(rowsOf(to), (QStringList{u"5,00||c"_s, u"1 000,00|2024.01.01|\"a\""_s,
                                          u"25O|2024.01.02|b"_s}));

        // Elsewhere they are texts like others.
        Table elsewhere(fields);
        paste(elsewhere.rows(), 3, 1, *rows);
        QCOMPARE(elsewhere.cellText(3, 1), u"Kwota"_s);
        _TSetP others;
        others.AddField(u"kwota"_s, u"Wpłata"_s, ValueType::ZD, 12, 2);
        others.AddField(u"opis"_s, u"Opis"_s, ValueType::S, 20);
        Table payments(others);
        pasted = paste(payments.rows(), 1, 1, *rows);
        QVERIFY(pasted.marks.empty());
        QCOMPARE(payments.cellText(2, 2), u"\"a\""_s);
        // Of a part of the columns nothing else is changed.
        from.rows().setInUse(2, true);
        const auto cells = clipboardData(from.rows(), {2, 2, 3, 2}, false, Copied::Cells);
        pasted = paste(to.rows(), 2, 1, *cells);
        QVERIFY(pasted.marks.empty());
        QCOMPARE(rowsOf(to).front(), u"5,00|2024.01.02|b"_s);
    }
};

ADD_TESTS(GridExchangeTest)
#include "grid_exchange_test.moc"
