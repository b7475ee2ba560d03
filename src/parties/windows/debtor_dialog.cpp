#include "parties/windows/debtor_dialog.h"

#include "core/dictionary.h"
#include "parties/debtor.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/window_services.h"

using namespace Qt::StringLiterals;

bool Edit(_Plt &debtor, const _TPOWl &dictionaries, const WindowServices &services, QWidget *owner,
          const QString &title)
{
    _TSetP fields = debtor.fields;
    fields.SetDictHandle(fields.FindField(u"RZob"), dictionaries.FindByName(u"RZob"));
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
    if (dialog.exec() != QDialog::Accepted)
        return false;
    debtor.fields.CopyByName(fields);
    return true;
}
