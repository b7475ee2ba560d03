// A document for paper in both its forms, as calculators hand it to the viewer or the printer.
#pragma once

#include "print/drawing.h"

struct Printout {
    QString caption = {}; ///< of the viewer
    QStringList lines = {};
    Drawing drawing = {};
    QString remark = {}; ///< what it lacks or leaves out; read in the viewer, never printed
};
