#include "updates/server_list.h"

#include "core/dates.h"

#include <QCryptographicHash>
#include <QRegularExpression>

#include <algorithm>
#include <memory>
#include <openssl/evp.h>

using namespace Qt::StringLiterals;

QString ServerList::displayText() const
{
    if (!date)
        return versionText;
    const QString moment = DateToText(date) + (time.isEmpty() ? QString() : u' ' + time);
    return u"%1 (%2)"_s.arg(versionText, moment);
}

const ServerFile *ServerList::file(const QString &name) const
{
    const auto found = std::ranges::find_if(files, [&](const ServerFile &file) {
        return file.name.compare(name, Qt::CaseInsensitive) == 0;
    });
    return found == files.end() ? nullptr : &*found;
}

static bool isPlainName(const QString &name)
{
    static const QRegularExpression plain(u"\\A[A-Za-z0-9_()-][A-Za-z0-9_(). -]{0,99}\\z"_s);
    return plain.match(name).hasMatch() && !name.endsWith(u'.') && !name.endsWith(u' ');
}

static std::optional<ServerFile> readFileLine(const QString &line)
{
    const QStringList parts = line.split(u'|');
    if (parts.size() != 4 || !parts[3].isEmpty() || !isPlainName(parts[0]))
        return {};
    bool isNumber = false;
    const qint64 size = parts[1].toLongLong(&isNumber);
    const QByteArray hash = QByteArray::fromHex(parts[2].toLatin1());
    if (!isNumber || size < 0 || hash.size() != 32 || parts[2].size() != 64)
        return {};
    return ServerFile{parts[0], {size, hash}};
}

std::optional<ServerList> readServerList(const QByteArray &text)
{
    QStringList lines = QString::fromLatin1(text).split(u'\n');
    for (QString &line : lines)
        line = line.trimmed();
    while (!lines.isEmpty() && lines.last().isEmpty())
        lines.removeLast();
    if (lines.size() < 3)
        return {};
    ServerList list;
    const auto version = readVersionNumber(lines[0]);
    list.date = TextToDate(lines[1]);
    if (!version || !list.date)
        return {};
    list.versionText = lines[0];
    list.version = *version;
    list.time = lines[2];
    for (const QString &line : lines.mid(3)) {
        const auto file = readFileLine(line);
        if (!file)
            return {};
        list.files.push_back(*file);
    }
    return list;
}

/// True when the signature (Ed25519, 64 bytes in base64) is one of the key for exactly that text.
static bool isSigned(const QByteArray &text, const QByteArray &signature,
                     const QByteArray &publicKey)
{
    const QByteArray bytes = QByteArray::fromBase64(signature.trimmed());
    if (bytes.size() != 64 || publicKey.size() != 32)
        return false;
    const auto raw = [](const QByteArray &b) {
        return reinterpret_cast<const unsigned char *>(b.constData());
    };
    const std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY *)> key(
        EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, raw(publicKey), 32), EVP_PKEY_free);
    const std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX *)> context(EVP_MD_CTX_new(),
                                                                      EVP_MD_CTX_free);
    return key && context &&
           EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(context.get(), raw(bytes), 64, raw(text), size_t(text.size())) == 1;
}

static TransferResult damaged(const QString &why, const QUrl &url)
{
    return {TransferState::Damaged, why.arg(url.toDisplayString()), {}};
}

TransferResult outdated(const QUrl &list)
{
    return damaged(u"Serwer podał starszy wykaz plików niż poprzednio: %1"_s, list);
}

TransferResult fetchSigned(const Downloader &downloader, const UpdateServer &server,
                           const QString &name, const TransferProgress &progress)
{
    constexpr qint64 largestList = 1 << 20;
    const QUrl url = server.file(name);
    TransferResult text = downloader.read(url, largestList, progress);
    if (!text)
        return text;
    const TransferResult signature = downloader.read(server.file(name + u".sig"_s), 1024, progress);
    if (!signature)
        return signature;
    return isSigned(text.bytes, signature.bytes, server.publicKey)
               ? text
               : damaged(u"Wykaz plików nie ma poprawnego podpisu: %1"_s, url);
}

ListResult fetchServerList(const Downloader &downloader, const UpdateServer &server,
                           const QString &name, const TransferProgress &progress)
{
    const TransferResult text = fetchSigned(downloader, server, name, progress);
    if (!text)
        return {text};
    const auto list = readServerList(text.bytes);
    if (!list)
        return {damaged(u"Nie można odczytać wykazu plików: %1"_s, server.file(name))};
    if (!server.isCurrent(name, list->date))
        return {outdated(server.file(name))};
    return {{}, *list};
}

TransferResult fetchListed(const Downloader &downloader, const UpdateServer &server,
                           const ServerFile &file, const TransferProgress &progress)
{
    const QUrl url = server.file(file.name);
    TransferResult result = downloader.read(url, file.content.size, progress);
    if (result &&
        QCryptographicHash::hash(result.bytes, QCryptographicHash::Sha256) != file.content.sha256) {
        return damaged(u"Pobrany plik jest niekompletny lub zmieniony: %1"_s, url);
    }
    return result;
}
