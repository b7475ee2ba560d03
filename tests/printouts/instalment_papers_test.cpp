#include "attachments/schedule.h"
#include "core/text_tools.h"
#include "harness/harness.h"
#include "print/test_print_ui.h"
#include "print/text_job.h"
#include "printouts/instalment_papers.h"
#include "printouts/sample_statement.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

/// The decision that grants instalments, and its schedule.
class InstalmentPapersTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void areReadAsText_data();
    void areReadAsText();
    void namesTheRightLaw_data();
    void namesTheRightLaw();
    void namesNoRulingWhereThereIsNone();
    void countsInstalments_data();
    void countsInstalments();
    void pagesHaveTheirHeaders();
    void leavesAnUnknownObligorBlank();
    void namesTheInterest_data();
    void namesTheInterest();
    void nothingIsMadeWithoutInstalments();

private:
    static _HR schedule(int count)
    {
        _HR schedule;
        schedule.terms.DtPSZ = PackDate(2024, 6, 3);
        schedule.terms.KwtNG = 300 * count;
        schedule.terms.OdsP = 14.85;
        schedule.terms.KwtKU = 11.6;
        schedule.NrHR = 2;
        schedule.decision = {u"GK 5/2024"_s,        PackDate(2024, 3, 1), u"W/17"_s,
                             PackDate(2024, 5, 20), u"GK 9/2024"_s,       PackDate(2024, 6, 3)};
        for (int i = 0; i < count; ++i) {
            _HR::Instalment row = {PackDate(2024 + (i + 6) / 12, (i + 6) % 12 + 1, 10),
                                   0,
                                   300,
                                   i == 0 ? 14.85 : 0,
                                   1.5 * (i + 1),
                                   i == 0 ? 11.6 : 0};
            row.addUp();
            schedule.rows.push_back(row);
        }
        return schedule;
    }
    /// By default of an alimony debtor.
    _TDokumentHR papers(const _HR &schedule, const QString &code = u"US1K12"_s)
    {
        samples_.printouts.UserAccount.SetAccount(u"Bank Przykładowy"_s, {}, {},
                                                  u"PL61109010140000071219812874"_s);
        return {schedule,
                samples_.debtor,
                {code, {}, 0, 12.5, 0},
                samples_.program,
                samples_.printouts};
    }

    SampleDocuments samples_;
};

void InstalmentPapersTest::areReadAsText_data()
{
    QTest::addColumn<bool>("isDecision");
    QTest::addColumn<bool>("isPlain"); ///< neither costs, interest, application nor decision
    QTest::newRow("instalment_decision") << true << false;
    QTest::newRow("instalment_schedule") << false << false;
    QTest::newRow("instalment_schedule_plain") << false << true;
}

void InstalmentPapersTest::areReadAsText()
{
    QFETCH(bool, isDecision);
    QFETCH(bool, isPlain);
    _HR granted = schedule(3);
    if (isPlain) {
        granted.decision = {};
        granted.terms.OdsP = granted.terms.KwtKU = 0;
        for (_HR::Instalment &row : granted.rows) {
            row.RKU = row.ROds = row.ROdsP = 0;
            row.addUp();
        }
    }
    const _TDokumentHR made = papers(granted, isPlain ? u"NO1K00"_s : u"US1K12"_s);
    QString text;
    for (const QString &line : isDecision ? made.PrintDecyzjaText() : made.PrintHarmonogramText())
        text += StripTrailingBlanks(line) + u'\n';
    const QString file = QString::fromLatin1(QTest::currentDataTag()) + u".txt"_s;
    QCOMPARE(text, QString::fromUtf8(testData(qPrintable(file))));
}

void InstalmentPapersTest::namesTheRightLaw_data()
{
    QTest::addColumn<QString>("code");
    QTest::addColumn<bool>("isOfAlimony");
    QTest::newRow("alimony debtor") << u"US1K12"_s << true;
    QTest::newRow("taxes and others") << u"PZ1K00"_s << false;
    QTest::newRow("benefits to be returned") << u"US1K03"_s << false;
}

/// Whoever grants instalments by another act fills it in.
void InstalmentPapersTest::namesTheRightLaw()
{
    QFETCH(QString, code);
    QFETCH(bool, isOfAlimony);
    _HR granted = schedule(3);
    granted.terms.KwtNG = 1234567;
    const QString text = papers(granted, code).PrintDecyzjaText().join(u'\n');
    QCOMPARE(text.contains(u"uprawnionym do alimentów"), isOfAlimony);
    QCOMPARE(text.contains(u"na podstawie ....."), !isOfAlimony);
    for (const QString &value : {u"1 234 593,45 zł"_s, u"11,60 zł"_s, u"3 raty płatne"_s})
        QVERIFY(text.contains(value));
}

/// Of declared taxes and rents.
void InstalmentPapersTest::namesNoRulingWhereThereIsNone()
{
    _HR granted = schedule(3);
    granted.decision.NrDecUZ.clear();
    granted.decision.DtDecUZ = 0;
    const QString text = papers(granted).PrintDecyzjaText().join(u' ').simplified();
    QVERIFY2(text.contains(u"spłaty jego zobowiązania i którego wysokość"_s), qPrintable(text));
}

void InstalmentPapersTest::countsInstalments_data()
{
    QTest::addColumn<int>("count");
    QTest::addColumn<QString>("text");
    for (const int count : {5, 12, 21, 25, 62})
        QTest::addRow("%d", count) << count << u"rat płatnych"_s;
    for (const int count : {2, 4, 22, 54})
        QTest::addRow("%d", count) << count << u"raty płatne"_s;
    QTest::newRow("1") << 1 << u"ratę płatną"_s;
}

void InstalmentPapersTest::countsInstalments()
{
    QFETCH(int, count);
    QFETCH(QString, text);
    const _HR granted = schedule(count);
    const QString decision = papers(granted).PrintDecyzjaText().join(u'\n');
    QVERIFY(decision.contains(u"Wnioskodawcy na %1 %2 "_s.arg(count).arg(text)));
}

/// As many instalments as a sheet has room for stand on it.
void InstalmentPapersTest::pagesHaveTheirHeaders()
{
    TestPrintUi ui;
    const auto printed = [&](int count) {
        const _HR granted = schedule(count);
        _OZE job(ui, {}, 0);
        return papers(granted).PrintHarmonogram(job) ? ui.pageLines() : QList<QStringList>();
    };
    QCOMPARE(printed(24).size(), 1);
    QCOMPARE(ui.target.documentName, u"Harmonogram Jan Kowalski"_s); // and so is its file called
    const QList<QStringList> pages = printed(60);
    QCOMPARE(pages.size(), 2);
    QVERIFY(pages[1][0].startsWith(u"Harmonogram spłaty zadłużenia Nr 2"_s));
    QVERIFY(pages[1][0].simplified().endsWith(u"strona 2"_s));
    QVERIFY(pages[1][3].contains(u"wpłaty raty"_s));
    QCOMPARE((pages[0] + pages[1]).filter(u"300,00"_s).size(), 60);
    QVERIFY(!pages[1].filter(u"R a z e m:"_s).isEmpty());
}

/// The name of his document is for the office alone.
void InstalmentPapersTest::leavesAnUnknownObligorBlank()
{
    const _HR granted = schedule(3);
    const _Plt unknown;
    const _TDokumentHR made(granted, unknown, {u"US4K20"_s, u"Lokal 12"_s, 0, 0, 0},
                            samples_.program, samples_.printouts);
    QVERIFY(!made.PrintHarmonogramText().join(u'\n').contains(u"Lokal 12"_s));
}

void InstalmentPapersTest::namesTheInterest_data()
{
    QTest::addColumn<QString>("code");
    QTest::addColumn<QStringList>("lines"); ///< in the box on the right
    QTest::newRow("agreed") << u"UM4K20"_s
                            << QStringList{u"Oprocentowanie: Odsetki umowne 12,50 %"_s};
    QTest::newRow("between firms")
        << u"TH4K20"_s
        << QStringList{u"Oprocentowanie: Odsetki ust.za opóźnienie w trans."_s, u"handlowych"_s};
}

/// Whoever signs it reads the rate that was agreed, and the whole name.
void InstalmentPapersTest::namesTheInterest()
{
    QFETCH(QString, code);
    QStringList box;
    const _HR granted = schedule(3);
    for (const QString &line : papers(granted, code).PrintHarmonogramText())
        box += line.section(u'|', 3, 3).trimmed();
    const qsizetype first = box.indexOf(QRegularExpression(u"^Oprocentowanie:.*"_s));
    QFETCH(QStringList, lines);
    QVERIFY(first >= 0);
    QCOMPARE(box.mid(first, lines.size()), lines);
    QVERIFY(box[first + lines.size()].startsWith(u"Planowane odsetki"_s));
}

void InstalmentPapersTest::nothingIsMadeWithoutInstalments()
{
    const _HR none;
    QVERIFY(papers(none).PrintDecyzjaText().isEmpty());
    QVERIFY(papers(none).PrintHarmonogramText().isEmpty());
}

ADD_TESTS(InstalmentPapersTest)
#include "instalment_papers_test.moc"
