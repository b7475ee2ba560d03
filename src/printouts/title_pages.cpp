#include "printouts/title_pages.h"

#include "parties/title_creditor.h"
#include "titles/title.h"

#include <QFile>

using namespace Qt::StringLiterals;

// Resources of a library are registered by hand, outside of any namespace.
static void registerForm()
{
    Q_INIT_RESOURCE(title_form);
}

namespace
{
const FormLayout &titleLayout()
{
    static const FormLayout layout = [] {
        registerForm();
        QFile file(u":/printouts/title_form.txt"_s);
        return file.open(QIODevice::ReadOnly) ? readFormLayout(QString::fromUtf8(file.readAll()))
                                              : FormLayout();
    }();
    return layout;
}

void addMark(FormData &data, const QString &mark, bool isThere = true)
{
    if (isThere)
        data.marks += mark;
}

/// What all titles of a version have in common.
FormData formOf(const TitleVersion &version)
{
    FormData data{.symbol = version.label.toString()};
    addMark(data, version.receivablesPart);
    addMark(data, u'v' + QString::number(version.number));
    return data;
}

void addFields(_TSetP &values, const _TSetP &more)
{
    for (int n = 1; n <= more.Count(); ++n)
        values.copyValue(values.AddFieldFromDesc(more.GetDesc(n)), more, n);
}

/// Ticks the box of further interest.
constexpr QStringView furtherInterest = u"dalszeOds";
} // namespace

_TSetP titleCreditorFields(const _WierzycielTW &creditor)
{
    _TSetP fields = creditor.fields.MakeSubSet(u"NazW1 NazW2 AdrW1 AdrW2 AdrW3 WNIP WReg WKonto");
    fields.CopyByName(creditor.fields);
    return fields;
}

DrawnPages titlePages(const _TW1 &title, const _TSetP &creditor)
{
    using enum ObligorKind;
    FormData data = formOf(title.version());
    const ObligorKind kind = title.obligorKind();
    const bool isFirm = kind == Partnership || kind == Other;
    addMark(data, u"person"_s, !isFirm);
    addMark(data, u"name"_s, isFirm);
    addMark(data, u"firm"_s, isFirm);
    addMark(data, u"couple"_s, kind == Couple);
    addMark(data, u"joint"_s, kind == JointProperty);
    addMark(data, u"C"_s, title.ShowsPartCD());
    addMark(data, u"F1"_s, title.has(TitleMark::PartG1 | TitleMark::PartG2));
    addMark(data, u"F2"_s, title.has(TitleMark::PartG2));
    addMark(data, u"further"_s, title.IsFurther());
    addMark(data, u"H"_s, title.has(TitleMark::PartH));
    addMark(data, u"I"_s, title.has(TitleMark::PartI));

    data.values = title.MainSet;
    addFields(data.values, creditor);
    data.values.SetText(data.values.AddField(furtherInterest.toString(), {}, ValueType::S, 1),
                        title.has(TitleMark::OrganInterest) ? u"1"_s : QString());
    if (kind == Partnership)
        data.lists[u"partners"_s] = title.Partners;
    _TSetP position = positionFields(title.version());
    for (const TitlePosition &typed : title.Positions) {
        toRecord(typed, position);
        data.lists[u"positions"_s].push_back(position);
    }
    if (title.Positions.empty())
        data.lists[u"positions"_s] = {position}; // there is always a first one
    return formPages(titleLayout(), data);
}

DrawnPages blankTitlePages(int version, const BlankTitle &blank)
{
    const TitleVersion &wanted = titleVersion(version);
    FormData data = formOf(wanted);
    data.isBlank = true;
    for (const QString &mark : {u"person"_s, u"name"_s})
        addMark(data, mark);
    addMark(data, u"couple"_s, blank.secondObligor);
    addMark(data, u"C"_s, blank.partCD);
    addMark(data, u"F1"_s, blank.authority || blank.secondAuthority);
    addMark(data, u"F2"_s, blank.secondAuthority);
    addMark(data, u"further"_s, blank.costs);
    data.values = titleFields(wanted);
    addFields(data.values, titleCreditorFields({}));
    data.values.AddField(furtherInterest.toString(), {}, ValueType::S, 1);
    data.lists[u"partners"_s].assign(size_t(blank.partners), partnerFields(wanted));
    data.lists[u"positions"_s].assign(size_t(blank.positions), positionFields(wanted));
    return formPages(titleLayout(), data);
}
