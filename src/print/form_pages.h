// Lays out an official form on pages: the parts, rows and cells of a description with the values
// that go into them. It knows no particular form. Values find their cells by the names of their
// fields; a cell whose field nobody has falls out of the form, and a row or a part with its last
// cell.
#pragma once

#include "core/field_set.h"
#include "print/drawn_page.h"
#include "print/form_layout.h"

#include <QMap>

struct FormData {
    QString symbol = {};    ///< of the form, in the upper right corner
    QStringList marks = {}; ///< which parts and rows there are
    _TSetP values = {};
    QMap<QString, std::vector<_TSetP>> lists = {};
    bool isBlank = false; ///< to be filled by hand: every line has room for that
};

DrawnPages formPages(const FormLayout &layout, const FormData &data);
