#include "parties/creditor.h"

#include "platform/data_path.h"
#include "platform/values_file.h"

using namespace Qt::StringLiterals;

QString creditorFile(const TPathVELT &dataPath)
{
    TPathVELT desk = dataPath;
    desk.SetLevel3(u"DSK"_s);
    return desk.GetFullPath() + u"/Wierzyciel.txt"_s;
}

_Wierzyciel::_Wierzyciel()
{
    using enum ValueType;
    using namespace TextOption;
    fields.AddField(u"Naz1"_s, u"Nazwa       "_s, S, 70, 0, 52);
    fields.AddField(u"Naz2"_s, u"Nazwa skróc."_s, S, 40);
    fields.AddField(u"NIP"_s, u"NIP         "_s, NIP, 13, 0, 0, NL);
    fields.AddField(u"Reg"_s, u"Regon "_s, S, 20, 0, 0, NPT | PLD);
    fields.AddField(u"Kraj"_s, u"Kraj        "_s, S, 24, 0, 0, NPT | PLD);
    fields.AddField(u"Wojew"_s, u"Województwo "_s, S, 20);
    fields.AddField(u"Powiat"_s, u"Powiat"_s, S, 24, 0, 20);
    fields.AddField(u"Gmina"_s, u"Gmina       "_s, S, 30, 0, 26);
    fields.AddField(u"Ul"_s, u"Ulica       "_s, S, 24, 0, 0, NPT | PLD);
    fields.AddField(u"Dom"_s, u"Dom"_s, XS, 6, 0, 0, NPT | PLD);
    fields.AddField(u"Lok"_s, u"Lok."_s, XC, 4, 0, 0, WLD);
    fields.AddField(u"Mst"_s, u"Miejscowość "_s, S, 30, 0, 26, NPT | WLD);
    fields.AddField(u"KodP"_s, u"Kod poczt.  "_s, XC, 6, 0, 0, WLD | NL);
    fields.AddField(u"Poczta"_s, u"Poczta "_s, S, 30, 0, 26, NPT | WLD);
    fields.AddField(u"nab"_s, u"Nazwa banku "_s, S, 40);
    fields.AddField(u"ktob"_s, u"Rach. bank. "_s, IBAN, 38);
    fields.AddField(u"tel"_s, u"Telefon     "_s, S, 12);
    fields.AddField(u"fax"_s, u"FAX"_s, S, 12);
    fields.AddField(u"email"_s, u"EMail       "_s, S, 50);
}

FileProblem _Wierzyciel::Load(KeptFile &file)
{
    return readValuesFile(file, fields);
}

FileProblem damagedCreditor(const QString &file, const QString &command)
{
    return {FileProblem::Damaged, file, 1,
            u"Sprawdź i zapisz te dane: \"Załączniki\" -> \"TW-1\" -> \"%1\"."_s.arg(command)};
}

FileProblem _Wierzyciel::Load(const QString &file)
{
    KeptFile kept(file);
    const FileProblem problem = Load(kept);
    return problem || kept.warning.isEmpty() ? problem
                                             : damagedCreditor(file, u"Dane wierzyciela"_s);
}

FileProblem _Wierzyciel::Save(KeptFile &file) const
{
    return writeValuesFile(file, fields);
}
