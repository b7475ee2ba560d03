#include "toolkit/panel_layout.h"

#include <algorithm>

namespace
{

constexpr int inputFrame = 16; ///< what a text box needs around its text
constexpr int arrowWidth = 22; ///< of a drop-down list, and of the button that opens a dictionary

/// Breaks the flow into lines: `begins` holds the fields that have to begin one.
void flow(PanelPlan &plan, const std::vector<FieldSize> &fields, const std::vector<bool> &begins,
          int width, const PanelSpacing &spacing)
{
    int x = 0;
    int line = 1;
    int column = 0;
    for (size_t i = 0; i < fields.size(); ++i) {
        const FieldSize &field = fields[i];
        const bool fits = x + field.caption + field.input <= width;
        if (column > 0 && (!fits || begins[i] || field.startsLine || field.hasTitle)) {
            x = 0;
            column = 0;
            ++line;
        }
        FieldPlace &place = plan.fields[i];
        place.line = line;
        place.column = ++column;
        place.caption = x;
        place.input = x + field.caption;
        place.inputWidth = field.input;
        x = place.input + field.input + (field.input > 0 ? spacing.betweenFields : 0);
    }
}

void alignColumn(PanelPlan &plan, int column)
{
    int edge = 0;
    for (const FieldPlace &place : plan.fields) {
        if (place.column == column)
            edge = std::max(edge, place.input);
    }
    int shift = 0;
    for (FieldPlace &place : plan.fields) {
        if (place.column == column)
            shift = edge - place.input;
        else if (place.column < column)
            shift = 0;
        place.caption += shift;
        place.input += shift;
    }
}

void setTops(PanelPlan &plan, const std::vector<FieldSize> &fields, const PanelSpacing &spacing)
{
    int top = 0;
    for (size_t i = 0; i < fields.size(); ++i) {
        if (plan.fields[i].column == 1) {
            const int empty = i > 0 ? fields[i].emptyLines * spacing.lineHeight : 0;
            top = plan.height + std::max(empty, fields[i].hasTitle ? spacing.titleHeight : 0);
            plan.height = top + spacing.lineHeight;
        }
        plan.fields[i].top = top;
    }
}

} // namespace

QString panelCaption(const PoleDesc &field)
{
    const QString caption = field.Caption.trimmed();
    return caption.isEmpty() || caption.endsWith(u':') ? caption : caption + u':';
}

FieldSize measureField(const PoleDesc &field, const QFontMetrics &captions,
                       const QFontMetrics &inputs)
{
    FieldSize size;
    if (const QString caption = panelCaption(field); !caption.isEmpty())
        size.caption = captions.horizontalAdvance(caption) + 2 * captions.averageCharWidth();

    const int character = inputs.horizontalAdvance(u'0');
    int text = character * (field.EditWidth > 0 ? field.EditWidth : field.Width);
    if (field.isChoice() && field.EditWidth == 0) {
        text = 0;
        for (const QString &choice : field.Choices)
            text = std::max(text, inputs.horizontalAdvance(choice));
    }
    size.input = text + inputFrame +
                 (field.isChoice() || field.DictHandle || field.IndexDef ? arrowWidth : 0);

    size.startsLine = field.Options & TextOption::NL;
    // The count of a gap says how many lines it has besides the first; absurd counts mean one line.
    if (field.SignOptions & SignOption::RowGap)
        size.emptyLines = field.RowGap < 20 ? field.RowGap + 1 : 1;
    return size;
}

PanelPlan planPanel(const std::vector<FieldSize> &fields, int width, const PanelSpacing &spacing,
                    const std::set<int> &alignedColumns)
{
    PanelPlan plan;
    plan.fields.resize(fields.size());
    std::vector<bool> begins(fields.size(), false);
    for (size_t pass = 0;; ++pass) {
        flow(plan, fields, begins, width, spacing);
        for (int column : alignedColumns)
            alignColumn(plan, column);
        const auto pushedOut =
            std::find_if(plan.fields.begin(), plan.fields.end(), [&](const FieldPlace &place) {
                return place.column > 1 && place.input + place.inputWidth > width;
            });
        if (pushedOut == plan.fields.end())
            break;
        // What follows flows anew. After so many passes earlier breaks are kept, which ends it.
        const auto field = begins.begin() + (pushedOut - plan.fields.begin());
        *field = true;
        if (pass < fields.size())
            std::fill(field + 1, begins.end(), false);
    }
    for (FieldPlace &place : plan.fields)
        place.inputWidth =
            std::clamp(place.inputWidth, std::min(place.inputWidth, spacing.smallestInput),
                       std::max(width - place.input, spacing.smallestInput));
    setTops(plan, fields, spacing);
    return plan;
}
