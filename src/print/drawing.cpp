#include "print/drawing.h"

bool PrintDrawing(PrintUi &ui, const Drawing &drawing, PrintTarget &target, bool ask)
{
    target.orientation = drawing.orientation;
    for (bool isAsked = ask;; isAsked = true) {
        _OZE_Graphics job(ui);
        job.Target = target;
        job.SkipDialog = !isAsked;
        if (!job.BeginDoc(drawing.name, drawing.rows))
            return false;
        target = job.Target;
        if (!drawing.fits)
            job.ShrinkToWidth(job.TableWidth);
        if (!drawing.fits || drawing.fits(job)) {
            drawing.draw(job);
            return job.Done();
        }
        job.Discard();
        target.pdfFile.clear(); // else nobody would be asked
    }
}
