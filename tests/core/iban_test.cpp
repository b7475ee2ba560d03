#include "conversion.h"
#include "core/iban.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

class IbanTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void accountCheck_data()
    {
        QTest::addColumn<QByteArray>("account");
        QTest::addColumn<AccountCheckResult>("result");
        QTest::addColumn<int>("badPosition");
        const auto add = [](const char *account, AccountCheckResult result, int badPosition = 0) {
            QTest::addRow("%s", account) << QByteArray(account) << result << badPosition;
        };
        using enum AccountCheckResult;

        add("", Valid);
        add("PL61109010140000071219812874", Valid);
        add(" pl61 1090 1014 0000 0712 1981 2874 ", Valid);
        add("DE89370400440532013000", Valid);
        add("GB29 NWBK 6016 1331 9268 19", Valid);
        add("FR1420041010050500013M02606", Valid);
        add("NO9386011117947", Valid);
        add("MT84MALT011000012345MTLCAST001S", Valid);
        add("PL61109010140000071219812784", WrongCheckDigits);
        add("GB29NWKB60161331926819", WrongCheckDigits);
        add("PL6110901014000007121981287", WrongLength);
        add("DE893704004405320130001", WrongLength);
        add("PL61 1090 101A 0000 0712 1981 2874", WrongCharacter, 12);
        add("DE8937040044053201300+", WrongCharacter, 22);
        add("XX61109010140000071219812874", UnknownCountry);
        add("61109010140000071219812874", UnknownCountry);
        add("*PL61109010140000071219812874", UnknownCountry);
        add("PL", UnknownCountry);
    }
    void accountCheck()
    {
        QFETCH(QByteArray, account);
        const AccountCheckAnswer answer = AccountCheck(account);
        QTEST(answer.result, "result");
        QTEST(answer.badPosition, "badPosition");
    }

    void typedAndShownAgain_data()
    {
        QTest::addColumn<QByteArray>("typed");
        QTest::addColumn<QByteArray>("shown");
        const auto add = [](const char *typed, const char *shown) {
            QTest::addRow("%s", typed) << QByteArray(typed) << QByteArray(shown);
        };
        add("", "");
        add("pl61109010140000071219812874", "PL61 1090 1014 0000 0712 1981 2874");
        add("NO93 8601 1117 947", "NO93 8601 1117 947");
        add("PL61109010140000071219812784", "error 21");
        add("PL6110901014000007121981287", "error 22");
        add("PL6110901014000007121981287A", "error 23");
        add("61 1090 1014 0000 0712 1981 2874", "PL61 1090 1014 0000 0712 1981 2874");
        add("61109010140000071219812784", "error 21");
        add("6110901014000007121981287", "error 22");
    }
    void typedAndShownAgain()
    {
        QFETCH(QByteArray, typed);
        QTEST(typedAndShown(parseIban, formatIban, {ValueType::IBAN, 40}, typed), "shown");
    }

    void showsPolishAccountWithoutCountry()
    {
        char value[34] = "61109010140000071219812874";
        ShortText text;
        formatIban({ValueType::IBAN, 40}, value, text);
        QCOMPARE(text.view(), QByteArrayView("61 1090 1014 0000 0712 1981 2874"));
    }

    void usersAccount_data()
    {
        QTest::addColumn<QString>("account");
        QTest::addColumn<QString>("iban");
        QTest::addColumn<QString>("accountKept");
        QTest::addColumn<QString>("ibanKept");
        QTest::addColumn<int>("countryIndex");

        const QString polish = u"PL61 1090 1014 0000 0712 1981 2874"_s;
        QTest::newRow("IBAN typed")
            << u""_s << u"pl61109010140000071219812874"_s << u""_s << polish << 25;
        QTest::newRow("both typed") << u"PL 61 1090"_s << polish << u"61 1090"_s << polish << 25;
        QTest::newRow("IBAN wrong, Polish account")
            << u"61109010140000071219812874"_s << u"61109010140000071219812874"_s
            << u"61109010140000071219812874"_s << polish << 25;
        QTest::newRow("IBAN wrong, foreign account")
            << u"de89370400440532013000"_s << u"DE1"_s << u"89370400440532013000"_s
            << u"DE89 3704 0044 0532 0130 00"_s << 7;
        QTest::newRow("IBAN wrong, no account")
            << u""_s << u"61109010140000071219812874"_s << u""_s << u""_s << 0;
        QTest::newRow("IBAN and account wrong") << u"12345"_s << u"?"_s << u"12345"_s << u""_s << 0;
        QTest::newRow("no IBAN") << u"61109010140000071219812874"_s << u""_s
                                 << u"61109010140000071219812874"_s << u""_s << 0;
    }
    void usersAccount()
    {
        QFETCH(QString, account);
        QFETCH(QString, iban);
        _NR_IBAN record;
        record.SetAccount(u" Łucja Żak "_s, account, u"WBKPPLPP"_s, iban);
        QCOMPARE(record.GetHolder(), u"Łucja Żak"_s);
        QCOMPARE(record.bic(), u"WBKPPLPP"_s);
        QTEST(record.account(), "accountKept");
        QTEST(record.GetIBAN(), "ibanKept");
        QCOMPARE(record.GetIBAN(true), u"IBAN "_s + record.GetIBAN());
        QTEST(_NR_IBAN::CountryIndex(record.country()), "countryIndex");
        QCOMPARE(record.country(), record.GetIBAN().left(2));
    }
};

ADD_TESTS(IbanTest)
#include "iban_test.moc"
