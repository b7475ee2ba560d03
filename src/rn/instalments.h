// The instalments of a repayment schedule as document files keep them: each repeats the terms of
// the schedule and the decision that granted it.
#pragma once

#include "core/dates.h"

#include <QString>

#include <vector>

class LineReader;
class _TSetP;

struct Instalment {
    int NrR = 0;
    double RNG = 0;         ///< principal repaid
    double ROdsP = 0;       ///< share of the interest that was due when the period began
    double ROds = 0;        ///< interest on the principal repaid
    double kwtR = 0;        ///< amount of the instalment
    PackedDate TerZR = 0;   ///< due date
    QString SSPL;           ///< kept, never filled
    double WSPP = 0;        ///< kept, never filled
    PackedDate DtPSZ = 0;   ///< the period of instalments begins
    double KwtNG = 0;       ///< the debt
    double OdsP = 0;        ///< interest due when the period begins
    PackedDate dtPR = 0;    ///< due date of the first instalment
    double kwtRF = 0;       ///< amount asked for
    int lRat = 0;           ///< number asked for; 0: as many as it takes
    QString NazDok;         ///< name of the document
    QString NrDecUZ;        ///< the liability decision
    PackedDate DtDecUZ = 0; ///<
    QString NrWnHR;         ///< the application for instalments
    PackedDate DtWnHR = 0;  ///<
    QString NrDecHR;        ///< the decision that grants them
    PackedDate DtDecHR = 0; ///<
    double KwtKU = 0;       ///< costs of the reminder
    double RKU = 0;         ///< share of them
    int typHR = 0;          ///< 1: equal instalments, 2: equal principal
    int NrHR = 0;           ///< number of the schedule
    PackedDate DtHR = 0;    ///< its date
    bool operator==(const Instalment &) const = default;
};

_TSetP instalmentFields();
[[nodiscard]] bool toRecord(const Instalment &row, _TSetP &fields);
Instalment instalmentFromRecord(const _TSetP &fields);

void Anonymize(std::vector<Instalment> &instalments);

/// The record list of document files. Writing is false when a text has a character that
/// Windows-1250 lacks; reading gives the first line that is damaged or missing, or 0.
[[nodiscard]] bool writeInstalments(QByteArray &out, const std::vector<Instalment> &instalments);
[[nodiscard]] int readInstalments(LineReader &lines, std::vector<Instalment> &instalments);
