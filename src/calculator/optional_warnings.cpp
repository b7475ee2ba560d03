#include "calculator/optional_warnings.h"

#include "calculator/entry_table.h"
#include "platform/settings.h"
#include "toolkit/prompter.h"

#include <QAction>
#include <QWidget>

#include <algorithm>

using namespace Qt::StringLiterals;

static QString excludedRows(int count)
{
    const int last = count % 10;
    const bool isTeen = count / 10 % 10 == 1;
    if (count == 1)
        return u"pozycję która zostanie wyłączona z obliczeń"_s;
    return !isTeen && last >= 2 && last <= 4 ? u"pozycje które zostaną wyłączone z obliczeń"_s
                                             : u"pozycji które zostaną wyłączone z obliczeń"_s;
}

OptionalWarnings::OptionalWarnings(const QString &subKey,
                                   const std::vector<OptionalWarning> &warnings,
                                   const WindowServices &services, QWidget *window)
    : QObject(window)
    , warnings_(warnings)
    , services_(services)
    , window_(window)
{
    for (const OptionalWarning &warning : warnings_) {
        auto *item = new QAction(warning.menuText, this);
        item->setObjectName(warning.menuItem);
        item->setCheckable(true);
        item->setChecked(services.settings.readSwitch(subKey, warning.setting, true));
        connect(item, &QAction::toggled, this,
                [this, subKey, setting = warning.setting](bool isOn) {
                    services_.settings.writeSwitch(subKey, setting, isOn);
                });
        menuItems_ += item;
    }
}

bool OptionalWarnings::mayExcludeRows(const std::vector<EntryTable *> &tables)
{
    QStringList lines;
    for (EntryTable *table : tables) {
        const int count = table->grid().rows().MarkedCount();
        if (count > 0)
            lines += u"W \"%1\" zaznaczono %2 %3 "_s.arg(table->names().marked)
                         .arg(count)
                         .arg(excludedRows(count));
    }
    return lines.isEmpty() ||
           mayGoOn(u"WarnZazn"_s, lines.join(u'\n') +
                                      u"\n\nCzy kontynuować obliczenia z uwzględnieniem "
                                      "\"wyłączenia z obliczeń\" pozycji zaznaczonych ?"_s);
}

bool OptionalWarnings::mayGoOn(const QString &setting, const QString &text)
{
    const auto warning = std::ranges::find(warnings_, setting, &OptionalWarning::setting);
    QAction *item = menuItems_.at(warning - warnings_.begin());
    if (!item->isChecked())
        return true;
    enum Button { Yes = 1, YesAndNeverAgain = 2 };
    const int answer = services_.prompter.MessQuestAskOwned(
        window_, text, warning->caption, u"Tak|Tak (nie ostrzegaj następnym razem)|Nie"_s, Yes,
        MessageIcon::Warning, true);
    if (answer == YesAndNeverAgain)
        item->setChecked(false);
    return answer == Yes || answer == YesAndNeverAgain;
}
