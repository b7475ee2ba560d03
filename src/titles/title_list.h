// The enforcement titles of one document, in the order in which they were issued. Its last main
// title is the current one: calculators change that, or issue further titles to it.
#pragma once

#include "titles/title.h"

#include <deque>

/// `idTW` of a title.
constexpr int MakeIdTW(int titleNumber, int furtherNumber)
{
    return titleNumber * 100 + furtherNumber;
}

class _TbTW
{
public:
    /// The list owns it from then on. Titles stay where they are until one is removed.
    _TW1 &Add(_TW1 title);
    /// False when the title isn't in the list.
    bool Remove(const _TW1 *title);
    void Clear() { titles_.clear(); }

    bool isEmpty() const { return titles_.empty(); }
    auto begin() const { return titles_.begin(); }
    auto end() const { return titles_.end(); }
    auto begin() { return titles_.begin(); }
    auto end() { return titles_.end(); }

    // None when there is no such title.
    const _TW1 *LastMainTitle() const;
    _TW1 *LastMainTitle();
    const _TW1 *FindById(int idTW) const;
    _TW1 *FindById(int idTW);

    /// The further titles that belong to a main title.
    std::vector<const _TW1 *> furtherTitlesOf(const _TW1 &title) const;
    bool HasFurtherTitles(const _TW1 &title) const { return !furtherTitlesOf(title).empty(); }
    /// The main titles that it has replaced, with their further ones.
    std::vector<const _TW1 *> titlesBefore(const _TW1 &title) const;

    /// Number of the next main title; 0 when the list has titles, but no main one.
    int NextNr() const;
    /// 0 when no number is left.
    int NextFurtherNr() const;

private:
    std::deque<_TW1> titles_;
};
