/*
 * Reads the text of a dictionary description line by line into a SkorowidzDef. The header line
 * gives the title; each later line is told apart by how it begins, and is handed to a reader for
 * field definitions, index segments or plain field names. These readers look names up among the
 * fields read so far, so a field must be defined above the lines that use it. Reading stops at the
 * first bad line, whose number and text go into the details of the status.
 */
#include "recordfiles/dictionary_description.h"

#include "core/line_reader.h"
#include "core/record_text.h"
#include "core/windows1250.h"

#include <QRegularExpression>

#include <algorithm>
#include <numeric>

using namespace Qt::StringLiterals;

namespace
{

constexpr int longestTitle = 80;

/// Reads "id rodzaj='K' firma=>FIRMY".
TopStatus readSegments(const QString &text, const _TSetP &fields, KeySegments &segments)
{
    // `\G` ties a match to the given position, so that no stray characters are skipped, and the
    // blank or end that must follow isn't consumed.
    static const QRegularExpression segment(
        u"\\G\\s*([^\\s='>|]+)(?:='([^']*)'|=>([^\\s='>|]+))?(?=\\s|$)"_s);
    qsizetype position = 0;
    while (!QStringView(text).sliced(position).trimmed().isEmpty()) {
        const QRegularExpressionMatch match = segment.match(text, position);
        if (!match.hasMatch())
            return {TopStatus::BadKeyDescription, 0, int(position + 1)};
        const QString name = match.captured(1);
        const int field = fields.FindField(name);
        if (field < 1 || !canBeKey(fields.GetDesc(field)))
            return {TopStatus::UnknownKeyField, 0, int(match.capturedStart(1) + 1), name};
        // hasCaptured tells `rodzaj=''`, a fixed empty text, from `rodzaj` alone, which is typed.
        // Names of dictionaries are put in capitals because describe() compares them so.
        if (match.hasCaptured(3))
            segments.push_back({field, KeySegment::Linked, match.captured(3).toUpper()});
        else if (match.hasCaptured(2))
            segments.push_back(
                {field, KeySegment::Fixed, match.captured(2).left(fields.GetDesc(field).Width)});
        else
            segments.push_back({field});
        position = match.capturedEnd();
    }
    return {};
}

TopStatus readFields(const QString &text, const _TSetP &fields, std::vector<int> &numbers)
{
    for (const QString &name : text.split(u' ', Qt::SkipEmptyParts)) {
        const int field = fields.FindField(name);
        if (field < 1)
            return {TopStatus::UnknownShownField, 0, int(text.indexOf(name) + 1), name};
        numbers.push_back(field);
    }
    return {};
}

} // namespace

int SkorowidzDef::identifier() const
{
    // For the key "rodzaj='K' id" this gives 1. It gives 0 both when the first field is typed and
    // when none is.
    const auto typed = std::ranges::find(key(), KeySegment::Typed, &KeySegment::kind);
    return typed == key().end() ? 0 : int(typed - key().begin());
}

QString SkorowidzDef::indexNames(size_t index) const
{
    QStringList names;
    for (const KeySegment &segment : indexes[index])
        names += fields.GetName(segment.field);
    return names.join(u' ');
}

TopStatus readDescription(QByteArrayView text, const QString &name, SkorowidzDef &description)
{
    LineReader lines(text);
    const QStringList header = Windows1250::toText(lines.next()).split(u'|');
    description = {};
    description.name = name.toUpper();
    if (header.size() < 2 || header[0].trimmed().compare(name, Qt::CaseInsensitive) != 0)
        return {.status = TopStatus::BadDescription,
                .details = {u"Wiersz 1 powinien mieć postać: %1|Tytuł|"_s.arg(name.toUpper())}};
    description.title = header[1].left(longestTitle);

    TopStatus status;
    while (!lines.atEnd() && status.ok()) {
        const QByteArrayView line = lines.next();
        const QStringList items = Windows1250::toText(line).split(u'|');
        const QString content = items.value(1);
        if (line.startsWith('{')) {
            if (!readDefinition(line, description.fields))
                status.status = TopStatus::BadDescription;
        } else if (items[0] == "INDEKS"_L1) {
            // The index is read in place. One without fields is refused, because all entries would
            // have the same empty key in it.
            description.indexes.emplace_back();
            status = readSegments(content, description.fields, description.indexes.back());
            if (description.indexes.back().empty() && status.ok())
                status.status = TopStatus::BadDescription;
        } else if (items[0] == "SKOROWIDZ"_L1) {
            status = readFields(content, description.fields, description.shown);
        } else if (items[0] == "GRUPY"_L1) {
            status = readFields(content, description.fields, description.groups);
        } else if (!items[0].trimmed().isEmpty()) {
            // A line with nothing but blanks before its first bar is passed over.
            status.status = TopStatus::BadDescription;
        }
        if (!status.ok())
            status.details = {
                u"Wiersz %1: %2"_s.arg(lines.lineNumber()).arg(Windows1250::toText(line))};
    }
    // key() takes the first index without asking whether there is one.
    if (status.ok() && description.indexes.empty())
        status = {.status = TopStatus::BadDescription, .details = {u"Brak wiersza: INDEKS|"_s}};
    // Without chosen columns the browser shows all fields in their order: 1, 2, 3 for three of
    // them.
    if (description.shown.empty()) {
        description.shown.resize(size_t(description.fields.Count()));
        std::iota(description.shown.begin(), description.shown.end(), 1);
    }
    return status;
}
