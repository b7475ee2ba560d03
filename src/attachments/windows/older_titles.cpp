// The commands of titles of the older form TYT-2, of which a document has one set.
#include "attachments/title_data_issue.h"
#include "attachments/windows/attachment_commands.h"
#include "attachments/windows/attachment_gate.h"
#include "attachments/windows/title_steps.h"
#include "printouts/windows/title_summary.h"
#include "rn/calc_code.h"
#include "rn/windows/receivables_window.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"
#include "tyt/windows/older_title_window.h"

using namespace Qt::StringLiterals;

namespace
{
void edit(ReceivablesWindow &window, bool isNew = false)
{
    _TYT &title = window.attachments().title;
    const bool wasModified = std::exchange(title.modified, false);
    const bool wasChanged = window.changes().areThere();
    const RnHeader header = window.document().shown().header;
    title.benefit = benefitCode(CalcCode::of(header.KWF).benefitKind);
    const auto remarks = [&] { return remarksOn(title, window); };
    EditTYT2(title, header.NazDok,
             {.changed = [&] { window.changes().note(); },
              .told = isNew ? remarks() : QStringList(),
              .remarks = remarks},
             window.tables(), window.services(), &window);
    titleEdited(window, title.modified || wasChanged);
    title.modified |= wasModified;
    window.refresh();
}

void issue(ReceivablesWindow &window)
{
    if (!CanMakeAttachment(window))
        return;
    if (titleDataOf(titleBasis(window)).rows.empty()) {
        window.KomLine().ShowWarning(u"Brak należności, które można objąć tytułem"_s);
        return;
    }
    enterCosts(window);
    const TitleBasis current = titleBasis(window);
    _TYT title = titleDataOf(current);
    keepSource(window.attachments().sources, title, current.settled());
    window.attachments().title = std::move(title);
    window.changes().note();
    edit(window, true);
}

void open(ReceivablesWindow &window)
{
    edit(window);
}

void showData(ReceivablesWindow &window)
{
    if (CanMakeAttachment(window))
        ShowSummary(titleDataOf(titleBasis(window)), window.services(), &window);
}

void remove(ReceivablesWindow &window)
{
    _TYT &title = window.attachments().title;
    if (!window.services().prompter.mayLose(
            title.GetTitle(), u"Czy usunąć tytuły wykonawcze związane z dokumentem ?"_s,
            u"Dokument: "_s + window.session().name()))
        return;
    title.Clear();
    window.attachmentsChanged();
    window.KomLine().ShowInfo(u"Tytuły zostały usunięte"_s);
}
} // namespace

void addOlderTitles(ReceivablesWindow &window, QMenu &attachments)
{
    addCommand(window, {u"AcMkTYT"_s, u"Utwórz tytuły wykonawcze"_s}, issue);
    addCommand(window, {u"AcTYT"_s, u"Dane dla tytułów wykonawczych"_s}, showData);
    addCommand(window, {u"AcAktTYT"_s, u"Edycja/Drukowanie tytułów wykonawczych"_s}, open);
    addCommand(window, {u"AcDelTyt"_s, u"Usuń tytuł wykonawczy"_s}, remove);
    window.addHelp({u"TMITYTHelp"_s, u"Pomoc"_s, u"HelpTYT2"_s});
    window.commands().addSubMenu(attachments, u"TMITyt"_s, u"TYT-2"_s,
                                 u"AcMkTYT AcTYT AcAktTYT - AcDelTyt - TMIAktWierz TMITYTHelp");
}
