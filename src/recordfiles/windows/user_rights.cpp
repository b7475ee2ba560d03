#include "recordfiles/windows/user_rights.h"

#include "toolkit/prompter.h"

using namespace Qt::StringLiterals;

bool UserRights::allows(int operation) const
{
    return !isChecked || hasAll ||
           (operation >= 1 && operation <= rights.size() && rights[operation - 1] == u'1');
}

bool UserRights::Check(int operation, Prompter &prompter, QWidget *owner) const
{
    if (allows(operation))
        return true;
    prompter.MessQuestAskOwned(
        owner,
        u"Użytkownik: '%1'\n\r\n\rNie posiada uprawnień do wykonania "
        "operacji:\n\r\n\r'%2' !"_s.arg(userName, operations.value(operation - 1)),
        u"! ! !  U w a g a  ! ! !"_s, u"OK"_s, 1, MessageIcon::Warning);
    return false;
}
