// Documents for paper as the user gets them: read in the viewer and printed from there, or printed
// at once. Calculators make a document and hand it over here. One without lines, such as the card
// of a day on which nothing counts, is none.
#pragma once

#include "print/windows/report_display.h"
#include "printouts/printout.h"

/// Returns when the viewer is closed.
void ShowPrintout(const Printout &printout, const WindowServices &services, QWidget *owner);
/// As it is drawn, after the printer dialog.
void PrintPrintout(const Printout &printout, const WindowServices &services, QWidget *owner);
/// How the viewer prints documents that are only text: in bold letters, as the user has left them.
bool PrintShownText(const DocPrintRequest &request);
