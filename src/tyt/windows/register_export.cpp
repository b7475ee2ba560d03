#include "tyt/windows/register_export.h"

#include "parties/creditor.h"
#include "platform/files.h"
#include "print/print_target.h"
#include "print/windows/print_dialog.h"
#include "toolkit/prompter.h"

#include <QDir>

using namespace Qt::StringLiterals;

ExportReport exportToRegister(const RegisterEntry &entry, const WindowServices &services,
                              QWidget *owner)
{
    _Wierzyciel creditor;
    if (!services.prompter.ReportIOError(creditor.Load(creditorFile(services.dataPath))))
        return {};
    const auto content = registerFile(entry, creditor.fields);
    if (!content)
        return {u"Tytuł zawiera znaki, których nie można zapisać w pliku importu"_s, true};
    constexpr int longestName = 40;
    const QString number = entry.text(u"P5");
    const QString file = services.prompter.fileToSave(
        owner, {.title = u"Eksport TW ewidencji: %1  do systemu Taxi+"_s.arg(number),
                .folder = documentsFolder(),
                .name = suggestedFileName(number.left(longestName), u"XML"_s),
                .filters = {u"Pliki  (*.XML)"_s},
                .extension = u"XML"_s});
    if (file.isEmpty() || !services.prompter.ReportIOError(writeFile(file, *content)))
        return {};
    return {u"Zapisano plik: "_s + QDir::toNativeSeparators(file)};
}
