// Receivables documents of a folder, as its index describes them.
#pragma once

#include "attachments/whole_document.h"
#include "folders/document_list.h"

class TPLOAG;

/// Which documents belong to a calculator. What debtors of the maintenance fund owe is no refund,
/// nor is what civil law knows.
enum BenefitKinds : quint8 { allKinds, refundKinds };

bool isOfKinds(const _DokRN1 &document, BenefitKinds kinds);

std::optional<ListedDocument> describeReceivables(const QString &file, BenefitKinds kinds);
