// The index browser: orders, groups and masks, its searches, and what is taken from it.
#include "core/value_types.h"
#include "dictionary_trial.h"
#include "harness/harness.h"
#include "toolkit/parameter_panel.h"

#include <QComboBox>
#include <QPushButton>
#include <QRadioButton>
#include <QTableView>

using namespace Qt::StringLiterals;

class IndexBrowserTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        trial = std::make_unique<DictionaryTrial>();
        TableDesc table = trial->folder.table();
        for (const QString &line :
             {u"K1|Zakład aaab|2024|5|5260250274"_s, u"K10|ćma|2023|7,5|"_s, u"K2|Cud|2024|3|"_s,
              u"L1|Zakład|2023|12|"_s, u"M1|Inny|2022|1|"_s})
            add(table, line);
        open();
    }

    void searchesByKeyInEveryOrder_data()
    {
        QTest::addColumn<int>("order");
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("found");
        QTest::newRow("beginning of a key") << 0 << u"k1"_s << u"K1"_s;
        QTest::newRow("the next one") << 0 << u"K3"_s << u"L1"_s;
        QTest::newRow("name") << 1 << u"zak"_s << u"L1"_s;
        QTest::newRow("name and key") << 1 << u"'Zakład aaab' K"_s << u"K1"_s;
        QTest::newRow("year and amount") << 2 << u"2023 8"_s << u"L1"_s;
        QTest::newRow("in one field") << 0 << u"\\naz\\AKŁ\\\\"_s << u"K1"_s;
    }
    void searchesByKeyInEveryOrder()
    {
        QFETCH(const int, order);
        QFETCH(const QString, typed);
        auto *orders = partOf<QComboBox>(*browser, u"LabelKlucz"_s);
        orders->setCurrentIndex(order);
        Q_EMIT orders->activated(order);
        type(u"CBKlucz"_s, typed);
        QTEST(current(), "found");
        QCOMPARE(hindrances(*browser), QString());
        QCOMPARE(trial->status(*browser), QString());
        browser->Open(u"K2"_s); // as a field does, whatever the order
        QCOMPARE(current(), u"K2"_s);
    }

    void searchesTextsAndGoesOn()
    {
        type(u"Klucz2"_s, u"zakład"_s);
        QCOMPARE(current(), u"K1"_s);
        type(u"Klucz2"_s, u"zakład"_s);
        QCOMPARE(current(), u"L1"_s);
        type(u"Klucz2"_s, u"zakład"_s);
        QCOMPARE(current(), u"L1"_s); // what isn't found is not shown as found
        QVERIFY(trial->status(*browser).endsWith(u"Danych nie znaleziono"_s));
        type(u"Klucz2"_s, u"aab"_s);
        QCOMPARE(current(), u"K1"_s);
        type(u"Klucz2"_s, u"025027"_s); // of a tax number, with or without its dashes
        QCOMPARE(current(), u"K1"_s);
    }

    void nameIsTypedAsAWhole()
    {
        trial->folder.describe(u"X"_s, u"X|X|\n{id||40 S}\nINDEKS|id|"_s);
        TableDesc table = trial->folder.table(1, u"X"_s);
        for (const QString &id : {u"Opłata za gaz"_s, u"Opłata za wodę"_s})
            add(table, id);
        TFDic *names = trial->dictionary(u"X"_s).GetBrowser(&owner);
        names->Open({});
        type(*names, u"CBKlucz"_s, u"opłata za w"_s);
        QCOMPARE(names->currentKey(), QStringList(u"Opłata za wodę"_s));
    }

    void findsWhatTheScreenShows_data()
    {
        QTest::addColumn<QString>("typed");
        for (const char *text : {"de123456789", "DE89 3704", "DE893704", "grazyna", "GRAŻYNA",
                                 "1 234,50", "1234,50", "5260250274"})
            QTest::newRow(text) << QString::fromUtf8(text);
    }
    void findsWhatTheScreenShows()
    {
        QFETCH(const QString, typed);
        trial->folder.describe(u"X"_s, u"X|X|\n{id||4 XS}\n{ue||14 NIPUE}\n{konto||34 IBAN}\n"
                                       "{uwagi||40 U}\n{kw||12 ZD 2}\n{nip||13 S}\nINDEKS|id|"_s);
        TableDesc table = trial->folder.table(1, u"X"_s);
        add(table, u"A|||||"_s);
        table.Fields.LineToTexts("B|DE123456789|DE89370400440532013000||1234,50|526-025-02-74");
        table.Fields.SetText(4, u"Pierwsza\r\nGrażyna"_s);
        QVERIFY(table.TopInsert().ok());
        TFDic *found = trial->dictionary(u"X"_s).GetBrowser(&owner);
        found->Open({});
        type(*found, u"Klucz2"_s, typed);
        QCOMPARE(found->currentKey(), QStringList(u"B"_s));
    }

    void tellsMistypedAndMissingKeys()
    {
        type(u"CBKlucz"_s, u"X"_s);
        QVERIFY(trial->status(*browser).endsWith(u"Danych nie znaleziono"_s));
        auto *orders = partOf<QComboBox>(*browser, u"LabelKlucz"_s);
        orders->setCurrentIndex(2);
        Q_EMIT orders->activated(2);
        type(u"CBKlucz"_s, u"rok"_s);
        QVERIFY(trial->status(*browser).endsWith(u"Błędna postać klucza"_s));
        QVERIFY(trial->folder.reports.isEmpty());
    }

    void maskShowsOnlyWhatItCovers()
    {
        browser->Open({}, false, {u"k"_s, u"l"_s});
        QCOMPARE(ids(), u"K1 K10 K2"_s);
        trial->choose(*browser, u"Przeglądaj skorowidz wg maski: \"L\""_s);
        QCOMPARE(ids(), u"L1"_s);
        type(u"CBKlucz"_s, u"K2"_s);
        QVERIFY(trial->status(*browser).contains(u"UWAGA:  Danych nie znaleziono"_s));
        trial->choose(*browser, u"Przeglądaj cały skorowidz"_s);
        QCOMPARE(ids(), u"K1 K10 K2 L1 M1"_s);
    }

    void takesMarkedEntries()
    {
        QStringList taken;
        browser->SetBrowserGet([&](const std::vector<qint64> &positions) {
            taken.clear();
            TableDesc entries = trial->folder.table();
            for (const qint64 position : positions)
                taken += entries.TopReadAt(position).ok() ? entries.Fields.GetTrimText(1) : u"?"_s;
            return positions.size() > 1 ? u"Za dużo"_s : QString();
        });
        browser->Open(u"K10"_s, true);
        trial->choose(*browser, u"Pobierz"_s);
        QCOMPARE(taken, QStringList(u"K10"_s));
        QVERIFY(!browser->isVisible());

        browser->Open(u"K10"_s, true);
        press(Qt::Key_QuoteLeft, table());
        table()->selectRow(3);
        press(Qt::Key_QuoteLeft, table());
        table()->selectRow(0);
        press(Qt::Key_QuoteLeft, table());
        press(Qt::Key_QuoteLeft, table()); // marked and unmarked again
        trial->choose(*browser, u"Pobierz"_s);
        for (const auto &[choice, wanted] :
             {std::pair(u"Zaznaczone"_s, u"K10 L1"_s),
              {u"Od pierwszego do ostaniego zazn."_s, u"K10 K2 L1"_s},
              {u"Od pierwszego zazn. do końca"_s, u"K10 K2 L1 M1"_s}}) {
            for (QRadioButton *button : browser->findChildren<QRadioButton *>())
                button->setChecked(button->text() == choice);
            for (QPushButton *button : browser->findChildren<QPushButton *>()) {
                if (button->text() == u"Wykonaj"_s)
                    button->click();
            }
            QCOMPARE(taken.join(u' '), wanted);
            QCOMPARE(trial->status(*browser), u"Za dużo"_s);
        }
    }

    /// With Ctrl held a table adds rows to the selection by itself.
    void keysSelectOneRow()
    {
        QVERIFY(QTest::qWaitForWindowActive(browser));
        for (int i = 0; i < 2; ++i)
            press(Qt::Key_N, Qt::ControlModifier, table());
        QCOMPARE(current(), u"K2"_s);
        press(Qt::Key_QuoteLeft, table());
        QCOMPARE(browser->GetMarked(TFDic::Marked).size(), 1);
    }

    /// Nothing is wrong with the file, and nobody should restore it.
    void entryThatAnotherUserDeletedIsToldAsSuch()
    {
        browser->SetBrowserGet([](const std::vector<qint64> &) { return QString(); });
        browser->Open(u"K2"_s);
        TableDesc other = trial->folder.table();
        QVERIFY(other.TopSeekKey(u"K2"_s) && other.TopDelete().ok());
        trial->choose(*browser, u"Pobierz"_s);
        QVERIFY(browser->isVisible());
        QVERIFY(trial->status(*browser).contains(u"usunął w międzyczasie inny użytkownik"_s));
        QCOMPARE(ids(), u"K1 K10 L1 M1"_s);
    }

    void doesMoreWithTheCurrentEntry()
    {
        QStringList done;
        browser->SetBrowserGet({});
        browser->AddUserCommand(u"Popraw"_s, [&](const QString &key) { done += key; });
        browser->Open(u"K2"_s);
        trial->choose(*browser, u"Popraw"_s);
        QCOMPARE(done, QStringList(u"K2"_s));
    }

    void joinsGroupsAndTakesKeysFromOtherDictionaries()
    {
        trial->folder.describe(u"WPL"_s, u"WPL|Wpłaty|\n{kontr|Kontrahent|6 XS}\n{rok|Rok|4 W}\n"
                                         "{kw|Kwota|12 ZD 2}\n{typ|Typ|1 A}\n"
                                         "INDEKS|typ='W' kontr=>KONTR rok|\n"
                                         "SKOROWIDZ|rok kw|\nGRUPY|rok|"_s);
        TableDesc payments = trial->folder.table(1, u"WPL"_s);
        for (const QString &line : {u"K2|2023|1,10|W"_s, u"K2|2024|2,20|W"_s, u"K2|2023|3,30|W"_s,
                                    u"K2|2023|9|Z"_s, u"K1|2023|50|W"_s})
            add(payments, line);
        browser->Open(u"K2"_s);
        TFDic *other = trial->dictionary(u"WPL"_s).GetBrowser(&owner);
        other->Open({});
        const QAbstractItemModel *rows = partOf<QTableView>(*other)->model();
        QCOMPARE(rows->rowCount(), 2);
        QCOMPARE(rows->index(0, 1).data().toString(), u"\u25B8 2023"_s);
        QCOMPARE(rows->index(0, 2).data().toString().trimmed(), u"4,40"_s);
        QCOMPARE(rows->index(1, 2).data().toString().trimmed(), u"2,20"_s);

        // A group is opened, and marked as a whole.
        auto *shown = partOf<QTableView>(*other);
        press(Qt::Key_QuoteLeft, shown);
        press(Qt::Key_Right, shown);
        QCOMPARE(rows->rowCount(), 4);
        QCOMPARE(rows->index(2, 2).data().toString().trimmed(), u"3,30"_s);
        QCOMPARE(rows->index(2, 0).data().toString(), u"#"_s);
        QCOMPARE(other->GetMarked(TFDic::Marked).size(), 2);
        shown->selectRow(2);
        press(Qt::Key_Left, shown);
        QCOMPARE(rows->rowCount(), 2);
        for (const int row : {1, 2}) { // within a group that is closed
            type(*other, u"Klucz2"_s, u"2023"_s);
            QCOMPARE(shown->currentIndex().row(), row);
        }

        // A field asks for a year, whoever it belongs to.
        QCOMPARE(trial->dictionary(u"WPL"_s).lookUp(u"2024"_s), IndexDefinition::Answer::Has);
        QCOMPARE(trial->dictionary(u"WPL"_s).lookUp(u"2022"_s), IndexDefinition::Answer::Lacks);
    }

    void copiesNothingFromAnEmptyDictionary()
    {
        trial->folder.describe(u"X"_s, u"X|X|\n{id||4 XS}\nINDEKS|id|"_s);
        browser = trial->dictionary(u"X"_s).GetBrowser(&owner);
        browser->Open({});
        press(Qt::Key_C, Qt::ControlModifier, table());
        QCOMPARE(table()->model()->rowCount(), 0);
    }

    void fieldTakesItsValueFromTheDictionary()
    {
        _TSetP fields;
        fields.AddField(u"Opis"_s, u"Opis"_s, ValueType::S, 20);
        fields.AddField(u"kontr"_s, u"Kontrahent"_s, ValueType::XS, 6);
        trial->dictionaries.bindFields(fields);
        _TRPar panel(fields, trial->program.calendar);
        int code = 0;
        panel.OnStatusError = [&](int number, const QString &text) {
            code = text.contains(u"nie występuje w słowniku"_s) ? 5 : number;
        };
        panel.RecordToControls();
        panel.show();
        panel.SetFieldText(2, u"K3"_s);
        QVERIFY(!panel.CheckAllFields());
        QCOMPARE(code, 5);
        panel.SetFieldText(2, u"K"_s); // only the beginning of some
        QVERIFY(!panel.CheckAllFields());

        panel.FocusField(2);
        panel.OpenDictionary();
        TFDic *opened = trial->dictionary().GetBrowser(&panel);
        QVERIFY(opened->isVisible());
        trial->choose(*opened, u"Pobierz"_s);
        QCOMPARE(panel.GetFieldText(2).trimmed(), u"K1"_s);
        QVERIFY(panel.CheckAllFields());
    }

private:
    void open()
    {
        browser = trial->dictionary().GetBrowser(&owner);
        browser->Open({});
    }
    QTableView *table() const { return partOf<QTableView>(*browser); }
    QString current() const { return browser->currentKey().value(0); }
    void type(const QString &box, const QString &text) const { type(*browser, box, text); }
    static void type(const TFDic &window, const QString &box, const QString &text)
    {
        auto *input = partOf<QComboBox>(window, box);
        input->setEditText(text);
        press(Qt::Key_Return, input);
    }
    QString ids() const
    {
        QStringList ids;
        for (int row = 0; row < table()->model()->rowCount(); ++row)
            ids += table()->model()->index(row, 1).data().toString().trimmed();
        return ids.join(u' ');
    }

    QWidget owner;
    std::unique_ptr<DictionaryTrial> trial;
    TFDic *browser = nullptr;
};

ADD_TESTS(IndexBrowserTest)
#include "index_browser_test.moc"
