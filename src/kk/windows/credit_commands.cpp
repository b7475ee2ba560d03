// What the calculator of credits has in its menus and its bar, and the reports that it shows.
#include "calculator/calculator_bar.h"
#include "core/calendar.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "credit/windows/credit_reports.h"
#include "help/windows/help_window.h"
#include "kk/windows/credit_example.h"
#include "kk/windows/credit_form.h"
#include "kk/windows/credit_window.h"
#include "platform/program_params.h"
#include "print/windows/report_display.h"
#include "printouts/windows/late_interest_history.h"
#include "rates/program_tables.h"
#include "sn/credit_document.h"

#include <QAction>
#include <QComboBox>
#include <QMenu>

using namespace Qt::StringLiterals;

void TFYRT_KK::addCommands()
{
    const auto add = [this](const Command &command, const CommandSet::Routine &routine) {
        commands().add(command, routine);
    };
    const auto schedule = [this] { AcMkHRExecute(); };
    add({.name = u"TmiHR"_s,
         .text = u"Harmonogram"_s,
         .hint = u"Utworz harmonogram splaty"_s,
         .icon = u"calendar"_s,
         .keys = Qt::Key_F5},
        schedule);
    add({.name = u"AcMkHR"_s, .text = u"Utwórz harmonogram spłat kredytu"_s, .icon = u"calendar"_s},
        schedule);
    add({.name = u"SBtnHarmonogram"_s, .text = u"Harmonogram"_s}, schedule);
    add({.name = u"TmiEditH"_s, .text = u"EDYCJA"_s, .icon = u"edit"_s, .isSwitch = true},
        [this] { TmiEditHClick(); });
    add({.name = u"TmiPrzesTerZ"_s, .text = u"Przesuń termin zapłaty  gdy dzień wolny od pracy"_s},
        [this] { moveDueDates(true); });
    add({.name = u"TmiOffPrzesTerZ"_s,
         .text = u"Termin zapłaty zgodny z terminem spłaty harmonogramu"_s},
        [this] { moveDueDates(false); });
    add({.name = u"SBtnRRSO"_s, .text = u"RRSO"_s, .hint = u"Pokaż obliczenia RRSO"_s},
        [this] { SBtnRRSOClick(); });
    add({.name = u"DispTabOds"_s, .text = u"Tabela ods. ust. %"_s}, [this] {
        _TDispPrintDok(services(), this)
            .Show(lateRates().ListRates(), u"VELT-YRT Tabela stóp procentowych"_s);
    });
    add({.name = u"TMIHelp11"_s,
         .text = u"Opis działania kalkulatora rozliczania splaty kredytu"_s,
         .icon = u"help"_s},
        [this] { ShowHelp(u"HelpKK"_s, services(), this); });
    add({.name = u"Przyk1"_s, .text = u"Wstaw do dokumentu rozliczania  przykladowe dane "_s},
        [this] { showExample(creditExample(tables().calendar())); });
    commands().setRoutine(u"TBtnHist"_s, [this] { TBtnHistClick(); });
}

void TFYRT_KK::addLists()
{
    bar().addCommands(u"ODSETKI ZA OPÓŹNIENIE:"_s, {commands()[u"DispTabOds"_s]});
    QStringList interest;
    for (const InterestKind kind : creditInterestKinds)
        interest += interestKindName(kind).trimmed();
    CBTbOds_ = bar().addList({.name = u"CBTbOds"_s,
                              .caption = u"OD&SETKI KREDYTU:"_s,
                              .hint = u"Wybór tabeli stóp procentowych"_s,
                              .lines = interest});
    CBSpRozl_ =
        bar().addList({.name = u"CBSpRozl"_s,
                       .caption = u"&ZALICZANIE WPŁAT:"_s,
                       .hint = u"Sposób zaliczania wplat"_s,
                       .lines = {u"ods.US,ods.KAP,KAP"_s, u"ods.US,ods.KAP,KAP,Nadpłata"_s}});
    connect(CBTbOds_, &QComboBox::activated, this, [this](int line) {
        CreditCode code = this->code();
        code.interestKind = creditInterestKinds[size_t(line)];
        changeCode(code);
    });
    connect(CBSpRozl_, &QComboBox::activated, this, [this](int line) {
        CreditCode code = this->code();
        code.paysAhead = line == 0;
        changeCode(code);
    });
}

QMenu *TFYRT_KK::makeAttachmentsMenu()
{
    auto *menu = new QMenu(this);
    commands().addTo(*menu, u"AcPlt AcMkHR");
    return menu;
}

void TFYRT_KK::SBtnRRSOClick()
{
    _TDispPrintDok(services(), this)
        .Show(annualCostReport(*annualCost(),
                               {services().printouts.UserStampLines, services().calendar.today()}),
              u"VELT-YRT-KK   Raport z obliczeń RSSO . "_s + form_->header().NazDok);
}

/// On the whole principal of the instalment, whatever was paid of it.
void TFYRT_KK::TBtnHistClick()
{
    tables().readChanged();
    const auto typed = typedDocument();
    const auto current = form_->currentInstalment();
    if (!typed || !current)
        return;
    Instalment row = typed->instalments[*current];
    complete(row); // as it will be settled
    if (row.TerZ == 0 || IsZeroAmount(row.kwtN))
        return;
    const PackedDate settled = typed->header.DtBr;
    const PackedDate date = settled != 0 ? settled : services().calendar.today();
    const QStringList lines =
        lateInterestHistory({.amount = row.kwtN,
                             .from = row.TerZ,
                             .to = date,
                             .parts = {{{}, row.kwtN, row.TerZ, date}},
                             .terms = InterestTerms{.rates = lateRates(), .breaks = {}},
                             .rates = interestKindName(InterestKind::US)});
    _TDispPrintDok(services(), this).Show(lines, lines.first());
}
