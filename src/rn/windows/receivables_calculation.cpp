// "&OBLICZ": what must be right and what the user is warned of before a document is settled.
#include "calculator/optional_warnings.h"
#include "rates/program_tables.h"
#include "rn/result_texts.h"
#include "rn/windows/breaks_panel.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

/// Steps end at the first fault, which has been told then. Until all is right, nothing changes.
void TFYRT_RN::SBtnObliczClick()
{
    KomLine_->Clear();
    RnDocument typed = document().shown();
    if (!checkRate(typed) || !form_->check())
        return;
    typed = document().shown();
    if (!checkDate(typed) || !warn())
        return;

    sortByDates(typed);
    const bool hasPayments = form_->TabW().takesPart();
    std::vector<Payment> keptPayments;
    if (!hasPayments)
        keptPayments = std::exchange(typed.payments, {});
    settlement_ = settle(typed, typed.header.DtBr, Profile::Window, TbOds());
    usedRates_ = TbOds().GetRates();

    RnDocument shown = settlement_->document;
    if (!hasPayments)
        shown.payments = std::move(keptPayments);
    form_->showResults(shown);
    result_.set(ResultState::Current);
    refresh();
    form_->goToFirstCell();
    KomLine_->ShowNotice(QString(14, u' ') + resultTexts(form_->sums(PanLOP_->areApplied())).whole);
}

/// Without rates there would be no interest, and nobody would see why.
bool TFYRT_RN::checkRate(const RnDocument &document)
{
    if (code_.interestKind == InterestKind::NO)
        return true;
    const bool isAgreed = code_.interestKind == InterestKind::UM;
    if (isAgreed)
        agreedRate_.SetFixedRate(document.header.StPrc > 0.00999 ? document.header.StPrc : 0);
    if (!TbOds().segments().empty())
        return true;
    KomLine_->ShowError(0, isAgreed ? u"Niewłaściwa wartość stopy procentowej"_s
                                    : u"Nie znaleziono tabeli stóp procentowych"_s);
    return false;
}

bool TFYRT_RN::checkDate(const RnDocument &document)
{
    const QString fault = checkSettlementDate(document);
    if (fault.isEmpty())
        return true;
    KomLine_->ShowError(0, fault);
    form_->goToDate();
    return false;
}

// --- Warnings

OptionalWarnings *TFYRT_RN::makeWarnings()
{
    return new OptionalWarnings(
        optionsKey.toString(),
        {{u"WarnTabDisc"_s, u"TMIWarnTabDisc"_s,
          u"Po naciśnięciu przycisku \"OBLICZ\" ostrzegaj, gdy tabela odsetkowa zmodyfikowana "
          "przez użytkownika"_s,
          u"***  Uwaga tabela odsetkowa zmodyfikowana przez użytkownika   ***"_s},
         {u"WarnZazn"_s, u"TMIWarnZazn"_s,
          u"Po naciśnięciu przycisku \"OBLICZ\" ostrzegaj, gdy w \"Tabeli należności\" lub "
          "\"Tabeli wpłat\"  wyłączono pozycje z obliczeń"_s,
          u"***  Uwaga w zestawie danych są pozycje wyłączone z obliczeń   ***"_s},
         {u"WarnLOP"_s, u"TMIWarnLOP"_s,
          u"Po naciśnięciu przycisku \"OBLICZ\" ostrzegaj, gdy zastosowano okresy przerw w "
          "naliczaniu odsetek"_s,
          u"***  Uwaga zastosowano okresy przerw w naliczniu odsetek   ***"_s}},
        services_, this);
}

bool TFYRT_RN::warn()
{
    const _opis_TBS *table = TbOds().table();
    if (table && table->state() == _opis_TBS::User &&
        !warnings_->mayGoOn(
            u"WarnTabDisc"_s,
            u"W obliczeniach odsetek wykorzystywana będzie tabela odsetkowa zmodyfikowana przez "
            "użytkownika\n\n"
            "Należy upewnić się, że ta tabela jest poprawna/aktualna: kliknij \"Tabela stóp %\" "
            "lub na głównej planszy programu\n"
            "wybierz: \"Opcje\"->\"Tabele stóp procentowych i parametrów\"->\"Wybrać tabelę\"\n\n"
            "Czy kontynuować obliczenia z wykorzystaniem tabeli zmodyfikowanej użytkownika ?"_s))
        return false;

    const int receivables = form_->TabN().grid().rows().MarkedCount();
    const int payments = form_->TabW().grid().rows().MarkedCount();
    if (receivables + payments > 0 &&
        !warnings_->mayGoOn(u"WarnZazn"_s,
                            excludedRowsQuestion({{u"Tabeli należności"_s, receivables},
                                                  {u"Tabeli wpłat"_s, payments}})))
        return false;

    return !PanLOP_->areApplied() ||
           warnings_->mayGoOn(u"WarnLOP"_s,
                              u"W obliczeniach będą stosowane okresy przerw w naliczaniu "
                              "odsetek\n\nCzy kontynuować obliczenia ?"_s);
}
