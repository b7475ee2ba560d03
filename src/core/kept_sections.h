// The sections of a document file, one after another. Lines that this program doesn't read,
// sections of other versions and other programs among them, go back to their place when the file is
// saved.
#pragma once

#include "core/document_sections.h"
#include "core/line_reader.h"

#include <QByteArray>

#include <algorithm>
#include <utility>
#include <vector>

struct KeptLines {
    std::optional<Section> before; ///< none: at the end
    QByteArray text;
    bool operator==(const KeptLines &) const = default;
};

/// To the end of the text. `read` gets a section whose tag was read, and gives the first line that
/// is damaged or missing, 0 when all is well, or nothing for a section that it doesn't know.
template <typename Read>
[[nodiscard]] int readSections(LineReader &lines, std::vector<KeptLines> &keptLines, Read read)
{
    QByteArray unread;
    const auto keep = [&](std::optional<Section> before) {
        if (!unread.isEmpty())
            keptLines.push_back({before, std::exchange(unread, {})});
    };
    bool isOfOthers = false; // after the tag of a section that isn't read
    bool isKnown = false;    // but one of another calculator
    while (!lines.atEnd()) {
        const QByteArrayView line = lines.next();
        const auto section = FindSectionTag(line);
        const std::optional<int> badLine = section ? read(*section) : std::nullopt;
        if (badLine) {
            keep(section);
            isOfOthers = false;
            if (*badLine != 0)
                return *badLine;
        } else if (lines.isCut() && !line.endsWith('|')) {
            return lines.lineNumber();
        } else if (isSum(line)) {
            lines.doubt();
        } else if (!line.isEmpty()) {
            const bool isTag = line.startsWith('<') && line.endsWith('>');
            const bool isLost = ResemblesSectionTag(line) || (!isKnown && BeginsAsSection(line));
            if (!section && (isLost || !(isTag || isOfOthers)))
                lines.doubt();
            isOfOthers |= isTag;
            isKnown = isTag ? section.has_value() : isKnown;
            unread.append(line).append("\r\n");
        }
    }
    if (lines.isCut()) // perhaps with sections that followed
        lines.doubt();
    keep({});
    return 0;
}

/// The rest of a row that was torn apart goes on with the document, too, but not where it would
/// keep everybody from opening it again. `canBeRead` says whether its next file could be.
template <typename CanBeRead>
void keepReadable(std::vector<KeptLines> &keptLines, CanBeRead canBeRead)
{
    const auto isTorn = [](const KeptLines &kept) { return !kept.text.startsWith('<'); };
    if (std::ranges::none_of(keptLines, isTorn) || canBeRead())
        return;
    for (KeptLines &kept : keptLines) { // what others wrote begins with a tag
        const qsizetype tag = ("\r\n" + kept.text).indexOf("\r\n<");
        kept.text = tag < 0 ? QByteArray() : kept.text.sliced(tag);
    }
    if (!canBeRead())
        keptLines.clear();
}

inline void appendKept(QByteArray &out, const std::vector<KeptLines> &keptLines,
                       std::optional<Section> before)
{
    for (const KeptLines &kept : keptLines) {
        if (kept.before == before)
            out += kept.text;
    }
}
