// Entries are written to their dictionary and deleted there: all that was asked for or nothing, and
// never over what another user has changed since it was read.
#include "recordfiles/windows/dictionary_window.h"
#include "toolkit/progress_panel.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <limits>

using namespace Qt::StringLiterals;

static bool isOfContractors(const QString &dictionary)
{
    return dictionary == "DOS"_L1 || dictionary == "KONT"_L1 || dictionary == "KONTR"_L1;
}

bool TFvl_dc3::mayUpdate()
{
    constexpr int anyDictionary = 6;
    constexpr int contractors = 7;
    return !Rights || (Rights->Check(anyDictionary, services_.prompter, this) &&
                       (!isOfContractors(dictionary_.name()) ||
                        Rights->Check(contractors, services_.prompter, this)));
}

void TFvl_dc3::AktualizujDic(Tag tag)
{
    status_->Clear();
    list_.Clear();
    if (!mayUpdate() || !readEntries(tag) || list_.Count() == 0)
        return;
    QString question = tag == Replace ? questions_.replace : questions_.remove;
    if (tag == Delete && !takesMany() && pdf_.Exists(documentKey()))
        question = u"Czy usunąć dokument ze słownika razem z dołączonym dokumentem PDF ?"_s;
    if (tag != Insert && !services_.prompter.mayLose(question, {}, caption()))
        return;
    if (tag == Replace && !mayBringBack())
        return;

    constexpr int isLong = 10;
    std::unique_ptr<_PGB> progress;
    if (list_.Count() > isLong) {
        progress = std::make_unique<_PGB>(this, u"Aktualizacja słownika"_s);
        progress->HideAbort();
        progress->SetMax(list_.Count());
    }
    const bool done = tag == Insert    ? insertEntries(progress.get())
                      : tag == Replace ? replaceEntries(progress.get())
                                       : deleteEntries(progress.get());
    progress.reset();
    if (done)
        entriesWritten(tag);
    list_.Clear();
    updateMenus();
}

// --- What other users have done meanwhile

/// Case makes no difference in a key.
static QString foldedKey(const QStringList &texts)
{
    return texts.join(u'/').toUpper();
}

void TFvl_dc3::noteVersion(qint64 position, qint64 version)
{
    seen_[{foldedKey(keyTexts()), position}] = version;
}

bool TFvl_dc3::hasSeen(const QString &key) const
{
    const auto first = seen_.lower_bound({key, 0});
    return first != seen_.end() && first->first.first == key;
}

_TTransG::IsCurrent TFvl_dc3::isAsSeen() const
{
    return [this](const TableDesc &stored) {
        const QString key = foldedKey(gateway_.keyTexts(stored.Fields));
        const auto seen = seen_.find({key, stored.position()});
        return seen == seen_.end() ? !hasSeen(key) : seen->second == stored.version();
    };
}

/// An entry that another user has deleted is only written again when this one knows it.
bool TFvl_dc3::mayBringBack()
{
    QStringList deleted;
    for (list_.Rewind(); list_.Next();) {
        if (hasSeen(foldedKey(keyTexts())) && !gateway_.hasKey(keyTexts()))
            deleted += wholeKey();
    }
    constexpr int named = 10;
    const QString keys =
        deleted.first(std::min<qsizetype>(deleted.size(), named)).join(", "_L1) +
        (deleted.size() > named ? u" ... (%1 poz.)"_s.arg(deleted.size()) : QString());
    return deleted.isEmpty() || services_.prompter.mayLose(
                                    u"Inny użytkownik usunął w międzyczasie ze słownika: "_s + keys,
                                    u"Czy wprowadzić ponownie ?"_s, caption());
}

/// What is written is what the user has seen, once all of it is kept.
_TTransG::Progress TFvl_dc3::noting(Versions &written, _PGB *progress)
{
    return [&written, this, &table = gateway_.Table, progress] {
        written[{foldedKey(gateway_.keyTexts(table.Fields)), table.position()}] = table.version();
        if (progress)
            progress->Step();
    };
}

void TFvl_dc3::noteVersions(Versions written)
{
    written.merge(seen_);
    seen_ = std::move(written);
}

void TFvl_dc3::tellFailure()
{
    const int error = dictionary_.file()->store.error();
    if (error != StoreError::Conflict && error != StoreError::None) {
        status_->ShowError(0, BtrStatusText(error));
        return;
    }
    // The table stands on the entry that another user has changed.
    entry_.ClearValues();
    entry_.CopyByName(gateway_.Table.Fields);
    status_->ShowError(0, u"Konflikt - zmieniono rekord: "_s + wholeKey());
}

bool TFvl_dc3::insertEntries(_PGB *progress)
{
    int count = 0;
    bool isThere = false;
    Versions written;
    // Another program may have been faster since the keys were checked.
    const bool kept = dictionary_.file()->store.together([&] {
        for (list_.Rewind(); !isThere && list_.Next();)
            isThere = gateway_.hasKey(keyTexts());
        count = isThere ? 0 : gateway_.InsertList(list_, noting(written, progress));
        return count > 0;
    });
    if (!kept) {
        if (isThere)
            status_->ShowError(FieldVerdict::IsRegistered);
        else
            tellFailure();
        return false;
    }
    noteVersions(std::move(written));
    status_->ShowInfo(u"  Do słownika wprowadzono: (%1 poz.) !"_s.arg(count));
    return count == list_.Count();
}

bool TFvl_dc3::replaceEntries(_PGB *progress)
{
    Versions written;
    const _TTransG::Replaced replaced =
        gateway_.ReplaceList(list_, isAsSeen(), noting(written, progress));
    if (!replaced.ok) {
        tellFailure();
        return false;
    }
    noteVersions(std::move(written));
    status_->ShowInfo(
        u"  W słowniku zastąpiono: (%1/%2 poz.) !"_s.arg(replaced.found).arg(replaced.written));
    return true;
}

bool TFvl_dc3::deleteEntries(_PGB *progress)
{
    int count = 0;
    bool isArchived = true;
    const bool kept = dictionary_.file()->store.together([&] {
        for (list_.Rewind(); list_.Next();) {
            const int deleted = gateway_.DeleteByKey(keyTexts(), isAsSeen());
            isArchived = deleted <= 0 || pdf_.Archive(wholeKey());
            if (deleted < 0 || !isArchived)
                return false;
            count += deleted;
            if (progress)
                progress->Step();
        }
        return true;
    });
    if (!kept) {
        if (isArchived)
            tellFailure();
        else
            status_->ShowError(0, u"  Nie odłączono pliku PDF."_s);
        return false;
    }
    for (list_.Rewind(); list_.Next();) {
        const QString key = foldedKey(keyTexts());
        seen_.erase(seen_.lower_bound({key, 0}),
                    seen_.lower_bound({key, std::numeric_limits<qint64>::max()}));
    }
    status_->ShowInfo(u"  Ze słownika usunięto: (%1 poz.) !"_s.arg(count));
    return count > 0;
}
