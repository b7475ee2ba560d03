#include "printouts/windows/title_display.h"

#include "parties/title_creditor.h"
#include "print/windows/form_view.h"
#include "print/windows/print_dialog.h"
#include "printouts/title_pages.h"
#include "printouts/windows/title_print_dialog.h"
#include "titles/title.h"
#include "toolkit/prompter.h"

using namespace Qt::StringLiterals;

namespace
{
const QString settingsKey = u"VeltYRT\\TW1\\Drukarka"_s;

constexpr TitlePrintChoice copyChoices[] = {
    {u"Lba_Egz", u"Egzemplarze dla organu egzekucyjnego", 1, 99},
    {u"Lba_Egz_Odpis", u"Odpisy dla zobowiązanego", 1, 99},
};
constexpr TitlePrintChoice blankChoices[] = {
    {u"Lba_Egz", u"Liczba egzemplarzy", 1, 99},
    {u"Lba_E", u"Liczba bloków należności (D.1 ... D.n)", 5, 99, &BlankTitle::positions},
    {u"Lba_C", u"Liczba wspólników spółki (część B)", 0, 20, &BlankTitle::partners},
    {u"Dane_A2", u"Część A.2 - małżonek odpowiedzialny solidarnie", 0, 1,
     &BlankTitle::secondObligor},
    {u"Dane_D", u"Część C - zobowiązany, u którego powstał obowiązek", 0, 1, &BlankTitle::partCD},
    {u"Dane_G1", u"Część F.1 - oznaczenie organu lub organów", 0, 1, &BlankTitle::authority},
    {u"Dane_G2", u"Część F.2 - organ, który może udzielić informacji", 0, 1,
     &BlankTitle::secondAuthority},
    {u"Dane_H", u"Część G - kwota kosztów egzekucyjnych", 0, 1, &BlankTitle::costs},
};

/// None when the creditor cannot be read, which is told.
DrawnPages pagesOf(const _TW1 &title, const WindowServices &services)
{
    const TitleCreditor creditor = titleCreditor(services.dataPath);
    return services.prompter.ReportIOError(creditor.problem)
               ? titlePages(title, titleCreditorFields(creditor.data))
               : DrawnPages();
}

bool printCopies(const DrawnPages &pages, const QString &name, int copies,
                 const WindowServices &services, QWidget *owner)
{
    WindowPrintUi ui(services, owner);
    PrintTarget target{.documentName = name};
    target.toPage = int(pages.size());
    return copies > 0 && printPages(ui, pages, target, copies);
}
} // namespace

void ShowForm(const _TW1 &title, const WindowServices &services, QWidget *owner)
{
    const DrawnPages pages = pagesOf(title, services);
    if (pages.empty())
        return;
    TViewFormBMP view(title.GetListLabel(), services, owner);
    view.ShowImages(pages);
    if (title.IsApproved())
        view.setPrinting([&] { PrintForm(title, services, &view); });
    else
        view.forbidPrinting(u"Tytuł można wydrukować po zatwierdzeniu (menu \"Status\")"_s);
    view.exec();
}

void PrintForm(const _TW1 &title, const WindowServices &services, QWidget *owner)
{
    const DrawnPages pages = pagesOf(title, services);
    if (pages.empty())
        return;
    TitlePrintDialog dialog(u"Drukowanie: "_s + title.GetListLabel(), settingsKey, copyChoices,
                            false, services, owner);
    if (dialog.exec() == TitlePrintDialog::Print)
        printCopies(pages, title.GetListLabel(), dialog[copyChoices[0]] + dialog[copyChoices[1]],
                    services, owner);
}

void PrintBlankTW1V7(const WindowServices &services, QWidget *owner)
{
    const QString name = newestTitleLabel() + u" - pusty formularz"_s;
    bool isPrinted = false;
    while (!isPrinted) { // whoever has looked at the form may want it otherwise
        TitlePrintDialog dialog(u"Drukowanie formularza "_s + newestTitleLabel(),
                                settingsKey + u"\\Empty"_s, blankChoices, true, services, owner);
        const int answer = dialog.exec();
        if (answer == QDialog::Rejected)
            return;
        BlankTitle wanted;
        for (const TitlePrintChoice &choice : blankChoices)
            if (choice.part)
                wanted.*choice.part = dialog[choice];
        const DrawnPages pages = blankTitlePages(newestTitleVersion, wanted);
        const auto print = [&](QWidget *window) {
            isPrinted = printCopies(pages, name, dialog[blankChoices[0]], services, window);
        };
        if (answer == TitlePrintDialog::Print)
            return print(owner);
        TViewFormBMP view(name, services, owner);
        view.ShowImages(pages);
        view.setPrinting([&] { print(&view); });
        view.exec();
    }
}
