// The dialog in which the terms of a repayment schedule are typed. The amount of an instalment and
// the number of them compute each other, and what was computed follows what is typed.
#pragma once

#include "attachments/schedule_generation.h"
#include "toolkit/parameter_dialog.h"

struct ScheduleQuestion {
    QString caption;
    QString header;
    QStringList help;
    bool asksNumber; ///< of instalments; a corrected schedule has that of the one before
};

/// What was typed. The next dialog begins with it.
struct TypedTerms {
    ScheduleTerms terms = {};
    ScheduleTerms solved = {}; ///< as they were when something was computed last
    enum { Nothing, Amount, Number } computed = Nothing;
};

class ScheduleTermsDialog
{
public:
    /// What is typed goes into `typed`, whether it is accepted in the end or not. Where a document
    /// says what is owed, nobody types it.
    ScheduleTermsDialog(const ScheduleQuestion &form, TypedTerms &typed, const ScheduledDebt &debt,
                        const WindowServices &services, QWidget *owner);

    /// True when the terms are complete and the schedule is to be made.
    bool exec();

private:
    void nameAmount();
    void chooseType(int type);
    void takeTyped();
    FieldVerdict CheckParamField();
    FieldVerdict CheckParams();
    FieldVerdict compute(bool wantsNumber);
    bool repaysAll() const;
    void showComputed();
    FieldVerdict refuse(QStringView field, const QString &message);

    TypedTerms &typed_;
    const ScheduledDebt &debt_;
    const Calendar &calendar_;
    _TSetP fields_;
    TFRPAR1 dialog_;
};
