// The kinds of welfare benefits that are reclaimed, and all that sets them apart. Which of them a
// window offers, and in which order, it says itself.
#pragma once

#include <QString>

#include <span>

/// By their codes; "NP" is what was taken without a right to it.
enum class BenefitKind : quint8 {
    None,    ///< no benefit: civil law
    Various, ///< public law, whatever is owed
    DAFA,    ///< the maintenance fund paid it, and its debtor gives it back
    NPFA,    ///< from the maintenance fund
    NPSR,    ///< for families
    NPPZ,    ///< for foster care
    NPPS,    ///< from social assistance
    OPPZ,    ///< what parents pay for a child in foster care
    ZPDR,    ///< no document has it
    NPSW,    ///< for bringing up children
    End      ///< none: new kinds stand above it
};

/// The time for which a receivable was due, as titles state it.
enum class BenefitTime : quint8 { Unknown, DueDate, Month };

struct KindOfBenefit {
    BenefitKind kind;
    int digit = -1;             ///< the sixth character of calculation codes
    QStringView code = {};      ///< of its texts, its legal bases and its titles
    QStringView name = {};      ///< on papers, when the legal bases have none
    int legalBases = 0;         ///< how many the table of them has
    bool bearsInterest = true;  ///< unless the user chooses otherwise
    bool isDueOnAnyDay = false; ///< on the day that the decision names, also on a day off
    BenefitTime time = BenefitTime::Unknown;
    // Its title always names a natural person.
    bool hasPersonOnTitles = false;      ///< TW-1
    bool hasPersonOnOlderTitles = false; ///< TYT-2
};
std::span<const KindOfBenefit> kindsOfBenefits();
const KindOfBenefit &describe(BenefitKind kind);

/// "DAFA", "NPSR" ...; empty for receivables of no benefit.
QString benefitCode(BenefitKind kind);
