#include "print/drawing.h"

bool PrintDrawing(PrintUi &ui, const Drawing &drawing, PrintTarget &target, bool ask)
{
    _OZE_Graphics job(ui);
    job.Target = target;
    job.Target.orientation = drawing.orientation;
    job.SkipDialog = !ask;
    if (!job.BeginDoc(drawing.name, drawing.rows))
        return false;
    target = job.Target;
    drawing.draw(job);
    return job.Done();
}
