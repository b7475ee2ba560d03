// Papers that no longer say what the document owes: whoever shows or approves one is told.
#pragma once

#include "attachments/issued_papers.h"
#include "rates/program_tables.h"
#include "rn/windows/receivables_window.h"

/// A text that is no value was taken for nothing: then only its cell, to which the user is led, can
/// be told.
QString changedText(const QStringList &changes, ReceivablesWindow &window);

/// How the document has changed since the paper was made; empty while that fits.
template <typename Paper>
QString changesSince(const Paper &paper, ReceivablesWindow &window)
{
    window.tables().readChanged();
    return changedText(changedAmounts(window.countedDocument(), paper, window.tables()), window);
}

/// Letters and titles keep the name, address and PESEL number that the debtor had on their day.
/// Whoever changes them learns which ones he has to put right himself.
void tellPapersOfDebtor(const _Plt &before, ReceivablesWindow &window);
