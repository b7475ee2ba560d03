#include "sn/windows/instalment_calculator.h"

#include "calculator/table_listings.h"
#include "core/document_formats.h"
#include "core/result_sums.h"
#include "help/windows/help_window.h"
#include "parties/windows/debtor_dialog.h"
#include "print/windows/report_display.h"
#include "rates/program_tables.h"
#include "sn/debt_settlement.h"
#include "sn/windows/instalment_card_commands.h"
#include "sn/windows/instalment_form.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

InstalmentCalculator::InstalmentCalculator(const Texts &texts, const QString &extension,
                                           const QString &mark, DebtFields fields,
                                           const WindowServices &services, TPLOAG &tables,
                                           const OpenCalculator &openCalculator)
    : CalculatorWindow(
          {.name = texts.name,
           .title = texts.title,
           .documents = {.extension = extension,
                         .mark = mark,
                         .notSaved = u"Plik nie został zapisany"_s,
                         .closing = u"Dokument: %1 po aktualizacji nie został zarejestrowany"_s,
                         .leaves = DocumentKind::Leaves::WithProgram}},
          services, tables, openCalculator)
    , document_(fields)
{
    addCommands(texts);
}

void InstalmentCalculator::start(const Arrangement &arrangement)
{
    addTableListings(*this, form(), [this](const EntryTable &table) {
        const SnHeader header = form().header();
        const bool isOwed = &table == &form().owed();
        const ResultLines results = result() ? resultLines() : ResultLines();
        return GridListing{
            .header = u"Program VELT-YRT Dok.: %1 * %2 na dzień: %3"_s.arg(
                header.NazDok, isOwed ? u"Rozliczenie rat"_s : u"Rozliczenie wpłat"_s,
                DateToText(header.DtBr)),
            .title = u"Dokument: %1  %2"_s
                         .arg(header.NazDok, (isOwed ? results.whole : results.paid).trimmed())
                         .trimmed(),
            .fields = isOwed ? u"kwtN TerZ odsKAP kwtR kwt1 kwt2 kwt3 kwt4 kwt5 kwt6 kwt7 kwt8"_s
                             : u"kwtWpl dtWpl OpisWpl kwtWplNG kwtWplOds kwtWplOKAP kwtWplRozl "
                               "kwtWplNad"_s};
    });
    connect(&form(), &CalculatorForm::renamed, this, [this](const QString &name) {
        if (settlement_)
            settlement_->document.header.NazDok = name;
    });
    CalculatorWindow::start(arrangement);
}

const InstalmentSettlement *InstalmentCalculator::result() const
{
    return parts().result.isCurrent() ? &*settlement_ : nullptr;
}

// --- The document

/// With the results of its settlement. Those that are out of date stay on the screen, and nowhere
/// else.
_DokSN1 InstalmentCalculator::document() const
{
    _DokSN1 document = document_;
    document.main = form().document();
    if (const InstalmentSettlement *settled = result()) {
        document.main.instalments = settled->document.instalments;
        if (form().paid().takesPart())
            document.main.payments = settled->document.payments;
    }
    return document;
}

std::optional<InstalmentCalculator::Typed> InstalmentCalculator::typedDocument()
{
    return form().isReadable() ? std::optional(Typed(form().document())) : std::nullopt;
}

void InstalmentCalculator::showChanged(const Typed &document)
{
    form().showInstalments(document.instalments, document.header);
    dropResult();
    changes().note();
}

void InstalmentCalculator::showDocument(const _DokSN1 &document)
{
    parts().result.set(ResultState::None);
    settlement_.reset();
    document_ = document;
    showCodeOf(document.main.header);
    form().showDocument(document.main);
}

std::optional<QByteArray> InstalmentCalculator::write(WriteFor purpose) const
{
    return writeSnDocument(purpose == WriteFor::Others ? Anonymized(document()) : document());
}

CalculatorDocument::Showing InstalmentCalculator::load(QByteArrayView text, const QString &)
{
    const auto [document, warning] = readSnDocument(text, document_.fields);
    if (!document)
        return {Shown::Damaged, warning};
    showDocument(*document);
    return {Shown::AsFile, warning};
}

/// The next document is probably of the same kind.
void InstalmentCalculator::clear()
{
    _DokSN1 document(document_.fields);
    document.main.header.KWF = form().code();
    showDocument(document);
}

/// There may be a name, and the day of the settlement.
bool InstalmentCalculator::isEmpty()
{
    const _DokSN1 shown = document();
    const SnHeader &header = shown.main.header;
    SnHeader untyped;
    untyped.KWF = header.KWF;
    untyped.NazDok = header.NazDok;
    untyped.DtBr = header.DtBr;
    untyped.WspPrc = header.WspPrc;
    return header == untyped && shown.main.instalments.empty() && shown.main.payments.empty() &&
           !shown.debtor.HasData() && !shown.schedule.HasData();
}

bool InstalmentCalculator::isReadable()
{
    return form().isReadable();
}

void InstalmentCalculator::showCopy(const QStringList &lines, const QString &caption)
{
    ShowTextList(services(), this, lines, caption);
}

void InstalmentCalculator::showExample(const _DokSN &example, const QString &helpTopic)
{
    if (!session().newDocument())
        return;
    if (!helpTopic.isEmpty())
        ShowHelp(helpTopic, services(), this);
    _DokSN1 document(document_.fields);
    document.main = example;
    showDocument(document);
    changes().forget(); // nobody has typed it
    refresh();
    form().goToFirstCell();
    services().prompter.MessQuestAskOwned(
        this,
        u"  Tabele zostały zapełnione przykładowymi danymi.\n"
        "  Żeby obliczenia zostały wykonane - Naciśnij: \"OBLICZ\""_s,
        u" VELT-YRT Przykładowe dane "_s, u"OK"_s, 1, MessageIcon::Information);
}

bool InstalmentCalculator::mayReplaceInstalments()
{
    return form().owed().grid().IsEmpty() ||
           services().prompter.mayLose(
               u"Tabela rat zawiera już dane."_s,
               u"Czy wprowadzić do tabeli dane nowego harmonogramu spłat?"_s,
               u"Nowy harmonogram spłat"_s);
}

// --- The settlement

bool InstalmentCalculator::makeSettlement()
{
    std::optional<Typed> typed = typedDocument();
    if (!typed || !warn())
        return false;
    if (!form().paid().takesPart())
        typed->payments.clear();
    SettledDebt settled = settleDebt(*std::move(typed), document_.fields, tables());
    if (!settled.settlement) {
        KomLine().ShowError(0, settled.problem);
        return false;
    }
    settlement_ = std::move(settled.settlement);
    return true;
}

void InstalmentCalculator::showResults()
{
    form().showResults(settlement_->document);
}

InstalmentDebt InstalmentCalculator::debt() const
{
    return debtOf(*result(), document_.debtor, document_.fields);
}

ResultLines InstalmentCalculator::resultLines()
{
    if (!settlement_)
        return {};
    using Owed = InstalmentResult;
    using Paid = InstalmentPaymentResult;
    const std::vector<Instalment> &instalments = settlement_->document.instalments;
    const std::vector<InstalmentPayment> &payments = settlement_->document.payments;
    const Owed overdue = {.toPay = sumOf(instalments, &Owed::toPay),
                          .principalDue = sumOf(instalments, &Owed::principalDue),
                          .capitalInterestDue = sumOf(instalments, &Owed::capitalInterestDue),
                          .lateInterestDue = sumOf(instalments, &Owed::lateInterestDue),
                          .totalDue = sumOf(instalments, &Owed::totalDue)};
    const auto text = [](double amount) { return FormatKwota12(amount).trimmed() + u" zł"_s; };
    const auto withInterest = [&text](double amount, double interest) {
        return text(amount) + u"   "_s +
               (interest > leastAmount ? u" (w tym odsetki: "_s + text(interest) + u')'
                                       : QString());
    };
    ResultLines lines;
    lines.owed = u"Zaległości: "_s + withInterest(overdue.totalDue, overdue.lateInterestDue);
    lines.whole = overdueTexts(overdue, sumOf(payments, &Paid::overpayment)).join(QString());
    lines.paid = u" Rozliczone wpłaty: "_s + withInterest(sumOf(payments, &Paid::settled),
                                                          sumOf(payments, &Paid::lateInterest));
    lines.told = QString(14, u' ') + u"Do spłaty: "_s + text(overdue.toPay) + u"   "_s;
    if (overdue.totalDue > leastAmount)
        lines.told += u"  (w tym zaległości: "_s + text(overdue.totalDue) + u" )"_s;
    const int excluded = settlement_->excludedInstalments + settlement_->excludedPayments;
    if (excluded > 0)
        lines.told += u"   Wyłączone wiersze: %1"_s.arg(excluded);
    lines.told += settlement_->later.text() + settlement_->withoutRate.text();
    return lines;
}

/// Those that only explain what is overdue.
QString InstalmentCalculator::columnsToHide()
{
    return u"kwt2 kwt3 kwt4 kwt5 kwt6 kwt7"_s;
}

// --- Commands

void InstalmentCalculator::addCommands(const Texts &texts)
{
    const auto editDebtor = [this, title = texts.debtorTitle] { AcPltExecute(title); };
    commands().add({.name = u"AcPlt"_s, .text = texts.debtor}, editDebtor);
    commands().add({.name = u"TBtnPlt"_s, .text = texts.debtorButton, .hint = texts.debtor},
                   editDebtor);
    addInstalmentCards(*this);
}

CommandState InstalmentCalculator::debtorButtonState() const
{
    return {.isEnabled = document_.debtor.HasData(),
            .whyNot = u"najpierw wpisz je w menu \"Załączniki\""};
}

void InstalmentCalculator::AcPltExecute(const QString &title)
{
    const QByteArray before = document_.debtor.fields.PackRecord();
    if (!Edit(document_.debtor, tables().dictionaries, services(), this, title) ||
        document_.debtor.fields.PackRecord() == before)
        return;
    changes().note();
    refresh();
}
