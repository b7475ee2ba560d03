#include "parties/title_creditor.h"

#include "core/line_reader.h"
#include "core/named_values.h"
#include "core/running_text.h"
#include "core/windows1250.h"
#include "parties/creditor.h"
#include "parties/street.h"
#include "platform/data_path.h"
#include "platform/values_file.h"

using namespace Qt::StringLiterals;

const QString _WierzycielTW::designation = u"NazW1 NazW2 AdrW1 AdrW2 AdrW3 kasa infupo1 infupo2"_s;
const QString _WierzycielTW::electronicTitle =
    u"WKod WNaz WNIP WReg WUl WDom WLok WMst WKodP WKonto "
    "BKod BNaz BNIP BReg BUl BDom BLok BMst BKodP BKonto"_s;

QString titleCreditorFile(const TPathVELT &dataPath)
{
    TPathVELT desk = dataPath;
    desk.SetLevel3(u"DSK"_s);
    return desk.GetFullPath() + u"/WierzycielTW.txt"_s;
}

_WierzycielTW::_WierzycielTW()
{
    using enum ValueType;
    using namespace TextOption;
    constexpr int nameLine = 60;
    fields.AddField(u"NazW1"_s, u"Nazwa       "_s, S, nameLine);
    fields.AddField(u"NazW2"_s, u"Nazwa c.d.  "_s, S, nameLine);
    fields.AddField(u"AdrW1"_s, u"Adres       "_s, S, 60);
    fields.AddField(u"AdrW2"_s, u"Adres c.d.  "_s, S, 60);
    fields.AddField(u"AdrW3"_s, u"Adres c.d.  "_s, S, 60);
    fields.AddField(u"kasa"_s, u"Kasa        "_s, S, 255, 0, 60);
    fields.AddField(u"infupo1"_s, u"Informacja 1"_s, S, 255, 0, 60);
    fields.AddField(u"infupo2"_s, u"Informacja 2"_s, S, 255, 0, 60);
    for (const QChar party : {u'W', u'B'}) {
        fields.AddField(party + u"Kod"_s, u"Kod         "_s, S, 20);
        fields.AddField(party + u"Naz"_s, u"Nazwa       "_s, S, 2 * nameLine + 1, 0, 60, NL);
        fields.AddField(party + u"NIP"_s, u"NIP         "_s, NIP, 13, 0, 0, NL);
        fields.AddField(party + u"Reg"_s, u"Regon "_s, S, 20);
        fields.AddField(party + u"Ul"_s, u"Ulica       "_s, S, 24, 0, 0, PLD | NL);
        fields.AddField(party + u"Dom"_s, u"Dom"_s, XS, 6);
        fields.AddField(party + u"Lok"_s, u"Lok."_s, XC, 4, 0, 0, WLD);
        fields.AddField(party + u"Mst"_s, u"Miejscowość "_s, S, 30, 0, 26, WLD | NL);
        fields.AddField(party + u"KodP"_s, u"Kod poczt."_s, XC, 6, 0, 0, WLD);
        fields.AddField(party + u"Konto"_s, u"Rach. bank. "_s, IBAN, 38, 0, 0, NL);
    }
}

void _WierzycielTW::completeFrom(const _Wierzyciel &creditor)
{
    const auto known = [&](QStringView name) {
        return creditor.fields.GetTrimText(creditor.fields.FindField(name));
    };
    const auto complete = [this](QStringView name, const QString &text) {
        if (value(name).isEmpty())
            fields.SetTextByName(name, text);
    };
    if (value(u"AdrW1").isEmpty()) {
        const QString flat = known(u"Lok");
        const QString street = streetOrPlace({known(u"Ul"), known(u"Dom"), flat, known(u"Mst")});
        complete(u"AdrW1",
                 (street + u' ' + known(u"Dom") + (flat.isEmpty() ? QString() : u" lok. "_s + flat))
                     .trimmed());
        complete(u"AdrW2", (known(u"KodP") + u' ' + known(u"Mst")).trimmed());
    }
    if (value(u"NazW1").isEmpty())
        setRunningText(fields, u"NazW1 NazW2", {known(u"Naz1"), value(u"NazW2")});
    complete(u"WNaz", (value(u"NazW1") + u' ' + value(u"NazW2")).trimmed());
    // An address is taken as a whole.
    if (value(u"WUl").isEmpty() && value(u"WMst").isEmpty())
        for (const QStringView part : {u"Ul", u"Dom", u"Lok", u"Mst", u"KodP"})
            fields.SetTextByName(u'W' + part.toString(), known(part));
    complete(u"WNIP", known(u"NIP"));
    complete(u"WReg", known(u"Reg"));
    if (const QString account = known(u"ktob"); !account.isEmpty())
        fields.SetTextByName(u"WKonto", account);
}

FileProblem _WierzycielTW::Load(KeptFile &file)
{
    *this = {};
    const FileProblem problem = readValuesFile(file, fields);
    const QByteArray text = KeptFile(file.name()).read().bytes;
    unknownValues_ = unknownValues(Windows1250::toText(LineReader(text).next()), fields);
    return problem;
}

FileProblem _WierzycielTW::Load(const QString &file)
{
    KeptFile kept(file);
    const FileProblem problem = Load(kept);
    return problem || kept.warning.isEmpty() ? problem
                                             : damagedCreditor(file, u"Oznaczenie wierzyciela"_s);
}

FileProblem _WierzycielTW::Save(KeptFile &file) const
{
    const auto line = Windows1250::fromText(fields.WriteValuesLine() + unknownValues_);
    return line ? file.write(*line + "\r\n") : FileProblem{19, file.name()};
}

TitleCreditor titleCreditor(const TPathVELT &dataPath)
{
    _WierzycielTW titleCreditor;
    _Wierzyciel creditor;
    for (const FileProblem &problem :
         {titleCreditor.Load(titleCreditorFile(dataPath)), creditor.Load(creditorFile(dataPath))})
        if (problem)
            return {.problem = problem};
    titleCreditor.completeFrom(creditor);
    return {.data = std::move(titleCreditor)};
}
