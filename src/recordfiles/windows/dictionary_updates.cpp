// Entries are written to their dictionary and deleted there: all that was asked for or nothing, and
// never over what another user has changed since it was read.
#include "recordfiles/windows/dictionary_window.h"
#include "toolkit/progress_panel.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

// Carries out the commands that insert, replace and delete entries. AktualizujDic leads each
// through one order: rights, reading the entries into list_, a question, writing through gateway_,
// and the follow-up in entriesWritten. The three writing methods tell their own result in the
// status line and return whether the follow-up may run.
static bool isOfContractors(const QString &dictionary)
{
    return dictionary == "DOS"_L1 || dictionary == "KONT"_L1 || dictionary == "KONTR"_L1;
}

bool TFvl_dc3::mayUpdate()
{
    constexpr int anyDictionary = 6;
    constexpr int contractors = 7;
    // Without Rights everything is allowed. Contractors need both rights, and the second is asked
    // about only once the first is granted.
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
    // Deleting a single entry takes its PDF along, so the question says so.
    if (tag == Delete && !takesMany() && pdf_.Exists(currentEntry()))
        question = u"Czy usunąć dokument ze słownika razem z dołączonym dokumentem PDF ?"_s;
    // Inserting loses nothing and goes ahead without a question.
    if (tag != Insert && !services_.prompter.mayLose(question, {}, caption()))
        return;

    constexpr int isLong = 10;
    std::unique_ptr<_PGB> progress;
    // From 11 entries on a panel is shown. It cannot be aborted, as the writing is all or nothing.
    if (list_.Count() > isLong) {
        progress = std::make_unique<_PGB>(this, u"Aktualizacja słownika"_s);
        progress->HideAbort();
        progress->SetMax(list_.Count());
    }
    const auto step = [&] {
        if (progress)
            progress->Step();
    };
    const bool done = tag == Insert    ? insertEntries(step)
                      : tag == Replace ? replaceEntries(step)
                                       : deleteEntries(step);
    // The panel goes before the follow-up, so that it doesn't stand over the window meanwhile.
    progress.reset();
    if (done)
        entriesWritten(tag);
    list_.Clear();
    updateMenus();
}

// --- Writing

void TFvl_dc3::tellFailure()
{
    const int error = dictionary_.file()->store.error();
    if (error != StoreError::Conflict && error != StoreError::None) {
        status_->ShowError(0, BtrStatusText(error));
        return;
    }
    // The table stands on the entry that another user has changed.
    entry_.ClearValues();
    // entry_ only serves to name the record here; what it held before is lost.
    entry_.CopyByName(gateway_.Table.Fields);
    status_->ShowError(0, u"Konflikt - zmieniono rekord: "_s + gateway_.nameOf(entry_));
}

bool TFvl_dc3::insertEntries(const _TTransG::Progress &progress)
{
    const int count = gateway_.InsertList(list_, progress);
    if (count == 0) {
        // A count of 0 has two causes: a key that is already in the dictionary, or a failure of
        // the store.
        if (gateway_.outcome() == _TTransG::Taken)
            status_->ShowError(FieldVerdict::IsRegistered);
        else
            tellFailure();
        return false;
    }
    status_->ShowInfo(u"  Do słownika wprowadzono: (%1 poz.) !"_s.arg(count));
    return count == list_.Count();
}

bool TFvl_dc3::replaceEntries(const _TTransG::Progress &progress)
{
    const _TTransG::Replaced replaced = gateway_.ReplaceList(list_, progress);
    if (!replaced.ok) {
        tellFailure();
        return false;
    }
    status_->ShowInfo(
        u"  W słowniku zastąpiono: (%1/%2 poz.) !"_s.arg(replaced.found).arg(replaced.written));
    return true;
}

bool TFvl_dc3::deleteEntries(const _TTransG::Progress &progress)
{
    bool isArchived = true;
    // Called by DeleteList for the record on which the table then stands, and notes its result so
    // that a failure can be told from one of the store.
    const auto archive = [&] {
        isArchived = pdf_.Archive({gateway_.Table.position(), gateway_.nameOf(gateway_.Record())});
        return isArchived;
    };
    const int count = gateway_.DeleteList(list_, archive, progress);
    if (count < 0) {
        if (isArchived)
            tellFailure();
        else
            status_->ShowError(0, u"  Nie odłączono pliku PDF."_s);
        return false;
    }
    status_->ShowInfo(u"  Ze słownika usunięto: (%1 poz.) !"_s.arg(count));
    // With nothing deleted there is no follow-up, though it isn't told as an error.
    return count > 0;
}
