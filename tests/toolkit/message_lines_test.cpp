#include "harness/harness.h"
#include "harness/scripted_prompter.h"
#include "toolkit/message_lines.h"

using namespace Qt::StringLiterals;

class MessageLinesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void framesText()
    {
        _TMessSL lines(20);
        lines.AddText(u"Raport"_s);
        lines.AddRule();
        lines.AddBoxText(u"kwota"_s, 3);
        lines.AddBoxText(u"dłuższa niż cała ramka"_s, 3);
        lines.ClearBoxLine();
        lines.PutText(u"poza"_s, 21);
        lines.AddBoxRule();
        lines.AddEmptyLine();
        const QStringList expected{
            u"  Raport"_s,
            u"  --------------------"_s,
            u"  | kwota            |"_s,
            u"  | dłuższa niż cała r"_s,
            u"  |------------------|"_s,
            u" "_s,
        };
        QCOMPARE(lines, expected);
    }

    void theFirstLineIsTheCaption()
    {
        _TMessSL lines(0);
        lines.AddBoxText(u"opis"_s, 3);
        QCOMPARE(lines.constFirst().size(), 62);
        ScriptedPrompter prompter;
        _TMessSL().ShowInWindow(prompter, nullptr);
        QVERIFY(prompter.questions.isEmpty());
        lines.AddText(u"a"_s);
        lines.AddText(u"b"_s);
        lines.ShowInWindow(prompter, nullptr);
        QCOMPARE(prompter.questions.at(0).caption, lines.constFirst());
        QCOMPARE(prompter.questions.at(0).text, u"  a\n  b"_s);
    }
};

ADD_TESTS(MessageLinesTest)
#include "message_lines_test.moc"
