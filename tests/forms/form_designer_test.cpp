#include "core/windows1250.h"
#include "forms/windows/form_designer.h"
#include "harness/for_everyone.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "print/test_print_ui.h"
#include "print/unsaved_texts.h"
#include "toolkit/record_grid.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QApplication>
#include <QCheckBox>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QRadioButton>

using namespace Qt::StringLiterals;

class FormDesignerTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init();
    void isTheSameAsTableAndAsText();
    void fieldsAreMarkedOnThePage();
    void fieldsOfEveryPageKeepTheirPlace();
    void isReadyForTheNextField();
    void pagesFollowTheSize();
    void pagesHaveNamesAsResources();
    void blocksAndPointsAreSorted();
    void linesOfBlocksStayOnTheScreen();
    void imagesLieBesideTheDefinition();
    void optionsAreTicked();
    void fontIsTriedOnTheForm();
    void errorsAreToldByLine();
    void unreadableImagesAreRefused();
    void largeScansAreTaken();
    void whatOthersHaveSavedIsNotReplacedUnasked();
    void changesAreNotLost();

private:
    void give(const char *command)
    {
        partOf<QAction>(*designer_, QLatin1String(command))->trigger();
    }
    void press(const char *button)
    {
        partOf<QAbstractButton>(*designer_, QLatin1String(button))->click();
    }
    QPlainTextEdit &text() { return *partOf<QPlainTextEdit>(*designer_, u"MemoDefP"_s); }
    _TTabela &table() { return *partOf<_TTabela>(*designer_, u"TabelaOpisPol"_s); }
    QString path(const QString &name) const { return services_->folder.filePath(name); }
    QString saved()
    {
        const QString file = path(u"saved%1.frm"_s.arg(++saves_));
        services_->prompter.files = {file};
        give("SBSaveForm");
        return Windows1250::toText(readFile(file).bytes).remove(u'\r');
    }
    /// The pages, as the saved definition has them.
    QStringList savedPages()
    {
        const QStringList lines = saved().split(u'\n');
        return lines.mid(3, lines.indexOf(QRegularExpression(u" Pola:.*"_s)) - 3);
    }
    void addImage(const QString &file)
    {
        services_->prompter.files = {file};
        press("SBAddObraz");
    }
    void read(const QByteArray &definition)
    {
        QCOMPARE(writeFile(path(u"form.frm"_s), definition).code, 0);
        services_->prompter.files = {path(u"form.frm"_s)};
        give("SBReadForm");
    }
    static QByteArray definition()
    {
        return *Windows1250::fromText(QString::fromUtf8(testData("form.frm")));
    }

    std::unique_ptr<TestServices> services_;
    std::unique_ptr<FormDesigner> designer_;
    int saves_ = 0;
};

void FormDesignerTest::init()
{
    designer_.reset();
    services_ = std::make_unique<TestServices>();
    QImage scan(420, 594, QImage::Format_Mono);
    scan.fill(1);
    QVERIFY(scan.save(path(u"strona1.bmp"_s)));
    services_->settings.WriteStrValue(u"Formularz"_s, u"StartDir"_s, services_->folder.path());
    designer_ = std::make_unique<FormDesigner>(services_->services, nullptr);
    designer_->show();
    QVERIFY(QTest::qWaitForWindowActive(designer_.get()));
}

void FormDesignerTest::isTheSameAsTableAndAsText()
{
    read(definition());
    QCOMPARE(hindrances(*designer_), QString());
    QCOMPARE(table().DataRows(), 4);
    QCOMPARE(saved().toUtf8(), testData("form.frm"));
    press("RB_tekst");
    QCOMPARE(text().toPlainText().toUtf8() + "\n", testData("form.frm"));

    text().setPlainText(text().toPlainText().replace(u"Nazwisko"_s, u"Nazwisko i imię"_s));
    QVERIFY(saved().contains(u"Nazwisko i imię"));
    press("RB_Tab");
    QCOMPARE(table().cellText(2, 1), u"Nazwisko i imię"_s);
    table().DeleteRow(1);
    press("RB_tekst");
    QVERIFY(!text().toPlainText().contains(u"Nazwisko"));
}

/// A double click fills what is still empty in the row.
void FormDesignerTest::fieldsAreMarkedOnThePage()
{
    addImage(path(u"strona1.bmp"_s));
    auto &area = *partOf<PageArea>(*designer_);
    QCOMPARE(area.pages().size(), 1u);
    table().SetCellText(1, 1, u"Naz");
    table().SetCellText(1, 5, u"7.50");
    Q_EMIT area.doubleClicked(1, QPointF(25.256, 40.5));
    QCOMPARE(table().cellText(4, 1).trimmed(), u"1"_s);
    QCOMPARE(table().cellText(5, 1).trimmed(), u"7.50"_s);
    QCOMPARE(table().cellText(6, 1).trimmed(), u"40.50"_s);
    QCOMPARE(table().cellText(9, 1), u"Courier New"_s);
    QVERIFY(saved().contains(u"   STRONA1.BMP"));
    // The row has no format yet.
    QVERIFY(designer_->findChild<_TKomLineGOX *>()->text().contains(u"Błędna definicja pola"));
}

void FormDesignerTest::fieldsOfEveryPageKeepTheirPlace()
{
    const QByteArray place = "0:25.50:40.00:1002:10:Arial";
    read(definition().replace("1:25.50:40.00:1002:10:Arial", place));
    QVERIFY2(saved().contains(QString::fromLatin1(place)), qPrintable(saved()));
}

/// The keyboard goes to what the marked field lacks, and its sample can be seen on the page.
void FormDesignerTest::isReadyForTheNextField()
{
    press("SBAddEmptyPage");
    give("CB_TestView");
    auto &area = *partOf<PageArea>(*designer_);
    Q_EMIT area.doubleClicked(1, QPointF(20, 40));
    type(u"Kw\nKwota\nZD 9\n"_s);
    QVERIFY(designer_->findChild<_TKomLineGOX *>()->text().contains(u"Błędna postać"));
    typeOver(u"9 ZD 2\n"_s);
    QCOMPARE(table().CurCol(), 4);
    QTest::qWait(300); // it is drawn anew soon, not at each key
    TestPrintUi ui;
    PrintTarget target;
    QVERIFY(printPages(ui, area.pages(), target));
    QCOMPARE(ui.pageLines()[0], QStringList{u"99 999,99"_s});
}

void FormDesignerTest::pagesFollowTheSize()
{
    press("SBAddEmptyPage");
    auto &width = *partOf<QLineEdit>(*designer_, u"w_mm"_s);
    width.clear();
    type(u"148,5"_s, &width);
    QTRY_COMPARE(partOf<PageArea>(*designer_)->pages().at(0).size, QSizeF(148.5, 297));
    QVERIFY(saved().contains(u"Szerokość: 148.5"));
}

void FormDesignerTest::pagesHaveNamesAsResources()
{
    addImage(path(u"strona1.bmp"_s));
    press("SBAddEmptyPage");
    press("CBResource");
    addImage(path(u"strona1.bmp"_s));
    auto &names = *partOf<_TTabela>(*designer_, u"pageImages"_s);
    names.setFocus();
    ::press(Qt::Key_Up);
    type(u"pierwsza"_s);
    QCOMPARE(savedPages(),
             (QStringList{u"   STRONA1.BMP  RES:PIERWSZA"_s, u"   PUSTA.STRONA RES:EMPTYPAGE"_s,
                          u"   STRONA1.BMP  RES:STRONA1"_s}));
    press("SBDelObraz");
    press("CBResource");
    QCOMPARE(savedPages(), (QStringList{u"   STRONA1.BMP"_s, u"   PUSTA.STRONA"_s}));
}

/// Also what is still being typed is saved.
void FormDesignerTest::blocksAndPointsAreSorted()
{
    press("SBAddEmptyPage");
    const auto typeInto = [this](const QString &name, const QStringList &numbers) {
        partOf<_TTabela>(*designer_, name)->setFocus();
        type(numbers.join(u'\n'));
    };
    typeInto(u"splitPoints"_s, {u"252"_s, u"48"_s});
    typeInto(u"blocks"_s, {u"69,5"_s, u"248"_s, u"0"_s, u"68.7"_s});
    const QString page = u"   PUSTA.STRONA   <0.00 68.70|69.50 248.00>   [48.00 252.00]"_s;
    QCOMPARE(savedPages(), QStringList{page});
    press("SBAddEmptyPage"); // each page has its own
    QCOMPARE(savedPages(), (QStringList{page, u"   PUSTA.STRONA"_s}));
    auto &blocks = *partOf<_TTabela>(*designer_, u"blocks"_s);
    QVERIFY(blocks.IsEmpty());
    press("SBPage_1");
    QCOMPARE(blocks.cellText(2, 1).trimmed(), u"68.70"_s);
}

void FormDesignerTest::linesOfBlocksStayOnTheScreen()
{
    const auto isBlank = [](const QImage &page) {
        QImage blank(page.size(), page.format());
        blank.fill(Qt::white);
        return page == blank;
    };
    read("OPIS_FORMULARZA: A\r\nSZEROKOSC: 210\r\nOBRAZ:\r\nPUSTA.STRONA <20 60> [40]\r\nPOLA:");
    press("CBShowBlok");
    press("CBShowPktPodzialu");
    QTRY_VERIFY(!isBlank(pageImage(partOf<PageArea>(*designer_)->pages().front(), 50)));
    services_->prompter.files = {path(u"a.bmp"_s)};
    give("SBtnSave2File");
    const QImage saved(path(u"a (Strona-1).bmp"_s));
    QVERIFY(!saved.isNull() && isBlank(saved));
}

void FormDesignerTest::imagesLieBesideTheDefinition()
{
    const QString scans = path(u"scans"_s);
    QVERIFY(QDir().mkpath(scans));
    QImage scan(100, 100, QImage::Format_RGB32);
    scan.fill(Qt::gray);
    for (const QString &name : {u"/new.png"_s, u"/strona1.bmp"_s})
        QVERIFY(scan.save(scans + name));
    const auto pages = [this] { return partOf<PageArea>(*designer_)->pages().size(); };

    addImage(scans + u"/new.png"_s); // and the question is closed
    QCOMPARE(pages(), 0u);
    services_->prompter.answers = {{.button = 1}};
    addImage(scans + u"/new.png"_s);
    QCOMPARE(pages(), 1u);
    QVERIFY(CheckFileExists(path(u"new.png"_s)));
    // Brackets begin something else in a definition.
    QVERIFY(scan.save(path(u"skan[1].png"_s)));
    services_->prompter.answers = {{.button = 1}};
    addImage(path(u"skan[1].png"_s));
    QCOMPARE(savedPages(), (QStringList{u"   NEW.PNG"_s, u"   SKAN_1_.PNG"_s}));

    // Another image of that name is there.
    const QByteArray before = readFile(path(u"strona1.bmp"_s)).bytes;
    addImage(scans + u"/strona1.bmp"_s);
    QCOMPARE(pages(), 2u);
    QCOMPARE(readFile(path(u"strona1.bmp"_s)).bytes, before);

    QVERIFY(QDir().mkpath(path(u"elsewhere"_s)));
    services_->prompter.answers = {{.button = 1}, {.button = 1}};
    services_->prompter.files = {path(u"elsewhere/saved.frm"_s)};
    give("SBSaveForm");
    QVERIFY(_TSetP_BitMap::Create(path(u"elsewhere"_s), u"saved.frm"_s).problems.empty());
    QVERIFY(designer_->windowTitle().endsWith(u"/opis w pliku:SAVED.FRM/"));
}

void FormDesignerTest::optionsAreTicked()
{
    table().SetCellText(1, 1, u"Naz");
    table().SetCellText(1, 15, u"np, wld");
    QTimer::singleShot(0, this, [] {
        const QWidget *panel = QApplication::activeModalWidget();
        QCOMPARE(partOf<QLabel>(*panel, u"result"_s)->text(), u"NP,WLD"_s);
        partOf<QCheckBox>(*panel, u"CB7"_s)->click();
        partOf<QCheckBox>(*panel, u"CB1"_s)->click();
        partOf<QPushButton>(*panel, u"SBOpcjeOK"_s)->click();
    });
    QVERIFY(table().GoToCell(15, 1));
    Q_EMIT table().doubleClicked(table().currentIndex());
    QCOMPARE(table().cellText(15, 1), u"WLD,N-"_s);
}

void FormDesignerTest::fontIsTriedOnTheForm()
{
    auto *label = partOf<QLabel>(*designer_, u"LTestFont"_s);
    QTest::mousePress(label, Qt::LeftButton);
    const auto sample = [this] { return designer_->findChild<QFrame *>(u"fontSample"_s); };
    QVERIFY(sample() && sample()->isVisible());
    const QPoint before = sample()->pos();
    QTest::mouseMove(label, label->rect().center() + QPoint(300, -100));
    QCOMPARE(sample()->pos() - before, QPoint(300, -100));
    QTest::mouseRelease(label, Qt::LeftButton);
    QVERIFY(!sample());

    const auto *insert = partOf<QAction>(*designer_, u"TMICopyOpisFont"_s);
    QVERIFY(!insert->isEnabled());
    table().SetCellText(1, 1, u"Naz");
    table().SetCellText(1, 9, u"Arial");
    QTRY_VERIFY(insert->isEnabled());
    press("insertFont");
    QCOMPARE(table().cellText(9, 1), u"Courier New"_s);
    QCOMPARE(table().cellText(11, 1), u"$00000000"_s);
}

void FormDesignerTest::errorsAreToldByLine()
{
    read(definition());
    press("RB_tekst");
    const QString right = text().toPlainText();
    for (const QString &field :
         {u"Kwota|bez formatu"_s, u"Kwota|%1|9 ZD 2"_s.arg(u""_s, 41, u'x')}) {
        const QString wrong = right + u"\n   "_s + field;
        text().setPlainText(wrong);
        press("RB_Tab");
        QVERIFY(services_->prompter.asked().last().contains(
            u"wiersz %1:"_s.arg(wrong.count(u'\n') + 1)));
        QCOMPARE(text().toPlainText(), wrong);
        QVERIFY(designer_->findChild<QRadioButton *>(u"RB_tekst"_s)->isChecked());
        services_->prompter.questions.clear();
    }

    // A damaged file is shown as it is.
    const QByteArray damaged = definition().replace("Pola:", "Pole");
    services_->prompter.answers = {{.button = 2}};
    read(damaged);
    QCOMPARE(text().toPlainText(), Windows1250::toText(damaged).remove(u'\r'));
}

void FormDesignerTest::unreadableImagesAreRefused()
{
    QCOMPARE(writeFile(path(u"wrong.bmp"_s), "BM and nothing else").code, 0);
    addImage(path(u"wrong.bmp"_s));
    QCOMPARE(partOf<QComboBox>(*designer_, u"CBFileList"_s)->count(), 0);
    QVERIFY(services_->prompter.asked().last().contains(u"Nie można wczytać obrazu"));
}

/// A4 at 600 dpi in colour.
void FormDesignerTest::largeScansAreTaken()
{
    QImage scan(4960, 7016, QImage::Format_RGB32);
    scan.fill(Qt::yellow);
    QVERIFY(scan.save(path(u"skan.jpg"_s)));
    addImage(path(u"skan.jpg"_s));
    QCOMPARE(services_->prompter.asked(), QStringList());
    QCOMPARE(partOf<PageArea>(*designer_)->pages().size(), 1u);
}

void FormDesignerTest::whatOthersHaveSavedIsNotReplacedUnasked()
{
    read(definition());
    const QByteArray theirs = definition().replace("Nazwisko", "Nazwa");
    QCOMPARE(writeFile(path(u"form.frm"_s), theirs).code, 0);
    const auto save = [this](const QList<Answer> &answers) {
        services_->prompter.files = {path(u"form.frm"_s)};
        services_->prompter.answers = answers;
        give("SBSaveForm");
        return readFile(path(u"form.frm"_s)).bytes.replace('\r', "");
    };
    QCOMPARE(save({{.button = 1}}),
             theirs); // the file is the right one, but the next box is closed
    QVERIFY(services_->prompter.asked().last().contains(u"Plik zapisano w międzyczasie"));
    QCOMPARE(save({{.button = 1}, {.button = 1}}), definition());
    QCOMPARE(save({{.button = 1}}), definition());
    QVERIFY(!services_->prompter.asked().last().contains(u"Plik zapisano w międzyczasie"));
}

void FormDesignerTest::changesAreNotLost()
{
    table().setFocus();
    type(u"Naz"_s); // and no Enter
    designer_->keepAtSessionEnd();
    const QString kept = takeUnsavedTexts(services_->settings).value(0);
    QVERIFY(_TSetP_BitMap::Create(services_->folder.path(), QFileInfo(kept).fileName())
                .lines.join(u'\n')
                .contains(u"   Naz|"));
    designer_->reject(); // and the question is closed
    QVERIFY(designer_->isVisible());
    QCOMPARE(services_->prompter.questions.size(), 1);
    services_->prompter.answers = {{.button = 2}};
    designer_->reject();
    QVERIFY(!designer_->isVisible());
}

ADD_TESTS(FormDesignerTest)
#include "form_designer_test.moc"
