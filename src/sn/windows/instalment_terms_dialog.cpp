#include "sn/windows/instalment_terms_dialog.h"

#include "core/day_counts.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "core/row_fields.h"
#include "rates/price_indices.h"
#include "toolkit/status_line.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

struct KindTexts {
    const char16_t *title;
    const char16_t *DtUM;
    const char16_t *kwtSR;
    const char16_t *kwtR;
    const char16_t *DtR;
};
constexpr KindTexts kindTexts[] = {
    {u"SN Harmogram spłaty ceny sprzedaży nieruchomości na raty", u"Data sprzedaży            ",
     u"Cena sprzedaży            ", u"Kwota pierwszej raty      ", u"Data 1 lub 2 raty spłaty  "},
    {u"ZO Harmogram spłaty zwrotu odszkodowania na raty", u"Termin zwrotu                 ",
     u"Kwota podlegająca zwrotowi    ", u"Kwota pierwszej raty          ",
     u"Data 1 lub 2-giej raty spłaty "},
    {u"OA Harmogram spłaty opłaty adiacenckiej na raty", u"Termin zapłaty                ",
     u"Kwota opłaty adiacenckiej     ", u"Kwota pierwszej raty          ",
     u"Data drugiej raty spłaty      "},
};
const KindTexts &textsOf(DebtKind kind)
{
    return kindTexts[int(kind) - int(DebtKind::SN)];
}

template <RowOf<TypedInstalments> Row, typename Visitor>
void visitFields(Row &typed, DebtKind kind, Visitor field)
{
    using enum ValueType;
    using namespace TextOption;
    const KindTexts &texts = textsOf(kind);
    const bool isLevy = kind == DebtKind::OA;
    auto &terms = typed.terms;
    field(Field{u"typHR", u"Częstotliwość rat", OP, 36}, unused);
    if (isLevy)
        field(Field{u"DtDC", u"Data decyzji", DT, 10}, typed.decision);
    field(Field{u"DtUM", texts.DtUM, DT, 10, 0, 0, NPT}, terms.DtUM);
    if (isLevy)
        field(Field{u"wskGUS", u"Wskaźnik waloryzacji opłaty   ", D, 12, 6}, typed.index);
    field(Field{u"kwtSR", texts.kwtSR, ZD, 13, 2}, terms.kwtSR);
    field(Field{u"kwtR", texts.kwtR, ZD, 13, 2}, terms.kwtR);
    field(Field{u"DtR", texts.DtR, DT, 10, 0, 0, NPT}, terms.DtR);
    field(Field{u"lbR", u"Liczba rat  ", B, 3, 0, 0, NPT}, terms.lbR);
    field(Field{u"WspPrc", u"Współcz. %", ZD, 6, 2}, terms.WspPrc);
}

_TSetP fieldsFor(DebtKind kind, const TypedInstalments &typed)
{
    _TSetP fields;
    visitFields(typed, kind, LayOut{fields});
    for (const InstalmentFrequency &frequency : instalmentFrequencies)
        fields.AddOption(1, frequency.name.toString());
    bool ok = true;
    visitFields(typed, kind, Store{fields, ok});
    fields.SetOption(1, typed.terms.typHR);
    return fields;
}

void addHelp(_TMessSL &help, DebtKind kind)
{
    help.AddText(u"VELT-YRT   Harmonogram spłaty."_s);
    help.AddEmptyLine();
    help.AddText(u"   Przykładowe dane:  "_s);
    help.AddRule();
    const QStringList sale = {
        u"   Częstotliwość rat          Raty miesięczne-do końca miesiąca"_s,
        u"   Data sprzedaży             2007.10.11"_s,
        u"   Cena sprzedaży             35 000.00"_s,
        u"   Kwota pierwszej raty       20 000.00  (może zostać opuszczona)"_s,
        u"   Data 2 raty spłaty         2007.11.30"_s,
        u"   Liczba rat                 13  (Maks. 255 rat)"_s,
        u"   Współcz. %                 100.00"_s,
        u" "_s,
        u"   Podana pierwsza rata płatna jest w dniu podpisania umowy. Odsetki od"_s,
        u"   niezapłaconej części ceny biegną od dnia sprzedaży, począwszy od drugiej raty."_s,
        u"   Powstaje rata 20 000.00 i 12 rat po 1 250.00."_s};
    const QStringList levy = {
        u"   Częstotliwość rat              Raty roczne"_s,
        u"   Data decyzji                   2011.08.28"_s,
        u"   Termin zapłaty                 2011.10.20"_s,
        u"   Wskaźnik waloryzacji opłaty    100.1"_s,
        u"   Kwota opłaty adiacenckiej      11 234.00"_s,
        u"   Kwota pierwszej raty            2 234.00"_s,
        u"   Data drugiej raty spłaty       2012.10.30"_s,
        u"   Liczba rat                     10"_s,
        u"   Współcz. %                     100.00"_s,
        u" "_s,
        u"   Pierwsza rata płatna jest w terminie zapłaty opłaty, który przypada na 14-ty"_s,
        u"   dzień po dniu, w którym decyzja stała się ostateczna. Za miesiąc 2011.09, który"_s,
        u"   leży między decyzją a terminem zapłaty, opłata jest waloryzowana (wsk. 100.1)."_s,
        u"   Odsetki kapitałowe biegną od terminu zapłaty do dnia przed terminem raty."_s,
        u"   Jeżeli spłata ma nastąpić w 10-ciu równych ratach to nie należy podawać kwoty 1-szej raty"_s};
    for (const QString &line : kind == DebtKind::OA ? levy : sale)
        help.AddText(line);
    help.AddEmptyLine();
    help.AddText(u"    Stopa procentowa redyskonta weksli będzie obliczana wg podanego wskaźnika "
                 "procentowego.   "_s);
    help.AddText(u"     np. wsk=50 %  oznacza, że odsetki kapitałowe naliczane będą wg 50% stopy "
                 "redykonta weksli."_s);
    help.AddRule();
}

} // namespace

QString InstalmentTermsDialog::title(DebtKind kind)
{
    return QString::fromUtf16(textsOf(kind).title);
}

InstalmentTermsDialog::InstalmentTermsDialog(const SnCode &code, TypedInstalments &typed,
                                             const _Tabela_WSK_GUS &prices,
                                             const WindowServices &services, QWidget *owner)
    : kind_(code.kind)
    , typed_(typed)
    , prices_(prices)
    , fields_(fieldsFor(kind_, typed))
    , dialog_(fields_, 420, u' ' + title(kind_), services, owner)
{
    dialog_.SetHeader(u"Parametry tworzenia harmonogramu."_s);
    addHelp(dialog_.Help, kind_);
    // An agreed rate is charged whole.
    dialog_.Panel->ShowField(field(u"WspPrc"), code.capitalInterest != InterestKind::UM);
    dialog_.Panel->RecordToControlsNoZeros();
    if (typed.index == 0)
        typed.indexedDays = {}; // it may have been published by now
    followDays();
    dialog_.Panel->OnFieldCheck = [this](_TRPar &) { return checkField(); };
    dialog_.Panel->OnRecordCheck = [this](_TRPar &) { return checkTerms(); };
}

bool InstalmentTermsDialog::exec()
{
    const bool isAccepted = dialog_.exec() == QDialog::Accepted;
    take();
    return isAccepted;
}

void InstalmentTermsDialog::take()
{
    dialog_.Panel->ControlsToRecord();
    visitFields(typed_, kind_, Load{fields_});
    typed_.terms.typHR = fields_.GetOption(1);
}

FieldVerdict InstalmentTermsDialog::refuse(QStringView name, const QString &message)
{
    dialog_.StatusLine->ShowError(0, message);
    return {FieldVerdict::AlreadyTold, field(name)};
}

// --- The levy in the prices of the day on which it is due

/// A month without a published index is no month without a change of prices: as long as the index
/// is 0, the header says so.
void InstalmentTermsDialog::showIndexed()
{
    if (kind_ != DebtKind::OA)
        return;
    QString text;
    if (typed_.index == 0 && typed_.decision != 0 && typed_.terms.DtUM != 0)
        text = u"Nie można wyznaczyć wskaźnika GUS dla okresu: %1 - %2"_s.arg(
            DateToText(typed_.decision), DateToText(typed_.terms.DtUM));
    const InstalmentTerms terms = indexed(typed_.terms, typed_.index);
    if (terms.kwtSR > 10)
        text = u"Opłata zwaloryzowana: "_s + FormatKwota12(terms.kwtSR).trimmed();
    if (terms.kwtR > 10)
        text += u"   Rata 1: "_s + FormatKwota12(terms.kwtR).trimmed();
    dialog_.SetHeader(text);
}

void InstalmentTermsDialog::followDays()
{
    const std::pair days(typed_.decision, typed_.terms.DtUM);
    if (kind_ != DebtKind::OA || days.first == 0 || days.second == 0 || isTooEarly() ||
        days == typed_.indexedDays || dialog_.Panel->IsFieldRefused(field(u"wskGUS")))
        return;
    typed_.indexedDays = days;
    const auto [factor, months] = prices_.CumulativeIndex(typed_.decision, typed_.terms.DtUM);
    const bool isKnown = std::ranges::all_of(months, &_Tabela_WSK_GUS::Month::isPublished);
    typed_.index = isKnown ? factor : 0;
    fields_.SetReal(field(u"wskGUS"), typed_.index);
    dialog_.Panel->RecordToControl(field(u"wskGUS"));
    showIndexed();
}

// --- Checks

/// A levy is due only after the decision has become final.
bool InstalmentTermsDialog::isTooEarly() const
{
    constexpr int daysUntilFinal = 14;
    return kind_ == DebtKind::OA && typed_.decision != 0 && typed_.terms.DtUM != 0 &&
           CountDays(typed_.decision, typed_.terms.DtUM) <= daysUntilFinal;
}

/// What can be said of one field.
FieldVerdict InstalmentTermsDialog::check(const QString &name)
{
    const InstalmentTerms &terms = typed_.terms;
    const bool isIndexUnusual = typed_.index != 0 && (typed_.index < 90 || typed_.index > 2000);
    const bool isFirstUnusual = terms.kwtSR != 0 && (IsNegativeAmount(terms.kwtR) ||
                                                     terms.kwtR > 0.8 * terms.kwtSR + 0.00001);
    if ((name == u"kwtSR" && terms.kwtSR < 10) || (name == u"WspPrc" && terms.WspPrc < 0))
        return {FieldVerdict::WrongValue, field(name)};
    if (name == u"DtUM" && isTooEarly()) // behind a new decision still stands the date of the last
        return refuse(name, u"Niepoprawna data  "_s);
    if (name == u"wskGUS" && isIndexUnusual)
        return refuse(name, u"Niedopuszczalna wartość wskaźnika GUS.  "_s);
    if (name == u"kwtR" && isFirstUnusual)
        return refuse(name, u"Niepoprawna kwota raty."_s);
    if (name == u"DtR" && terms.DtR < terms.DtUM)
        return refuse(name, u"Niepoprawna data drugiej raty "_s);
    return 0;
}

FieldVerdict InstalmentTermsDialog::checkField()
{
    take();
    const int current = dialog_.Panel->CurrentField();
    if (dialog_.Panel->IsFieldEmpty(current))
        return 0;
    const FieldVerdict verdict = check(fields_.GetName(current));
    if (verdict.code == 0) {
        followDays();
        showIndexed();
    }
    return verdict;
}

/// Also of fields in which the keyboard never was.
FieldVerdict InstalmentTermsDialog::checkTerms()
{
    take();
    for (int n = 1; n <= fields_.Count(); ++n)
        if (const FieldVerdict verdict = check(fields_.GetName(n)); verdict.code != 0)
            return verdict;
    followDays();
    if (typed_.terms.lbR == 0)
        return {FieldVerdict::MissingValue, field(u"lbR")};
    // The program has no dates for so many.
    return generateInstalments(typed_.terms, {}).empty()
               ? FieldVerdict(FieldVerdict::WrongValue, field(u"lbR"))
               : 0;
}
