// The way of an enforcement title through the office: on which days it was approved, registered,
// sent and confirmed, and a remark. Titles of every form keep these dates in their document.
#pragma once

#include "core/row_fields.h"

class Calendar;

struct TitleStatus {
    PackedDate DtZatw = 0; ///< approved
    PackedDate DtZar = 0;  ///< registered
    PackedDate DtWys = 0;  ///< sent
    PackedDate DtPotw = 0; ///< receipt confirmed
    PackedDate DtUwg = 0;  ///< remark
    QString Uwagi;         ///< up to 32 characters
    bool operator==(const TitleStatus &) const = default;

    bool IsApproved() const { return DtZatw != 0; }
    bool IsSent() const { return DtWys != 0; }
    bool IsReceiptConfirmed() const { return DtPotw != 0; }

    enum class Date { Approved = 1, Sent = 2, ReceiptConfirmed = 3, Remark = 4 };
    /// No date means today.
    void SetStatusDate(Date kind, PackedDate date, const Calendar &calendar,
                       const QString &remark = {});
    void ClearStatusDate(Date kind);

private:
    PackedDate &dateOf(Date kind);
};

/// What may be done with a title in its present state.
struct TitleCommands {
    bool edit = false; ///< also approve it
    bool returnToEditing = false;
    bool confirmSending = false;
    bool confirmReceipt = false;
    bool withdraw = false;      ///< the last confirmation; a remark can be made, too
    bool changeNumber = false;  ///< and the date: a changed or further title has its own
    bool editPositions = false; ///< rows can be added and removed
    bool editPeriods = false;   ///< of positions that come from a document
    bool operator==(const TitleCommands &) const = default;
};
/// What follows from the status alone.
TitleCommands titleCommands(const TitleStatus &status);

template <RowOf<TitleStatus> Row, typename Visitor>
void visitFields(Row &row, Visitor &&field)
{
    using enum ValueType;
    field(Field{u"DtZatw", u"Data zatwierdzenia", DT, 10}, row.DtZatw);
    field(Field{u"DtZar", u"Data zarejestrowania", DT, 10}, row.DtZar);
    field(Field{u"DtWys", u"Data wysłania", DT, 10}, row.DtWys);
    field(Field{u"DtPotw", u"Data potw. odbioru", DT, 10}, row.DtPotw);
    field(Field{u"DtUwg", u"Data uwagi", DT, 10}, row.DtUwg);
    field(Field{u"Uwagi", u"Treść uwagi", S, 32}, row.Uwagi);
}
