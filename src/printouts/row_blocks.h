// Drawn tables whose rows belong together: a group's rows, its heading with its first row, its last
// row with its sums, the last sums with what closes the document. Statements, cards and notes of
// every calculator are printed with it.
#pragma once

#include "print/canvas_job.h"

/// Where the texts of a column stand, in millimetres.
struct TextPlace {
    double x;
    double width;
    const char16_t *caption = u""; ///< at the left; see atRight and centred
};
constexpr auto atRight = u"<";
constexpr auto centred = u"><";

/// The texts of a row, at their places.
class TextRow
{
public:
    explicit TextRow(const PaperFont &font)
        : font_(font)
    {
    }
    void put(const TextPlace &place, const QString &text);
    operator const _TSetP &() const { return fields_; }

private:
    PaperFont font_;
    _TSetP fields_ = _TSetP::CreateForPrint();
};

struct BlockRule {
    RuleKind kind = RuleKind::None;
    double x = 0;     ///< in millimetres
    double width = 0; ///< 0: as the table
};

struct BlockRow {
    _TSetP fields; ///< texts at their places
    BlockRule above = {};
    BlockRule below = {};
    double gapBelow = 0;        ///< in millimetres
    bool staysWithNext = false; ///< on one page
    /// The rows up to the next group, such as a receivable's, stay on one page that holds them all.
    bool beginsGroup = false;
};

struct BlockTable {
    std::function<void()> drawHeader; ///< on each page
    std::vector<BlockRow> rows;
    std::function<void()> drawSums; ///< they stay with the last row
};

/// Prints the tables below each other. Above the first stands what begins the document, and what
/// ends it stays with the last.
void printTables(_OZE_Graphics &job, const std::function<void()> &drawBeginning,
                 std::vector<BlockTable> tables, const std::function<void()> &drawEnd);

/// Between heavy rules.
void drawSums(_OZE_Graphics &job, const _TSetP &row);
