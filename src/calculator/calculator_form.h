// What is typed into a calculator: the header above, what is owed and what was paid below. A
// calculator derives its own, which knows its columns and its rules. It calculates nothing.
#pragma once

#include "calculator/entry_tables.h"
#include "toolkit/parameter_panel.h"

class QLabel;

class CalculatorForm : public QWidget
{
    Q_OBJECT

public:
    /// The header's fields are in their order. All but the name of the document, `NazDok`, are
    /// calculated with.
    CalculatorForm(const CalculatorParts &parts, const _TSetP &header, EntryTable *owed,
                   EntryTable *paid);

    EntryTables &tables() { return *tables_; }
    EntryTable &owed() const { return tables_->owed(); }
    EntryTable &paid() const { return tables_->paid(); }

    /// Whether all that a calculation needs is there and right. The first fault is told and gets
    /// the keyboard.
    virtual bool check();
    /// Whether every value that was typed can be kept. The first one that cannot gets the keyboard.
    virtual bool isReadable();

    // --- Where the keyboard goes
    void goToField(QStringView headerField);
    void goToWrongCell(EntryTable &table, QStringView column, int row);
    void goToFirstCell(); ///< of what is owed
    /// Explains the columns of a table that stands beside the form, too.
    void explain(_TTabela &grid) const;

    /// What the document is called, as it stands in its box.
    QString heading() const;
    /// On which the document is settled.
    virtual void setDate(PackedDate date);

Q_SIGNALS:
    /// The document has another name. Its result stays, and bears it from now on.
    void renamed(const QString &name);

protected:
    /// Shows the header's values; zeros are empty boxes.
    void showHeader();
    /// Takes them from the boxes.
    const _TSetP &readHeader();
    /// Right below the tables: the calculation code.
    void showCode(const QString &code);
    void tell(const QString &error) const;

    const CalculatorParts parts_;
    _TSetP NagDok_;
    _TRPar *ParDok_;
    QLabel *LabHint_; ///< of the field or column that has the keyboard

private:
    void followHeader();
    bool acceptTyped();

    EntryTables *tables_;
    QLabel *LabKWF_;
};
