#include "sn/windows/sn_form.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "sn/instalment_columns.h"

using namespace Qt::StringLiterals;

namespace
{

_TSetP headerFields()
{
    _TSetP fields = instalmentFields(DebtFields::RealEstate)
                        .MakeSubSet(u"NazDok DtBr DtDC DtUM kwtSR StPrc WspPrc");
    for (int n = 1; n <= fields.Count(); ++n)
        fields.ClearOptions(n, TextOption::NPT); // what is missing is told in words of its own
    fields.SetOptions(fields.FindField(u"DtUM"), TextOption::NL);
    return fields;
}

} // namespace

SnForm::SnForm(const CalculatorParts &parts)
    : InstalmentForm(parts, DebtKind::SN, headerFields())
{
    ParDok_->OnFieldCheck = [this](_TRPar &panel) -> FieldVerdict {
        const int current = panel.CurrentField();
        const bool isAmount = NagDok_.GetDesc(current).ValueType == ValueType::ZD;
        return isAmount && !panel.IsFieldEmpty(current) && NagDok_.GetReal(current) <= leastAmount
                   ? FieldVerdict::WrongValue
                   : 0;
    };
}

void SnForm::setHint(QStringView headerField, QStringView caption, QStringView hint)
{
    NagDok_.SetCaption(field(headerField), caption);
    ParDok_->SetFieldHint(field(headerField), hint.toString());
}

void SnForm::setCode(const SnCode &code)
{
    useCode(code.text());
    const bool isSale = code.kind == DebtKind::SN;
    const bool isLevy = code.kind == DebtKind::OA;
    setHint(u"NazDok", u"Dokument", u"Opis dokumentu - do 52 znaków");
    setHint(u"DtBr", u"Rozliczenie na",
            u"Data na którą mają zostać naliczone odsetki ustawowe i przeprowadzone rozliczenie");
    setHint(u"StPrc", u"Stopa %",
            u"Stopa procentowa wg której mają zostać obliczone odsetki od należności głównej.");
    setHint(u"WspPrc", u"Współcz. %", u"Współczynnik procentowy  stopy procentowej");
    setHint(u"DtDC", u"Data decyzji", {});
    setHint(u"DtUM", firstDayCaption(code.kind),
            isSale   ? u"Termin zapłaty-Data uruchomienia kredytu - Data umowy/aktu notarialnego"
            : isLevy ? u"Data powstania obowiązku wnoszenia opłaty adiacenckiej"
                     : u"Data wymagalności obowiązku zwrotu odszkodowania");
    if (isSale) {
        setHint(u"kwtSR", u"Cena sprzedaży ",
                u"Kwota należności podlegającej rozłozeniu na raty (niezapłacona część ceny)");
    } else {
        setHint(u"kwtSR", isLevy ? u"Opłata" : u"Całkowita kwota zwrotu ",
                u"Kwota należności podlegającej rozłożeniu na raty)");
    }
    const bool isFixed = code.capitalInterest == InterestKind::UM;
    ParDok_->ShowField(field(u"DtDC"), isLevy);
    ParDok_->ShowField(field(u"StPrc"), isFixed);
    ParDok_->ShowField(field(u"WspPrc"), !isFixed);
    ParDok_->Relayout();

    owed().useColumns(instalmentColumns(code.kind, code.onInstalments));
    owed().setTitle(u"&1  Tabela R A T:"_s);
    paid().setTitle(u"&2  Tabela WPŁAT:"_s);
}

/// No coefficient means the whole rates, also in a document that is opened.
void SnForm::completeHeader()
{
    const int share = field(u"WspPrc");
    if (!ParDok_->input(share)->isHidden() && IsZeroAmount(NagDok_.GetReal(share)))
        ParDok_->SetFieldText(share, FormatKwota12(100).trimmed());
}
