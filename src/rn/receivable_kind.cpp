#include "rn/receivable_kind.h"

#include "core/money.h"
#include "rn/markers.h"

#include <algorithm>
#include <array>

using namespace Qt::StringLiterals;

namespace
{
/// Marks that say what a receivable is. The first that a description holds counts.
struct KindMark {
    QLatin1StringView text;
    int hundreds;
    int tens;
};
constexpr std::array kindMarks = {KindMark{"<OD"_L1, 600, 10}, KindMark{"<KU"_L1, 400, 20},
                                  KindMark{"<NK"_L1, 400, 30}, KindMark{"<KS"_L1, 400, 40},
                                  KindMark{"<KP"_L1, 400, 80}};

struct KindText {
    bool (*isKind)(int kind);
    QString name;
    QString symbol;
};

const KindText *textOfKind(int kind)
{
    static const std::array texts = {
        KindText{IsKindKU, u"Koszty upomnienia"_s, u"KU"_s},
        KindText{IsKindKS, u"Koszty sądowe"_s, u"KS"_s},
        KindText{IsKindKP, u"Koszty postępowania"_s, u"KP"_s},
        KindText{IsKindNK, u"Należność komornika"_s, u"NK"_s},
        KindText{IsKindNG, u"Należność główna"_s, u"NG"_s},
    };
    const auto text = std::find_if(texts.begin(), texts.end(),
                                   [kind](const KindText &t) { return t.isKind(kind); });
    return text == texts.end() ? nullptr : &*text;
}
} // namespace

int GetKindCode(QStringView description)
{
    description = description.first(qMin<qsizetype>(description.size(), 80));
    if (!description.contains(u'<'))
        return 801;
    int hundreds = 800;
    int tens = 0;
    for (const KindMark &mark : kindMarks) {
        if (!hasMarker(description, mark.text))
            continue;
        // Costs stay costs when the description speaks of interest too.
        hundreds = qMin(hundreds, mark.hundreds);
        if (tens == 0)
            tens = mark.tens;
    }
    const bool bearsInterest = tens == 0 && !hasMarker(description, "<NO"_L1);
    return hundreds + tens + bearsInterest;
}

int GetKindCode(QStringView description, bool schedule, PackedDate dueDate, PackedDate date)
{
    const int kind = GetKindCode(description);
    if (IsKindNG(kind) || dueDate == 0 || date == 0)
        return kind;
    const bool isOutside = schedule ? dueDate < date : dueDate > date;
    return isOutside ? kind + 2 : kind;
}

QString GetKindName(int kind)
{
    const KindText *text = textOfKind(kind);
    return text ? text->name : QString();
}

QString GetKindSymbol(int kind)
{
    const KindText *text = textOfKind(kind);
    return text ? text->symbol : QString();
}

QString printedDescription(const QString &description, int kind)
{
    const QString text = StripMarkers(description).trimmed();
    if (!text.isEmpty())
        return text;
    return IsKindOD(kind) ? u"Odsetki"_s : GetKindName(kind);
}

bool IsInterestWriteOff(QStringView writeOffDescription, double amount)
{
    return IsZeroAmount(amount) &&
           MarkerFlagsToTarget(GetMarkerFlags(writeOffDescription)) == PaymentTarget::Interest;
}
