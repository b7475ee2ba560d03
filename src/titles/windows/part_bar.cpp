#include "titles/windows/part_bar.h"

#include "toolkit/look.h"

#include <QHBoxLayout>
#include <QToolButton>

using namespace Qt::StringLiterals;

PartBar::PartBar(QWidget *parent)
    : QWidget(parent)
{
    auto *layout = new QHBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(2);
    const auto call = [](const std::function<void()> &routine) {
        if (routine)
            routine();
    };
    QToolButton *begin =
        addButton({}, u"Przejź do początku formularza"_s, [this, call] { call(OnBegin); });
    begin->setIcon(Look::icon(u"up"_s));
    end_ = addButton({}, u"Przejź na koniec formularza"_s, [this, call] { call(OnEnd); });
    end_->setIcon(Look::icon(u"down"_s));
    layout->addStretch();
}

QToolButton *PartBar::addButton(const QString &text, const QString &hint,
                                const std::function<void()> &routine)
{
    auto *button = new QToolButton(this);
    button->setText(text);
    button->setToolTip(hint);
    button->setAutoRaise(true);
    button->setFocusPolicy(Qt::NoFocus); // the keyboard goes where the button leads
    button->setToolButtonStyle(text.isEmpty() ? Qt::ToolButtonIconOnly
                                              : Qt::ToolButtonTextBesideIcon);
    connect(button, &QToolButton::clicked, this, routine);
    auto *row = qobject_cast<QHBoxLayout *>(layout());
    row->insertWidget(text.isEmpty() ? row->count() : row->indexOf(end_), button);
    return button;
}

void PartBar::setParts(const std::vector<PartLabel> &parts)
{
    for (QToolButton *button : parts_)
        delete button;
    parts_.clear();
    for (const PartLabel &part : parts) {
        const int n = int(parts_.size());
        parts_.push_back(addButton(part.text, part.hint, [this, n] {
            if (OnPart)
                OnPart(n);
        }));
        if (n < 9) {
            const QKeySequence keys(Qt::CTRL | Qt::Key(Qt::Key_1 + n));
            parts_.back()->setShortcut(keys);
            parts_.back()->setToolTip(u"%1 (%2)"_s.arg(part.hint, keys.toString()));
        }
    }
}

void PartBar::setComplete(int part, bool complete)
{
    parts_[size_t(part)]->setIcon(complete ? Look::icon(u"accept"_s) : QIcon());
}
