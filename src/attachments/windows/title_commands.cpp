// The document's last main title is the current one: changed titles take its place, further ones
// belong to it.
#include "attachments/title_issue.h"
#include "attachments/windows/attachment_commands.h"
#include "attachments/windows/attachment_gate.h"
#include "attachments/windows/letter_parties.h"
#include "attachments/windows/notice_dialog.h"
#include "attachments/windows/title_export.h"
#include "attachments/windows/title_steps.h"
#include "attachments/windows/title_tool.h"
#include "parties/title_creditor.h"
#include "platform/data_path.h"
#include "platform/program_params.h"
#include "printouts/windows/printout_display.h"
#include "printouts/windows/title_display.h"
#include "printouts/windows/title_summary.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"
#include "titles/windows/title_window.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QMenu>

using namespace Qt::StringLiterals;

namespace
{
/// What their routines share.
class TitleIssuing : public QObject
{
public:
    explicit TitleIssuing(ReceivablesWindow &window)
        : QObject(&window)
        , window_(window)
        , tool_(titleToolFields())
        , notice_(noticeFields())
    {
        connect(&window, &ReceivablesWindow::begunAnew, this, [this] { notice_ = noticeFields(); });
    }

    void addCommands();
    void addMenu(QMenu &menu);

private:
    _TbTW &titles() { return window_.attachments().titles; }

    void issueNew(std::optional<ObligorKind> typed = {});
    using TitleMaker = std::function<IssuedTitle(const TitleBasis &)>;
    void issue(const TitleMaker &make);
    TitleBasis basisWithCosts(const TitleMaker &make);
    QString renew(_TW1 &title, const TitleBasis &basis, QString &lostPeriods);
    QString changeDate(_TW1 &title, PackedDate date, QString &lostPeriods);
    void issueChanged();
    void issueFurther();
    void showData();
    void updateCurrent();
    void notifyOfChange();
    void useTool();
    void add(IssuedTitle issued);
    void edit(_TW1 &title, bool isNew = false, QString lostPeriods = {});
    void editCurrent();
    void editTitle(int id);
    void editNewest();
    void remove(const _TW1 *title, const QString &caption);
    void listFurtherTitles(QMenu &menu);
    void listEarlierTitles(QMenu &menu);

    TitleBasis basis() { return titleBasis(window_); }
    QString missingData(const _TW1 &title);

    ReceivablesWindow &window_;
    // What the dialogs propose: what was said last
    _TSetP tool_;
    _TSetP notice_; ///< for the document that is shown
};

void TitleIssuing::addCommands()
{
    const auto add = [this](const QString &name, const QString &text, auto routine) {
        window_.commands().add({.name = name, .text = text}, routine);
    };
    const QString form = newestTitleLabel();
    add(u"AcMkTW1V7"_s, u"Wystawianie tytułu "_s + form, [this] { issueNew(); });
    add(u"AcTW1V7"_s, u"Dane dla tytułu wykonawczego TW-1"_s, [this] { showData(); });
    add(u"AcAktTW1"_s, u"Edycja/Drukowanie tytułu wykonawczego"_s, [this] { editCurrent(); });
    add(u"TMIAktTW1"_s, u"Aktualizuj %1 (zmiany w należnosciach )"_s.arg(form),
        [this] { updateCurrent(); });
    window_.commands().add({u"TMiMk_Zaw"_s, u"Zawiadomienie o zmianie  należności objętej TW-1"_s,
                            u"Zawiadomienie organu egzekucyjnego o zmianie należności"_s},
                           [this] { notifyOfChange(); });
    add(u"AcMkTW1V7D"_s, u"Wystaw dalszy "_s + form, [this] { issueFurther(); });
    add(u"AcMkZTW1V7"_s, u"Wystaw zmieniony tytuł wykonawczy  "_s + form,
        [this] { issueChanged(); });
    add(u"AcDelTW1"_s, u"Usuń tytuł wykonawczy"_s,
        [this] { remove(titles().LastMainTitle(), u"Usuwanie tytułu wykonawczego."_s); });
    window_.commands().add({u"TBtnTyt"_s, u"Tytuł"_s, u"Tytul wykonawczy"_s},
                           [this] { editNewest(); });
    window_.addHelp({u"TMITWHelp"_s, u"Pomoc"_s, u"HelpTW1Attachment"_s});
    add(u"TmiToolsMkTW1"_s, u"Wystawianie tytulu wykonwczego %1 (Edytowalny formularz)"_s.arg(form),
        [this] { useTool(); });
    if (window_.offersInterest()) // for which the tool asks
        window_.commands().addTo(window_.tools(), u"TmiToolsMkTW1");
}

void TitleIssuing::addMenu(QMenu &menu)
{
    CommandSet &commands = window_.commands();
    QMenu *titleMenu = commands.addSubMenu(
        menu, u"TMITW1"_s, u"TW-1  Tytuł wykonawczy wg nowego wzoru"_s, u"AcMkTW1V7");
    QMenu *current = commands.addSubMenu(*titleMenu, u"TMITW1Br"_s, u"Bieżacy tytul"_s,
                                         u"AcAktTW1 TMIAktTW1 TMiMk_Zaw - AcMkTW1V7D AcMkZTW1V7");
    QMenu *further =
        commands.addSubMenu(*current, u"TmiWDTW1"_s, u"Wystawione dalsze tytuły wykonawcze"_s, {});
    QObject::connect(further, &QMenu::aboutToShow, &window_,
                     [this, further] { listFurtherTitles(*further); });
    QMenu *earlier =
        commands.addSubMenu(*current, u"TmiTW1Before"_s, u"Wcześniejsze tytuły wykonawcze"_s, {});
    QObject::connect(earlier, &QMenu::aboutToShow, &window_,
                     [this, earlier] { listEarlierTitles(*earlier); });
    commands.addTo(*current, u"- AcDelTW1");
    commands.addTo(*titleMenu, u"AcTW1V7 - TMIAktWierz TMIWierzycielTW OznaczWierzETW - TMITWHelp");
}

// --- Issuing

/// Without receivables they are typed in the title itself.
void TitleIssuing::issueNew(std::optional<ObligorKind> typed)
{
    if (!typed && window_.form().TabN().grid().IsEmpty())
        typed = ObligorKind::Person;
    if (typed)
        add(newTitle(basis(), typed));
    else
        issue([](const TitleBasis &basis) { return newTitle(basis); });
}

void TitleIssuing::issue(const TitleMaker &make)
{
    if (!CanMakeAttachment(window_))
        return;
    const TitleBasis current = basisWithCosts(make);
    IssuedTitle issued = make(current);
    if (issued.title)
        keepSource(window_.attachments().sources, *issued.title, current.settled());
    add(std::move(issued));
}

/// The reminder's costs are entered where a title can be made. Otherwise the document stays as it
/// is.
TitleBasis TitleIssuing::basisWithCosts(const TitleMaker &make)
{
    if (make(basis()).title)
        enterCosts(window_);
    return basis();
}

/// What others could have said, and can still be typed.
QString TitleIssuing::missingData(const _TW1 &title)
{
    QStringList missing;
    if (title.value(u"Naz").isEmpty() && title.value(u"Nazwa").isEmpty())
        missing += u"danych zobowiązanego"_s;
    if (titleCreditor(window_.services().dataPath).data.value(u"NazW1").isEmpty())
        missing += u"oznaczenia wierzyciela"_s;
    if (title.value(TitleField::Reminder).isEmpty())
        missing += u"potwierdzenia doręczenia upomnienia"_s;
    return missing.isEmpty() ? QString() : u"Brakuje: "_s + missing.join(u", ");
}

void TitleIssuing::issueChanged()
{
    const _TW1 *previous = titles().LastMainTitle();
    const auto make = [this](const TitleBasis &basis) { return changedTitle(basis, titles()); };
    if (previous && previous->IsManualNal()) // its receivables are typed: nothing is calculated
        add(make(basis()));
    else
        issue(make);
}

void TitleIssuing::issueFurther()
{
    IssuedTitle issued = furtherTitle(titles());
    if (issued.title && !window_.services().prompter.MsgBoxYesNo(
                            u"Czy wystawić dalszy tytuł wykonawczy nr "_s +
                                QString::number(issued.title->FurtherNr()),
                            u"dla tytułu: "_s + titles().LastMainTitle()->GetListLabel(),
                            u"TW-1 Wydawanie dalszego tytułu wykonawczego. "_s))
        return;
    if (PaperSources &sources = window_.attachments().sources; issued.title)
        if (const auto source = sources.find(paperName(*titles().LastMainTitle()));
            source != sources.end())
            sources[paperName(*issued.title)] = source->second;
    add(std::move(issued));
}

void TitleIssuing::add(IssuedTitle issued)
{
    if (issued.title)
        edit(titles().Add(*std::move(issued.title)), true, issued.lostPeriods);
    else if (!issued.problem.isEmpty())
        window_.KomLine().ShowError(0, issued.problem);
}

void TitleIssuing::showData()
{
    if (!CanMakeAttachment(window_))
        return;
    const IssuedTitle issued = newTitle(basis());
    if (issued.title)
        ShowSummary(*issued.title, window_.services(), &window_);
    else
        window_.KomLine().ShowError(0, issued.problem);
}

void TitleIssuing::updateCurrent()
{
    _TW1 *title = titles().LastMainTitle();
    if (!title || !CanMakeAttachment(window_))
        return;
    if (!window_.services().prompter.MsgBoxYesNo(
            u"Czy zaktualizować dane należności tytułu wykonawczego"_s, title->GetListLabel(),
            u"Aktualizacja TW-1 na dzień: "_s + DateToText(basis().date())))
        return;
    const TitleBasis current =
        basisWithCosts([title](const TitleBasis &basis) { return updatedTitle(*title, basis); });
    QString lostPeriods;
    if (const QString problem = renew(*title, current, lostPeriods); !problem.isEmpty())
        window_.KomLine().ShowError(0, problem);
    else
        edit(*title, true, lostPeriods);
}

// These give what the user is told when the title cannot say what is due then. It stays as it was.

QString TitleIssuing::renew(_TW1 &title, const TitleBasis &basis, QString &lostPeriods)
{
    IssuedTitle renewed = updatedTitle(title, basis);
    if (!renewed.title)
        return renewed.problem;
    keepSource(window_.attachments().sources, title, basis.settled());
    title = *std::move(renewed.title);
    lostPeriods = renewed.lostPeriods;
    return {};
}

QString TitleIssuing::changeDate(_TW1 &title, PackedDate date, QString &lostPeriods)
{
    window_.tables().readChanged();
    if (!window_.typedDocument())
        return u"Popraw najpierw dane dokumentu, których nie można odczytać"_s;
    _DokRN1 document = window_.countedDocument();
    document.showsInstalments = false;
    const SettledDocument settled = settleOn(document, date, window_.tables());
    return settled.settlement ? renew(title, basisOf(document, *settled.settlement), lostPeriods)
                              : settled.fault.whole();
}

void TitleIssuing::notifyOfChange()
{
    const _TW1 *title = titles().LastMainTitle();
    if (!title || !CanMakeAttachment(window_))
        return;
    const QString caption = u"Zawiadomienie"_s;
    const _DokRN1 &document = window_.attachments();
    const TitleCreditor creditor = titleCreditor(window_.services().dataPath);
    if (!window_.services().prompter.ReportIOError(creditor.problem))
        return;
    const Settlement settlement = *window_.result(); // rates may change meanwhile
    const TitleChange change = changeOf(*title, settlement, document.sources);
    const auto terms = askNoticeTerms(notice_, *title, change, window_.services(), &window_);
    if (!terms)
        return;
    const QString obligor = title->value(u"Naz") + title->value(u"Nazwa");
    const QString remark = window_.KomLine().ShowWarnings(
        QStringList{missingParties(window_.services(), obligor, {.creditor = true})} +
        doubtfulPayments(window_, settlement));
    _TDokumentZaw notice(*title, change, *terms);
    notice.KindText = basis().legalTexts.kindInLetters.left(80);
    constexpr int leftMargin = 6;
    ShowPrintableDoc(
        window_.services(), &window_,
        {.lines = notice.PrintText(window_.services().printouts.UserStampLines, creditor.data),
         .caption = caption,
         .print = PrintShownText,
         .leftMargin = leftMargin,
         .fileName = u"%1 %2 %3"_s.arg(caption, window_.attachments().debtor.GetName(),
                                       DateToText(change.date)),
         .remark = remark});
}

void TitleIssuing::useTool()
{
    const auto wanted = askTitleTool(tool_, window_.services(), &window_);
    if (!wanted || !window_.session().newDocument())
        return;
    window_.changeCode(CalcCode::of(wanted->code));
    window_.form().setDate(wanted->date);
    issueNew(wanted->obligor);
}

// --- Titles that are there

void TitleIssuing::edit(_TW1 &title, bool isNew, QString lostPeriods)
{
    const bool wasModified = std::exchange(title.Modified, isNew);
    const bool wasChanged = window_.changes().areThere();
    const WindowServices &services = window_.services();
    // A title takes long to type: the copy for the next start has what is in it so far.
    const auto note = [this] { window_.changes().note(); };
    if (isNew)
        note();
    const auto remarks = [&] { return remarksOn(title, window_) << lostPeriods; };
    const bool isOfDocument = !title.IsManualNal() && !title.IsFurther();
    EditTW1(
        title,
        {.services = services,
         .tables = window_.tables(),
         .display = [&](const _TW1 &shown, QWidget *owner) { ShowForm(shown, services, owner); },
         .print = [&](const _TW1 &shown, QWidget *owner) { PrintForm(shown, services, owner); },
         .exportFile = [&](const _TW1 &shown,
                           QWidget *owner) { return exportTitle(shown, services, owner); },
         .document = {.changed = note,
                      .told =
                          isNew && isOfDocument ? remarks() << missingData(title) : QStringList(),
                      .remarks = remarks},
         .changeDate = [&](PackedDate date) { return changeDate(title, date, lostPeriods); }},
        &window_);
    titleEdited(window_, title.Modified || wasChanged);
    title.Modified |= wasModified;
    window_.refresh();
}

void TitleIssuing::editCurrent()
{
    if (_TW1 *title = titles().LastMainTitle())
        edit(*title);
}

void TitleIssuing::editTitle(int id)
{
    if (_TW1 *title = titles().FindById(id))
        edit(*title);
}

/// Of the newer form, if there is one.
void TitleIssuing::editNewest()
{
    const _TW1 *title = titles().LastMainTitle();
    if (title && title->IsDated())
        editCurrent();
    else
        window_.commands()[u"AcAktTYT"_s]->trigger();
}

/// Without its main title a further one would stand in no menu, and belong to the next main title.
void TitleIssuing::remove(const _TW1 *title, const QString &caption)
{
    if (!title)
        return;
    const bool isFurther = title->FurtherNr() > 0;
    if (!isFurther && titles().HasFurtherTitles(*title)) {
        window_.KomLine().ShowError(
            0, u"Usunięcie tytułu wymaga wcześniejszego usunięcia dalszych tytułów."_s);
        return;
    }
    const QString label = title->GetListLabel();
    if (!window_.services().prompter.mayLose(u"Dokument: "_s + window_.session().name(),
                                             u"Czy usunąć :  "_s + label, caption))
        return;
    titles().Remove(title);
    window_.attachmentsChanged();
    window_.KomLine().ShowInfo(isFurther ? u"Tytuł %1 został usunięty"_s.arg(label)
                                         : u"Tytuł został usunięty"_s);
}

void TitleIssuing::listFurtherTitles(QMenu &menu)
{
    menu.clear();
    const _TW1 *current = titles().LastMainTitle();
    if (!current)
        return;
    for (const _TW1 *title : titles().furtherTitlesOf(*current)) {
        const int id = title->StatusSet.idTW;
        const QString label = title->GetListLabel();
        QMenu *item = menu.addMenu(label);
        item->addAction(u"Przeglądanie/drukowanie "_s + label, &window_,
                        [this, id] { editTitle(id); });
        item->addAction(u"Usuń "_s + label, &window_, [this, id] {
            remove(titles().FindById(id), u"Usuwanie dalszego tytułu wykonawczego."_s);
        });
    }
}

/// They went to the authority, which may still ask for them or confirm them.
void TitleIssuing::listEarlierTitles(QMenu &menu)
{
    menu.clear();
    const _TW1 *current = titles().LastMainTitle();
    if (!current)
        return;
    for (const _TW1 *title : titles().titlesBefore(*current))
        menu.addAction(title->GetListLabel(), &window_,
                       [this, id = title->StatusSet.idTW] { editTitle(id); });
}

} // namespace

void addTitles(ReceivablesWindow &window, QMenu &attachments)
{
    auto *commands = new TitleIssuing(window); // goes with the window
    commands->addCommands();
    commands->addMenu(attachments);
}
