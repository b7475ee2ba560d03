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
    /// With the rates that it was saved with. It has them for itself unless they all are the
    /// program's.
    void setTerms(const CreditTerms &terms, const std::vector<RateRow> &rates);
    /// What is typed; a text that is no value is nothing there.
    CreditTerms terms();
    /// As if Enter had ended each field. None when one is refused, which has the keyboard then.
    std::optional<CreditTerms> typedTerms();
    const std::vector<RateRow> &ownRates() const { return rates_; }
    /// By which agreed interest that changes is charged now.
    std::vector<RateRow> rates() const;

    /// A schedule can be made of them; dates that were left out and can be known are filled in. The
    /// first fault is told and gets the keyboard.
    bool check() { return typedTerms() && panel_->CheckAllFields(); }
    void goTo(QStringView name) { panel_->FocusField(field(name)); }

private:
    int field(QStringView name) const { return ParHR_.FindField(name); }
    void setUpPanel();
    void choiceChanged();
    void openField(QStringView name, bool isOpen);
    void ApplyRateKind();
    void followField(const _TRPar &panel);
    void keepFirstDueDate();

    FieldVerdict CheckField(_TRPar &panel);
    FieldVerdict judge(int n) const;
    FieldVerdict CheckPanel(_TRPar &panel);
    FieldVerdict refused(const QString &text, QStringView name) const;

    void SBtnAktTabOdsClick();
    void SBtnDispTabOdsClick();

    const CalculatorParts parts_;
    TPLOAG &tables_;
    std::vector<RateRow> rates_;
    _TSetP ParHR_; ///< in the order of the panel
    _TRPar *panel_;
    PackedDate offeredFirst_ = 0; ///< first due date that nobody typed
    QToolButton *SBtnAktTabOds_;
    QToolButton *SBtnDispTabOds_;
    bool isFilling_ = false; ///< terms are shown, not typed
};
