#include "tyt/windows/older_title_window.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "core/text_tools.h"
#include "platform/data_path.h"
#include "rn/calc_code.h"
#include "titles/windows/title_header.h"
#include "toolkit/document_state.h"
#include "toolkit/index_definition.h"
#include "toolkit/look.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"
#include "updates/update_server.h"

#include <QApplication>
#include <QHBoxLayout>
#include <QLabel>
#include <QMenuBar>
#include <QScrollArea>
#include <QToolBar>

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

} // namespace

TFYRT_TW2::TFYRT_TW2(_TYT &title, const QString &documentName, TPLOAG &tables,
                     const WindowServices &services, QWidget *owner)
    : QDialog(owner)
    , title_(title)
    , tables_(tables)
    , services_(services)
    , fields_(panelSet(title))
    , rowFields_(gridSet())
    , statusFlow_(services, this, u"dla ewidencji TW "_s, u"Ewidencja tytułów wykonawczych."_s)
    , templateOptions_(6, true)
    , commands_(this)
    , KomLine_(new _TKomLineGOX)
    , header_(new TitleHeader({makeTitleLabel(u"LabNrEWD"_s, true)},
                              makeTitleLabel(u"LabSumETW"_s, true)))
    , LabHint_(makeTitleLabel(u"LabHint"_s))
    , PanUPD_(new QScrollArea)
    , grid_(new _TTabela(withDictionaries(rowFields_, services_), services_.calendar, this, 4))
{
    setObjectName(u"TFYRT_TW2"_s);
    setWindowTitle(u"VELT-YRT  Tytuły wykonawcze dla dokumentu: "_s + documentName.left(60));
    makeCommands();
    makePanel();
    makeGrid();
    makeLayout();
    LoadFromTitle();
    LoadTaxOffices();
    RefreshState();
}

TFYRT_TW2::~TFYRT_TW2() = default;

QString TFYRT_TW2::folder(QStringView name) const
{
    TPathVELT path = services_.dataPath;
    path.SetLevel3(name.toString());
    return path.GetFullPath();
}

QLabel *TFYRT_TW2::label(const QString &name) const
{
    return findChild<QLabel *>(name);
}

// --- Building it

void TFYRT_TW2::makePanel()
{
    panel_ = new _TRPar(withDictionaries(fields_, services_), services_.calendar);
    panel_->setContentsMargins(Look::margin, Look::margin, Look::margin, Look::margin);
    panel_->HintLabel = LabHint_;
    panel_->NextControl = grid_;
    panel_->OnStatusError = [this](int code, const QString &text) {
        KomLine_->ShowError(code, text);
    };
    panel_->OnFieldCheck = [this](_TRPar &panel) {
        return CheckField(fields_, panel.CurrentField());
    };
    panel_->OnRecordCheck = [this](_TRPar &) { return CheckRecord(); };
    panel_->OnFieldAccepted = [this](_TRPar &) {
        RefreshHeader();
        RefreshSum();
    };
    panel_->OnFieldEnter = [this](_TRPar &panel) {
        PanUPD_->ensureWidgetVisible(panel.input(panel.CurrentField()), 0, 60);
    };
    for (const auto &[field, text] : hints)
        panel_->SetFieldHint(fields_.FindField(field), text.toString());
    for (const auto &[field, text] : sections)
        panel_->AddSectionTitleAt(field, text.toString(), Look::tint);
}

void TFYRT_TW2::makeGrid()
{
    grid_->setObjectName(u"rows"_s);
    grid_->HintLabel = LabHint_;
    grid_->TintEvery = 0;
    for (const QStringView field : {u"P34", u"P35"}) // a receivable keeps them
        grid_->HideCol(rowFields_.FindField(field));
    grid_->OnReportError = [this](int code, const QString &text) {
        KomLine_->ShowError(code, text);
    };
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
    commands_.addTo(*tools, u"SBtnZatwTW SBtnWzTW TMIPrintDok SBtnDispT2 SBtnDispETW SBtnXML - "
                            u"SBtnWstawNrETW SBtnEWDUS - SBtnTN");
    PanUPD_->setWidgetResizable(true);
    PanUPD_->setFocusPolicy(Qt::NoFocus);
    PanUPD_->setWidget(panel_);
    LabHint_->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);

    auto *form = new QVBoxLayout;
    form_ = form;
    form->setContentsMargins(Look::gap, Look::gap, Look::gap, Look::gap);
    form->setSpacing(Look::gap / 2);
    form->addWidget(header_);
    form->addWidget(tools);
    form->addWidget(PanUPD_, 3);
    form->addWidget(grid_, 1);
    form->addWidget(makeTitleLabel(u"LabSum"_s));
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
        menu->setToolTipsVisible(true);
        commands_.addTo(*menu, names);
    };
    add(u"&Dokument"_s, u"TMI_ShowT2_OE1 TMI_ShowT2_Z1 SBtnDispETW TMIPrintDok SBtnXML - TMIEWDUS "
                        u"- TmiGetTWZ TmiMkTWZ - TNIExit");
    add(u"&Status"_s, u"SBtnZatwTW TMIDelZatwTW - TMIPotwWys TMIPotwPrzyj TMIDelPotw - TMIUwagi");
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
    RefreshHeader();
    RefreshSum();
    panel_->FocusField(fields_.FindField(u"P5"));
}

void TFYRT_TW2::noteChange()
{
    title_.modified = true;
    if (OnChange)
        OnChange();
}

bool TFYRT_TW2::isChanged() const
{
    return panel_->Modified() || grid_->TableModified;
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

bool TFYRT_TW2::SaveToTitle()
{
    if (grid_->hasFocus() && !grid_->AcceptCell())
        return false;
    if (!panel_->ReadableToRecord())
        return false;
    const bool wasTyped = isChanged();
    title_.positions.CopyByName(fields_);
    title_.rows = receivables();
    if (wasTyped)
        noteChange();
    panel_->ClearModified();
    grid_->ClearModified();
    RefreshHeader();
    return true;
}

void TFYRT_TW2::leave()
{
    if (SaveToTitle())
        accept();
}

void TFYRT_TW2::reject()
{
    _stan_Zestawu_Danych state(services_.prompter, u" Rejestr tytułów wykonawczych."_s);
    state.NewDok(fields_.GetTrimText(fields_.FindField(u"P5")));
    state.modified = isChanged();
    if (state.AskUnsaved(_stan_Zestawu_Danych::EndEditing))
        QDialog::reject();
}

int TFYRT_TW2::CurrentTitleNumber() const
{
    return _TYT::PageOfRow(grid_->CurRow());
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
    const bool hasCosts = !IsZeroAmount(fields_.GetReal(field(u"P78")));
    if (issued < decided)
        return refuse(u"Niewłaściwa data orzeczenia."_s, field(u"P30_1b"));
    if (reminded && (issued < reminded || reminded < decided))
        return refuse(u"Niewłaściwa data upomnienia."_s, field(u"P79"));
    if (hasCosts && !reminded)
        return refuse(u"Nie podano daty potwierdzenia upomnienia."_s, field(u"P79"));
    if (!hasCosts && !reminded && fields_.GetTrimText(field(u"P80_1")).isEmpty())
        return refuse(u"Nie podano podstawy prawnej nie wysłania upomnienia."_s, field(u"P80_1"));
    return 0;
}

// --- What the window says of it

void TFYRT_TW2::RefreshHeader()
{
    const QString number = fields_.GetTrimText(fields_.FindField(u"P5"));
    label(u"LabNrEWD"_s)
        ->setText((number.isEmpty() ? u"? ? ? "_s : number) + u" z dnia "_s +
                  fields_.GetTrimText(fields_.FindField(u"P6")));
    header_->showState(title_.status, title_.status.DtZar != 0, u"/Przyjety przez US "_s);
    header_->showUpdated(title_.modified || isChanged(), u"zaktualizowano"_s);
}

void TFYRT_TW2::RefreshSum()
{
    _TYT shown;
    shown.rows = receivables();
    const _TYT::PageTotals totals = shown.CalcPageTotals();
    const int title = CurrentTitleNumber();
    const double sum = size_t(title) <= totals.pages.size() ? totals.pages[size_t(title - 1)] : 0;
    label(u"LabSum"_s)
        ->setText(u"Nr wsk. TYT: %1/%2   %3 zł"_s.arg(fields_.GetTrimText(fields_.FindField(u"P5")),
                                                      QString::number(title),
                                                      FormatKwota12(sum).trimmed()));
    label(u"LabSumETW"_s)
        ->setText(u" Ewidencja TYT (%1 tyt.)  %2 zł"_s.arg(QString::number(totals.pages.size()),
                                                           FormatKwota12(totals.total).trimmed()));
}

void TFYRT_TW2::RefreshState()
{
    const TitleStatus &status = title_.status;
    const bool isApproved = status.IsApproved();
    if (isApproved)
        grid_->setFocus(); // before a field that is switched off hands it on to the last one
    grid_->EnableEdit(!isApproved);
    grid_->AboveControl = isApproved ? nullptr : panel_->input(fields_.FindField(u"P5"));
    panel_->EnableAll(!isApproved);
    panel_->DisableField(fields_.FindField(u"P6"));
    const bool isSent = isApproved && status.IsSent();
    CommandStates states;
    const auto enable = [&](const QString &names, bool isEnabled) {
        for (const QString &name : names.split(u' '))
            states[name].isEnabled = isEnabled;
    };
    enable(u"SBtnZatwTW SBtnWstawNrETW TmiGetTWZ SBtnWzTW"_s, !isApproved);
    enable(u"TMIPrintDok SBtnXML"_s, isApproved);
    enable(u"TMIDelZatwTW TMIPotwWys"_s, isApproved && !isSent);
    enable(u"TMIPotwPrzyj"_s, isSent && !status.IsReceiptConfirmed());
    enable(u"TMIDelPotw TMIUwagi"_s, isSent);
    states[u"TMIUwagi"_s].text = remarkCaption(status);
    enable(u"TMIGetBitMaps"_s, formServer().isConfigured());
    enable(u"SBtnEWDUS TMIEWDUS"_s, taxOffices_ && !isApproved);
    commands_.apply(states);
}

void EditTYT2(_TYT &title, const QString &documentName, TPLOAG &tables,
              const WindowServices &services, QWidget *owner, const std::function<void()> &changed)
{
    TFYRT_TW2 window(title, documentName, tables, services, owner);
    window.OnChange = changed;
    window.exec();
}
