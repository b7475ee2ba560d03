// What comes out of a credit's terms: its instalments, what it costs, and the reports on both. The
// form of schedules shows it.
#pragma once

#include "calculator/calculator_parts.h"
#include "credit/credit_schedule.h"

#include <QWidget>

class EntryTable;
class QGridLayout;
class QLabel;
class QToolButton;

class ScheduleResult : public QWidget
{
    Q_OBJECT

public:
    explicit ScheduleResult(const CalculatorParts &parts);

    /// Its instalments, and the figures while the result is current.
    void setSchedule(const _Harmonogram &schedule);
    const CreditPlan &plan() const { return schedule_.plan; }
    /// "9,78", or question marks where there is none.
    QString annualRate() const;

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    QToolButton *makeReportButton(const QString &name, const QString &hint, const QString &report,
                                  void (ScheduleResult::*routine)(bool prints));
    void makeFigures();
    void showFigures();
    void SBtnDelHRClick();
    void showAnnualCost(bool prints);
    void showSchedule(bool prints);
    void showReport(const QStringList &lines, const QString &title, bool prints);

    const CalculatorParts parts_;
    _Harmonogram schedule_;
    _RRSO annualCost_;
    EntryTable *TabHR_;
    QWidget *PanCWynik_;
    QGridLayout *figures_;
    QLabel *amounts_[5];
    QToolButton *SBtnRRSO_;
    QToolButton *SBtnDispHR_;
};
