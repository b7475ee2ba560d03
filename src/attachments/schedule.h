// A repayment schedule: a debt spread over instalments, with the terms that it was made from and
// the decision that grants it. Calculators attach one to a document, document files keep it,
// printouts show it. schedule_generation.h makes its instalments.
#pragma once

#include "core/dates.h"

#include <QString>

#include <vector>

class LineReader;
class _TSetP;

enum ScheduleType {
    EqualInstalments = 1, ///< the last one is what is left
    EqualPrincipal = 2    ///< instalments grow with the interest on what they repay
};

/// What a schedule is made from.
struct ScheduleTerms {
    int typHR = EqualInstalments;
    QString NazDok;       ///< name of the document, up to 46 characters
    PackedDate DtPSZ = 0; ///< the instalment period begins
    double KwtNG = 0;     ///< principal to repay
    double OdsP = 0;      ///< interest that was due when the period begins
    double KwtKU = 0;     ///< costs of reminders
    PackedDate dtPR = 0;  ///< due date of the first instalment
    double kwtRF = 0;     ///< amount of an instalment, or of its principal
    int lRat = 0;         ///< number of instalments; 0: as many as it takes
    bool operator==(const ScheduleTerms &) const = default;
};

struct InstalmentDecision {
    QString NrDecUZ;        ///< the decision that establishes the liability, up to 20 characters
    PackedDate DtDecUZ = 0; ///<
    QString NrWnHR;         ///< the application for instalments
    PackedDate DtWnHR = 0;  ///<
    QString NrDecHR;        ///< the decision that grants them
    PackedDate DtDecHR = 0; ///<
    bool operator==(const InstalmentDecision &) const = default;
};

struct _HR {
    struct Instalment {
        PackedDate TerZR = 0; ///< due date
        double kwtR = 0;      ///< the whole instalment
        double RNG = 0;       ///< principal that it repays
        double ROdsP = 0;     ///< share of the interest that was due when the period began
        double ROds = 0;      ///< interest on the principal that it repays
        double RKU = 0;       ///< share of the costs
        void addUp();         ///< kwtR becomes the sum of the four
        bool operator==(const Instalment &) const = default;
    };

    ScheduleTerms terms;
    int NrHR = 1;        ///< a corrected schedule has the next number
    PackedDate DtHR = 0; ///< day on which it was made
    InstalmentDecision decision;
    std::vector<Instalment> rows;

    void Clear() { *this = {}; }
    bool HasRows() const { return !rows.empty(); }
    bool HasDecHR() const { return decision.DtDecHR != 0; }
    /// "2024.06.01 - 2024.12.31"
    QString GetPeriodText() const;
    /// The amounts of all instalments together, due with the last of them.
    Instalment CalcSummary() const;

    /// The number, the type and the decision of the schedule that this one corrects.
    void CopyHeader(const _HR &corrected);
    void NextNumber(PackedDate today);
    void DeleteDecision() { decision = {}; }
    /// What whoever demands the debt has to know; empty without a decision.
    QString demandWarning() const;
    /// For a file without personal data.
    void Anonymize();
    bool operator==(const _HR &) const = default;
};

/// A record is an instalment; each repeats what the schedule has besides.
_TSetP scheduleFields();

/// The record list of document files. Writing is false when a text has a character that
/// Windows-1250 lacks.
[[nodiscard]] bool writeSchedule(QByteArray &out, const _HR &schedule);
void readSchedule(LineReader &lines, _HR &schedule);
