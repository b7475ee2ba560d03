// What is typed of a credit's schedule, its terms and its separate costs, and beside it what comes
// out. The window of schedules is made of it.
#pragma once

#include "calculator/calculator_parts.h"
#include "credit/credit_schedule.h"

#include <QWidget>

class QBoxLayout;
class QLabel;
class QPushButton;
class QVBoxLayout;
class ScheduleResult;
class CreditTermsPanel;
class SeparateCosts;
class TPLOAG;

class ScheduleForm : public QWidget
{
    Q_OBJECT

public:
    /// The tables must outlive the form.
    ScheduleForm(const CalculatorParts &parts, TPLOAG &tables);
    /// "&OBLICZ" and what is said of the field that has the keyboard: always in sight, so the
    /// window has them below the page that holds the form.
    void addLastLine(QVBoxLayout &window);

    /// With the instalments that were agreed.
    void ScheduleToWindow(const _Harmonogram &schedule);
    /// What is typed, with the instalments that are shown. While they are the result, they keep the
    /// rates by which they were made. A text that is no value is nothing there.
    _Harmonogram WindowToSchedule();
    /// None when there is such a text, which has the keyboard then.
    std::optional<_Harmonogram> typedSchedule();
    /// An empty one, with the rates of the program.
    void NewSchedule();

    bool isEmpty();
    void goToFirstField();

    QSize minimumSizeHint() const override;

public Q_SLOTS:
    /// Checks the terms, makes the instalments and finds the yearly cost.
    void SBtnObliczClick();

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    bool CheckAll();

    const CalculatorParts parts_;
    TPLOAG &tables_;
    CreditTermsPanel *terms_;
    SeparateCosts *costs_;
    ScheduleResult *result_;
    QPushButton *SBtnOblicz_;
    QLabel *LabHint_; ///< of the field or column that has the keyboard
    QBoxLayout *columns_;
};
