// What is typed of a receivables document: the header above, the receivables and the payments
// below. The form becomes a document and back, and knows what may be typed. It calculates nothing.
#pragma once

#include "calculator/entry_tables.h"
#include "rn/calc_code.h"
#include "rn/entry_checks.h"
#include "rn/result_texts.h"
#include "toolkit/parameter_panel.h"

class DueDateOptions;
class WorkCalendar;

class RnForm : public QWidget
{
    Q_OBJECT

public:
    RnForm(const WorkCalendar &workDays, const WindowServices &services, const ResultState &result,
           const DueDateOptions &dueDates, _TKomLineGOX &statusLine);

    EntryTables &tables() { return *tables_; }
    EntryTable &TabN() const { return tables_->owed(); }
    EntryTable &TabW() const { return tables_->paid(); }

    /// Columns and captions follow the code. What stands in columns that it doesn't have is kept.
    void setCode(const CalcCode &code);
    void showDocument(const RnDocument &document);
    /// The rows of the document with what was calculated. The header stays.
    void showResults(const RnDocument &document);
    /// Without breaks.
    RnDocument document();

    /// Whether all that a calculation needs is there and right. The first fault is told and gets
    /// the keyboard.
    bool check();
    /// Whether every value that was typed can be kept. The first one that cannot gets the keyboard.
    bool isReadable();
    void goToName();
    void goToDate();
    void setDate(PackedDate date);
    void goToFirstCell();

    /// What the calculated columns come to.
    ResultSums sums(bool hasBreaks) const;

    /// Their columns hold amounts.
    bool hasWriteOffs() { return hasAmounts(TabN(), u"kwtODP"); }
    bool hasRefunds() { return hasAmounts(TabW(), u"kwtZwrt"); }
    void removeWriteOffs();
    void removeRefunds();

    bool isModified() const;
    void forgetChanges();

Q_SIGNALS:
    /// The user has changed something.
    void changed();
    /// It was something that is calculated with.
    void basisChanged();

private:
    void makeHeader();
    void makeTables(const ResultState &result);
    void setHints(EntryTable &table);
    void showRows(const RnDocument &document, bool withResults);
    static bool hasAmounts(EntryTable &table, QStringView column);

    bool acceptTyped();
    FieldVerdict verdict(const std::optional<EntryFault> &fault, const _TTabela &grid);
    FieldVerdict checkPaymentCell(_TTabela &grid);
    void cellAccepted(_TTabela &grid);
    void moveDueDate(_TTabela &grid);

    const WorkCalendar &workDays_;
    const WindowServices services_;
    const DueDateOptions &dueDates_;
    _TKomLineGOX &statusLine_;
    CalcCode code_;
    _TSetP NagDok_;
    _TRPar *ParDok_;
    EntryTables *tables_;
    QLabel *LabHint_;
    QLabel *LabKWF_;
    double coefficient_ = 0; ///< of the document; the header has no field for it
};
