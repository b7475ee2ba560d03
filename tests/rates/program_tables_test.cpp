#include "harness/harness.h"
#include "rates/built_in_tables.h"
#include "rates/program_tables.h"

#include <QSignalSpy>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

namespace
{

const SystemCalendar systemClock;

/// A folder with copies of tables, and the tables that were loaded from it.
struct Fixture {
    QTemporaryDir folder;
    TPLOAG program = TPLOAG(systemClock);
    QStringList told;

    void write(const QString &name, const QByteArray &text)
    {
        QFile file(folder.filePath(name));
        QVERIFY(file.open(QIODevice::WriteOnly));
        file.write(text);
    }
    void load() { told = program.LoadTables(folder.path()); }
    _tabela_odsetek &statutory() { return program.rates(InterestKind::US); }
    double rateToday() { return statutory().RateForDate(PackDate(2025, 6, 1))->annual; }
};

/// A table of rates as a file has it.
QByteArray rateFile(const QByteArray &rows, int count)
{
    return "ODSETKIU1|" + QByteArray::number(count) +
           "|Stawki|Wykaz|\r\n"
           "{prcR|Oprocentowanie|6 F 2}\r\n{dtOd|od dnia|10 DT}\r\n" +
           rows;
}

} // namespace

class ProgramTablesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void allTablesStandInTheirPlaces()
    {
        Fixture f;
        f.load();
        QCOMPARE(f.told, QStringList());
        QStringList names;
        for (int slot = 1; slot <= f.program.tables.Count(); ++slot)
            names += f.program.tables.slot(slot).shortName();
        QCOMPARE(names.join(u' '),
                 u"ODSETKIU1 ODSETKITH1 ODSETKITHL1 ODSETKIUMAX1 ODSETKIUK1 ODSETKIP1 ODSETKIRW1 "
                 u"ODSETKIKL1 ODSETKIUZ1 DNIWOLNE GUSMWCTU PRAWO eTW_KPP"_s);
        QCOMPARE(f.program.tables.Find(u"eTW_kpp")->state(), _opis_TBS::Empty);
        QCOMPARE(f.statutory().table()->state(), _opis_TBS::System);

        QCOMPARE(&f.program.rates(InterestKind::PZ), &f.program.rates(InterestKind::PD));
        QVERIFY(f.program.rates(InterestKind::NO).segments().empty());
        for (const InterestKind kind : {InterestKind::US, InterestKind::TL, InterestKind::RW})
            QCOMPARE(f.program.rates(kind).GetRates(), builtInRates(kind));
    }

    void theFirstSoundCopyCounts()
    {
        Fixture f;
        f.write(u"ODSETKIU1.vtbs"_s, rateFile("11.00|2025.01.01|\r\n", 1));
        f.load();
        QCOMPARE(f.rateToday(), 11.0);
        QCOMPARE(f.statutory().table()->state(), _opis_TBS::System);
        QCOMPARE(f.statutory().GetRateLabel(), u">    11,00 % od 2025.01.01"_s);
        QCOMPARE(f.statutory().table()->title, u"Stawki odsetek ustawowych za opóźnienie"_s);

        f.write(u"odsetkiu1.TBS"_s, rateFile("9.10|2024.01.01|\r\n12.30|2025.01.01|\r\n", 2));
        f.load();
        QCOMPARE(f.rateToday(), 12.3);
        QCOMPARE(f.statutory().table()->state(), _opis_TBS::User);
        QCOMPARE(f.statutory().GetRateLabel(), u"->|  12,30 % od 2025.01.01"_s);
        QCOMPARE(f.told, QStringList());
    }

    void damagedCopiesArePassedOver_data()
    {
        QTest::addColumn<QByteArray>("text");
        QTest::addColumn<QString>("why");
        const QByteArray row = "9.10|2024.01.01|\r\n";
        QTest::newRow("an empty file") << QByteArray() << u"wiersz 1."_s;
        QTest::newRow("rows are missing") << rateFile(row, 2) << u"wiersz 5."_s;
        QTest::newRow("a row twice")
            << rateFile(row + row, 1) << u"Nieprawidłowa/powtórzona data : 2024.01.01"_s;
        QTest::newRow("a column line is missing")
            << rateFile(row, 1).replace("{prcR|Oprocentowanie|6 F 2}\r\n", "") << u"wiersz 3."_s;
        QTest::newRow("a character that no table has")
            << rateFile(row, 1).replace("Stawki", "\xEF\xBB\xBF\xD0\x96") << u"wiersz 1."_s;
        QTest::newRow("cut off within a date")
            << rateFile(row + "9.50|2025.01.1", 2) << u"wiersz 5."_s;
        QTest::newRow("something else") << QByteArray("<html></html>\r\n") << u"wiersz 1."_s;
        QTest::newRow("dates out of order")
            << rateFile(row + "9.50|2023.01.01|\r\n", 2)
            << u"Wiersz: 2\nNieprawidłowa/powtórzona data : 2023.01.01"_s;
        QTest::newRow("a date that is none")
            << rateFile("9.10|2024.13.01|\r\n", 1) << u"wiersz 4."_s;
        QTest::newRow("no rate") << rateFile(row + "0.00|2025.01.01|\r\n", 2)
                                 << u"Wiersz: 2\nNieprawidłowa stopa oprocentowania :   0.00"_s;
    }
    void damagedCopiesArePassedOver()
    {
        QFETCH(const QByteArray, text);
        QFETCH(const QString, why);
        Fixture f;
        f.write(u"ODSETKIU1.tbs"_s, text);
        f.load();
        QCOMPARE(f.rateToday(), 10.75);
        QCOMPARE(f.statutory().GetRates(), builtInRates(InterestKind::US));
        QCOMPARE(f.told.size(), 2);
        QVERIFY2(f.told[0].endsWith(why), qPrintable(f.told[0]));
        QCOMPARE(f.told[1], u"Użyto danych programu."_s);

        f.write(u"ODSETKIU1.vtbs"_s, rateFile("11.00|2025.01.01|\r\n", 1));
        f.load();
        QCOMPARE(f.rateToday(), 11.0);
        QCOMPARE(f.told[1], u"Użyto tabeli systemowej."_s);
    }

    void whatOthersSaveIsTakenOverWhenItIsSound()
    {
        Fixture f;
        f.load();
        QStringList doubts;
        QObject::connect(&f.program, &TPLOAG::changesDoubted,
                         [&doubts](const QStringList &told) { doubts += told.first(); });
        const QSignalSpy changes(&f.program, &TPLOAG::tablesChanged);
        const auto rateAfterwards = [&f] {
            f.program.readChanged();
            return f.rateToday();
        };
        QCOMPARE(rateAfterwards(), 10.75);
        QCOMPARE(changes.size(), 0);
        f.write(u"odsetkiu1.TBS"_s, rateFile("9.10|2024.01.01|\r\n", 1));
        QCOMPARE(rateAfterwards(), 9.1);
        QCOMPARE(changes.size(), 1);
        f.write(u"odsetkiu1.TBS"_s, rateFile("9.20|2024.01.01|\r\n", 1)); // at once, and as long
        QCOMPARE(rateAfterwards(), 9.2);

        f.write(u"odsetkiu1.TBS"_s, rateFile("9.70|2024.01.01|\r\n", 2));
        QCOMPARE(rateAfterwards(), 9.2);
        QCOMPARE(rateAfterwards(), 9.2);
        QCOMPARE(doubts.size(), 1); // told once
        QVERIFY(QFile::remove(f.folder.filePath(u"odsetkiu1.TBS"_s)));
        QCOMPARE(rateAfterwards(), 10.75);

        f.write(u"odsetkiu1.TBS"_s, rateFile("9.10|2024.01.01|\r\n", 1));
        QCOMPARE(rateAfterwards(), 9.1);
        QVERIFY(f.folder.remove()); // as when a network drive has gone
        QCOMPARE(rateAfterwards(), 9.1);
        QCOMPARE(doubts.size(), 1);
    }

    void ratesThatWereChangedOutsideAreUsed()
    {
        Fixture f;
        KeptFile file(f.folder.filePath(u"ODSETKIU1.tbs"_s));
        QVERIFY(!file.write(rateFile("9.10|2024.01.01|\r\n", 1)));
        f.load();
        QCOMPARE(f.told, QStringList());
        QCOMPARE(f.statutory().table()->userCopy().riskOfWriting(), KeptFile::Risk::None);

        QByteArray text = readFile(file.name()).bytes;
        QVERIFY(!writeFile(file.name(), text.replace("9.10", "9.70")));
        QCOMPARE(f.statutory().table()->userCopy().riskOfWriting(), KeptFile::Risk::SavedByOthers);
        f.load();
        QCOMPARE(f.rateToday(), 9.7);
        QCOMPARE(f.told, QStringList());
        QCOMPARE(f.statutory().table()->userCopy().riskOfWriting(), KeptFile::Risk::None);
    }

    void anEmptiedTableHasNoRates()
    {
        Fixture f;
        f.write(u"ODSETKIU1.tbs"_s, rateFile("", 0));
        f.load();
        QCOMPARE(f.statutory().table()->state(), _opis_TBS::Empty);
        QCOMPARE(f.statutory().CalcInterest(PackDate(2024, 1, 1), PackDate(2025, 1, 1), 1000).total,
                 0.0);
        QCOMPARE(f.told, QStringList());
    }

    void savedTablesAreReadBack()
    {
        Fixture f;
        f.load();
        std::vector<RateRow> rates = builtInRates(InterestKind::TL);
        rates.resize(6);
        f.program.rates(InterestKind::TL).SetRates(rates);
        _opis_TBS &table = *f.program.rates(InterestKind::TL).table();
        QCOMPARE(table.Save(table.rows(), table.subtitle, table.sortKey), QString());
        QCOMPARE(table.state(), _opis_TBS::User);
        QFile file(f.folder.filePath(u"ODSETKITHL1.tbs"_s));
        QVERIFY(file.open(QIODevice::ReadOnly));
        QCOMPARE(file.readAll(), testData("ODSETKITHL1.tbs"));

        QCOMPARE(f.program.Load(table), QStringList());
        QCOMPARE(f.program.rates(InterestKind::TL).GetRates(), rates);
    }

    void aTableWithoutColumnsTakesThoseOfItsFile()
    {
        Fixture f;
        f.write(u"EWDUS.tbs"_s,
                "EWDUS|1|Urzędy|Wykaz|\r\n{kod|Kod|4 XB}\r\n{US|Urząd|30 S}\r\n0271|Kalisz|\r\n");
        _opis_TBS table(f.folder.path(), u"EWDUS"_s, QString());
        QCOMPARE(table.Load(), QStringList());
        QVERIFY(table.FindRow(u"0271"));
        QCOMPARE(table.GetFieldText(u"us"), u"Kalisz"_s);
        QCOMPARE(table.GetFieldText(u"kod_pp"), QString());
        QCOMPARE(table.subtitle, u"Wykaz"_s);
    }

    void rowsThatCannotBeSavedAreNotTakenOver()
    {
        TPLOAG program(systemClock);
        QCOMPARE(program.LoadTables(u"/no such folder"_s), QStringList());
        _opis_TBS &table = *program.rates(InterestKind::US).table();
        _TSetP columns = table.rows().fields();
        const _TbZapDOK nothing(columns);
        QVERIFY(!table.Save(nothing, u"Nowy opis"_s, {}).isEmpty());
        QCOMPARE(table.rows().Count(), int(builtInRates(InterestKind::US).size()));
        QCOMPARE(table.state(), _opis_TBS::System);
    }

    void editedRatesAreChecked()
    {
        Fixture f;
        f.load();
        _tabela_odsetek &agreed = f.program.rates(InterestKind::UZ);
        const PackedDate spring = PackDate(2024, 3, 1);
        const PackedDate autumn = PackDate(2024, 9, 1);
        const auto check = [&](const std::vector<RateRow> &rates) {
            agreed.SetRates(rates);
            return _tabela_odsetek::CheckTable(agreed.table()->rows()).message();
        };
        QCOMPARE(check({{spring, 5}, {autumn, 6}, {autumn + 1, 5}}), QString());
        QCOMPARE(check({{spring, 5}, {spring, 6}}),
                 u"Wiersz: 2\nNieprawidłowa/powtórzona data : 2024.03.01"_s);
        QCOMPARE(check({{spring, 5}, {autumn, 5}}),
                 u"Wiersz: 2\nPowtórzona stopa oprocentowania :   5.00"_s);
        QCOMPARE(check({{spring, 0}}), u"Wiersz: 1\nPowtórzona stopa oprocentowania :   0.00"_s);
        QCOMPARE(check({}), QString());
        QVERIFY(agreed.segments().empty());
    }

    /// Or nobody could save a table after a change of one row.
    void theProgramsOwnTablesPassTheirRules()
    {
        Fixture f;
        f.load();
        for (int slot = 1; slot <= f.program.tables.Count(); ++slot) {
            const _opis_TBS &table = f.program.tables.slot(slot);
            const TableRules &rules = table.rules;
            if (rules.check)
                QCOMPARE(rules.check(table.rows()).message(), QString());
            _TSetP row = table.rows().fields();
            for (int i = 1; rules.accepts && i <= table.rows().Count(); ++i) {
                row.UnpackRecord(table.rows().record(i));
                for (int column = 1; column <= row.Count(); ++column)
                    QVERIFY2(rules.accepts(row, column), qPrintable(row.GetText(column)));
            }
        }
    }

    void ratesAreListed()
    {
        Fixture f;
        f.load();
        QCOMPARE(f.program.rates(InterestKind::TH).ListRates().mid(0, 6).join(u'\n'),
                 u"  Odsetki ust.za opóźnienie w trans.handlowych\n"
                 u"--------------------------------\n"
                 u"|   Od daty   | Oprocentowanie | \n"
                 u"--------------------------------\n"
                 u"   2016.01.01     9,50 \n"
                 u"   2020.01.01    11,50 "_s);
        _tabela_odsetek &fixed = f.program.rates(InterestKind::UM);
        QCOMPARE(fixed.GetFixedRateText(), QString());
        fixed.SetFixedRate(8);
        QCOMPARE(fixed.GetFixedRateText(), u"8,00 %"_s);
        QCOMPARE(fixed.ListRates().last(), QString(24, u' ') + u"8,00"_s);
        QCOMPARE(fixed.GetRateLabel().trimmed(), QString());
    }

    void legalBasesAreFoundByTheirKeys()
    {
        Fixture f;
        f.load();
        _opis_TBS &table = *f.program.tables.Find(u"PRAWO");
        QCOMPARE(table.rows().Count(), 24);
        QVERIFY(table.FindRow(u"npsr2"));
        QCOMPARE(table.GetFieldText(u"Lin2"), u"(t.j. Dz.U. 2020 r. , poz. 111, z późn.zm.)"_s);
        QVERIFY(!table.FindRow(u"NPSR"));
    }

    void daysOffComeFromTheirTable()
    {
        Fixture f;
        f.load();
        const WorkCalendar &calendar = f.program.calendar();
        QVERIFY(!calendar.IsWorkDayText(PackDate(2025, 1, 6)).isWorkDay);
        const _opis_TBS &table = *f.program.tables.Find(u"DNIWOLNE");
        QCOMPARE(table.rows().Count(), 11 + 18 + 18 + 17 + 3);
        _TSetP row = table.rows().fields();
        row.UnpackRecord(table.rows().record(15));
        QCOMPARE(row.TextsToLine(), QByteArray("2011.06.12|W|Zielone \x8Cwi\xB9tki|"));
    }

    void textsAreFoundByTheirNames()
    {
        _stale_TXT texts;
        texts.AddText({u"txt_RN1"_s, u"Rozliczenie"_s});
        texts.AddText({u"TXT_rn1"_s, u"Drugi"_s});
        QCOMPARE(texts.FindText(u"TXT_RN1")->last(), u"Rozliczenie"_s);
        QVERIFY(!texts.FindText(u"txt_RN2"));
    }

    void theEditorCanDescribeATable()
    {
        Fixture f;
        f.load();
        const _opis_TBS &table = *f.statutory().table();
        QCOMPARE(
            table.columnsText().split(u"\r\n"_s),
            QStringList({u""_s, u""_s, u"Opis struktury i formatów pól tabeli:"_s,
                         QString(45, u'='), u"kol. 1 : "_s + table.rows().fields().GetDescLine(1),
                         u"kol. 2 : "_s + table.rows().fields().GetDescLine(2)}));
        QCOMPARE(_opis_TBS::sortKeyText(table.sortKey),
                 u"\r\n\r\nKlucz sortowania tabeli: \"dtOd\""_s);
    }

    void countsHaveTheirWords_data()
    {
        QTest::addColumn<QString>("word");
        for (const int count : {0, 5, 11, 12, 14, 21, 111, 112})
            QTest::addRow("%d", count) << u" elementów"_s;
        for (const int count : {2, 4, 22, 104})
            QTest::addRow("%d", count) << u" elementy"_s;
        QTest::addRow("1") << u" element"_s;
    }
    void countsHaveTheirWords()
    {
        QTEST(_opis_TBS::elementWord(QByteArray(QTest::currentDataTag()).toInt()), "word");
    }

    void priceIndices_data()
    {
        QTest::addColumn<PackedDate>("from");
        QTest::addColumn<PackedDate>("to");
        QTest::addColumn<double>("factor");
        QTest::addColumn<int>("months");
        QTest::addColumn<int>("unpublished");
        QTest::newRow("November and December 2013")
            << PackDate(2013, 10, 16) << PackDate(2014, 1, 12) << 99.8998 << 2 << 0;
        QTest::newRow("February and March")
            << PackDate(2024, 1, 15) << PackDate(2024, 4, 10) << 100.5006 << 2 << 0;
        QTest::newRow("neighbouring months")
            << PackDate(2024, 1, 31) << PackDate(2024, 2, 1) << 100.0 << 0 << 0;
        QTest::newRow("the same month")
            << PackDate(2024, 1, 1) << PackDate(2024, 1, 31) << 100.0 << 0 << 0;
        QTest::newRow("not published for all months")
            << PackDate(1988, 10, 1) << PackDate(1989, 2, 1) << 111.0 << 3 << 2;
        QTest::newRow("no date") << PackedDate(0) << PackDate(2025, 6, 1) << 100.0 << 0 << 0;
    }
    void priceIndices()
    {
        QFETCH(const PackedDate, from);
        QFETCH(const PackedDate, to);
        QFETCH(const double, factor);
        Fixture f;
        f.load();
        const _Tabela_WSK_GUS::Indexation indexation =
            f.program.priceIndices().CumulativeIndex(from, to);
        QVERIFY(qAbs(indexation.factor - factor) < 1e-9);
        QTEST(int(indexation.months.size()), "months");
        int unpublished = 0;
        for (const _Tabela_WSK_GUS::Month &month : indexation.months)
            unpublished += !month.isPublished;
        QTEST(unpublished, "unpublished");
    }

    /// A deleted year must not shift the others, nor a new one hide the latest index.
    void priceIndicesAreFoundByTheirYear()
    {
        Fixture f;
        f.load();
        const _Tabela_WSK_GUS::Month latest = f.program.priceIndices().FindLastIndex();
        QVERIFY(latest.period >= 202512);
        _TbZapDOK &rows = f.program.tables.Find(u"GUSMWCTU")->rows();
        rows.DeleteRange(0, 1);
        rows.fields().ClearValues();
        rows.fields().SetText(1, u"2050");
        rows.Append();
        const _Tabela_WSK_GUS indices(rows);
        QCOMPARE(indices.IndexOfMonth(198901), 0.0);
        QCOMPARE(indices.IndexOfMonth(199001), 179.6);
        QCOMPARE(indices.IndexOfMonth(198812), 0.0);
        QCOMPARE(indices.FindLastIndex(), latest);
        QCOMPARE(_Tabela_WSK_GUS().GetLastIndexLabel(), QString());

        rows.fields().SetReal(2, 99.8);
        rows.Append();
        QCOMPARE(_Tabela_WSK_GUS(rows).GetLastIndexLabel(), u"2050.01    Wsk GUS: 99,8"_s);
    }
};

ADD_TESTS(ProgramTablesTest)

#include "program_tables_test.moc"
