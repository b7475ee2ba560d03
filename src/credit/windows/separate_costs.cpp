#include "credit/windows/separate_costs.h"

#include "calculator/entry_rows.h"
#include "core/dictionary.h"
#include "credit/credit_fields.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QToolBar>

using namespace Qt::StringLiterals;

namespace
{

constexpr TableColumn columns[] = {
    {u"Typ", {}, u"Typ  opłaty, np.  OR - opłata wnoszona w odstępach rocznych"},
    {u"kwtPOKD", {}, u" Kwota kosztu - suma wnoszonych opłat"},
    {u"LOP", {}, u" Liczba opłat w okresie kredytowania "},
    {u"TerZ", {}, u"Termin wniesienia pierwszej opłaty"},
    {u"NazKD"},
};

const SlownikHandle &costTypes()
{
    static const SlownikHandle types = codeList(u"Typ"_s, u"Typ  opłaty."_s,
                                                {{u"OR"_s, u"Opłaty wnoszone co rocznie"_s},
                                                 {u"OM"_s, u"Opłaty wnoszone co miesięcznie"_s},
                                                 {u"OP"_s, u"Opłata pojedyncza"_s}});
    return types;
}

_TSetP typedFields()
{
    _TSetP fields = layoutOf<CreditCost>();
    fields.SetDictHandle(fields.FindField(u"Typ"), &costTypes());
    for (int n = 1; n <= fields.Count(); ++n)
        fields.ClearOptions(n, TextOption::NPT);      // an empty row is none
    fields.SetEditWidth(fields.FindField(u"Typ"), 5); // with the arrow of its list
    fields.SetEditWidth(fields.FindField(u"NazKD"), 26);
    return fields;
}

} // namespace

SeparateCosts::SeparateCosts(const CalculatorParts &parts)
    : EntryTable({.name = u"KOSZTÓW"_s, .marked = {}}, typedFields(), columns, parts)
    , parts_(parts)
{
    setTitle(u"KOSZTY OPŁACANE OSOBNO - Specyfikacja wnoszonych opłat ."_s);
    setToolTip(u"Dane tej tabeli są wykorzystywane w obliczeniach RRSO"_s);
    setWideColumn(u"NazKD");
    grid().setObjectName(u"TabKD"_s);
    grid().OnMark = {}; // all of them count
    grid().OnCellCheck = [](_TTabela &grid) -> FieldVerdict {
        return grid.FieldSet().GetReal(grid.CurCol()) < 0 ? FieldVerdict::WrongValue : 0;
    };

    bar()
        .addAction(Look::icon(u"clear"_s), u"Usuń dane tabeli kosztów"_s, this,
                   &SeparateCosts::SbtnClearTabClick)
        ->setObjectName(u"SBtnClearTab"_s);
    bar()
        .addAction(Look::icon(u"row-delete"_s), u"Usuń wiersz"_s, this, &SeparateCosts::DelRowClick)
        ->setObjectName(u"SBtnUsunWiersz"_s);
}

void SeparateCosts::SbtnClearTabClick()
{
    if (grid().IsEmpty())
        return;
    setCosts({});
    parts_.result.outdate();
    parts_.changes.note();
}

void SeparateCosts::DelRowClick()
{
    const int row = grid().CurRow();
    if (grid().RowIsEmpty(row) ||
        parts_.services.prompter.mayLose(u"Czy w TABELI usunąć wiersz nr: \"%1\""_s.arg(row), {},
                                         u"Aktualizacja tabeli."_s))
        grid().DeleteRow(row);
}

std::vector<CreditCost> SeparateCosts::costs()
{
    return typedRows<CreditCost>(*this, {layoutOf<CreditCost>(), columns});
}

void SeparateCosts::setCosts(const std::vector<CreditCost> &costs)
{
    showRows<CreditCost>(*this, {layoutOf<CreditCost>(), columns}, costs, Results::Hidden);
}

bool SeparateCosts::check(PackedDate earliest)
{
    grid().OnRowCheck = [this, earliest](_TTabela &grid) {
        return checkRow(grid.FieldSet(), earliest);
    };
    return grid().IsEmpty() || grid().CheckAllRows();
}

FieldVerdict SeparateCosts::checkRow(const _TSetP &row, PackedDate earliest) const
{
    const int dateColumn = row.FindField(u"TerZ");
    if (row.GetReal(row.FindField(u"kwtPOKD")) < 0)
        return {FieldVerdict::WrongValue, row.FindField(u"kwtPOKD")};
    if (row.IsAllEmpty())
        return 0;
    for (const int needed : {row.FindField(u"Typ"), dateColumn})
        if (row.IsEmptyOrZero(needed))
            return {FieldVerdict::MissingValue, needed};
    if (row.GetDate(dateColumn) >= earliest)
        return 0;
    parts_.KomLine.ShowError(0, u"Data opłaty jest wcześniejsza od daty "_s + DateToText(earliest));
    return {FieldVerdict::AlreadyTold, dateColumn};
}
