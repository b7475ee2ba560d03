// What may stand on a title, with the words that the user is told otherwise. The editor asks here
// when a field is left and before a title is approved.
#pragma once

#include "titles/title.h"

#include <optional>

struct TitleFault {
    QString text;
    int field = 0; ///< at fault
};

/// The fields are those of a TitleForm. `loadedInterest` is the code of interest that the title
/// came with; a title whose receivables come from a document may keep it.
class TitleChecks
{
public:
    TitleChecks(const _TW1 &title, const _TSetP &fields, QChar loadedInterest)
        : title_(title)
        , fields_(fields)
        , loadedInterest_(loadedInterest)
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
    std::optional<TitleFault> dates() const;
    int find(TitleField field) const { return fields_.FindField(title_.version()[field]); }
    int find(QStringView name) const { return fields_.FindField(name); }
    bool has(int n, QStringView text) const { return fields_.GetTrimText(n) == text; }

    const _TW1 &title_;
    const _TSetP &fields_;
    QChar loadedInterest_;
};

/// Of one value of a position; empty when it may stand there.
QString positionFault(const TitleVersion &version, const TitlePosition &position, TitleField value);
