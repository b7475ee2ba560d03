#include "printouts/windows/printout_display.h"

#include "print/windows/drawing_display.h"

void ShowPrintout(const Printout &printout, const WindowServices &services, QWidget *owner)
{
    if (printout.lines.isEmpty())
        return;
    constexpr int leftMargin = 6;
    ShowPrintableDoc(services, owner, printout.lines, printout.caption,
                     printsDrawing(services, printout.drawing), leftMargin, {},
                     printout.drawing.name);
}

void PrintPrintout(const Printout &printout, const WindowServices &services, QWidget *owner)
{
    if (printout.lines.isEmpty())
        return;
    WindowPrintUi ui(services, owner);
    PrintTarget target;
    PrintDrawing(ui, printout.drawing, target);
}

void PrintText(const QStringList &lines, const QString &name, int leftMargin,
               const WindowServices &services, QWidget *owner)
{
    WindowPrintUi ui(services, owner);
    _OZE job(ui, name, visibleWidth(lines));
    job.SetFontStyle(TextStyle::Bold);
    job.SetLeftMargin(leftMargin);
    job.expectLines(lines);
    if (job.BeginPrint(name, int(lines.size())))
        PrintLines(lines, job);
}
