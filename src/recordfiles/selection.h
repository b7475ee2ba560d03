// Which entries of a dictionary a selection takes: those whose fields hold what was typed, and
// those whose tax numbers are missing, wrong or used twice.
#pragma once

#include "core/field_set.h"

#include <QSet>

#include <vector>

/// What searches compare: capitals without accents, and numbers without the signs between groups of
/// their digits. So it doesn't matter how either was written.
QString SearchedText(const QString &text, const PoleDesc &field);

class _SelectDIC
{
public:
    enum Kind {
        Contains,
        Mask ///< the beginning, in which "*" stands for any character
    };

    explicit _SelectDIC(const _TSetP &record);

    /// One input for each condition.
    _TSetP inputs;
    /// Fields that the entries don't have are passed over, and without `repeats` those that have
    /// their condition already.
    void AddField(QStringView name, Kind kind, bool repeats = false);
    /// Takes the inputs into the conditions. The tests of tax numbers are off then.
    void readInputs();

    enum NipTest { NoNip = 1, BadNip = 2, RepeatedNip = 4 };
    bool hasNip() const { return nipField_ > 0; }
    void SetNipTest(NipTest test) { nipTest_ = test; }

    /// A look at every entry, before the search for repeated numbers.
    void CollectNip(const _TSetP &record);
    bool Matches(const _TSetP &record) const;

private:
    struct SelectionCondition {
        int field = 0; ///< of the entry
        Kind kind = Contains;
        QString text = {};
    };

    bool TestNip(const _TSetP &record) const;

    _TSetP record_;
    std::vector<SelectionCondition> conditions_;
    int nipField_;
    int nipTest_ = 0;
    QSet<QString> seenNips_;
    QSet<QString> repeatedNips_;
};

/// An empty text is valid, and "N-" may stand before a number.
bool IsValidNip(const QString &text);
/// The ten digits of a number; empty for what is none.
QString NipDigits(const QString &text);
