#include "printouts/windows/printout_display.h"

#include "print/windows/drawing_display.h"
#include "toolkit/prompter.h"

using namespace Qt::StringLiterals;

/// A card of a day on which nothing counts has no page.
static bool hasPages(const Printout &printout, const WindowServices &services)
{
    if (printout.lines.isEmpty())
        services.prompter.MsgBoxWarning(u"Na ten dzień nie ma nic do rozliczenia."_s, {},
                                        u"Karta rozliczenia"_s);
    return !printout.lines.isEmpty();
}

void ShowPrintout(const Printout &printout, const WindowServices &services, QWidget *owner)
{
    if (!hasPages(printout, services))
        return;
    constexpr int leftMargin = 6;
    ShowPrintableDoc(services, owner, printout.lines, printout.caption,
                     printsDrawing(services, printout.drawing), leftMargin, {},
                     printout.drawing.name);
}

void PrintPrintout(const Printout &printout, const WindowServices &services, QWidget *owner)
{
    if (!hasPages(printout, services))
        return;
    WindowPrintUi ui(services, owner);
    PrintTarget target;
    PrintDrawing(ui, printout.drawing, target);
}

DocPrinted PrintShownText(const DocPrintRequest &request)
{
    request.job.SetFontStyle(TextStyle::Bold);
    return request.job.BeginPrint(request.documentName, int(request.lines.size())) ? DocPrinted::Begun
                                                                              : DocPrinted::No;
}
