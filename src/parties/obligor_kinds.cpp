#include "parties/obligor_kinds.h"

#include "core/dictionary.h"

using namespace Qt::StringLiterals;

void RegisterObligorKindDictionary(_TPOWl &dictionaries)
{
    _TSetP key;
    key.AddField({}, {}, ValueType::XC, 2);
    SlownikHandle *kinds = dictionaries.Register(u"RZob"_s, key.GetDesc(1));
    if (!kinds)
        return;
    kinds->title = u"Rodzaj zobowiązanego."_s;
    kinds->AddPOWlEntryRaw(key.PackRecord(), {}, {}); // may be left empty
    kinds->AddPOWlEntry(u"OF"_s, u"Osoba fizyczna"_s);
    kinds->AddPOWlEntry(u"MS"_s, u"Małżeństwo małżonków odpowiedzialnych solidarnie"_s);
    kinds->AddPOWlEntry(u"MW"_s, u"Osoba fizyczna i małżonek odpowiada majątkiem wspólnym"_s);
    kinds->AddPOWlEntry(u"SP"_s, u"Spółka nie posiadająca osobowości prawnej"_s);
    kinds->AddPOWlEntry(u"IP"_s, u"Inny podmiot"_s);
}
