// How a document that is drawn on paper is read on the screen first: as the text form of it, in the
// viewer.
#pragma once

#include "print/drawing.h"
#include "print/windows/report_display.h"

/// The viewer's way to print such a document: as it is drawn, and as text after the user has edited
/// the text and wants that printed.
DocPrintProc printsDrawing(const WindowServices &services, Drawing drawing);
