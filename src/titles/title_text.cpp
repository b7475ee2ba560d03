#include "titles/title_text.h"

#include "core/named_values.h"
#include "core/record_text.h"
#include "core/text_tools.h"
#include "core/windows1250.h"

#include <algorithm>

using namespace Qt::StringLiterals;

template <RowOf<TitleStatusSet> Row, typename Visitor>
static void visitFields(Row &row, Visitor &&field)
{
    using enum ValueType;
    field(Field{u"idTW", u"Nr tytułu", W, 5}, row.idTW);
    field(Field{u"TTW", u"Typ tytułu", W, 5}, row.TTW);
    field(Field{u"SRN", u"Symbol rodzaju należności", S, 6}, row.SRN);
    field(Field{u"RFZob", u"Rodzaj zobowiązanego", S, 6}, row.RFZob);
    visitFields(row.dates, field);
}

namespace
{
constexpr QStringView partnersList = u"TW_C";
constexpr QStringView positionsList = u"TW_NAL";

/// Lists are known by their names: "idTW|100|" looks like the header of one, too.
bool isList(QByteArrayView line)
{
    return line.size() > 3 && qstrnicmp(line.data(), "TW_", 3) == 0;
}

/// Also one that this program doesn't know.
bool beginsSection(QByteArrayView line)
{
    return line.startsWith('<') && line.endsWith('>') && !line.contains('|');
}

QString pair(const QString &name, QString value)
{
    CutLeadingBlanks(value);
    return asLineItem(name) + u'|' + asLineItem(value) + u'|';
}

// --- Writing

/// A values line for each run of the fields; none for an empty one.
bool writeRun(QByteArray &out, const _TSetP &fields, int first, int last)
{
    QString line;
    for (int n = first; n <= last; ++n)
        line += pair(fields.GetName(n), fields.GetText(n));
    return line.isEmpty() || appendLine(out, line);
}

template <typename Rows, typename ToRecord>
bool writeList(QByteArray &out, QStringView name, _TSetP fields, const Rows &rows,
               ToRecord toRecord)
{
    _TbZapDOK list(fields);
    for (const auto &row : rows) {
        toRecord(row, fields);
        list.Append();
    }
    return list.WriteText(out, name.toString(), {});
}

/// Values that a field refused stay until it has another one.
QString stillUnknown(const _TW1 &title, const _TSetP &status)
{
    const auto isMended = [&](const _TSetP &fields, QStringView name) {
        return fields.HasText(fields.FindField(name));
    };
    QString line;
    forEachNamedValue(title.unknownValues, [&](QStringView name, QStringView value) {
        if (!isMended(title.MainSet, name) && !isMended(status, name))
            line += namedValue(name, value);
    });
    return line;
}

// --- Reading

class TitleReader
{
public:
    TitleReader(LineReader &lines, _TW1 &title)
        : lines_(lines)
        , title_(title)
    {
    }
    void read();

private:
    void readPairs(QByteArrayView line);
    bool takeValue(QStringView name, QStringView value);
    template <typename Take>
    void readList(_TSetP fields, Take take);
    void readPartners();
    void readPositions();
    void keepList();

    LineReader &lines_;
    _TW1 &title_;
    _TSetP status_ = layoutOf<TitleStatusSet>();
    const _TSetP emptyPosition_ = positionFields(title_.version());
};

/// False when the value is lost to the field. Other lines repeat fields without their values.
bool setValue(_TSetP &fields, int n, QStringView value)
{
    const PoleDesc &desc = fields.GetDesc(n);
    const bool fits = desc.ValueType != ValueType::S || value.size() <= desc.Width;
    return value.isEmpty() || (fields.SetText(n, value) && fits);
}

bool TitleReader::takeValue(QStringView name, QStringView value)
{
    if (const int n = status_.FindField(name); n > 0)
        return setValue(status_, n, value);
    if (emptyPosition_.FindField(name) > 0)
        return true; // all zeros
    const int n = title_.MainSet.FindField(name);
    return n > 0 ? setValue(title_.MainSet, n, value) : value.isEmpty();
}

void TitleReader::readPairs(QByteArrayView line)
{
    // Where a "|" was lost, names are taken for values from there on.
    if (line.count('|') % 2 != 0 || !line.endsWith('|'))
        lines_.refuse();
    forEachNamedValue(Windows1250::toText(line), [this](QStringView name, QStringView value) {
        if (takeValue(name, value))
            return;
        title_.unknownValues += namedValue(name, value);
        if (title_.MainSet.FindField(name) > 0 || status_.FindField(name) > 0)
            lines_.refuse();
    });
}

template <typename Take>
void TitleReader::readList(_TSetP fields, Take take)
{
    _TbZapDOK list(fields);
    list.ReadText(lines_);
    while (list.Next())
        take(fields);
}

void TitleReader::readPartners()
{
    title_.Partners.clear();
    readList(partnerFields(title_.version()),
             [this](const _TSetP &partner) { title_.Partners.push_back(partner); });
}

void TitleReader::readPositions()
{
    title_.Positions.clear();
    readList(positionFields(title_.version()), [this](const _TSetP &position) {
        title_.Positions.push_back(positionFromRecord(position));
    });
}

/// A list that this program has no use for.
void TitleReader::keepList()
{
    const auto header = readHeader(lines_.peek());
    for (int rows = header ? header->count : 0; rows >= 0 && !lines_.atEnd(); --rows)
        title_.unknownLines.append(lines_.next()).append("\r\n");
}

void TitleReader::read()
{
    bool hasPositions = false;
    while (!lines_.atEnd() && !beginsSection(lines_.peek())) {
        const QByteArrayView line = lines_.peek();
        if (isList(line)) {
            const auto header = readHeader(line);
            const QStringView name = header ? QStringView(header->name) : QStringView();
            if (name.compare(partnersList, Qt::CaseInsensitive) == 0) {
                readPartners();
            } else if (name.compare(positionsList, Qt::CaseInsensitive) == 0) {
                readPositions();
                hasPositions = true;
            } else {
                keepList();
            }
        } else {
            lines_.next();
            if (line.contains('|'))
                readPairs(line);
            else if (!line.isEmpty())
                title_.unknownLines.append(line).append("\r\n");
        }
    }
    if (!hasPositions)
        lines_.refuseNext();
    title_.StatusSet = loadRow<TitleStatusSet>(status_);
    title_.Registered = true;
}
} // namespace

bool writeTitle(QByteArray &out, const _TW1 &title)
{
    const TitleVersion &version = title.version();
    WriteSectionTag(out, version.section);
    _TSetP status = layoutOf<TitleStatusSet>();
    bool ok = storeRow(title.StatusSet, status) && writeValues(out, status);

    constexpr size_t beforeLists = 4; // parts H and I stand behind them
    const auto runs = titleFieldRuns(version);
    int last = 0;
    const auto writeRuns = [&](size_t from, size_t to) {
        for (size_t run = from; run < to; ++run)
            ok &= writeRun(out, title.MainSet, std::exchange(last, runs[run]) + 1, runs[run]);
    };
    writeRuns(0, beforeLists);
    ok &= writeList(out, partnersList, partnerFields(version), title.Partners,
                    [](const _TSetP &partner, _TSetP &fields) { fields = partner; });
    ok &= writeList(out, positionsList, positionFields(version), title.Positions,
                    [](const TitlePosition &row, _TSetP &fields) { toRecord(row, fields); });
    if (version.keepsEmptyPosition)
        ok &= writeValues(out, positionFields(version));
    writeRuns(beforeLists, runs.size());

    const QString unknown = stillUnknown(title, status);
    ok &= unknown.isEmpty() || appendLine(out, unknown);
    out.append(title.unknownLines);
    return ok;
}

void readTitle(LineReader &lines, _TW1 &title)
{
    TitleReader(lines, title).read();
}
