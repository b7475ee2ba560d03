#include "toolkit/parameter_dialog.h"

#include "toolkit/index_definition.h"
#include "toolkit/look.h"
#include "toolkit/status_line.h"
#include "toolkit/window_services.h"

#include <QEvent>
#include <QLabel>
#include <QPushButton>
#include <QScreen>
#include <QScrollArea>
#include <QScrollBar>
#include <QShortcut>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

TFRPAR1::TFRPAR1(_TSetP &set, int panelWidth, const QString &caption,
                 const WindowServices &services, QWidget *owner)
    : QDialog(owner)
    , StatusLine(new _TKomLineGOX)
    , LabNag(new QLabel)
    , Panel(new _TRPar(withDictionaries(set, services), services.calendar))
    , ButWykonaj(new QPushButton(u"&Wykonaj"_s))
    , ButAnuluj(new QPushButton(u"&Anuluj"_s))
    , ButPomoc(new QPushButton(u"&Pomoc"_s))
    , prompter_(services.prompter)
    , scroll_(new QScrollArea)
    , buttons_(new QHBoxLayout)
    , helpPicture_(new QLabel)
    , lineWidth_(panelWidth * QFontMetrics(Look::fixedFont()).horizontalAdvance(u'0') / 7)
    , caption_(u' ' + caption)
{
    setWindowTitle(caption_);

    QFont bold = LabNag->font();
    bold.setBold(true);
    LabNag->setFont(bold);
    LabNag->setMargin(Look::margin);
    LabNag->hide();

    Panel->setContentsMargins(2 * Look::margin, Look::margin, 2 * Look::margin, Look::margin);
    Panel->OnStatusError = [this](int code, const QString &text) {
        StatusLine->ShowError(code, text);
    };
    Panel->OnFieldEnter = [this](_TRPar &) { showHint(); };
    Panel->NextControl = ButWykonaj;
    Panel->RecordToControls();
    scroll_->setWidget(Panel);
    scroll_->setWidgetResizable(true);
    scroll_->setFrameShape(QFrame::NoFrame);
    scroll_->setFocusPolicy(Qt::NoFocus);

    helpPicture_->setObjectName(u"ImagePomoc"_s);
    helpPicture_->setPixmap(Look::icon(u"help"_s).pixmap(24));
    helpPicture_->installEventFilter(this);
    ButWykonaj->setDefault(true);
    connect(ButWykonaj, &QPushButton::clicked, this, &TFRPAR1::ButWykonajClick);
    connect(ButAnuluj, &QPushButton::clicked, this, &QDialog::reject);
    connect(ButPomoc, &QPushButton::clicked, this, &TFRPAR1::ButPomocClick);
    ButPomoc->setToolTip(u"F1"_s);
    connect(new QShortcut(Qt::Key_F1, this), &QShortcut::activated, this, &TFRPAR1::ButPomocClick);

    buttons_->setContentsMargins(2 * Look::margin, Look::margin, 2 * Look::margin, Look::margin);
    buttons_->addStretch();
    for (QPushButton *button : {ButWykonaj, ButAnuluj}) {
        buttons_->addWidget(button);
        buttons_->addStretch();
    }
    buttons_->addWidget(helpPicture_);
    buttons_->addWidget(ButPomoc);
    buttons_->addStretch();

    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->addWidget(StatusLine);
    layout->addWidget(LabNag);
    layout->addWidget(scroll_, 1);
    layout->addLayout(buttons_);
}

void TFRPAR1::SetHeader(const QString &text)
{
    LabNag->setText(u"  "_s + text);
    LabNag->show();
}

void TFRPAR1::addCommand(const QString &text, const QString &hint,
                         const std::function<void()> &routine)
{
    auto *button = new QPushButton(text);
    button->setToolTip(hint);
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, routine);
    const int before = buttons_->indexOf(ButWykonaj) - 1;
    buttons_->insertWidget(before, button);
    buttons_->insertSpacing(before + 1, Look::gap);
}

/// The hint of the field that was entered, unless a fault is being told.
void TFRPAR1::showHint()
{
    if (Panel->ErrorField() != 0)
        return;
    if (const QString hint = Panel->FieldHint(Panel->CurrentField()); !hint.isEmpty())
        StatusLine->ShowInfo(u"  "_s + hint);
    else
        StatusLine->Clear();
}

/// As high as its fields need, if the screen allows. The width has room for a scroll bar, so that
/// the lines of fields don't depend on one.
void TFRPAR1::fitToPanel()
{
    const QSize available = screen()->availableSize() * 0.9;
    const int scrollBar = scroll_->verticalScrollBar()->sizeHint().width();
    const QMargins margins = Panel->contentsMargins();
    const int width =
        std::min(lineWidth_ + margins.left() + margins.right(), available.width() - scrollBar);
    int height = Panel->heightForWidth(width);
    for (int i = 0; i < layout()->count(); ++i) {
        if (layout()->itemAt(i)->widget() != scroll_)
            height += layout()->itemAt(i)->sizeHint().height();
    }
    resize(width + scrollBar, std::min(height, available.height()));
}

void TFRPAR1::showEvent(QShowEvent *event)
{
    helpPicture_->setVisible(!ButPomoc->isHidden());
    if (!std::exchange(fitted_, true))
        fitToPanel();
    QDialog::showEvent(event);
}

bool TFRPAR1::event(QEvent *event)
{
    const bool handled = QDialog::event(event);
    if (event->type() == QEvent::WindowActivate && !std::exchange(activated_, true)) {
        if (OnFirstActivate)
            OnFirstActivate();
        Panel->FocusField(FirstFocus);
    }
    return handled;
}

void TFRPAR1::ButWykonajClick()
{
    if (Panel->CheckAllFields())
        accept();
}

void TFRPAR1::ButPomocClick()
{
    if (OnHelp)
        OnHelp();
    else if (!Help.isEmpty())
        Help.ShowInWindow(prompter_, this);
}

bool TFRPAR1::eventFilter(QObject *watched, QEvent *event)
{
    if (watched == helpPicture_ && event->type() == QEvent::MouseButtonPress)
        ImagePomocClick();
    else if (watched == helpPicture_ && event->type() == QEvent::MouseButtonDblClick)
        ImagePomocDblClick();
    return QDialog::eventFilter(watched, event);
}

void TFRPAR1::ImagePomocClick()
{
    clicks_ = (clicks_ + 1) % 5;
    setWindowTitle(clicks_ == 0 ? caption_ : u"%1 *%2*"_s.arg(caption_).arg(clicks_));
}

void TFRPAR1::ImagePomocDblClick()
{
    ImagePomocClick();
    const int clicks = clicks_;
    if (clicks == 3 && OnHelpDoubleClick3)
        OnHelpDoubleClick3();
    else if (clicks == 4 && OnHelpDoubleClick4)
        OnHelpDoubleClick4();
    setWindowTitle(caption_);
}
