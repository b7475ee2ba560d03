// How the editor of titles is built. What it shows and checks is in title_window_form.cpp, its
// commands are in title_window_commands.cpp.
#include "titles/windows/title_window.h"

#include "platform/program_info.h"
#include "titles/windows/export_options.h"
#include "titles/windows/part_bar.h"
#include "titles/windows/title_header.h"
#include "toolkit/look.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/scrolled_page.h"
#include "toolkit/status_line.h"
#include "updates/update_server.h"

#include <QActionGroup>
#include <QCheckBox>
#include <QHBoxLayout>
#include <QLabel>
#include <QMenuBar>
#include <QScrollArea>
#include <QScrollBar>
#include <QToolBar>
#include <QToolButton>

using namespace Qt::StringLiterals;

/// In the order of the kinds.
constexpr QStringView kindCaptions[] = {
    u"OF-Osoba fizyczna",
    u"MS-Małżeństwo - małżonkowie odpowiadają solidarnie",
    u"MW-Małżeństwo - małżonek odpowiada majątkiem wspólnym",
    u"SP-Spółka nieposiadająca osobowości prawnej",
    u"IP-Inny podmiot",
};
static_assert(std::size(kindCaptions) == obligorKindCount);

TitleDialog::Form TFYRT_TWN::formOf(const _TW1 &title)
{
    const TitleVersion &version = title.version();
    const QString folder = version.folder.toString(); // "TW-1(7)"
    return {.titles = u"dla tytułu wykonawczego "_s,
            .caption = u"Tytuł wykonawczy."_s,
            .numberField = u"NrTW"_s,
            .dateField = u"DtTW"_s,
            .benefit = title.StatusSet.SRN,
            .insertNumber = u"<-- utwórz i wstaw numer  tytułu"_s,
            .insertNumberHint = u"Wstawia do pola początek identyfikatora  TW-1"_s,
            .templateFolder = u"TW-1_Wz"_s,
            .takeTemplate = u"Pobierz dane ze wzorcowego TW-1"_s,
            .keepTemplate = u"Zapisz TW-1 jako TW wzorcowy"_s,
            .templateFields = titleTemplate(version),
            .templateOptions = version.templateOptions,
            // The program draws the form itself, so the list of offices is all that is needed.
            .files = {.serverFolder = u"BTW1"_s + folder.sliced(4),
                      .localFolder = folder,
                      .names = {u"EWDUS.TBS"_s},
                      .caption = u" Formularze tytułów wykonawczych."_s,
                      .question = u"Czy pobrać z serwera VELT wykaz urzędów skarbowych ?"_s,
                      .present = u" znajduje się już wykaz urzędów skarbowych."_s},
            .fetchFiles = u"Pobierz z serwera VELT wykaz urzędów skarbowych"_s,
            .filesFetched = u"  Z serwera VELT pobrano wykaz urzędów skarbowych "_s,
            .filesNotFetched = u"Wymagane pliki nie zostały pobrane !"_s};
}

TFYRT_TWN::TFYRT_TWN(_TW1 &title, const TitleSurroundings &surroundings, QWidget *owner)
    : TitleDialog(formOf(title), title.StatusSet.dates, title.Modified, surroundings.tables,
                  surroundings.services, owner)
    , surroundings_(surroundings)
    , editor_(title)
    , positionSet_(positionFields(title.version()))
    , partnerSet_(partnerFields(title.version()))
    , header_(makeHeader())
    , partBar_(new PartBar)
    , positions_(newGrid(positionSet_, 3, this))
    , CBEditTabNal_(new QCheckBox(u"&Edycja"_s))
{
    makeCommands();
    makePositionsGrid();
    makeLayout();
    connectPartBar();
    showTitle();
    setDocument(surroundings_.document);
}

/// Tables that are seen read their fields, which go before them.
TFYRT_TWN::~TFYRT_TWN()
{
    hide();
}

// --- Commands and menus

void TFYRT_TWN::makeCommands()
{
    const auto add = [this](const char16_t *name, const QString &text, auto routine,
                            const QString &icon = {}, QKeySequence keys = {}) {
        commands_.add({.name = QString::fromUtf16(name), .text = text, .icon = icon, .keys = keys},
                      routine);
    };
    add(
        u"TMIDispDok", u"Podgląd formularza TW-1 "_s, [this] { output(surroundings_.display); },
        u"show"_s, Qt::Key_F9);
    add(
        u"TMIPrintDok", u"Drukowanie zatwierdzonego do wydruku  TW-1"_s,
        [this] { output(surroundings_.print); }, u"print"_s, Qt::CTRL | Qt::Key_P);
    add(
        u"SBtnXML",
        editor_.version().exportAs == TitleExport::ElectronicForm
            ? u"Dokument w formacie XML - eksport na platformę eTW"_s
            : u"Dokument w formacie XML - eksport do systemu Taxi+"_s,
        [this] { exportTitle(); }, u"html"_s);
    add(u"TMI_WierzycielTW", u"Oznaczenie wierzyciela"_s, [this] { editCreditor(); });
    add(
        u"TMIRepDtW", u"Zmiana daty tytułu wykonawczego"_s, [this] { TMIRepDtWClick(); },
        u"calendar"_s);
    add(u"WYJSIE1", u"WYJŚCIE -->"_s, [this] { leave(); });
    add(u"TMIPomoc", u"&Info        "_s, [this] { showHelp(); });
    add(
        u"SBtnHelp", u"Pomoc"_s, [this] { showHelp(); }, u"help"_s, Qt::Key_F1);

    add(
        u"SBtnTBS_KPP", u"wstaw <-- z tabeli KPP"_s, [this] { SBtnTBS_KPPClick(); }, {},
        Qt::Key_F7);
    commands_[u"SBtnTBS_KPP"_s]->setToolTip(
        u"Przeglądanie tabeli kodów podstaw prawnych dla elektroniczego tytułu wykonawczego (F7)"_s);

    add(u"SBtnSearchKPP", u"szukaj KPP"_s, [this] { SBtnSearchKPPClick(); });
    commands_[u"SBtnSearchKPP"_s]->setToolTip(u"Wyszukiwanie kodu podstawy prawnej na stronie: "_s +
                                              legalBasisPage());

    add(
        u"SBtnAddRowTabNal", u"Wstaw wiersz do tabeli"_s,
        [this] { positions_->InsertRow(positions_->CurRow()); }, u"row-insert"_s);
    add(
        u"SBtnDelRowTabNal", u"Usuń wiersz tabeli"_s,
        [this] {
            positions_->DeleteRow(positions_->CurRow());
            refreshSum();
        },
        u"row-delete"_s);
    add(
        u"SBtnDelTabNal", u"Usuń dane tabeli  należności"_s, [this] { SBtnDelTabNalClick(); },
        u"clear"_s);
}

QMenuBar *TFYRT_TWN::makeMenus()
{
    auto *menus = new QMenuBar;
    const auto addMenu = [&](const QString &title, const QString &names) {
        QMenu *menu = menus->addMenu(title);
        for (const QString &name : names.split(u' ')) {
            if (name == u"-")
                menu->addSeparator();
            else if (!name.isEmpty())
                menu->addAction(commands_[name]);
        }
        return menu;
    };
    addMenu(u"&Dokument          "_s,
            u"TMIDispDok TMIPrintDok SBtnXML - TMIEWDUS TMI_WierzycielTW - TMIGetWz MenuItem4 - "
            "TMIRepDtW - TNIExit"_s);

    const TitleVersion &version = editor_.version();
    kindMenu_ = addMenu(u"Rodzaj FORMULARZA    "_s, {});
    auto *kinds = new QActionGroup(this);
    for (const ObligorKind kind : version.kinds) {
        QAction *action = kindMenu_->addAction(kindCaptions[size_t(kind) - 1].toString());
        action->setCheckable(true);
        action->setData(int(kind));
        kinds->addAction(action);
        connect(action, &QAction::triggered, this, [this, kind] { changeKind(kind); });
    }

    optionMenu_ = addMenu(u"Opcje              "_s, {});
    QAction *interest =
        optionMenu_->addAction(u"Organ egzekucyjny powinien naliczac dalsze odsetki"_s);
    interest->setObjectName(u"TMIOpc1"_s);
    interest->setCheckable(true);
    connect(interest, &QAction::triggered, this, [this](bool on) {
        editor_.title().mark(TitleMark::OrganInterest, on);
        noteChange();
        refreshHeader();
    });
    QMenu *authorities = nullptr;
    for (const PartOption &option : partOptions(version)) {
        if (option.isOfAuthorities && !authorities)
            authorities =
                optionMenu_->addMenu(version.lettered(u"Formularz zawiera Część #", option.letter));
        QMenu *menu = option.isOfAuthorities ? authorities : optionMenu_;
        QAction *action = menu->addAction(version.lettered(option.caption, option.letter));
        action->setObjectName(option.name.toString());
        action->setCheckable(true);
        connect(action, &QAction::triggered, this,
                [this, option](bool on) { changeOption(option, on); });
    }

    if (version.exportAs == TitleExport::ElectronicForm)
        addExportOptions();

    addMenu(u"&Status        "_s,
            u"TMIZatwTW TMIDelZatwTW - TMIPotwWys TMIPotwPrzyj TMIDelPotw - TMIUwagi"_s);
    addMenu(u"Narzędzia           "_s, u"TMIGetBitMaps"_s);
    menus->addAction(commands_[u"TMIPomoc"_s]);
    menus->addAction(commands_[u"WYJSIE1"_s]);
    return menus;
}

void TFYRT_TWN::addExportOptions()
{
    exportMenu_ = optionMenu_->addMenu(u"Opcje tworzenia pliku .XML dla platformy eTW"_s);
    for (const ExportOption &option : exportOptions) {
        QAction *action = exportMenu_->addAction(option.caption.toString());
        action->setObjectName(option.action.toString());
        action->setCheckable(true);
        action->setChecked(isExportOptionOn(services_.settings, option));
        connect(action, &QAction::toggled, this, [this, &option](bool on) {
            services_.settings.WriteBoolValue(exportOptionsKey, option.name.toString(), on);
        });
    }
}

QToolBar *TFYRT_TWN::makeToolColumn()
{
    auto *bar = new QToolBar;
    bar->setObjectName(u"ShpBtn"_s);
    bar->setOrientation(Qt::Vertical);
    for (const char16_t *name : {u"SBtnHelp", u"TMIZatwTW", u"TMIGetWz", u"MenuItem4",
                                 u"TMIPrintDok", u"TMIDispDok", u"SBtnXML"})
        bar->addAction(commands_[QString::fromUtf16(name)]);
    return bar;
}

// --- Layout

TitleHeader *TFYRT_TWN::makeHeader() const
{
    QLabel *version = makeTitleLabel(u"Label2"_s, true);
    version->setText(editor_.version().label.toString());
    QFont large = version->font();
    large.setPointSizeF(large.pointSizeF() * 1.4);
    version->setFont(large);
    return new TitleHeader(
        {version, makeTitleLabel(u"LabRodzZob"_s), makeTitleLabel(u"LabNrTW"_s, true),
         makeTitleLabel(u"LabDok_Zmieniony"_s), makeTitleLabel(u"LabDok_Dalszy"_s)},
        makeTitleLabel(u"LabSumTW"_s, true));
}

QWidget *TFYRT_TWN::makePositions()
{
    const QChar part = editor_.version().receivablesPart;
    auto *caption = new QLabel(u"%1 . . %2n     Tabela bloków należności  objętych tytułem"_s.arg(
        part + u"1"_s, QString(part)));
    auto *bar = new QToolBar;
    bar->setObjectName(u"TBarTabNal"_s);
    bar->addWidget(caption);
    bar->addSeparator();
    for (const char16_t *name : {u"SBtnAddRowTabNal", u"SBtnDelRowTabNal", u"SBtnDelTabNal"})
        bar->addAction(commands_[QString::fromUtf16(name)]);
    QAction *size = bar->addAction(Look::icon(u"up"_s), u"Minimalizacja/maksymalizacja tabeli."_s);
    connect(size, &QAction::triggered, this, [this] { changeTableSize(); });
    CBEditTabNal_->setToolTip(u"Edycja %1,%2"_s.arg(part + u"5"_s, part + u"6"_s));
    CBEditTabNal_->setObjectName(u"CBEditTabNal"_s);
    connect(CBEditTabNal_, &QCheckBox::clicked, this, [this](bool on) { allowPeriods(on); });
    editPeriods_ = bar->addWidget(CBEditTabNal_);

    auto *panel = new QWidget;
    panel->setObjectName(u"PanTab"_s);
    auto *layout = new QVBoxLayout(panel);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->addWidget(bar);
    layout->addWidget(positions_);
    return panel;
}

void TFYRT_TWN::makeLayout()
{
    auto *typed = new QWidget;
    auto *page = new QVBoxLayout(typed);
    page->setContentsMargins(0, 0, 0, 0);
    page->setSpacing(Look::gap / 2);
    page->addWidget(header_);
    page->addWidget(partBar_);
    page->addWidget(PanUPD_, 1);
    page->addWidget(makePositions());

    auto *form = new QVBoxLayout;
    form->setContentsMargins(Look::gap, Look::gap, Look::gap, Look::gap);
    form->setSpacing(Look::gap / 2);
    form->addWidget(new ScrolledPage(typed), 1);
    form->addWidget(LabHint_);

    auto *middle = new QHBoxLayout;
    middle->setContentsMargins(0, 0, 0, 0);
    middle->setSpacing(0);
    middle->addWidget(makeToolColumn());
    middle->addLayout(form, 1);

    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->setMenuBar(makeMenus());
    layout->addWidget(KomLine_);
    layout->addLayout(middle, 1);

    constexpr QSize wanted{950, 900};
    resize(Look::onScreen(*this, wanted));
}

void TFYRT_TWN::connectPartBar()
{
    partBar_->OnPart = [this](int part) { goToPart(part); };
    partBar_->OnBegin = [this] {
        PanUPD_->ensureVisible(0, 0);
        panel_->FocusField(numberField());
    };
    partBar_->OnEnd = [this] {
        PanUPD_->verticalScrollBar()->setValue(PanUPD_->verticalScrollBar()->maximum());
        panel_->FocusField(editor_.form.fields.Count());
    };
}

void EditTW1(_TW1 &title, const TitleSurroundings &surroundings, QWidget *owner)
{
    TFYRT_TWN window(title, surroundings, owner);
    window.exec();
}
