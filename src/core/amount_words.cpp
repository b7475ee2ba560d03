#include "core/amount_words.h"

#include "core/money.h"

using namespace Qt::StringLiterals;

namespace
{

using Words = const QStringView[10];

constexpr Words hundredWords = {u"",           u"sto ",        u"dwieście ", u"trzysta ",
                                u"czterysta ", u"pięćset ",    u"sześćset ", u"siedemset ",
                                u"osiemset ",  u"dziewięćset "};
constexpr Words tenWords = {u"",
                            u"dziesięć ",
                            u"dwadzieścia ",
                            u"trzydzieści ",
                            u"czterdzieści ",
                            u"pięćdziesiąt ",
                            u"sześćdziesiąt ",
                            u"siedemdziesiąt ",
                            u"osiemdziesiąt ",
                            u"dziewięćdziesiąt "};
constexpr Words teenWords = {u"dziesięć ",    u"jedenaście ",    u"dwanaście ",  u"trzynaście ",
                             u"czternaście ", u"piętnaście ",    u"szesnaście ", u"siedemnaście ",
                             u"osiemnaście ", u"dziewiętnaście "};
constexpr Words unitWords = {u"",      u"jeden ", u"dwa ",    u"trzy ",  u"cztery ",
                             u"pięć ", u"sześć ", u"siedem ", u"osiem ", u"dziewięć "};

struct Scale {
    QStringView one;
    QStringView few;
    QStringView many;
};
constexpr Scale scales[] = {{u"", u"", u""},
                            {u"tysiąc ", u"tysiące ", u"tysięcy "},
                            {u"milion ", u"miliony ", u"milionów "},
                            {u"miliard ", u"miliardy ", u"miliardów "}};

/// Three digits with the word of their place: 21 thousands are "dwadzieścia jeden tysięcy ".
QString groupWords(int group, const Scale &scale)
{
    if (group == 0)
        return {};
    const int hundreds = group / 100;
    const int tens = group / 10 % 10;
    const int units = group % 10;
    QString words = hundredWords[hundreds].toString();
    if (tens == 1)
        words += teenWords[units];
    else
        words.append(tenWords[tens]).append(unitWords[units]);
    const bool isFew = tens != 1 && units >= 2 && units <= 4;
    return words += group == 1 ? scale.one : isFew ? scale.few : scale.many;
}

} // namespace

QString AmountInWords(double amount)
{
    const double grosze = Grosze(amount);
    if (!(grosze >= 0 && grosze < 1e14))
        return {};
    const auto whole = qint64(grosze) / 100;
    const int fraction = int(qint64(grosze) % 100);

    QString words;
    qint64 rest = whole;
    for (const Scale &scale : scales) {
        words.prepend(groupWords(int(rest % 1000), scale));
        rest /= 1000;
    }
    if (words.isEmpty())
        words = u"zero "_s;
    return words + u"*%1/100"_s.arg(fraction, 2, 10, QChar(u'0'));
}
