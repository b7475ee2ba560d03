#include "titles/title_form.h"

#include "core/text_tools.h"

#include <QStringBuilder>

using namespace Qt::StringLiterals;

namespace
{
constexpr int partnersRoom = 7; ///< lines of the panel that their table takes

bool isThere(const TitleSection &section, const _TW1 &title)
{
    const auto holds = [](int bits, int bit) { return bits == 0 || (bits & bit) != 0; };
    return holds(section.kinds, 1 << int(title.obligorKind())) &&
           holds(section.marks, title.StatusSet.TTW) && title.version().isOneOf(section.versions);
}

/// Gives the first of them; 0 when the version has none.
int addFields(_TSetP &fields, const TitleSection &section, const _TW1 &title)
{
    int first = 0;
    bool startsLine = false;
    for (const QString &name : tokens(section.fields)) {
        if (name == u"/") {
            startsLine = true;
            continue;
        }
        const int known = title.MainSet.FindField(
            title.version().lettered(QString(name % section.suffix), section.letter));
        if (known < 0)
            continue;
        const int n = fields.AddFieldFromDesc(title.MainSet.GetDesc(known));
        if (std::exchange(startsLine, false))
            fields.SetOptions(n, TextOption::NL);
        first = first == 0 ? n : first;
    }
    return first;
}
} // namespace

TitleForm titleForm(const _TW1 &title)
{
    const TitleVersion &version = title.version();
    TitleForm form;
    int roomBefore = 0;
    const auto add = [&](const TitleSection &section) {
        if (!isThere(section, title))
            return;
        const int first = addFields(form.fields, section, title);
        if (first == 0 && section.content == TitleSection::Fields)
            return;
        const auto text = [&](QStringView words) {
            return version.lettered(words, section.letter);
        };
        const bool isOlder = version.receivablesPart == u'E' && !section.olderHint.isEmpty();
        ShownPart part{.section = &section,
                       .label = text(section.label),
                       .hint = text(isOlder ? section.olderHint : section.hint),
                       .title = text(section.title),
                       .firstField = first == 0 ? form.fields.Count() + 1 : first,
                       .target = first};
        if (!section.target.isEmpty())
            part.target = form.fields.FindField(section.target);
        if (section.content == TitleSection::Partners) {
            form.hasPartners = true;
            roomBefore = part.firstField;
        }
        form.parts.push_back(part);
    };
    for (const TitleSection &section : titleSections())
        add(section);

    _TSetP &fields = form.fields;
    if (roomBefore > 0) {
        fields.SetSignOptions(roomBefore, SignOption::RowGap);
        fields.SetRowGap(roomBefore, partnersRoom - 1);
    }
    fields.SetCaption(fields.FindField(version[TitleField::Interest]),
                      title.IsManualNal() ? version.interest.typedCaption
                                          : version.interest.documentCaption);
    if (!version.kindCaption.isEmpty())
        fields.SetCaption(fields.FindField(version[TitleField::Kind]), version.kindCaption);
    return form;
}
