// Papers live longer than the day on which they were made: rows are corrected, payments are entered
// late. Whoever shows a paper of a document or approves a title asks here whether it still says
// what is due.
#pragma once

#include "attachments/whole_document.h"

#include <QStringList>

class _TW1;
class _TYT;
class _UPO;
struct _DecUZ;
struct _HR;

// Each paper is made again from the main document, for its own day and of its own receivables, and
// its amounts are compared. Gives those that differ, "odsetki: było 12,10, jest 14,20", and the
// rows that were corrected since; nothing while the paper fits. Titles that were replaced, those
// whose receivables were typed, and papers of which nobody can tell what they were made from always
// do.

QStringList changedAmounts(const _DokRN1 &document, const _TW1 &title, const TPLOAG &tables);
QStringList changedAmounts(const _DokRN1 &document, const _TYT &title, const TPLOAG &tables);
QStringList changedAmounts(const _DokRN1 &document, const _UPO &reminder, const TPLOAG &tables);
QStringList changedAmounts(const _DokRN1 &document, const _HR &schedule, const TPLOAG &tables);
QStringList changedAmounts(const _DokRN1 &document, const _DecUZ &decision, const TPLOAG &tables);

/// For a document that is opened: another program may have written it, which kept no sources. As
/// long as it still gives the amounts of a paper, at least without the payments of its last days,
/// it is what that was made from. Nobody can tell of very long documents.
void findSources(_DokRN1 &document, const TPLOAG &tables);

/// By a changed one. Further titles have the number of the one that they belong to.
bool isReplaced(const _TW1 &title, const _TbTW &titles);

/// It stays as it is then, and so does a further one, which repeats it.
bool isSent(const _TW1 &title, const _DokRN1 &document);
