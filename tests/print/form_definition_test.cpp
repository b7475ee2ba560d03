#include "harness/harness.h"
#include "print/form_definition.h"
#include "print/test_print_ui.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class FormDefinitionTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void isReadAsItIsWritten();
    void sizeLines_data();
    void sizeLines();
    void missingImagesLoseNothing();
    void fieldsStandOnTheirPages();
    void longTextsStayInTheirBox();
    void tellsWhatItCannotRead();

private:
    static QStringList linesWith(const QStringList &pages, const QStringList &fields)
    {
        return QStringList{u"OPIS_FORMULARZA: Próba"_s, u" Szerokość: 210 Wysokość: 297 DPI: 100"_s,
                           u" Obraz:"_s} +
               pages + QStringList{u" Pola:  {Ident|Opis_pola|...}"_s} + fields;
    }
    QTemporaryDir folder_;
};

void FormDefinitionTest::isReadAsItIsWritten()
{
    QImage scan(827, 1169, QImage::Format_Mono);
    scan.fill(1);
    QVERIFY(scan.save(folder_.filePath(u"strona1.bmp"_s)));
    const auto form = _TSetP_BitMap::CreateFromLines(
        folder_.path(),
        linesWith({u"   STRONA1.BMP RES:PAGE01   <0.00 68.70|69.50 248.00> [48.00 252.00]"_s,
                   u"   PUSTA.STRONA"_s},
                  {u"   Naz|Nazwisko|30 S|NP|1:25.50:40.00:1002:10:Arial:Bold"_s}));
    QCOMPARE(form.status, _TSetP_BitMap::Status::Read);
    QCOMPARE(form.title, u"Próba"_s);
    QCOMPARE(form.pages.size(), 2u);
    const FormPage &page = form.pages[0];
    QVERIFY(!page.isMissing && !page.image.isNull());
    QCOMPARE(page.resource, u"PAGE01"_s);
    QCOMPARE(qRound(page.size.width()), 210);
    QCOMPARE(page.splitPoints, (std::vector<double>{48, 252}));
    QCOMPARE(page.blocks, (std::vector<FormBlock>{{0, 68.7}, {69.5, 248}}));
    QVERIFY(form.pages[1].image.isNull() && !form.pages[1].isMissing);
    QCOMPARE(form.GetDesc(form.FindByNr(1002)).Caption, u"Nazwisko"_s);
    QCOMPARE(form.GetPrint(1).X, 25.5);
}

void FormDefinitionTest::sizeLines_data()
{
    QTest::addColumn<QString>("line");
    QTest::addColumn<QSizeF>("size");
    QTest::addColumn<int>("dpi");
    QTest::newRow("all") << u"SZEROKOŚĆ: 148.5 WYSOKOŚĆ: 210  DPI: 300"_s << QSizeF(148.5, 210)
                         << 300;
    QTest::newRow("other order") << u"dpi: 96 wys: 100 szer: 50"_s << QSizeF(50, 100) << 96;
    QTest::newRow("nothing typed")
        << u" Szerokość:  Wysokość:   DPI: 200"_s << QSizeF(210, 297) << 200;
    QTest::newRow("no size") << u"Obraz:"_s << QSizeF(210, 297) << 200;
    QTest::newRow("senseless") << u"Szer: 0 Wys: 99999999999 DPI: 0"_s << QSizeF(210, 297) << 200;
}

void FormDefinitionTest::sizeLines()
{
    QFETCH(QString, line);
    const auto form = _TSetP_BitMap::CreateFromLines({}, {u"OPIS_FORM"_s, line});
    QTEST(form.size, "size");
    QTEST(form.dpi, "dpi");
}

/// Also images that lie outside the folder: a definition may come from anywhere.
void FormDefinitionTest::missingImagesLoseNothing()
{
    QImage secret(10, 10, QImage::Format_RGB32);
    secret.fill(Qt::red);
    QVERIFY(secret.save(folder_.filePath(u"outside.bmp"_s)));
    QVERIFY(QDir(folder_.path()).mkdir(u"forms"_s));
    QFile damaged(folder_.filePath(u"forms/damaged.bmp"_s));
    QVERIFY(damaged.open(QIODevice::WriteOnly) && damaged.write("BM nonsense") > 0);
    damaged.close();

    const QStringList names = {u"nothere.bmp"_s, u"damaged.bmp"_s, u"../outside.bmp"_s,
                               folder_.filePath(u"outside.bmp"_s)};
    const auto form = _TSetP_BitMap::CreateFromLines(folder_.filePath(u"forms"_s),
                                                     linesWith(names, {u"Naz|Nazwisko|30 S"_s}));
    QCOMPARE(form.Count(), 1);
    QCOMPARE(form.pages.size(), size_t(names.size()));
    TestPrintUi ui;
    PrintTarget target;
    QVERIFY(printPages(ui, form.drawAll(), target));
    for (int i = 0; i < names.size(); ++i) {
        QVERIFY2(form.pages[size_t(i)].isMissing, qUtf8Printable(names[i]));
        QVERIFY(ui.pageLines()[i].join(u' ').contains(u"Brak obrazu strony"));
    }
}

void FormDefinitionTest::fieldsStandOnTheirPages()
{
    auto form = _TSetP_BitMap::CreateFromLines(
        {}, linesWith({u"PUSTA.STRONA"_s, u"PUSTA.STRONA"_s, u"PUSTA.STRONA"_s},
                      {u"all|Kazda|10 S||0:50:10"_s, u"odd|Nieparzyste|10 S||-1:50:20"_s,
                       u"even|Parzyste|10 S||-2:50:30"_s, u"third|Trzecia|10 S||3:50:40"_s,
                       u"sum|Kwota<|12 ZD 2||1:50:50:0:10:Arial:::30"_s}));
    for (const QString &name : {u"all"_s, u"odd"_s, u"even"_s, u"third"_s})
        form.SetTextByName(name, name);
    form.SetTextByName(u"sum", u"1234,5");
    const auto printed = [&] {
        TestPrintUi ui;
        PrintTarget target;
        return printPages(ui, form.drawAll(), target) ? ui.pages() : QList<PrintedPage>();
    };
    form.drawFields = true;
    const QList<PrintedPage> pages = printed();
    QCOMPARE(pages.size(), 3);
    QCOMPARE(pages[0].lines(), (QStringList{u"all"_s, u"odd"_s, u"1 234,50"_s}));
    QCOMPARE(pages[1].lines(), (QStringList{u"all"_s, u"even"_s}));
    QCOMPARE(pages[2].lines(), (QStringList{u"all"_s, u"odd"_s, u"third"_s}));
    constexpr double point = 25.4 / 72;
    QVERIFY(qAbs(pages[0].texts[0].left * point - 50) < 0.5);
    QVERIFY(qAbs(pages[0].texts.last().right * point - 80) < 0.5);
}

/// Without a height there is one line, cut where it must be.
void FormDefinitionTest::longTextsStayInTheirBox()
{
    auto form = _TSetP_BitMap::CreateFromLines(
        {}, linesWith({u"PUSTA.STRONA"_s}, {u"one|Jedna|60 S||1:50:10:0:10:Arial:::40"_s,
                                            u"box|Kilka|60 S||1:50:30:0:10:Arial:::40:20"_s}));
    const QString text = u"aaaa bbbb cccc dddd eeee ffff gggg hhhh iiii"_s;
    form.SetText(1, text);
    form.SetText(2, text);
    form.drawFields = true;
    TestPrintUi ui;
    PrintTarget target;
    QVERIFY(printPages(ui, form.drawAll(), target));
    const QStringList lines = ui.pageLines()[0];
    QVERIFY(lines.size() > 2);
    QVERIFY(text.startsWith(lines[0]));
    QCOMPARE(lines.mid(1).join(u' '), text);
}

void FormDefinitionTest::tellsWhatItCannotRead()
{
    using enum _TSetP_BitMap::Status;
    QCOMPARE(_TSetP_BitMap::Create(folder_.path(), u"none.frm"_s).status, NotFound);
    QCOMPARE(_TSetP_BitMap::CreateFromLines({}, {u"OPIS_FORMULARZA: x"_s}).status, NoDefinition);
    QCOMPARE(_TSetP_BitMap::CreateFromLines({}, {u"opis_form"_s, u"x"_s}).status, NoDefinition);
}

ADD_TESTS(FormDefinitionTest)
#include "form_definition_test.moc"
