/*
 * Makes file names out of document names and finds printers by name. freeFileName builds on
 * suggestedFileName and tries numbers until the folder has no such file. The printer functions
 * work only on the list they are given.
 */
#include "print/print_target.h"

#include "core/polish_letters.h"
#include "platform/files.h"

#include <algorithm>

using namespace Qt::StringLiterals;

QString suggestedFileName(const QString &documentName, const QString &extension)
{
    constexpr QStringView forbidden = u"/\\:*?\"<>|";
    constexpr qsizetype longest = 120; // a folder's limit is 255 bytes
    QString name = documentName.simplified().left(longest);
    // A colon between words only separates them.
    name.replace(u": "_s, u" "_s);
    // Colons are handled before the loop below would make them underscores: "Nota: 5:" becomes
    // "Nota 5".
    if (name.endsWith(u':'))
        name.chop(1);
    for (QChar &c : name) {
        if (c.category() == QChar::Other_Control || forbidden.contains(c))
            c = u'_';
    }
    // Windows drops points and blanks at the end of a name, and elsewhere a point in front hides
    // it.
    while (name.endsWith(u'.') || name.endsWith(u' '))
        name.chop(1);
    // A name of nothing but points ends up empty here and is replaced by "Wydruk".
    while (name.startsWith(u'.'))
        name.remove(0, 1);
    return (name.isEmpty() ? u"Wydruk"_s : name) + u'.' + extension;
}

QString freeFileName(const QDir &folder, const QString &documentName, const QString &extension)
{
    const QString suggested = suggestedFileName(documentName, extension);
    // Takes off the extension and its point, so that the number goes in front of them.
    const QString base = suggested.chopped(extension.size() + 1);
    QString name = suggested;
    for (int number = 2; CheckFileExists(folder.filePath(name)); ++number)
        name = base + u" ("_s + QString::number(number) + u")."_s + extension;
    return name;
}

bool SelectPrinterByName(PrintTarget &target, const QString &name, const PrinterList &printers)
{
    const QString wanted = name.trimmed().isEmpty() ? printers.defaultName : name.trimmed();
    const auto found =
        std::find_if(printers.names.begin(), printers.names.end(),
                     [&](const QString &printer) { return EqualNoCase(printer, wanted); });
    const bool isThere = found != printers.names.end();
    // Takes the list's own spelling, which may differ in case from the name asked for.
    target.printer = isThere ? *found : printers.defaultName;
    return isThere;
}

QString GetDefaultPrinterName(const PrinterList &printers)
{
    return printers.names.isEmpty() ? u"brak zainstalowanych drukarek"_s : printers.defaultName;
}
