#include "printouts/template_text.h"

#include "core/text_tools.h"
#include "print/canvas_job.h"
#include "print/text_job.h"
#include "rates/program_tables.h"

#include <algorithm>

static const Variable *variableAt(QStringView text, const Variables &variables)
{
    const Variable *longest = nullptr;
    for (const Variable &variable : variables)
        if (text.startsWith(variable.name) &&
            (!longest || variable.name.size() > longest->name.size()))
            longest = &variable;
    return longest;
}

QString ExpandVars(const QString &line, const Variables &variables)
{
    struct Place {
        qsizetype start;
        const Variable *variable;
    };
    std::vector<Place> places;
    for (qsizetype i = line.indexOf(u'$'); i >= 0; i = line.indexOf(u'$', i + 1))
        if (const Variable *variable = variableAt(QStringView(line).sliced(i), variables))
            places.push_back({i, variable});

    // A line that ends in blanks has room for longer values: what follows them moves.
    qsizetype room = 0;
    if (!places.empty()) {
        const auto [start, variable] = places.back();
        const qsizetype end = start + std::max(variable->name.size(), variable->value.size());
        if (!IsNotBlank(line.mid(start + variable->name.size())))
            room = std::max<qsizetype>(0, line.size() - end);
    }

    QString result = line;
    qsizetype moved = 0;
    for (size_t i = 0; i < places.size(); ++i) {
        const auto [start, variable] = places[i];
        const qsizetype end = i + 1 < places.size() ? places[i + 1].start - 1 : line.size();
        const QString value = variable->value.leftJustified(variable->name.size());
        const qsizetype more = std::clamp<qsizetype>(value.size() - (end - start), 0, room);
        result.insert(end + moved, QString(more, u' '));
        result.chop(more);
        PutAtColumn(value.left(end - start + more), result, int(start + moved) + 1);
        moved += more;
        room -= more;
    }
    return result;
}

QStringList templateLines(const TPLOAG &program, const QString &name)
{
    const QStringList *text = program.texts.FindText(name);
    return text ? text->mid(1) : QStringList();
}

QStringList fillTemplate(const QStringList &lines, const Variables &variables, int width)
{
    QStringList text;
    bool isLeftOut = false; // the place above the line
    for (const QString &line : lines) {
        const QString place = line.trimmed();
        const auto isPlace = [&](const Variable &variable) { return variable.name == place; };
        const auto whole = std::ranges::find_if(variables, isPlace);
        if (whole != variables.end()) {
            isLeftOut = !IsNotBlank(whole->value);
            if (!isLeftOut)
                text += wrapDescription(whole->value, width);
        } else if (!std::exchange(isLeftOut, false) || IsNotBlank(line) ||
                   IsNotBlank(text.value(text.size() - 1))) {
            text += ExpandVars(line, variables);
        }
    }
    return text;
}

QString templateLine(const QString &line, const Variables &variables)
{
    return ExpandVars(line.startsWith(u'~') ? line.sliced(1) : line, variables);
}

QStringList templateText(const QStringList &lines, const Variables &variables)
{
    QStringList text;
    for (const QString &line : lines)
        text += templateLine(line, variables);
    return text;
}

void PrintTemplate(_OZE &job, const QStringList &lines, const Variables &variables)
{
    int keep = int(lines.size());
    for (const QString &line : templateText(lines, variables))
        job.PrintText(line, std::exchange(keep, 1));
}

/// A value leaves blanks where it is shorter than its place. Justified, they would be a hole in the
/// line; those that indent it stay.
static QString withoutGaps(const QString &line)
{
    return line.left(line.indexOf(line.trimmed())) + line.simplified();
}

void PrintTemplateGraphic(_OZE_Graphics &job, const QStringList &lines, const Variables &variables,
                          double width)
{
    for (const QString &line : lines) {
        const bool isJustified = line.startsWith(u'~');
        const QString text = templateLine(line, variables);
        job.PrintLineAt(isJustified ? withoutGaps(text) : text, 0, job.DefaultFont, width,
                        isJustified ? TextAlign::Justify : TextAlign::Left);
    }
}
