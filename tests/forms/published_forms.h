// Forms on a server as their maker publishes them: a signed list of all, and one of each form's
// files.
#pragma once

#include "updates/test_server.h"

inline void publish(TestServer &server, const QString &path, const QByteArray &text)
{
    server.files[path] = text;
    server.files[path + QStringLiteral(".sig")] = server.key.sign(text);
}

/// In a folder on the server, as "vat7.frm".
inline void publishForm(TestServer &server, const QString &folder, const QByteArray &definition)
{
    server.files[QStringLiteral("/%1/vat7.frm").arg(folder)] = definition;
    publish(server, QStringLiteral("/%1/pliki.lf").arg(folder),
            "1.0\n2024.05.17\n\nvat7.frm|" + QByteArray::number(definition.size()) + '|' +
                QCryptographicHash::hash(definition, QCryptographicHash::Sha256).toHex() + "|\n");
}
