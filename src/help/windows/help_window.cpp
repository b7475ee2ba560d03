#include "help/windows/help_window.h"

#include "help/help_texts.h"
#include "platform/data_path.h"
#include "print/windows/report_display.h"
#include "toolkit/window_services.h"

using namespace Qt::StringLiterals;

void ShowHelp(const QString &topic, const WindowServices &services, QWidget *owner)
{
    TPathVELT tables = services.dataPath;
    tables.SetLevel3(u"GLOB"_s);
    const QStringList lines = helpText(topic, {services.dataPath.GetPath(3), tables.GetPath(3)});
    _TDispPrintDok(services, owner).Show(lines, helpBanner());
}
