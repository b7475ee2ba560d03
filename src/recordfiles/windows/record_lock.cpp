#include "recordfiles/windows/record_lock.h"

#include <QCryptographicHash>
#include <QLockFile>

#include <chrono>

using namespace Qt::StringLiterals;

TSystem_Lock::TSystem_Lock() = default;
TSystem_Lock::~TSystem_Lock() = default;

int TSystem_Lock::Reserve(const QString &name)
{
    constexpr int failed = 2;
    auto lock = std::make_unique<QLockFile>(name);
    // Longer than anyone edits an entry. Whether a program on another computer still runs cannot be
    // known.
    lock->setStaleLockTime(std::chrono::hours(12));
    if (!lock->tryLock())
        return lock->error() == QLockFile::LockFailedError ? _Lock_Top::heldByAnother : failed;
    held_[name] = std::move(lock);
    return 0;
}

bool TSystem_Lock::Release(const QString &name)
{
    return held_.erase(name) > 0;
}

/// A key may hold characters that no file name can.
QString RecordLock::nameOf(const QString &text) const
{
    const QByteArray key = text.toUpper().toUtf8();
    const QByteArray hash = QCryptographicHash::hash(key, QCryptographicHash::Sha1);
    return u"%1.%2.lock"_s.arg(path_, QString::fromLatin1(hash.toHex().first(16)));
}

bool RecordLock::Reserve(const QString &text)
{
    LastError = system_.Reserve(nameOf(text));
    return LastError == 0;
}

void RecordLock::Release(const QString &text)
{
    if (system_.Release(nameOf(text)))
        LastError = 0;
}
