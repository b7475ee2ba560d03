#include "printouts/windows/printout_display.h"

#include "print/windows/drawing_display.h"
#include "toolkit/prompter.h"

using namespace Qt::StringLiterals;

static bool hasLines(const Printout &printout, const WindowServices &services)
{
    if (!printout.lines.isEmpty())
        return true;
    services.prompter.MsgBoxWarning(u"Na ten dzień nie ma nic do rozliczenia."_s, {},
                                    u"Karta rozliczenia"_s);
    return false;
}

void ShowPrintout(const Printout &printout, const WindowServices &services, QWidget *owner)
{
    if (!hasLines(printout, services))
        return;
    constexpr int leftMargin = 6;
    ShowPrintableDoc(services, owner, printout.lines, printout.caption,
                     printsDrawing(services, printout.drawing), leftMargin, {},
                     printout.drawing.name);
}

void PrintPrintout(const Printout &printout, const WindowServices &services, QWidget *owner)
{
    if (!hasLines(printout, services))
        return;
    WindowPrintUi ui(services, owner);
    PrintTarget target;
    PrintDrawing(ui, printout.drawing, target);
}

DocPrinted PrintShownText(const DocPrintRequest &request)
{
    request.job.SetFontStyle(TextStyle::Bold);
    return request.job.BeginPrint(request.documentName, int(request.lines.size()))
               ? DocPrinted::Begun
               : DocPrinted::No;
}
