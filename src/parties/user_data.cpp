#include "parties/user_data.h"

#include "parties/street.h"
#include "platform/values_file.h"

using namespace Qt::StringLiterals;

namespace
{

QString value(const _TSetP &fields, QStringView name)
{
    return fields.GetTrimText(fields.FindField(name));
}

QString orUnknown(const QString &text)
{
    return text.isEmpty() ? u"? ? ?"_s : text;
}

QString blanksToCentre(const QString &text, qsizetype width)
{
    return QString(qMax<qsizetype>(0, width - text.size()) / 2, u' ');
}

} // namespace

_UserData::_UserData()
{
    using enum ValueType;
    using namespace TextOption;
    fields.AddField(u"Naz1"_s, u"Nazwa 1     "_s, S, 52);
    fields.AddField(u"Naz2"_s, u"Nazwa 2     "_s, S, 52);
    fields.AddField(u"KodP"_s, u"Kod poczt.  "_s, XC, 6, 0, 0, WLD);
    fields.AddField(u"Mst"_s, u"Miejscowość "_s, S, 30, 0, 26, WLD);
    fields.AddField(u"Ul"_s, u"Ulica       "_s, S, 40, 0, 30, PLD);
    fields.AddField(u"Dom"_s, u"Dom"_s, XS, 6, 0, 0, WLD);
    fields.AddField(u"Lok"_s, u"Lok"_s, XC, 4, 0, 0, WLD);
    fields.AddField(u"Gmina"_s, u"Gmina       "_s, S, 24, 0, 20);
    fields.AddField(u"Powiat"_s, u"Powiat      "_s, S, 24, 0, 20);
    fields.AddField(u"Wojew"_s, u"Województwo "_s, S, 24);
    fields.AddField(u"nab"_s, u"Nazwa banku "_s, S, 40);
    fields.AddField(u"ktob"_s, u"Rach. bank. "_s, IBAN, 38);
    fields.AddField(u"Kasa"_s, u"Kasa jedn.  "_s, S, 80, 0, 40);
    fields.AddField(u"kontakt"_s, u"Kontakt     "_s, S, 40);
}

FileProblem _UserData::Load(KeptFile &file)
{
    return readValuesFile(file, fields);
}

FileProblem _UserData::Save(KeptFile &file) const
{
    return writeValuesFile(file, fields);
}

QStringList _UserData::headerLines() const
{
    QString name1 = value(fields, u"Naz1");
    QString name2 = value(fields, u"Naz2");
    const qsizetype width = qMax(name1.size(), name2.size());
    name1.prepend(blanksToCentre(name1, width));
    name2.prepend(blanksToCentre(name2, width));

    constexpr int length = 80;
    const QString street = streetLine(
        {value(fields, u"Ul"), value(fields, u"Dom"), value(fields, u"Lok"), value(fields, u"Mst")},
        length);
    const QString town =
        orUnknown(value(fields, u"KodP")) + u' ' + orUnknown(value(fields, u"Mst"));
    const QString indent = blanksToCentre(town, width);
    return {name1, name2, indent + town, indent + street};
}

QStringList _UserData::stampLines() const
{
    QStringList lines = headerLines();
    lines.swapItemsAt(2, 3);
    lines.removeIf([](const QString &line) { return line.trimmed().isEmpty(); });
    return lines;
}

QString _UserData::cashDesk() const
{
    return value(fields, u"Kasa");
}

void _UserData::BuildStampLines(TParametryAP &printouts) const
{
    printouts.UserStampLines = headerLines();
    printouts.ReminderStampLines = stampLines();
    printouts.CashDesk = cashDesk();
    printouts.UserAccount.SetAccount(value(fields, u"nab"), {}, {}, value(fields, u"ktob"));
}
