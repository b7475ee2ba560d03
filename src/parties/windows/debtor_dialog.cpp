#include "parties/windows/debtor_dialog.h"

#include "core/dictionary.h"
#include "core/identification_numbers.h"
#include "core/text_tools.h"
#include "parties/debtor.h"
#include "parties/obligor_kinds.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/prompter.h"
#include "toolkit/window_services.h"

using namespace Qt::StringLiterals;

/// A person's number with a slip would stand in all letters until a title refuses it. Firms may
/// have another one there.
static bool isMistypedPesel(const _TSetP &fields)
{
    const QString number = fields.GetTrimText(fields.FindField(u"Pesel")).remove(u' ');
    const QString kind = fields.GetTrimText(fields.FindField(u"RZob"));
    return ObligorFormIndex(kind) < int(ObligorKind::Partnership) && !number.isEmpty() &&
           DigitsOnly(number) == number && BirthDateOfPesel(number) == 0;
}

bool Edit(_Plt &debtor, const _TPOWl &dictionaries, const WindowServices &services, QWidget *owner,
          const QString &title)
{
    _TSetP fields = debtor.fields;
    fields.SetDictHandle(fields.FindField(u"RZob"), dictionaries.FindByName(u"RZob"));
    fields.SetOptions(fields.FindField(u"Naz"), TextOption::NPT); // without it there is no debtor
    for (const QStringView name : {u"Mst", u"KodP"})
        fields.SetOptions(fields.FindField(name), TextOption::NL);

    TFRPAR1 dialog(fields, 600, title, services, owner);
    dialog.FirstFocus = fields.FindField(u"Imie");
    dialog.Panel->SetFieldHint(fields.FindField(u"Ul"), u"W miejscowości bez ulic: -"_s);
    for (const QString &line :
         {u"VELT-YRT   Dane zobowiązanego."_s,
          u"W przypadku gdy zobowiązanym jest podmiot nie będący osobą fizyczną w polach: "_s,
          u"\"imię\" i \"nazwisko\" wprowadza się odpowiednio nazwę zobowiązanego która "_s,
          u"tym samym może być zapisana w dwóch liniach. "_s})
        dialog.Help.AddText(line);
    dialog.Panel->OnRecordCheck = [&](_TRPar &) -> FieldVerdict {
        const int pesel = fields.FindField(u"Pesel");
        const QString number = fields.GetTrimText(pesel);
        const bool isAsked = number != debtor.GetPesel() && isMistypedPesel(fields);
        if (isAsked && !services.prompter.mayLose(u"Błędny numer PESEL: "_s + number,
                                                  u"Czy pozostawić go bez poprawy ?"_s, title))
            return {FieldVerdict::WrongValue, pesel};
        return 0;
    };
    if (dialog.exec() != QDialog::Accepted)
        return false;
    debtor.fields.CopyByName(fields);
    return true;
}
