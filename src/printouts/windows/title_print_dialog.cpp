#include "printouts/windows/title_print_dialog.h"

#include "platform/settings.h"
#include "toolkit/look.h"

#include <QCheckBox>
#include <QFormLayout>
#include <QHBoxLayout>
#include <QPushButton>
#include <QSpinBox>

#include <algorithm>

using namespace Qt::StringLiterals;

TitlePrintDialog::TitlePrintDialog(const QString &caption, const QString &settingsKey,
                                   std::span<const TitlePrintChoice> choices, bool offersPreview,
                                   const WindowServices &services, QWidget *owner)
    : QDialog(owner)
    , services_(services)
    , settingsKey_(settingsKey)
{
    setWindowTitle(caption);
    auto *form = new QFormLayout;
    form->setVerticalSpacing(Look::gap);
    form->setHorizontalSpacing(2 * Look::margin);
    for (const TitlePrintChoice &choice : choices) {
        const QString name = choice.name.toString();
        values_[name] =
            std::clamp(services.settings.ReadIntValue(settingsKey, name).value_or(choice.usual), 0,
                       choice.most);
        QWidget *input = makeInput(choice);
        input->setObjectName(name);
        if (choice.most == 1)
            form->addRow(input);
        else
            form->addRow(choice.caption.toString(), input);
    }

    auto *buttons = new QHBoxLayout;
    buttons->addStretch();
    const auto add = [&](const QString &text, const QString &icon, int answer) {
        auto *button = new QPushButton(Look::icon(icon), text);
        connect(button, &QPushButton::clicked, this, [this, answer] { done(answer); });
        buttons->addWidget(button);
        return button;
    };
    add(u"&Drukuj"_s, u"print"_s, Print)->setDefault(true);
    if (offersPreview)
        add(u"&Podgląd"_s, u"show"_s, Preview);
    add(u"&Anuluj"_s, u"close"_s, Rejected);

    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(2 * Look::margin, 2 * Look::margin, 2 * Look::margin, Look::margin);
    layout->setSpacing(2 * Look::margin);
    layout->addLayout(form);
    layout->addLayout(buttons);
    layout->setSizeConstraint(QLayout::SetFixedSize);

    // The dialog begins there, and a number typed beside the old one would print dozens of copies.
    if (auto *first = findChild<QSpinBox *>(choices.front().name.toString()))
        first->selectAll();
}

QWidget *TitlePrintDialog::makeInput(const TitlePrintChoice &choice)
{
    const QString name = choice.name.toString();
    if (choice.most == 1) {
        auto *box = new QCheckBox(choice.caption.toString());
        box->setChecked(values_[name] != 0);
        connect(box, &QCheckBox::toggled, this, [this, name](bool on) { values_[name] = on; });
        return box;
    }
    auto *number = new QSpinBox;
    number->setRange(0, choice.most);
    number->setValue(values_[name]);
    connect(number, &QSpinBox::valueChanged, this,
            [this, name](int typed) { values_[name] = typed; });
    return number;
}

void TitlePrintDialog::done(int answer)
{
    if (answer != Rejected)
        for (auto value = values_.cbegin(); value != values_.cend(); ++value)
            services_.settings.WriteShortValue(settingsKey_, value.key(), qint16(value.value()));
    QDialog::done(answer);
}
