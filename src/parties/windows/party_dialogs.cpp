#include "parties/windows/party_dialogs.h"

#include "toolkit/parameter_dialog.h"
#include "toolkit/prompter.h"
#include "toolkit/window_services.h"

#include <QDir>
#include <QFileInfo>

using namespace Qt::StringLiterals;

namespace
{

constexpr QStringView userHelp[] = {
    u"Dane użytkownika programu",
    u"Dane użytkownika (pieczątka jednostki) są wykazywane",
    u"na wydrukach programu. Składają się na nie:",
    u" ",
    u"  Nazwa 1, Nazwa 2    nazwa jednostki w dwóch wierszach",
    u"  Kod poczt.          kod pocztowy",
    u"  Miejscowość",
    u"  Ulica               bez skrótu \"ul.\"",
    u"  Dom, Lok            numer domu i lokalu",
    u" ",
    u"P r z y k ł a d: ",
    u"--------------------------------------------------------",
    u"Nazwa 1     : Miejski Ośrodek Pomocy Społecznej",
    u"Nazwa 2     : Dział Świadczeń",
    u"Kod poczt.  : 00-950       Miejscowość : WARSZAWA",
    u"Ulica       : Długa        Dom : 12    Lok : 3",
    u"Nazwa banku : Bank Przykładowy",
    u"Rach. bank. : PL61 1090 1014 0000 0712 1981 2874",
    u"Kasa jedn.  : pokój 5, w godzinach 8.00 - 14.00",
    u"--------------------------------------------------------",
    u"Podany numer rachunku bankowego oraz dane kasy jednostki",
    u"będą wykazywane w wystawianych upomnieniach/wezwaniach do zapłaty. ",
};

constexpr QStringView creditorHelp[] = {
    u"Dane opisujące wierzyciela.",
    u"Dane opisujące wierzyciela należności zostaną wykazane",
    u"w  emitowanych przez  program  tytułach wykonawczych.",
    u" ",
    u"P r z y k ł a d: ",
    u"--------------------------------------------------------",
    u"Nazwa       : Prezydent Miasta Warszawy",
    u"Nazwa skróc.: Prezydent m. Warszawy",
    u"Miejscowość : WARSZAWA",
    u"Kod poczt.  : 00-950       Poczta : WARSZAWA",
    u"Ulica       : Długa        Dom : 12",
    u"Nazwa banku : Bank Przykładowy",
    u"Rach. bank. : PL61 1090 1014 0000 0712 1981 2874",
    u"--------------------------------------------------------",
    u"Podany numer rachunku bankowego będzie wykazywany ",
    u"na wystawianych TW jako numer na  który ",
    u"będą przekazywane egzekwowane należności. ",
};

constexpr QStringView titleCreditorHelp[] = {
    u"Oznaczenie wierzyciela na tytułach wykonawczych i upomnieniach.",
    u"Podane dane zostaną wydrukowane na tytułach wykonawczych TW-1",
    u"oraz na upomnieniach.",
    u" ",
    u"P r z y k ł a d: ",
    u"--------------------------------------------------------",
    u"Nazwa       : Prezydent Miasta Warszawy",
    u"Adres       : ul. Długa 12",
    u"Adres c.d.  : 00-950 WARSZAWA",
    u"Kasa        : pokój 5, w godzinach 8.00 - 14.00",
    u"--------------------------------------------------------",
    u"Informacja 1 i 2: dodatkowe teksty drukowane na upomnieniu.",
};

constexpr QStringView electronicTitleHelp[] = {
    u"Wierzyciel i beneficjent elektronicznego tytułu wykonawczego.",
    u"Podane dane zostaną zapisane w elektronicznych tytułach",
    u"wykonawczych (eTW). Rachunek wierzyciela tylko wtedy, gdy nie ma",
    u"go w \"Danych wierzyciela\".",
    u" ",
    u"  Wierzyciel          organ, który wystawia tytuł wykonawczy",
    u"  Beneficjent         jednostka, na której rachunek organ",
    u"                      egzekucyjny przekazuje należności",
};

// Two dialogs share the file of the title creditor.
const QString designationCaption = u"Oznaczenie wierzyciela."_s;
const QString electronicTitleCaption =
    u"Wierzyciel i beneficjent elektronicznego tytułu wykonawczego."_s;

/// The fields of a file that a dialog shows. The others stay as the file has them.
struct ShownPart {
    QString names = {};       ///< none: all of them
    QString otherDialog = {}; ///< which shows the rest
};

/// Reads, shows and, when the user confirms, writes and takes over. `prepare` completes the dialog:
/// it is given what was read and the record that is being typed.
template <typename Party, size_t HelpLines, typename Prepare>
bool edit(Party &party, const QString &file, const WindowServices &services, QWidget *owner,
          const QString &caption, int panelWidth, const QStringView (&help)[HelpLines],
          Prepare prepare, const ShownPart &part = {})
{
    Prompter &prompter = services.prompter;
    KeptFile kept(file);
    Party loaded;
    // What cannot be read must not be replaced by an empty record.
    if (!prompter.ReportIOError(loaded.Load(kept)))
        return false;
    if (!kept.warning.isEmpty()) // once it is saved, nothing tells of the rest any more
        prompter.MsgBoxWarning(kept.warning,
                               part.otherDialog.isEmpty()
                                   ? QString()
                                   : u"Sprawdź także dane w oknie \"%1\""_s.arg(part.otherDialog),
                               caption);

    _TSetP record = part.names.isEmpty() ? loaded.fields : loaded.fields.MakeSubSet(part.names);
    record.CopyByName(loaded.fields);
    TFRPAR1 dialog(record, panelWidth, caption, services, owner);
    for (const QStringView line : help)
        dialog.Help += line.toString();
    dialog.Panel->SetFieldHint(record.FindField(u"ktob"),
                               u"Numer rachunku z kodem kraju: PL i 26 cyfr"_s);
    prepare(dialog, loaded, record);
    do {
        if (dialog.exec() != QDialog::Accepted)
            return false;
        loaded.fields.CopyByName(record);
    } while (!prompter.mayReplace(kept, caption) || !prompter.ReportIOError(loaded.Save(kept)));
    party = std::move(loaded);
    return true;
}

// Stamps of other offices are kept in files whose names begin with "UserData".

FileChoice stampFile(const QString &title, const QString &folder)
{
    return {title, folder, {}, {u"Pieczątka użytkownika (UserData*.txt)"_s}, u"txt"_s};
}

void SaveAs(const _UserData &user, const QString &folder, Prompter &prompter, QWidget *owner)
{
    const QString title =
        u"Wybór foldera i nazwy pliku pod jaką mają być zapisane dane użytkownika"_s;
    FileChoice choice = stampFile(title, folder);
    choice.name = u"UserData_"_s;
    choice.beginning = u"UserData"_s;
    const QString file = prompter.fileToSave(owner, choice);
    if (file.isEmpty())
        return;
    KeptFile kept(file);
    prompter.ReportIOError(user.Save(kept));
}

/// True when another stamp has been read; the folder is then that of its file.
bool LoadFromChosenFile(_UserData &user, QString &folder, Prompter &prompter, QWidget *owner)
{
    const QString caption = u"Wybór pliku z danymi użytkownika"_s;
    const QString file = prompter.fileToOpen(owner, stampFile(caption, folder));
    if (file.isEmpty())
        return false;
    folder = QFileInfo(file).path();
    KeptFile kept(file);
    const bool isRead = prompter.ReportIOError(user.Load(kept));
    if (!kept.warning.isEmpty())
        prompter.MsgBoxWarning(kept.warning, {}, caption);
    return isRead;
}

} // namespace

bool Edit(_UserData &user, const QString &file, const WindowServices &services, QWidget *owner)
{
    QString folder = QFileInfo(file).path();
    const auto addFileCommands = [&](TFRPAR1 &dialog, _UserData &loaded, _TSetP &record) {
        dialog.OnHelpDoubleClick3 = [&] {
            if (!dialog.Panel->CheckAllFields())
                return;
            _UserData typed;
            typed.fields.CopyByName(record);
            SaveAs(typed, folder, services.prompter, &dialog);
        };
        dialog.OnHelpDoubleClick4 = [&] {
            if (LoadFromChosenFile(loaded, folder, services.prompter, &dialog)) {
                record.CopyByName(loaded.fields);
                dialog.Panel->RecordToControls();
            }
        };
        dialog.addCommand(u"&Zapisz w pliku"_s, u"Pieczątka do użycia na innym komputerze"_s,
                          dialog.OnHelpDoubleClick3);
        dialog.addCommand(u"W&czytaj z pliku"_s, u"Pieczątka zapisana wcześniej w pliku"_s,
                          dialog.OnHelpDoubleClick4);
    };
    return edit(user, file, services, owner, u"--> Dane użytkownika programu."_s, 550, userHelp,
                addFileCommands);
}

bool Edit(_Wierzyciel &creditor, const QString &file, const WindowServices &services,
          QWidget *owner)
{
    return edit(creditor, file, services, owner, u"Dane WIERZYCIELA należności."_s, 500,
                creditorHelp, [](const auto &...) {});
}

bool Edit(_WierzycielTW &creditor, const QString &file, const WindowServices &services,
          QWidget *owner)
{
    return edit(creditor, file, services, owner, designationCaption, 620, titleCreditorHelp,
                [](const auto &...) {}, {_WierzycielTW::designation, electronicTitleCaption});
}

bool EditETW(_WierzycielTW &creditor, const QString &file, const WindowServices &services,
             QWidget *owner)
{
    const auto addTitles = [](TFRPAR1 &dialog, const auto &...) {
        dialog.Panel->AddSectionTitleAt(u"WKod", u"Wierzyciel"_s);
        dialog.Panel->AddSectionTitleAt(u"BKod", u"Beneficjent"_s);
    };
    return edit(creditor, file, services, owner, electronicTitleCaption, 620, electronicTitleHelp,
                addTitles, {_WierzycielTW::electronicTitle, designationCaption});
}
