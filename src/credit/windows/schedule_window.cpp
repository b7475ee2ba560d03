#include "credit/windows/schedule_window.h"

#include "calculator/document_bar.h"
#include "calculator/document_menu.h"
#include "calculator/refused_texts.h"
#include "calculator/table_commands.h"
#include "calculator/window_size.h"
#include "core/calendar.h"
#include "core/document_sections.h"
#include "credit/credit_examples.h"
#include "credit/windows/schedule_form.h"
#include "help/windows/help_window.h"
#include "platform/program_info.h"
#include "print/windows/report_display.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/scrolled_page.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QApplication>
#include <QMenuBar>
#include <QToolBar>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

static DocumentKind scheduleFiles(const QString &mark)
{
    return {.extension = u"hkk"_s,
            .mark = mark,
            .notSaved = u"Plik nie został zapisany"_s,
            .openingTitle = u"VELT-YRT Pobieranie dokumentu: \".hkk\" z pliku dyskowego"_s,
            .savingTitle = u"VELT-YRT-KK Zapis dokumentu: \".hkk\" do pliku dyskowego."_s};
}

TFYRT_KKHR::TFYRT_KKHR(const WindowServices &services, TPLOAG &tables)
    : TFYRT_KKHR(services, tables, {}, scheduleFiles(u"HRKK"_s))
{
    setWindowTitle(u"VELT-YRT-KKHR:  TWORZENIE I EDYCJA HARMONOGRAMU SPŁATY KREDYTU"_s);
    documentBar_->setHeading(u"HARMONOGRAM SPŁATY KREDYTU"_s);
    session_->restore();
}

TFYRT_KKHR::TFYRT_KKHR(const WindowServices &services, TPLOAG &tables, const _Harmonogram &schedule,
                       const InsertSchedule &insert)
    : TFYRT_KKHR(services, tables, insert, scheduleFiles(u"HRDKK"_s))
{
    setWindowTitle(u"VELT-YRT-KKHR: EDYCJA HARMONOGRAMU dla dokumentu KK."_s);
    documentBar_->setHeading(u" DOKUMENT ROZLICZANIA SPŁATY KREDYTU"_s);
    QAction *take = documentBar_->attachments().addAction(
        Look::icon(u"accept"_s), u"&Wstaw harmonogram"_s, this, &TFYRT_KKHR::SBtnWstawHRClick);
    take->setObjectName(u"SBtnWstawHR"_s);
    take->setShortcut(Qt::ALT | Qt::Key_W); // buttons in bars lose the letter of their text
    const auto follow = [this, take] {
        const QString hint = u"Wstaw harmonogram do tabeli rat"_s;
        take->setEnabled(result_.isCurrent());
        take->setToolTip(take->isEnabled() ? hint : u"%1: %2"_s.arg(hint, calculateFirst));
    };
    follow();
    connect(&result_, &ResultState::changed, take, follow);
    connect(&changes_, &DocumentChanges::changed, this, [this] {
        if (changes_.areThere())
            Q_EMIT scheduleChanged();
    });
    connect(session_, &DocumentSession::documentShown, this, &TFYRT_KKHR::scheduleChanged);
    form_->ScheduleToWindow(schedule);
    form_->goToFirstField();
}

TFYRT_KKHR::TFYRT_KKHR(const WindowServices &services, TPLOAG &tables, const InsertSchedule &insert,
                       const DocumentKind &kind)
    : services_(services)
    , insert_(insert)
    , KomLine_(new _TKomLineGOX)
    , parts_{services_, *KomLine_, result_, changes_}
    , session_(new DocumentSession(kind, *this, parts_, this))
    , documentBar_(new DocumentBar(*session_, changes_))
    , form_(new ScheduleForm(parts_, tables))
{
    setObjectName(u"TFYRT_KKHR"_s);
    KomLine_->setObjectName(u"KomLine"_s);
    openLarge(*this);

    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->setMenuBar(makeMenus());
    layout->addWidget(KomLine_);
    documentBar_->setContentsMargins(Look::gap, Look::gap, Look::gap, 0);
    layout->addWidget(documentBar_);
    layout->addWidget(new ScrolledPage(form_), 1);
    form_->addLastLine(*layout);
    connect(session_, &DocumentSession::documentShown, form_, &ScheduleForm::goToFirstField);
}

/// The keyboard moves from part to part while they are taken down.
TFYRT_KKHR::~TFYRT_KKHR()
{
    delete form_;
}

QMenuBar *TFYRT_KKHR::makeMenus()
{
    auto *bar = new QMenuBar;
    auto *document = new DocumentMenu(*session_, this);
    bar->addMenu(document);
    document->addSeparator();
    document->addAction(u"Wyjście"_s, this, &QWidget::close)->setObjectName(u"Wyjcie1"_s);
    QMenu *examples = bar->addMenu(u"&PRZYKŁADY    "_s);
    int number = 0;
    for (const CreditExample &example : creditExamples(0)) {
        ++number;
        QAction *item =
            examples->addAction(example.menuText, this, [=, this] { insertExample(number); });
        item->setObjectName(u"Przyk%1"_s.arg(number));
    }
    bar->addMenu(u"Po&moc"_s)->addAction(u"Pomoc       "_s, this, [this] {
        ShowHelp(u"HelpCreditSchedule"_s, services_, this);
    });
    return bar;
}

void TFYRT_KKHR::insertExample(int number)
{
    const CreditExample example = creditExamples(services_.calendar.today())[size_t(number - 1)];
    if (!session_->newDocument())
        return;
    if (!example.briefing.isEmpty())
        services_.prompter.ShowTextLinesExcl(this, example.briefing);
    form_->ScheduleToWindow(example.schedule);
    KomLine_->ShowInfo(example.statusText);
}

// --- The schedule of a document

_Harmonogram TFYRT_KKHR::WindowToSchedule()
{
    return form_->WindowToSchedule();
}

void TFYRT_KKHR::SBtnWstawHRClick()
{
    KomLine_->Clear();
    const auto schedule = form_->typedSchedule();
    if (schedule && insert_(*schedule))
        hide();
    else
        QApplication::beep();
}

// --- The document

std::optional<QByteArray> TFYRT_KKHR::write(WriteFor purpose) const
{
    _Harmonogram schedule = form_->WindowToSchedule();
    if (purpose == WriteFor::Others)
        schedule.terms.NazKred = u"Dokument programu kalkulator VELT"_s;
    QByteArray text;
    return schedule.SaveToFile(text) ? std::optional(text) : std::nullopt;
}

CalculatorDocument::Showing TFYRT_KKHR::load(QByteArrayView text, const QString &)
{
    LineReader lines(text);
    if (FindSectionTag(lines.next()) != Section::Harmonogram) {
        lines.refuse();
        return {Shown::Damaged, lines.warning()};
    }
    _Harmonogram schedule;
    schedule.LoadFromFile(lines);
    form_->ScheduleToWindow(schedule);
    return {Shown::AsFile, lines.warning()};
}

void TFYRT_KKHR::clear()
{
    form_->NewSchedule();
}

bool TFYRT_KKHR::isEmpty()
{
    return form_->isEmpty();
}

QString TFYRT_KKHR::heading() const
{
    return form_->WindowToSchedule().terms.NazKred;
}

bool TFYRT_KKHR::isReadable()
{
    return form_->typedSchedule().has_value();
}

QString TFYRT_KKHR::leftOut() const
{
    return refusedTexts(*this);
}

void TFYRT_KKHR::showCopy(const QStringList &lines, const QString &caption)
{
    ShowTextList(services_, this, lines, caption);
}
