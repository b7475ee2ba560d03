#include "rn/windows/title_export.h"

#include "parties/creditor.h"
#include "parties/title_creditor.h"
#include "platform/files.h"
#include "print/windows/report_display.h"
#include "rn/register_file.h"
#include "titles/electronic_form.h"
#include "titles/windows/export_options.h"
#include "toolkit/prompter.h"

#include <QDir>
#include <QFileInfo>

using namespace Qt::StringLiterals;

namespace
{
ExportReport exportElectronicForm(const _TW1 &title, const WindowServices &services, QWidget *owner)
{
    const ExportReport failed{u"Nie utworzono pliku XML z danymi dla eTW !!!"_s, true};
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
    _WierzycielTW creditor;
    creditor.Load(titleCreditorFile(services.dataPath));
    const ElectronicForm form = electronicForm(title, creditor.fields);
    if (file.isEmpty() || !services.prompter.ReportIOError(writeFile(file, form.xml)))
        return failed;

    services.settings.WriteStrValue(exportOptionsKey, folderName, QFileInfo(file).path());
    if (isExportOptionOn(services.settings, showsFile))
        ShowTextList(services, owner, QString::fromUtf8(form.xml).split(u'\n'), file);
    const QString written =
        u"Zapisano plik XML z danymi dla eTW: "_s + QDir::toNativeSeparators(file);
    if (form.isCompared)
        return {written};
    return {written + u" (struktury nie porównano z wzorem eTW)"_s, true};
}

ExportReport exportToRegister(const _TW1 &title, const WindowServices &services, QWidget *owner)
{
    _Wierzyciel creditor;
    creditor.Load(creditorFile(services.dataPath));
    const auto content = registerFile(RegisterEntry(title), creditor.fields);
    if (!content)
        return {u"Tytuł zawiera znaki, których nie można zapisać w pliku importu"_s, true};
    const QString number = title.value(u"NrTW");
    const QString file = services.prompter.fileToSave(
        owner, {.title = u"Eksport TW ewidencji: %1  do systemu Taxi+"_s.arg(number),
                .folder = documentsFolder(),
                .name = suggestedFileName(number.left(40), u"XML"_s),
                .filters = {u"Pliki  (*.XML)"_s},
                .extension = u"XML"_s});
    if (!file.isEmpty())
        services.prompter.ReportIOError(writeFile(file, *content));
    return {};
}
} // namespace

ExportReport exportTitle(const _TW1 &title, const WindowServices &services, QWidget *owner)
{
    switch (title.version().exportAs) {
    case TitleExport::ElectronicForm: return exportElectronicForm(title, services, owner);
    case TitleExport::RegisterFile: return exportToRegister(title, services, owner);
    case TitleExport::None: break;
    }
    return {};
}
