#include "print/cell_marks.h"

#include "core/caption_marks.h"

namespace
{

struct RuleMark {
    QStringView mark;
    RuleKind kind;
};
// In the order in which they are looked for.
constexpr RuleMark leftMarks[] = {
    {u":", RuleKind::Dotted},
    {u"!", RuleKind::Heavy},
    {u"||", RuleKind::Double},
    {u"|", RuleKind::Solid},
};
constexpr RuleMark rightMarks[] = {
    {u":", RuleKind::Dotted},
    {u"||", RuleKind::Double},
    {u"|", RuleKind::Solid},
    {u"!", RuleKind::Heavy},
};

RuleKind takeLeftRule(QString &text)
{
    for (const RuleMark &rule : leftMarks) {
        if (takeMarkNearStart(text, rule.mark, 1))
            return rule.kind;
    }
    return RuleKind::None;
}

RuleKind takeRightRule(QString &text)
{
    for (const RuleMark &rule : rightMarks) {
        if (takeMarkFromEnd(text, rule.mark))
            return rule.kind;
    }
    return RuleKind::None;
}

} // namespace

CellMarks ParseCellMarkup(QStringView caption)
{
    CellMarks marks;
    QString text = caption.toString();
    marks.leftRule = takeLeftRule(text);
    marks.rightRule = takeRightRule(text);
    marks.vCentre = takeMarkNearStart(text, u"^^", 3);
    marks.vSpread = !marks.vCentre && takeMarkNearStart(text, u"^", 3);
    marks.fullJustify = takeMarkNearStart(text, u"~~", 3);
    marks.justify = marks.fullJustify || takeMarkNearStart(text, u"~", 2);
    const bool isClosed = !text.isEmpty() && text.indexOf(u'<') == text.size() - 1;
    marks.centre = isClosed && text.size() > 1 && text.startsWith(u'>');
    marks.right = isClosed && !marks.centre;
    return marks;
}
