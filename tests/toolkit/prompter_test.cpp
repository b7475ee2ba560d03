#include "harness/harness.h"
#include "harness/scripted_prompter.h"
#include "platform/files.h"

using namespace Qt::StringLiterals;

class PrompterTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void tellsWhatWentWrongWithAFile()
    {
        ScriptedPrompter prompter;
        QVERIFY(prompter.ReportIOError({}));
        QVERIFY(!prompter.ReportIOError({2, u"a.tbs"_s}));
        QCOMPARE(prompter.asked(),
                 QStringList(u"  ! Błąd Wejścia/Wyjścia : Nie znaleziono pliku: a.tbs [OK]"_s));
    }

    void onlyTakMeansYes()
    {
        ScriptedPrompter prompter;
        prompter.answers = {{1}, {2}, {0}};
        QVERIFY(prompter.MsgBoxYesNo(u"Czy usunąć ?"_s, u"Na pewno ?"_s, u"Tabela"_s));
        QVERIFY(!prompter.MsgBoxYesNo(u"Czy usunąć ?"_s, {}, u"Tabela"_s));
        QVERIFY(!prompter.MsgBoxYesNo(u"Czy usunąć ?"_s, {}, u"Tabela"_s));
        QCOMPARE(prompter.questions.at(0).text, u"Czy usunąć ?\nNa pewno ?"_s);
    }
};

ADD_TESTS(PrompterTest)
#include "prompter_test.moc"
