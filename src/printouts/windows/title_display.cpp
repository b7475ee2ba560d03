#include "printouts/windows/title_display.h"

#include "parties/creditor.h"
#include "parties/title_creditor.h"
#include "print/windows/form_view.h"
#include "print/windows/print_dialog.h"
#include "printouts/title_pages.h"
#include "printouts/windows/title_print_dialog.h"
#include "titles/title.h"

using namespace Qt::StringLiterals;

namespace
{
const QString settingsKey = u"VeltYRT\\TW1\\Drukarka"_s;

constexpr QStringView authorityCopies = u"Lba_Egz";
constexpr QStringView obligorCopies = u"Lba_Egz_Odpis";
constexpr TitlePrintChoice copyChoices[] = {
    {authorityCopies, u"Egzemplarze dla organu egzekucyjnego", 1, 99},
    {obligorCopies, u"Odpisy dla zobowiązanego", 1, 99},
};

constexpr QStringView secondObligor = u"Dane_A2";
constexpr QStringView partners = u"Lba_C";
constexpr QStringView partC = u"Dane_D";
constexpr QStringView positions = u"Lba_E";
constexpr QStringView authority = u"Dane_G1";
constexpr QStringView secondAuthority = u"Dane_G2";
constexpr QStringView costs = u"Dane_H";
constexpr TitlePrintChoice blankChoices[] = {
    {authorityCopies, u"Liczba egzemplarzy", 1, 99},
    {positions, u"Liczba bloków należności (D.1 ... D.n)", 5, 99},
    {partners, u"Liczba wspólników spółki (część B)", 0, 20},
    {secondObligor, u"Część A.2 - małżonek odpowiedzialny solidarnie", 0, 1},
    {partC, u"Część C - zobowiązany, u którego powstał obowiązek", 0, 1},
    {authority, u"Część F.1 - oznaczenie organu lub organów", 0, 1},
    {secondAuthority, u"Część F.2 - organ, który może udzielić informacji", 0, 1},
    {costs, u"Część G - kwota kosztów egzekucyjnych", 0, 1},
};

DrawnPages pagesOf(const _TW1 &title, const WindowServices &services)
{
    _WierzycielTW titleCreditor;
    titleCreditor.Load(titleCreditorFile(services.dataPath));
    _Wierzyciel creditor;
    creditor.Load(creditorFile(services.dataPath));
    return titlePages(title, titleCreditorFields(titleCreditor, creditor));
}

void printCopies(const DrawnPages &pages, const QString &name, int copies,
                 const WindowServices &services, QWidget *owner)
{
    WindowPrintUi ui(services, owner);
    PrintTarget target{.documentName = name};
    target.toPage = int(pages.size());
    if (copies > 0)
        printPages(ui, pages, target, copies);
}
} // namespace

void ShowForm(const _TW1 &title, const WindowServices &services, QWidget *owner)
{
    TViewFormBMP view(title.GetListLabel(), services, owner);
    view.ShowImages(pagesOf(title, services));
    if (title.IsApproved())
        view.setPrinting([&] { PrintForm(title, services, &view); });
    else
        view.forbidPrinting(u"Tytuł można wydrukować po zatwierdzeniu (menu \"Status\")"_s);
    view.exec();
}

void PrintForm(const _TW1 &title, const WindowServices &services, QWidget *owner)
{
    TitlePrintDialog dialog(u"Drukowanie: "_s + title.GetListLabel(), settingsKey, copyChoices,
                            false, services, owner);
    if (dialog.exec() == TitlePrintDialog::Print)
        printCopies(pagesOf(title, services), title.GetListLabel(),
                    dialog[authorityCopies] + dialog[obligorCopies], services, owner);
}

void PrintBlankTW1V7(const WindowServices &services, QWidget *owner)
{
    constexpr int version = 7;
    const QString name = u"TW-1(7) - pusty formularz"_s;
    TitlePrintDialog dialog(u"Drukowanie formularza TW-1(7)"_s, settingsKey + u"\\Empty"_s,
                            blankChoices, true, services, owner);
    const int answer = dialog.exec();
    if (answer == QDialog::Rejected)
        return;
    const DrawnPages pages =
        blankTitlePages(version, {.secondObligor = dialog[secondObligor] != 0,
                                  .partCD = dialog[partC] != 0,
                                  .authority = dialog[authority] != 0,
                                  .secondAuthority = dialog[secondAuthority] != 0,
                                  .costs = dialog[costs] != 0,
                                  .partners = dialog[partners],
                                  .positions = dialog[positions]});
    const int copies = dialog[authorityCopies];
    if (answer == TitlePrintDialog::Print)
        return printCopies(pages, name, copies, services, owner);
    TViewFormBMP view(name, services, owner);
    view.ShowImages(pages);
    view.setPrinting([&] { printCopies(pages, name, copies, services, &view); });
    view.exec();
}
