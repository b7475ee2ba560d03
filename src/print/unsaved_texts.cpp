#include "print/unsaved_texts.h"

#include "platform/files.h"
#include "platform/settings.h"
#include "print/text_file.h"

#include <QDir>
#include <QFileInfo>

using namespace Qt::StringLiterals;

static const QString place = u"VELTYRT\\Niezapisane teksty"_s;
static const QString files = u"Pliki"_s;

static QStringList named(const TRegistryVELT &settings)
{
    return RegReadStrAlt(settings, place, files).split(u'|', Qt::SkipEmptyParts);
}

void keepUnsavedText(TRegistryVELT &settings, const QString &folder, const QString &fileName,
                     const QStringList &lines)
{
    const QFileInfo wanted(QDir(folder).filePath(fileName));
    QString name = wanted.filePath();
    for (int copy = 2; CheckFileExists(name); ++copy)
        name = u"%1/%2 (%3).%4"_s.arg(wanted.path(), wanted.completeBaseName())
                   .arg(copy)
                   .arg(wanted.suffix());
    if (writeTextFile(name, lines, true).isEmpty())
        settings.WriteStrValue(place, files, (named(settings) << name).join(u'|'));
}

QStringList takeUnsavedTexts(TRegistryVELT &settings)
{
    const QStringList names = named(settings);
    settings.RemoveValue(place, files);
    return names;
}
