// What may stand on a title, with the words that the user is told otherwise. The editor asks here
// when a field is left and before a title is approved.
#pragma once

#include "titles/title.h"

#include <optional>

struct TitleFault {
    QString text;
    int field = 0; ///< at fault
};

/// A value that a title lacks, as the form calls it.
struct MissingValue {
    QString name;
    bool isRequired = true; ///< otherwise the user is asked
    int field = 0;          ///< in which it is typed; 0 when that is elsewhere
    bool operator==(const MissingValue &) const = default;
};

/// Why a reminder wasn't delivered on that day; empty when it may have been.
QString deliveryFault(PackedDate delivered, PackedDate today);

/// The fields are those of a TitleForm. `loadedInterest` is the code of interest that the title
/// came with; a title whose receivables come from a document may keep it.
class TitleChecks
{
public:
    TitleChecks(const _TW1 &title, const _TSetP &fields, QChar loadedInterest, PackedDate today)
        : title_(title)
        , fields_(fields)
        , loadedInterest_(loadedInterest)
        , today_(today)
    {
    }

    std::optional<TitleFault> field(int n) const;
    /// All fields, and what they say together.
    std::optional<TitleFault> wholeTitle() const;
    /// Fields whose value leaves the part of the form unprinted that the title contains: the user
    /// is asked about each.
    std::vector<int> doubtfulResponsibilities() const;
    QString responsibilityQuestion() const;
    QString responsibilityCaption() const;
    TitleFault refusedResponsibility(int n) const;

private:
    QString interestFault(QChar code) const;
    QString responsibilityFault(QChar code) const;
    QString reminderFault(const QString &text) const;
    std::optional<TitleFault> dates() const;
    int find(TitleField field) const { return fields_.FindField(title_.version()[field]); }
    int find(QStringView name) const { return fields_.FindField(name); }
    bool has(int n, QStringView text) const { return fields_.GetTrimText(n) == text; }

    const _TW1 &title_;
    const _TSetP &fields_;
    QChar loadedInterest_;
    PackedDate today_;
};

/// Of one value of a position; empty when it may stand there.
QString positionFault(const TitleVersion &version, const TitlePosition &position, TitleField value);
