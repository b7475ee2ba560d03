#include "kk/windows/credit_form.h"

#include "core/calendar.h"
#include "core/dictionary.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "credit/windows/credited_amount.h"

using namespace Qt::StringLiterals;

namespace
{

const SlownikHandle &scheduleTypes()
{
    static const SlownikHandle types = codeList(u"Typ"_s, u"Typ harmonogramu"_s,
                                                {{u"WM"_s, u"Własny wg równych m-cy"_s},
                                                 {u"WD"_s, u"Własny wg dni"_s},
                                                 {u"ZM"_s, u"Zewnętrzny wg równych m-cy"_s},
                                                 {u"ZD"_s, u"Zewnętrzny wg dni"_s}});
    return types;
}

_TSetP headerFields()
{
    _TSetP fields = instalmentFields(DebtFields::Credit)
                        .MakeSubSet(u"NazDok DtBr DtUM UKRED POKP POKK POKD kwtSR StPrc MrPrc "
                                    "TypHR NrHR DtHR");
    for (int n = 1; n <= fields.Count(); ++n)
        fields.ClearOptions(n, TextOption::NPT); // what is missing is told in words of its own
    fields.SetCaption(fields.FindField(u"kwtSR"), u"Kwota kredytowana");
    fields.SetCaption(fields.FindField(u"DtBr"), u"Rozliczenie na");
    fields.SetEditWidth(fields.FindField(u"NazDok"), 40); // so much of it stays beside a date
    const int type = fields.FindField(u"TypHR");
    fields.SetDictHandle(type, &scheduleTypes());
    fields.SetEditWidth(type, 5); // with the arrow of its list
    return fields;
}

constexpr FieldHint headerHints[] = {
    {u"NazDok", u" Opis dokumentu - do 54 znaków"},
    {u"DtBr", u" Data na którą ma zostać przeprowadzone rozliczenie wpłat jak również naliczone "
              "odsetki ustawowe"},
    {u"DtUM", u" Data uruchomienia kredytu "},
    {u"UKRED", u" Kwota udzielonego kredytu wynikająca z umowy."},
    {u"POKP", u" Koszty pozaodsetkowe które pomniejszają kwotę kredytu przekazywaną "
              "kredytobiorcy."},
    {u"POKK", u" Koszty pozaodsetkowe które powiększają  kwotę kredytu."},
    {u"POKD", u" Opłaty związane z tymi kosztami wnoszone są osobno."},
    {u"kwtSR", u" Kwota kredytowana=całkowita kwota kredytu + pozaodsetkowe kredytowane koszty "
               "kredytu. "},
    {u"StPrc", u" Roczna stopa procentowa odsetek od niespłaconej części kwoty kredytowanej"},
    {u"MrPrc", u" Marża dodawana do stopy procentowej odsetek od niespłaconej części kwoty "
               "kredytowanej lub raty kapitału"},
    {u"TypHR", u" Typ harmonogramu: WM-Własny/równe miesiące , ZM-Zewnętrzny równe miesiące lub "
               "raty kapitału"},
};

/// The day on which an instalment is due is not the one of its schedule. Without both nothing was
/// moved.
bool isMoved(const _TTabela &grid, int row)
{
    const int planned = grid.FieldSet().FindField(u"TerS");
    const int due = grid.FieldSet().FindField(u"TerZ");
    return !grid.CellIsEmpty(planned, row) && !grid.CellIsEmpty(due, row) &&
           grid.cellText(planned, row) != grid.cellText(due, row);
}

} // namespace

CreditForm::CreditForm(const CalculatorParts &parts, const Calendar &workDays)
    : InstalmentForm(parts, DebtKind::KK, headerFields())
{
    setUpHeader();
    setUpInstalments(workDays);
    owed().setTitle(u"&1  Tab. HARMONOGRAMU:"_s);
    paid().setTitle(u"&2  Tab. WPŁAT:"_s);
}

void CreditForm::setUpHeader()
{
    ParDok_->SetFieldHints(headerHints);
    ParDok_->OnFieldCheck = [this](_TRPar &panel) { return checkField(panel); };
    ParDok_->OnRecordCheck = [this](_TRPar &) { return checkHeader(); };
    ParDok_->OnFieldAccepted = [this](_TRPar &) { Q_EMIT headerAccepted(); };
}

void CreditForm::setUpInstalments(const Calendar &workDays)
{
    _TTabela &grid = owed().grid();
    const int planned = grid.FieldSet().FindField(u"TerS");
    const int due = grid.FieldSet().FindField(u"TerZ");
    grid.WhyLocked = u"Harmonogram odblokuje przycisk \"Zablokowany\", a do wpłat prowadzi Alt+2"_s;
    grid.OnCellCheck = [this](_TTabela &of) { return checkCell(of); };
    owed().onCellChanged = [this](_TTabela &of) { completeRow(of); };
    grid.OnCellColour = [&grid, &workDays, planned, due, usual = grid.OnCellColour](int col,
                                                                                    int row) {
        constexpr QColor dayOff(0xFF, 0xDD, 0xE1);
        constexpr QColor moved(0xDD, 0xDF, 0xE2);
        if (row > 0 && col == planned) {
            const PackedDate date = TextToDate(grid.cellText(col, row));
            if (date != 0 && !workDays.isWorkDay(unpacked(date)))
                return dayOff;
        }
        if (row > 0 && col == due && isMoved(grid, row))
            return moved;
        return usual(col, row);
    };
}

void CreditForm::setCode(const CreditCode &code)
{
    useCode(code.text());
    const bool isFixed = code.interestKind == InterestKind::UM;
    ParDok_->ShowField(field(u"StPrc"), isFixed);
    ParDok_->ShowField(field(u"MrPrc"), !isFixed);
    ParDok_->Relayout();
}

/// The name and the day of the settlement say nothing of the schedule.
void CreditForm::setLocked(bool isLocked)
{
    for (int n = 1; n <= NagDok_.Count(); ++n)
        if (n != field(u"NazDok") && n != field(u"DtBr"))
            ParDok_->EnableField(n, !isLocked);
    owed().grid().EnableEdit(!isLocked);
}

int CreditForm::movedDueDates() const
{
    const _TTabela &grid = owed().grid();
    int count = 0;
    for (int row = 1; row <= grid.DataRows(); ++row)
        count += isMoved(grid, row);
    return count;
}

// --- While it is typed

FieldVerdict CreditForm::checkField(_TRPar &panel)
{
    const int current = panel.CurrentField();
    if (NagDok_.GetDesc(current).ValueType == ValueType::ZD && NagDok_.GetReal(current) < 0)
        return FieldVerdict::WrongValue;
    const QString fault =
        keepCreditedAmount(panel, NagDok_, {field(u"UKRED"), field(u"POKK"), field(u"kwtSR")});
    return fault.isEmpty() ? FieldVerdict() : refused(fault, current);
}

FieldVerdict CreditForm::checkCell(_TTabela &grid)
{
    const int current = grid.CurCol();
    grid.RowToRecordAt(grid.CurRow());
    const _TSetP &row = grid.FieldSet();
    if (row.GetDesc(current).ValueType == ValueType::ZD && row.GetReal(current) < 0)
        return FieldVerdict::WrongValue;
    const double principal = row.GetReal(row.FindField(u"kwtN"));
    const double interest = row.GetReal(row.FindField(u"odsKAP"));
    const double total = row.GetReal(row.FindField(u"kwtR"));
    if (current == row.FindField(u"kwtR") && principal != 0 && interest != 0 && total != 0 &&
        !IsZeroAmount(total - interest - principal))
        return refused(u"Niezgodność kwoty raty z sumą części kapitałowej i odsetkowej. "_s,
                       current);
    const int planned = row.FindField(u"TerS");
    const int due = row.FindField(u"TerZ");
    const bool follows = current == planned && grid.cellText(due, grid.CurRow()) ==
                                                   grid.TextBeforeEdit(); // completeRow moves it
    if ((current == planned || current == due) && row.GetDate(due) != 0 && !follows &&
        row.GetDate(planned) > row.GetDate(due))
        return refused(
            u"Nieprawidłowa data. Termin spł. nie może być późniejszy niż Termin zapł."_s, current);
    return 0;
}

/// What follows from the changed cell: the total from its parts, the due date from the schedule.
void CreditForm::completeRow(_TTabela &grid)
{
    const int number = grid.CurRow();
    const int current = grid.CurCol();
    grid.RowToRecordAt(number);
    _TSetP &row = grid.FieldSet();
    const int principal = row.FindField(u"kwtN");
    const int interest = row.FindField(u"odsKAP");
    const int planned = row.FindField(u"TerS");
    const int due = row.FindField(u"TerZ");
    if (current == principal || current == interest) {
        const double total = RoundKwota(row.GetReal(principal) + row.GetReal(interest));
        grid.SetCellText(number, row.FindField(u"kwtR"), FormatKwota12(total));
    }
    const bool follows = current == planned && grid.cellText(due, number) == grid.TextBeforeEdit();
    if (row.GetDate(planned) != 0 && (row.GetDate(due) == 0 || follows))
        grid.SetCellText(number, due, DateToText(row.GetDate(planned)));
}

// --- Before it is settled

FieldVerdict CreditForm::checkHeader()
{
    for (int n = 1; n <= NagDok_.Count(); ++n)
        if (NagDok_.GetDesc(n).ValueType == ValueType::ZD && NagDok_.GetReal(n) < 0)
            return {FieldVerdict::WrongValue, n};
    return 0;
}

/// The credited amount is not always typed: it follows from the others.
void CreditForm::completeHeader()
{
    const int credited = field(u"kwtSR");
    const double right =
        RoundKwota(NagDok_.GetReal(field(u"UKRED")) + NagDok_.GetReal(field(u"POKK")));
    if (IsZeroAmount(NagDok_.GetReal(credited)))
        ParDok_->SetFieldText(credited, FormatKwota12(right));
}
