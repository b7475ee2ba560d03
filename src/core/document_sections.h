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
    ZrodloPism ///< of this program alone
};

void WriteSectionTag(QByteArray &out, Section section);
/// The section that a line begins, without regard to case. A mark in a description, "<NG>", begins
/// none.
std::optional<Section> FindSectionTag(QByteArrayView line);

/// "name|value|name|value|" of a field set. Writing is false when a text has a character that
/// Windows-1250 lacks. Reading passes over names that the set doesn't have.
[[nodiscard]] bool writeValues(QByteArray &out, const _TSetP &fields);
void readValues(LineReader &lines, _TSetP &fields);
