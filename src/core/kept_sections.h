// The sections of a document file, one after another. Lines that this program doesn't read,
// sections of other versions and other programs among them, go back to their place when the file is
// saved.
#pragma once

#include "core/document_sections.h"
#include "core/line_reader.h"

#include <QByteArray>

#include <utility>
#include <vector>

struct KeptLines {
    std::optional<Section> before; ///< none: at the end
    QByteArray text;
    bool operator==(const KeptLines &) const = default;
};

/// To the end of the text. `read` gets a section whose tag was read; false when it doesn't know it.
template <typename Read>
void readSections(LineReader &lines, std::vector<KeptLines> &keptLines, Read read)
{
    QByteArray unread;
    const auto keep = [&](std::optional<Section> before) {
        if (!unread.isEmpty())
            keptLines.push_back({before, std::exchange(unread, {})});
    };
    while (!lines.atEnd()) {
        const QByteArrayView line = lines.next();
        const auto section = FindSectionTag(line);
        const bool isTag = line.startsWith('<') && line.endsWith('>');
        if (section && read(*section))
            keep(section);
        else if (!line.isEmpty() && (isTag || !unread.isEmpty()))
            unread.append(line).append("\r\n");
        else if (!line.isEmpty())
            lines.refuse();
    }
    keep({});
}

inline void appendKept(QByteArray &out, const std::vector<KeptLines> &keptLines,
                       std::optional<Section> before)
{
    for (const KeptLines &kept : keptLines) {
        if (kept.before == before)
            out += kept.text;
    }
}
