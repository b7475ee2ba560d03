// An enforcement title as the XML document that the platform for electronic titles takes. Which
// element gets which value stands in a table for each variant of the form, electronic_form_7.txt.
#pragma once

#include "core/field_set.h"

class _TW1;

struct ElectronicForm {
    QByteArray xml = {};     ///< empty for a version without such a form
    bool isCompared = false; ///< the table was compared with the schema that the platform publishes
};

/// The creditor and the beneficiary are those of _WierzycielTW.
ElectronicForm electronicForm(const _TW1 &title, const _TSetP &creditor);

/// A name for its file: the title's number, with the obligor's name in front when asked for.
QString electronicFormName(const _TW1 &title, bool withObligor);
