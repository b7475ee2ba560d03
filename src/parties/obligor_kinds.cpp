#include "parties/obligor_kinds.h"

#include "core/dictionary.h"

using namespace Qt::StringLiterals;

namespace
{
struct KindTexts {
    QStringView code;
    QStringView name;
};
/// In the order of the kinds.
constexpr KindTexts kinds[] = {
    {u"OF", u"Osoba fizyczna"},
    {u"MS", u"Małżeństwo małżonków odpowiedzialnych solidarnie"},
    {u"MW", u"Osoba fizyczna i małżonek odpowiada majątkiem wspólnym"},
    {u"SP", u"Spółka nie posiadająca osobowości prawnej"},
    {u"IP", u"Inny podmiot"},
};
static_assert(std::size(kinds) == obligorKindCount);
} // namespace

QStringView obligorKindCode(ObligorKind kind)
{
    return kinds[int(kind) - 1].code;
}

QStringView obligorKindName(ObligorKind kind)
{
    return kinds[int(kind) - 1].name;
}

void RegisterObligorKindDictionary(_TPOWl &dictionaries)
{
    _TSetP key;
    key.AddField({}, {}, ValueType::XC, 2);
    SlownikHandle *dictionary = dictionaries.Register(u"RZob"_s, key.GetDesc(1));
    if (!dictionary)
        return;
    dictionary->title = u"Rodzaj zobowiązanego."_s;
    dictionary->AddPOWlEntryRaw(key.PackRecord(), {}, {}); // may be left empty
    for (const KindTexts &kind : kinds)
        dictionary->AddPOWlEntry(kind.code.toString(), kind.name.toString());
}
