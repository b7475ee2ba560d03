#include "core/windows1250.h"
#include "forms/windows/form_designer.h"
#include "harness/harness.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "toolkit/record_grid.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QComboBox>
#include <QDoubleSpinBox>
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
    void pagesFollowTheSize();
    void errorsAreToldByLine();
    void unreadableImagesAreRefused();
    void changesAreNotLost();

private:
    void give(const char *command)
    {
        designer_->findChild<QAction *>(QLatin1String(command))->trigger();
    }
    void press(const char *button)
    {
        designer_->findChild<QAbstractButton *>(QLatin1String(button))->click();
    }
    QPlainTextEdit &text() { return *designer_->findChild<QPlainTextEdit *>(u"MemoDefP"_s); }
    _TTabela &table() { return *designer_->findChild<_TTabela *>(u"TabelaOpisPol"_s); }
    QString path(const QString &name) const { return services_->folder.filePath(name); }
    QString saved()
    {
        services_->prompter.files = {path(u"saved.frm"_s)};
        give("SBSaveForm");
        return Windows1250::toText(readFile(path(u"saved.frm"_s)).bytes).remove(u'\r');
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
}

void FormDesignerTest::isTheSameAsTableAndAsText()
{
    read(definition());
    QCOMPARE(table().DataRows(), 3);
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
    services_->prompter.files = {path(u"strona1.bmp"_s)};
    press("SBAddObraz");
    auto &area = *designer_->findChild<PageArea *>();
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

void FormDesignerTest::pagesFollowTheSize()
{
    press("SBAddEmptyPage");
    designer_->findChild<QDoubleSpinBox *>(u"w_mm"_s)->setValue(148.5);
    QCOMPARE(designer_->findChild<PageArea *>()->pages().at(0).size, QSizeF(148.5, 297));
    QVERIFY(saved().contains(u"Szerokość: 148.5"));
}

void FormDesignerTest::errorsAreToldByLine()
{
    read(definition());
    press("RB_tekst");
    const QString wrong = text().toPlainText() + u"\n   Kwota|bez formatu"_s;
    text().setPlainText(wrong);
    press("RB_Tab");
    QVERIFY(
        services_->prompter.asked().last().contains(u"wiersz %1:"_s.arg(wrong.count(u'\n') + 1)));
    QCOMPARE(text().toPlainText(), wrong);
    QVERIFY(designer_->findChild<QRadioButton *>(u"RB_tekst"_s)->isChecked());
}

void FormDesignerTest::unreadableImagesAreRefused()
{
    QCOMPARE(writeFile(path(u"wrong.bmp"_s), "BM and nothing else").code, 0);
    services_->prompter.files = {path(u"wrong.bmp"_s)};
    press("SBAddObraz");
    QCOMPARE(designer_->findChild<QComboBox *>(u"CBFileList"_s)->count(), 0);
    QVERIFY(services_->prompter.asked().last().contains(u"Nie można wczytać obrazu"));
}

void FormDesignerTest::changesAreNotLost()
{
    press("SBAddEmptyPage");
    designer_->reject(); // and the question is closed
    QVERIFY(designer_->isVisible());
    services_->prompter.answers = {{.button = 2}};
    designer_->reject();
    QVERIFY(!designer_->isVisible());
}

ADD_TESTS(FormDesignerTest)
#include "form_designer_test.moc"
