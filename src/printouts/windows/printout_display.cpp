#include "printouts/windows/printout_display.h"

#include "print/windows/drawing_display.h"

void ShowPrintout(const Printout &printout, const WindowServices &services, QWidget *owner)
{
    if (printout.lines.isEmpty())
        return;
    constexpr int leftMargin = 6;
    ShowPrintableDoc(services, owner,
                     {.lines = printout.lines,
                      .caption = printout.caption,
                      .print = printsDrawing(services, printout.drawing),
                      .leftMargin = leftMargin,
                      .fileName = printout.drawing.name,
                      .remark = printout.remark});
}

void PrintPrintout(const Printout &printout, const WindowServices &services, QWidget *owner)
{
    if (printout.lines.isEmpty())
        return;
    WindowPrintUi ui(services, owner);
    PrintTarget target;
    PrintDrawing(ui, printout.drawing, target);
}

bool PrintShownText(const DocPrintRequest &request)
{
    request.job.SetFontStyle(TextStyle::Bold);
    return request.job.BeginPrint(request.documentName, int(request.lines.size()));
}
