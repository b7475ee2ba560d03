#include "toolkit/document_state.h"

#include "toolkit/prompter.h"

using namespace Qt::StringLiterals;

static constexpr int longestKey = 80;

static QString questionText(_stan_Zestawu_Danych::Leaving question)
{
    switch (question) {
    case _stan_Zestawu_Danych::EndEditing: return u"Czy zakończyć edycję ?"_s;
    case _stan_Zestawu_Danych::EndWork: return u"Czy zakończyć pracę ?"_s;
    case _stan_Zestawu_Danych::StartNewDocument:
        return u"Czy przejść do edycji nowego dokumentu ?"_s;
    case _stan_Zestawu_Danych::FetchDocument: return u"Czy pobrać nowy dokument ?"_s;
    }
    return {};
}

_stan_Zestawu_Danych::_stan_Zestawu_Danych(Prompter &prompter, const QString &caption)
    : prompter_(prompter)
    , caption_(caption)
{
}

_stan_Zestawu_Danych::~_stan_Zestawu_Danych()
{
    ReleaseDok();
}

void _stan_Zestawu_Danych::AttachLock(std::unique_ptr<_Lock_Top> lock)
{
    ReleaseDok();
    lock_ = std::move(lock);
}

void _stan_Zestawu_Danych::Reset()
{
    ReleaseDok();
    key_.clear();
    state_ = New;
    isNew_ = true;
    editable_ = true;
    modified = false;
}

void _stan_Zestawu_Danych::NewDok(const QString &key)
{
    Reset();
    key_ = key.left(longestKey);
}

void _stan_Zestawu_Danych::OpenDok(const QString &key, bool reserve)
{
    NewDok(key);
    if (key_.isEmpty())
        return;
    isNew_ = false;
    reserved_ = reserve && (!lock_ || lock_->Reserve(u'/' + key_));
    editable_ = reserved_;
    state_ = reserved_ ? Opened : reserve ? ReservationRefused : Viewed;
}

void _stan_Zestawu_Danych::SetRegistered()
{
    isNew_ = false;
    modified = false;
    state_ = Opened;
}

void _stan_Zestawu_Danych::ReleaseDok()
{
    if (lock_ && reserved_)
        lock_->Release(u'/' + key_);
    reserved_ = false;
}

bool _stan_Zestawu_Danych::ConfirmLeave(Leaving question)
{
    return key_.isEmpty() || AskUnsaved(question);
}

bool _stan_Zestawu_Danych::AskUnsaved(Leaving question)
{
    if (!modified)
        return true;
    const QString message =
        u"Edytowany DOKUMENT:  %1  po aktualizacji nie został zarejestrowany !\n"_s.arg(key_);
    return prompter_.mayLose(message, questionText(question), caption_);
}

QString _stan_Zestawu_Danych::GetLockInfo() const
{
    return lock_ && state_ == ReservationRefused ? lock_->LockInfo(key_) : QString();
}
