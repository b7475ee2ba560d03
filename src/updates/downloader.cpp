#include "updates/downloader.h"

#include <QCoreApplication>
#include <QCryptographicHash>
#include <QFileInfo>
#include <QNetworkProxy>
#include <QSaveFile>

#include <curl/curl.h>
#include <memory>

using namespace Qt::StringLiterals;

namespace
{

struct Running {
    const std::function<bool(QByteArrayView)> &sink;
    const TransferProgress &progress;
    qint64 limit;
    qint64 done = 0;
    bool tooLarge = false;
    bool notWritten = false;
    bool stopped = false;
};

size_t takeBytes(char *bytes, size_t size, size_t count, void *data)
{
    auto &running = *static_cast<Running *>(data);
    const qint64 length = qint64(size * count);
    running.done += length;
    running.tooLarge = running.done > running.limit;
    running.notWritten = !running.tooLarge && !running.sink({bytes, length});
    return running.tooLarge || running.notWritten ? 0 : size * count;
}

int tellProgress(void *data, curl_off_t total, curl_off_t done, curl_off_t, curl_off_t)
{
    auto &running = *static_cast<Running *>(data);
    running.stopped = running.progress && !running.progress(done, total);
    return running.stopped ? 1 : 0;
}

TransferState stateOf(CURLcode code, const Running &running)
{
    if (running.stopped)
        return TransferState::Stopped;
    if (running.notWritten)
        return TransferState::NotWritten;
    if (running.tooLarge)
        return TransferState::Damaged;
    switch (code) {
    case CURLE_OK: return TransferState::Done;
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_RESOLVE_PROXY: return TransferState::UnknownServer;
    case CURLE_PEER_FAILED_VERIFICATION:
    case CURLE_SSL_CONNECT_ERROR:
    case CURLE_LOGIN_DENIED:
    case CURLE_REMOTE_ACCESS_DENIED: return TransferState::Refused;
    case CURLE_HTTP_RETURNED_ERROR:
    case CURLE_REMOTE_FILE_NOT_FOUND: return TransferState::NoFile;
    case CURLE_PARTIAL_FILE:
    case CURLE_FILESIZE_EXCEEDED: return TransferState::Damaged;
    default: return TransferState::NoConnection;
    }
}

/// What the system's settings put between this machine and the server, as many offices have it;
/// empty for a direct way.
QByteArray proxyFor(const QUrl &server)
{
    const QNetworkProxy proxy =
        QNetworkProxyFactory::proxyForQuery(QNetworkProxyQuery(server)).value(0);
    if (proxy.hostName().isEmpty())
        return {};
    QUrl url;
    url.setScheme(proxy.type() == QNetworkProxy::Socks5Proxy ? u"socks5h"_s : u"http"_s);
    url.setHost(proxy.hostName());
    url.setPort(proxy.port());
    url.setUserName(proxy.user());
    url.setPassword(proxy.password());
    return url.toEncoded();
}

/// The address as the user may see it: its server and path.
QString shown(const QUrl &url)
{
    return url.toDisplayString(QUrl::RemoveUserInfo | QUrl::RemoveQuery | QUrl::RemoveFragment);
}

TransferResult failure(TransferState state, const QUrl &url, const QString &file = {})
{
    QString text;
    switch (state) {
    case TransferState::Done: return {};
    case TransferState::NotStarted: text = u"Nie można rozpocząć pobierania: %1"_s; break;
    case TransferState::NoConnection: text = u"Brak połączenia z serwerem: %1"_s; break;
    case TransferState::UnknownServer:
        text = u"Brak połączenia z serwerem: %1 - sprawdź ustawienia zapory lub adres serwera"_s;
        break;
    case TransferState::Refused:
        text = u"Serwer odmówił połączenia lub nie można go rozpoznać: %1"_s;
        break;
    case TransferState::NoFile: text = u"Brak zbioru: %1"_s; break;
    case TransferState::Stopped: text = u"Przerwano pobieranie: %1"_s; break;
    case TransferState::Damaged:
        text = u"Pobrany plik jest niekompletny lub zmieniony: %1"_s;
        break;
    case TransferState::NotWritten: text = u"Błąd zapisu do pliku: %2 (%1)"_s; break;
    }
    return {state, text.contains(u"%2") ? text.arg(shown(url), file) : text.arg(shown(url)), {}};
}

} // namespace

TransferResult Downloader::transfer(const QUrl &url, qint64 limit, const Sink &sink,
                                    const TransferProgress &progress) const
{
    static const bool isReady = curl_global_init(CURL_GLOBAL_DEFAULT) == CURLE_OK;
    const std::unique_ptr<CURL, void (*)(CURL *)> curl(isReady ? curl_easy_init() : nullptr,
                                                       curl_easy_cleanup);
    if (!curl)
        return failure(TransferState::NotStarted, url);
    if (url.scheme() != u"https"_s && !(plainAllowed_ && url.scheme() == u"http"_s))
        return failure(TransferState::Refused, url);

    Running running{sink, progress, limit};
    const QByteArray address = url.toEncoded();
    const char *protocols = plainAllowed_ ? "http,https" : "https";
    const auto set = [&](CURLoption option, auto value) {
        return curl_easy_setopt(curl.get(), option, value) == CURLE_OK;
    };
    // Whatever isn't set would be a door left open, so a refusal ends the transfer.
    const bool isSet =
        set(CURLOPT_URL, address.constData()) && set(CURLOPT_PROTOCOLS_STR, protocols) &&
        set(CURLOPT_REDIR_PROTOCOLS_STR, protocols) && set(CURLOPT_FOLLOWLOCATION, 1L) &&
        set(CURLOPT_MAXREDIRS, 5L) && set(CURLOPT_FAILONERROR, 1L) && set(CURLOPT_NOSIGNAL, 1L) &&
        set(CURLOPT_QUICK_EXIT, 1L) && // a stop doesn't wait for the name server
        set(CURLOPT_CONNECTTIMEOUT, long(patience)) && set(CURLOPT_LOW_SPEED_LIMIT, 1L) &&
        set(CURLOPT_LOW_SPEED_TIME, long(patience)) &&
        set(CURLOPT_MAXFILESIZE_LARGE, curl_off_t(limit)) &&
        set(CURLOPT_SSL_OPTIONS, long(CURLSSLOPT_NATIVE_CA)) && set(CURLOPT_NOPROGRESS, 0L) &&
        set(CURLOPT_XFERINFOFUNCTION, &tellProgress) && set(CURLOPT_XFERINFODATA, &running) &&
        set(CURLOPT_WRITEFUNCTION, &takeBytes) && set(CURLOPT_WRITEDATA, &running);
    // Windows fetches some certificates only when it needs them itself, so its setup brings all.
    const QString authorities = QCoreApplication::applicationDirPath() + u"/ca-certificates.crt"_s;
    if (QFileInfo::exists(authorities) && !set(CURLOPT_CAINFO, authorities.toUtf8().constData()))
        return failure(TransferState::NotStarted, url);
    const QByteArray proxy = proxyFor(url);
    if (!isSet || (!proxy.isEmpty() && !set(CURLOPT_PROXY, proxy.constData())))
        return failure(TransferState::NotStarted, url);
    return failure(stateOf(curl_easy_perform(curl.get()), running), url);
}

TransferResult Downloader::read(const QUrl &url, qint64 limit,
                                const TransferProgress &progress) const
{
    QByteArray bytes;
    TransferResult result = transfer(
        url, limit,
        [&](QByteArrayView part) {
            bytes.append(part);
            return true;
        },
        progress);
    if (result)
        result.bytes = bytes;
    return result;
}

TransferResult Downloader::save(const QUrl &url, const QString &file, const ExpectedFile &expected,
                                const TransferProgress &progress) const
{
    QSaveFile target(file);
    if (!target.open(QIODevice::WriteOnly))
        return failure(TransferState::NotWritten, url, file);
    QCryptographicHash hash(QCryptographicHash::Sha256);
    qint64 size = 0;
    const TransferResult result = transfer(
        url, expected.size,
        [&](QByteArrayView part) {
            hash.addData(part.toByteArray());
            size += part.size();
            return target.write(part.data(), part.size()) == part.size();
        },
        progress);
    if (!result)
        return result.state == TransferState::NotWritten ? failure(result.state, url, file)
                                                         : result;
    if (!expected.sha256.isEmpty() && (size != expected.size || hash.result() != expected.sha256))
        return failure(TransferState::Damaged, url);
    return target.commit() ? TransferResult() : failure(TransferState::NotWritten, url, file);
}
