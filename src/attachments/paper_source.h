// What a paper was made from: the document as it was settled then. It stays with the document and
// in its file, under the name of its paper, so that whoever asks later what has changed compares
// rows with rows.
#pragma once

#include "attachments/paper_amounts.h"
#include "rn/rn_document.h"

#include <map>
#include <optional>

class _TW1;
class _TYT;
class _UPO;
struct _HR;

/// Those of a document, by the names of their papers.
using PaperSources = std::map<QString, RnDocument>;

QString paperName(const _TW1 &title);
QString paperName(const _TYT &title);
QString paperName(const _UPO &reminder);
QString paperName(const _HR &schedule);

/// Of titles and letters, which claim what is overdue on their day. Other receivables are marked.
RnDocument sourceFrom(const RnDocument &settled);
/// Of a paper that has kept none. What had been paid of its costs by then isn't known: they are
/// whole.
RnDocument guessedSource(const RnDocument &settled);

/// Keeps what a paper is made from, under its name.
template <typename Paper>
void keepSource(PaperSources &sources, const Paper &paper, const RnDocument &settled)
{
    sources[paperName(paper)] = sourceFrom(settled);
}
/// A schedule claims all that is owed, and knows what comes in until its period begins.
void keepSource(PaperSources &sources, const _HR &schedule, RnDocument settled);

/// In step with the rows of the paper. None when it has other amounts: another program may have
/// brought it up to date, and nobody can tell.
std::optional<RnDocument> sourceOf(const QString &name, PackedDate day, const PaperAmounts &amounts,
                                   const PaperSources &sources);
template <typename Paper>
std::optional<RnDocument> sourceOf(const Paper &paper, const PaperSources &sources)
{
    return sourceOf(paperName(paper), paper.CalcSummary().date, amountsOf(paper), sources);
}

/// The rows of a source in the present document, by their numbers from 1; 0 for one that is gone.
struct PresentRows {
    std::vector<int> receivables; ///< also corrected ones, of which some values have changed
    std::vector<int> payments;
};
PresentRows presentRowsOf(const RnDocument &source, const RnDocument &present);
/// By rows of a table with so many whether a number is theirs.
std::vector<bool> isAmong(const std::vector<int> &numbers, size_t rows);

/// Whether a source has them, by the rows of the present document. The marks of a payment, and its
/// day in the accounts, are often typed later.
struct KnownRows {
    std::vector<bool> receivables;
    std::vector<bool> payments;
};
KnownRows knownRows(const RnDocument &source, const RnDocument &present);

/// A receivable that the paper claims: as it was then, which the source owns, and its present row.
struct ClaimedRow {
    const Receivable &then;
    int number;
};
/// In step with the rows of a title.
std::vector<ClaimedRow> claimedRowsOf(const RnDocument &source, const RnDocument &present);
/// Marks the receivables that the paper doesn't claim, and takes their results away. Costs are all
/// of the paper: it has one amount for them, and they often get their rows later.
void leaveOutOthers(RnDocument &settled, const RnDocument &source);
