#include "toolkit/document_lock.h"

using namespace Qt::StringLiterals;

QString _Lock_Top::LockInfo(const QString &key) const
{
    constexpr int longestKey = 20;
    if (LastError == 0)
        return {};
    return LastError == heldByAnother
               ? u"wDokument: %1 jest blokowany przez innego użytkownika"_s.arg(
                     key.left(longestKey))
               : u"eBłąd rezerwowania dokumentu: "_s + key.left(longestKey);
}
