// The buttons below the inputs of the small calculators.
#pragma once

#include <QPushButton>

/// Smaller than those of a dialog. The hint tells the keys too, and names a button without a text.
QPushButton *commandButton(const QString &name, const QString &text, const QString &hint = {},
                           const QString &icon = {}, const QKeySequence &keys = {});
