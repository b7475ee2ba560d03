#include "titles/title_list.h"

#include <algorithm>
#include <ranges>

_TW1 &_TbTW::Add(_TW1 title)
{
    return titles_.emplace_back(std::move(title));
}

bool _TbTW::Remove(const _TW1 *title)
{
    const auto found = std::ranges::find_if(titles_, [&](const _TW1 &t) { return &t == title; });
    if (found == titles_.end())
        return false;
    titles_.erase(found);
    return true;
}

const _TW1 *_TbTW::LastMainTitle() const
{
    for (const _TW1 &title : titles_ | std::views::reverse)
        if (title.GetNrTW() > 0 && title.FurtherNr() == 0)
            return &title;
    return nullptr;
}

_TW1 *_TbTW::LastMainTitle()
{
    return const_cast<_TW1 *>(std::as_const(*this).LastMainTitle());
}

const _TW1 *_TbTW::FindById(int idTW) const
{
    const auto found =
        std::ranges::find_if(titles_, [&](const _TW1 &t) { return t.StatusSet.idTW == idTW; });
    return found == titles_.end() ? nullptr : &*found;
}

_TW1 *_TbTW::FindById(int idTW)
{
    return const_cast<_TW1 *>(std::as_const(*this).FindById(idTW));
}

std::vector<const _TW1 *> _TbTW::furtherTitlesOf(const _TW1 &title) const
{
    std::vector<const _TW1 *> further;
    for (const _TW1 &other : titles_)
        if (other.GetNrTW() == title.GetNrTW() && other.FurtherNr() > 0)
            further.push_back(&other);
    return further;
}

std::vector<const _TW1 *> _TbTW::titlesBefore(const _TW1 &title) const
{
    std::vector<const _TW1 *> before;
    for (const _TW1 &other : titles_)
        if (other.GetNrTW() < title.GetNrTW())
            before.push_back(&other);
    return before;
}

int _TbTW::NextNr() const
{
    if (isEmpty())
        return 1;
    const _TW1 *last = LastMainTitle();
    return last ? last->GetNrTW() + 1 : 0;
}

int _TbTW::NextFurtherNr() const
{
    int highest = 0;
    for (const _TW1 &title : titles_)
        highest = std::max(highest, title.StatusSet.idTW);
    return highest == 0 ? 0 : (highest + 1) % 100;
}
