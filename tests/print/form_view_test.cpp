#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "print/paper_font.h"
#include "print/printed_pages.h"
#include "print/windows/form_view.h"

#include <QAction>
#include <QLabel>
#include <QPainter>
#include <QSignalSpy>
#include <QToolButton>

using namespace Qt::StringLiterals;

class FormViewTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init();
    void zoomsByFive();
    void wholePagesFit();
    void leadsToPages();
    void zoomKeepsThePlace();
    void savesEachPage();
    void printingCanBeForbidden();

private:
    static DrawnPages pages(int count)
    {
        DrawnPages made{size_t(count)};
        for (DrawnPage &page : made) {
            QPainter painter(&page.drawing);
            painter.setFont(PaperFont(u"Arial"_s, 20).font());
            painter.drawText(QPointF(1000, 1000), u"Strona %1"_s.arg(&page - made.data() + 1));
        }
        return made;
    }
    void give(const char *command, int times = 1)
    {
        for (int i = 0; i < times; ++i)
            partOf<QAction>(*view_, QLatin1String(command))->trigger();
    }
    PageArea &area() { return *partOf<PageArea>(*view_); }

    std::unique_ptr<TestServices> services_;
    std::unique_ptr<TViewFormBMP> view_;
};

void FormViewTest::init()
{
    view_.reset();
    services_ = std::make_unique<TestServices>();
    view_ = std::make_unique<TViewFormBMP>(u"Tytuł 1/2024"_s, services_->services, nullptr);
    view_->ShowImages(pages(3));
    view_->showNormal();
    view_->resize(1200, 800);
}

void FormViewTest::zoomsByFive()
{
    give("SBRozm100");
    give("SBMinus5", 10);
    QCOMPARE(area().zoom(), 50);
    QCOMPARE(partOf<QLabel>(*view_, u"LProcent"_s)->text(), u"50 %"_s);
    give("SBMinus5", 20);
    QCOMPARE(area().zoom(), 5);
    give("SBPlus5");
    QCOMPARE(area().zoom(), 10);
}

void FormViewTest::wholePagesFit()
{
    give("SBFitPage");
    const double pixels = area().logicalDpiX() / 25.4 * area().zoom() / 100;
    QVERIFY(297 * pixels <= area().viewport()->height());
    QVERIFY(297 * pixels > area().viewport()->height() * 0.85);
    give("SBFitWidth");
    QVERIFY(area().zoom() > 100);
}

void FormViewTest::leadsToPages()
{
    give("SBFitWidth");
    QSignalSpy pointed(&area(), &PageArea::pointed);
    partOf<QToolButton>(*view_, u"SBPage_3"_s)->click();
    QTest::mouseMove(area().viewport(), QPoint(200, 100));
    QTRY_VERIFY(!pointed.isEmpty());
    QCOMPARE(pointed.last().first().toInt(), 3);
    QVERIFY(view_->findChild<QToolButton *>(u"SBPage_4"_s)->isHidden());
}

/// What is read stays in sight.
void FormViewTest::zoomKeepsThePlace()
{
    QSignalSpy pointed(&area(), &PageArea::pointed);
    const auto pageAtTop = [&] {
        const QPoint middle(area().viewport()->width() / 2, 40);
        QTest::mouseMove(area().viewport(), middle + QPoint(0, 1));
        QTest::mouseMove(area().viewport(), middle);
        return pointed.isEmpty() ? 0 : pointed.last()[0].toInt();
    };
    give("SBRozm100");
    partOf<QToolButton>(*view_, u"SBPage_3"_s)->click();
    for (const char *zoom : {"SBPlus5", "SBMinus5"}) {
        give(zoom, 6);
        QCOMPARE(pageAtTop(), 3);
    }
}

void FormViewTest::savesEachPage()
{
    const QString folder = services_->folder.path();
    services_->prompter.files = {folder + u"/tytul.bmp"_s, folder + u"/tytul.pdf"_s};
    give("SBtnSave2File");
    for (int page = 1; page <= 3; ++page) {
        const QImage image(u"%1/tytul_%2.bmp"_s.arg(folder).arg(page));
        QCOMPARE(image.size(), QSize(1654, 2339));
    }
    give("SBtnPdf");
    const QList<PrintedPage> printed = printedPages(folder + u"/tytul.pdf"_s);
    QCOMPARE(printed.size(), 3);
    QCOMPARE(printed[2].lines(), QStringList{u"Strona 3"_s});
    QCOMPARE(partOf<QLabel>(*view_, u"position"_s)->text(),
             u"Zapisano plik: "_s + QDir::toNativeSeparators(folder + u"/tytul.pdf"_s));
}

void FormViewTest::printingCanBeForbidden()
{
    view_->forbidPrinting(u"jeszcze nie"_s);
    for (const char *command : {"SBPrintForm", "SBtnPdf", "SBtnSave2File"})
        QVERIFY(!view_->findChild<QAction *>(QLatin1String(command))->isEnabled());
}

ADD_TESTS(FormViewTest)
#include "form_view_test.moc"
