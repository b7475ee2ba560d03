#include "app/sample_form.h"

#include "core/dictionary.h"
#include "toolkit/look.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/status_line.h"
#include "toolkit/window_services.h"

#include <QScrollArea>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

static const char16_t *const definitions[] = {
    u"{DtTW|Data dokumentu|10 DT|NP|}",
    u"{NrTW|Numer|20 S|NPT|}",
    u"{Rodz|Rodzaj należności|5 S|WLD|}",
    u"{Osoba|Zobowiązany|3 OP||}",
    u"{Ime|Imię|20 S|PLD|}",
    u"{Naz|Nazwisko|30 S|NP PLD|}",
    u"{Kraj|Kraj|15 S||}",
    u"{Woj|Województwo|20 S||}",
    u"{Pow|Powiat|20 S||}",
    u"{Ul|Ulica|40 S||}",
    u"{Dom|Nr domu|5 S||}",
    u"{Lok|Nr lokalu|5 S||}",
    u"{KodP|Kod pocztowy|6 S|P|}",
    u"{Mst|Miejscowość|30 S|NP|}",
    u"{NIP|NIP|13 NIP||}",
    u"{Pesel|PESEL|11 PESEL||}",
    u"{DtUr|Data urodzenia|10 DTW||}",
    u"{Rach|Rachunek bankowy|28 KN||}",
    u"{IBAN|IBAN|42 IBAN||}",
    u"{Kwt|Kwota należności|14 ZD 2|NP N0 N-|}",
    u"{StPrc|Stopa procentowa|6 F 2|N-|}",
    u"{LRat|Liczba rat|3 I||}",
    u"{TerZ|Termin zapłaty|10 DT|NP|}",
    u"{DtBr|Rozliczenie na dzień|10 DT||}",
    u"{Ods|Odsetki|14 ZD 2||}",
    u"{TypOds|Rodzaj odsetek|3 OP||}",
    u"{Wezw|Wezwanie (T/N)|1 L||}",
    u"{Godz|Godzina doręczenia|8 TM||}",
    u"{Uwagi|Uwagi|250 S||}",
    u"{Znak|Znak sprawy|10 XW||}",
};

namespace
{

struct SampleForm {
    SampleForm();

    SlownikHandle kinds{key()};
    _TSetP set;

private:
    static PoleDesc key()
    {
        PoleDesc field;
        field.ValueType = ValueType::S;
        field.Width = 5;
        return field;
    }
};

SampleForm::SampleForm()
{
    kinds.title = u"Rodzaj należności"_s;
    kinds.AddPOWlEntry(u"CZ"_s, u"Czynsz najmu lokalu"_s);
    kinds.AddPOWlEntry(u"MAN"_s, u"Mandat karny"_s);
    kinds.AddPOWlEntry(u"POD"_s, u"Podatek od nieruchomości"_s);
    kinds.AddPOWlEntry(u"WOD"_s, u"Opłata za wodę i ścieki"_s);

    for (const char16_t *line : definitions)
        set.AddFieldDef(line);
    for (const char16_t *choice : {u"osoba fizyczna", u"osoba prawna", u"spółka cywilna"})
        set.AddOption(set.FindField(u"Osoba"), QString::fromUtf16(choice));
    for (const char16_t *choice : {u"za zwłokę", u"ustawowe za opóźnienie", u"nie pobiera się"})
        set.AddOption(set.FindField(u"TypOds"), QString::fromUtf16(choice));
    set.SetDictHandle(set.FindField(u"Rodz"), &kinds);
    set.SetEditWidth(set.FindField(u"Ul"), 25);
    set.SetStateBits(set.FindField(u"Ods"), FieldState::Locked);
    set.SetReal(set.FindField(u"Ods"), 123.45);
    set.SetOptions(set.FindField(u"Uwagi"), TextOption::NL);
    set.SetRowGap(set.FindField(u"Uwagi"), 0);
}

void furnish(_TRPar &panel)
{
    panel.AddSectionTitleAt(u"Ime", u"A.1. Dane zobowiązanego"_s);
    panel.AddSectionTitleAt(u"Kwt", u"D. Należność"_s);
    panel.SetFieldHint(1, u"Data wystawienia dokumentu; \"x\" to dzisiaj"_s);
}

struct PanelWindow : QWidget {
    SampleForm form;
};

} // namespace

void showParameterPanel(const WindowServices &services)
{
    auto *window = new PanelWindow;
    window->setAttribute(Qt::WA_DeleteOnClose);
    window->setWindowTitle(u"Panel parametrów"_s);
    auto *status = new _TKomLineGOX;
    auto *panel = new _TRPar(window->form.set, services.calendar);
    furnish(*panel);
    panel->setContentsMargins(Look::margin, Look::margin, Look::margin, Look::margin);
    panel->OnStatusError = [status](int code, const QString &text) {
        status->ShowError(code, text);
    };
    panel->RecordToControlsNoZeros();
    auto *scroll = new QScrollArea;
    scroll->setWidgetResizable(true);
    scroll->setWidget(panel);
    auto *layout = new QVBoxLayout(window);
    layout->addWidget(status);
    layout->addWidget(scroll);
    window->resize(900, 600);
    window->show();
    panel->FocusField(1);
}

void showParameterDialog(const WindowServices &services, QWidget *owner)
{
    SampleForm form;
    TFRPAR1 dialog(form.set, 700, u"Dane należności"_s, services, owner);
    furnish(*dialog.Panel);
    dialog.SetHeader(u"Parametry należności"_s);
    dialog.Help.AddText(u"Dane należności"_s);
    dialog.Help.AddText(u"Enter i Tab sprawdzają pole i przechodzą do następnego."_s);
    if (dialog.exec() != QDialog::Accepted)
        return;
    _TMessSL lines;
    lines.AddText(u"Przyjęte dane"_s);
    for (int n = 1; n <= form.set.Count(); ++n)
        lines.AddText(form.set.GetCaption(n) + u": "_s + form.set.GetTrimText(n));
    lines.ShowInWindow(services.prompter, owner);
}
