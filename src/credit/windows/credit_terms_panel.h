// The terms of a credit as they are typed, and all that can be wrong with them. The form of
// schedules is made of it.
#pragma once

#include "calculator/calculator_parts.h"
#include "credit/credit_terms.h"
#include "rates/rate_table.h"
#include "toolkit/parameter_panel.h"

class QToolButton;
class TPLOAG;

class CreditTermsPanel : public QWidget
{
    Q_OBJECT

public:
    /// The tables must outlive it.
    CreditTermsPanel(const CalculatorParts &parts, TPLOAG &tables);

    _TRPar &panel() { return *panel_; }
    /// The rates are those that the schedule alone has; without any it begins with the program's.
    void setTerms(const CreditTerms &terms, const std::vector<RateRow> &rates);
    /// What is typed; a text that is no value is nothing there.
    CreditTerms terms();
    /// None when there is such a text, which has the keyboard then.
    std::optional<CreditTerms> typedTerms();
    const std::vector<RateRow> &rates() const { return rates_; }

    /// A schedule can be made of them; dates that were left out and can be known are filled in. The
    /// first fault is told and gets the keyboard.
    bool check();
    /// Tells what is wrong with a field, and leads the keyboard there.
    bool refuse(const QString &text, QStringView name);
    void goTo(QStringView name) { panel_->FocusField(field(name)); }

private:
    int field(QStringView name) const { return ParHR_.FindField(name); }
    void setUpPanel();
    void choiceChanged();
    void openField(QStringView name, bool isOpen, QString &typedBefore);
    void ApplyRateKind();

    FieldVerdict CheckField(_TRPar &panel);
    FieldVerdict CheckPanel(_TRPar &panel);
    FieldVerdict refused(const QString &text, QStringView name) const;
    void keepFirstDueDate();
    void keepScheduleDate();
    void fillDefaults(CreditTerms typed);

    void SBtnAktTabOdsClick();
    void SBtnDispTabOdsClick();

    const CalculatorParts parts_;
    TPLOAG &tables_;
    std::vector<RateRow> rates_;
    _TSetP ParHR_; ///< in the order of the panel
    _TRPar *panel_;
    QString rateBefore_; ///< typed for another kind of interest
    QString marginBefore_;
    QToolButton *SBtnAktTabOds_;
    QToolButton *SBtnDispTabOds_;
    PackedDate startDate_ = 0; ///< which the date of the schedule follows
    bool isFilling_ = false;   ///< terms are shown, not typed
};
