#include "platform/data_path.h"

#include "platform/files.h"

#include <QDir>

#include <optional>

using namespace Qt::StringLiterals;

namespace
{

const auto SystemFolderExt = ".SBD"_L1;
const auto SetFolderExt = ".BTR"_L1;

QString joined(const QString &folder, const QString &name)
{
    return folder.endsWith(u'/') ? folder + name : folder + u'/' + name;
}

/// Takes the last folder off a path when it has the ending and returns its name without it; nothing
/// when a folder further up has that ending.
std::optional<QString> takeFolder(QString &path, QLatin1String ending)
{
    if (path.endsWith(u'/'))
        path.chop(1);
    if (!path.endsWith(ending, Qt::CaseInsensitive))
        return path.contains(ending + u'/', Qt::CaseInsensitive) ? std::nullopt
                                                                 : std::optional(QString());
    const qsizetype separator = path.lastIndexOf(u'/');
    const QString name = path.mid(separator + 1).chopped(ending.size());
    path.truncate(qMax<qsizetype>(0, separator));
    return name;
}

} // namespace

TPathVELT TPathVELT::CreateSub(const QString &subfolder)
{
    TPathVELT path;
    path.subfolder_ = subfolder;
    return path;
}

TPathVELT TPathVELT::CreateParse(const QString &fullPath)
{
    TPathVELT path;
    path.ParsePath(fullPath);
    return path;
}

TPathVELT TPathVELT::CreateFrom(const TPathVELT &source, const QString &descName)
{
    TPathVELT path = CreateSub(source.subfolder_);
    path.SetLevels({source.level(1), source.level(2), source.level(3), descName});
    return path;
}

void TPathVELT::PushLevel(const QString &name)
{
    if (AllLevelsSet())
        return;
    const QString path = QDir::fromNativeSeparators(name);
    levels_[count_++] = path.size() > 1 && path.endsWith(u'/') ? path.chopped(1) : path;
}

void TPathVELT::PopLevel()
{
    if (count_ > 0)
        levels_[--count_].clear();
}

void TPathVELT::SetLevels(const std::array<QString, levelLimit> &names)
{
    for (const QString &name : names) {
        if (name.isEmpty())
            return;
        PushLevel(name);
    }
}

void TPathVELT::SetLevel3(const QString &name)
{
    while (count_ > 2)
        PopLevel();
    PushLevel(name);
}

QString TPathVELT::GetPath(int lastLevel) const
{
    if (level(1).isEmpty() || lastLevel <= 0)
        return {};
    const auto shown = [this](int number) { return number > count_ ? u"*"_s : level(number); };
    QString path = subfolder_.isEmpty() ? level(1) : joined(level(1), subfolder_);
    if (lastLevel >= 2)
        path = joined(path, shown(2) + SystemFolderExt);
    if (lastLevel >= 3)
        path = joined(path, shown(3) + SetFolderExt);
    return lastLevel >= 4 ? DesFileName(path, shown(4)) : path;
}

QString TPathVELT::GetLevelName(int number) const
{
    if (number < 1 || number > count_)
        return {};
    switch (number) {
    case 2: {
        const bool network = level(1).left(1).toUpper() >= u"F" && !subfolder_.isEmpty();
        return (network ? subfolder_ + u'/' : QString()) + level(2) + SystemFolderExt;
    }
    case 3: return level(3) + SetFolderExt;
    default: return level(number);
    }
}

QString TPathVELT::GetDescName() const
{
    return level(4);
}

bool TPathVELT::DataFileExists(const QString &fileName) const
{
    return count_ >= 3 && CheckFileExists(joined(GetPath(3), fileName));
}

bool TPathVELT::DesFileExists(const QString &name) const
{
    return !name.isEmpty() && DataFileExists(name + ".DES"_L1);
}

bool TPathVELT::RecordFileExists(const QString &name) const
{
    return DesFileExists(name) && DataFileExists(name + ".DAT"_L1);
}

bool TPathVELT::ParsePath(const QString &text)
{
    QString path = QDir::fromNativeSeparators(text.trimmed());
    if (path.isEmpty())
        return false;
    if (path.startsWith(u'*'))
        path.remove(0, 1);

    QString base = level(1);
    if (const qsizetype colon = path.indexOf(":/"_L1); colon == 1) {
        base = path.left(2);
        path.remove(0, 3);
    } else if (colon >= 0) {
        return false;
    } else if (path.startsWith(u'/')) {
        base = u"/"_s;
        path.remove(0, 1);
    }

    const std::optional<QString> dataSet = takeFolder(path, SetFolderExt);
    const std::optional<QString> system =
        dataSet ? takeFolder(path, SystemFolderExt) : std::nullopt;
    if (!system)
        return false;
    if (path.endsWith(u'/'))
        path.chop(1);
    *this = CreateSub(path);
    SetLevels({base, *system, *dataSet, {}});
    return true;
}

QString DesFileName(const QString &folder, const QString &name)
{
    const QString file = name.trimmed() + ".DES"_L1;
    return folder.isEmpty() ? file : joined(folder, file);
}
