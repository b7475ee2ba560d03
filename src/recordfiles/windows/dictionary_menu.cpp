/*
 * Builds a submenu for each dictionary and opens its windows, which stay modal until they are
 * closed.
 */
#include "recordfiles/windows/dictionary_menu.h"

#include "recordfiles/windows/entries_window.h"
#include "recordfiles/windows/entry_window.h"

using namespace Qt::StringLiterals;

DictionaryMenu::DictionaryMenu(TSLVELT &dictionaries, QWidget *window)
    : QMenu(u"Słowniki"_s, window)
    , dictionaries_(dictionaries)
    , window_(window)
{
    refresh();
}

void DictionaryMenu::refresh()
{
    clear();
    for (const auto &[name, title] : dictionaries_.files().names()) {
        // Qt takes a single "&" as the mark of a shortcut letter, so "A&B" must be given as
        // "A&&B".
        QMenu *menu = addMenu(QString(title).replace(u'&', u"&&"_s));
        menu->setObjectName(name);
        menu->addAction(u"Pozycja"_s, this,
                        [this, name = name] { open<EntryWindow>(name, QString()); });
        // The name is copied, as the action outlives the loop.
        menu->addAction(u"Tabela"_s, this, [this, name = name] { open<EntriesWindow>(name); });
    }
    // Hides the menu's own entry in the bar.
    menuAction()->setVisible(!isEmpty());
}

/// Nothing opens when the dictionary's files cannot be used, which is told.
template <typename Window, typename... Arguments>
void DictionaryMenu::open(const QString &name, const Arguments &...arguments)
{
    SkorowidzDesc *dictionary = dictionaries_.OpenBrowser(name);
    if (dictionary && dictionary->file())
        Window(dictionaries_, *dictionary, arguments..., window_).exec();
}
