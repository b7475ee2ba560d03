// The rule that what the instalments repay is what was granted and the costs that were added to it.
// The panels that have the three amounts keep it while they are typed.
#pragma once

class QString;
class _TRPar;
class _TSetP;

/// Numbers of the fields.
struct CreditedAmount {
    int granted = 0;
    int added = 0;
    int credited = 0;
};

/// After one of them was typed: shows the credited amount that follows from the others, or says
/// what it should be.
QString keepCreditedAmount(_TRPar &panel, const _TSetP &values, const CreditedAmount &fields);
