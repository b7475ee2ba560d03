#include "core/code_pages.h"
#include "core/windows1250.h"
#include "harness/harness.h"

#include <set>

class CodePagesTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void everyCodeComesBack()
    {
        std::set<quint8> weights;
        for (int code = 0; code < 256; ++code) {
            QCOMPARE(DosToWinChar(WinToDosChar(char(code))), char(code));
            weights.insert(codePageTables.collationWeights[code]);
        }
        QCOMPARE(weights.size(), size_t(256));
    }

    void polishLettersAreTranslated()
    {
        const QByteArray dos =
            "\x8F\x95\x90\x9C\xA5\xA3\x98\xA0\xA1\x86\x8D\x91\x92\xA4\xA2\x9E\xA6\xA7";
        QCOMPARE(Windows1250::toText(DosToWinText(dos)), u"ĄĆĘŁŃÓŚŹŻąćęłńóśźż");
        QCOMPARE(WinToDosText(DosToWinText(dos)), dos);
        QByteArray latin;
        for (const char letter : dos)
            latin += char(codePageTables.dosBaseLetter[quint8(letter)]);
        QCOMPARE(latin, "ACELNOSZZacelnoszz");
        QCOMPARE(codePageTables.winBaseLetter[0xA3], quint8('L'));
    }

    void linesReadInTheWrongCodePageAreMended()
    {
        const QString misread = Windows1250::toText("\x9C\xA2"
                                                    "d\xA6");
        QStringList lines{misread, QStringLiteral("\u2192"), QString()};
        RecodeLines(lines, true);
        QCOMPARE(lines, QStringList({QStringLiteral("Łódź"), QStringLiteral("\u2192"), QString()}));
        RecodeLines(lines, false);
        QCOMPARE(lines.first(), misread);
    }

    void keysStandInPolishOrder()
    {
        const QByteArray ordered = " 09@A\x8F"
                                   "BC\x95"
                                   "DE\x90"
                                   "FL\x9C"
                                   "MZ\xA0\xA1[`a\x86"
                                   "bz\xA6\xA7{\x7F\x80\xFF";
        for (int i = 1; i < ordered.size(); ++i)
            QVERIFY(codePageTables.collationWeights[quint8(ordered[i - 1])] <
                    codePageTables.collationWeights[quint8(ordered[i])]);
        QCOMPARE(codePageTables.collationWeights[0xA1], quint8(99)); // Ż, the last capital
        QCOMPARE(codePageTables.collationWeights[0xA7], quint8(140));
    }
};

ADD_TESTS(CodePagesTest)
#include "code_pages_test.moc"
