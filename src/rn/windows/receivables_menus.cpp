// The menus of the receivables calculator: its views, its options and all attachments.
#include "calculator/optional_warnings.h"
#include "rn/windows/due_date_options.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/title_commands.h"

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

QMenu *ReceivablesWindow::makeAttachmentsMenu()
{
    auto *menu = new QMenu(this);
    commands().addTo(*menu, u"AcPlt AcDelPlt -");
    commands().addSubMenu(*menu, u"TMIUpo"_s, u"UPOMNIENIE"_s,
                          u"ACMkUPO ACDispUPO AcPrintUPO - AcPotwUPO AcDelPotwUPO - AcDelUpo - "
                          u"TMIWierzycielTW TMIUpoHelp");
    commands().addSubMenu(*menu, u"TMIDecUZ"_s, kind_.decision,
                          u"AcMkDUZ AcDispDecUZ AcPrintDecUZ - AcDelDecUZ");
    QMenu *schedule =
        commands().addSubMenu(*menu, u"TMIRaty"_s, u"HARMONOGRAM spłaty zadłużenia"_s,
                              u"TMIHRNonComplet AcMkHR AcKorHR AcEditHR AcDispHR AcPrintHR - "
                              u"TMIInsWplHR - AcDelHR");
    commands().addSubMenu(*schedule, u"TMiDecHR"_s,
                          u"Decyzja rozłożenia spłaty zadłużenia na raty"_s,
                          u"AcMkDecHR AcEditDecHR - AcDelDecHR");
    commands().addSubMenu(*menu, u"TMITyt"_s, u"TYT-2"_s,
                          u"AcMkTYT AcTYT AcAktTYT - AcDelTyt - TMIAktWierz TMITYTHelp");
    addTitles(*this, *menu);
    commands().addTo(*menu, u"- TMIZalHelp");
    return menu;
}
