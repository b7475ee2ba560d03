// The kinds of interest, and all that the program knows of each. Which of them a window offers, and
// in which order, it says itself.
#pragma once

#include <QString>

#include <optional>
#include <span>

/// In the order of their numbers, which settings and documents hold.
enum class InterestKind : quint8 {
    NO, ///< no interest is charged
    US, ///< statutory, for late payment
    PD, ///< for late payment of taxes and of what is treated like them
    PZ, ///< the same, rounded to whole złote
    KL, ///< lombard rate
    RW, ///< rediscount rate
    UK, ///< statutory, on capital
    MX, ///< the highest that may be agreed for late payment
    TH, ///< statutory, for late payment in commercial transactions
    UM, ///< agreed, one rate for all days
    TL, ///< as TH, when a medical entity owes
    UZ, ///< agreed, with rates that change
    End ///< none: new kinds stand above it
};
constexpr int InterestKindCount = int(InterestKind::End);

struct KindOfInterest {
    InterestKind kind;
    QStringView code; ///< by which documents know it
    QStringView name;
    QStringView inLetters; ///< behind "odsetki"
    char16_t onTitles;     ///< what it is there, by a letter of InterestCodes
    QStringView listTitle; ///< above its rates
    // The program's table of them; a kind without one has the rates of another, or agreed ones.
    QStringView tableName;
    QStringView tableTitle;
};
/// In the order in which menus have their tables.
std::span<const KindOfInterest> kindsOfInterest();
const KindOfInterest &describe(InterestKind kind);

QString interestKindCode(InterestKind kind);
QString interestKindName(InterestKind kind);
/// As papers name it: an agreed rate is told, "Odsetki umowne 8,50 %".
QString interestOnPaper(InterestKind kind, double agreedRate);
/// What the list of its rates is called; empty for NO.
QString rateTableTitle(InterestKind kind);

/// Without regard to case and to blanks around it; NO for an unknown code.
InterestKind InterestKindByCode(QStringView code);

/// The kind whose rates a calculation code of a document charges. KL and RW are crossed there: the
/// lists that write those codes offer the rediscount rate under KL and the lombard rate under RW,
/// and every document that was ever saved means it so. None for UZ: the rates in use stay.
std::optional<InterestKind> ratesOfDocumentKind(InterestKind kind);
/// The kind by which such a code is named: that of its rates, but PZ has a name of its own.
InterestKind namedDocumentKind(InterestKind kind);
