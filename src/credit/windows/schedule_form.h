// What is typed of a credit's schedule, terms on the left, and what comes out, on the right: the
// instalments and what the credit costs. The window of schedules is made of it.
#pragma once

#include "calculator/calculator_parts.h"
#include "core/dictionary.h"
#include "credit/credit_schedule.h"
#include "credit/windows/credit_reports.h"
#include "toolkit/parameter_panel.h"

class EntryTable;
class QHBoxLayout;
class QLabel;
class QPushButton;
class QToolButton;
class TPLOAG;
class _TTabela;

class ScheduleForm : public QWidget
{
    Q_OBJECT

public:
    /// The tables must outlive the form.
    ScheduleForm(const CalculatorParts &parts, TPLOAG &tables);
    ~ScheduleForm() override;

    /// With its instalments, if they still follow from the terms.
    void ScheduleToWindow(const _Harmonogram &schedule);
    /// What is typed, with the instalments if they follow from it.
    _Harmonogram WindowToSchedule();
    /// An empty one, with the rates of the program.
    void NewSchedule();

    bool isEmpty();
    /// Every value that was typed can be kept. The first one that cannot gets the keyboard.
    bool isReadable();
    void goToFirstField();

public Q_SLOTS:
    /// Checks the terms, makes the instalments and finds the yearly cost.
    void SBtnObliczClick();
    void SBtnRRSOClick() { showAnnualCost(false); }
    void SBtnDispHRClick() { showSchedule(false); }

private:
    // --- Building it
    void setUpPanel();
    QWidget *makeTerms();
    QWidget *makeResults();
    void setUpTables();
    QToolButton *makeReportButton(const QString &name, const QString &hint, const QString &report,
                                  void (ScheduleForm::*showReport)(bool prints));

    // --- The terms
    int field(QStringView name) const { return ParHR_.FindField(name); }
    CreditTerms readTerms();
    void showTerms(const CreditTerms &terms);
    void choiceChanged();
    void ApplyRateKind();
    FieldVerdict CheckField(_TRPar &panel);
    FieldVerdict CheckPanel(_TRPar &panel);
    FieldVerdict refuse(const QString &text, QStringView field);
    void fillDefaults();

    // --- The costs that are paid separately
    std::vector<CreditCost> costs();
    void showCosts(const std::vector<CreditCost> &costs);
    FieldVerdict checkCost(_TTabela &grid);

    // --- The result
    bool CheckAll();
    void showPlan();
    void showState();
    ReportFrame reportFrame() const;
    void showAnnualCost(bool prints);
    void showSchedule(bool prints);
    void SBtnAktTabOdsClick();
    void SBtnDispTabOdsClick();

    const CalculatorParts parts_;
    TPLOAG &tables_;
    _Harmonogram schedule_; ///< as it was calculated or opened last
    std::optional<_RRSO> annualCost_;
    bool isFilling_ = false; ///< terms are shown, not typed
    SlownikHandle costTypes_;

    _TSetP ParHR_; ///< the fields of the terms in the order of the panel
    _TRPar *panel_;
    EntryTable *TabKD_;
    EntryTable *TabHR_;
    QLabel *LabHint_;
    QToolButton *SBtnAktTabOds_;
    QToolButton *SBtnDispTabOds_;
    QPushButton *SBtnOblicz_;
    QWidget *PanCWynik_;
    QLabel *amounts_[5];
    QToolButton *SBtnRRSO_;
    QToolButton *SBtnDispHR_;
};
