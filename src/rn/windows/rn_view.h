// What the calculator shows of a receivables document, by its calculation code: the names of its
// view and its tables, the rule for due dates on days off. And what becomes of the code when the
// user chooses another view or another interest.
#pragma once

#include "rn/calc_code.h"
#include "rn/due_date.h"

#include <span>

/// An item of the menu "WIDOK".
struct RnView {
    QStringView menuItem;
    QStringView caption;
    FundMode funds;
    BenefitKind benefitKind;
    QStringView label = {}; ///< above the tables; without one the caption

    bool isOf(const CalcCode &code) const
    {
        return funds == code.funds && (funds != FundMode::PP || benefitKind == code.benefitKind);
    }
};
/// Those of public law stand together.
std::span<const RnView> rnViews();

/// Each view begins with the interest and the way of payments that its receivables usually have.
CalcCode inView(CalcCode code, const RnView &view);
/// Interest on taxes is owed to the public, and has one way of payments.
CalcCode withInterest(CalcCode code, InterestKind kind);
/// The code of a document that is opened, which counts as "US1K00" when it cannot be read. Interest
/// that the calculator doesn't offer is charged by the rates of "US", as for the index of
/// documents.
CalcCode openedCode(QStringView text);

/// The kinds of interest that the calculator offers, in its order. The names are those of the rates
/// that are charged.
std::span<const InterestKind> offeredInterest();
QString offeredInterestName(InterestKind kind);
/// As the calculator lists it, with the marks of the two that are used most.
QString offeredModeName(AllocationMode mode);

struct RnTexts {
    QString code;        ///< at the foot of the window
    QString view;        ///< "PP"
    QString claims;      ///< "PUBLICZNOPRAWNE NPFA"
    QString rates;       ///< %1 is the rate in force
    QString name;        ///< caption of the document's name
    QString document;    ///< name of the document's line
    QString receivables; ///< names of the tables
    QString payments;
    QString dateCaption; ///< of the settlement date
    QString dateHint;
    QString otherDocument; ///< hint of the switch between document and schedule
    QString result;        ///< before what the status line says of it, with %1 for the date
};
RnTexts textsOf(const CalcCode &code);
DueDateRule dueDateRule(const CalcCode &code);
