#include "core/dictionary.h"
#include "harness/harness.h"
#include "harness/parameter_dialogs.h"
#include "harness/test_services.h"
#include "parties/debtor.h"
#include "parties/windows/debtor_dialog.h"
#include "toolkit/status_line.h"

#include <QPushButton>

using namespace Qt::StringLiterals;

class DebtorTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void lines_data();
    void lines();
    void ofACredit();
    void isTyped();

private:
    TestServices program_;
};

void DebtorTest::lines_data()
{
    QTest::addColumn<QString>("values");
    QTest::addColumn<QString>("street");
    QTest::addColumn<QString>("everything");

    QTest::newRow("house") << u"Imie|Jan|Naz|Nowak|Ul|Długa|Dom|5|KodP|90-001|Mst|Łódź|"_s
                           << u"ul.Długa 5"_s << u"Jan Nowak 90-001 Łódź ul.Długa 5"_s;
    QTest::newRow("flat") << u"Naz|Nowak|Ul|Długa|Dom|5|Lok|12|"_s << u"ul.Długa 5/12"_s
                          << u"Nowak ul.Długa 5/12"_s;
    QTest::newRow("no surname") << u"Imie|Jan|Dom|5|"_s << QString() << QString();
    QTest::newRow("long street") << u"Ul|Błogosławionego Jerzego Popiełuszki|Dom|12|Lok|5|"_s
                                 << u"ul.Błogosławionego Jerzego Popiełuszki 12/5"_s << QString();
    QTest::newRow("village without streets")
        << u"Naz|Nowak|Ul|Kowale|Dom|12|KodP|80-180|Mst|KOWALE|"_s << u"Kowale 12"_s
        << u"Nowak 80-180 KOWALE Kowale 12"_s;
    QTest::newRow("no street") << u"Dom|12|Mst|Kowale|"_s << u"Kowale 12"_s << QString();
    QTest::newRow("a dash for no street")
        << u"Ul|-|Dom|12|Mst|Kowale|"_s << u"Kowale 12"_s << QString();
    QTest::newRow("ul. was typed") << u"Ul|Ul.Długa|Dom|5|"_s << u"ul.Długa 5"_s << QString();
    QTest::newRow("ulica was typed") << u"Ul|ulica Długa|Dom|5|"_s << u"ul. Długa 5"_s << QString();
    QTest::newRow("a square") << u"Ul|Plac Wolności|Dom|5|"_s << u"Plac Wolności 5"_s << QString();
    QTest::newRow("a market") << u"Ul|Stary Rynek|Dom|5|"_s << u"Stary Rynek 5"_s << QString();
    QTest::newRow("named like a square")
        << u"Ul|Placowa|Dom|5|"_s << u"ul.Placowa 5"_s << QString();
    QTest::newRow("no street but an estate")
        << u"Ul|Os. Słoneczne|Dom|5|"_s << u"Os. Słoneczne 5"_s << QString();
}

void DebtorTest::lines()
{
    QFETCH(QString, values);
    _Plt debtor;
    debtor.fields.ReadValuesLine(values);
    QTEST(debtor.GetStreetLine(), "street");
    QTEST(debtor.GetNameAddressLine(), "everything");
}

/// Its file can be read by those who don't know the contact.
void DebtorTest::ofACredit()
{
    _Plt borrower = _Plt::CreateWithContact();
    borrower.fields.ReadValuesLine(u"Naz|Nowak|Kontkt|601 602 603|Uwg|pilne|Gmina|Łódź|");
    QCOMPARE(borrower.fields.Count(), 12);
    const QString line = borrower.fields.WriteValuesLine();
    QVERIFY(line.endsWith(u"|Kontkt|601 602 603|Uwg|pilne|"));
    _Plt debtor;
    debtor.fields.ReadValuesLine(line);
    QCOMPARE(debtor.GetSurnameFirst(), u"Nowak"_s);
}

void DebtorTest::isTyped()
{
    _TPOWl dictionaries;
    _Plt debtor;
    SlownikHandle *kinds = dictionaries.Register(u"RZob"_s, debtor.fields.GetDesc(1));
    kinds->AddPOWlEntry(u"OF"_s, u"Osoba fizyczna"_s);
    debtor.fields.SetTextByName(u"RZob", u"OF");

    inDialog([](TFRPAR1 &dialog) {
        QCOMPARE(QApplication::focusWidget(), dialog.Panel->input(2));
        typeField(u"jan"_s);
        typeField(u"kowalski"_s);
        dialog.ButAnuluj->click();
    });
    QVERIFY(!Edit(debtor, dictionaries, program_.services, nullptr));
    QVERIFY(!debtor.HasData());

    inDialog([](TFRPAR1 &dialog) {
        for (const auto *text : {u"jan", u"kowalski", u"polna", u"5", u"12", u"radom", u"26-600"})
            typeField(QString::fromUtf16(text));
        dialog.ButWykonaj->click();
        QVERIFY(dialog.StatusLine->text().contains(u"Poczta"));
        typeField(u"radom"_s);
        dialog.ButWykonaj->click();
    });
    QVERIFY(Edit(debtor, dictionaries, program_.services, nullptr));
    QCOMPARE(debtor.GetNameAddressLine(), u"Jan Kowalski 26-600 Radom ul.Polna 5/12"_s);

    inDialog([](TFRPAR1 &dialog) {
        dialog.Panel->FocusField(8);
        typeField(u"10115"_s);       // of Berlin
        typeField(u"85030212345"_s); // not a right one, but what his papers say
        dialog.ButWykonaj->click();
    });
    QVERIFY(Edit(debtor, dictionaries, program_.services, nullptr));
    QCOMPARE(debtor.GetCityLine(), u"10115 Radom"_s);
    QCOMPARE(debtor.GetPesel(), u"85030212345"_s);
    QCOMPARE(program_.prompter.asked(), QStringList());
}

ADD_TESTS(DebtorTest)

#include "debtor_test.moc"
