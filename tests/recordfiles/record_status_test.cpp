// The reports of failures, line by line.
#include "harness/harness.h"
#include "recordfiles/record_status.h"

using namespace Qt::StringLiterals;

class RecordStatusTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void wordsFailures_data()
    {
        QTest::addColumn<TopStatus>("status");
        QTest::addColumn<QString>("report");
        QTest::newRow("index I/O")
            << TopStatus{61, 54, 2}
            << u"           Błędna  operacja na  zbiorze:           |DSK/KONTR|"
               " Kod powrotu: 61 Indeks: .ixB|Błąd operacji We/Wy na pliku indeksowym !|"
               "Błąd sieciowy (54) :Błędna wielkość strony - zbiór jest uszkodzony !|"
               "Należy zakończyć pracę systemu !!!"_s;
        QTest::newRow("description unread")
            << TopStatus{4, 5}
            << u"           Błąd otwarcia zbioru:           |DSK/KONTR|"
               "Błąd wczytywania etykiety:  5|Błąd WE/WY :Zabroniony dostęp !"_s;
        QTest::newRow("insert") << TopStatus{91, 18}
                                << u"           Błąd dostępu do zbioru:           |DSK/KONTR|"
                                   " Kod powrotu: 91 nr.błędu: 18"_s;
        QTest::newRow("close, not worded")
            << TopStatus{33}
            << u"           Błąd zamknięcia zbioru:           |DSK/KONTR| Kod powrotu: 33"_s;
        QTest::newRow("unknown") << TopStatus{200} << u"|    Nierozpoznany kod powrotu     |"_s;
        QTest::newRow("number without a text")
            << TopStatus{60, 7}
            << u"           Błędna  operacja na  zbiorze:           |DSK/KONTR|"
               "Błąd operacji We/Wy na pliku .DAT !|Błąd sieciowy (7) :Numer błędu:    7 !"_s;
    }
    void wordsFailures()
    {
        QFETCH(const TopStatus, status);
        QFETCH(QString, report);
        report = u"   "_s + report.replace(u'|', u"\r\n   "_s) + u"\r\n"_s;
        QCOMPARE(TopErrorText(status, u"DSK/KONTR"_s), report);
    }
};

ADD_TESTS(RecordStatusTest)
#include "record_status_test.moc"
