#include "attachments/title_issue.h"

#include "attachments/reminder_costs.h"
#include "attachments/title_claims.h"
#include "core/document_formats.h"
#include "core/identification_numbers.h"
#include "core/money.h"
#include "core/text_tools.h"
#include "rn/benefit_period.h"
#include "rn/calc_code.h"
#include "rn/settlement.h"

#include <QStringBuilder>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{
const QString noDate = u"Nie została podana data \"Rozliczenie na\" - która będzie datą "
                       "wystawienia TW"_s;
const QString nothingToEnforce =
    u"Brak nierozliczonych pozycji po terminie zapłaty w \"Tabeli należności\" - nie można "
    "wystawić TW !"_s;

void setDate(_TW1 &title, QStringView field, PackedDate date)
{
    title.MainSet.SetDate(title.MainSet.FindField(field), date);
}

BenefitKind benefitOf(const TitleBasis &basis)
{
    return CalcCode::of(basis.settled().header.KWF).benefitKind;
}

/// The document's, where the form has a code for it. Elsewhere that of taxes stays: it is the one
/// that can be typed instead.
void takeInterest(_TW1 &title, const TitleBasis &basis)
{
    const InterestKind kind = claimedInterest(basis.settled());
    const InterestCodes &codes = title.version().interest;
    const QChar code = codes.of(describe(kind).onTitles);
    const bool hasCode = kind == InterestKind::NO || code != codes.none();
    if (hasCode || title.value(TitleField::Interest) != codes.of(u't'))
        title.setValue(TitleField::Interest, code);
}

// --- The obligor

void takeDebtor(_TW1 &title, const _Plt &debtor)
{
    const auto text = [&](QStringView name) {
        return debtor.fields.GetTrimText(debtor.fields.FindField(name));
    };
    struct {
        QStringView title, debtor;
    } constexpr fields[] = {{u"Ime", u"Imie"}, {u"Naz", u"Naz"},   {u"gmin", u"Gmina"},
                            {u"ul", u"Ul"},    {u"dom", u"Dom"},   {u"lok", u"Lok"},
                            {u"mst", u"Mst"},  {u"kodP", u"KodP"}, {u"pczt", u"Pczt"}};
    for (const auto &field : fields)
        title.setValue(field.title, text(field.debtor));
    if (title.obligorKind() >= ObligorKind::Partnership) {
        title.setValue(u"Nazwa", debtor.GetName()); // firms have their name in one field
        return;
    }
    title.setValue(u"pesel", debtor.peselDigits());
    title.MainSet.SetDateRec(title.MainSet.FindField(u"dtur"),
                             BirthDateOfPesel(debtor.peselDigits()));
}

/// Forms without a part for the spouse who answers with joint property tell of it here.
void tellJointProperty(_TW1 &title)
{
    if (title.obligorKind() == ObligorKind::JointProperty &&
        title.value(TitleField::Concern).isEmpty())
        title.setValue(TitleField::Concern, u"1"_s);
}

/// Benefits are owed by natural persons who received them.
void takeKind(_TW1 &title, const TitleBasis &basis, ObligorKind kind)
{
    const KindOfBenefit &benefit = describe(benefitOf(basis));
    if (benefit.hasPersonOnTitles)
        kind = ObligorKind::Person;
    title.setObligorKind(kind);
    title.StatusSet.SRN = benefit.code.toString();
    title.StatusSet.idTW = MakeIdTW(1, 0);
    tellJointProperty(title);
    if (benefit.legalBases == 0)
        return;
    for (const QStringView field : {u"RZ", u"ROZ", u"ROZ2"})
        title.setValue(field, u"1"_s);
    title.setValue(TitleField::Basis, u"3"_s);
}

// --- The law

void takeTexts(_TW1 &title, const TitleBasis &basis)
{
    using enum TitleField;
    const LegalTexts &texts = basis.legalTexts;
    title.setValue(Kind, texts.kind);
    title.setRunningText(Act, Act2, texts.act);
    title.setRunningText(OtherBasis, OtherBasis2, texts.otherBasis);
    title.setRunningText(Priority, Priority2, texts.priority);
    const _DecUZ &decision = basis.document.decision;
    if (!decision.HasDecision())
        return;
    setDate(title, title.version()[DecisionDate], decision.DtDecUZ);
    title.setValue(Decision, u"Decyzja: "_s + decision.NrDecUZ);
}

// --- What is due

/// The day on which the reminder came; without one, those on which the costs fell due.
QString daysOfCosts(const _UPO &reminder, const CostsDue &costs)
{
    if (reminder.IsDelivered())
        return DateToTextDMY(reminder.CalcSummary().deliveryDate);
    constexpr qsizetype room = 80;
    QString days;
    for (const PackedDate date : costs.dates) {
        const QString day = (days.isEmpty() ? u""_s : u" "_s) + DateToTextDMY(date);
        if (days.size() + day.size() <= room)
            days += day;
    }
    return days;
}

/// Costs are no positions: they stand beside them. What was typed stays when the document says
/// nothing of it.
void takeReminderCosts(_TW1 &title, const TitleBasis &basis)
{
    const _UPO &reminder = basis.document.reminder;
    const CostsDue costs = costsDueOf(basis.settled(), reminder);
    if (costs.areKnown)
        title.MainSet.SetReal(title.MainSet.FindField(title.version()[TitleField::ReminderCosts]),
                              costs.amount);
    const QString days = daysOfCosts(reminder, costs);
    const QString before = title.value(TitleField::Reminder);
    if (days.isEmpty() || days == before)
        return;
    title.setValue(TitleField::Reminder, days);
    if (before != DateToText(deliveryDate(days)))  // older titles have the year first
        title.setValue(TitleField::Reminder2, {}); // it went on there
}

void takePositions(_TW1 &title, const TitleBasis &basis)
{
    const TitleVersion &version = title.version();
    title.Positions.clear();
    for (const TitleClaim &claim : claimsOf(basis.settled(), namesInterest(title))) {
        const BenefitPeriod period = GetBenefitPeriod(claim.receivable.TerZ, benefitOf(basis));
        title.Positions.push_back(
            {.amount = version.rounded(claim.receivable.result.principalDue),
             .interestFrom = interestStartOf(claim, basis.settled(), basis.terms).day,
             .interest = version.rounded(claim.interest),
             .periodFrom = period.from,
             .periodTo = period.to});
    }
}

// --- From one title to the next

QString periodText(const TitlePosition &position)
{
    const QString from = DateToText(position.periodFrom);
    return position.periodTo == 0 ? from : from + u" - "_s + DateToText(position.periodTo);
}

/// Periods can be typed on a title. The one that takes its place has them with their receivables;
/// gives the names of those whose receivable it doesn't claim.
QString keepPeriods(_TW1 &title, const _TW1 &before, const TitleBasis &basis)
{
    const RnDocument &settled = basis.settled();
    const auto isOf = [&](const Receivable &row, const TitlePosition &position) {
        const BenefitPeriod period = GetBenefitPeriod(row.TerZ, benefitOf(basis));
        return position.periodFrom == period.from && position.periodTo == period.to;
    };
    const auto source = sourceOf(before, basis.document.sources);
    const auto rowsBefore = source ? claimedRowsOf(*source, settled) : std::vector<ClaimedRow>();
    const RnDocument now = sourceFrom(settled);
    const std::vector<ClaimedRow> rows = claimedRowsOf(now, settled);
    QStringList lost;
    for (size_t i = 0; i < before.Positions.size(); ++i) {
        const TitlePosition &old = before.Positions[i];
        const bool isTyped =
            source ? !isOf(rowsBefore[i].then, old)
                   : std::ranges::none_of(settled.receivables,
                                          [&](const Receivable &row) { return isOf(row, old); });
        if (!isTyped)
            continue;
        const auto row =
            std::ranges::find(rows, source ? rowsBefore[i].number : 0, &ClaimedRow::number);
        if (row == rows.end()) {
            lost += u"\n- %1 zł: %2"_s.arg(amountInText(old.amount), periodText(old));
            continue;
        }
        TitlePosition &position = title.Positions[size_t(row - rows.begin())];
        position.periodFrom = old.periodFrom;
        position.periodTo = old.periodTo;
    }
    return lost.isEmpty() ? QString()
                          : u"Nie zostały zachowane okresy należności, wpisane na tytule:"_s +
                                lost.join(QString());
}

/// Gives a title that takes the place of another the day of the document, and what is due then.
IssuedTitle renewed(_TW1 title, const _TW1 &before, const TitleBasis &basis)
{
    setDate(title, u"DtTW", basis.date());
    takeInterest(title, basis);
    takeReminderCosts(title, basis);
    takePositions(title, basis);
    if (title.Positions.empty())
        return {.problem = nothingToEnforce};
    const QString lostPeriods = keepPeriods(title, before, basis);
    return {.title = std::move(title), .lostPeriods = lostPeriods};
}

/// The same meaning may have another number on another version of the form.
QChar translated(QStringView code, const InterestCodes &from, const InterestCodes &to)
{
    const QChar meaning = code.isEmpty() ? QChar() : from.meaningOf(code.front());
    const QChar found = to.of(meaning);
    return found.isNull() ? to.none() : found;
}

/// Everything that stands on the form, whatever its fields are called there.
_TW1 carriedOver(const _TW1 &previous, int versionNumber)
{
    _TW1 title(versionNumber);
    const TitleVersion &from = previous.version();
    const TitleVersion &to = title.version();
    const auto copy = [&](const QString &toName, const QString &fromName) {
        const int target = title.MainSet.FindField(toName);
        const int source = previous.MainSet.FindField(fromName);
        if (target > 0 && source > 0)
            title.MainSet.copyValue(target, previous.MainSet, source);
    };
    for (int n = 1; n <= previous.MainSet.Count(); ++n) {
        const QString name = previous.MainSet.GetName(n);
        copy(name, name);
    }
    for (int field = 0; field < titleFieldCount; ++field)
        copy(to[TitleField(field)].toString(), from[TitleField(field)].toString());
    if (from.authoritiesPart != to.authoritiesPart && !from.authoritiesPart.isNull())
        for (int n = 1; n <= title.MainSet.Count(); ++n)
            if (const QString name = title.MainSet.GetName(n);
                name.startsWith(to.authoritiesPart) && name.size() > 1 && name[1].isDigit())
                copy(name, from.authoritiesPart + name.sliced(1));
    for (const QStringView name : {u"Ime", u"Naz", u"NIP", u"pesel", u"reg"})
        copy(QString(name % to.partCDSuffix), QString(name % from.partCDSuffix));
    if (previous.obligorKind() == ObligorKind::JointProperty && to.jointPropertyFields.isEmpty())
        for (const QString &name : tokens(from.jointPropertyFields))
            copy(name + u'2', name + u'B'); // in part A.2
    title.setValue(TitleField::Interest,
                   translated(previous.value(TitleField::Interest), from.interest, to.interest));

    for (const _TSetP &partner : previous.Partners) {
        _TSetP copied = partnerFields(to);
        copied.CopyByName(partner);
        title.Partners.push_back(copied);
    }
    title.Positions = previous.Positions;
    title.StatusSet.SRN = previous.StatusSet.SRN;
    title.StatusSet.RFZob = previous.StatusSet.RFZob;
    tellJointProperty(title);
    // The options, and the parts of the form that hold what was carried over
    constexpr int options = ~0xFF;
    title.mark(previous.StatusSet.TTW & options);
    title.mark(TitleMark::Changed, previous.IsChanged());
    title.DocName = previous.DocName;
    return title;
}
} // namespace

TitleBasis basisOf(_DokRN1 document, const Settlement &settlement)
{
    document.showsInstalments = false;
    document.main = settlement.document;
    return {.document = std::move(document), .terms = settlement.terms};
}

bool namesInterest(const _TW1 &title)
{
    return title.value(TitleField::Interest) != title.version().interest.none();
}

IssuedTitle newTitle(const TitleBasis &basis, std::optional<ObligorKind> typed, int version)
{
    if (basis.date() == 0)
        return {.problem = noDate};
    _TW1 title(version);
    title.DocName = basis.settled().header.NazDok.left(60);
    setDate(title, u"DtTW", basis.date());
    const int kind = ObligorFormIndex(
        basis.document.debtor.fields.GetTrimText(basis.document.debtor.fields.FindField(u"RZob")));
    takeKind(title, basis, typed.value_or(ObligorKind(qMax(1, kind))));
    takeDebtor(title, basis.document.debtor);
    title.mark(TitleMark::ManualNal, typed.has_value());
    takeReminderCosts(title, basis);
    takeTexts(title, basis);
    takeInterest(title, basis);
    if (!typed)
        takePositions(title, basis);
    if (!typed && title.Positions.empty())
        return {.problem = nothingToEnforce};
    return {.title = std::move(title)};
}

IssuedTitle changedTitle(const TitleBasis &basis, const _TbTW &titles, int version)
{
    const _TW1 *previous = titles.LastMainTitle();
    if (!previous)
        return {};
    if (basis.date() == 0)
        return {.problem = noDate};
    if (basis.date() <= previous->CalcSummary().date)
        return {.problem =
                    u"Data \"Rozliczenie na\" powinna być późniejsza niż data zmienianego TW "_s};
    const int number = titles.NextNr();
    if (number == 0)
        return {.problem = u"Nie można wyznaczyć kolejnego numeru  TW"_s};

    IssuedTitle changed{.title = carriedOver(*previous, version)};
    if (previous->IsManualNal())
        setDate(*changed.title, u"DtTW", basis.date());
    else
        changed = renewed(*std::move(changed.title), *previous, basis);
    if (!changed.title)
        return changed;
    changed.title->mark(TitleMark::Changed);
    changed.title->StatusSet.idTW = MakeIdTW(number, 0);
    return changed;
}

IssuedTitle furtherTitle(const _TbTW &titles, int version)
{
    const _TW1 *previous = titles.LastMainTitle();
    if (!previous)
        return {};
    const int number = titles.NextFurtherNr();
    if (number == 0)
        return {.problem = u"Nie można wyznaczyć kolejnego numeru dalszego TW"_s};

    _TW1 title = carriedOver(*previous, version);
    title.mark(TitleMark::Further);
    title.StatusSet.idTW = MakeIdTW(previous->GetNrTW(), number);
    title.setValue(u"Nrdtw", QString::number(number));
    return {.title = std::move(title)};
}

IssuedTitle updatedTitle(const _TW1 &title, const TitleBasis &basis)
{
    return renewed(title, title, basis);
}
