#include "harness/harness.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "rn/rn_document_file.h"
#include "rn/windows/rn_documents.h"
#include "sample_document.h"
#include "toolkit/status_line.h"

#include <QApplication>
#include <QPlainTextEdit>
#include <QTimer>

using namespace Qt::StringLiterals;

/// A session with a window that only holds its document.
class RnDocumentsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        program_ = std::make_unique<TestServices>();
        const RnDocumentView view{
            .document = [this] { return shown_; },
            .show = [this](const _DokRN1 &document) { shown_ = document; },
            .isReadable = [] { return true; },
            .isChanged = [] { return false; },
            .forgetChanges = [] {},
        };
        session_ = std::make_unique<DocumentSession>(
            receivablesDocuments(), documentRoutines(view, program_->services, nullptr),
            program_->services, statusLine_, nullptr);
        shown_ = sampleDocument();
    }
    void cleanup()
    {
        session_.reset();
        program_.reset();
    }

    void aNewDocumentKeepsTheCalculationCode()
    {
        shown_.showsInstalments = true;
        QVERIFY(session_->newDocument());
        QCOMPARE(shown_.shown().header, (RnHeader{u"US1K03"_s, {}, 0, 0, 0}));
        QVERIFY(!shown_.debtor.HasData() && shown_.main.receivables.empty());

        shown_.main.receivables.resize(1); // the row in which the user will type
        QVERIFY(!session_->saveAs());
        QVERIFY(program_->prompter.fileChoices.isEmpty());
        shown_.debtor = sampleDocument().debtor;
        program_->prompter.files = {file(u"debtor.vyc"_s)};
        QVERIFY(session_->saveAs());
    }

    void aDamagedFileIsRefusedWithItsLine()
    {
        const QByteArray text = testData("document.vyc");
        QVERIFY(!writeFile(file(u"cut.vyc"_s), text.first(text.size() / 3)));
        QVERIFY(!session_->open(file(u"cut.vyc"_s)));
        QVERIFY2(statusLine_.text().contains(u"Uszkodzony wiersz: "),
                 qPrintable(statusLine_.text()));
        QCOMPARE(writeDocument(shown_), writeDocument(sampleDocument()));
    }

    void aFileOfCivilLawHasNoSchedule()
    {
        shown_.main.header.KWF = u"US1K20"_s;
        program_->prompter.files = {file(u"civil.vyc"_s)};
        QVERIFY(session_->saveAs());
        QVERIFY(!LoadFromFile(file(u"civil.vyc"_s)).document->schedule.HasRows());

        program_->prompter.files = {file(u"copy.vyc"_s)};
        QTimer::singleShot(0, this, [] { QApplication::activeModalWidget()->close(); });
        QVERIFY(session_->saveWithoutPersonalData());
        QVERIFY(!LoadFromFile(file(u"copy.vyc"_s)).document->schedule.HasRows());
        QVERIFY(shown_.schedule.HasRows());
    }

    void aCopyWithoutPersonalDataIsShown()
    {
        program_->prompter.files = {file(u"copy.vyc"_s)};
        QString viewed;
        QTimer::singleShot(0, this, [&] {
            QWidget *viewer = QApplication::activeModalWidget();
            viewed = viewer->findChild<QPlainTextEdit *>()->toPlainText();
            viewer->close();
        });
        QVERIFY(session_->saveWithoutPersonalData());

        const QByteArray saved = readFile(file(u"copy.vyc"_s)).bytes;
        QCOMPARE(saved, testData("without_personal_data.vyc"));
        QVERIFY(viewed.startsWith(u"{OPIS_TABELI}"));
        QVERIFY(program_->prompter.asked().value(0).contains(u"Tytuły wykonawcze"));
        QVERIFY(shown_.debtor.HasData() && !shown_.keptLines.empty());
    }

private:
    QString file(const QString &name) const { return program_->folder.filePath(name); }

    std::unique_ptr<TestServices> program_;
    _DokRN1 shown_;
    _TKomLineGOX statusLine_;
    std::unique_ptr<DocumentSession> session_;
};

ADD_TESTS(RnDocumentsTest)
#include "rn_documents_test.moc"
