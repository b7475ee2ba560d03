// The decision that establishes a debtor's liability, with the receivables and payments that are
// printed as its attachment. They stay as they were on the day of the decision.
#pragma once

#include "rn/rn_document.h"

class LineReader;
class _TSetP;

struct _DecUZ {
    QString NrDecUZ;         ///< its number
    PackedDate DtDecUZ = 0;  ///< its date
    PackedDate DtWDecUZ = 0; ///< the liability is due on
    RnDocument document;     ///< without breaks: the interest was charged by then

    void Clear() { *this = {}; }
    bool HasDecision() const { return DtDecUZ != 0; }
    void Anonymize();

    // The text in document files. Writing is false when a text has a character that Windows-1250
    // lacks.
    [[nodiscard]] bool write(QByteArray &out) const;
    void read(LineReader &lines);

    bool operator==(const _DecUZ &) const = default;
};

/// The fields of the decision itself.
_TSetP decisionFields();
[[nodiscard]] bool toRecord(const _DecUZ &decision, _TSetP &fields);
void fromRecord(const _TSetP &fields, _DecUZ &decision);
