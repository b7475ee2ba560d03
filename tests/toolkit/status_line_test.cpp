#include "harness/harness.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

class StatusLineTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void wordsErrors_data()
    {
        QTest::addColumn<int>("code");
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("line");
        QTest::newRow("with a name")
            << 101 << u"a.tbs"_s << u" Błąd: 101  Wskazano niewłaściwy plik  \"a.tbs\""_s;
        QTest::newRow("own word") << 900 << QString() << u"   900  Błąd dostępu do bazy danych"_s;
        QTest::newRow("text alone") << 0 << u"Brak daty"_s << u" Błąd:   Brak daty"_s;
        QTest::newRow("text with the word") << 0 << u"Błąd daty"_s << u"     Błąd daty"_s;
        QTest::newRow("unknown") << 10 << u"x"_s << u" Błąd: 10  ???  \"x\""_s;
        QTest::newRow("negative") << -5 << u"x"_s << u" Błąd:   ???"_s;
        QTest::newRow("kept back only under a message")
            << 1000 << QString() << u" Błąd: 1000  ???"_s;
    }
    void wordsErrors()
    {
        QFETCH(int, code);
        QFETCH(QString, text);
        _TKomLineGOX line;
        line.ShowError(code, text);
        QTEST(line.text(), "line");
    }

    void aStandingMessageKeepsErrorThousandBack()
    {
        _TKomLineGOX line;
        line.ShowWarning(u"brak kursu"_s);
        line.ShowError(1000);
        QCOMPARE(line.text(), u"   UWAGA:  brak kursu !"_s);
        line.Clear();
        QCOMPARE(line.text(), QString());
        line.ShowError(-255);
        line.ShowError(1000);
        QCOMPARE(line.text(), QString());
    }

    void theColourTellsWhatItIs()
    {
        _TKomLineGOX line;
        line.resize(400, line.height());
        const auto colour = [&] { return line.grab().toImage().pixelColor(390, 2); };
        const QColor idle = colour();
        line.ShowInfo(u"Zapisano"_s);
        QCOMPARE(colour(), Look::information);
        line.ShowError(0, u"Brak daty"_s);
        QCOMPARE(colour(), Look::error);
        line.Clear();
        QCOMPARE(colour(), idle);
    }

    void aLongTextNeitherWidensTheWindowNorIsLost()
    {
        _TKomLineGOX line;
        const QString text(400, u'x');
        line.ShowInfo(text);
        QVERIFY(line.minimumWidth() == 0 &&
                line.sizePolicy().horizontalPolicy() == QSizePolicy::Ignored);
        QCOMPARE(line.toolTip(), text);
    }
};

ADD_TESTS(StatusLineTest)
#include "status_line_test.moc"
