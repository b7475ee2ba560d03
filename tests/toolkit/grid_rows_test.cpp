// The rows of a grid without its window.
#include "harness/harness.h"
#include "receivables.h"

using namespace Qt::StringLiterals;

class GridRowsTest : public QObject
{
    Q_OBJECT

    _TSetP fields_ = smallTableFields();
    std::unique_ptr<Table> table_;

private Q_SLOTS:
    void init() { table_ = std::make_unique<Table>(fields_); }

    void beginsWithOneEmptyRow()
    {
        QVERIFY(table_->IsEmpty());
        table_->Rewind();
        QVERIFY(table_->NextRow());
        QCOMPARE(table_->RowCursor(), 1);
        QVERIFY(!table_->NextRow());
        QCOMPARE(table_->RowCursor(), 0);
        QVERIFY(!table_->PriorRow());
        table_->SeekLast();
        QCOMPARE(table_->RowCursor(), 1);
        QVERIFY(!table_->SeekRow(2));
    }

    void aRowIsARecordWhenItIsRead()
    {
        appendRows(*table_, {u"1234,5|2024.3.1|Czynsz"_s, u"abc||"_s});
        table_->RowToRecordAt(1);
        QCOMPARE(fields_.GetReal(1), 1234.5);
        QCOMPARE(fields_.GetTrimText(2), u"2024.03.01"_s);
        table_->RowToRecordAt(2);
        QCOMPARE(fields_.GetReal(1), 0.0);
        QVERIFY(table_->rows().isRefused(1, 2));

        table_->RecordToRowNoZeros(2);
        QVERIFY(table_->RowIsEmpty(2));
        table_->RecordToRow(2);
        QCOMPARE(rowsOf(*table_), (QStringList{u"1 234,50|2024.03.01|Czynsz"_s, u"0,00||"_s}));
        table_->RecordToRow(3); // there is no such row
    }

    void hasNoEmptyRowBesideAnother()
    {
        QVERIFY(!table_->AddRowAtEnd());
        appendRows(*table_, {u"1"_s, u"2"_s});
        QVERIFY(table_->AddRowAfter(1));
        QVERIFY(!table_->AddRowAfter(1));
        QVERIFY(!table_->AddRowAfter(2));
        QCOMPARE(table_->DataRows(), 3);
        table_->AppendRow();
        table_->AppendRow();
        QCOMPARE(table_->DataRows(), 4);
        table_->DeleteEmptyRows();
        QCOMPARE(rowsOf(*table_), (QStringList{u"1,00||"_s, u"2,00||"_s}));
        table_->DeleteRow(2);
        table_->DeleteRow(1);
        QVERIFY(table_->IsEmpty());
    }

    void rowsCanBeDeletedWhileWalking_data()
    {
        QTest::addColumn<int>("at");
        QTest::addColumn<int>("deleted");
        QTest::addColumn<QString>("seen");
        QTest::newRow("the row itself") << 2 << 2 << u"1 2 3 4 5"_s;
        QTest::newRow("an earlier one") << 3 << 1 << u"1 2 3 4 5"_s;
        QTest::newRow("a later one") << 2 << 4 << u"1 2 3 5"_s;
    }
    void rowsCanBeDeletedWhileWalking()
    {
        QFETCH(int, at);
        QFETCH(int, deleted);
        appendRows(*table_, {u"||1"_s, u"||2"_s, u"||3"_s, u"||4"_s, u"||5"_s});
        QStringList seen;
        for (table_->Rewind(); table_->NextRow();) {
            seen += table_->cellText(3, table_->RowCursor());
            if (seen.last().toInt() == at)
                table_->DeleteRow(deleted);
        }
        QTEST(seen.join(u' '), "seen");
    }

    /// The last of them is only cleared; the walk must end all the same.
    void allRowsCanBeDeletedWhileWalking()
    {
        appendRows(*table_, {u"1"_s, u"2"_s, u"3"_s});
        int visits = 0;
        for (table_->Rewind(); table_->NextRow() && visits < 9; ++visits)
            table_->DeleteRow(table_->RowCursor());
        QCOMPARE(visits, 3);
        QVERIFY(table_->IsEmpty());
    }

    /// A marked row is left out of the calculation, so its mark must never change to another one.
    void marksTravelWithTheirRows()
    {
        appendRows(*table_, {u"3||c"_s, u"1||a"_s, u"2||b"_s});
        GridModel &rows = table_->rows();
        rows.setMarked(1, true);
        rows.setMarked(2, true);
        QCOMPARE(rows.headerData(1, Qt::Vertical, Qt::DisplayRole).toString(), u"   2#"_s);

        table_->AddRowAfter(1);
        QCOMPARE(rowsOf(*table_),
                 (QStringList{u"#3,00||c"_s, u"||"_s, u"#1,00||a"_s, u"2,00||b"_s}));
        table_->SortBy(u"opis");
        QCOMPARE(rowsOf(*table_), (QStringList{u"#1,00||a"_s, u"2,00||b"_s, u"#3,00||c"_s}));
        rows.move(1, 3);
        QCOMPARE(rowsOf(*table_), (QStringList{u"2,00||b"_s, u"#3,00||c"_s, u"#1,00||a"_s}));
        rows.move(3, 2);
        QCOMPARE(rowsOf(*table_), (QStringList{u"2,00||b"_s, u"#1,00||a"_s, u"#3,00||c"_s}));
        QCOMPARE(rows.MarkedTotals(1), 4.0);

        table_->DeleteRow(2);
        QCOMPARE(rows.MarkedCount(), 1);
        QCOMPARE(rows.MarkedTotals(1), 3.0);
        table_->DeleteRow(2);
        table_->DeleteRow(1);
        QCOMPARE(rows.MarkedCount(), 0);
        QCOMPARE(rows.MarkedTotals(1), 0.0);
    }

    void sorts()
    {
        appendRows(*table_, {u"10|2024.05.01|ą1"_s, u"9,5|2024.01.01|B"_s, u"10|2023.12.31|a2"_s});
        table_->SortCol(1);
        QCOMPARE(rowsOf(*table_), (QStringList{u"9,50|2024.01.01|B"_s, u"10,00|2024.05.01|ą1"_s,
                                               u"10,00|2023.12.31|a2"_s}));
        table_->SortCol(1);
        QCOMPARE(table_->SortKeyCol(), -1);
        QCOMPARE(table_->cellText(3, 1), u"a2"_s);
        table_->SortBy(u"kwota termin");
        QCOMPARE(table_->cellText(3, 2), u"a2"_s);
        table_->SortBy(u"OPIS", false);
        QCOMPARE(table_->cellText(3, 1), u"B"_s);
        table_->SortBy(u"nothing");
        QCOMPARE(table_->cellText(3, 1), u"B"_s);
    }

    void totalsFollowEveryChange()
    {
        const GridModel &rows = table_->rows();
        for (int i = 0; i < 1000; ++i)
            appendRows(*table_, {u"0,10"_s});
        QCOMPARE(rows.ColTotals(1), 100.0);
        table_->SetCellText(1, 1, u"1000000,07");
        table_->SetCellText(1, 1, u"0,11");
        QCOMPARE(rows.ColTotals(1), 100.01);
        table_->SetCellText(2, 1, u"abc");
        QCOMPARE(rows.ColTotals(1), 99.91);
        table_->CopyCellDown(1, 1); // the cell below has a text of its own
        table_->ClearColumnDown(3, 1);
        QCOMPARE(rows.ColTotals(1), 0.11);
        table_->SumsToRecord();
        QCOMPARE(fields_.GetReal(1), 0.11);
        table_->ClearRows();
        QCOMPARE(rows.ColTotals(1), 0.0);
    }

    void copiesACellDown()
    {
        appendRows(*table_, {u"|2024.01.01|a"_s, u"||b"_s, u"||c"_s, u"|2024.02.01|d"_s, u"||e"_s});
        table_->CopyCellDown(1, 2);
        QCOMPARE(rowsOf(*table_), (QStringList{u"|2024.01.01|a"_s, u"|2024.01.01|b"_s,
                                               u"|2024.01.01|c"_s, u"|2024.02.01|d"_s, u"||e"_s}));
        QVERIFY(table_->TableModified);
    }

    void standsInTheTextOfADocument()
    {
        appendRows(*table_, {u"1234,5|2024.03.01|Czynsz"_s, u"1x|2024.04.01|"_s});
        QByteArray text;
        QVERIFY(table_->WriteToTextFile(text, u"VELT-N"_s, {u"uwagi"_s}));

        // Another table has two of the columns, and a row of its own.
        _TSetP otherFields = fields_.MakeSubSet(u"opis termin");
        Table other(otherFields);
        appendRows(other, {u"pierwszy"_s});
        LineReader lines(text);
        const TableText read = other.ReadFromTextFile(lines);
        QCOMPARE(read.extra, QStringList{u"uwagi"_s});
        QCOMPARE(rowsOf(other), (QStringList{u"Czynsz|2024.03.01"_s, u"|2024.04.01"_s}));
        other.TakeColTitles(read.fileFields);

        LineReader withSlip("{OPIS_TABELI}\n{termin|Termin|10 DT}\nVELT-N|2|\n2024.01.01|\nmaj|\n");
        other.ReadFromTextFile(withSlip);
        QCOMPARE(withSlip.badLine(), 5);
        QCOMPARE(rowsOf(other), QStringList{u"|2024.01.01"_s});
    }

    void anEmptyTableStaysEmptyInADocument()
    {
        QByteArray text;
        QVERIFY(table_->WriteToTextFile(text, u"VELT-N"_s));
        LineReader lines(text);
        table_->ReadFromTextFile(lines);
        QCOMPARE(lines.badLine(), 0);
        QVERIFY(table_->IsEmpty());
    }
};

ADD_TESTS(GridRowsTest)
#include "grid_rows_test.moc"
