#include "harness/harness.h"
#include "harness/scripted_prompter.h"
#include "toolkit/document_state.h"

using namespace Qt::StringLiterals;
using Document = _stan_Zestawu_Danych;

namespace
{

/// Refuses with a given error and notes what it is asked.
class FakeLock : public _Lock_Top
{
public:
    FakeLock(QStringList &calls, int error)
        : calls_(calls)
        , error_(error)
    {
    }
    bool Reserve(const QString &text) override
    {
        calls_ += u'+' + text;
        LastError = error_;
        return error_ == 0;
    }
    void Release(const QString &text) override { calls_ += u'-' + text; }

private:
    QStringList &calls_;
    int error_;
};

} // namespace

class DocumentStateTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void followsTheDocument()
    {
        ScriptedPrompter prompter;
        Document document(prompter, u" YRT-CALC "_s);
        QVERIFY(document.CanAdd() && !document.CanUpdate());
        document.NewDok(u"Nowy"_s);
        QCOMPARE(document.state(), Document::New);
        document.SetRegistered();
        QVERIFY(!document.CanAdd() && document.CanUpdate() && document.CanDelete());
        QCOMPARE(document.state(), Document::Opened);

        document.OpenDok(QString(85, u'x'), true);
        QCOMPARE(document.key().size(), 80);
        QVERIFY(document.CanUpdate());
        document.OpenDok(u"Kowalski"_s, false);
        QCOMPARE(document.state(), Document::Viewed);
        QVERIFY(document.isReadOnly() && !document.CanUpdate());
        document.OpenDok({}, true);
        QCOMPARE(document.state(), Document::New);
    }

    void asksBeforeAChangedDocumentIsLeft()
    {
        ScriptedPrompter prompter;
        Document document(prompter, u" YRT-CALC "_s);
        document.modified = true;
        QVERIFY(document.ConfirmLeave(Document::EndWork));
        document.OpenDok(u"Kowalski"_s, true);
        QVERIFY(document.ConfirmLeave(Document::EndWork));
        QVERIFY(prompter.questions.isEmpty());

        document.modified = true;
        prompter.answers = {{1}, {2}, {0}};
        QVERIFY(document.ConfirmLeave(Document::FetchDocument));
        QVERIFY(!document.ConfirmLeave(Document::FetchDocument));
        QVERIFY(!document.ConfirmLeave(Document::FetchDocument));
        QCOMPARE(prompter.asked().constFirst(),
                 u" YRT-CALC : Edytowany DOKUMENT:  Kowalski  po aktualizacji nie został "
                 "zarejestrowany !\n\nCzy pobrać nowy dokument ? [&Tak|&Nie]"_s);
    }

    void reservesAndReleasesWhatItReserved()
    {
        ScriptedPrompter prompter;
        QStringList calls;
        {
            Document document(prompter, {});
            document.AttachLock(std::make_unique<FakeLock>(calls, 0));
            document.OpenDok(u"A"_s, true);
            document.OpenDok(u"B"_s, false);
            document.OpenDok(u"C"_s, true);
            QCOMPARE(document.GetLockInfo(), QString());
        }
        QCOMPARE(calls, (QStringList{u"+/A"_s, u"-/A"_s, u"+/C"_s, u"-/C"_s}));
    }

    void aRefusedReservationOpensForReading_data()
    {
        QTest::addColumn<int>("error");
        QTest::addColumn<QString>("info");
        QTest::newRow("another user")
            << 21 << u"wDokument: A jest blokowany przez innego użytkownika"_s;
        QTest::newRow("failure") << 5 << u"eBłąd rezerwowania dokumentu: A"_s;
    }
    void aRefusedReservationOpensForReading()
    {
        QFETCH(int, error);
        ScriptedPrompter prompter;
        QStringList calls;
        Document document(prompter, {});
        document.AttachLock(std::make_unique<FakeLock>(calls, error));
        document.OpenDok(u"A"_s, true);
        QCOMPARE(document.state(), Document::ReservationRefused);
        QVERIFY(document.isReadOnly());
        QTEST(document.GetLockInfo(), "info");
        document.Reset();
        QCOMPARE(calls, QStringList(u"+/A"_s));
    }
};

ADD_TESTS(DocumentStateTest)
#include "document_state_test.moc"
