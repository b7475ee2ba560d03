#include "harness/harness.h"
#include "parties/creditor.h"
#include "parties/title_creditor.h"
#include "print/test_print_ui.h"
#include "printouts/title_pages.h"
#include "titles/sample_title.h"
#include "titles/title_form.h"

#include <QRegularExpression>
#include <QSet>

using namespace Qt::StringLiterals;

class TitlePagesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void isReadLikeTheOfficialForm();
    void valuesTickTheirBoxes();
    void everyValueHasItsCell_data();
    void everyValueHasItsCell();
    void nothingOverlapsOrIsCut_data();
    void nothingOverlapsOrIsCut();
    void longTitlesGoOn();
    void partCIsForWhoAnswersForAnother();
    void blankFormsAreAsWanted();
    void eachCopyIsWhole();

private:
    static _TSetP creditor()
    {
        _WierzycielTW titleCreditor;
        titleCreditor.fields.ReadValuesLine(
            u"NazW1|Miejski Ośrodek Pomocy Społecznej|NazW2|Dział Świadczeń Alimentacyjnych|"
            "AdrW1|ul. Polna 7|AdrW2|96-300 Żyrardów|WKonto|27114020040000300201355387|");
        _Wierzyciel receivables;
        receivables.fields.ReadValuesLine(
            u"Naz1|Gmina|NIP|526-000-12-46|Reg|000310195|ktob|61109010140000071219812874|");
        titleCreditor.completeFrom(receivables);
        return titleCreditorFields(titleCreditor);
    }
    static QList<PrintedPage> printed(const DrawnPages &pages, int copies = 1)
    {
        TestPrintUi ui;
        PrintTarget target;
        return printPages(ui, pages, target, copies) ? ui.pages() : QList<PrintedPage>();
    }
    static QStringList lines(const DrawnPages &pages)
    {
        QStringList all;
        for (const PrintedPage &page : printed(pages))
            all += page.lines() + QStringList{QString()};
        return all;
    }
    static void addVersionsAndKinds();
};

/// A couple with two receivables.
void TitlePagesTest::isReadLikeTheOfficialForm()
{
    _TW1 title;
    title.MainSet.ReadValuesLine(
        u"OE1|Naczelnik Urzędu Skarbowego w Żyrardowie|OE2|ul. 1 Maja 49a, 96-300 Żyrardów|"
        "NrTW|TDAFA2611/0001|DtTW|25.11.2026|RTW|1|RZ|1|ROZ|1|Ime|Jan|Naz|Kowalski|Kraj|Polska|"
        "ul|Polna|dom|12A|lok|104|mst|Żyrardów|kodP|96-300|NIP|526-000-12-46|pesel|44051401359|"
        "RZ2|1|ROZ2|1|Ime2|Anna|Naz2|Kowalska|mst2|Warszawa|DP1|Art.27 ust.2 ustawy|DP3|3|"
        "DP4|Decyzja FA.5220|DP5|14.02.2025|DP6|2|DP7|4|DP11|2026.10.30|DP12|16|");
    title.setObligorKind(ObligorKind::Couple);
    title.mark(TitleMark::OrganInterest);
    title.Positions = {{.amount = 1234567.89,
                        .interestFrom = PackDate(2026, 1, 11),
                        .interest = 3,
                        .periodFrom = PackDate(2025, 1, 1),
                        .periodTo = PackDate(2025, 1, 28)},
                       {.amount = 0.5}};
    QCOMPARE(lines(titlePages(title, creditor())).join(u'\n') + u'\n',
             QString::fromUtf8(testData("title_couple.txt")));
}

/// The boxes stand left of their texts, and their crosses meet in the middle.
void TitlePagesTest::valuesTickTheirBoxes()
{
    const auto tickedOptions = [](const _TW1 &title) {
        const DrawnPages pages = titlePages(title, {});
        const QImage image = pageImage(pages.front(), 300);
        constexpr double pixels = 300 / 72.0;
        constexpr double toMiddle = (0.8 + 2.7 / 2) / 25.4 * 72;
        QStringList ticked;
        for (const PrintedText &text : printed(pages).value(0).texts) {
            const QPointF middle(text.left - toMiddle, (text.top + text.bottom) / 2);
            int dark = 0;
            for (int y = -2; y <= 2; ++y)
                dark += qGray(image.pixel((middle * pixels).toPoint() + QPoint(0, y))) < 100;
            if (dark > 2 && text.text.contains(u". "))
                ticked += text.text;
        }
        return ticked;
    };
    _TW1 title;
    QCOMPARE(tickedOptions(title), QStringList());
    title.setValue(u"RZ", u"2"_s);
    title.setValue(u"DP7", u"4"_s);
    QCOMPARE(tickedOptions(title), (QStringList{u"2. podmiot niebędący osobą fizyczną"_s,
                                                u"4. ustawowe za opóźnienie"_s}));
    title.setValue(u"DP7", u"7"_s);
    QCOMPARE(tickedOptions(title).last(), u"7. nie pobiera się"_s);
}

void TitlePagesTest::addVersionsAndKinds()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<ObligorKind>("kind");
    // The others are one of these but for a line that all kinds have.
    constexpr int ownLayouts[] = {1, 6, 7};
    for (int version = 1; version <= newestTitleVersion; ++version)
        for (int kind = 1; kind <= obligorKindCount; ++kind)
            if (ObligorKind(kind) == ObligorKind::Couple ||
                std::ranges::find(ownLayouts, version) != std::end(ownLayouts))
                QTest::addRow("version %d, kind %d", version, kind) << version << ObligorKind(kind);
}

void TitlePagesTest::everyValueHasItsCell_data()
{
    addVersionsAndKinds();
}

/// Whatever the editor offers for such a title stands on the form.
void TitlePagesTest::everyValueHasItsCell()
{
    QFETCH(int, version);
    QFETCH(ObligorKind, kind);
    _TW1 title = sampleTitle(version);
    title.setObligorKind(kind);
    title.mark(TitleMark::PartCD | TitleMark::PartG1 | TitleMark::PartG2 | TitleMark::PartH |
               TitleMark::PartI);
    const QString form = lines(titlePages(title, creditor())).join(u'\n');

    // What offices know it by, but no form shows.
    const QSet<QString> notPrinted = {u"Kod_OE"_s,  u"eTW_RNal"_s,    u"eTW_KPP"_s,
                                      u"eTW_KOb"_s, u"eTW_BrakUpo"_s, u"ZOBOW"_s};
    const _TSetP offered = titleForm(title).fields;
    for (int n = 1; n <= offered.Count(); ++n) {
        const QString name = offered.GetName(n);
        const QString value = title.value(name);
        if (offered.GetDesc(n).ValueType != ValueType::XB && !notPrinted.contains(name))
            QVERIFY2(form.contains(value), qUtf8Printable(name + u": "_s + value));
    }
    QCOMPARE(form.contains(u"Dane wspólnika"), kind == ObligorKind::Partnership);
    for (const QString &amount : {u"800,00"_s, u"12,50"_s, u"0,10"_s, u"31.12.2030"_s})
        QVERIFY2(form.contains(amount), qUtf8Printable(amount));
}

void TitlePagesTest::nothingOverlapsOrIsCut_data()
{
    addVersionsAndKinds();
}

/// With every field as full as it can be.
void TitlePagesTest::nothingOverlapsOrIsCut()
{
    QFETCH(int, version);
    QFETCH(ObligorKind, kind);
    _TW1 title = sampleTitle(version);
    title.setObligorKind(kind);
    title.mark(TitleMark::PartCD | TitleMark::PartG1 | TitleMark::PartG2);
    for (int n = 1; n <= title.MainSet.Count(); ++n) {
        const PoleDesc &desc = title.MainSet.GetDesc(n);
        if (desc.ValueType == ValueType::S)
            title.MainSet.SetText(n, QString(desc.Width / 10 + 1, u'W') +
                                         QString(u" Mwwwwwwww"_s).repeated(desc.Width / 10));
        else if (desc.ValueType == ValueType::ZD)
            title.MainSet.SetReal(n, 999999999.99);
    }
    constexpr double edge = 10 / 25.4 * 72 - 1;
    for (const PrintedPage &page : printed(titlePages(title, creditor())))
        for (const PrintedText &text : page.texts) {
            QVERIFY2(text.left > edge && text.right < page.width - edge && text.top > edge - 3 &&
                         text.bottom < page.height - edge + 3,
                     qUtf8Printable(u"at the edge: "_s + text.text));
            for (const PrintedText &other : page.texts) {
                const double apart = 0.35 * (text.bottom - text.top); // of letters in their lines
                const bool overlaps =
                    &other != &text && text.left + 1 < other.right && other.left + 1 < text.right &&
                    text.top + apart < other.bottom && other.top + apart < text.bottom;
                QVERIFY2(!overlaps, qUtf8Printable(text.text + u" over "_s + other.text));
            }
        }
}

/// Every further page tells whose it is; no title of a part is left alone at the foot of one.
void TitlePagesTest::longTitlesGoOn()
{
    for (const size_t positions : {1u, 7u, 8u, 9u, 10u, 40u, 99u}) {
        _TW1 title = sampleTitle(7);
        title.Positions.assign(positions, {.amount = 100});
        const QList<PrintedPage> pages = printed(titlePages(title, creditor()));
        int blocks = 0;
        for (int i = 0; i < pages.size(); ++i) {
            const QStringList lines = pages[i].lines();
            const QString all = lines.join(u'\n');
            QVERIFY(all.contains(u"strona %1 z %2"_s.arg(i + 1).arg(pages.size())));
            if (i > 0)
                QVERIFY(lines.first().contains(title.value(u"NrTW")));
            static const QRegularExpression partTitle(u"^[A-I](\\.\\d+)?\\. "_s);
            QVERIFY2(!lines[lines.size() - (i == 0 ? 2 : 1)].contains(partTitle),
                     qUtf8Printable(all));
            blocks += int(all.count(u"100,00"_s));
        }
        QCOMPARE(blocks, int(positions));
    }
}

/// The editor says so before it approves a title with code 1.
void TitlePagesTest::partCIsForWhoAnswersForAnother()
{
    _TW1 title;
    title.mark(TitleMark::PartCD);
    title.setValue(u"NazC", u"Poprzedni"_s);
    for (const auto &[code, isThere] : {std::pair(u"1"_s, false), std::pair(u"2"_s, true)}) {
        title.setValue(u"ROZ", code);
        QCOMPARE(lines(titlePages(title, {})).join(u'\n').contains(u"Poprzedni"), isThere);
    }
}

void TitlePagesTest::blankFormsAreAsWanted()
{
    const QString least = lines(blankTitlePages(7, {.positions = 1})).join(u'\n');
    for (const QString &absent : {u"A.2."_s, u"B.1."_s, u"C. "_s, u"F.1."_s, u"G. "_s, u"D.2"_s})
        QVERIFY2(!least.contains(absent), qUtf8Printable(absent));
    const QString most = lines(blankTitlePages(7, {.secondObligor = true,
                                                   .partCD = true,
                                                   .secondAuthority = true,
                                                   .costs = true,
                                                   .partners = 3,
                                                   .positions = 12}))
                             .join(u'\n');
    for (const QString &there :
         {u"A.2."_s, u"B.3."_s, u"C. "_s, u"F.1."_s, u"F.2."_s, u"G. "_s, u"D.12"_s, u"Nazwisko"_s})
        QVERIFY2(most.contains(there), qUtf8Printable(there));
}

void TitlePagesTest::eachCopyIsWhole()
{
    const DrawnPages pages = titlePages(sampleTitle(7), creditor());
    const QList<PrintedPage> copies = printed(pages, 2);
    QCOMPARE(copies.size(), 2 * qsizetype(pages.size()));
    for (size_t i = 0; i < pages.size(); ++i)
        QCOMPARE(copies[qsizetype(i + pages.size())].lines(), copies[qsizetype(i)].lines());
}

ADD_TESTS(TitlePagesTest)
#include "title_pages_test.moc"
