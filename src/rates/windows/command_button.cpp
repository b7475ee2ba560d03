#include "rates/windows/command_button.h"

#include "toolkit/look.h"

using namespace Qt::StringLiterals;

QPushButton *commandButton(const QString &name, const QString &text, const QString &hint,
                           const QString &icon, const QKeySequence &keys)
{
    auto *button = new QPushButton(text);
    button->setObjectName(name);
    button->setToolTip(keys.isEmpty() ? hint : u"%1 (%2)"_s.arg(hint, keys.toString()));
    button->setAccessibleName(text.isEmpty() ? hint : QString());
    button->setAutoDefault(false);
    const int padding = text.size() > 1 ? 10 : 6;
    button->setStyleSheet(uR"(
QPushButton { padding: 4px %1px; }
QPushButton:focus { padding: 3px %2px; }
QPushButton:checked { background: %3; border-color: %4; }
)"_s.arg(padding)
                              .arg(padding - 1)
                              .arg(Look::tint.name(), Look::accent.name()));
    if (!icon.isEmpty())
        button->setIcon(Look::icon(icon));
    if (!keys.isEmpty())
        button->setShortcut(keys);
    return button;
}
