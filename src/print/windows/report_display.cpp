#include "print/windows/report_display.h"

static constexpr int longestTitle = 80;

void ShowPrintableDoc(const WindowServices &services, QWidget *owner, const QStringList &lines,
                      const QString &caption, const DocPrintProc &proc, int leftMargin,
                      const OptionsMenu &menu, const QString &fileName, const QString &remark)
{
    TFvlt_ed2 viewer(services, owner);
    viewer.setLines(lines, caption);
    viewer.SetDocPrintProc(proc);
    viewer.SetOptionsMenu(menu.caption, menu.menu);
    viewer.setLeftMargin(leftMargin);
    viewer.setFileName(fileName);
    viewer.setRemark(remark);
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
