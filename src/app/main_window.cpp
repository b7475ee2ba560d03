#include "app/main_window.h"

#include "app/entries.h"
#include "app/program.h"
#include "app/program_menu.h"
#include "app/start_options.h"
#include "app/title_bar.h"
#include "platform/program_info.h"
#include "rates/windows/table_editor.h"
#include "titles/title_version.h"
#include "toolkit/look.h"
#include "toolkit/scrolled_page.h"
#include "updates/windows/update_commands.h"

#include <QApplication>
#include <QCloseEvent>
#include <QLabel>
#include <QPainter>
#include <QScreen>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

namespace
{

struct ShownRate {
    InterestKind kind;
    QStringView name; ///< of the widget
    QStringView caption;
    QStringView hint;
};

constexpr ShownRate shownRates[] = {
    {InterestKind::US, u"LabStopaUS", u"Odsetki ustawowe za opóźnienie",
     u"Pokaż tabelę stóp procentowych odsetek ustawowych"},
    {InterestKind::UK, u"LabStopaUK", u"Odsetki ustawowe (kapitałowe)",
     u"Pokaż tabelę stóp procentowych odsetek ustawowych kapitałowych"},
    {InterestKind::MX, u"LabStopaUSMX", u"Odsetki maksymalne za opóźnienie",
     u"Pokaż tabelę stóp procentowych odsetek maksymalnych za opóźnienie"},
    {InterestKind::TH, u"LabStopaTH", u"Odsetki ust.za opóźn. w tran.handlowych",
     u"Pokaż tabelę stóp procentowych odsetek ustawowych w transakcjach handlowych"},
    {InterestKind::TL, u"LabStopaTHL", u"Odsetki ust.za opóźn. w tran.handl.podm.leczniczy",
     u"Pokaż tabelę stóp procentowych odsetek w transakcjach handlowych podmiotów leczniczych"},
    {InterestKind::PD, u"LabStopaPD", u"Odsetki podatkowe",
     u"Pokaż tabelę stóp procentowych odsetek podatkowych"},
    {InterestKind::KL, u"LabStopaKL", u"Kredytu lombardowego",
     u"Pokaż tabelę stóp procentowych kredytu lombardowego"},
    {InterestKind::RW, u"LabStopaRW", u"Redyskonta weksli",
     u"Pokaż tabelę stóp procentowych redyskonta weksli"},
};

/// A group of entries on a ground of its own.
class Card : public QWidget
{
public:
    explicit Card(const QString &heading = {})
        : column_(new QVBoxLayout(this))
    {
        column_->setContentsMargins(6, 6, 6, 6);
        column_->setSpacing(0);
        column_->setAlignment(Qt::AlignTop); // beside a higher card
        if (heading.isEmpty())
            return;
        auto *label = new QLabel(heading);
        QFont font = label->font();
        font.setBold(true);
        label->setFont(font);
        label->setForegroundRole(QPalette::PlaceholderText);
        label->setContentsMargins(10, 6, 10, 4);
        column_->addWidget(label);
    }
    void add(QWidget *entry) { column_->addWidget(entry); }

protected:
    void paintEvent(QPaintEvent *) override
    {
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Look::border);
        painter.setBrush(Look::surface);
        painter.drawRoundedRect(QRectF(rect()).adjusted(0.5, 0.5, -0.5, -0.5), 8, 8);
    }

private:
    QVBoxLayout *column_;
};

} // namespace

TYrtMain::TYrtMain(Program &program, bool atFirstPosition)
    : QWidget(nullptr, Qt::Window | Qt::FramelessWindowHint)
    , program_(program)
    , windows_(program)
    , titleBar_(new TitleBar)
    , updates_(new UpdateCommands(program.services(), UpdatePlaces::ofThisProgram(), this))
{
    setObjectName(u"YrtMain"_s);
    setWindowTitle(programTitle());
    setAttribute(Qt::WA_TranslucentBackground);

    auto *entries = new QWidget;
    auto *cards = new QGridLayout(entries);
    cards->setContentsMargins(Look::margin, Look::margin, Look::margin, Look::margin);
    cards->setSpacing(Look::margin);
    cards->addWidget(makeCalculators(), 0, 0);
    cards->addWidget(makeRates(), 0, 1);
    cards->addWidget(makeAddOns(), 1, 0, 1, 2);

    auto *page = new ScrolledPage(entries);
    page->setMaximumHeight(screen()->availableSize().height() - titleBar_->sizeHint().height());
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(1, 1, 1, 1);
    layout->setSpacing(0);
    layout->addWidget(page);
    layout->insertWidget(0, titleBar_); // last for the keyboard
    layout->setSizeConstraint(QLayout::SetFixedSize);
    connect(titleBar_->TbtnOpcje, &QAbstractButton::clicked, this, &TYrtMain::TbtnOpcjeClick);

    connect(titleBar_->VersionWarning, &QAbstractButton::clicked, updates_,
            &UpdateCommands::TMIDownloadAktVerClick);
    connect(updates_, &UpdateCommands::newerVersionFound, titleBar_, &TitleBar::warnOfNewVersion);
    connect(updates_, &UpdateCommands::internetSeen, titleBar_, &TitleBar::showInternet);
    updates_->mayEnd = [this] { return windows_.keepAll(); };
    connect(updates_, &UpdateCommands::endRequested, this, &QWidget::close);
    updates_->wishes = [this] { return readStartWishes(program_.settings); };
    connect(updates_, &UpdateCommands::wishesChanged, this,
            [this](const StartWishes &wishes) { writeStartWishes(program_.settings, wishes); });

    QList<QRect> screens;
    for (const QScreen *screen : this->screen()->virtualSiblings())
        screens += screen->availableGeometry();
    const QPoint wanted = atFirstPosition ? firstPosition : readPosition(program.settings);
    position_ = ontoScreen(wanted, sizeHint(), screens);
    move(position_);

    qApp->installEventFilter(this);
    connect(qApp, &QGuiApplication::commitDataRequest, this,
            [this] { writePosition(program_.settings, pos()); });
}

QWidget *TYrtMain::makeEntry(const Calculator &calculator)
{
    const auto text = [](QStringView view) {
        return view.toString().replace(u"%1"_s, newestTitleLabel());
    };
    auto *entry = new CalculatorEntry(text(calculator.caption), calculator.badge.toString(),
                                      text(calculator.hint), QColor(calculator.colour));
    entry->setObjectName(u"Lab%1"_s.arg(calculator.id));
    entry->setShortcut(calculator.key);
    connect(entry, &QAbstractButton::clicked, this,
            [this, &calculator] { windows_.open(calculator); });
    return entry;
}

QWidget *TYrtMain::makeCalculators()
{
    auto *card = new Card(u"KALKULATORY"_s);
    for (const Calculator &calculator : calculators())
        card->add(makeEntry(calculator));
    return card;
}

QWidget *TYrtMain::makeAddOns()
{
    auto *card = new Card;
    for (const Calculator &addOn : addOns())
        card->add(makeEntry(addOn));
    return card;
}

QWidget *TYrtMain::makeRates()
{
    auto *card = new Card(u"STOPY PROCENTOWE"_s);
    for (const ShownRate &rate : shownRates) {
        auto *entry = new RateEntry(rate.caption.toString(), rate.hint.toString());
        entry->setObjectName(rate.name.toString());
        connect(entry, &QAbstractButton::clicked, this, [this, &rate] {
            _opis_TBS &table = *program_.tables.rates(rate.kind).table();
            ShowTable(program_.tables, table, program_.services(), this);
        });
        card->add(entry);
        rates_.push_back(entry);
    }
    auto *newRates = new QLabel(u"Nowe stopy wpisuje się w tabelach, w menu \"Opcje\"."_s);
    newRates->setContentsMargins(10, 4, 10, 6);
    card->add(newRates);
    showRates();
    connect(&program_.tables, &TPLOAG::tablesChanged, this, &TYrtMain::showRates);
    return card;
}

void TYrtMain::showRates()
{
    for (size_t i = 0; i < rates_.size(); ++i)
        rates_[i]->setLabel(program_.tables.rates(shownRates[i].kind).GetRateLabel());
}

void TYrtMain::lookForNews()
{
    updates_->start();
}

void TYrtMain::TbtnOpcjeClick()
{
    if (!menu_)
        menu_ = new ProgramMenu(program_, *updates_, this);
    const QWidget *button = titleBar_->TbtnOpcje;
    menu_->popup(button->mapToGlobal(QPoint(0, button->height() + 2)));
    // The mouse is the menu's now. Qt doesn't tell the entry under it, which would stay lit.
    for (Entry *entry : findChildren<Entry *>()) {
        QEvent leave(QEvent::Leave);
        QApplication::sendEvent(entry, &leave);
        entry->update();
    }
}

void TYrtMain::changeEvent(QEvent *event)
{
    QWidget::changeEvent(event);
    if (event->type() != QEvent::ActivationChange || !isActiveWindow())
        return;
    // Some window managers put a window without a frame in its place and don't tell it. Asked once
    // more they do; menus and the next start depend on it.
    if (!std::exchange(wasActive_, true))
        move(position_);
    // It shows the rates that others have saved meanwhile. What there is to say of them opens a
    // box, which can't be done yet; and the work of a dialog goes on with its own.
    const auto readChanged = [this] {
        if (!QApplication::activeModalWidget())
            program_.tables.readChanged();
        showRates(); // another day may have begun
    };
    QMetaObject::invokeMethod(this, readChanged, Qt::QueuedConnection);
}

/// The program ends with this window, whatever else is open.
void TYrtMain::closeEvent(QCloseEvent *event)
{
    event->setAccepted(windows_.keepAll());
    if (!event->isAccepted())
        return;
    writePosition(program_.settings, pos());
    QCoreApplication::exit();
}

/// The system ends the user's session. When it announced that, all was kept for the next start, and
/// now nobody answers questions. So no window closes: a dialog that is open works on the document
/// of its calculator, and returns to it before the program ends.
bool TYrtMain::eventFilter(QObject *receiver, QEvent *event)
{
    if (event->type() != QEvent::Quit)
        return QWidget::eventFilter(receiver, event);
    QCoreApplication::exit();
    return true;
}

void TYrtMain::paintEvent(QPaintEvent *)
{
    titleBar_->paintWindow();
}
