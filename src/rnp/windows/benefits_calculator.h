// The calculator of benefits that were paid unduly and are to be returned, for welfare centres: a
// calculator of receivables with statutory interest, proportional payments and views of its own.
#pragma once

#include "rn/windows/receivables_window.h"

class TFYRT_RNP : public ReceivablesWindow
{
    Q_OBJECT

public:
    TFYRT_RNP(const WindowServices &services, TPLOAG &tables, const OpenCalculator &openCalculator);
};

// --- What it makes of a calculation code

/// Its seven views.
std::span<const RnView> benefitViews();
/// Whatever the code says: statutory interest, and payments spread between principal and interest.
CalcCode codeOfBenefits(QStringView text);
RnTexts benefitTexts(const CalcCode &code);
