#include "updates/update_server.h"

#include "platform/settings.h"

using namespace Qt::StringLiterals;

QUrl UpdateServer::file(const QString &name) const
{
    QUrl url = folder;
    QString path = url.path();
    if (!path.endsWith(u'/'))
        path += u'/';
    url.setPath(path + name);
    return url;
}

bool UpdateServer::isCurrent(const QString &list, PackedDate date) const
{
    if (!memory)
        return true;
    const QUrl url = file(list);
    const QString place = u"VELTYRT\\Wykazy serwera"_s;
    const QString name = QString(url.host() + url.path()).replace(u'/', u'_');
    const PackedDate last = TextToDate(memory->ReadStrValue(place, name).value_or(QString()));
    if (date > last)
        memory->WriteStrValue(place, name, DateToText(date));
    return date >= last;
}

static UpdateServer serverAt(const QString &address)
{
    UpdateServer server;
    const QUrl url(address, QUrl::StrictMode);
    if (url.scheme() == u"https"_s && url.userInfo().isEmpty())
        server.folder = url;
    server.publicKey = QByteArray::fromBase64(VELT_UPDATE_KEY);
    return server;
}

UpdateServer updateServer()
{
    return serverAt(QStringLiteral(VELT_UPDATE_SERVER));
}

UpdateServer formServer()
{
    return serverAt(QStringLiteral(VELT_FORM_SERVER));
}

QUrl newsAddress()
{
    const QUrl url(QStringLiteral(VELT_NEWS_PAGE), QUrl::StrictMode);
    return url.scheme() == u"https"_s ? url : QUrl();
}

QString noServerHint()
{
    return u"Niedostępne: w tej wersji programu nie podano adresu serwera aktualizacji."_s;
}
