// The buttons below the inputs of the small calculators.
#pragma once

#include <QPushButton>

/// Smaller than those of a dialog. The hint also names a button that shows a picture alone.
QPushButton *commandButton(const QString &name, const QString &text, const QString &hint = {},
                           const QString &icon = {});
