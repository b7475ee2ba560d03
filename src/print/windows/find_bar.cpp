#include "print/windows/find_bar.h"

#include "toolkit/look.h"

#include <QCheckBox>
#include <QHBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QToolButton>

using namespace Qt::StringLiterals;

static QToolButton *makeButton(const QString &icon, const QString &hint)
{
    auto *button = new QToolButton;
    button->setIcon(Look::icon(icon));
    button->setToolTip(hint);
    button->setAccessibleName(hint);
    button->setAutoRaise(true);
    return button;
}

FindBar::FindBar(QWidget *parent)
    : QWidget(parent)
    , text_(new QLineEdit)
    , matchCase_(new QCheckBox(u"&Uwzględniaj wielkość liter"_s))
    , wholeWords_(new QCheckBox(u"Tylko &całe wyrazy"_s))
{
    auto *label = new QLabel(u"&Znajdź:"_s);
    label->setBuddy(text_);
    text_->setMaximumWidth(320);
    QToolButton *up = makeButton(u"up"_s, u"Poprzednie (Shift+F3)"_s);
    QToolButton *down = makeButton(u"down"_s, u"Następne (F3)"_s);
    QToolButton *close = makeButton(u"close"_s, u"Zamknij (Esc)"_s);

    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(Look::gap, Look::gap / 2, Look::gap, Look::gap / 2);
    row->addWidget(label);
    row->addWidget(text_, 1);
    row->addWidget(up);
    row->addWidget(down);
    row->addSpacing(Look::gap);
    row->addWidget(matchCase_);
    row->addWidget(wholeWords_);
    row->addStretch(1);
    row->addWidget(close);

    connect(up, &QToolButton::clicked, this, [this] { Q_EMIT find(true); });
    connect(down, &QToolButton::clicked, this, [this] { Q_EMIT find(false); });
    connect(close, &QToolButton::clicked, this, &FindBar::closed);
}

void FindBar::open(const QString &proposed)
{
    if (!proposed.isEmpty())
        text_->setText(proposed);
    show();
    text_->setFocus();
    text_->selectAll();
}

QString FindBar::text() const
{
    return text_->text();
}

QTextDocument::FindFlags FindBar::flags() const
{
    QTextDocument::FindFlags flags;
    flags.setFlag(QTextDocument::FindCaseSensitively, matchCase_->isChecked());
    flags.setFlag(QTextDocument::FindWholeWords, wholeWords_->isChecked());
    return flags;
}

void FindBar::keyPressEvent(QKeyEvent *event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        Q_EMIT find(event->modifiers().testFlag(Qt::ShiftModifier));
    else
        QWidget::keyPressEvent(event);
}
