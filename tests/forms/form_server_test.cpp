#include "forms/form_server.h"
#include "harness/harness.h"
#include "platform/files.h"
#include "platform/settings.h"
#include "updates/test_server.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class FormServerTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void onlyPlainNamesAreOffered();
    void formsComeWhole();
    void nothingIsTakenThatIsNotSigned();
    void aServerCannotGoBack();

private:
    static void fill(TestServer &server)
    {
        server.publishText(u"/formularze.lf"_s, "VAT7|VAT-7(22)|Deklaracja VAT-7\r\n");
        server.publishFolder(u"/VAT7"_s, {{u"vat7.frm"_s, "OPIS_FORMULARZA: VAT-7\r\n"}});
    }
};

void FormServerTest::onlyPlainNamesAreOffered()
{
    const auto forms = readOfferedForms("A1|a|Pierwszy\r\n\r\nB2|Drugi\r\nC3|../x|Trzeci\r\n"
                                        "../D|d|Czwarty\r\nE5|a|to samo miejsce\r\n|||\r\nF6\r\n"
                                        "G7|g|z kreska | w opisie\r\n");
    QCOMPARE(forms, (std::vector<OfferedForm>{{u"A1"_s, u"a"_s, u"Pierwszy"_s},
                                              {u"B2"_s, u"B2"_s, u"Drugi"_s},
                                              {u"G7"_s, u"g"_s, u"z kreska | w opisie"_s}}));
}

void FormServerTest::formsComeWhole()
{
    TestServer server;
    fill(server);
    const QTemporaryDir folder;
    TRegistryVELT settings(folder.filePath(u"settings.ini"_s));
    const FormServer forms(settings, server.address());
    FormServer::Offer offer = forms.offered(folder.path());
    QCOMPARE(offer.forms.size(), 1u);
    QVERIFY(!offer.forms[0].isHere);
    const FetchedFiles fetched = forms.fetch(offer.forms[0]);
    QVERIFY2(fetched.transfer, qUtf8Printable(fetched.transfer.message));
    QCOMPARE(fetched.files.size(), 1u);
    QCOMPARE(fetched.files[0].bytes, server.files[u"/VAT7/vat7.frm"_s]);

    const QString here = folderOfForm(offer.forms[0], folder.path());
    QVERIFY(QDir().mkpath(here));
    QCOMPARE(writeFile(here + u"/vat7.frm"_s, fetched.files[0].bytes).code, 0);
    QVERIFY(forms.offered(folder.path()).forms[0].isHere);
}

void FormServerTest::nothingIsTakenThatIsNotSigned()
{
    TestServer server;
    fill(server);
    const QTemporaryDir folder;
    TRegistryVELT settings(folder.filePath(u"settings.ini"_s));
    const FormServer forms(settings, server.address());
    const OfferedForm form = forms.offered(folder.path()).forms.at(0);
    server.files[u"/VAT7/vat7.frm"_s].replace("VAT", "vat");
    const FetchedFiles fetched = forms.fetch(form);
    QVERIFY(!fetched.transfer && fetched.files.empty());
    server.files[u"/formularze.lf"_s] += "X|x|Obcy\r\n";
    QVERIFY(forms.offered(folder.path()).forms.empty());
}

/// Old lists are signed as well as new ones.
void FormServerTest::aServerCannotGoBack()
{
    TestServer server;
    const QTemporaryDir folder;
    TRegistryVELT settings(folder.filePath(u"settings.ini"_s));
    const FormServer forms(settings, server.address());
    const auto isTaken = [&](const QByteArray &firstLine) {
        server.publishText(u"/formularze.lf"_s, firstLine + "VAT7|VAT-7(22)|Deklaracja\r\n");
        return forms.offered(folder.path()).forms.size() == 1;
    };
    QVERIFY(isTaken({}));
    QVERIFY(isTaken("2025.05.08\r\n"));
    QVERIFY(isTaken("2026.01.12\r\n"));
    QVERIFY(isTaken("2026.01.12\r\n"));
    QVERIFY(!isTaken("2025.05.08\r\n"));
    QVERIFY(!isTaken({}));

    const OfferedForm form{u"VAT7"_s, u"VAT-7(22)"_s, {}};
    server.publishFolder(u"/VAT7"_s, {{u"vat7.frm"_s, "nowy"}}, "2026.01.12");
    QVERIFY(forms.fetch(form).transfer);
    server.publishFolder(u"/VAT7"_s, {{u"vat7.frm"_s, "stary"}}, "2019.01.12");
    const FetchedFiles old = forms.fetch(form);
    QVERIFY(old.files.empty());
    QVERIFY2(old.transfer.message.startsWith(u"Serwer podał starszy wykaz plików"),
             qPrintable(old.transfer.message));
}

ADD_TESTS(FormServerTest)
#include "form_server_test.moc"
