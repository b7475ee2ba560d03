#include "updates/program_updates.h"

#include "core/windows1250.h"
#include "platform/files.h"
#include "platform/program_info.h"

#include <QCryptographicHash>
#include <QDir>

#include <algorithm>

using namespace Qt::StringLiterals;

static QStringList linesOf(const QByteArray &text)
{
    QStringList lines = Windows1250::toText(text).split(u'\n');
    for (QString &line : lines) {
        if (line.endsWith(u'\r'))
            line.chop(1);
    }
    if (lines.last().isEmpty())
        lines.removeLast();
    return lines;
}

RunningVersion RunningVersion::ofThisProgram()
{
    return {readVersionNumber(ProgramVersionText()).value_or(VersionNumber()), programDate()};
}

ProgramUpdates::Check ProgramUpdates::check(const TransferProgress &progress) const
{
    const ListResult result = fetchServerList(downloader_, server_, u"VELTYRT.ver"_s, progress);
    if (!result)
        return {result.transfer};
    const ServerList &list = result.list;
    const bool isOlder = list.version < running_.version || list.date < running_.date;
    return {{}, list, !isOlder && list.date > running_.date, isOlder};
}

ProgramUpdates::Notes ProgramUpdates::notes(const ServerList &list,
                                            const TransferProgress &progress) const
{
    const ServerFile *file = list.file(u"VELTYRT.%1.inf"_s.arg(list.versionText));
    if (!file)
        return {
            {TransferState::NoFile, u"Brak zbioru: VELTYRT.%1.inf"_s.arg(list.versionText), {}}};
    const TransferResult result = fetchListed(downloader_, server_, *file, progress);
    if (!result)
        return {result};
    return {{}, linesOf(result.bytes)};
}

/// The version in "VELTYRT.7.5.455.inf"; of a name without one, "VELT.0.his", that is 0.
static VersionNumber versionInName(const QString &name)
{
    const QString middle = name.section(u'.', 1, -2);
    return readVersionNumber(middle.contains(u'.') ? middle : middle + u".0"_s)
        .value_or(VersionNumber());
}

ProgramUpdates::Notes ProgramUpdates::history(const TransferProgress &progress) const
{
    const ListResult result = fetchServerList(downloader_, server_, u"VELTYRT.ver"_s, progress);
    if (!result)
        return {result.transfer};
    const auto filesEnding = [&](const QString &ending) {
        std::vector<ServerFile> files;
        std::ranges::copy_if(result.list.files, std::back_inserter(files),
                             [&](const ServerFile &f) {
                                 return f.name.startsWith(u"VELT", Qt::CaseInsensitive) &&
                                        f.name.endsWith(ending, Qt::CaseInsensitive);
                             });
        std::ranges::sort(files, std::ranges::greater(),
                          [](const ServerFile &f) { return versionInName(f.name); });
        return files;
    };
    std::vector<ServerFile> files = filesEnding(u".inf"_s);
    const std::vector<ServerFile> older = filesEnding(u".his"_s);
    // A history that sums up all earlier versions takes the place of their notes.
    if (!older.empty() && versionInName(older.front().name) == VersionNumber()) {
        files.resize(std::min<size_t>(files.size(), 1));
        files.push_back(older.front());
    }
    Notes history;
    TransferResult missing{TransferState::NoFile, u"Na serwerze nie ma historii zmian programu."_s};
    for (const ServerFile &file : files) {
        const TransferResult part = fetchListed(downloader_, server_, file, progress);
        if (part.state == TransferState::Stopped)
            return {part};
        if (part)
            history.lines += linesOf(part.bytes);
        else
            missing = part;
    }
    return history.lines.isEmpty() ? Notes{missing} : history;
}

const ServerFile *ProgramUpdates::setupProgram(const ServerList &list)
{
    const auto found = std::ranges::find_if(list.files, [](const ServerFile &file) {
        return file.name.contains(u"setup", Qt::CaseInsensitive) &&
               file.name.endsWith(u".exe", Qt::CaseInsensitive);
    });
    return found == list.files.end() ? nullptr : &*found;
}

TransferResult ProgramUpdates::saveSetup(const ServerList &list, const QString &file,
                                         const TransferProgress &progress) const
{
    const ServerFile *setup = setupProgram(list);
    if (!setup)
        return {TransferState::NoFile, u"Brak programu instalacyjnego na serwerze"_s, {}};
    return downloader_.save(server_.file(setup->name), file, setup->content, progress);
}

TransferResult ProgramUpdates::checkSetup(const ServerList &list, const QString &file)
{
    const ServerFile *setup = setupProgram(list);
    const FileContent content = readFile(file);
    if (setup && !content.problem &&
        QCryptographicHash::hash(content.bytes, QCryptographicHash::Sha256) ==
            setup->content.sha256)
        return {};
    return {TransferState::Damaged, u"Pobrany plik jest niekompletny lub zmieniony: %1"_s.arg(
                                        QDir::toNativeSeparators(file))};
}
