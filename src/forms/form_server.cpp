#include "forms/form_server.h"

#include "core/windows1250.h"
#include "platform/files.h"

#include <QDir>
#include <QRegularExpression>

#include <algorithm>

using namespace Qt::StringLiterals;

static const QString listName = u"formularze.lf"_s;

PackedDate dateOfOffer(const QByteArray &text)
{
    return TextToDate(QString::fromLatin1(text.left(text.indexOf('\n'))).trimmed());
}

std::vector<OfferedForm> readOfferedForms(const QByteArray &text)
{
    static const QRegularExpression folderName(u"^[A-Za-z0-9_()-]{1,40}$"_s);
    std::vector<OfferedForm> forms;
    for (const QString &line : Windows1250::toText(text).split(u'\n', Qt::SkipEmptyParts)) {
        QStringList parts = line.trimmed().split(u'|');
        if (parts.size() == 2) // the folder is the id, too
            parts.insert(0, parts.first());
        const OfferedForm form{parts.value(0), parts.value(1), parts.mid(2).join(u'|')};
        const bool isKnown = std::ranges::any_of(
            forms, [&](const OfferedForm &other) { return other.id == form.id; });
        if (folderName.match(form.folder).hasMatch() && folderName.match(form.id).hasMatch() &&
            !isKnown)
            forms.push_back(form);
    }
    return forms;
}

QString folderOfForm(const OfferedForm &form, const QString &localFolder)
{
    return u"%1/F_%2.BTR"_s.arg(localFolder, form.id);
}

UpdateServer FormServer::serverOf(const OfferedForm &form) const
{
    UpdateServer server = server_;
    server.folder = server_.file(form.folder);
    return server;
}

FormServer::Offer FormServer::offered(const QString &localFolder,
                                      const TransferProgress &progress) const
{
    Offer offer{fetchSigned(downloader_, server_, listName, progress)};
    if (!offer.transfer)
        return offer;
    if (!server_.isCurrent(listName, dateOfOffer(offer.transfer.bytes)))
        return {outdated(server_.file(listName))};
    offer.forms = readOfferedForms(offer.transfer.bytes);
    for (OfferedForm &form : offer.forms) {
        const QString folder = folderOfForm(form, localFolder);
        if (!QDir(folder).exists())
            continue;
        const ListResult files = filesOfFolder(downloader_, serverOf(form), progress);
        form.isHere = files && !files.list.files.empty() &&
                      std::ranges::all_of(files.list.files, [&](const ServerFile &file) {
                          return FileByteSize(folder + u'/' + file.name) == file.content.size;
                      });
    }
    return offer;
}

FetchedFiles FormServer::fetch(const OfferedForm &form, const TransferProgress &progress) const
{
    return fetchFolder(downloader_, serverOf(form), {}, progress);
}
