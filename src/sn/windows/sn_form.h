// What is typed of a debt in instalments of real estate. The form becomes a document and back, and
// knows what may be typed. It calculates nothing.
#pragma once

#include "calculator/calculator_form.h"
#include "core/row_columns.h"
#include "sn/sn_code.h"
#include "sn/sn_document.h"

class SnForm : public CalculatorForm
{
    Q_OBJECT

public:
    explicit SnForm(const CalculatorParts &parts);

    /// Captions, hints and the fields of the header follow the code.
    void setCode(const SnCode &code);
    void showDocument(const _DokSN &document);
    /// The rows of the document with what was calculated. The header stays.
    void showResults(const _DokSN &document);
    _DokSN document();
    /// In place of those that are there, with what was made of them.
    void showInstalments(const std::vector<Instalment> &instalments, const SnHeader &header);

    bool check() override;

private:
    void setUpTables();
    void showHeaderValues(const SnHeader &header);
    void setHint(QStringView headerField, QStringView caption, QStringView hint);
    FieldVerdict checkInstalment(_TTabela &grid);
    FieldVerdict checkPayment(_TTabela &grid);
    bool refuse(const QString &text, QStringView headerField);
    int field(QStringView name) const { return NagDok_.FindField(name); }

    SnCode code_;
    SnHeader header_; ///< with what the form has no field for
    RowColumns<Instalment> instalments_;
    RowColumns<InstalmentPayment> payments_;
};
