#include "print/windows/drawing_display.h"

#include "toolkit/prompter.h"

using namespace Qt::StringLiterals;

DocPrintProc printsDrawing(const WindowServices &services, Drawing drawing)
{
    return [&prompter = services.prompter,
            drawing = std::move(drawing)](const DocPrintRequest &request) {
        _OZE &text = request.job;
        if (!request.edited) {
            PrintDrawing(request.ui, drawing, text.Target, !request.toPdf);
            return false;
        }
        const int answer = prompter.MessQuestAsk(
            u"Uwaga - Na przeglądanym dokumencie dokonano modyfikacji treści !\r\n\r\nCzy "
            "wydrukować dokument z uwzględnieniem dokonanych modyfikacji ?"_s,
            u"-=-   Drukowanie zmodyfikowanego dokumentu   -=-"_s, u"T a k|N i e"_s, 1,
            MessageIcon::Warning, true);
        return answer == 1 && text.BeginPrint(request.documentName, int(request.lines.size()));
    };
}
