// Enforcement titles grow out of a settled document: what is still due becomes their positions, and
// the attachments name the obligor, the decision and the reminder. Nothing is typed twice.
#pragma once

#include "attachments/document_texts.h"
#include "attachments/whole_document.h"
#include "rn/splits.h"

#include <optional>

struct Settlement;

struct TitleBasis {
    _DokRN1 document = {}; ///< with the results of its rows
    LegalTexts legalTexts = {};
    InterestTerms terms = {}; ///< by which it was settled

    const RnDocument &settled() const { return document.shown(); }
    /// The date of the title.
    PackedDate date() const { return settled().header.DtBr; }
};

/// Titles claim what the main document owes. The legal texts are another's.
TitleBasis basisOf(_DokRN1 document, const Settlement &settlement);

struct IssuedTitle {
    std::optional<_TW1> title = {};
    QString problem = {};     ///< what the user is told when there is none
    QString lostPeriods = {}; ///< names those that were typed on the title before it; may be empty
};

/// A title whose receivables come from the document. Without any, they are typed in the title
/// itself, and the kind of obligor is the given one.
IssuedTitle newTitle(const TitleBasis &basis, std::optional<ObligorKind> typed = {},
                     int version = newestTitleVersion);
/// One that takes the place of another: what is due is that of the document, all else is carried
/// over.
IssuedTitle changedTitle(const TitleBasis &basis, const _TbTW &titles,
                         int version = newestTitleVersion);
/// A copy of the current title for another authority or purpose.
IssuedTitle furtherTitle(const _TbTW &titles, int version = newestTitleVersion);
/// A title as it is, but for its day and what is due then.
IssuedTitle updatedTitle(const _TW1 &title, const TitleBasis &basis);

/// Otherwise it says that none is charged.
bool namesInterest(const _TW1 &title);
