#include "titles/electronic_form.h"

#include "core/money.h"
#include "core/text_tools.h"
#include "titles/title_form.h"

#include <QFile>
#include <QMap>
#include <QXmlStreamWriter>

#include <algorithm>
#include <span>

using namespace Qt::StringLiterals;

// Resources of a library are registered by hand, outside of any namespace.
static void registerTables()
{
    Q_INIT_RESOURCE(electronic_form);
}

namespace
{
struct Line {
    QStringList path;
    QStringList fields;
};
using Lines = std::span<const Line>;

struct Table {
    bool isCompared = false;
    QString nameSpace;
    std::vector<Line> lines;
};

Table readTable(int version)
{
    registerTables();
    Table table;
    QFile file(u":/titles/electronic_form_%1.txt"_s.arg(version));
    if (!file.open(QIODevice::ReadOnly))
        return table;
    for (const QString &line : QString::fromUtf8(file.readAll()).split(u'\n', Qt::SkipEmptyParts)) {
        const QString name = line.section(u'|', 0, 0);
        const QString value = line.section(u'|', 1);
        if (line.startsWith(u'#'))
            continue;
        if (name == u"compared")
            table.isCompared = value == u"yes";
        else if (name == u"namespace")
            table.nameSpace = value;
        else
            table.lines.push_back({name.split(u'/'), value.split(u' ')});
    }
    return table;
}

/// As XML has dates, amounts and numbers.
QString plainValue(const _TSetP &fields, int n)
{
    using enum ValueType;
    const PoleDesc &desc = fields.GetDesc(n);
    if (fields.IsEmptyOrZero(n))
        return {};
    switch (desc.ValueType) {
    case DT:
    case DTW: return DateToText(fields.GetDate(n)).replace(u'.', u'-');
    case DTL:
    case DTLW: {
        const DateRec date = fields.GetDateRec(n);
        return u"%1-%2-%3"_s.arg(DateRecYear(date), 4, 10, QChar(u'0'))
            .arg(DateRecMonth(date), 2, 10, QChar(u'0'))
            .arg(DateRecDay(date), 2, 10, QChar(u'0'));
    }
    case ZD: return QString::number(RoundKwota(fields.GetReal(n)), 'f', 2);
    case NIP: return DigitsOnly(fields.GetText(n));
    case IBAN: return fields.GetText(n).remove(u' ');
    default: return fields.GetTrimText(n);
    }
}

class FormWriter
{
public:
    FormWriter(const _TSetP &values, const QMap<QString, std::vector<_TSetP>> &lists)
        : values_(values)
        , lists_(lists)
        , xml_(&bytes_)
    {
        xml_.setAutoFormatting(true);
        xml_.setAutoFormattingIndent(2);
    }

    QByteArray write(const Table &table)
    {
        xml_.writeStartDocument();
        xml_.writeStartElement(u"Dokument"_s);
        if (!table.nameSpace.isEmpty())
            xml_.writeDefaultNamespace(table.nameSpace);
        writeBelow(table.lines, 0, values_);
        xml_.writeEndDocument();
        return bytes_;
    }

private:
    static QString text(const Line &line, const _TSetP &values)
    {
        QStringList texts;
        for (const QString &field : line.fields)
            texts += plainValue(values, values.FindField(field));
        return texts.join(u' ').simplified();
    }
    /// Whether there is anything to write below that depth.
    bool isFilled(const Line &line, qsizetype depth, const _TSetP &values) const
    {
        for (const QString &element : line.path.sliced(depth + 1))
            if (element.endsWith(u']'))
                return !lists_.value(listOf(element)).empty();
        return !text(line, values).isEmpty();
    }
    static QString listOf(const QString &element) { return element.section(u'[', 1).chopped(1); }
    /// The elements of that depth; those without any value are left out.
    void writeBelow(Lines lines, qsizetype depth, const _TSetP &values);
    void writeElement(const QString &name, Lines lines, qsizetype depth, const _TSetP &values);

    const _TSetP &values_;
    const QMap<QString, std::vector<_TSetP>> &lists_;
    QByteArray bytes_;
    QXmlStreamWriter xml_;
};

void FormWriter::writeBelow(Lines lines, qsizetype depth, const _TSetP &values)
{
    while (!lines.empty()) {
        const QString element = lines.front().path[depth];
        const auto end = std::ranges::find_if(
            lines, [&](const Line &line) { return line.path[depth] != element; });
        const Lines group = lines.first(size_t(end - lines.begin()));
        lines = lines.subspan(group.size());
        const QString name = element.section(u'[', 0, 0);
        if (name == element)
            writeElement(name, group, depth, values);
        else
            for (const _TSetP &record : lists_.value(listOf(element)))
                writeElement(name, group, depth, record);
    }
}

void FormWriter::writeElement(const QString &name, Lines lines, qsizetype depth,
                              const _TSetP &values)
{
    if (lines.front().path.size() == depth + 1) {
        if (const QString value = text(lines.front(), values); !value.isEmpty())
            xml_.writeTextElement(name, value);
        return;
    }
    if (std::ranges::none_of(lines,
                             [&](const Line &line) { return isFilled(line, depth, values); }))
        return;
    xml_.writeStartElement(name);
    writeBelow(lines, depth + 1, values);
    xml_.writeEndElement();
}
} // namespace

ElectronicForm electronicForm(const _TW1 &title, const _TSetP &creditor)
{
    if (title.version().exportAs != TitleExport::ElectronicForm)
        return {};
    const Table table = readTable(title.FormVersion());

    // A title keeps what was typed for parts that it doesn't have any more.
    _TW1 shown = title;
    shown.mark(TitleMark::PartCD, title.ShowsPartCD());
    const TitleForm form = titleForm(shown);
    _TSetP values = form.fields;
    values.AddFieldFromDesc(title.MainSet.GetDesc(title.MainSet.FindField(u"RTW"))); // not typed
    values.CopyByName(title.MainSet);
    for (int n = 1; n <= creditor.Count(); ++n)
        values.copyValue(values.AddFieldFromDesc(creditor.GetDesc(n)), creditor, n);
    const int interest = values.AddField(u"dalszeOds"_s, {}, ValueType::S, 5);
    values.SetText(interest, title.has(TitleMark::OrganInterest) ? u"true"_s : u"false"_s);

    QMap<QString, std::vector<_TSetP>> lists;
    if (form.hasPartners)
        lists[u"partners"_s] = title.Partners;
    _TSetP position = positionFields(title.version());
    for (const TitlePosition &typed : title.Positions) {
        toRecord(typed, position);
        lists[u"positions"_s].push_back(position);
    }
    return {FormWriter(values, lists).write(table), table.isCompared};
}

QString electronicFormName(const _TW1 &title, bool withObligor)
{
    using enum ObligorKind;
    const ObligorKind kind = title.obligorKind();
    const QString obligor = kind == Partnership || kind == Other
                                ? title.value(u"Nazwa")
                                : title.value(u"Ime") + u' ' + title.value(u"Naz");
    return ((withObligor ? obligor.trimmed() + u' ' : QString()) + title.value(u"NrTW")).trimmed();
}
