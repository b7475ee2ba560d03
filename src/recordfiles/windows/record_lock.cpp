#include "recordfiles/windows/record_lock.h"

#include <QCryptographicHash>
#include <QLockFile>

#include <chrono>

using namespace Qt::StringLiterals;

RecordLock::RecordLock(const QString &path)
    : path_(path)
{
}

RecordLock::~RecordLock() = default;

bool RecordLock::Reserve(const QString &text)
{
    constexpr int failed = 2;
    const QString key = text.toUpper();
    // A key may hold characters that no file name can.
    const QByteArray name = QCryptographicHash::hash(key.toUtf8(), QCryptographicHash::Sha1);
    auto lock = std::make_unique<QLockFile>(
        u"%1.%2.lock"_s.arg(path_, QString::fromLatin1(name.toHex().first(16))));
    // Longer than anyone edits an entry. Whether a program on another computer still runs cannot be
    // known.
    lock->setStaleLockTime(std::chrono::hours(12));
    if (lock->tryLock()) {
        held_[key] = std::move(lock);
        LastError = 0;
    } else {
        LastError = lock->error() == QLockFile::LockFailedError ? heldByAnother : failed;
    }
    return LastError == 0;
}

void RecordLock::Release(const QString &text)
{
    if (held_.erase(text.toUpper()) > 0)
        LastError = 0;
}
