/*
 * Reads the description of a form, line by line, into headings, a running text and parts with
 * rows; the first word of a line mostly decides what it is. Rows go to the group or part opened
 * last. A group is copied in where it is used, so it must be described above that place.
 * isMarked() tells whether a list of marks suits the marks that are held.
 */
#include "print/form_layout.h"

#include <QMap>

#include <algorithm>
#include <utility>

using namespace Qt::StringLiterals;

namespace
{
/// Takes words off the front of a line of the description.
class Line
{
public:
    explicit Line(const QString &line)
        : rest_(line.trimmed())
    {
    }

    bool isEmpty() const { return rest_.isEmpty(); }
    QString rest() const { return rest_; }
    QString word()
    {
        const qsizetype end = rest_.indexOf(u' ');
        const QString taken = rest_.left(end);
        rest_ = end < 0 ? QString() : rest_.sliced(end).trimmed();
        return taken;
    }
    bool takes(QStringView keyword)
    {
        // Only a whole word matches, and otherwise nothing is removed, so a caller can try one
        // keyword after another.
        if (rest_.section(u' ', 0, 0) != keyword)
            return false;
        word();
        return true;
    }
    QStringList marks()
    {
        if (!rest_.startsWith(u'['))
            return {};
        const qsizetype end = rest_.indexOf(u']');
        const QStringList marks = rest_.sliced(1, end - 1).split(u' ', Qt::SkipEmptyParts);
        rest_ = rest_.sliced(end + 1).trimmed();
        return marks;
    }

private:
    QString rest_;
};

FormCell readCell(const QString &text)
{
    FormCell cell;
    // Split from the back: "Name =a b (x;y) :30" has the width 30, the boxes x and y, the fields a
    // and b, and the caption Name. Without " =" all of it is caption.
    const qsizetype equals = text.lastIndexOf(u" =");
    cell.caption = text.left(equals).trimmed();
    QString value = equals < 0 ? QString() : text.sliced(equals + 2);
    if (const qsizetype width = value.lastIndexOf(u" :"); width >= 0) {
        cell.width = value.sliced(width + 2).toDouble();
        value.truncate(width);
    }
    if (const qsizetype boxes = value.indexOf(u'('); boxes >= 0) {
        for (const QString &box : value.sliced(boxes + 1).chopped(1).split(u';'))
            cell.boxes += box.trimmed();
        value.truncate(boxes);
    }
    cell.fields = value.split(u' ', Qt::SkipEmptyParts);
    return cell;
}

FormRow readRow(Line line)
{
    FormRow row;
    if (line.takes(u"text")) {
        row.text = line.rest();
        return row;
    }
    if (line.takes(u"list")) {
        row.list = line.word();
        row.label = line.word();
    }
    if (line.takes(u"high"))
        row.height = line.word().toDouble();
    for (const QString &cell : line.rest().split(u" | "_s))
        row.cells.push_back(readCell(cell.trimmed()));
    return row;
}

/// Rows of a group as a part uses them.
std::vector<FormRow> withSuffix(std::vector<FormRow> rows, const QString &suffix)
{
    // Field a with the suffix 2 becomes a2, so one group can serve several parts with different
    // fields.
    for (FormRow &row : rows)
        for (FormCell &cell : row.cells)
            for (QString &field : cell.fields)
                field += suffix;
    return rows;
}
} // namespace

FormLayout readFormLayout(const QString &text)
{
    FormLayout layout;
    QMap<QString, std::vector<FormRow>> groups;
    std::vector<FormRow> *rows = nullptr;
    bool beginsPage = false;
    for (const QString &source : text.split(u'\n')) {
        Line line(source);
        if (line.isEmpty() || line.rest().startsWith(u'#'))
            continue;
        if (line.takes(u"heading")) {
            layout.heading += line.rest();
        } else if (line.takes(u"running")) {
            layout.running = line.rest();
        } else if (line.takes(u"rows")) {
            rows = &groups[line.word()];
        } else if (line.takes(u"page")) {
            beginsPage = true;
        } else if (line.takes(u"part")) {
            // The page line only sets a flag, and the next part takes and clears it.
            FormPart part{.marks = line.marks(), .beginsPage = std::exchange(beginsPage, false)};
            if (line.takes(u"list"))
                part.list = line.word();
            part.title = line.rest();
            layout.parts.push_back(part);
            // Set anew after push_back(), which may move the parts and their rows in memory.
            rows = &layout.parts.back().rows;
        } else if (rows) {
            const QStringList marks = line.marks();
            std::vector<FormRow> added;
            if (line.takes(u"use")) {
                const QString group = line.word();
                // An unknown group gives no rows, and without a suffix the names stay as they are.
                added = withSuffix(groups.value(group), line.word());
            } else {
                added = {readRow(line)};
            }
            for (FormRow &row : added) {
                // Marks on the use line replace those of the group's rows.
                if (!marks.isEmpty())
                    row.marks = marks;
                rows->push_back(row);
            }
        }
    }
    return layout;
}

bool isMarked(const QStringList &marks, const QStringList &holding)
{
    // The choices are alternatives, and "+" joins marks that are all needed: "A" and "B+C" suit a
    // holder of A, or of both B and C. An empty list suits everything.
    return marks.isEmpty() || std::ranges::any_of(marks, [&](const QString &choice) {
               return std::ranges::all_of(
                   choice.split(u'+'), [&](const QString &mark) { return holding.contains(mark); });
           });
}
