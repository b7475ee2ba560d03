#include "tyt/windows/older_title_window.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "parties/creditor.h"
#include "titles/windows/title_header.h"
#include "toolkit/look.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/scrolled_page.h"
#include "toolkit/status_line.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QMenuBar>
#include <QScrollArea>
#include <QToolBar>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

/// Those of the panel, in their order.
constexpr QStringView panelFields =
    u"P2 ZOBOW P6 P5 P7 P7_1 P9 P10 P11 P12 P13 P14 P15 P16 P19 P20 P21 P22 P23 P24 P25 P26 P27 "
    u"P28 "
    u"P29_1 P29_2 P30_1b P30_1c P72_1 P72_2 P77 P77_1 P78 P79 P80_1 P80_2 P71";

struct Hint {
    QStringView field;
    QStringView text;
};
constexpr Hint hints[] = {
    {u"P2", u"Numer teczki"},
    {u"ZOBOW", u"Id zobowiązania 5 znaków"},
    {u"P6", u"Data wystawianych TW"},
    {u"P5", u"Numer ewidencji wystawianych TW  np. TDAFA/1207/001"},
    {u"P7", u"Naczelnik organu egzekucyjnego"},
    {u"P7_1", u"Dane adresowe organu egzekucyjnego"},
    {u"P9", u"M-Małżeństwo,F-inna os.fiz.,S-spółka nie posiad.osob.prawnej,I-inny podmiot nie "
            "będacy os.fiz."},
    {u"P10", u"Nazwisko,pierwsze imie drugie imie lub nazwa pełna dla zbowiązanego nie będąceg "
             "os.fiz."},
    {u"P11", u"Imiona rodziców lub nazwa skrócna dla zbowiązanego nie będąceg os.fiz."},
    {u"P16", u"Przedsiębiorstwo, zajęcie, zawód lub pracodawca zobowiązanego (wpisać nazwę lub "
             "adres)"},
    {u"P29_1", u"Akt normatywny stanowiący podstawę do wydania orzeczenia (linia 1 95 znaków)"},
    {u"P29_2", u"Akt normatywny stanowiący podstawę do wydania orzeczenia (linia 2 95 znaków)"},
    {u"P30_1b", u"Podstawa prawna powstania należności: Orzeczenie z dnia:..."},
    {u"P30_1c", u"Podstawa prawna powstania należności: Numer orzeczenia"},
    {u"P71", u"Odsetki od należności: 1-nie pobiera się, 2-podatkowe 3-1/2 podatkowych, "
             "4-ustawowe"},
};

constexpr Hint sections[] = {
    {u"P7", u" Dane organu egzekucyjnego "},        {u"P9", u" Dane zobowiązanego "},
    {u"P29_1", u" 29.Podstawa prawna orzeczenia "}, {u"P72_1", u" 72.Podstawa prawna egzekucji"},
    {u"P77", u" 77.Podstawa prawna pierwszeństwa"}, {u"P78", u" Upomnienie "},
};

_TSetP panelSet(const _TYT &title)
{
    _TSetP fields = title.positions.MakeSubSet(panelFields);
    for (const QStringView name : {u"P6", u"P19", u"P23"})
        fields.SetOptions(fields.FindField(name),
                          fields.GetDesc(fields.FindField(name)).Options | TextOption::NL);
    return fields;
}

_TSetP gridSet()
{
    _TSetP fields = titleRowFields();
    for (int n = 1; n <= fields.Count(); ++n) {
        if (!fields.IsFieldName(u"P31", n))
            fields.SetStateBits(n, FieldState::Locked);
    }
    return fields;
}

_TSetP templateSet()
{
    _TSetP fields = _TYT().positions.MakeSubSet(
        u"P2 ZOBOW P7 P7_1 P29_1 P29_2 P72_1 P72_2 P77 P77_1 P80_1 P80_2");
    const _TSetP rows = titleRowFields();
    fields.AddFieldFromDesc(rows.GetDesc(rows.FindField(u"P31")));
    return fields;
}

/// What a template can give to a title.
constexpr TemplateOption templateOptions[] = {
    {u"CBP7", u" 7. Organ egzekucyjny", u"", u"P7 P7_1"},
    {u"CBP29", u"29. Podst .orzeczenia", u"", u"P29_1 P29_2"},
    {u"CBP72", u"72. Podst. egzekucji", u"", u"P72_1 P72_2"},
    {u"CBP77", u"77. Podst. pierwszeństwa", u"", u"P77 P77_1"},
    {u"CBP80", u"80. Podst. nie doręczenia", u"", u"P80_1 P80_2"},
    {u"CBP31", u"31. Rodzaj należnosci", u"", u"P31"},
};

} // namespace

TFYRT_TW2::TFYRT_TW2(_TYT &title, const QString &documentName, TPLOAG &tables,
                     const WindowServices &services, QWidget *owner)
    : TitleDialog(
          {.titles = u"dla ewidencji TW "_s,
           .caption = u"Ewidencja tytułów wykonawczych."_s,
           .numberField = u"P5"_s,
           .dateField = u"P6"_s,
           .benefit = title.benefit,
           .insertNumber = u"<-- utwórz i wstaw numer  ewidencji "_s,
           .insertNumberHint = u"Wstawia do pola początek numeru"_s,
           .templateFolder = u"TW_Wz"_s,
           .takeTemplate = u"Pobierz dane z wzorcowego TW"_s,
           .keepTemplate = u"Zapisz TW jako TW wzorcowe"_s,
           .templateFields = templateSet(),
           .templateOptions = templateOptions,
           .files = {.serverFolder = u"BTW"_s,
                     .localFolder = u"TW"_s,
                     .names = OlderTitleForms::usersFiles(),
                     .caption = u" Formularze tytułów wykonawczych."_s,
                     .question =
                         u"Czy pobrać z serwera VELT pliki zawierające mapy bitowe obrazów \n"
                         "formularzy tytułów wykonawczych i ewidencji tytułów ?"_s,
                     .present = u" znajdują się już wymagane mapy bitowe obrazów formularzy TW."_s},
           .fetchFiles = u"Pobierz z serwera VELT mapy bitowe obrazów formularzy TW"_s,
           .filesFetched =
               u"  Z serwera VELT pobrano pliki zawierające mapy bitowe formularzy TW "_s,
           .filesNotFetched = u"Wymagane pliki nie zostały pobrane."_s},
          title.status, title.modified, tables, services, owner)
    , title_(title)
    , fields_(panelSet(title))
    , rowFields_(gridSet())
    , header_(new TitleHeader({makeTitleLabel(u"LabNrEWD"_s, true)},
                              makeTitleLabel(u"LabSumETW"_s, true)))
    , grid_(newGrid(rowFields_, 4, this))
{
    setObjectName(u"TFYRT_TW2"_s);
    setWindowTitle(u"VELT-YRT  Tytuły wykonawcze dla dokumentu: "_s + documentName.left(60));
    makeCommands();
    makePanel();
    makeGrid();
    makeLayout();
    LoadFromTitle();
    refresh();
}

/// Tables that are seen read their fields, which go before them.
TFYRT_TW2::~TFYRT_TW2()
{
    hide();
}

// --- Building it

void TFYRT_TW2::makePanel()
{
    panel_ = newPanel(fields_);
    panel_->NextControl = grid_;
    panel_->OnFieldCheck = [this](_TRPar &panel) {
        return CheckField(fields_, panel.CurrentField());
    };
    panel_->OnRecordCheck = [this](_TRPar &) { return CheckRecord(); };
    panel_->OnFieldAccepted = [this](_TRPar &panel) {
        const int n = panel.CurrentField();
        const QString number = fields_.GetTrimText(n);
        const bool isPesel = number.size() > 9 && number.size() < 14; // a REGON has 9 or 14
        if (panel.FieldChanged() && fields_.IsFieldName(u"P14", n) && isPesel)
            checkPesel(number);
        refreshHeader();
        RefreshSum();
    };
    for (const auto &[field, text] : hints)
        panel_->SetFieldHint(fields_.FindField(field), text.toString());
    for (const auto &[field, text] : sections)
        panel_->AddSectionTitleAt(field, text.toString(), Look::tint);
}

void TFYRT_TW2::makeGrid()
{
    grid_->setObjectName(u"rows"_s);
    grid_->TintEvery = 0;
    for (const QStringView field : {u"P34", u"P35"}) // a receivable keeps them
        grid_->HideCol(rowFields_.FindField(field));
    grid_->OnRowEnter = [this](_TTabela &) { RefreshSum(); };
    grid_->OnMark = [](_TTabela &, bool) {};
    connect(&grid_->rows(), &GridModel::rowsMoved, this, [this] {
        numberReceivables();
        RefreshSum();
    });
    // The receivables of every second title stand out.
    grid_->OnCellColour = [](int, int row) {
        return row > 0 && _TYT::PageOfRow(row) % 2 == 0 ? Look::tint : QColor();
    };
}

void TFYRT_TW2::makeLayout()
{
    auto *tools = new QToolBar;
    commands_.addTo(*tools, u"TMIZatwTW TMIGetWz TMIPrintDok SBtnDispT2 SBtnDispETW SBtnXML - "
                            u"SBtnWstawNrETW SBtnEWDUS - SBtnTN");
    PanUPD_->setWidget(panel_);

    auto *typed = new QWidget;
    form_ = new QVBoxLayout(typed);
    form_->setContentsMargins(0, 0, 0, 0);
    form_->setSpacing(Look::gap / 2);
    form_->addWidget(header_);
    form_->addWidget(tools);
    form_->addWidget(PanUPD_, 3);
    form_->addWidget(grid_, 1);
    form_->addWidget(makeTitleLabel(u"LabSum"_s));

    auto *form = new QVBoxLayout;
    form->setContentsMargins(Look::gap, Look::gap, Look::gap, Look::gap);
    form->setSpacing(Look::gap / 2);
    form->addWidget(new ScrolledPage(typed), 1);
    form->addWidget(LabHint_);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->setMenuBar(makeMenus());
    layout->addWidget(KomLine_);
    layout->addLayout(form, 1);
    constexpr QSize wanted{950, 820};
    resize(Look::onScreen(*this, wanted));
}

QMenuBar *TFYRT_TW2::makeMenus()
{
    auto *menus = new QMenuBar;
    const auto add = [&](const QString &title, QStringView names) {
        QMenu *menu = menus->addMenu(title);
        commands_.addTo(*menu, names);
    };
    add(u"&Dokument"_s, u"TMI_ShowT2_OE1 TMI_ShowT2_Z1 SBtnDispETW TMIPrintDok SBtnXML - TMIEWDUS "
                        u"- TMIGetWz MenuItem4 - TNIExit");
    add(u"&Status"_s, u"TMIZatwTW TMIDelZatwTW - TMIPotwWys TMIPotwPrzyj TMIDelPotw - TMIUwagi");
    add(u"Narzędzia"_s, u"TMIGetBitMaps");
    commands_.addTo(*menus, u"TMIPomoc");
    return menus;
}

/// The receivables take most of the room, or leave it to the fields again.
void TFYRT_TW2::SBtnTNClick()
{
    const bool isLarge = form_->stretch(form_->indexOf(grid_)) > 1;
    form_->setStretchFactor(grid_, isLarge ? 1 : 9);
}

// --- The title

void TFYRT_TW2::LoadFromTitle()
{
    fields_.CopyByName(title_.positions);
    const int interest = fields_.FindField(u"P71");
    const QString code = fields_.GetTrimText(interest);
    loadedInterest_ = code.isEmpty() ? QChar() : code.front();
    if (code.isEmpty())
        fields_.SetText(interest, u"1");
    panel_->RecordToControlsNoZeros();
    grid_->ClearRows();
    for (const TitleRow &row : title_.rows) {
        (void)toRecord(row, rowFields_);
        grid_->AppendRow();
        grid_->RecordToRowNoZeros(grid_->DataRows());
    }
    grid_->GoToCell(2, 1);
    panel_->ClearModified();
    grid_->ClearModified();
    panel_->FocusField(numberField());
}

std::vector<TitleRow> TFYRT_TW2::receivables()
{
    std::vector<TitleRow> rows;
    for (int row = 1; row <= grid_->DataRows(); ++row) {
        grid_->RowToRecordAt(row);
        if (TitleRow receivable = titleRowFromRecord(rowFields_); receivable.isReceivable())
            rows.push_back(std::move(receivable));
    }
    return rows;
}

/// Four to a title, wherever they were dragged.
void TFYRT_TW2::numberReceivables()
{
    int count = 0;
    for (int row = 1; row <= grid_->DataRows(); ++row) {
        grid_->RowToRecordAt(row);
        if (titleRowFromRecord(rowFields_).isReceivable())
            grid_->SetCellText(row, rowFields_.FindField(u"NrTW"), _TYT::PageNumberOfRow(++count));
    }
}

std::function<void()> TFYRT_TW2::store()
{
    auto takeBack = [&title = title_, positions = title_.positions, rows = title_.rows] {
        title.positions = positions;
        title.rows = rows;
    };
    title_.positions.CopyByName(fields_);
    title_.rows = receivables();
    return takeBack;
}

QStringList TFYRT_TW2::missing()
{
    QStringList missing;
    const std::vector<TitleRow> rows = receivables();
    if (std::ranges::any_of(rows, [](const TitleRow &row) { return row.P31.isEmpty(); }))
        missing += u"31. Rodzaj należności"_s;
    _Wierzyciel creditor;
    creditor.Load(creditorFile(services_.dataPath));
    constexpr std::pair<QStringView, QStringView> needed[] = {
        {u"Naz1", u"Nazwa wierzyciela"},
        {u"ktob", u"74. Rachunek bankowy (\"Załączniki\" -> \"TYT-2\" -> \"Dane wierzyciela\")"}};
    for (const auto &[field, name] : needed)
        if (!creditor.fields.HasText(creditor.fields.FindField(field)))
            missing += name.toString();
    return missing;
}

bool TFYRT_TW2::isComplete()
{
    return panel_->CheckAllFields();
}

/// A row below the last receivable belongs to no title.
int TFYRT_TW2::CurrentTitleNumber(int titles) const
{
    return std::min(_TYT::PageOfRow(grid_->CurRow()), std::max(1, titles));
}

std::set<int> TFYRT_TW2::markedTitles() const
{
    std::set<int> titles;
    for (int row = 1; row <= grid_->DataRows(); ++row) {
        if (grid_->RowIsMarked(row))
            titles.insert(_TYT::PageOfRow(row));
    }
    return titles;
}

// --- Checks

FieldVerdict TFYRT_TW2::refuse(const QString &text, int field)
{
    KomLine_->ShowError(0, text);
    return {FieldVerdict::AlreadyTold, field};
}

FieldVerdict TFYRT_TW2::CheckField(const _TSetP &fields, int n)
{
    const QString text = fields.GetTrimText(n);
    if (text.isEmpty())
        return 0;
    if (fields.IsFieldName(u"P9", n) && !u"FIMS"_s.contains(text.front()))
        return refuse(u"Dopuszczalne wartości dla \"symbol rodzaju zbowiązaneg\": M,F,S.I"_s);
    if (fields.IsFieldName(u"P5", n) && text.contains(u"..."))
        return refuse(
            u"W numerze ewidencji TW zamiast \"...\" powinien być wstawiony numer kolejny np. 001"_s);
    if (fields.IsFieldName(u"P71", n) && text.front() != u'1' && text.front() != loadedInterest_) {
        const bool hasOther = !loadedInterest_.isNull() && loadedInterest_ != u'1';
        return refuse(u"Dopuszczalna wartości dla \"Poz. 71\": 1"_s +
                      (hasOther ? u" lub "_s + loadedInterest_ : QString()));
    }
    return 0;
}

FieldVerdict TFYRT_TW2::CheckRecord()
{
    for (int n = 1; n <= fields_.Count(); ++n) {
        if (const FieldVerdict verdict = CheckField(fields_, n); verdict.code != 0)
            return {FieldVerdict::AlreadyTold, n};
    }
    const auto field = [&](QStringView name) { return fields_.FindField(name); };
    const auto date = [&](QStringView name) { return fields_.GetDate(field(name)); };
    const PackedDate issued = date(u"P6");
    const PackedDate decided = date(u"P30_1b");
    const PackedDate reminded = date(u"P79");
    if (issued < decided)
        return refuse(u"Niewłaściwa data orzeczenia."_s, field(u"P30_1b"));
    if (reminded && (issued < reminded || reminded < decided))
        return refuse(u"Niewłaściwa data upomnienia."_s, field(u"P79"));
    const bool hasCosts = !IsZeroAmount(fields_.GetReal(field(u"P78")));
    if (!reminded && hasCosts)
        return refuse(u"Nie podano daty potwierdzenia upomnienia."_s, field(u"P79"));
    if (!reminded && !fields_.HasText(field(u"P80_1")))
        return refuse(u"Nie podano podstawy prawnej nie wysłania upomnienia."_s, field(u"P80_1"));
    return 0;
}

// --- What the window says of it

void TFYRT_TW2::refreshHeader()
{
    const QString number = fields_.GetTrimText(fields_.FindField(u"P5"));
    label(u"LabNrEWD"_s)
        ->setText((number.isEmpty() ? u"? ? ? "_s : number) + u" z dnia "_s +
                  fields_.GetTrimText(fields_.FindField(u"P6")));
    header_->showState(title_.status, title_.registered, u"/Przyjety przez US "_s);
    header_->showUpdated(isChanged(), u"zaktualizowano"_s);
}

void TFYRT_TW2::RefreshSum()
{
    _TYT shown;
    shown.rows = receivables();
    const _TYT::PageTotals totals = shown.CalcPageTotals();
    const int title = CurrentTitleNumber(int(totals.pages.size()));
    const double sum = totals.pages.empty() ? 0 : totals.pages[size_t(title - 1)];
    label(u"LabSum"_s)
        ->setText(u"Nr wsk. TYT: %1/%2   %3 zł"_s.arg(fields_.GetTrimText(fields_.FindField(u"P5")),
                                                      QString::number(title), amountInText(sum)));
    label(u"LabSumETW"_s)
        ->setText(u" Ewidencja TYT (%1 tyt.)  %2 zł"_s.arg(QString::number(totals.pages.size()),
                                                           amountInText(totals.total)));
}

void TFYRT_TW2::refresh()
{
    const bool isApproved = title_.status.IsApproved();
    if (isApproved)
        grid_->setFocus(); // before a field that is switched off hands it on to the last one
    grid_->EnableEdit(!isApproved);
    grid_->AboveControl = isApproved ? nullptr : panel_->input(numberField());
    panel_->EnableAll(!isApproved);
    panel_->DisableField(fields_.FindField(u"P6"));
    refreshCommands();
    commands_.apply(
        {{u"TMIPrintDok"_s, {.isEnabled = isApproved}}, {u"SBtnXML"_s, {.isEnabled = isApproved}}});
    refreshHeader();
    RefreshSum();
}

void EditTYT2(_TYT &title, const QString &documentName, const TitleDocument &document,
              TPLOAG &tables, const WindowServices &services, QWidget *owner)
{
    TFYRT_TW2 window(title, documentName, tables, services, owner);
    window.setDocument(document);
    window.exec();
}
