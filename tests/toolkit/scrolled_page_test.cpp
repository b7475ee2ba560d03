// What has the keyboard stays in sight where a window is larger than its screen.
#include "harness/harness.h"
#include "toolkit/scrolled_page.h"

#include <QTableWidget>
#include <QVBoxLayout>

class ScrolledPageTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void aCellOfAWideTableIsSeen()
    {
        auto *content = new QWidget;
        auto *table = new QTableWidget(2, 6);
        table->setMinimumWidth(650);
        (new QVBoxLayout(content))->addWidget(table);
        ScrolledPage page(content);
        page.resize(250, 300);
        page.show();
        QVERIFY(QTest::qWaitForWindowActive(&page));
        table->setFocus();
        for (const int column : {5, 0}) {
            table->setCurrentCell(0, column);
            const QRect cell = table->visualRect(table->currentIndex());
            const auto isSeen = [&](QPoint corner) {
                return page.viewport()->rect().contains(
                    table->viewport()->mapTo(page.viewport(), corner));
            };
            QTRY_VERIFY(isSeen(cell.topLeft()) && isSeen(cell.bottomRight()));
        }
    }
};

ADD_TESTS(ScrolledPageTest)
#include "scrolled_page_test.moc"
