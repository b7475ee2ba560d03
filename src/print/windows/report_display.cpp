#include "print/windows/report_display.h"

static constexpr int longestTitle = 80;

void ShowPrintableDoc(const WindowServices &services, QWidget *owner, const PrintableDoc &document)
{
    TFvlt_ed2 viewer(services, owner);
    viewer.setLines(document.lines, document.caption);
    viewer.SetDocPrintProc(document.print);
    viewer.SetOptionsMenu(document.options.caption, document.options.menu);
    viewer.setLeftMargin(document.leftMargin);
    viewer.setFileName(document.fileName);
    viewer.setRemark(document.remark);
    viewer.setWindowState(Qt::WindowMaximized);
    viewer.exec();
}

_TDispPrintDok::_TDispPrintDok(const WindowServices &services, QWidget *owner)
    : services_(services)
    , owner_(owner)
{
}

void _TDispPrintDok::ShowDoc(const QStringList &lines, const QString &title,
                             const DocPrintProc &proc)
{
    TFvlt_ed2 viewer(services_, owner_);
    viewer.setLines(lines, title.left(longestTitle));
    viewer.SetDocPrintProc(proc);
    viewer.AutoSize();
    viewer.exec();
}

void _TDispPrintDok::ShowAt(const WindowPlace &place, const QStringList &lines,
                            const QString &title, bool allowEdit)
{
    TFvlt_ed2 viewer(services_, owner_);
    viewer.setLines(lines, title.left(longestTitle));
    viewer.allowEditing(allowEdit);
    viewer.AutoSize();
    viewer.SetBoundsRequest(place);
    viewer.exec();
}

void _TDispPrintDok::PrintList(const QStringList &lines, const QString &title)
{
    WindowPrintUi ui(services_, owner_);
    const QString name = title.left(longestTitle);
    _OZE job(ui, name, visibleWidth(lines));
    job.expectLines(lines);
    job.Target.orientation = OrientationForWidth(visibleWidth(lines));
    if (job.BeginPrint(name, int(lines.size())))
        PrintLines(lines, job);
}
