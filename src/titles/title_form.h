// The fields of a title as its editor shows them: those that its version, its kind of obligor and
// its options call for, in the order of the form, with the parts they belong to.
#pragma once

#include "titles/title.h"

struct ShownPart {
    const TitleSection *section = nullptr;
    QString label;      ///< on the bar of parts; empty: the bar doesn't have it
    QString hint;       ///< of the label
    QString title;      ///< above the first field; may be empty
    int firstField = 0; ///< the tables of partners and positions stand before this field
    int target = 0;     ///< where the bar of parts leads to
};

struct TitleForm {
    _TSetP fields;
    std::vector<ShownPart> parts;
    bool hasPartners = false; ///< their table has its room in the panel
};

TitleForm titleForm(const _TW1 &title);
