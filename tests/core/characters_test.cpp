#include "core/polish_letters.h"
#include "core/windows1250.h"
#include "harness/harness.h"

#include <algorithm>

using namespace Qt::StringLiterals;

class CharactersTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void everyByteSurvivesTheWayToText()
    {
        QByteArray bytes(256, Qt::Uninitialized);
        for (int i = 0; i < 256; ++i)
            bytes[i] = char(i);
        const QString text = Windows1250::toText(bytes);
        QCOMPARE(text.size(), 256);
        QCOMPARE(Windows1250::fromText(text), bytes);
        QCOMPARE(Windows1250::toText("Za\xBF\xF3\xB3\xE6 g\xEA\x9Cl\xB9 ja\x9F\xF1 \x80"),
                 u"Zażółć gęślą jaźń €");
    }

    void charactersWithoutAPlaceAreRefused()
    {
        QCOMPARE(Windows1250::fromText(u"5 ∑"), std::nullopt);
        QCOMPARE(Windows1250::firstRefused(u"ąñ"), 1);
        QCOMPARE(Windows1250::firstRefused(u"ąę"), -1);
        QVERIFY(!Windows1250::canHold(QChar(0xFFFD)));
    }

    void capitalsAreFoundForAllLetters()
    {
        QCOMPARE(UpperCaseLong(u"zażółć gęślą jaźń, Müller & Dvořák ß µ ÷ я"),
                 u"ZAŻÓŁĆ GĘŚLĄ JAŹŃ, MÜLLER & DVOŘÁK ß µ ÷ Я");
        for (int c = 0x80; c < 0x100; ++c) { // Unicode knows the same pairs
            const QChar letter = Windows1250::characterOf(c);
            const auto capital = Windows1250::byteOf(letter.toUpper());
            QCOMPARE(Polish::toUpper(c), capital.value_or(c));
        }
        int polish = 0;
        for (int c = 0; c < 256; ++c)
            polish += Polish::isPolishLetter(c);
        QCOMPARE(polish, 18);
    }

    void namesAreEqualButForCase()
    {
        QVERIFY(EqualNoCaseShort("Kwota", "KWOTA"));
        QVERIFY(!EqualNoCaseShort("ab", "ab "));
        QVERIFY(EqualNoCase(u"Środa", u"ŚRODA"));
        QVERIFY(!EqualNoCase(u"Środa", u"Sroda"));
    }

    void textsStandInDictionaryOrder()
    {
        const QStringList ordered = {u""_s,    u" z"_s,     u"-"_s,   u"0"_s,    u"10"_s,
                                     u"a"_s,   u"Adam"_s,   u"ćma"_s, u"Lis"_s,  u"lód"_s,
                                     u"Łan"_s, u"łza"_s,    u"Mur"_s, u"Świt"_s, u"Tur"_s,
                                     u"zza"_s, u"Źrebak"_s, u"żaba"_s};
        QStringList sorted(ordered.rbegin(), ordered.rend());
        std::sort(sorted.begin(), sorted.end(), [](const QString &a, const QString &b) {
            return Polish::compareNoCase(a, b) < 0;
        });
        QCOMPARE(sorted, ordered);
        std::sort(sorted.begin(), sorted.end(), [](const QString &a, const QString &b) {
            return Polish::compareNoCase(*Windows1250::fromText(b), *Windows1250::fromText(a)) < 0;
        });
        QCOMPARE(sorted, QStringList(ordered.rbegin(), ordered.rend()));
        QVERIFY(Polish::compareNoCase(u"ŻABA", u"żaba") == 0);
    }
};

ADD_TESTS(CharactersTest)
#include "characters_test.moc"
