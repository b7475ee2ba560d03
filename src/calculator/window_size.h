// How large the window of a document opens: calculators and the window of schedules.
#pragma once

class QWidget;

/// As large as is comfortable, or all of a screen that is smaller: every line counts there.
void openLarge(QWidget &window);
