#include "toolkit/progress_window.h"

#include "core/calendar.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"

#include <QFrame>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

static constexpr int mostInfoLines = 4;
static constexpr int mostOperLines = 5;
static constexpr int parts = 1000; // of the bar

static QString timeText(QTime time)
{
    return time.toString(u"HH:mm:ss"_s);
}

static QLabel *makeLine(const QString &text)
{
    auto *line = new QLabel(text);
    line->setFont(Look::fixedFont());
    return line;
}

/// "VELT" and what the window is about, light on dark.
static QLabel *makeHeading(const QString &title)
{
    auto *heading = new QLabel(u" VELT   %1: "_s.arg(title));
    heading->setObjectName(u"WTLabel1"_s);
    heading->setAutoFillBackground(true);
    heading->setMargin(Look::gap / 2);
    QPalette colours = heading->palette();
    colours.setColor(QPalette::Window, Look::accent);
    colours.setColor(QPalette::WindowText, Look::surface);
    heading->setPalette(colours);
    QFont bold = heading->font();
    bold.setBold(true);
    heading->setFont(bold);
    return heading;
}

/// A framed place for lines that are still to come.
static QVBoxLayout *addFrame(QVBoxLayout *column)
{
    auto *frame = new QFrame;
    frame->setFrameShape(QFrame::StyledPanel);
    auto *lines = new QVBoxLayout(frame);
    lines->setSpacing(2);
    column->addWidget(frame);
    return lines;
}

TWinTop::TWinTop(QWidget *owner, Prompter &prompter, const Calendar &calendar, const QString &title,
                 const QString &caption)
    : QDialog(owner, Qt::CustomizeWindowHint | Qt::WindowTitleHint)
    , prompter_(prompter)
    , calendar_(calendar)
{
    setWindowTitle(u"  "_s + caption);
    setCursor(Qt::WaitCursor);
    auto *column = new QVBoxLayout(this);
    column->addWidget(makeHeading(title));
    information_ = addFrame(column);
    operations_ = addFrame(column);

    percent_ = makeLine({});
    percent_->setObjectName(u"SlupekLabel"_s);
    column->addWidget(percent_);
    bar_ = new QProgressBar;
    bar_->setObjectName(u"Slupek"_s);
    bar_->setTextVisible(false);
    bar_->setRange(0, parts);
    column->addWidget(bar_);
    auto *stop = new QPushButton(u"Przerwij"_s);
    stop->setObjectName(u"WTAnuluj"_s);
    stop->setCursor(Qt::ArrowCursor);
    connect(stop, &QPushButton::clicked, this, &TWinTop::WTAnulujClick);
    column->addWidget(stop, 0, Qt::AlignHCenter);

    StartClock();
    guard_ = std::make_unique<WorkGuard>(stop);
}

TWinTop::~TWinTop() = default;

void TWinTop::StartClock()
{
    clock_.start();
}

void TWinTop::SetMax(qint64 n)
{
    aborted_ = false;
    total_ = std::max<qint64>(1, n);
    done_ = 0;
    showProgress();
}

void TWinTop::SetStep(int n)
{
    if (n > 0)
        step_ = n;
}

void TWinTop::Step()
{
    done_ = std::min(total_, done_ + step_);
    if (guard_->isDue())
        showProgress();
}

void TWinTop::Fill()
{
    if (aborted_)
        return;
    done_ = total_;
    showProgress();
}

void TWinTop::AddInfoLine(const QString &text)
{
    if (information_->count() < mostInfoLines)
        information_->addWidget(makeLine(text));
}

void TWinTop::AddFileLine(const QString &tableName, qint64 records)
{
    AddInfoLine(tableName.toUpper().leftJustified(8) + u"   Ldw=%1"_s.arg(records, 6));
}

void TWinTop::AddOperLine(const QString &text)
{
    const int number = operations_->count() + 1;
    if (number > mostOperLines)
        return;
    constexpr int longestName = 60;
    const QString line = u"%1. %2"_s.arg(number, 2).arg(text.left(longestName));
    operations_->addWidget(
        makeLine(line.leftJustified(40) + u' ' + timeText(calendar_.now().time())));
    StartClock();
}

void TWinTop::WTAnulujClick()
{
    if (prompter_.mayLose(u"Czy przerwać przetwarzanie ?"_s, {}, windowTitle().trimmed()))
        aborted_ = true;
}

void TWinTop::showProgress()
{
    bar_->setValue(int(parts * done_ / total_));
    percent_->setText(u"%1 %   %2"_s.arg(100.0 * double(done_) / double(total_), 5, 'f', 1)
                          .arg(timeText(QTime::fromMSecsSinceStartOfDay(int(clock_.elapsed())))));
    guard_->letEventsIn();
}
