// A server on this machine that gives what a test has put on it, and can misbehave: cut a file
// short, send without an end, send elsewhere, or fall silent.
#pragma once

#include "updates/update_server.h"

#include <QCryptographicHash>
#include <QHash>
#include <QTcpServer>
#include <QTcpSocket>
#include <QThread>

#include <memory>
#include <openssl/evp.h>

/// Signs as the maker does.
class TestKey
{
public:
    // The member initialisers have already made context_ and a null key_ when this body runs. The
    // generation then fills key_, so each TestKey is a fresh pair.
    TestKey() { EVP_PKEY_keygen_init(context_.get()), EVP_PKEY_keygen(context_.get(), &key_); }
    ~TestKey() { EVP_PKEY_free(key_); }
    // The destructor frees key_, so a copy would free the same key a second time.
    Q_DISABLE_COPY_MOVE(TestKey)

    QByteArray publicKey() const
    {
        QByteArray bytes(32, 0);
        size_t size = 32;
        EVP_PKEY_get_raw_public_key(key_, reinterpret_cast<unsigned char *>(bytes.data()), &size);
        return bytes;
    }
    QByteArray sign(const QByteArray &text) const
    {
        const std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX *)> context(EVP_MD_CTX_new(),
                                                                          EVP_MD_CTX_free);
        QByteArray bytes(64, 0);
        size_t size = 64;
        // Ed25519 does its own hashing, so no digest is named here, and the whole text is signed
        // in one call.
        EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key_);
        EVP_DigestSign(context.get(), reinterpret_cast<unsigned char *>(bytes.data()), &size,
                       reinterpret_cast<const unsigned char *>(text.constData()),
                       size_t(text.size()));
        // The 64 raw bytes become 88 characters of Base64, which publishText() stores as the
        // ".sig" file.
        return bytes.toBase64();
    }

private:
    std::unique_ptr<EVP_PKEY_CTX, void (*)(EVP_PKEY_CTX *)> context_{
        EVP_PKEY_CTX_new_id(EVP_PKEY_ED25519, nullptr), EVP_PKEY_CTX_free};
    EVP_PKEY *key_ = nullptr;
};

class TestServer : public QObject
{
    Q_OBJECT

public:
    enum Fault { None, CutShort, NoEnd, Silent, SentElsewhere };

    TestServer()
    {
        thread_.start();
        listener_.moveToThread(&thread_);
        // The socket must be opened in the listener's own thread. The blocking call holds the
        // constructor until that is done, so address() can read the port at once. The thread has
        // to be started before, or this call would never return.
        QMetaObject::invokeMethod(
            &listener_,
            [this] {
                listener_.listen(QHostAddress::LocalHost);
                // With listener_ as the context, answer() runs in the listener's thread and reads
                // files and fault there without a lock.
                connect(&listener_, &QTcpServer::newConnection, &listener_, [this] { answer(); });
            },
            Qt::BlockingQueuedConnection);
    }
    ~TestServer() override
    {
        // Closed in the thread it belongs to, while that thread still has an event loop to run the
        // call.
        QMetaObject::invokeMethod(
            &listener_, [this] { listener_.close(); }, Qt::BlockingQueuedConnection);
        thread_.quit();
        thread_.wait();
    }

    TestKey key;
    QHash<QString, QByteArray> files; ///< by path, "/VELTYRT.ver"; not while a transfer runs
    Fault fault = None;

    UpdateServer address() const
    {
        const QString url = QStringLiteral("http://127.0.0.1:%1").arg(listener_.serverPort());
        return {QUrl(url), key.publicKey(), true};
    }
    /// Puts a text on the server, and its signature.
    void publishText(const QString &path, const QByteArray &text)
    {
        files[path] = text;
        files[path + QStringLiteral(".sig")] = key.sign(text);
    }
    /// A version of the program: files, and the signed list of them.
    void publish(const QByteArray &version, const QByteArray &date,
                 const QHash<QString, QByteArray> &content)
    {
        publishList(QStringLiteral("/VELTYRT.ver"), version + "\n" + date + "\n12:30\n", content);
    }
    /// The files of another folder, "/VAT7", and the signed list of them.
    void publishFolder(const QString &folder, const QHash<QString, QByteArray> &content,
                       const QByteArray &date = "2024.05.17")
    {
        publishList(folder + QStringLiteral("/pliki.lf"), "1.0\n" + date + "\n\n", content);
    }

private:
    void publishList(const QString &path, QByteArray list,
                     const QHash<QString, QByteArray> &content)
    {
        // "/VELTYRT.ver" gives "/" and "/BTW/pliki.lf" gives "/BTW/", so the files lie beside
        // their list.
        const QString folder = path.left(path.lastIndexOf(u'/') + 1);
        for (auto file = content.begin(); file != content.end(); ++file) {
            // Nothing is removed first: files of an earlier call stay on the server unless the
            // same path is published again.
            files[folder + file.key()] = file.value();
            const QByteArray hash =
                QCryptographicHash::hash(file.value(), QCryptographicHash::Sha256).toHex();
            // A file "a.bmp" that holds "BM" gives "a.bmp|2|", 64 hex digits and "|". The lines
            // come in the order of the QHash, which no test can count on.
            list += file.key().toLatin1() + '|' + QByteArray::number(file.value().size()) + '|' +
                    hash + "|\n";
        }
        publishText(path, list);
    }

    void answer()
    {
        QTcpSocket *client = listener_.nextPendingConnection();
        connect(client, &QTcpSocket::disconnected, client, &QObject::deleteLater);
        connect(client, &QTcpSocket::readyRead, client, [this, client] {
            const QByteArray request = client->readAll();
            // "GET /a HTTP/1.1" gives "/a". A client that goes through a proxy sends the full
            // address there, and files is then searched for that.
            const QString path = QString::fromLatin1(request.split(' ').value(1));
            // The connection stays open without an answer, so it is the client that has to give
            // up.
            if (fault == Silent)
                return;
            if (fault == SentElsewhere) {
                client->write("HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\n"
                              "Content-Length: 0\r\n\r\n");
            } else if (!files.contains(path)) {
                client->write("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n");
            } else if (fault == NoEnd) {
                // 8 MiB without a Content-Length: the client can't know the size beforehand and
                // has to count what arrives.
                client->write("HTTP/1.1 200 OK\r\n\r\n" + QByteArray(8 << 20, 'x'));
            } else {
                const QByteArray content = files.value(path);
                // CutShort announces the full length but sends one byte less, so "some text" is
                // announced as 9 bytes and arrives as 8.
                client->write(
                    "HTTP/1.1 200 OK\r\nContent-Length: " + QByteArray::number(content.size()) +
                    "\r\n\r\n" + (fault == CutShort ? content.chopped(1) : content));
            }
            // Closes only after everything written above has gone out.
            client->disconnectFromHost();
        });
    }

    QThread thread_;
    QTcpServer listener_;
};
