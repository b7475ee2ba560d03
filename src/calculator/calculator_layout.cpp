// Where the parts and the commands of a calculator's window stand.
#include "calculator/calculator_bar.h"
#include "calculator/calculator_form.h"
#include "calculator/calculator_window.h"
#include "calculator/document_bar.h"
#include "calculator/document_menu.h"
#include "toolkit/look.h"
#include "toolkit/scrolled_page.h"
#include "toolkit/status_line.h"

#include <QMenuBar>
#include <QPushButton>
#include <QToolBar>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

/// What is made first, Tab reaches first: the bar, the document, its tables, then the tools beside.
void CalculatorWindow::makeLayout(const Arrangement &arrangement)
{
    commands_.addTo(form_->owed().bar(), u"SBtnZaz SBtnDelZaz - SBtnHideColNal -");
    commands_.addTo(form_->owed().bar(), arrangement.owedCommands);
    commands_.addTo(form_->owed().bar(), u"- SBtnDelTabela");
    commands_.addTo(form_->paid().bar(), u"SBtnZazWpl SBtnDelZazWpl - SBtnOffTabWpl -");
    commands_.addTo(form_->paid().bar(), arrangement.paidCommands);
    commands_.addTo(form_->paid().bar(), u"- SBtnDelTabWpl");
    commands_.addTo(documentBar_->attachments(), arrangement.attached);
    documentBar_->setMenu(arrangement.attachments);

    auto *typed = new QHBoxLayout;
    typed->setSpacing(Look::gap);
    typed->addWidget(new ScrolledPage(form_), 1);
    if (arrangement.side)
        typed->addWidget(arrangement.side);

    auto *work = new QVBoxLayout;
    work->setContentsMargins(0, Look::gap / 2, 0, 0);
    work->setSpacing(Look::gap / 2);
    work->addWidget(documentBar_);
    work->addLayout(typed, 1);

    auto *middle = new QHBoxLayout;
    middle->setContentsMargins(0, 0, Look::gap, Look::gap / 2);
    middle->setSpacing(Look::gap);
    middle->addLayout(work, 1);

    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->setMenuBar(makeMenus(arrangement));
    layout->addWidget(KomLine_);
    layout->addWidget(PanHelp1_);
    layout->addWidget(bar_);
    layout->addLayout(middle, 1);
    middle->insertWidget(0, makeToolColumn());
}

/// Says where help is near; it goes with a click.
QWidget *CalculatorWindow::makeHelpStrip()
{
    auto *strip = new QPushButton(
        u"Uwaga:  Naciśnij F8  aby skorzystać z podręcznego kalkulatora !      X"_s);
    strip->setObjectName(u"PanHelp1"_s);
    strip->setFocusPolicy(Qt::NoFocus);
    strip->setStyleSheet(u"border: none; border-radius: 0; padding: 4px; background: %1;"_s.arg(
        Look::warning.name()));
    connect(strip, &QPushButton::clicked, strip, &QWidget::hide);
    strip->hide();
    return strip;
}

QMenuBar *CalculatorWindow::makeMenus(const Arrangement &arrangement)
{
    auto *bar = new QMenuBar;
    bar->addMenu(documentMenu_);
    documentMenu_->insertAction(documentMenu_->TMILoadDokTXT, commands_[u"TmiDIC"_s]);
    commands_.addTo(*documentMenu_, u"- TNIExit");
    QMenu *edit = bar->addMenu(u"&EDYCJA"_s);
    commands_.addTo(*edit, u"SBtnWstawWiersz SBtnUsunWiersz - TmiTabToClip TmiTabFromClip "
                           u"TmiEdyHelp -");
    commands_.addSubMenu(*edit, u"TMIImport"_s, u"Import danych"_s,
                         u"TMIImportNal TMIImportWpl - TMIImportHelp");
    commands_.addSubMenu(*edit, u"TMIEksport"_s, u"Eksport danych"_s,
                         u"TMIEksportTabNal TMIEksportTabWpl - TMIEksportPomoc");
    if (arrangement.view)
        bar->addMenu(arrangement.view);
    commands_.addTo(*bar, arrangement.besideMenus);
    tools_ = bar->addMenu(u"&Narzędzia"_s);
    commands_.addTo(*tools_, u"AcWaloryzator TMIKalkulator -");
    commands_.addTo(*tools_, arrangement.tools);
    if (arrangement.options)
        bar->addMenu(arrangement.options);
    QMenu *help = bar->addMenu(u"Po&moc"_s);
    commands_.addTo(*help, u"TMIHelp");
    commands_.addTo(*help, arrangement.help);
    return bar;
}

QToolBar *CalculatorWindow::makeToolColumn()
{
    auto *bar = new QToolBar;
    bar->setObjectName(u"PanBtn"_s);
    bar->setOrientation(Qt::Vertical);
    bar->setIconSize({20, 20});
    bar->setStyleSheet(u"QToolBar { border: none; padding: 2px; spacing: 1px; }"
                       "QToolBar QToolButton { padding: 4px; }"
                       "QToolBar QToolBarExtension { padding: 0; }"_s);
    commands_.addTo(*bar, u"TmiDIC");
    bar->addActions({documentMenu_->TMINowy, documentMenu_->TMILoadDokTXT,
                     documentMenu_->TMISaveDokTxt, documentMenu_->TMISaveAsDokTxt});
    commands_.addTo(*bar, u"- TBtnTab TBtnToClip SBtnPrintDok SBtnDispDok TBtnHist TBtnHTML - "
                          u"SBtnUsunWiersz SBtnWstawWiersz");
    return bar;
}
