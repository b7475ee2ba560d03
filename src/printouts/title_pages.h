// The pages of the form TW-1: filled with a title, or blank ones to be filled by hand.
#pragma once

#include "print/form_pages.h"

class _TW1;
class _WierzycielTW;

/// What the form says of him.
_TSetP titleCreditorFields(const _WierzycielTW &creditor);

DrawnPages titlePages(const _TW1 &title, const _TSetP &creditor);

/// How many a blank form has of the parts that titles differ in.
struct BlankTitle {
    int secondObligor = 0;
    int partCD = 0;
    int authority = 0;
    int secondAuthority = 0;
    int costs = 0; ///< of a further title
    int partners = 0;
    int positions = 5;
};
DrawnPages blankTitlePages(int version, const BlankTitle &blank);
