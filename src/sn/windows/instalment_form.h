// What is typed of a debt in instalments: a header, the instalments, the payments. The forms of
// real estate and of credits derive from it and add their own fields and rules. It calculates
// nothing.
#pragma once

#include "calculator/calculator_form.h"
#include "core/row_columns.h"
#include "sn/entry_checks.h"
#include "sn/sn_code.h"
#include "sn/sn_document.h"
#include "sn/sn_document_fields.h"

class InstalmentForm : public CalculatorForm
{
    Q_OBJECT

public:
    void showDocument(const _DokSN &document);
    /// The rows of the document with what was calculated. The header stays.
    void showResults(const _DokSN &document);
    _DokSN document();
    SnHeader header(); ///< of the document
    /// The place of the current row among the document's instalments; none in an empty row.
    std::optional<size_t> currentInstalment();
    /// In place of those that are there, with what was made of them.
    void showInstalments(const std::vector<Instalment> &instalments, const SnHeader &header);
    /// The calculation code of the document.
    const QString &code() const { return code_; }

    bool check() override;

protected:
    InstalmentForm(const CalculatorParts &parts, DebtKind kind, const _TSetP &header);

    void useCode(const QString &code);
    /// Shows in the header what an empty field stands for.
    virtual void completeHeader() = 0;

    /// Tells why; whoever checks leads the keyboard to the field.
    FieldVerdict refused(const QString &text, int field) const;
    int field(QStringView name) const { return NagDok_.FindField(name); }

private:
    void setUpTables();
    void showHeaderValues(const SnHeader &header);
    FieldVerdict checkInstalment(_TTabela &grid);
    FieldVerdict checkPayment(_TTabela &grid);
    FieldVerdict verdict(const std::optional<EntryFault> &fault, const _TTabela &grid) const;
    bool refuse(const QString &text, QStringView headerField);

    const DebtFields fields_;
    QString code_;
    SnHeader header_; ///< also what the form has no field for
    RowColumns<Instalment> instalments_;
    RowColumns<InstalmentPayment> payments_;
};
