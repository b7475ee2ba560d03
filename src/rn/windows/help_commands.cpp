// The menu "Pomoc" of the calculators of receivables: texts, and documents to try.
#include "attachments/issued_papers.h"
#include "calculator/calculator_form.h"
#include "help/windows/help_window.h"
#include "rates/program_tables.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

QString ReceivablesWindow::addHelpCommands()
{
    QString shown;
    for (const HelpCommand &help : kind_.help) {
        addHelp(help);
        shown += help.name + u' ';
    }
    shown += u"TMIHelp3 TBtnHelpZW -"_s;
    for (const RnExample &example : kind_.examples) {
        commands().add({.name = example.command.toString(), .text = example.caption.toString()},
                       [this, &example] { showExample(example); });
        shown += u' ' + example.command.toString();
    }
    return shown;
}

void ReceivablesWindow::showExample(const RnExample &example)
{
    if (!session().newDocument())
        return;
    _DokRN1 document;
    const RnDocument rows = example.document();
    const CalcCode code = CalcCode::of(rows.header.KWF);
    document.showsInstalments = code.schedule;
    document.shown() = rows;
    if (example.attach)
        example.attach(document, tables());
    findSources(document, tables()); // as when it is opened from a file
    showDocument(document, code);
    documentShown();
    if (!example.topic.isEmpty())
        ShowHelp(example.topic.toString(), services(), this);
    services().prompter.MessQuestAskOwned(
        this, example.told.toString().replace(u"%1"_s, DateToText(rows.header.DtBr)),
        example.toldCaption.toString(), u"OK"_s, 1, MessageIcon::Information);
    if (!example.message.isEmpty())
        KomLine().ShowInfo(example.message.toString());
}
