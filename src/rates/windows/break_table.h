// The breaks that the handy calculator leaves out of the interest: a table that is opened when it
// is needed, typed into, and then included in the computation.
#pragma once

#include "rates/interest.h"
#include "toolkit/record_grid.h"

class QCheckBox;
class QPushButton;

class BreakTable : public QWidget
{
    Q_OBJECT

public:
    explicit BreakTable(const WindowServices &services);

    /// While the breaks are included they can't be changed.
    void SetBreakPanel(bool show, bool include);
    /// Not for credits; the table is closed then.
    void setAvailable(bool available);
    bool isOpen() const;
    bool isIncluded() const; ///< also while it is closed

    /// What is to be left out now. The table shows it as it counts: in order, and joined.
    Breaks breaksInForce();

    _TTabela &grid() { return grid_; }

Q_SIGNALS:
    /// Other breaks are in force.
    void changed();

private Q_SLOTS:
    void SbtnOnOffPrzerwyClick();
    void CBoxZawClick();

private:
    std::vector<Breaks::Period> ReadBreaks(); ///< as they are typed
    void ShowBreaks(const Breaks &breaks);

    QPushButton *SbtnOnOffPrzerwy_;
    QCheckBox *CBoxZaw_;
    QLabel *LabEdycja_;
    QPushButton *SBtnDelTabelaZaw_;
    _TSetP fields_;
    _TTabela grid_;
};
