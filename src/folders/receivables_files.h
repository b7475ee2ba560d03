// Receivables documents of a folder, as its index describes them.
#pragma once

#include "attachments/whole_document.h"
#include "folders/document_list.h"

class TPLOAG;

/// Which documents belong to a calculator: a bit for each kind of benefit, or 0 for all.
using BenefitKinds = quint16;
constexpr BenefitKinds allKinds = 0;
constexpr BenefitKinds refundKinds = 0x03FA; ///< 1, and 3 to 9

bool isOfKinds(const _DokRN1 &document, BenefitKinds kinds);

std::optional<ListedDocument> describeReceivables(const QString &file, BenefitKinds kinds);
