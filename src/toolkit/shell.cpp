#include "toolkit/shell.h"

#include "platform/program_info.h"
#include "toolkit/prompter.h"

#include <QDesktopServices>
#include <QDir>
#include <QUrl>

using namespace Qt::StringLiterals;

void OpenInShell(Prompter &prompter, const QUrl &address)
{
    if (QDesktopServices::openUrl(address))
        return;
    const bool isLetter = address.scheme() == u"mailto"_s;
    const QString shown = address.isLocalFile() ? QDir::toNativeSeparators(address.toLocalFile())
                          : isLetter            ? address.path()
                                                : address.toDisplayString();
    prompter.MsgBoxWarning(isLetter ? u"Nie można uruchomić programu pocztowego. Napisz na adres:"_s
                                    : u"Nie można otworzyć. Otwórz samodzielnie:"_s,
                           shown, programTitle());
}
