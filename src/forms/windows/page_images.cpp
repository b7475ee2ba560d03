#include "forms/windows/page_images.h"

#include "core/windows1250.h"
#include "platform/files.h"
#include "print/form_definition.h"
#include "toolkit/prompter.h"
#include "toolkit/window_services.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;

/// A definition has the name among other things, which must not begin in it.
static QString nameInDefinition(QString name)
{
    static constexpr QStringView signs = u"[]<>|:";
    for (QChar &letter : name)
        if (signs.contains(letter) || !Windows1250::canHold(letter))
            letter = u'_';
    return name;
}

QString bringPageImage(const QString &image, const QString &folder, const WindowServices &services,
                       QWidget *window)
{
    Prompter &prompter = services.prompter;
    const QFileInfo source(image);
    const QString name = nameInDefinition(source.fileName());
    const FileContent content = readFile(image);
    if (!prompter.ReportIOError(content.problem))
        return {};
    if (readPageImage(content.bytes).isNull()) {
        prompter.MsgBoxError(u"Nie można wczytać obrazu z pliku:"_s, image,
                             u"Dodawanie strony formularza"_s);
        return {};
    }
    const QString target = folder + u'/' + name;
    const QString caption = u"Kopiowanie obrazu do foldera \"formularza\""_s;
    if (CheckFileExists(target)) {
        if (readFile(target).bytes == content.bytes)
            return name;
        if (!prompter.mayWrite(target, caption))
            return {};
    } else if (prompter.MessQuestAskOwned(
                   window,
                   u"W folderze: \r\n%1\r\nnie znaleziono pliku z obrazem: %2 !\r\n\r\n"
                   "Czy przekopiować plik z foldera: \r\n%3\r\ndo foldera: \r\n%1 ?"_s.arg(
                       folder, name, source.path()),
                   caption, u"T a k|N i e"_s, 1, MessageIcon::Warning, true) != 1) {
        return {};
    }
    return prompter.ReportIOError(writeFile(target, content.bytes)) ? name : QString();
}
