// What is typed of a debt in instalments of real estate.
#pragma once

#include "sn/windows/instalment_form.h"

class SnForm : public InstalmentForm
{
    Q_OBJECT

public:
    explicit SnForm(const CalculatorParts &parts);

    /// Captions, hints and the fields of the header follow the code.
    void setCode(const SnCode &code);

private:
    void setHint(QStringView headerField, QStringView caption, QStringView hint);
    void completeHeader() override;
};
