// "&OBLICZ": what must be right and what the user is warned of before a document is settled.
#include "calculator/optional_warnings.h"
#include "rates/program_tables.h"
#include "rn/result_texts.h"
#include "rn/windows/breaks_panel.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

bool ReceivablesWindow::makeSettlement()
{
    if (!checkDate())
        return false;
    SettledDocument settled = settleDocument(countedDocument().shown(), tables());
    if (!settled.settlement) {
        parts().KomLine.ShowError(0, settled.fault.whole());
        if (!settled.fault.field.isEmpty() && settled.fault.table == SettlementFault::Header)
            form_->goToField(settled.fault.field);
        return false;
    }
    if (!warn())
        return false;
    settlement_ = std::move(settled.settlement);
    return true;
}

void ReceivablesWindow::showResults()
{
    form_->showResults(settlement_->document);
}

ResultLines ReceivablesWindow::resultLines()
{
    if (!settlement_)
        return {};
    ResultSums sums = sumsOf(*settlement_);
    sums.ignoresBreaks = !sums.hasBreaks && !PanLOP_->rows().empty();
    const ResultTexts texts = resultTexts(sums);
    const QString date = DateToText(form_->document().header.DtBr);
    return {.owed = texts.receivables,
            .paid = texts.payments,
            .whole = texts.whole,
            .told = kind_.texts(code_).result.replace(u"%1"_s, date) + texts.told +
                    lateInstalments(*settlement_, services().calendar.today())};
}

// --- Rates

_tabela_odsetek &ReceivablesWindow::TbOds()
{
    rates_ = tables().ratesOfDocument(code_.interestKind, form_->agreedRate());
    return rates_;
}

std::vector<_tabela_odsetek *> ReceivablesWindow::rateTables()
{
    return {&TbOds()};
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

    return warnings_->mayExcludeRows({&form_->TabN(), &form_->TabW()}) &&
           (!PanLOP_->areApplied() ||
            warnings_->mayGoOn(u"WarnLOP"_s,
                               u"W obliczeniach będą stosowane okresy przerw w naliczaniu "
                               "odsetek\n\nCzy kontynuować obliczenia ?"_s));
}
