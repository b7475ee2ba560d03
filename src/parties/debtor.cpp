#include "parties/debtor.h"

#include "core/polish_letters.h"
#include "core/row_fields.h"
#include "core/text_tools.h"
#include "parties/obligor_kinds.h"
#include "parties/street.h"

using namespace Qt::StringLiterals;

namespace
{
using enum ValueType;
using namespace TextOption;

constexpr Field commonFields[] = {
    {u"RZob", u"Rodzaj zobowiązanego", XC, 2, 0, 0, WLD | NPT},
    {u"Imie", u"Imię/Nazwa    ", S, 46, 0, 0, PLD},
    {u"Naz", u"Nazwisko/Nazwa", S, 46, 0, 0, PLD},
    {u"Ul", u"Ulica         ", S, 36, 0, 0, PLD | NPT},
    {u"Dom", u"Dom", XS, 6, 0, 0, PLD | NPT},
    {u"Lok", u"Lok.", XC, 4, 0, 0, WLD},
    {u"Mst", u"Miejscowość   ", S, 36, 0, 20, PLD | NPT},
    {u"KodP", u"Kod pocztowy  ", XC, 6, 0, 0, WLD},
    {u"Pesel", u"PESEL  ", S, 20},
    {u"Pczt", u"Poczta", S, 24, 0, 20, PLD | NPT},
};
constexpr Field municipality = {u"Gmina", u"Gmina         ", S, 36, 0, 20};
constexpr Field contact = {u"Kontkt", u"Kontakt       ", S, 46};
constexpr Field remarks = {u"Uwg", u"Uwagi         ", S, 46};

_TSetP layout(std::initializer_list<Field> moreFields)
{
    _TSetP fields;
    for (const Field &field : commonFields)
        addField(fields, field);
    for (const Field &field : moreFields)
        addField(fields, field);
    return fields;
}
} // namespace

_Plt::_Plt()
{
    static const _TSetP ordinary = layout({municipality});
    fields = ordinary;
}

_Plt _Plt::CreateWithContact()
{
    _Plt debtor;
    debtor.fields = layout({contact, remarks});
    return debtor;
}

bool _Plt::HasData() const
{
    return !text(u"Naz").isEmpty();
}

void _Plt::Anonymize()
{
    for (int n = 2; n <= fields.Count(); ++n)
        fields.ClearValue(n);
}

QString _Plt::GetName() const
{
    return (text(u"Imie") + u' ' + text(u"Naz")).trimmed();
}

QString _Plt::GetSurnameFirst() const
{
    const bool isFirm = ObligorFormIndex(text(u"RZob")) >= int(ObligorKind::Partnership);
    return isFirm ? GetName() : (text(u"Naz") + u' ' + text(u"Imie")).trimmed();
}

QString _Plt::GetStreetLine() const
{
    constexpr int length = 60; // more than all its parts have
    return streetLine({text(u"Ul"), text(u"Dom"), text(u"Lok"), text(u"Mst")}, length);
}

QString _Plt::GetCityLine() const
{
    return (text(u"KodP") + u' ' + text(u"Mst")).trimmed();
}

QString _Plt::GetNameAddressLine() const
{
    if (!HasData())
        return {};
    QStringList parts = {GetName(), GetCityLine(), GetStreetLine()};
    parts.removeAll(QString());
    return parts.join(u' ');
}

bool _Plt::isAddressedAs(QString line) const
{
    return EqualNoCase(GetNameAddressLine().remove(u' '), line.remove(u' '));
}

QString _Plt::peselDigits() const
{
    constexpr int length = 11;
    const QString digits = DigitsOnly(GetPesel());
    return digits.size() == length ? digits : QString();
}
