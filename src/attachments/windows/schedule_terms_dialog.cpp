#include "attachments/windows/schedule_terms_dialog.h"

#include "core/money.h"
#include "core/row_fields.h"
#include "toolkit/status_line.h"
#include "toolkit/window_services.h"

#include <QComboBox>

using namespace Qt::StringLiterals;

template <RowOf<ScheduleTerms> Row, typename Visitor>
static void visitFields(Row &terms, Visitor field)
{
    using enum ValueType;
    using namespace TextOption;
    field(Field{u"typHR", u"Typ harmonogramu", OP, 30}, unused);
    field(Field{u"NazDok", u"Nazwa dokumentu", S, 46, 0, 32, PLD}, terms.NazDok);
    field(Field{u"DtPSZ", u"Pocz. okresu ratalnego", DT, 10, 0, 0, NPT}, terms.DtPSZ);
    field(Field{u"KwtNG", u"Kwota zadłużenia", ZD, 12, 2}, terms.KwtNG);
    field(Field{u"OdsP", u"Odsetki od zadłużenia", ZD, 11, 2, 12}, terms.OdsP);
    field(Field{u"KwtKU", u"Koszty upomnienia", ZD, 11, 2, 12}, terms.KwtKU);
    field(Field{u"dtPR", u"Data pierwszej raty", DT, 10, 0, 0, NPT}, terms.dtPR);
    field(Field{u"kwtRF", u"Całkowita kwota raty", ZD, 12, 2}, terms.kwtRF);
    field(Field{u"lRat", u"Liczba  rat", W, 4}, terms.lRat);
}

static _TSetP fieldsFor(const ScheduleQuestion &form, const ScheduleTerms &terms)
{
    _TSetP fields = layoutOf<ScheduleTerms>();
    if (!form.asksNumber) { // from which the amount could follow
        fields = fields.MakeSubSet(u"typHR NazDok DtPSZ KwtNG OdsP KwtKU dtPR kwtRF");
        fields.SetOptions(fields.FindField(u"kwtRF"), TextOption::NPT);
    }
    fields.AddOption(1, u"Stała wysokość całkowitej kwoty raty."_s);
    fields.AddOption(1, u"Stała wysokość raty należn. głównej."_s);
    fields.SetOption(1, terms.typHR);
    bool ok = true; // a name that no record can hold stays empty
    visitFields(terms, Store{fields, ok});
    return fields;
}

static constexpr QStringView debtFields[] = {u"KwtNG", u"OdsP", u"KwtKU"};

ScheduleTermsDialog::ScheduleTermsDialog(const ScheduleQuestion &form, TypedTerms &typed,
                                         const ScheduledDebt &debt, const WindowServices &services,
                                         QWidget *owner)
    : typed_(typed)
    , debt_(debt)
    , calendar_(services.calendar)
    , fields_(fieldsFor(form, typed.terms))
    , dialog_(fields_, 420, form.caption, services, owner)
{
    dialog_.SetHeader(form.header);
    for (const QString &line : form.help)
        dialog_.Help.AddText(line);
    dialog_.FirstFocus = fields_.FindField(u"NazDok");
    dialog_.Panel->RecordToControlsNoZeros();
    dialog_.Panel->OnFieldCheck = [this](_TRPar &) { return CheckParamField(); };
    dialog_.Panel->OnRecordCheck = [this](_TRPar &) { return CheckParams(); };
    if (!form.asksNumber) // its instalments have their dates
        dialog_.Panel->DisableField(fields_.FindField(u"dtPR"));
    const bool isOwed = HasData(debt.document);
    if (!form.asksNumber && isOwed) // and what was paid since it began is paid on them
        dialog_.Panel->DisableField(fields_.FindField(u"DtPSZ"));
    if (isOwed)
        for (const QStringView field : debtFields)
            dialog_.Panel->DisableField(fields_.FindField(field));
    nameAmount();
    QObject::connect(qobject_cast<QComboBox *>(dialog_.Panel->input(1)),
                     &QComboBox::currentIndexChanged, &dialog_,
                     [this](int index) { chooseType(index + 1); });
}

bool ScheduleTermsDialog::exec()
{
    const bool accepted = dialog_.exec() == QDialog::Accepted;
    takeTyped();
    return accepted;
}

/// An amount means something else in each type of schedule.
void ScheduleTermsDialog::nameAmount()
{
    const bool isTotal = fields_.GetOption(1) == EqualInstalments;
    fields_.SetCaption(fields_.FindField(u"kwtRF"),
                       isTotal ? u"Całkowita kwota raty" : u"Kwota raty należn. gł.");
    dialog_.Panel->Relayout();
}

void ScheduleTermsDialog::chooseType(int type)
{
    fields_.SetOption(1, type);
    dialog_.Panel->SetFieldText(fields_.FindField(u"kwtRF"), {});
    nameAmount();
}

/// The panel has read the current field, and others only if it has checked them.
void ScheduleTermsDialog::takeTyped()
{
    for (int n = 1; n <= fields_.Count(); ++n) {
        if (n != dialog_.Panel->CurrentField())
            dialog_.Panel->GetFieldText(n);
    }
    typed_.terms = loadRow<ScheduleTerms>(fields_);
    typed_.terms.typHR = fields_.GetOption(1);
    if (!HasData(debt_.document) || typed_.terms.DtPSZ == 0)
        return;
    takeDebt(typed_.terms, debt_); // that of the day which is typed
    const double debt[] = {typed_.terms.KwtNG, typed_.terms.OdsP, typed_.terms.KwtKU};
    for (size_t i = 0; i < std::size(debt); ++i) {
        const int field = fields_.FindField(debtFields[i]);
        fields_.SetReal(field, debt[i]);
        dialog_.Panel->RecordToControl(field);
    }
}

FieldVerdict ScheduleTermsDialog::refuse(QStringView field, const QString &message)
{
    dialog_.StatusLine->ShowError(0, message);
    return {FieldVerdict::AlreadyTold, fields_.FindField(field)};
}

// --- Checks

static bool isWrong(QStringView field, const ScheduleTerms &terms)
{
    return (field == u"KwtNG" && terms.KwtNG <= 0) || (field == u"OdsP" && terms.OdsP < 0) ||
           (field == u"KwtKU" && terms.KwtKU < 0) || (field == u"kwtRF" && terms.kwtRF < 0);
}
static constexpr int wrongValue = 3;

static bool isUnusualAmount(const TypedTerms &typed)
{
    const ScheduleTerms &terms = typed.terms;
    // A computed amount may be more than is owed now: it includes the interest to come.
    if (terms.kwtRF == 0 || terms.kwtRF == typed.solved.kwtRF)
        return false;
    constexpr double least = 10;
    const double interest = terms.typHR == EqualInstalments ? terms.OdsP : 0;
    return terms.kwtRF < least || terms.kwtRF > RoundKwota(terms.KwtNG + interest);
}

FieldVerdict ScheduleTermsDialog::CheckParamField()
{
    takeTyped();
    const QString field = fields_.GetName(dialog_.Panel->CurrentField());
    if (isWrong(field, typed_.terms))
        return wrongValue;
    if (field == u"kwtRF" && isUnusualAmount(typed_))
        return refuse(field, u"Niepoprawna kwota raty"_s);
    return compute(field == u"lRat");
}

FieldVerdict ScheduleTermsDialog::CheckParams()
{
    takeTyped();
    const ScheduleTerms &terms = typed_.terms;
    for (int n = 1; n <= fields_.Count(); ++n) {
        if (isWrong(fields_.GetName(n), terms))
            return {wrongValue, n};
    }
    if (terms.kwtRF == 0 && terms.lRat == 0)
        return refuse(u"kwtRF", u"Nie podano kwoty raty lub liczby rat"_s);
    if (terms.dtPR < terms.DtPSZ)
        return refuse(dialog_.Panel->IsFieldEnabled(fields_.FindField(u"dtPR")) ? u"dtPR"
                                                                                : u"DtPSZ",
                      u"Data pierwszej raty jest wcześniejsza niż pocz.okresu ratalnego."_s);
    const FieldVerdict verdict = compute(false);
    if (verdict.code != 0 || repaysAll())
        return verdict;
    return refuse(u"kwtRF", u"Raty nie spłacą zadłużenia. Należy zwiększyć kwotę raty."_s);
}

/// The last instalment on given dates does in any case.
bool ScheduleTermsDialog::repaysAll() const
{
    _HR schedule;
    schedule.terms = typed_.terms;
    return fields_.FindField(u"lRat") == 0 || makeInstalments(schedule, debt_, calendar_);
}

/// Computes the amount or the number when the other is there.
FieldVerdict ScheduleTermsDialog::compute(bool wantsNumber)
{
    ScheduleTerms &terms = typed_.terms;
    const auto isRefused = [this](QStringView field) {
        return dialog_.Panel->IsFieldRefused(fields_.FindField(field));
    };
    if (terms.KwtNG == 0 || terms.dtPR == 0 || isRefused(u"kwtRF") || isRefused(u"lRat"))
        return 0;
    // What was computed is computed again when something else has changed.
    const ScheduleTerms &solved = typed_.solved;
    if (terms != solved) {
        const bool isAmountLeft = terms.kwtRF == solved.kwtRF && terms.lRat != 0;
        const bool isNumberLeft = terms.lRat == solved.lRat && terms.kwtRF != 0;
        if (typed_.computed == TypedTerms::Amount && isAmountLeft) {
            terms.kwtRF = 0;
        } else if (typed_.computed == TypedTerms::Number && isNumberLeft) {
            terms.lRat = 0;
            wantsNumber = true;
        }
    }
    if (terms.kwtRF == 0 && terms.lRat != 0) {
        const auto amount = InstalmentForCount(terms, debt_, calendar_);
        if (!amount)
            return refuse(u"lRat", u"Nie można wyznaczyć kwoty raty"_s);
        terms.kwtRF = *amount;
        typed_.computed = TypedTerms::Amount;
    } else if (terms.kwtRF != 0 && terms.lRat == 0 && wantsNumber) {
        terms.lRat = CountForInstalment(terms, debt_, calendar_).value_or(0);
        typed_.computed = TypedTerms::Number;
    } else {
        return 0;
    }
    typed_.solved = terms;
    showComputed();
    return 0;
}

void ScheduleTermsDialog::showComputed()
{
    const int amount = fields_.FindField(u"kwtRF");
    const int number = fields_.FindField(u"lRat");
    fields_.SetReal(amount, typed_.terms.kwtRF);
    fields_.SetLong(number, typed_.terms.lRat);
    dialog_.Panel->RecordToControl(amount);
    dialog_.Panel->RecordToControl(number);
}
