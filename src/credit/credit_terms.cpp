#include "credit/credit_terms.h"

#include "core/money.h"

double CreditAmounts::credited() const
{
    return RoundKwota(UKRED + kwtPOKK);
}

double CreditAmounts::paidOut() const
{
    return RoundKwota(UKRED - kwtPOKP);
}

double CreditAmounts::nonInterestCosts() const
{
    return RoundKwota(kwtPOKP + kwtPOKK + kwtPOKD);
}

double CreditAmounts::totalCost() const
{
    return RoundKwota(interest + nonInterestCosts());
}

double CreditAmounts::payable() const
{
    return RoundKwota(paidOut() + totalCost());
}
