// The panel in which the user types the days without interest and says whether they count. While
// they do, they cannot be changed.
#pragma once

#include "calculator/calculator_parts.h"
#include "rn/rn_document.h"
#include "toolkit/record_grid.h"

#include <QFrame>

class QCheckBox;
class QToolButton;

class BreaksPanel : public QFrame
{
    Q_OBJECT

public:
    explicit BreaksPanel(const CalculatorParts &parts);

    _TTabela &grid() { return *TabLOP_; }
    /// Those that are typed, in their order.
    std::vector<Break> rows() const;
    /// As a document has them. Without a break that has both its dates none can count.
    void setRows(const std::vector<Break> &rows, bool areApplied);
    /// Every date that was typed is one. The first that isn't gets the keyboard.
    bool isReadable();

    /// The breaks count.
    bool areApplied() const { return areApplied_; }
    /// None do when a date is wrong, or there is no break with both its dates.
    void apply(bool on);

public Q_SLOTS:
    void SBtnDispLOPClick();
    void SBtnDelTabLOPClick();

Q_SIGNALS:
    /// Something was typed, or counts now, or doesn't any more.
    void changed();

private:
    Breaks breaks() const;
    void tellHalfBreak();
    void showState();
    void typed();

    const CalculatorParts parts_;
    _TSetP fields_;
    _TTabela *TabLOP_;
    QCheckBox *CBoxLOP_;
    QToolButton *SBtnDelTabLOP_;
    bool areApplied_ = false;
    bool isFilling_ = false; ///< rows are set, not typed
};
