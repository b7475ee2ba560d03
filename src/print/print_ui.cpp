/*
 * Ends the output, then either reports the problem or announces the finished PDF file.
 */
#include "print/print_ui.h"

bool PrintUi::finish(PrintOutput &output, const PrintTarget &target)
{
    const QString problem = output.finish();
    if (!problem.isEmpty())
        report(problem);
    else if (!target.pdfFile.isEmpty())
        saved(target.pdfFile);
    return problem.isEmpty();
}
