#include "calculator/document_bar.h"

#include "calculator/document_session.h"
#include "toolkit/elided_label.h"
#include "toolkit/look.h"

#include <QDir>
#include <QHBoxLayout>
#include <QLabel>
#include <QToolBar>

#include <algorithm>
#include <utility>

using namespace Qt::StringLiterals;

DocumentBar::DocumentBar(DocumentSession &session, const DocumentChanges &changes)
    : session_(session)
    , changes_(changes)
    , LabDok_(new QLabel)
    , LabIdentDok_(new ElidedLabel)
    , LabDok_Y_Akt_(new QToolButton)
    , LabDok1_(new ElidedLabel)
    , TBarDok_(new QToolBar)
    , TbtnZalDok_(new QToolButton)
{
    LabDok_->setStyleSheet(u"color: %1;"_s.arg(Look::quietText.name()));
    LabIdentDok_->setObjectName(u"LabIdentDok"_s);
    LabIdentDok_->setStyleSheet(u"font-weight: bold;"_s);
    LabIdentDok_->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    LabDok_Y_Akt_->setObjectName(u"LabDok_Y_Akt"_s);
    LabDok_Y_Akt_->setText(u"zaktualizowano"_s);
    LabDok_Y_Akt_->setToolTip(u"Zapisz zaktualizowany dokument"_s);
    LabDok_Y_Akt_->setFocusPolicy(Qt::TabFocus);
    LabDok_Y_Akt_->setStyleSheet(
        u"QToolButton { background: %1; border: 1px solid transparent; border-radius: 4px;"
        "padding: 2px 8px; } QToolButton:hover, QToolButton:focus { border-color: %2; }"_s.arg(
            Look::warning.name(), Look::text.name()));
    LabDok1_->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    LabDok1_->setStyleSheet(u"color: #B0521B;"_s);
    TBarDok_->setObjectName(u"TBarDok"_s);
    const QString button =
        u"QToolButton { padding: 4px 10px; border: 1px solid %1; border-radius: 4px;"
        "background: %2; } QToolButton:hover, QToolButton:focus { background: %3; }"
        "QToolButton:focus { border-color: %4; }"_s.arg(Look::border.name(), Look::surface.name(),
                                                        Look::tint.name(), Look::accent.name());
    TBarDok_->setStyleSheet(u"QToolBar { border: none; padding: 0; spacing: 4px; }"_s + button +
                            u"#qt_toolbar_ext_button { padding: 0; }"_s);
    const int letter = fontMetrics().height(); // so that buttons without an icon are as high
    TBarDok_->setIconSize({letter, letter});
    TBarDok_->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
    TbtnZalDok_->setText(u"Z&ałączniki"_s);
    TbtnZalDok_->setObjectName(u"TbtnZalDok"_s);
    TbtnZalDok_->setPopupMode(QToolButton::InstantPopup);
    TbtnZalDok_->setFocusPolicy(Qt::TabFocus);
    TbtnZalDok_->hide();
    TbtnZalDok_->setStyleSheet(
        button +
        u"QToolButton { padding-right: 22px; }"
        "QToolButton::menu-indicator { subcontrol-position: center right; right: 6px; }"_s);

    auto *layout = new QHBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(Look::gap);
    layout->addWidget(LabDok_);
    // The buttons come first, then the name of the document, then the note.
    constexpr int beforeTheNote = 100;
    layout->addWidget(LabIdentDok_, beforeTheNote);
    layout->addWidget(LabDok_Y_Akt_);
    layout->addWidget(LabDok1_, 1);
    layout->addWidget(TBarDok_);
    layout->addWidget(TbtnZalDok_);

    connect(LabDok_Y_Akt_, &QToolButton::clicked, &session, &DocumentSession::save);
    connect(&session, &DocumentSession::stateChanged, this, &DocumentBar::refresh);
    connect(&changes, &DocumentChanges::changed, this, &DocumentBar::refresh);
    refresh();
}

void DocumentBar::setHeading(const QString &text)
{
    LabDok_->setText(text);
}

void DocumentBar::setNote(const QString &text)
{
    LabDok1_->setText(text);
}

void DocumentBar::setMenu(QMenu *menu)
{
    TbtnZalDok_->setMenu(menu);
    TbtnZalDok_->setVisible(menu);
    // The keyboard takes the buttons from left to right, whenever they came.
    QWidget *before = LabDok_Y_Akt_;
    for (QAction *command : TBarDok_->actions())
        if (QWidget *button = TBarDok_->widgetForAction(command)) {
            button->ensurePolished(); // the style lets the keyboard in
            setTabOrder(before, button);
            before = button;
        }
    setTabOrder(before, TbtnZalDok_);
}

void DocumentBar::closeMenu(const QString &whyNot)
{
    TbtnZalDok_->setEnabled(whyNot.isEmpty());
    TbtnZalDok_->setToolTip(whyNot);
}

/// Where there is little room, the badge above says what kind of document it is.
void DocumentBar::resizeEvent(QResizeEvent *event)
{
    constexpr int narrow = 700;
    LabDok_->setVisible(width() >= narrow);
    if (std::exchange(isNarrow_, width() < narrow) != isNarrow_)
        refresh();
    QWidget::resizeEvent(event);
}

void DocumentBar::refresh()
{
    LabIdentDok_->setText(isNarrow_ ? session_.name() : session_.title());
    const int whole = LabIdentDok_->sizeHint().width();
    constexpr int recognizable = 90;
    LabIdentDok_->setMinimumWidth(std::min(whole, recognizable));
    LabIdentDok_->setMaximumWidth(whole);
    LabIdentDok_->setToolTip(QDir::toNativeSeparators(session_.currentFile()));
    LabDok_Y_Akt_->setVisible(changes_.areThere());
}
