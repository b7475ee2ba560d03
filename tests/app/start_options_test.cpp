#include "app/start_options.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

class StartOptionsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void windowStandsOnAScreen_data()
    {
        QTest::addColumn<QPoint>("saved");
        QTest::addColumn<QPoint>("position");
        const auto add = [](const char *name, QPoint saved, QPoint position) {
            QTest::newRow(name) << saved << position;
        };
        add("as it was", {120, 120}, {120, 120});
        add("beyond the right edge", {900, 10}, {1000 - 600 - 50, 10});
        add("beyond the lower edge", {10, 700}, {10, 800 - 500 - 50});
        add("above the screen", {10, -30}, {10, 0});
        add("on the second screen", {-1500, 100}, {-1500, 100});
        add("on a screen that is gone", {5000, 5000}, {350, 250});
    }
    void windowStandsOnAScreen()
    {
        const QList<QRect> screens = {{0, 0, 1000, 800}, {-2000, 0, 2000, 1000}};
        QFETCH(QPoint, saved);
        QTEST(ontoScreen(saved, {600, 500}, screens), "position");
    }

    void largeWindowShowsItsUpperCorner()
    {
        QCOMPARE(ontoScreen({120, 120}, {1200, 900}, {{0, 0, 1000, 800}}), QPoint(0, 0));
    }
};

ADD_TESTS(StartOptionsTest)
#include "start_options_test.moc"
