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
    const auto made = registerFile(entry, creditor.fields);
    if (!made)
        return {u"Tytuł zawiera znaki, których nie można zapisać w pliku importu"_s, true};
    constexpr int longestName = 40;
    const QString number = entry.text(u"P5");
    const QString file = services.prompter.fileToSave(
        owner, {.title = u"Eksport TW ewidencji: %1  do systemu Taxi+"_s.arg(number),
                .folder = documentsFolder(),
                .name = suggestedFileName(number.left(longestName), u"XML"_s),
                .filters = {u"Pliki  (*.XML)"_s},
                .extension = u"XML"_s});
    if (file.isEmpty() || !services.prompter.ReportIOError(writeFile(file, made->content)))
        return {};
    const QString path = QDir::toNativeSeparators(file);
    if (made->cut.isEmpty())
        return {u"Zapisano plik: "_s + path};
    return {u"Zapisano plik ze skróconymi tekstami (%1): %2"_s.arg(made->cut.join(u", "), path),
            true};
}
