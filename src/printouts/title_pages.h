// The pages of the form TW-1: filled with a title, or blank ones to be filled by hand.
#pragma once

#include "print/form_pages.h"

class _TW1;
class _Wierzyciel;
class _WierzycielTW;

/// The creditor as titles name him; what they lack comes from the program's creditor.
_TSetP titleCreditorFields(const _WierzycielTW &titleCreditor, const _Wierzyciel &creditor);

DrawnPages titlePages(const _TW1 &title, const _TSetP &creditor);

/// What a blank form consists of besides the parts that all titles have.
struct BlankTitle {
    bool secondObligor = false;
    bool partCD = false;
    bool authority = false, secondAuthority = false;
    bool costs = false; ///< of a further title
    int partners = 0;
    int positions = 5;
};
DrawnPages blankTitlePages(int version, const BlankTitle &blank);
