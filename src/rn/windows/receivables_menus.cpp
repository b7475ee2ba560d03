// Where the commands of the receivables calculator stand: in its menus and on its bars.
#include "calculator/document_bar.h"
#include "calculator/document_menu.h"
#include "calculator/optional_warnings.h"
#include "rn/windows/due_date_options.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"

#include <QActionGroup>
#include <QMenuBar>
#include <QToolBar>

using namespace Qt::StringLiterals;

/// Their names, separated by blanks; "-" draws a line.
void TFYRT_RN::addTo(QWidget *menuOrBar, QStringView names)
{
    for (const QStringView name : names.split(u' ')) {
        QAction *action = commands_[name.toString()];
        if (name == u"-") {
            action = new QAction(menuOrBar);
            action->setSeparator(true);
        }
        menuOrBar->addAction(action);
    }
}

QMenu *TFYRT_RN::makeSubMenu(QMenu *menu, const QString &name, const QString &title,
                             QStringView commands)
{
    QMenu *subMenu = menu->addMenu(title);
    subMenu->setObjectName(name);
    addTo(subMenu, commands);
    commands_.add(*subMenu);
    return subMenu;
}

QMenuBar *TFYRT_RN::makeMenus()
{
    auto *bar = new QMenuBar;
    bar->addMenu(documentMenu_);
    documentMenu_->insertAction(documentMenu_->TMILoadDokTXT, commands_[u"TmiDIC"_s]);
    addTo(documentMenu_, u"- TNIExit");
    QMenu *edit = bar->addMenu(u"EDYCJA"_s);
    addTo(edit, u"SBtnWstawWiersz SBtnUsunWiersz - TmiTabToClip TmiTabFromClip");
    bar->addMenu(makeViewMenu());
    addTo(bar, u"TMiSumDok");
    QMenu *tools = bar->addMenu(u"Narzędzia"_s);
    addTo(tools, u"AcWaloryzator TMIKalkulator - TmiAHR - TmiToolsMkTW1");
    bar->addMenu(makeOptionsMenu());
    QMenu *help = bar->addMenu(u"Pomoc"_s);
    addTo(help, u"TMIHelp TBtnHelpZW");
    return bar;
}

QMenu *TFYRT_RN::makeViewMenu()
{
    auto *menu = new QMenu(u"&WIDOK"_s, this);
    auto *publicLaw = new QMenu(u"PP Rozliczanie należności PUBLICZNOPRAWNYCH"_s, menu);
    publicLaw->setObjectName(u"TMIWidokPP"_s);
    publicLaw->menuAction()->setCheckable(true);
    commands_.add(*publicLaw);
    auto *views = new QActionGroup(menu); // one of them
    for (const RnView &view : rnViews()) {
        const bool isPublicLaw = view.funds == FundMode::PP;
        QAction *item = views->addAction(commands_[view.menuItem.toString()]);
        (isPublicLaw ? publicLaw : menu)->addAction(item);
        if (view.funds == FundMode::CP)
            menu->addMenu(publicLaw);
    }
    addTo(menu, u"- TMIWidokOdp TMIWidokZwroty - TMIWidokLOP");
    return menu;
}

QMenu *TFYRT_RN::makeOptionsMenu()
{
    auto *menu = new QMenu(u"Opcje"_s, this);
    menu->addActions(dueDates_->actions());
    menu->addSeparator();
    menu->addActions(warnings_->menuItems());
    return menu;
}

QMenu *TFYRT_RN::makeAttachmentsMenu()
{
    auto *menu = new QMenu(this);
    addTo(menu, u"AcPlt AcDelPlt -");
    makeSubMenu(menu, u"TMIUpo"_s, u"UPOMNIENIE"_s,
                u"ACMkUPO ACDispUPO AcPrintUPO - AcPotwUPO AcDelPotwUPO - AcDelUpo");
    makeSubMenu(menu, u"TMIDecUZ"_s, u"DECYZJA ustalająca zobowiązanie"_s,
                u"AcMkDUZ AcDispDecUZ AcPrintDecUZ - AcDelDecUZ");
    QMenu *schedule = makeSubMenu(menu, u"TMIRaty"_s, u"HARMONOGRAM spłaty zadłużenia"_s,
                                  u"TMIHRNonComplet AcMkHR AcKorHR AcEditHR AcDispHR AcPrintHR - "
                                  u"TMIInsWplHR - AcDelHR");
    makeSubMenu(schedule, u"TMiDecHR"_s, u"Decyzja rozłożenia spłaty zadłużenia na raty"_s,
                u"AcMkDecHR AcEditDecHR - AcDelDecHR");
    makeSubMenu(menu, u"TMITyt"_s, u"TYT-2"_s, u"AcMkTYT AcTYT AcAktTYT - AcDelTyt");
    makeSubMenu(menu, u"TMITW1"_s, u"TW-1  Tytuł wykonawczy wg nowego wzoru"_s,
                u"AcMkTW1V7 AcTW1V7");
    return menu;
}

// --- Bars

static void makeCompact(QToolBar &bar)
{
    bar.setIconSize({20, 20});
    bar.setStyleSheet(u"QToolBar { border: none; padding: 2px; spacing: 1px; }"
                      "QToolBar QToolButton { padding: 4px; }"_s);
}

QToolBar *TFYRT_RN::makeToolColumn()
{
    auto *bar = new QToolBar;
    bar->setObjectName(u"PanBtn"_s);
    bar->setOrientation(Qt::Vertical);
    makeCompact(*bar);
    addTo(bar, u"TmiDIC");
    bar->addActions({documentMenu_->TMINowy, documentMenu_->TMILoadDokTXT,
                     documentMenu_->TMISaveDokTxt, documentMenu_->TMISaveAsDokTxt});
    addTo(bar, u"- TBtnTab TBtnToClip SBtnPrintDok SBtnDispDok TBtnHist TBtnHTML - SBtnUsunWiersz "
               u"SBtnWstawWiersz");
    return bar;
}

void TFYRT_RN::fillBars()
{
    addTo(&form_->TabN().bar(),
          u"SBtnZaz SBtnDelZaz - SBtnHideColNal - SBtnDispTN TMIDispKRN SBtnPrintTN - "
          u"SBtnDelTabela");
    addTo(&form_->TabW().bar(),
          u"SBtnZazWpl SBtnDelZazWpl - SBtnOffTabWpl - SBtnDispTW TmiDispRozlW SBtnPrintTW - "
          u"SBtnDelTabWpl");
    addTo(&documentBar_->attachments(),
          u"TBtnLOP TBtnPlt TBtnDec TmiDispNODS TBtnHR TBtnUPO TBtnTyt");
    documentBar_->setMenu(makeAttachmentsMenu());
}
