#include "credit/windows/credited_amount.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "toolkit/parameter_panel.h"

using namespace Qt::StringLiterals;

QString keepCreditedAmount(_TRPar &panel, const _TSetP &values, const CreditedAmount &fields)
{
    const int typed = panel.CurrentField();
    const bool isCredited = typed == fields.credited;
    if (!isCredited && typed != fields.granted && typed != fields.added)
        return {};
    const double right = RoundKwota(values.GetReal(fields.granted) + values.GetReal(fields.added));
    const double shown = values.GetReal(fields.credited);
    if (IsZeroAmount(shown - right))
        return {};
    if (isCredited && !IsZeroAmount(shown))
        return u"Niepoprawna kwota. Powinno być: "_s + FormatKwota12(right);
    panel.SetFieldText(fields.credited, FormatKwota12(right));
    return {};
}
