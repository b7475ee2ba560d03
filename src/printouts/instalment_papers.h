// The two papers of a debt that is repaid in instalments: the decision that grants them, whose text
// the user completes in the viewer, and the schedule, which is its attachment. Both are text.
#pragma once

#include "rn/calc_code.h"

#include <QStringList>

class TPLOAG;
class _OZE;
class _Plt;
struct TParametryAP;
struct _HR;
struct RnHeader;

class _TDokumentHR
{
public:
    /// The header of the instalments says what interest they bear, and by which law. Costs are
    /// called those of a reminder unless there are others. What else is handed over must outlive
    /// the papers.
    _TDokumentHR(const _HR &schedule, const _Plt &obligor, const RnHeader &header,
                 const TPLOAG &program, const TParametryAP &printouts, bool areOtherCosts = false);

    const QString &obligorName() const { return obligor_.constFirst(); }
    QStringList PrintDecyzjaText() const;
    /// For the screen, where no page ends within the table.
    QStringList PrintHarmonogramText() const;
    /// Opens the job, and prints on pages that have the table's header each. False when the user
    /// cancels, or when it failed, which he was told.
    bool PrintHarmonogram(_OZE &job) const;

private:
    enum class Pages { One, AsManyAsNeeded };
    QString title() const;
    QStringList columns() const;
    QStringList summary() const;
    void setHeaders(_OZE &job) const;
    void setColumnHeader(_OZE &job, const QString &name) const;
    void printInstalments(_OZE &job, Pages pages) const;

    const _HR &schedule_;
    const CalcCode code_;
    const double agreedRate_;
    const TPLOAG &program_;
    const TParametryAP &printouts_;
    const bool areOtherCosts_;
    const QStringList obligor_; ///< the name, the city, the street
};
