// The menus of the receivables calculator: its views and its options.
#include "calculator/optional_warnings.h"
#include "rn/windows/due_date_options.h"
#include "rn/windows/receivables_window.h"

#include <QActionGroup>
#include <QMenu>

#include <algorithm>

using namespace Qt::StringLiterals;

bool ReceivablesWindow::hasOtherViews() const
{
    return std::ranges::any_of(kind_.views,
                               [](const RnView &view) { return view.funds != FundMode::PP; });
}

QMenu *ReceivablesWindow::makeViewMenu()
{
    auto *menu = new QMenu(u"&WIDOK"_s, this);
    QMenu *publicLaw = menu;
    if (hasOtherViews()) {
        publicLaw = new QMenu(u"PP Rozliczanie należności PUBLICZNOPRAWNYCH"_s, menu);
        publicLaw->setObjectName(u"TMIWidokPP"_s);
        publicLaw->menuAction()->setCheckable(true);
        commands().add(*publicLaw);
    }
    auto *views = new QActionGroup(menu); // one of them
    for (const RnView &view : kind_.views) {
        const bool isPublicLaw = view.funds == FundMode::PP;
        QAction *item = views->addAction(commands()[view.menuItem.toString()]);
        (isPublicLaw ? publicLaw : menu)->addAction(item);
        if (view.funds == FundMode::CP)
            menu->addMenu(publicLaw);
    }
    commands().addTo(*menu, u"- TMIWidokOdp TMIWidokZwroty - TMIWidokLOP");
    return menu;
}

QMenu *ReceivablesWindow::makeOptionsMenu()
{
    auto *menu = new QMenu(u"O&pcje"_s, this);
    menu->addActions(dueDates_->actions());
    menu->addSeparator();
    menu->addActions(warnings_->menuItems());
    return menu;
}
