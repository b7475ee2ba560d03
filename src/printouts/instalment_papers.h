// The two papers of a debt that is repaid in instalments: the decision that grants them, whose text
// the user completes in the viewer, and the schedule, which is its attachment. Both are text.
#pragma once

#include "core/dates.h"

#include <QStringList>

class TPLOAG;
class _Plt;
class _tabela_odsetek;
struct TParametryAP;
struct _HR;

class _TDokumentHR
{
public:
    /// The rates are those by which the schedule charges interest. What is handed over must outlive
    /// the papers.
    _TDokumentHR(const _HR &schedule, const _Plt &obligor, const _tabela_odsetek &rates,
                 const TPLOAG &program, const TParametryAP &printouts);

    QStringList PrintDecyzjaText() const;
    /// On the screen no page ends within the table.
    enum class Pages { OnScreen, OnPaper };
    QStringList PrintHarmonogramText(Pages pages) const;

private:
    QStringList summary() const;

    const _HR &schedule_;
    const _tabela_odsetek &rates_;
    const TPLOAG &program_;
    const TParametryAP &printouts_;
    const QStringList obligor_; ///< the name, the city, the street
};
