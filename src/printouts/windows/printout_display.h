// Documents for paper as the user gets them: read in the viewer and printed from there, or printed
// at once. Calculators make a document and hand it over here.
#pragma once

#include "print/drawing.h"

class QWidget;
struct WindowServices;

/// A document in both its forms.
struct Printout {
    QString caption = {}; ///< of the viewer
    QStringList lines = {};
    Drawing drawing = {};
};

/// Returns when the viewer is closed.
void ShowPrintout(const Printout &printout, const WindowServices &services, QWidget *owner);
/// As it is drawn, after the printer dialog.
void PrintPrintout(const Printout &printout, const WindowServices &services, QWidget *owner);
