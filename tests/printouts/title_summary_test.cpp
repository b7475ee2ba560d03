#include "harness/harness.h"
#include "printouts/windows/title_summary.h"
#include "tyt/title_data.h"

using namespace Qt::StringLiterals;

class TitleSummaryTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void listsReceivables()
    {
        _TYT title;
        title.positions.SetTextByName(u"P6", u"17.05.2024");
        for (int month = 1; month <= 5; ++month) {
            TitleReceivable row;
            row.Dluz = u"Jan Kowalski"_s;
            row.opis = u"Czynsz"_s;
            row.KU = 11.6;
            row.dtPUPO = PackDate(2024, 3, 5);
            row.Kwt = 1000 + month;
            row.terZ = PackDate(2023, month, 20);
            row.dtOds1 = PackDate(2023, month, 21);
            row.KwtODS = 80.5;
            title.receivables.push_back(row);
        }
        title.receivables.back().opis =
            u"Opłata za zajęcie pasa drogowego bez zezwolenia zarządcy"_s;
        const QString expected = QString::fromUtf8(testData("title_summary.txt"));
        QCOMPARE(summaryLines(title), expected.chopped(1).split(u'\n'));
    }
};

ADD_TESTS(TitleSummaryTest)
#include "title_summary_test.moc"
