// The parts of document files: each begins with a line "<Name>" of its own, and what follows is a
// line of named values, record lists or tables. The files of all calculators are made of them.
#pragma once

#include "core/field_set.h"
#include "core/line_reader.h"

#include <optional>

/// Titles of the form TW-1(2) to TW-1(7) have their versions in their names.
enum class Section : quint8 {
    Dluznik,
    Upomnienie,
    MainDok,
    HRDok,
    Harmonogram,
    Decyzja_UZ,
    Tytul_Wykonawczy,
    TW_1,
    TabOds_OP,
    ZapOds_OP,
    TW_1_2,
    TW_1_3,
    TW_1_4,
    TW_1_5,
    TW_1_6,
    TW_1_7,
    ZrodloPism, ///< of this program alone
    End         ///< none: new sections stand above it
};

void WriteSectionTag(QByteArray &out, Section section);
/// The section that a line begins, without regard to case. A mark in a description, "<NG>", begins
/// none.
std::optional<Section> FindSectionTag(QByteArrayView line);

/// Reads the sections of a file to its end. `read` gets each one whose tag was read; false when it
/// doesn't know it. Returns the lines of those, of other versions and other programs: they stay
/// with the document, and end its file when it is saved.
template <typename Read>
QByteArray readSections(LineReader &lines, Read read)
{
    QByteArray unknown;
    bool isKnown = true;
    while (!lines.atEnd()) {
        const QByteArrayView line = lines.next();
        if (line.isEmpty())
            continue;
        const bool isTag = line.startsWith('<') && line.trimmed().endsWith('>');
        if (isTag) {
            const auto section = FindSectionTag(line);
            isKnown = section && read(*section);
        }
        if (!isKnown)
            unknown.append(line).append("\r\n");
        else if (!isTag)
            lines.refuse();
    }
    return unknown;
}

/// "name|value|name|value|" of a field set. Writing is false when a text has a character that
/// Windows-1250 lacks. Reading passes over names that the set doesn't have.
[[nodiscard]] bool writeValues(QByteArray &out, const _TSetP &fields);
void readValues(LineReader &lines, _TSetP &fields);
