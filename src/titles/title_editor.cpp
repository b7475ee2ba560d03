#include "titles/title_editor.h"

#include "core/identification_numbers.h"
#include "core/running_text.h"
#include "titles/tax_office.h"

#include <QStringBuilder>

#include <algorithm>

using namespace Qt::StringLiterals;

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
    if (form.fields.FindField(u"H101") > 0) // the form has four short lines for two long ones
        setRunningText(title_.MainSet, u"H0101 H0102 H0103 H0104",
                       {title_.value(u"H101"), title_.value(u"H102")});
    title_.Positions = std::move(positions);
    if (form.hasPartners)
        title_.Partners = std::move(partners);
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

bool TitleEditor::isExpected(int n) const
{
    using enum TitleField;
    const auto isOneOf = [&](std::initializer_list<TitleField> fields) {
        return std::ranges::any_of(fields, [&](TitleField field) { return n == find(field); });
    };
    const bool isRuled = form.fields.GetTrimText(find(Basis)) == u"3"; // by an authority
    constexpr QStringView others[] = {u"ROZ", u"Ime", u"Ime2", u"celdtw"};
    return isOneOf({Act, Kind, Basis}) || (isRuled && isOneOf({Decision, DecisionDate})) ||
           std::ranges::any_of(others,
                               [&](QStringView name) { return form.fields.IsFieldName(name, n); });
}

QStringList TitleEditor::missing() const
{
    QStringList missing;
    auto part = form.parts.begin();
    for (int n = 1; n <= form.fields.Count(); ++n) {
        while (std::next(part) != form.parts.end() && std::next(part)->firstField <= n)
            ++part;
        if (isExpected(n) && form.fields.IsEmptyOrZero(n))
            missing += (part->label.isEmpty() ? QString() : part->label + u": "_s) +
                       form.fields.GetCaption(n).trimmed();
    }
    if (title_.Positions.empty())
        missing += version().lettered(u"#: Należności (tabela bloków)", u'D');
    const bool bearsInterest = std::ranges::any_of(
        title_.Positions, [](const TitlePosition &position) { return position.interestFrom != 0; });
    if (bearsInterest && !title_.has(TitleMark::OrganInterest))
        missing += version().lettered(u"#: 1. Dalsze odsetki (menu \"Opcje\")", u'E');
    return missing;
}

QString TitleEditor::applyTaxOffice(const TaxOffice &office)
{
    const bool hasCode = form.fields.FindField(u"Kod_OE") > 0;
    setRunningText(form.fields, u"OE1 OE2",
                   hasCode ? QStringList{office.properName() + u',', office.address()}
                           : office.authority());
    setField(u"Kod_OE", office.code.trimmed());
    return office.told();
}

bool TitleEditor::hasLegalBasis() const
{
    for (const TitleField field : {TitleField::Act, TitleField::Act2, TitleField::Kind})
        if (form.fields.HasText(find(field)))
            return true;
    return false;
}

void TitleEditor::applyLegalBasis(const QString &code, const QString &provision,
                                  const QString &kind)
{
    setRunningText(form.fields,
                   QString(version()[TitleField::Act] % u' ' % version()[TitleField::Act2]),
                   {provision});
    form.fields.SetText(find(TitleField::Kind), kind.trimmed());
    setField(u"eTW_KPP", code);
}

QString TitleEditor::applyPesel(int n, const QString &pesel)
{
    const QString name = u"dtur"_s + form.fields.GetName(n).sliced(5); // "pesel2" is the spouse's
    const int date = form.fields.FindField(name);
    const DateRec born = BirthDateOfPesel(pesel.trimmed());
    if (date < 1 || born == 0)
        return {};
    form.fields.SetDateRec(date, born);
    return name;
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
