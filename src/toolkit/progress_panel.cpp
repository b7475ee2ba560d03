#include "toolkit/progress_panel.h"

#include "toolkit/look.h"
#include "toolkit/prompter.h"

#include <QApplication>
#include <QCheckBox>
#include <QGridLayout>
#include <QLabel>
#include <QPainter>
#include <QProgressBar>
#include <QPushButton>

using namespace Qt::StringLiterals;

/// Work that ends sooner shows no panel, which would only flicker.
static constexpr int patience = 150; // milliseconds

static QProgressBar *makeBar()
{
    auto *bar = new QProgressBar;
    bar->setTextVisible(false);
    bar->setValue(0);
    return bar;
}

static QCheckBox *makeStep(int number, const QString &name)
{
    auto *box = new QCheckBox(u" %1. %2"_s.arg(number).arg(name));
    box->setAttribute(Qt::WA_TransparentForMouseEvents);
    box->setFocusPolicy(Qt::NoFocus);
    return box;
}

_PGB::_PGB(QWidget *form, const QString &text, const QStringList &steps, int width)
    : QWidget(form ? form->window() : QApplication::activeWindow())
{
    hide();
    setCursor(Qt::WaitCursor);
    card_ = new QFrame;
    card_->setFixedWidth(width);
    auto *place = new QVBoxLayout(this);
    place->addWidget(card_, 0, Qt::AlignCenter);

    column_ = new QVBoxLayout(card_);
    column_->setContentsMargins(2 * Look::margin, Look::margin, 2 * Look::margin, Look::margin);
    column_->setSpacing(Look::gap);
    text_ = new QLabel;
    text_->setAlignment(Qt::AlignCenter);
    text_->setWordWrap(true);
    QFont bold = text_->font();
    bold.setBold(true);
    text_->setFont(bold);
    column_->addWidget(text_);
    for (const QString &step : steps) {
        steps_ += makeStep(int(steps_.size()) + 1, step);
        column_->addWidget(steps_.constLast());
    }
    bars_ = new QGridLayout;
    bars_->setVerticalSpacing(Look::gap);
    bars_->addWidget(bar_ = makeBar(), 0, 1);
    column_->addLayout(bars_);
    abort_ = new QPushButton(u"&Anuluj"_s);
    abort_->setCursor(Qt::ArrowCursor);
    connect(abort_, &QPushButton::clicked, this, &_PGB::abortClicked);
    column_->addWidget(abort_, 0, Qt::AlignHCenter);

    SetText(text);
    age_.start();
    guard_ = std::make_unique<WorkGuard>(abort_);
}

_PGB::~_PGB() = default;

void _PGB::SetText(const QString &text)
{
    text_->setText(text);
    text_->setVisible(!text.isEmpty());
}

void _PGB::SetMax(int n)
{
    begin(bar_, n);
}

void _PGB::StepBy(int n)
{
    advance(bar_, n);
}

void _PGB::Fill()
{
    advance(bar_, bar_->maximum());
}

void _PGB::CheckStep(int index)
{
    if (index < 1 || index > steps_.size())
        return;
    steps_.at(index - 1)->setChecked(true);
    letEventsIn();
}

void _PGB::HideAbort()
{
    abort_->hide();
}

void _PGB::ShowAbort()
{
    abort_->show();
}

void _PGB::SetAbortQuestion(Prompter &prompter)
{
    prompter_ = &prompter;
}

void _PGB::begin(QProgressBar *bar, int n)
{
    bar->setRange(0, std::max(1, n));
    bar->setValue(0);
    letEventsIn();
}

void _PGB::advance(QProgressBar *bar, int n)
{
    bar->setValue(int(std::min<qint64>(qint64(bar->value()) + n, bar->maximum())));
    if (guard_->isDue())
        letEventsIn();
}

void _PGB::letEventsIn()
{
    if (parentWidget())
        setGeometry(parentWidget()->rect());
    if (isHidden() && age_.elapsed() >= patience) {
        show();
        raise();
    }
    guard_->letEventsIn();
}

void _PGB::abortClicked()
{
    if (prompter_)
        aborted_ = prompter_->mayLose(u"Czy przerwać przetwarzanie ?"_s, {}, text_->text());
}

/// A veil over the window, and on it the card with the progress.
void _PGB::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    QColor veil = Look::ground;
    veil.setAlpha(150);
    painter.fillRect(rect(), veil);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Look::border);
    painter.setBrush(Look::surface);
    painter.drawRoundedRect(QRectF(card_->geometry()).adjusted(0.5, 0.5, -0.5, -0.5), 6, 6);
}

_PGB_Label::_PGB_Label(QWidget *form, const QString &text, const QString &info,
                       const QStringList &steps, int width, Qt::Alignment alignment)
    : _PGB(form, text, steps, width)
    , info_(new QLabel(info))
{
    info_->setAlignment(alignment | Qt::AlignVCenter);
    info_->setWordWrap(true);
    column_->insertWidget(1, info_);
}

void _PGB_Label::SetInfo(const QString &text)
{
    info_->setText(text);
}

void _PGB_Label::HideBar()
{
    bar_->hide();
}

_PGB2_Label::_PGB2_Label(QWidget *form, const QString &text, const QString &info,
                         const QStringList &steps, int width, Qt::Alignment alignment)
    : _PGB_Label(form, text, info, steps, width, alignment)
    , bar2_(makeBar())
    , label1_(new QLabel)
    , label2_(new QLabel)
{
    bars_->addWidget(bar2_, 1, 1);
    bars_->addWidget(label1_, 0, 0);
    bars_->addWidget(label2_, 1, 0);
    SetBarLabels({}, {});
}

void _PGB2_Label::SetBarLabels(const QString &first, const QString &second)
{
    label1_->setText(first);
    label2_->setText(second);
    label1_->setVisible(!first.isEmpty());
    label2_->setVisible(!second.isEmpty());
}

void _PGB2_Label::SetMax2(int n)
{
    begin(bar2_, n);
}

void _PGB2_Label::StepBy2(int n)
{
    advance(bar2_, n);
}

void _PGB2_Label::Fill2()
{
    advance(bar2_, bar2_->maximum());
}

void _PGB2_Label::FillBoth()
{
    Fill();
    Fill2();
}
