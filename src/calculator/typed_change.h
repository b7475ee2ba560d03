// What is typed into a cell key by key, and may be taken back: when its old text is there again,
// the document is as it was before, unless something else was changed, saved or calculated
// meanwhile.
#pragma once

#include "calculator/calculator_parts.h"

class TypedChange
{
public:
    /// Before the first key.
    explicit TypedChange(const CalculatorParts &parts)
        : changes_(parts.changes)
        , result_(parts.result)
        , noted_(changes_.count())
        , outdated_(result_.count())
        , wereThere_(changes_.areThere())
        , wasCurrent_(result_.isCurrent())
    {
    }

    /// The old text is there again, after so many changes. Each was noted, and has outdated the
    /// result.
    void takeBack(int changes) const
    {
        if (changes_.count() != noted_ + changes)
            return;
        if (!wereThere_)
            changes_.forget();
        if (wasCurrent_ && result_.count() == outdated_ + changes)
            result_.set(ResultState::Current);
    }

private:
    DocumentChanges &changes_;
    ResultState &result_;
    const int noted_;
    const int outdated_;
    const bool wereThere_;
    const bool wasCurrent_;
};
