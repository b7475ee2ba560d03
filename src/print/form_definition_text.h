// Form definitions as their designer edits them: the fields as rows of a table, and the whole
// definition as text. _TSetP_BitMap reads that text.
#pragma once

#include "print/form_definition.h"

#include <span>

struct FieldColumn {
    QStringView name;
    QStringView caption;
    ValueType type;
    int width;
    int decimals;
    int options;
    QStringView hint;
};
/// Of the table of fields: 15, in the order of its columns.
std::span<const FieldColumn> fieldColumns();
_TSetP fieldTable();

/// Field n of a form as a row of the table.
void describeField(const _TSetP &form, int n, _TSetP &row);
/// "   Naz|Nazwisko|30 S|NP|1:25.50:40.00:...", as definitions have it.
QString fieldLine(const _TSetP &row);

/// What stands before the fields: the comment, the size, the pages with their blocks and split
/// points, and the line that begins the fields.
QStringList definitionHead(const _TSetP_BitMap &form);
