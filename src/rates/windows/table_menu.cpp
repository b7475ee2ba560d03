#include "rates/windows/table_menu.h"

#include "core/polish_letters.h"
#include "rates/windows/table_editor.h"
#include "toolkit/availability.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"

using namespace Qt::StringLiterals;

namespace
{

/// The user makes this table alone, so going back means that it is empty.
bool isLegalBasisCodes(const _opis_TBS &table)
{
    return EqualNoCase(table.shortName(), legalBasisCodesName);
}

/// A copy that came with the system is no change of the user's.
bool isUsers(const _opis_TBS &table)
{
    return table.copyInForce() == table.fileName();
}

QString caption(const _opis_TBS &table)
{
    return (u" Tabela: "_s + table.title).left(89);
}

} // namespace

TableMenu::TableMenu(TPLOAG &tables, const WindowServices &services, QWidget *window)
    : QMenu(u"Tabele stóp procentowych i parametrów"_s, window)
    , Info1(new QAction(Look::icon(u"help"_s), u"Jak aktualizować  tabelę ?"_s, this))
    , tables_(tables)
    , services_(services)
    , window_(window)
{
    setObjectName(u"TmiAktTBS"_s);
    for (int slot = 1; slot <= tables.tables.Count(); ++slot) {
        _opis_TBS &table = tables.tables.slot(slot);
        addAction(Look::icon(u"edit"_s), caption(table), this,
                  [this, &table] { TMIAktTBSClick(table); });
    }
    addAction(Info1);
    addSeparator();
    TMIRestoreDef_ = addMenu(Look::icon(u"restore"_s), u"Przywróć systemową tabelę"_s);
    TMIRestoreDef_->setObjectName(u"TMIRestoreDef"_s);
    connect(this, &QMenu::aboutToShow, this, &TableMenu::BuildRestoreMenu);
}

/// Offers the tables that a copy has taken the place of.
void TableMenu::BuildRestoreMenu()
{
    TMIRestoreDef_->clear();
    QList<_opis_TBS *> replaced;
    for (int slot = 1; slot <= tables_.tables.Count(); ++slot) {
        _opis_TBS &table = tables_.tables.slot(slot);
        if (table.copyInForce().isEmpty() || (isLegalBasisCodes(table) && !isUsers(table)))
            continue;
        replaced += &table;
        if (isLegalBasisCodes(table))
            TMIRestoreDef_->addAction(u"Usuń tabelę kodów podstaw prawnych dla elektroniczego "
                                      "tytułu wykonawczego utworzoną przez użytkownika"_s,
                                      this, [this, &table] { TMIDeleteTabKPPClick(table); });
        else
            TMIRestoreDef_->addAction(Look::icon(u"restore"_s), caption(table), this,
                                      [this, &table] { TMIRestoreDefClick(table); });
    }
    allow(*TMIRestoreDef_->menuAction(), !replaced.isEmpty(), u"używane są tabele programu"_s);
    if (replaced.size() < 2)
        return;
    TMIRestoreDef_->addSeparator();
    TMIRestoreDef_->addAction(u"Przywróć wszystkie tabele systemowe"_s, this,
                              [this, replaced] { TMIRestoreAllDefClick(replaced); });
}

void TableMenu::TMIAktTBSClick(_opis_TBS &table)
{
    if (!EditTable(tables_, table, services_, window_))
        return;
    // Behind rates that the user has mended there are only the program's own.
    if (EqualNoCase(table.shortName(), u"ODSETKIU1"))
        table.DeleteSystemCopy();
}

/// Takes the copy away and loads what stands behind it.
bool TableMenu::setAside(_opis_TBS &table)
{
    if (!services_.prompter.ReportIOError(table.SetAside()))
        return false;
    const QStringList told = tables_.Load(table);
    if (!told.isEmpty())
        services_.prompter.MsgBoxWarning(told.join(u'\n'), {}, table.title);
    return true;
}

void TableMenu::TMIRestoreDefClick(_opis_TBS &table)
{
    const bool isWanted =
        ask(u"Czy przywrócić systemową tabelę: \"%1\"\r\n\r\n"
            "Uwaga !!! Po przywróceniu tabeli systemowej utracone zostaną ewentualne zmiany\r\n"
            "wprowadzone przez użytkownika do tabeli."_s.arg(table.title),
            u"-=- Przywracanie systemowej tabeli: \"%1\" -=-"_s.arg(table.title));
    if (!isWanted || !setAside(table))
        return;
    tellDone(u"Przywrócono systemową tabelę: \"%1\""_s.arg(table.title));
}

void TableMenu::TMIDeleteTabKPPClick(_opis_TBS &table)
{
    const bool isWanted =
        ask(u"Czy usunąć dane wprowadzone przez użytkownika do tabeli: \r\n\r\n\"%1\""_s.arg(
                table.title),
            u"-=-   Usuwanie tabeli kodów podstaw prawnych dla eTW   -=-"_s);
    if (isWanted && setAside(table))
        tellDone(u"Usunięto dane z tabeli: \"%1\""_s.arg(table.title));
}

void TableMenu::TMIRestoreAllDefClick(const QList<_opis_TBS *> &replaced)
{
    const bool isWanted =
        ask(u"Czy przywrócić wszystkie systemowe tabele (danych/parametrów) ?\r\n\r\n"
            "Uwaga !!! Po przywróceniu tabel systemowych utracone zostaną ewentualne zmiany\r\n"
            "wprowadzone przez użytkownika do tabel.\r\n\r\n"
            "Tabela: \"Kody podstaw prawnych dla elektronicznego tytułu wykonawczego\" podczas\r\n"
            "wykonywania tego polecenia nie jest usuwana !!!"_s,
            u"-=- Przywracanie systemowych tabel   -=-"_s);
    if (!isWanted)
        return;
    bool isComplete = true;
    for (_opis_TBS *table : replaced) {
        if (!isLegalBasisCodes(*table))
            isComplete = isUsers(*table) && setAside(*table) && isComplete;
    }
    if (!isComplete)
        services_.prompter.MessQuestAskOwned(
            window_, u"UWAGA !!! Nie przywrócono wszystkich tabel systemowych."_s,
            u"-=- Przywracanie systemowych tabel danych/parametrów  -=-"_s, u"D a l e j"_s, 1,
            MessageIcon::Warning, true);
}

bool TableMenu::ask(const QString &text, const QString &title) const
{
    return services_.prompter.MessQuestAskOwned(window_, text, title, u"T a k|N i e"_s, 2,
                                                MessageIcon::Question, true) == 1;
}

void TableMenu::tellDone(const QString &text) const
{
    services_.prompter.MessQuestAskOwned(window_, text, u"-=-     I n f o r m a c j a     -=-"_s,
                                         u"Dalej"_s, 1, MessageIcon::Information);
}
