#include "core/document_sections.h"

#include "core/named_values.h"
#include "core/record_text.h"
#include "core/text_tools.h"
#include "core/windows1250.h"

#include <algorithm>

/// In the order of the sections.
static constexpr QByteArrayView names[] = {
    "Dluznik",          "Upomnienie", "MainDok",   "HRDok",     "Harmonogram", "Decyzja_UZ",
    "Tytul_Wykonawczy", "TW_1",       "TabOds_OP", "ZapOds_OP", "TW_1(2)",     "TW_1(3)",
    "TW_1(4)",          "TW_1(5)",    "TW_1(6)",   "TW_1(7)",   "ZrodloPism"};
/// With what their first lines begin, but for tables, which others may have, too.
static constexpr QByteArrayView beginnings[] = {"RZob|", "UPO|",       "MainDok.", "HRDok.",
                                                "HR|",   "TbOds|",     "NrDecUZ|", "P6|",
                                                "idTW|", "ZrodloPism|"};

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

bool ResemblesSectionTag(QByteArrayView line)
{
    const QString written = QString::fromLatin1(line.trimmed());
    return std::ranges::any_of(names, [&](QByteArrayView name) {
        return IsSlipOf(written, u'<' + QString::fromLatin1(name) + u'>');
    });
}

bool BeginsAsSection(QByteArrayView line)
{
    return std::ranges::any_of(beginnings,
                               [&](QByteArrayView text) { return line.startsWith(text); });
}

bool writeValues(QByteArray &out, const _TSetP &fields)
{
    return appendLine(out, fields.WriteValuesLine());
}

int readValues(LineReader &lines, _TSetP &fields)
{
    const QByteArrayView line = lines.next();
    const bool isClosed = line.endsWith('|');
    const QStringList items = Windows1250::toText(isClosed ? line.chopped(1) : line).split(u'|');
    // Other versions have fewer values, but a text that ends within the line was cut off. What has
    // no value is the next line, which has lost its beginning.
    if (items.size() % 2 != 0 || (lines.isCut() && items.size() < 2 * fields.Count()))
        return lines.lineNumber();
    FoundNames found(fields);
    for (qsizetype i = 0; i < items.size(); i += 2) {
        const int n = fields.FindField(items[i]);
        const bool isOdd = n > 0 && !isAsWritten(items.value(i + 1).toLatin1(), fields.GetDesc(n));
        if (isOdd || isSlipOfField(items[i], fields) || !found.add(items[i]))
            lines.doubt();
    }
    if (!isClosed || found.lackOneRun())
        lines.doubt();
    if (!fields.ReadValuesLine(Windows1250::toText(line)))
        lines.refuseValue();
    return 0;
}
