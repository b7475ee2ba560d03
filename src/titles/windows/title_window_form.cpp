// The title in the editor's window: its panel and tables, what may be typed there, and what the
// window says of it.
#include "core/money.h"
#include "parties/title_creditor.h"
#include "platform/program_info.h"
#include "titles/windows/part_bar.h"
#include "titles/windows/title_header.h"
#include "titles/windows/title_window.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"
#include "updates/update_server.h"

#include <QCheckBox>
#include <QEvent>
#include <QHeaderView>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QScrollArea>
#include <QScrollBar>
#include <QStyle>
#include <QToolButton>

using namespace Qt::StringLiterals;

// --- The panel and its tables

void TFYRT_TWN::showTitle()
{
    isLoading_ = true;
    partners_ = nullptr; // they go with the panel, which serves the fields of the form
    delete PanUPD_->takeWidget();
    editor_.show();
    makePanel();

    positions_->ClearRows();
    for (const TitlePosition &position : editor_.title().Positions) {
        toRecord(position, positionSet_);
        positions_->AppendRow();
        positions_->RecordToRowNoZeros(positions_->DataRows());
    }
    positions_->GoToCell(2, 1);
    positions_->ClearModified();
    isLoading_ = false;

    setWindowTitle(u"VELT-YRT Wystawianie %1 FORMULARZ: %2"_s.arg(
        editor_.version().label, obligorKindName(editor_.title().obligorKind())));
    refreshMarks();
    refreshState();
    refreshHeader();
    refreshSum();
    setVisiblePositions(leastPositions());
}

void TFYRT_TWN::makePanel()
{
    _TSetP &fields = editor_.form.fields;
    const _TW1 &title = editor_.title();
    panel_ = newPanel(fields);
    panel_->OnFieldCheck = [this](_TRPar &panel) { return checkField(panel); };
    panel_->OnRecordCheck = [this](_TRPar &) { return checkWholeTitle(); };
    panel_->OnFieldAccepted = [this](_TRPar &panel) { fieldAccepted(panel); };
    panel_->NextControl = positions_;
    for (int n = 1; n <= fields.Count(); ++n) {
        panel_->SetFieldHint(
            n, titleFieldHint(title.version(), fields.GetName(n), title.IsManualNal()));
        if (fields.GetName(n).startsWith("pesel"_L1)) // the mouse may leave it, too
            connect(qobject_cast<QLineEdit *>(panel_->input(n)), &QLineEdit::textEdited, this,
                    [this, n](const QString &text) {
                        showFields(editor_.applyPesel(n, text));
                        if (text.size() == editor_.form.fields.GetDesc(n).Width)
                            checkPesel(text);
                    });
    }
    if (const QString page = legalBasisPage(); !page.isEmpty())
        panel_->SetFieldHint(fields.FindField(u"eTW_KPP"), u"Wyszukiwanie kodu: "_s + page);

    std::vector<PartLabel> labels;
    barParts_.clear();
    for (size_t i = 0; i < editor_.form.parts.size(); ++i) {
        const ShownPart &part = editor_.form.parts[i];
        if (!part.title.isEmpty() && part.section->content == TitleSection::Fields)
            panel_->AddSectionTitle(part.firstField, part.title, Look::tint);
        if (part.label.isEmpty())
            continue;
        labels.push_back({part.label, part.hint});
        barParts_.push_back(int(i));
    }
    partBar_->setParts(labels);
    if (editor_.form.hasPartners)
        makePartners();
    makeFieldButtons();
    panel_->RecordToControlsNoZeros();
    panel_->ClearModified();
    panel_->installEventFilter(this);
    PanUPD_->setWidget(panel_);
}

/// Commands that fill a field stand beside it.
void TFYRT_TWN::makeFieldButtons()
{
    fieldButtons_.clear();
    for (const auto &[field, command] :
         {std::pair(u"NrTW"_s, u"SBtnWstawNrETW"_s), std::pair(officeField(), u"SBtnEWDUS"_s),
          std::pair(u"eTW_KPP"_s, u"SBtnTBS_KPP"_s), std::pair(u"eTW_KPP"_s, u"SBtnSearchKPP"_s)}) {
        const int n = editor_.form.fields.FindField(field);
        if (n < 1)
            continue;
        auto *button = new QToolButton(panel_);
        button->setDefaultAction(commands_[command]);
        button->setToolButtonStyle(Qt::ToolButtonTextOnly);
        button->setFocusPolicy(Qt::NoFocus);
        fieldButtons_.push_back({n, button});
    }
}

void TFYRT_TWN::makePartners()
{
    partnersTitle_ = new QLabel(panel_);
    QFont bold = font();
    bold.setBold(true);
    partnersTitle_->setFont(bold);
    for (const ShownPart &part : editor_.form.parts)
        if (part.section->content == TitleSection::Partners)
            partnersTitle_->setText(part.title);

    partners_ = newGrid(partnerSet_, 3, panel_);
    partners_->setObjectName(u"TabWsp"_s);
    partners_->OnCellCheck = [this](_TTabela &grid) { return checkPartner(grid); };
    partners_->ClearRows();
    for (const _TSetP &partner : editor_.title().Partners) {
        partnerSet_ = partner;
        partners_->AppendRow();
        partners_->RecordToRow(partners_->DataRows());
    }
    partners_->ClearModified();
}

bool TFYRT_TWN::eventFilter(QObject *watched, QEvent *event)
{
    if (watched == panel_ && event->type() == QEvent::Resize)
        QMetaObject::invokeMethod(this, &TFYRT_TWN::placeInPanel, Qt::QueuedConnection);
    return QDialog::eventFilter(watched, event);
}

/// The panel lays out its fields alone; what else stands in it finds its room between them.
void TFYRT_TWN::placeInPanel()
{
    int right = 0;
    int lastField = 0;
    for (const auto &[field, button] : fieldButtons_) {
        const QRect box = panel_->input(field)->geometry();
        const int left =
            (std::exchange(lastField, field) == field ? right : box.right()) + Look::gap;
        button->setText(button->defaultAction()->text());
        const int whole = button->sizeHint().width();
        const int room = std::min(whole, panel_->contentsRect().right() - left);
        const int forText = button->fontMetrics().horizontalAdvance(button->text()) + room - whole;
        if (room < whole)
            button->setText(
                button->fontMetrics().elidedText(button->text(), Qt::ElideRight, forText));
        button->setGeometry(left, box.top(), room, box.height());
        right = button->geometry().right();
    }
    if (!partners_)
        return;
    for (const ShownPart &part : editor_.form.parts) {
        if (part.section->content != TitleSection::Partners)
            continue;
        const QRect above = panel_->input(part.firstField - 1)->geometry();
        const int line = above.height();
        const int left = panel_->contentsRect().left();
        const int top = above.bottom() + line / 2;
        const int bottom = panel_->input(part.firstField)->geometry().top() - 2 * line;
        partnersTitle_->setGeometry(left, top, panel_->contentsRect().width(), line);
        partners_->setGeometry(left, top + line, panel_->contentsRect().width(),
                               bottom - top - line);
    }
}

void TFYRT_TWN::makePositionsGrid()
{
    positions_->setObjectName(u"TabNal"_s);
    positions_->setToolTip(u"Tabela należności które należy wskazać w części %1 "_s.arg(
        editor_.version().receivablesPart));
    positions_->HideCol(1); // the form numbers the blocks
    for (int col = 1; col <= positionSet_.Count(); ++col)
        positions_->SetColHint(col,
                               titleFieldHint(editor_.version(), positionSet_.GetName(col), true));
    positions_->OnCellCheck = [this](_TTabela &grid) { return checkPosition(grid, false); };
    positions_->OnRowCheck = [this](_TTabela &grid) { return checkPosition(grid, true); };
    positions_->OnCellAccepted = [this](_TTabela &) {
        refreshSum();
        refreshHeader();
    };
}

// --- From the window into the title

static TitlePosition readPosition(_TTabela &grid, int row)
{
    grid.RowToRecordAt(row);
    return positionFromRecord(grid.FieldSet());
}

std::vector<TitlePosition> TFYRT_TWN::typedPositions()
{
    std::vector<TitlePosition> typed;
    for (int row = 1; row <= positions_->DataRows(); ++row)
        if (!positions_->RowIsEmpty(row))
            typed.push_back(readPosition(*positions_, row));
    return typed;
}

std::vector<_TSetP> TFYRT_TWN::typedPartners()
{
    std::vector<_TSetP> typed;
    for (int row = 1; partners_ && row <= partners_->DataRows(); ++row) {
        if (partners_->RowIsEmpty(row))
            continue;
        partners_->RowToRecordAt(row);
        typed.push_back(partnerSet_);
    }
    return typed;
}

std::function<void()> TFYRT_TWN::store()
{
    _TW1 &title = editor_.title();
    auto takeBack = [&title, fields = title.MainSet, positions = title.Positions,
                     partners = title.Partners] {
        title.MainSet = fields;
        title.Positions = positions;
        title.Partners = partners;
    };
    editor_.take(typedPositions(), typedPartners());
    return takeBack;
}

void TFYRT_TWN::goToPart(int part)
{
    const ShownPart &shown = editor_.form.parts[size_t(barParts_[size_t(part)])];
    switch (shown.section->content) {
    case TitleSection::Fields: {
        // An approved title is only read: no field of it takes the keyboard, and scrolls there.
        const QRect first = panel_->input(shown.firstField)->geometry();
        PanUPD_->verticalScrollBar()->setValue(first.top() - 2 * first.height());
        panel_->FocusField(shown.target);
        break;
    }
    case TitleSection::Partners:
        PanUPD_->ensureWidgetVisible(partners_);
        partners_->setFocus();
        break;
    case TitleSection::Positions: positions_->setFocus(); break;
    }
}

// --- Checks

FieldVerdict TFYRT_TWN::refused(const std::optional<TitleFault> &fault)
{
    if (!fault)
        return 0;
    KomLine_->ShowError(0, fault->text);
    return {FieldVerdict::AlreadyTold, fault->field};
}

void TFYRT_TWN::fillFromOthers(int n)
{
    const QString value = TitleEditor::valueFor(editor_.form.fields, n);
    if (value.isEmpty())
        return;
    panel_->SetFieldText(n, value);
    panel_->MarkModified();
}

FieldVerdict TFYRT_TWN::checkField(_TRPar &panel)
{
    const int n = panel.CurrentField();
    if (panel.IsFieldEmpty(n))
        panel.ControlsToRecord(); // the value may come from a field that was left by the mouse
    fillFromOthers(n);
    return refused(editor_.checks().field(n));
}

FieldVerdict TFYRT_TWN::checkWholeTitle()
{
    const TitleChecks checks = editor_.checks();
    if (const auto fault = checks.wholeTitle())
        return refused(fault);
    for (const int n : checks.doubtfulResponsibilities())
        if (services_.prompter.MessQuestAskOwned(this, checks.responsibilityQuestion(),
                                                 checks.responsibilityCaption(), u"T a k|N i e"_s,
                                                 1, MessageIcon::Question, true) == 1)
            return refused(checks.refusedResponsibility(n));
    return 0;
}

FieldVerdict TFYRT_TWN::checkPosition(_TTabela &grid, bool wholeRow)
{
    if (!wholeRow && grid.RowIsEmpty(grid.CurRow()))
        return 0; // it waits for the next position
    if (!wholeRow)
        grid.RowToRecordAt(grid.CurRow());
    const TitlePosition position = positionFromRecord(grid.FieldSet());
    for (int col = 1; col <= grid.FieldCount(); ++col) {
        if (!wholeRow && col != grid.CurCol())
            continue;
        const auto value = TitleField(int(TitleField::Block) + col - 1);
        const QString fault = positionFault(editor_.version(), position, value);
        if (!fault.isEmpty())
            return refused(TitleFault{fault, col});
    }
    return 0;
}

FieldVerdict TFYRT_TWN::checkPartner(_TTabela &grid)
{
    grid.RowToRecordAt(grid.CurRow());
    const int col = grid.CurCol();
    if (partnerSet_.IsFieldName(u"pesel", col))
        checkPesel(partnerSet_.GetTrimText(col));
    if (const QString value = TitleEditor::valueFor(partnerSet_, col);
        !value.isEmpty() && !grid.RowIsEmpty(grid.CurRow())) {
        partnerSet_.SetText(col, value);
        grid.FieldToCell(col, grid.CurRow());
    }
    return 0;
}

/// The creditor isn't typed here, but stands on the form. Of a damaged file there is nothing.
QStringList TFYRT_TWN::missing()
{
    QStringList missing = editor_.missing();
    const _WierzycielTW creditor = titleCreditor(services_.dataPath).data;
    constexpr std::pair<QStringView, QStringView> needed[] = {
        {u"NazW1", u"#: Nazwa wierzyciela"},
        {u"WKonto", u"#: Rachunek bankowy wierzyciela (\"Załączniki\" -> \"TW-1\" -> "
                    u"\"Dane wierzyciela\")"}};
    for (const auto &[field, name] : needed)
        if (creditor.value(field).isEmpty())
            missing += editor_.version().lettered(name, u'E');
    return missing;
}

bool TFYRT_TWN::isComplete()
{
    panel_->ControlsToRecord();
    for (int n = 1; n <= editor_.form.fields.Count(); ++n)
        fillFromOthers(n); // nobody may have been in it
    if (!panel_->CheckAllFields())
        return false;
    positions_->DropEmptyLastRow();
    return !editor_.version().checksPeriods || positions_->CheckAllRows();
}

// --- What the window says of the title

void TFYRT_TWN::refresh()
{
    refreshState();
    refreshSum();
    refreshHeader();
}

void TFYRT_TWN::refreshHeader()
{
    _TW1 &title = editor_.title();
    const _TSetP &fields = editor_.form.fields;
    const QString number = panel_->GetFieldText(numberField()).trimmed();
    label(u"LabRodzZob"_s)->setText(obligorKindCode(title.obligorKind()).toString());
    label(u"LabNrTW"_s)
        ->setText(
            u"Nr %1 z dnia %2"_s.arg(number.isEmpty() ? u"? ? ? "_s : number,
                                     panel_->GetFieldText(fields.FindField(u"DtTW")).trimmed()));

    header_->showState(title.StatusSet.dates, title.Registered, u"/Przyjęty przez US "_s);
    header_->showUpdated(isChanged(), u"aktualizowano"_s);
    const auto show = [this](const QString &name, bool isThere, const QString &text) {
        label(name)->setText(text);
        label(name)->setVisible(isThere);
    };
    show(u"LabDok_Zmieniony"_s, title.IsChanged(), u"ZMIENIONY (%1)"_s.arg(title.ChangeNr()));
    show(u"LabDok_Dalszy"_s, title.IsFurther(), u"DALSZY (%1)"_s.arg(title.FurtherNr()));
    refreshParts();
}

void TFYRT_TWN::refreshSum()
{
    if (isLoading_)
        return;
    double sum = editor_.title().CalcSumNal();
    if (editor_.title().IsManualNal()) {
        sum = 0;
        for (const TitlePosition &position : typedPositions())
            sum += position.amount;
    }
    _TSetP amount = positionSet_.MakeSubSet(editor_.version()[TitleField::Amount]);
    amount.SetReal(1, sum);
    label(u"LabSumTW"_s)->setText(amount.GetText(1) + u" zł"_s);
}

/// A part is complete when its first field is filled, and no field of it is refused.
void TFYRT_TWN::refreshParts()
{
    const TitleChecks checks = editor_.checks();
    const auto &parts = editor_.form.parts;
    for (size_t i = 0; i < barParts_.size(); ++i) {
        const size_t part = size_t(barParts_[i]);
        bool complete = false;
        if (parts[part].section->content == TitleSection::Fields) {
            const int end = part + 1 < parts.size() ? parts[part + 1].firstField
                                                    : editor_.form.fields.Count() + 1;
            complete = !editor_.form.fields.IsEmptyOrZero(parts[part].target);
            for (int n = parts[part].firstField; complete && n < end; ++n)
                complete = !checks.field(n);
        } else {
            const _TTabela *grid =
                parts[part].section->content == TitleSection::Partners ? partners_ : positions_;
            complete = !grid->IsEmpty();
        }
        partBar_->setComplete(int(i), complete);
    }
}

void TFYRT_TWN::refreshMarks()
{
    for (QAction *kind : kindMenu_->actions())
        kind->setChecked(kind->data().toInt() == int(editor_.title().obligorKind()));
    findChild<QAction *>(u"TMIOpc1"_s)->setChecked(editor_.title().has(TitleMark::OrganInterest));
    for (const PartOption &option : partOptions(editor_.version()))
        findChild<QAction *>(option.name.toString())->setChecked(editor_.isOn(option));
}

/// A changed or further title has its date and number already.
int TFYRT_TWN::firstTypedField() const
{
    constexpr int afterNumber = 3;
    return editor_.commands().changeNumber ? numberField() : afterNumber;
}

/// Which columns of the positions can be typed.
void TFYRT_TWN::refreshLocks()
{
    const TitleCommands may = editor_.commands();
    const bool periodsAreOpen =
        may.editPeriods && (!editor_.version().periodsOpenOnRequest || CBEditTabNal_->isChecked());
    for (int col = 1; col <= positionSet_.Count(); ++col) {
        const bool isPeriod = col > int(TitleField::PeriodFrom) - int(TitleField::Block);
        if (may.editPositions || (isPeriod && periodsAreOpen))
            positionSet_.ClearStateBits(col, FieldState::Locked);
        else
            positionSet_.SetStateBits(col, FieldState::Locked);
    }
    positions_->EnableEdit(may.edit);
}

void TFYRT_TWN::refreshState()
{
    const TitleCommands may = editor_.commands();
    _TSetP &fields = editor_.form.fields;
    if (!may.edit)
        positions_->setFocus(); // before a field that is switched off hands it on to the last one
    panel_->EnableAll(may.edit);
    panel_->DisableField(fields.FindField(u"DtTW"));
    if (!may.changeNumber && !panel_->IsFieldEmpty(numberField())) // the one before may have none
        panel_->DisableField(numberField());

    if (!may.edit)
        CBEditTabNal_->setChecked(false);
    CBEditTabNal_->setEnabled(may.edit);
    editPeriods_->setVisible(editor_.version().periodsOpenOnRequest &&
                             !editor_.title().IsManualNal());
    refreshLocks();
    if (partners_)
        partners_->EnableEdit(may.edit);
    positions_->AboveControl = may.edit ? panel_->input(firstTypedField()) : nullptr;

    kindMenu_->setEnabled(may.edit);
    // An approved title is exported, with options that can still be chosen.
    optionMenu_->setEnabled(may.edit || exportMenu_);
    for (QAction *action : optionMenu_->actions())
        action->setEnabled(may.edit || (exportMenu_ && action == exportMenu_->menuAction()));
    refreshCommands();
    commands_.apply(
        {{u"TMIPrintDok"_s, {.isEnabled = !may.edit}},
         {u"SBtnXML"_s,
          {.isEnabled = !may.edit, .isVisible = editor_.version().exportAs != TitleExport::None}},
         {u"SBtnTBS_KPP"_s, {.isEnabled = may.edit}},
         {u"SBtnSearchKPP"_s, {.isVisible = !legalBasisPage().isEmpty()}},
         {u"TMIRepDtW"_s, {.isEnabled = may.changeNumber}},
         {u"SBtnWstawNrETW"_s, {.isEnabled = may.changeNumber, .isVisible = may.changeNumber}},
         {u"SBtnAddRowTabNal"_s, {.isVisible = may.editPositions}},
         {u"SBtnDelRowTabNal"_s, {.isVisible = may.editPositions}},
         {u"SBtnDelTabNal"_s, {.isVisible = may.editPositions}}});
    for (const auto &[field, button] : fieldButtons_)
        button->setVisible(button->defaultAction()->isVisible());

    if (may.edit)
        panel_->FocusField(firstTypedField());
}

// --- The height of the table of positions

int TFYRT_TWN::leastPositions() const
{
    return editor_.title().IsManualNal() ? 3 : 2;
}

void TFYRT_TWN::setVisiblePositions(int rows)
{
    visiblePositions_ = rows;
    const int frame =
        2 * positions_->frameWidth() + style()->pixelMetric(QStyle::PM_ScrollBarExtent);
    positions_->setFixedHeight(positions_->horizontalHeader()->sizeHint().height() +
                               rows * positions_->rowHeight(0) + frame);
}

void TFYRT_TWN::changeTableSize()
{
    constexpr int most = 12;
    const int all = qMin(positions_->DataRows(), most);
    setVisiblePositions(visiblePositions_ < all ? all : leastPositions());
}
