#include "help/windows/help_window.h"

#include "help/help_texts.h"
#include "platform/data_path.h"
#include "print/windows/report_display.h"
#include "toolkit/window_services.h"
#include "updates/update_server.h"

using namespace Qt::StringLiterals;

void ShowHelp(const QString &topic, const WindowServices &services, QWidget *owner)
{
    TPathVELT tables = services.dataPath;
    tables.SetLevel3(u"GLOB"_s);
    const QStringList lines =
        helpText(topic, {.dataFolder = services.dataPath.GetPath(1),
                         .homeFolder = services.dataPath.GetPath(3),
                         .tablesFolder = tables.GetPath(3),
                         .titlesInfoPage = QStringLiteral(VELT_TITLES_INFO_PAGE),
                         .titlesPage = QStringLiteral(VELT_TITLES_PAGE),
                         .formServer = formServer().folder.host()});
    _TDispPrintDok(services, owner).Show(lines, helpBanner());
}
