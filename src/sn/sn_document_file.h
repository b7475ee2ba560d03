// Documents in instalments as their files hold them, with all that is attached. The calculators of
// real-estate instalments and of credits read and write here, and so does the index of documents.
#pragma once

#include "attachments/liability_decision.h"
#include "attachments/reminder.h"
#include "credit/credit_schedule.h"
#include "parties/debtor.h"
#include "sn/sn_document.h"
#include "sn/sn_document_fields.h"

#include <optional>

struct _DokSN1 {
    explicit _DokSN1(DebtFields kindOfFields = DebtFields::RealEstate);

    DebtFields fields;
    _DokSN main;
    _Plt debtor;
    _Harmonogram schedule; ///< of a credit
    _DecUZ decision;
    _UPO reminder;
    QByteArray unknownSections; ///< of its file

    /// What the index of documents shows: "SN N  P   ", with an "N" for a document that can be
    /// settled and a "P" for a debtor.
    QString StatusText() const;
};

/// The same document without personal data, but for what stands in descriptions. Unknown sections
/// are left out.
_DokSN1 Anonymized(_DokSN1 document);

struct SnDocumentText {
    std::optional<_DokSN1> document; ///< what could be read; none when the text is another one
    QString warning = {};            ///< what the user must know of it
};
SnDocumentText readSnDocument(QByteArrayView text, DebtFields fields);
/// In Windows-1250; nothing when the document has a character that has no place there.
std::optional<QByteArray> writeSnDocument(const _DokSN1 &document);
