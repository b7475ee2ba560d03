// What is to be known of a document that is settled without being opened: what its calculator would
// ask or tell, and what the figures leave out. Summaries list it, and the index tells it with a
// card.
#pragma once

#include "attachments/whole_document.h"
#include "rn/settlement.h"
#include "sn/instalment_settlement.h"

#include <QStringList>

/// Empty when all is as it should be.
QStringList remarksOn(const _DokRN1 &document, const Settlement &settlement, PackedDate to);
QStringList remarksOn(const _DokSN &document, const InstalmentSettlement &settlement);
