#include "rates/windows/command_button.h"

#include "toolkit/look.h"

using namespace Qt::StringLiterals;

QPushButton *commandButton(const QString &name, const QString &text, const QString &hint,
                           const QString &icon)
{
    auto *button = new QPushButton(text);
    button->setObjectName(name);
    button->setToolTip(hint);
    button->setAutoDefault(false);
    const int padding = text.size() > 1 ? 10 : 6;
    button->setStyleSheet(uR"(
QPushButton { padding: 4px %1px; }
QPushButton:focus { padding: 3px %2px; }
QPushButton:checked { background: %3; border-color: %4; }
)"_s.arg(padding)
                              .arg(padding - 1)
                              .arg(Look::tint.name(), Look::accent.name()));
    if (!icon.isEmpty()) {
        button->setIcon(Look::icon(icon));
        button->setAccessibleName(hint);
    }
    return button;
}
