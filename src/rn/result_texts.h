// What a settlement comes to, in one line: above the tables of the calculator, on its status line
// and on printouts of its tables.
#pragma once

#include "rn/settlement.h"

struct ResultSums {
    double principalDue = 0;
    double interestDue = 0;
    double totalDue = 0;
    double settled = 0;      ///< of the payments
    double interestPaid = 0; ///< by them
    double overpayment = 0;
    bool hasBreaks = false;              ///< days without interest were left out
    bool ignoresBreaks = false;          ///< they are typed, but switched off
    std::set<int> missingNumbers = {};   ///< of receivables that payments are meant for
    std::set<QString> ignoredMarks = {}; ///< of payments
    std::set<QString> wrongDates = {};   ///< in marks: "Błędna postać daty: 31.06.2024"
    LaterRows later = {};
    DaysWithoutRate withoutRate = {};
};

/// The settlement doesn't know why it was given no breaks.
ResultSums sumsOf(const Settlement &settlement);

/// What makes the result doubtful: "   Brak stóp % dla dni przed 2016.01.01   Przerwy wyłączone";
/// empty when nothing does.
QString doubtsOf(const ResultSums &sums);

/// "   Dokument pokazuje raty, więc ...": they bear interest until they are due or paid. Empty when
/// none is overdue on that day.
QString lateInstalments(const Settlement &settlement, PackedDate day);

struct ResultTexts {
    QString receivables; ///< "Do zapłaty: 893,15 zł    (w tym odsetki: 93,15 zł)"
    QString whole;       ///< with the principal and the overpayment
    QString told;        ///< the same, and what the result lacks or makes doubtful
    QString payments;    ///< " Rozliczone wpłaty: 280,00 zł   "
};
ResultTexts resultTexts(const ResultSums &sums);
