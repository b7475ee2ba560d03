#include "titles/title_editor.h"

#include "core/text_tools.h"

#include <QStringBuilder>

#include <algorithm>

using namespace Qt::StringLiterals;

static constexpr QStringView wrapAfter = u" ,-.;";

TitleEditor::TitleEditor(_TW1 &title)
    : title_(title)
{
    show();
}

TitleCommands TitleEditor::commands() const
{
    TitleCommands may = titleCommands(title_.StatusSet.dates);
    may.changeNumber = may.edit && !title_.IsChanged() && !title_.IsFurther();
    may.editPositions = may.edit && title_.IsManualNal();
    may.editPeriods = may.edit && !title_.IsManualNal();
    return may;
}

void TitleEditor::show()
{
    form = titleForm(title_);
    _TSetP &fields = form.fields;
    fields.CopyByName(title_.MainSet);

    const int interest = find(TitleField::Interest);
    const QString code = fields.GetTrimText(interest);
    loadedInterest_ = code.isEmpty() ? QChar() : code.front();
    if (code.isEmpty())
        fields.SetText(interest, QString(version().interest.forDelay()));

    const bool isPerson = title_.obligorKind() <= ObligorKind::JointProperty;
    setField(u"RZ", isPerson ? u"1"_s : u"2"_s);
    setField(u"RZ2", u"1"_s);
}

void TitleEditor::take(std::vector<TitlePosition> positions, std::vector<_TSetP> partners)
{
    title_.setObligorKind(title_.obligorKind()); // one that had none is a person
    title_.MainSet.CopyByName(form.fields);
    title_.setValue(u"RTW", title_.IsChanged() ? u"2"_s : u"1"_s);
    if (form.fields.FindField(u"H101") > 0)
        wrapClause();
    title_.Positions = std::move(positions);
    if (form.hasPartners)
        title_.Partners = std::move(partners);
}

/// The form has four short lines for what is typed in two long ones.
void TitleEditor::wrapClause()
{
    QString text = QString(title_.value(u"H101") % u' ' % title_.value(u"H102")).trimmed();
    for (const QStringView line : {u"H0101", u"H0102", u"H0103", u"H0104"})
        title_.setValue(line, TakeWrapLine(text, 50, wrapAfter));
}

QString TitleEditor::valueFor(const _TSetP &fields, int n)
{
    if (fields.HasText(n))
        return {};
    if (fields.IsFieldName(u"Kraj", n))
        return u"Polska"_s;
    if (fields.IsFieldName(u"mst", n))
        return fields.GetTrimText(fields.FindField(u"gmin"));
    if (fields.IsFieldName(u"pczt", n))
        return fields.GetTrimText(fields.FindField(u"mst"));
    return {};
}

std::vector<MissingValue> TitleEditor::missing() const
{
    std::vector<MissingValue> missing;
    auto part = form.parts.begin();
    for (int n = 1; n <= form.fields.Count(); ++n) {
        while (std::next(part) != form.parts.end() && std::next(part)->firstField <= n)
            ++part;
        const bool isRequired =
            form.fields.GetDesc(n).Options & TextOption::NPT || n == find(TitleField::Reminder);
        const bool isExpected = n == find(TitleField::Act) || n == find(TitleField::Kind) ||
                                form.fields.IsFieldName(u"ROZ", n) ||
                                form.fields.IsFieldName(u"Ime", n) ||
                                form.fields.IsFieldName(u"Ime2", n);
        if ((isRequired || isExpected) && form.fields.IsEmptyOrZero(n))
            missing.push_back({(part->label.isEmpty() ? QString() : part->label + u": "_s) +
                                   form.fields.GetCaption(n).trimmed(),
                               isRequired});
    }
    const bool bearsInterest = std::ranges::any_of(
        title_.Positions, [](const TitlePosition &position) { return position.interestFrom != 0; });
    if (bearsInterest && !title_.has(TitleMark::OrganInterest))
        missing.push_back(
            {version().lettered(u"#: 1. Dalsze odsetki (menu \"Opcje\")", u'E'), false});
    return missing;
}

QString TitleEditor::applyTaxOffice(const TaxOffice &office)
{
    QString name = office.name.trimmed();
    const bool hasCode = form.fields.FindField(u"Kod_OE") > 0;
    if (!hasCode)
        name.truncate(40);
    if (const qsizetype found = name.indexOf("URZAD"_L1); found >= 0)
        name[found + 3] = u'Ą';

    const int width = form.fields.GetDesc(form.fields.FindField(u"OE1")).Width;
    const QString title =
        hasCode ? name : (u"Naczelnik Urzędu Skarbowego, "_s + name).left(width - 2);
    setField(u"OE1", title + u", "_s);
    setField(u"OE2", u"ul."_s + office.street.trimmed() + u", "_s + office.postcode.trimmed() +
                         u' ' + office.town.trimmed());
    setField(u"Kod_OE", office.code.trimmed());
    return u"  Pobrano dane organu egzekucyjnego: "_s + name + u"  "_s + office.town.trimmed();
}

bool TitleEditor::hasLegalBasis() const
{
    for (const TitleField field : {TitleField::Act, TitleField::Act2, TitleField::Kind})
        if (form.fields.HasText(find(field)))
            return true;
    return false;
}

void TitleEditor::applyLegalBasis(const QString &code, QString provision, const QString &kind)
{
    provision = provision.trimmed();
    const int act = find(TitleField::Act);
    form.fields.SetText(act, TakeWrapLine(provision, form.fields.GetDesc(act).Width, wrapAfter));
    form.fields.SetText(find(TitleField::Act2), provision);
    form.fields.SetText(find(TitleField::Kind), kind.trimmed());
    setField(u"eTW_KPP", code);
}

bool TitleEditor::isOn(const PartOption &option) const
{
    return (title_.StatusSet.TTW & (option.marks | option.unset)) == option.marks;
}

void TitleEditor::setOption(const PartOption &option, bool on)
{
    title_.mark(option.marks, on);
    if (on)
        title_.mark(option.unset, false);
}
