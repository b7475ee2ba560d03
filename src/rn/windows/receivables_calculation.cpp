// "&OBLICZ": what must be right and what the user is warned of before a document is settled.
#include "calculator/optional_warnings.h"
#include "rates/program_tables.h"
#include "rn/result_texts.h"
#include "rn/windows/breaks_panel.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

/// Steps end at the first fault, which has been told then.
bool ReceivablesWindow::mayCalculate()
{
    return checkRate() && checkDate() && warn();
}

void ReceivablesWindow::calculate()
{
    RnDocument typed = document().shown();
    sortByDates(typed);
    const bool hasPayments = form_->TabW().takesPart();
    std::vector<Payment> keptPayments;
    if (!hasPayments)
        keptPayments = std::exchange(typed.payments, {});
    settlement_ = settle(typed, typed.header.DtBr, TbOds());

    RnDocument shown = settlement_->document;
    if (!hasPayments)
        shown.payments = std::move(keptPayments);
    form_->showResults(shown);
}

ResultLines ReceivablesWindow::resultLines()
{
    const ResultTexts texts = resultTexts(form_->sums(PanLOP_->areApplied()));
    const QString date = DateToText(form_->document().header.DtBr);
    return {.owed = texts.receivables,
            .paid = texts.payments,
            .whole = texts.whole,
            .told = kind_.texts(code_).result.replace(u"%1"_s, date) + texts.whole};
}

// --- Rates

_tabela_odsetek &ReceivablesWindow::TbOds()
{
    const InterestKind kind = ratesOfDocumentKind(code_.interestKind).value_or(InterestKind::US);
    if (kind != InterestKind::UM)
        return tables().rates(kind);
    const double rate = form_->agreedRate(); // that of the document before may still be there
    agreedRate_.SetFixedRate(rate > 0.00999 ? rate : 0);
    return agreedRate_;
}

std::vector<_tabela_odsetek *> ReceivablesWindow::rateTables()
{
    return {&TbOds()};
}

/// Without rates there would be no interest, and nobody would see why.
bool ReceivablesWindow::checkRate()
{
    if (code_.interestKind == InterestKind::NO)
        return true;
    if (!TbOds().segments().empty())
        return true;
    const bool isAgreed = code_.interestKind == InterestKind::UM;
    parts().KomLine.ShowError(0, isAgreed ? u"Niewłaściwa wartość stopy procentowej"_s
                                          : u"Nie znaleziono tabeli stóp procentowych"_s);
    return false;
}

bool ReceivablesWindow::checkDate()
{
    const QString fault = checkSettlementDate(form_->document());
    if (fault.isEmpty())
        return true;
    parts().KomLine.ShowError(0, fault);
    form_->goToField(u"DtBr");
    return false;
}

// --- Warnings

OptionalWarnings *ReceivablesWindow::makeWarnings()
{
    return new OptionalWarnings(
        kind_.options,
        {{u"WarnTabDisc"_s, u"TMIWarnTabDisc"_s,
          u"Po naciśnięciu przycisku \"OBLICZ\" ostrzegaj, gdy tabela odsetkowa zmodyfikowana "
          "przez użytkownika"_s,
          u"***  Uwaga %1 zmodyfikowana przez użytkownika   ***"_s.arg(kind_.usersTable.inCaption)},
         {u"WarnZazn"_s, u"TMIWarnZazn"_s,
          u"Po naciśnięciu przycisku \"OBLICZ\" ostrzegaj, gdy w \"Tabeli należności\" lub "
          "\"Tabeli wpłat\"  wyłączono pozycje z obliczeń"_s,
          u"***  Uwaga w zestawie danych są pozycje wyłączone z obliczeń   ***"_s},
         {u"WarnLOP"_s, u"TMIWarnLOP"_s,
          u"Po naciśnięciu przycisku \"OBLICZ\" ostrzegaj, gdy zastosowano okresy przerw w "
          "naliczaniu odsetek"_s,
          u"***  Uwaga zastosowano okresy przerw w naliczniu odsetek   ***"_s}},
        services(), this);
}

bool ReceivablesWindow::warn()
{
    const _opis_TBS *table = TbOds().table();
    if (table && table->state() == _opis_TBS::User &&
        !warnings_->mayGoOn(
            u"WarnTabDisc"_s,
            u"W obliczeniach odsetek wykorzystywana będzie %1 zmodyfikowana przez użytkownika\n\n"
            "Należy upewnić się, że ta tabela jest poprawna/aktualna: kliknij \"Tabela stóp %\" "
            "lub na głównej planszy programu\n"
            "wybierz: \"Opcje\"->\"Tabele stóp procentowych i parametrów\"->\"%2\"\n\n"
            "Czy kontynuować obliczenia z wykorzystaniem tabeli zmodyfikowanej użytkownika ?"_s.arg(
                kind_.usersTable.inText, kind_.usersTable.inMenu)))
        return false;

    const QString excluded = excludedRowsQuestion({&form_->TabN(), &form_->TabW()});
    if (!excluded.isEmpty() && !warnings_->mayGoOn(u"WarnZazn"_s, excluded))
        return false;

    return !PanLOP_->areApplied() ||
           warnings_->mayGoOn(u"WarnLOP"_s,
                              u"W obliczeniach będą stosowane okresy przerw w naliczaniu "
                              "odsetek\n\nCzy kontynuować obliczenia ?"_s);
}
