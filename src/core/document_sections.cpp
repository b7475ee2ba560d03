#include "core/document_sections.h"

#include "core/record_text.h"
#include "core/windows1250.h"

#include <algorithm>

/// In the order of the sections.
static constexpr QByteArrayView names[] = {
    "Dluznik",          "Upomnienie", "MainDok",   "HRDok",     "Harmonogram", "Decyzja_UZ",
    "Tytul_Wykonawczy", "TW_1",       "TabOds_OP", "ZapOds_OP", "TW_1(2)",     "TW_1(3)",
    "TW_1(4)",          "TW_1(5)",    "TW_1(6)",   "TW_1(7)",   "ZrodloPism"};
static_assert(std::size(names) == size_t(Section::End), "each section has a name");

void WriteSectionTag(QByteArray &out, Section section)
{
    out.append('<').append(names[size_t(section)]).append(">\r\n");
}

std::optional<Section> FindSectionTag(QByteArrayView line)
{
    line = line.trimmed();
    if (!line.startsWith('<') || !line.endsWith('>'))
        return {};
    const QByteArrayView name = line.sliced(1).chopped(1);
    const auto found = std::ranges::find_if(names, [&](QByteArrayView known) {
        return name.size() == known.size() &&
               qstrnicmp(name.data(), known.data(), name.size()) == 0;
    });
    if (found == std::end(names))
        return {};
    return Section(found - std::begin(names));
}

bool writeValues(QByteArray &out, const _TSetP &fields)
{
    return appendLine(out, fields.WriteValuesLine());
}

void readValues(LineReader &lines, _TSetP &fields)
{
    fields.ClearValues();
    if (lines.atEnd() || FindSectionTag(lines.peek()))
        return lines.refuseNext();
    const QByteArrayView line = lines.next();
    // Other versions have fewer values, but a text that ends with the line may have lost some.
    const bool isWhole = line.endsWith('|') && line.count('|') % 2 == 0 &&
                         (!lines.isCut() || line.count('|') >= 2 * fields.Count());
    if (!fields.ReadValuesLine(Windows1250::toText(line)) || !isWhole)
        lines.refuse();
}
