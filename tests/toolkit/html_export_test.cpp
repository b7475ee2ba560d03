#include "harness/harness.h"
#include "harness/scripted_prompter.h"
#include "toolkit/html_export.h"

using namespace Qt::StringLiterals;

class HtmlExportTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void pagesHaveTheirEnding()
    {
        ScriptedPrompter prompter;
        prompter.files = {u"/tmp/tabela.htm"_s, u"/tmp/Alfa sp. z o.o"_s};
        QCOMPARE(AskFile(prompter, nullptr, {}, u"/tmp"_s, u"tabela"_s), u"/tmp/tabela.htm"_s);
        QCOMPARE(AskFile(prompter, nullptr, u"Zapis"_s, u"/tmp"_s, u"tabela"_s),
                 u"/tmp/Alfa sp. z o.o.HTM"_s);
        QCOMPARE(AskFile(prompter, nullptr, u"Zapis"_s, u"/tmp"_s, u"tabela"_s), QString());
        QCOMPARE(prompter.fileChoices.at(0).title, u"Zapis dokumentu w formacie HTML"_s);
        QCOMPARE(prompter.fileChoices.at(1).title, u"Zapis"_s);
    }
};

ADD_TESTS(HtmlExportTest)
#include "html_export_test.moc"
