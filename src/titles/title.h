// An enforcement title of the form TW-1: what stands on it, its positions, and its way through the
// office. A document keeps its titles in a _TbTW, calculators issue them, the editor changes them.
#pragma once

#include "titles/title_status.h"
#include "titles/title_version.h"

#include <vector>

/// What the register knows of a title.
struct TitleStatusSet {
    int idTW = 0;  ///< 100 * its number + the number of a further title
    int TTW = 0;   ///< bits of TitleMark
    QString SRN;   ///< code of the benefit: "NPSR"
    QString RFZob; ///< code of the kind of obligor
    TitleStatus dates;
    bool operator==(const TitleStatusSet &) const = default;
};

/// One receivable, a block "D1" of the form.
struct TitlePosition {
    QString block = {}; ///< its sign; the form numbers the blocks itself
    double amount = 0;
    PackedDate interestFrom = 0;
    double interest = 0; ///< on the date of the title
    PackedDate enforceableUntil = 0;
    PackedDate periodFrom = 0; ///< or the day on which it arose
    PackedDate periodTo = 0;
    bool operator==(const TitlePosition &) const = default;
};

/// What the number of a title begins with, "TNPSR2405/....": the last part is for the clerk. Empty
/// without a date.
QString titleNumberPrefix(const QString &benefit, PackedDate date);

class _TW1
{
public:
    /// An empty title of that version, 1 to 7.
    explicit _TW1(int formVersion = newestTitleVersion);

    int FormVersion() const { return version_->number; }
    const TitleVersion &version() const { return *version_; }

    _TSetP MainSet; ///< all single values, in the fields of titleFields
    TitleStatusSet StatusSet;
    std::vector<TitlePosition> Positions;
    std::vector<_TSetP> Partners; ///< each with the fields of partnerFields
    QString DocName;              ///< of the document that it belongs to; files don't keep it
    bool Modified = false;        ///< changed in its editor since it was stored
    bool Registered = false;      ///< it has been stored with its document

    /// What stands in the title's part of a file beyond all this: "name|value|" of fields that the
    /// program doesn't have or whose value they refuse, and whole lines. It is written back.
    QString unknownValues;
    QByteArray unknownLines;

    void Clear() { *this = _TW1(FormVersion()); }
    /// Takes away whatever names a person or a case.
    void Anonymize();

    // --- Values by name; texts are trimmed, and cut to the width of their field.

    QString value(QStringView field) const { return MainSet.GetTrimText(MainSet.FindField(field)); }
    QString value(TitleField field) const { return value(version()[field]); }
    void setValue(QStringView field, const QString &text) { MainSet.SetTextByName(field, text); }
    void setValue(TitleField field, const QString &text) { setValue(version()[field], text); }
    /// Of two lines that follow each other on the form.
    void setRunningText(TitleField first, TitleField second, const QStringList &lines);

    struct Summary {
        PackedDate date = 0;
        QString number;
        QString reminder; ///< when it was delivered, or why there was none
        double reminderCosts = 0;
        double total = 0; ///< of the positions
    };
    Summary CalcSummary() const;
    double CalcSumNal() const;
    /// "TW-1(7) Nr 12/2024 z dnia 31.05.2024"; "Z" before it marks a changed title, "D" behind
    /// "TW-1" a further one.
    QString GetListLabel() const;

    // --- Numbers

    int GetNrTW() const { return StatusSet.idTW / 100; }
    int ChangeNr() const { return qMax(0, GetNrTW() - 1); }
    int FurtherNr() const { return StatusSet.idTW % 100; }

    // --- Status

    bool IsDated() const { return CalcSummary().date != 0; }
    bool IsApproved() const { return StatusSet.dates.IsApproved(); }
    bool IsSent() const { return StatusSet.dates.IsSent(); }
    bool IsReceiptConfirmed() const { return StatusSet.dates.IsReceiptConfirmed(); }

    /// One of these TitleMark bits is set.
    bool has(int marks) const { return (StatusSet.TTW & marks) != 0; }
    void mark(int marks, bool on = true);
    bool IsChanged() const { return has(TitleMark::Changed); }
    bool IsFurther() const { return has(TitleMark::Further); }
    /// Its receivables are typed in the title, not taken from a document.
    bool IsManualNal() const { return has(TitleMark::ManualNal); }
    /// The part of the obligor in whose person the duty arose is left out, as the editor tells,
    /// where only he himself answers.
    bool ShowsPartCD() const;

    ObligorKind obligorKind() const; ///< a natural person when it has none
    void setObligorKind(ObligorKind kind);

private:
    const TitleVersion *version_;
};

/// The day with which the field `Reminder` begins; 0 when it says why there was no delivery.
PackedDate deliveryDate(const QString &reminder);

/// A position as a record of positionFields, and back.
void toRecord(const TitlePosition &position, _TSetP &fields);
TitlePosition positionFromRecord(const _TSetP &fields);
