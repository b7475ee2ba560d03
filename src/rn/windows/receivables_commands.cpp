// The commands of the receivables calculator: their names, the lists on its bar, and what those do
// that need no part of their own. A command without a routine is shown, but disabled.
#include "calculator/calculator_bar.h"
#include "parties/windows/debtor_dialog.h"
#include "print/windows/report_display.h"
#include "rates/program_tables.h"
#include "rn/windows/breaks_panel.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QComboBox>

#include <utility>

using namespace Qt::StringLiterals;

void ReceivablesWindow::addCommands()
{
    const auto add = [this](const QString &name, const QString &text, const QString &icon = {},
                            const CommandSet::Routine &routine = {},
                            const QKeySequence &keys = {}) {
        return commands().add({.name = name, .text = text, .icon = icon, .keys = keys}, routine);
    };
    const auto addSwitch = [&](const QString &name, const QString &text,
                               const CommandSet::Routine &routine = {}, const QString &icon = {}) {
        commands().add({.name = name, .text = text, .icon = icon, .isSwitch = true}, routine);
    };

    // The bar at the top
    add(u"DispTabOds"_s, u"Tabela stóp  %"_s, u"text"_s, [this] { DispTabOdsClick(); });
    addHelp({u"TBtnHelpZW"_s, u"INFO - Zaliczanie wplat"_s, kind_.allocationHelp});
    addSwitch(
        u"SBtnHarmonogram"_s, u"Harmonogram"_s,
        [this] { showInstalments(commands()[u"SBtnHarmonogram"_s]->isChecked()); }, u"calendar"_s);

    // Results
    add(u"SBtnPrintTN"_s, u"Menu wydruków dla tabeli"_s, u"print"_s);
    add(u"SBtnPrintTW"_s, u"Menu wydruków dla tabeli  wplat"_s, u"print"_s);
    add(u"TMIDispRN"_s, u"Wyświetl:  Kartę rozliczeń  dokumentu"_s);
    add(u"TMIPrintRN"_s, u"Drukuj:      Kartę rozliczeń  dokumentu"_s);
    add(u"TMIDispKRN"_s, u"Wyświetl:  Kartę szczegółowych rozliczeń należności dokumentu"_s,
        u"cards"_s);
    add(u"TMIPrintKRN"_s, u"Drukuj:      Kartę szczegółowych rozliczeń należności dokumentu"_s);
    add(u"TmiDispRozlW"_s, u"Wyświetl:  Kartę szczegółowych rozliczeń  wpłat dokumentu"_s,
        u"cards"_s)
        ->setToolTip(u"Wywietl Kartę szczegółowych rozliczeń wpłat  dokumentu"_s);
    add(u"TMIPrintRozlW"_s, u"Drukuj:      Kartę szczegółowych rozliczeń wpłat dokumentu"_s);

    add(u"TMiSumDok"_s, u"Z&BIORÓWKI"_s, {}, {}, Qt::CTRL | Qt::Key_F11);

    // The view
    for (const RnView &view : kind_.views) {
        addSwitch(view.menuItem.toString(), view.caption.toString(), [this, &view] {
            changeCode(view.isOf(code_) ? code_ : kind_.inView(code_, view));
        });
    }
    addSwitch(u"TMIWidokOdp"_s, u"Kolumny \"Odpisy\" w tabeli należności"_s,
              [this] { TMIWidokOdpClick(); });
    addSwitch(u"TMIWidokZwroty"_s, u"Kolumny \"Zwroty\" w tabeli wpłat"_s,
              [this] { TMIWidokZwrotyClick(); });
    addSwitch(u"TMIWidokLOP"_s, u"Stosuj okresy przerw w obliczaniu odsetek"_s,
              [this] { TMIWidokLOPClick(); });

    // Breaks and the debtor
    add(u"TBtnLOP"_s, u"Przerwy"_s, u"calendar"_s, [this] {
        PanLOP_->show();
    })->setToolTip(u"Aktualizacja okresów przerw w naliczaniu odsetek"_s);
    add(u"TBtnPlt"_s, u"Zobowiązany"_s, {}, [this] {
        AcPltExecute();
    })->setToolTip(u"Dane adresowe zobowiązanego"_s);
    add(u"AcPlt"_s, u"Edycja danych zobowiązanego"_s, {}, [this] { AcPltExecute(); });
    add(u"AcDelPlt"_s, u"Usuń dane zobowiązanego"_s, {}, [this] { AcDelPltExecute(); });
}

// --- Interest, payments and views

void ReceivablesWindow::addLists()
{
    QStringList interest;
    for (const InterestKind kind : offeredInterest())
        interest += offeredInterestName(kind);
    QStringList modes;
    for (int mode = 0; mode <= int(AllocationMode::InterestFirstSingle); ++mode)
        modes += offeredModeName(AllocationMode(mode));
    CBTbOds_ = bar().addList({.name = u"CBTbOds"_s,
                              .caption = u"OD&SETKI:"_s,
                              .hint = u"Wybór tabeli stóp procentowych"_s,
                              .lines = interest,
                              .stretch = 3},
                             {commands()[u"DispTabOds"_s]});
    ComboBoxSRozl_ = bar().addList({.name = u"ComboBoxSRozl"_s,
                                    .caption = u"&ZALICZANIE WPŁAT:"_s,
                                    .hint = u"Zaliczanie wpłat"_s,
                                    .lines = modes,
                                    .stretch = 2},
                                   {commands()[u"TBtnHelpZW"_s], commands()[u"SBtnHarmonogram"_s]});
    connect(CBTbOds_, &QComboBox::activated, this, &ReceivablesWindow::CBTbOdsChange);
    connect(ComboBoxSRozl_, &QComboBox::activated, this, &ReceivablesWindow::ComboBoxSRozlChange);
}

void ReceivablesWindow::CBTbOdsChange(int line)
{
    changeCode(withInterest(code_, offeredInterest()[size_t(line)]));
}

void ReceivablesWindow::ComboBoxSRozlChange(int line)
{
    CalcCode code = code_;
    code.mode = AllocationMode(line);
    changeCode(code);
}

static constexpr QStringView writeOffs = u"kwtODP dtODP DtFKODP OpisODP";
static constexpr QStringView refunds = u"kwtZwrt dtZwrt OpisZwrt";

void ReceivablesWindow::TMIWidokOdpClick()
{
    switchColumns(&CalcCode::writeOffColumns, form_->TabN(), u"kwtODP", writeOffs,
                  u"Tabela N zawiera kwoty odpisów należności."_s,
                  u"Czy usunąć z tabeli kolumny \"Odpisy\" wraz z danymi ?"_s,
                  u"Usuwanie kolumn \"Odpisy\" z Tabeli N"_s);
}

void ReceivablesWindow::TMIWidokZwrotyClick()
{
    switchColumns(&CalcCode::refundColumns, form_->TabW(), u"kwtZwrt", refunds,
                  u"Tabela \"Wpłat\" zawiera kwoty zwrotów wpłat."_s,
                  u"Czy usunąć z tabeli kolumny \"Zwroty\" wraz z danymi ?"_s,
                  u"Usuwanie kolumn \"Zwroty\" z Tabeli \"Wpłaty\""_s);
}

/// Columns take along what stands in them: amounts only when the user wants that.
void ReceivablesWindow::switchColumns(bool CalcCode::*columns, EntryTable &table,
                                      QStringView amounts, QStringView all, const QString &warning,
                                      const QString &question, const QString &caption)
{
    CalcCode code = code_;
    if (!(code.*columns)) {
        code.*columns = true;
    } else if (!table.hasValues(amounts) ||
               services().prompter.mayLose(warning, question, caption)) {
        table.clearColumns(all);
        code.*columns = false;
    }
    changeCode(code);
}

/// Rows bring along what they had in columns that are off here. It would count for nothing, and go
/// with the next calculation.
void ReceivablesWindow::showPastedColumns()
{
    CalcCode code = code_;
    code.writeOffColumns = code.writeOffColumns || form_->TabN().hasValues(writeOffs);
    code.refundColumns = code.refundColumns || form_->TabW().hasValues(refunds);
    if (code != code_)
        changeCode(code);
}

void ReceivablesWindow::TMIWidokLOPClick()
{
    KomLine().Clear();
    const bool isWanted = commands()[u"TMIWidokLOP"_s]->isChecked();
    PanLOP_->setVisible(isWanted);
    if (!isWanted || !PanLOP_->rows().empty())
        PanLOP_->apply(isWanted);
    else
        PanLOP_->setFocus();
    refresh();
}

void ReceivablesWindow::DispTabOdsClick()
{
    _TDispPrintDok(services(), this)
        .Show(TbOds().ListRates(), u"VELT-YRT Tabela stóp procentowych"_s);
}

// --- The debtor

void ReceivablesWindow::AcPltExecute()
{
    const _Plt before = document_.debtor;
    if (!Edit(document_.debtor, tables().dictionaries, services(), this) ||
        document_.debtor.fields.PackRecord() == before.fields.PackRecord())
        return;
    changes().note();
    refresh();
    Q_EMIT debtorChanged(before);
}

void ReceivablesWindow::AcDelPltExecute()
{
    if (document_.debtor.HasData() &&
        !services().prompter.mayLose(u"Czy usunąć dane zobowiązanego ?"_s,
                                     document_.debtor.GetName(), u"Załącznik dokumentu"_s))
        return;
    const _Plt before = std::exchange(document_.debtor, {});
    changes().note();
    refresh();
    Q_EMIT debtorChanged(before);
}
