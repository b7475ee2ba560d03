// Texts that an editor has saved in another character set than the program's.
#include "core/text_encoding.h"
#include "core/windows1250.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

class TextEncodingTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void becomesWindows1250_data()
    {
        QTest::addColumn<QByteArray>("bytes");
        QTest::addColumn<QString>("text");
        QTest::addColumn<int>("badLine");
        const QString text = u"Żółć|12,50|\r\nPÓŁNOC|„a”|\r\n"_s;
        const QByteArray ours = Windows1250::fromText(text).value();
        QTest::newRow("as the program writes it") << ours << text << 0;
        QTest::newRow("UTF-8") << text.toUtf8() << text << 0;
        QTest::newRow("UTF-8 with a mark") << "\xEF\xBB\xBF" + text.toUtf8() << text << 0;
        QTest::newRow("UTF-16") << QByteArray("\xFF\xFE|\0\x41\x01", 6) << u"|Ł"_s << 0;
        // The two letters side by side are a letter in UTF-8.
        QTest::newRow("passes for both") << QByteArray("P\xD3\xA3NOC") << u"PÓŁNOC"_s << 0;
        QTest::newRow("no letters") << QByteArray("a|1|") << u"a|1|"_s << 0;
        QTest::newRow("a letter that has no place") << u"ż\nПривет\n"_s.toUtf8() << QString() << 2;
    }
    void becomesWindows1250()
    {
        QFETCH(QByteArray, bytes);
        const Windows1250Text converted = asWindows1250(bytes);
        QTEST(Windows1250::toText(converted.text), "text");
        QTEST(converted.badLine, "badLine");
    }
};

ADD_TESTS(TextEncodingTest)
#include "text_encoding_test.moc"
