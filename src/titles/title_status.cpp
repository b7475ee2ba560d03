#include "titles/title_status.h"

#include "core/calendar.h"

PackedDate &TitleStatus::dateOf(Date kind)
{
    switch (kind) {
    case Date::Approved: return DtZatw;
    case Date::Sent: return DtWys;
    case Date::ReceiptConfirmed: return DtPotw;
    case Date::Remark: break;
    }
    return DtUwg;
}

void TitleStatus::SetStatusDate(Date kind, PackedDate date, const Calendar &calendar,
                                const QString &remark)
{
    dateOf(kind) = date != 0 ? date : calendar.today();
    if (kind == Date::Remark)
        Uwagi = remark.left(32);
}

void TitleStatus::ClearStatusDate(Date kind)
{
    dateOf(kind) = 0;
    if (kind == Date::Remark)
        Uwagi.clear();
}

TitleCommands titleCommands(const TitleStatus &status)
{
    const bool isEdited = !status.IsApproved();
    const bool isSent = status.IsSent();
    return {.edit = isEdited,
            .returnToEditing = !isEdited && !isSent,
            .confirmSending = !isEdited && !isSent,
            .confirmReceipt = !isEdited && isSent && !status.IsReceiptConfirmed(),
            .withdraw = !isEdited && isSent};
}
