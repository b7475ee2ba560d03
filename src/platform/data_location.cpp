#include "platform/data_location.h"

#include "platform/folders.h"

#include <QDir>
#include <QFileInfo>
#include <QStandardPaths>
#include <QTemporaryFile>

using namespace Qt::StringLiterals;

namespace
{

const auto programFolder = "VELT"_L1;
const auto dataSet = "YRT_CALC"_L1;

constexpr QStringView subFolders[] = {
    u"GLOB",    u"DANE",    u"DSK",     u"TW",      u"TW_Wz",   u"TW-1",    u"TW-1(2)",
    u"TW-1(3)", u"TW-1(4)", u"TW-1(6)", u"TW-1(5)", u"TW-1(7)", u"TW-1_Wz",
};

#ifdef Q_OS_WIN
/// Old versions kept their data beside the program, which Windows diverts to a folder of the user.
QStringList olderPlaces()
{
    const QString localData = qEnvironmentVariable("LOCALAPPDATA").trimmed();
    QStringList places;
    for (const QString &folder :
         {u"Program Files (x86)"_s, u"Pliki programów (x86)"_s, u"Program Files"_s}) {
        if (!localData.isEmpty())
            places += localData + u"/VirtualStore/"_s + folder;
        places += u"c:/"_s + folder;
    }
    return places;
}
#endif

/// Tried out, because Windows refuses more than a folder's attributes say.
bool canWriteIn(const QString &folder)
{
    return QTemporaryFile(QDir(existingName(folder)).filePath(u"XXXXXX.tmp"_s)).open();
}

QString systemPath(const DataPlaces &places)
{
    if (!places.chosen.isEmpty())
        return QDir(places.chosen).absolutePath();
    for (const QString &place : places.olderVersions) {
        const QString folder = QDir(place).filePath(programFolder);
        const QString data = QDir(folder).filePath(dataSet + ".SBD"_L1);
        if (CheckFolderExists(data) && canWriteIn(data))
            return folder;
    }
    return QDir(places.user).filePath(programFolder);
}

bool othersMayWriteIn(const QString &folder)
{
    return QFile::permissions(existingName(folder)) & (QFile::WriteGroup | QFile::WriteOther);
}

/// The folder has copies of documents that lie in guarded folders. Where an office shares it,
/// others keep their way to its common files.
void guardCopies(const QString &folder, bool isShared)
{
    if (!isShared)
        hideFromOthers(folder);
    for (const QFileInfo &copy : QDir(folder).entryInfoList({u"DeskDok*.txt"_s}, QDir::Files))
        hideFromOthers(copy.filePath());
}

} // namespace

DataPlaces DataPlaces::ofThisUser()
{
    const QString chosen = qEnvironmentVariable("VELT_DATA").trimmed();
#ifdef Q_OS_WIN
    return {chosen, olderPlaces(), QDir::homePath()};
#else
    return {chosen, {}, QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation)};
#endif
}

DataLocation::DataLocation(const DataPlaces &places)
    : isChosen_(!places.chosen.isEmpty())
    , systemPath_(systemPath(places))
{
    path_.SetLevels({systemPath_, dataSet, u"DANE"_s, {}});
}

FileProblem DataLocation::CreateDataSetFolders() const
{
    QStringList folders = {systemPath_, dataSetFolder()};
    for (const QStringView name : subFolders)
        folders += folder(name);

    // An office has let others write in what was there before the program made anything.
    bool isShared = othersMayWriteIn(QFileInfo(systemPath_).path());
    QDir().mkpath(QFileInfo(systemPath_).path());
    for (const QString &folder : folders) {
        const bool isNew = !CheckFolderExists(folder);
        const QFileInfo parts(folder);
        if (isNew) {
            if (const FileProblem problem = MakeDir(parts.path(), parts.fileName()))
                return problem;
        } else {
            removeUnfinished(folder);
            isShared = othersMayWriteIn(folder);
        }
        // Some systems let a group write in each new folder, also in those of a single user.
        if (folder == DeskFolderPath())
            guardCopies(existingName(folder), isShared && (isChosen_ || !isNew));
    }
    return {};
}

QString DataLocation::folder(QStringView name) const
{
    TPathVELT path = path_;
    path.SetLevel3(name.toString());
    return path.GetPath(3);
}
