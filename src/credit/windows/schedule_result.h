// What comes out of a credit's terms: its instalments, what it costs, and the reports on both. The
// form of schedules shows it.
#pragma once

#include "calculator/calculator_parts.h"
#include "credit/credit_schedule.h"

#include <QWidget>

#include <functional>

class EntryTable;
class QGridLayout;
class QLabel;
class QToolButton;
class TPLOAG;
class _TTabela;

class ScheduleResult : public QWidget
{
    Q_OBJECT

public:
    /// The terms are those that are typed, if all of them can be read. The tables must outlive it.
    ScheduleResult(const CalculatorParts &parts, TPLOAG &tables,
                   const std::function<std::optional<CreditTerms>()> &terms);
    _TTabela &grid() const;

    /// As it was made, or as it was saved: instalments that were agreed stay as they are.
    void setSchedule(const _Harmonogram &schedule);
    const _Harmonogram &schedule() const { return schedule_; }
    /// "9,78", or question marks where there is none.
    QString annualRate() const;

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    QToolButton *makeReportButton(const QString &name, const QString &report,
                                  void (ScheduleResult::*routine)(bool prints));
    void fitColumns();
    void makeFigures();
    void showFigures();
    void SBtnDelHRClick();
    std::optional<_Harmonogram> reported() const;
    void showAnnualCost(bool prints);
    void showSchedule(bool prints);
    void showReport(const QStringList &lines, const QString &title, bool prints);

    const CalculatorParts parts_;
    TPLOAG &tables_;
    const std::function<std::optional<CreditTerms>()> terms_;
    _Harmonogram schedule_;
    EntryTable *TabHR_;
    QWidget *PanCWynik_;
    QGridLayout *figures_;
    QLabel *amounts_[5];
    QToolButton *SBtnRRSO_;
    QToolButton *SBtnDispHR_;
};
