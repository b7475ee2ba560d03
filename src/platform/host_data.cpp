#include "platform/host_data.h"

#include <QHostInfo>
#include <QNetworkInterface>

HostData GetHostData()
{
    HostData host{QHostInfo::localHostName(), {}};
    for (const QHostAddress &address : QNetworkInterface::allAddresses())
        if (address.protocol() == QAbstractSocket::IPv4Protocol && !address.isLoopback())
            host.address = address.toString();
    return host;
}

QString loginName()
{
    return qEnvironmentVariable("USERNAME", qEnvironmentVariable("USER"));
}
