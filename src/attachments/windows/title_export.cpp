#include "attachments/windows/title_export.h"

#include "parties/title_creditor.h"
#include "platform/files.h"
#include "print/windows/report_display.h"
#include "titles/electronic_form.h"
#include "titles/windows/export_options.h"
#include "toolkit/prompter.h"
#include "tyt/windows/register_export.h"

#include <QDir>
#include <QFileInfo>

using namespace Qt::StringLiterals;

namespace
{
ExportReport exportElectronicForm(const _TW1 &title, const WindowServices &services, QWidget *owner)
{
    const ExportReport failed{u"Nie utworzono pliku XML z danymi dla eTW !!!"_s, true};
    const TitleCreditor creditor = titleCreditor(services.dataPath);
    if (!services.prompter.ReportIOError(creditor.problem))
        return failed;
    const QString folderName = u"ExportPath_XML"_s;
    QString folder =
        services.settings.ReadStrValue(exportOptionsKey, folderName).value_or(QString());
    if (folder.isEmpty() || !QDir(folder).exists())
        folder = documentsFolder();
    const QString name = suggestedFileName(
        electronicFormName(title, isExportOptionOn(services.settings, namesObligor)), u"xml"_s);

    QString file = QDir(folder).filePath(name);
    if (isExportOptionOn(services.settings, asksForFile))
        file = services.prompter.fileToSave(owner, {.title = u"Eksport tytułu na platformę eTW"_s,
                                                    .folder = folder,
                                                    .name = name,
                                                    .filters = {u"Pliki XML (*.xml)"_s},
                                                    .extension = u"xml"_s});
    else if (!services.prompter.mayWrite(file, u"Eksport tytułu na platformę eTW"_s))
        return failed;
    const ElectronicForm form = electronicForm(title, creditor.data.fields);
    if (file.isEmpty() || !services.prompter.ReportIOError(writeFile(file, form.xml)))
        return failed;

    services.settings.WriteStrValue(exportOptionsKey, folderName, QFileInfo(file).path());
    if (isExportOptionOn(services.settings, showsFile))
        ShowTextList(services, owner, QString::fromUtf8(form.xml).split(u'\n'), file);
    constexpr int longestPath = 60; // what is said behind it must be seen, too
    const QString written = u"Zapisano plik XML z danymi dla eTW: "_s +
                            ShortenPath(QDir::toNativeSeparators(file), longestPath);
    if (form.isCompared)
        return {written};
    return {written + u" (struktury nie porównano z wzorem eTW)"_s, true};
}

} // namespace

ExportReport exportTitle(const _TW1 &title, const WindowServices &services, QWidget *owner)
{
    switch (title.version().exportAs) {
    case TitleExport::ElectronicForm: return exportElectronicForm(title, services, owner);
    case TitleExport::RegisterFile: return exportToRegister(RegisterEntry(title), services, owner);
    case TitleExport::None: break;
    }
    return {};
}
