#include "attachments/windows/title_tool.h"

#include "core/calendar.h"
#include "titles/title_version.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/window_services.h"

using namespace Qt::StringLiterals;

namespace
{
enum Field { DtTW = 1, RNal, Ods, RZob };

struct Choice {
    QStringView text;
    QStringView code; ///< of the calculation
};
/// The first one leaves the kind of interest to the user.
constexpr Choice receivables[] = {
    {u"Z różnych tytułów", {}},
    {u"Fundusz alimentacyjny", u"US1K10"},
    {u"Nienależn. pobr. FA", u"US1K02"},
    {u"Nienależn. pobr. SR - świadcz.rodz.", u"US1K03"},
    {u"Nienależn. pobr. PZ - piecza zastępcza", u"US1K04"},
    {u"Nienależn. pobr. PS - pomoc społeczna", u"NO3K05"},
    {u"Opł.za pobyt dziecka w pieczy zastępczej", u"US1K06"},
};
constexpr Choice interest[] = {
    {u"Ustawowe za opóźnienie", u"US1K00"},
    {u"Za zwłokę (podatkowe)", u"PD1K00"},
    {u"Nie nalicza się", u"NO1K00"},
};
struct Obligor {
    QStringView text;
    ObligorKind kind;
};
constexpr Obligor obligors[] = {
    {u"OF-Osoba fizyczna", ObligorKind::Person},
    {u"MS-Małżeństwo - małżonkowie odpowiadają solidarnie", ObligorKind::Couple},
    {u"SP-Spółka nieposiadająca osobowości prawnej", ObligorKind::Partnership},
    {u"PP-Inny podmiot", ObligorKind::Other},
};

/// With %1 for the newest form.
constexpr QStringView help[] = {
    u"VELT-YRT Parametry wystawiania %1.",
    u" ",
    u"  Tytuł  egzekucyjny %1  stosowany w administracyjnej egzekucji",
    u"  należności pieniężnych:  ",
    u" ",
    u"  Przykładowe dane:  ",
    u"  ----------------------------------------------------------------  ",
    u"  Rodzaj należności  : Fundusz alimentacyjny   ",
    u"                        Wybranie tej opcji spowoduje wstępne zapełnienie",
    u"                        formularza odpowiednimi danymi.",
    u"                      ",
    u"  Rodaj odsetek      : Ustawowe ",
    u"  Rodaj zobowiązanego: MS-Małżeństwo - małżonkowie odpowiadają solidarnie",
    u"                        Wybranie tej opcji spowoduje utworzenie formularza",
    u"                        odpowiedniego dla tej opcji.",
    u"  ----------------------------------------------------------------  ",
    u"    Po zaakceptowaniu parametrów zostanie wyświetlone okno edycji danych ",
    u"  formularza w którym:",
    u"    wydrukowanie lub podgląd tytułu TW-1 wymaga :",
    u"                 1. Wprowadzenie danych oznaczenia wierzyciela (Menu: DOKUMENT)",
    u"                 2. Zapełnienia formularza danymi.",
    u"                 3. Zatwierdzenia danych (Menu: Status)",
    u" ",
    u" Tytuł jest załącznikiem do dokumentu kalkulatora który może zostać zapamiętany",
    u"na dowolnym nośniku w postaci pliku dyskowego. Tym samym tytuł może podlegać ",
    u"ponownej edycji lub posłużyć do wystawienia dalszego/zmienionego tytułu wykonawczego. ",
};
} // namespace

_TSetP titleToolFields()
{
    using enum ValueType;
    _TSetP fields;
    fields.AddField(u"DtTW"_s, u"Data wystawienia TW "_s, DT, 10, 0, 0, TextOption::NPT);
    fields.AddField(u"RNal"_s, u"Rodzaj należności   "_s, OP, 36, 0, 0, TextOption::NL);
    fields.AddField(u"Ods"_s, u"Rodzaj odsetek      "_s, OP, 36, 0, 0, TextOption::NL);
    fields.AddField(u"RZob"_s, u"Rodzaj zobowiązanego"_s, OP, 52, 0, 47, TextOption::NL);
    for (const Choice &choice : receivables)
        fields.AddOption(RNal, choice.text.toString());
    for (const Choice &choice : interest)
        fields.AddOption(Ods, choice.text.toString());
    for (const Obligor &choice : obligors)
        fields.AddOption(RZob, choice.text.toString());
    return fields;
}

std::optional<TitleToolAnswer> askTitleTool(_TSetP &fields, const WindowServices &services,
                                            QWidget *owner)
{
    if (fields.GetDate(DtTW) == 0)
        fields.SetDate(DtTW, services.calendar.today());
    const QString form = newestTitleLabel();
    TFRPAR1 dialog(fields, 550, u"VELT-YRT Parametry wystawiania tytułu wykonawczego "_s + form,
                   services, owner);
    for (const QStringView line : help)
        dialog.Help.AddText(line.toString().replace(u"%1"_s, form));
    if (dialog.exec() != QDialog::Accepted)
        return {};
    const auto choice = [&](int field) { return size_t(fields.GetOption(field) - 1); };
    const QStringView code = receivables[choice(RNal)].code;
    return TitleToolAnswer{(code.isEmpty() ? interest[choice(Ods)].code : code).toString(),
                           fields.GetDate(DtTW), obligors[choice(RZob)].kind};
}
