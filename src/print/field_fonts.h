// The fonts of fields that have print attributes: from the field onto paper, and from a font that a
// user chose into the field.
#pragma once

#include "core/field_set.h"

#include <QColor>
#include <QFont>

class QPainter;

/// Gives a canvas the font and colour of a field; nothing happens for a field without print
/// attributes.
void ApplyPrintFont(const _TSetP &fields, int n, QPainter &canvas);

/// With n = 0 for all fields that have print attributes.
void SetPrintFontFrom(_TSetP &fields, int n, const QFont &font, const QColor &color = Qt::black);
