// Receivables documents of a folder: how the index describes them, and how they are settled on a
// day without being opened, to the figures that their calculator shows.
#pragma once

#include "folders/document_list.h"
#include "rn/document_settlement.h"
#include "rn/whole_document.h"

class TPLOAG;

/// Which documents belong to a calculator: a bit for each kind of benefit, or 0 for all.
using BenefitKinds = quint16;
constexpr BenefitKinds allKinds = 0;
constexpr BenefitKinds refundKinds = 0x03FA; ///< 1, and 3 to 9

bool isOfKinds(const _DokRN1 &document, BenefitKinds kinds);

std::optional<ListedDocument> describeReceivables(const QString &file, BenefitKinds kinds);

/// As "&OBLICZ" settles what the document shows once it is opened. Instalments are settled from the
/// beginning of their period, with what was paid until that day.
SettledDocument settleOn(const _DokRN1 &document, PackedDate date, TPLOAG &tables);
