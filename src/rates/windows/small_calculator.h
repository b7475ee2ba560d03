// What the small calculators have in common: an amount between two dates, computed as soon as one
// of them is accepted, its results between the two months, and the main one below.
#pragma once

#include "rates/windows/calculator_frame.h"
#include "rates/windows/value_input.h"
#include "toolkit/window_services.h"

class _TTabela;
class QFormLayout;
class TPLOAG;

class SmallCalculator : public CalculatorFrame
{
    Q_OBJECT

public Q_SLOTS:
    /// Shows what follows from the values and the tables as they stand.
    void Obliczenia();
    /// Nothing is left of the computation before, and it can't be registered any more.
    virtual void Clear_Obliczenia() = 0;

protected:
    struct Captions {
        QString from;
        QString amount;
        QString to;
    };
    /// The tables must outlive the window.
    SmallCalculator(const QString &name, const Captions &captions, PackedDate earliestFrom,
                    PackedDate earliestTo, const WindowServices &services, TPLOAG &tables,
                    QWidget *owner);

    const WindowServices &services() const { return services_; }
    TPLOAG &tables() const { return tables_; }
    DateInput &from() { return *from_; }
    ValueInput &amount() { return *amount_; }
    DateInput &to() { return *to_; }
    /// The last date goes on with the days.
    bool endsToday() { return to_->date() == today_; }
    /// Another value that is computed with.
    void useInput(ValueInput &input);
    /// Numbers below 0.01 are refused: the keyboard stays in the box.
    void useNumber(ValueInput &input);

    /// A line among the results. It has no value until the caller sets one.
    QLabel *addResult(const QString &name, const QString &caption);
    /// The result that catches the eye; an empty text takes it away.
    void showResult(const QString &text);
    /// The grid fills the rest of the window and is only read, copied and printed, under this name
    /// and the amount.
    void addBreakdown(_TTabela &grid, const QString &name);
    virtual void compute() = 0;
    virtual void inputRefused(const ValueInput &) { Clear_Obliczenia(); }

    void showEvent(QShowEvent *event) override;

private:
    QLayout *makeInputs();
    QLabel *makeResultLine();

    WindowServices services_;
    TPLOAG &tables_;
    PackedDate today_; ///< when it was last shown
    DateInput *from_;
    ValueInput *amount_;
    DateInput *to_;
    QFormLayout *results_;
    QLabel *LabKom_;
};

/// "1 250,50"
QString amountText(double amount, int decimals = 2);
