#include "forms/windows/form_download.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "updates/test_server.h"

#include <QCheckBox>
#include <QPushButton>

using namespace Qt::StringLiterals;

class FormDownloadTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init();
    void tickedFormsGetFoldersOfTheirOwn();
    void aFailureIsAskedAbout_data();
    void aFailureIsAskedAbout();

private:
    QByteArray local(const QString &id) const
    {
        return readFile(services_->folder.filePath(u"F_%1.BTR/vat7.frm"_s.arg(id))).bytes;
    }
    /// All that are offered.
    void fetch()
    {
        TGetForm_From_FTP window(FormServer(services_->settings, server_->address()),
                                 services_->folder.path(), services_->services, nullptr);
        QVERIFY(window.Open());
        const auto *button = partOf<QPushButton>(window, u"BtnOK"_s);
        QVERIFY(!button->isEnabled());
        for (QCheckBox *box : window.findChildren<QCheckBox *>())
            box->click();
        partOf<QPushButton>(window, u"BtnOK"_s)->click();
    }

    std::unique_ptr<TestServices> services_;
    std::unique_ptr<TestServer> server_;
};

void FormDownloadTest::init()
{
    services_ = std::make_unique<TestServices>();
    server_ = std::make_unique<TestServer>();
    server_->publishText(u"/formularze.lf"_s, "A|a|Pierwszy\r\nB|b|Drugi\r\n");
    server_->publishFolder(u"/A"_s, {{u"vat7.frm"_s, "OPIS_FORMULARZA: A\r\n"}});
    server_->publishFolder(u"/B"_s, {{u"vat7.frm"_s, "OPIS_FORMULARZA: B\r\n"}});
}

/// What the user has made of a definition is set aside.
void FormDownloadTest::tickedFormsGetFoldersOfTheirOwn()
{
    fetch();
    QCOMPARE(local(u"a"_s), "OPIS_FORMULARZA: A\r\n");
    QCOMPARE(local(u"b"_s), "OPIS_FORMULARZA: B\r\n");

    const QDir folder(services_->folder.filePath(u"F_a.BTR"_s));
    QCOMPARE(writeFile(folder.filePath(u"vat7.frm"_s), "my own").code, 0);
    fetch();
    QCOMPARE(local(u"a"_s), "OPIS_FORMULARZA: A\r\n");
    const QStringList kept = folder.entryList({u"vat7_*.frm"_s});
    QCOMPARE(kept.size(), 1);
    QCOMPARE(readFile(folder.filePath(kept[0])).bytes, "my own");
}

void FormDownloadTest::aFailureIsAskedAbout_data()
{
    QTest::addColumn<QString>("missing");
    QTest::addColumn<int>("answer");
    QTest::addColumn<QString>("asked");
    QTest::addColumn<bool>("otherIsSaved");
    const QString goOn =
        u"Czy kontynuować pobieranie definicji kolejnych formularzy ? [N i e|T a k]"_s;
    QTest::newRow("go on") << u"A"_s << 2 << goOn << true;
    QTest::newRow("stop") << u"A"_s << 1 << goOn << false;
    QTest::newRow("the last one")
        << u"B"_s << 1 << u"Pobieranie definicji formularza zostało przerwane ! [D a l e j]"_s
        << false;
}

void FormDownloadTest::aFailureIsAskedAbout()
{
    QFETCH(QString, missing);
    QFETCH(int, answer);
    server_->files.remove(u"/%1/vat7.frm"_s.arg(missing));
    services_->prompter.answers = {{.button = answer}};
    fetch();
    QFETCH(QString, asked);
    QVERIFY2(services_->prompter.asked().last().endsWith(asked),
             qUtf8Printable(services_->prompter.asked().last()));
    QTEST(!local(missing == u"A" ? u"b"_s : u"a"_s).isEmpty(), "otherIsSaved");
    QVERIFY(!QDir(services_->folder.filePath(u"F_%1.BTR"_s.arg(missing.toLower()))).exists());
}

ADD_TESTS(FormDownloadTest)
#include "form_download_test.moc"
