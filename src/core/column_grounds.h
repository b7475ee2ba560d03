// The colours behind the columns of a table, by what stands in them: the same in all calculators,
// and so light that a whole screen of them stays calm.
#pragma once

namespace ColumnGround
{
inline constexpr unsigned optional = 0xF2FCF0, writtenOff = 0xE4F8E4, total = 0xF4E9FC,
                          part = 0xFEF6ED, settled = 0xFDECD8, overpaid = 0xEEFAFA,
                          detail = 0xF8F9EC, share = 0xFFFDE0;
}
