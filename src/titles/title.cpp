#include "titles/title.h"

#include "core/running_text.h"
#include "core/text_tools.h"

#include <QStringBuilder>

using namespace Qt::StringLiterals;

QString titleNumberPrefix(const QString &benefit, PackedDate date)
{
    if (date == 0)
        return {};
    const QString day = DateToText(date); // "2024.05.17"
    return u'T' % benefit % QStringView(day).sliced(2, 2) % QStringView(day).sliced(5, 2) %
           u"/....";
}

_TW1::_TW1(int formVersion)
    : MainSet(titleFields(titleVersion(formVersion)))
    , version_(&titleVersion(formVersion))
{
}

void _TW1::Anonymize()
{
    const auto clear = [this](QStringView names, QStringView suffix = {}) {
        for (const QString &name : tokens(names))
            MainSet.ClearValue(MainSet.FindField(QString(name % suffix)));
    };
    constexpr QStringView person = u"Ime Naz Nazwa Kraj Woj pow gmin ul dom lok mst kodP pczt NIP "
                                   u"pesel reg dtur ImeO ImeM tel email praca";
    for (const QStringView suffix :
         {QStringView(), QStringView(u"2"), QStringView(u"B"), version().partCDSuffix})
        clear(person, suffix);
    clear(u"adnot ZOBOW");
    clear(version()[TitleField::Decision]);
    clear(version().partHFields);
    clear(version().partIFields);
    if (!value(u"NrTW").isEmpty())
        setValue(u"NrTW", u"NrTW/000000"_s);
    StatusSet.dates.Uwagi.clear();
    Partners.clear();
    DocName.clear();
    unknownValues.clear();
    unknownLines.clear();
}

void _TW1::setRunningText(TitleField first, TitleField second, const QStringList &lines)
{
    ::setRunningText(MainSet, QString(version()[first] % u' ' % version()[second]), lines);
}

bool _TW1::ShowsPartCD() const
{
    const auto isHimself = [this](QStringView field) { return value(field) == u"1"; };
    const bool isLeftOut = !version().partCDQuestion.isEmpty() && isHimself(u"ROZ") &&
                           (obligorKind() != ObligorKind::Couple || isHimself(u"ROZ2"));
    return has(TitleMark::PartCD) && !isLeftOut;
}

_TW1::Summary _TW1::CalcSummary() const
{
    return {.date = MainSet.GetDate(MainSet.FindField(u"DtTW")),
            .number = value(u"NrTW"),
            .reminder = value(TitleField::Reminder),
            .reminderCosts =
                MainSet.GetReal(MainSet.FindField(version()[TitleField::ReminderCosts])),
            .total = CalcSumNal()};
}

double _TW1::CalcSumNal() const
{
    double sum = 0;
    for (const TitlePosition &position : Positions)
        sum += position.amount;
    return sum;
}

QString _TW1::GetListLabel() const
{
    const Summary summary = CalcSummary();
    const QStringView label = version().label;
    constexpr qsizetype form = 4; // "TW-1"
    return (IsChanged() ? u"Z"_s : QString()) % label.first(form) %
           (IsFurther() ? u"D"_s : QString()) % label.sliced(form) % u" Nr " % summary.number %
           u" z dnia " % DateToTextDMY(summary.date);
}

void _TW1::mark(int marks, bool on)
{
    StatusSet.TTW = on ? StatusSet.TTW | marks : StatusSet.TTW & ~marks;
}

ObligorKind _TW1::obligorKind() const
{
    return ObligorKind(qMax(1, ObligorFormIndex(StatusSet.RFZob)));
}

void _TW1::setObligorKind(ObligorKind kind)
{
    StatusSet.RFZob = obligorKindCode(kind).toString();
}

PackedDate deliveryDate(const QString &reminder)
{
    constexpr qsizetype dateWidth = 10;
    return TextToDate(reminder.left(dateWidth));
}

// --- Positions. Their fields stand in the order of a position's values.

template <RowOf<TitlePosition> Row, typename Visitor>
static void visitValues(Row &row, Visitor field)
{
    const Field unnamed{};
    field(unnamed, row.block);
    field(unnamed, row.amount);
    field(unnamed, row.interestFrom);
    field(unnamed, row.interest);
    field(unnamed, row.enforceableUntil);
    field(unnamed, row.periodFrom);
    field(unnamed, row.periodTo);
}

void toRecord(const TitlePosition &position, _TSetP &fields)
{
    bool ok = true;
    visitValues(position, Store{fields, ok});
}

TitlePosition positionFromRecord(const _TSetP &fields)
{
    TitlePosition position;
    visitValues(position, Load{fields});
    return position;
}
