#include "toolkit/html_export.h"

#include "toolkit/prompter.h"

using namespace Qt::StringLiterals;

QString AskFile(Prompter &prompter, QWidget *owner, const QString &dialogTitle,
                const QString &folder, const QString &name)
{
    const FileChoice choice{.title = dialogTitle.isEmpty() ? u"Zapis dokumentu w formacie HTML"_s
                                                           : dialogTitle,
                            .folder = folder,
                            .name = name,
                            .filters = {u"Pliki  (*.HTM)"_s},
                            .extension = u"HTM"_s};
    return prompter.fileToSave(owner, choice);
}
