#include "core/windows1250.h"
#include "harness/harness.h"
#include "parties/creditor.h"
#include "titles/title.h"
#include "tyt/register_file.h"

using namespace Qt::StringLiterals;

class RegisterFileTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void listsFourReceivablesATitle();
    void takesTitlesOfTheOlderForms();

private:
    static _TSetP creditor()
    {
        _Wierzyciel creditor;
        creditor.fields.ReadValuesLine(
            u"Naz1|Gmina Żyrardów|Naz2|Gmina|NIP|526-000-12-46|Mst|Żyrardów|KodP|96-300|"
            "nab|Bank <Spółdzielczy>|ktob|61109010140000071219812874|");
        return creditor.fields;
    }
    static QString text(const RegisterEntry &entry)
    {
        return Windows1250::toText(registerFile(entry, creditor()).value().content).remove(u'\r');
    }
};

/// Five of them, one without an amount.
void RegisterFileTest::listsFourReceivablesATitle()
{
    _TYT title;
    title.positions.ReadValuesLine(
        u"P5|12/2024/X|P6|31.05.2024|P7|Naczelnik US|P7_1|w Żyrardowie|P9|F|"
        "P10|Kowalski Jan, Maria|P11|Piotr,Anna|P12|14.05.1944|P13|526-000-12-46|P16|2murarz|"
        "P26|Żyrardów|P29_1|Ustawa A & B|P30_1b|14.02.2024|P30_1c|FA.1|P78|16|P79|30.04.2024|"
        "P71|4|P2|T-1|ZOBOW|Z1|");
    for (int i = 1; i <= 5; ++i)
        title.rows.push_back({.NrTW = {},
                              .P31 = u"Czynsz"_s,
                              .P32 = u"2024.0%1"_s.arg(i),
                              .P33 = i == 2 ? 0 : 100.1 * i,
                              .P36 = i == 3 ? PackedDate(0) : PackDate(2024, i, 11),
                              .P37 = 0.5 * i});
    QCOMPARE(text(RegisterEntry(title)), QString::fromUtf8(testData("register_file.xml")));
}

void RegisterFileTest::takesTitlesOfTheOlderForms()
{
    _TW1 title(6);
    title.MainSet.ReadValuesLine(
        u"NrTW|TW/7|DtTW|31.05.2024|Ime|Jan Adam|Naz|Nowak Kowalski|ImeM|Anna Maria|"
        "EP2|Czynsz|EP6|5|EP9|2024.04.30|EP10|16|");
    title.Positions = {
        {.amount = 250, .interestFrom = PackDate(2024, 2, 1), .periodFrom = PackDate(2024, 1, 1)}};
    title.setObligorKind(ObligorKind::Person);
    const QString person = text(RegisterEntry(title));
    for (const QString &line :
         {u"<NUMER>\"TW/7/1\"</NUMER>"_s, u"<NAZWISKO>\"Nowak Kowalski\"</NAZWISKO>"_s,
          u"<IMIE>\"Jan\"</IMIE>"_s, u"<IMIE2>\"Adam\"</IMIE2>"_s,
          u"<IMIEMATKI>\"Anna Maria\"</IMIEMATKI>"_s, u"<RODZAJ>\"Czynsz\"</RODZAJ>"_s,
          u"<OKRES>\"2024.01\"</OKRES>"_s, u"<OD_DNIA>\"20240201\"</OD_DNIA>"_s,
          u"<ODSETKI>\"4\"</ODSETKI>"_s, u"<KOSZTYUP>\"16.00\"</KOSZTYUP>"_s,
          u"<DATAUP>\"20240430\"</DATAUP>"_s})
        QVERIFY2(person.contains(line), qUtf8Printable(line + u"\n"_s + person));

    title.setObligorKind(ObligorKind::Other);
    title.setValue(u"Nazwa", u"Firma Budowlana"_s);
    title.setValue(u"EP9", u"art. 13"_s);
    const QString firm = text(RegisterEntry(title));
    QVERIFY(firm.contains(u"<FIRMA>\"Firma Budowlana\"</FIRMA>") && !firm.contains(u"Anna"));
    QVERIFY(firm.contains(u"<UPOMNIENIE>\"art. 13 \"</UPOMNIENIE>"));

    // The other system takes so many characters; who loses some is told.
    title.setValue(u"Nazwa", QString(95, u'F'));
    title.setValue(u"EP2", QString(120, u'R'));
    const auto cut = registerFile(RegisterEntry(title), creditor());
    QVERIFY(cut->content.contains("<FIRMA>\"" + QByteArray(80, 'F') + "\"</FIRMA>"));
    QVERIFY(cut->content.contains("<RODZAJ>\"" + QByteArray(80, 'R') + "\"</RODZAJ>"));
    QCOMPARE(cut->cut, (QStringList{u"FIRMA"_s, u"RODZAJ"_s}));
}

ADD_TESTS(RegisterFileTest)
#include "register_file_test.moc"
