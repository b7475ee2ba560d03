// What a paper was made from: the document as it was settled then. It stays with the document and
// in its file. Whoever asks later what has changed compares rows with rows.
#pragma once

#include "rates/interest.h"
#include "rn/rn_document.h"

#include <optional>

class _TW1;
class _TYT;
class _UPO;

/// Those of a document, the newest last.
using PaperSources = std::vector<RnDocument>;

/// Whoever makes a paper, or brings one up to date, keeps what it was made from.
void keepSource(PaperSources &sources, const RnDocument &settled);

// Papers of older files have none: then it is the present document, if that still gives the paper's
// amounts. Otherwise nobody can tell, and there is none.

std::optional<RnDocument> sourceOf(const _TW1 &title, const PaperSources &sources,
                                   const RnDocument &present, const InterestRates &rates);
std::optional<RnDocument> sourceOf(const _TYT &title, const PaperSources &sources,
                                   const RnDocument &present, const InterestRates &rates);
std::optional<RnDocument> sourceOf(const _UPO &reminder, const PaperSources &sources,
                                   const RnDocument &present, const InterestRates &rates);

/// The rows of a source in the present document, by their numbers from 1; 0 for one that is gone.
struct PresentRows {
    std::vector<int> receivables; ///< also corrected ones, which have one value changed
    std::vector<int> payments;
};
/// By rows of a table with so many whether a number is theirs.
std::vector<bool> isAmong(const std::vector<int> &numbers, size_t rows);
PresentRows presentRowsOf(const RnDocument &source, const RnDocument &present);

/// Only of the receivables that titles and letters of its day claim, which is what is overdue: in
/// step with their rows.
std::vector<int> claimedRowsOf(const RnDocument &source, const RnDocument &present);

/// Titles and letters claim what is overdue on their day, decisions and schedules all that is owed.
enum class Claimed { Overdue, All };

/// Marks the receivables that a paper doesn't claim, and takes their results away. Costs are all of
/// the paper: it has one amount for them, and they often get their rows later.
void leaveOutOthers(RnDocument &settled, const RnDocument &source, Claimed claimed);
