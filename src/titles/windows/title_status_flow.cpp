#include "titles/windows/title_status_flow.h"

#include "core/calendar.h"
#include "core/text_tools.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/prompter.h"

#include <QPushButton>

using namespace Qt::StringLiterals;

QString remarkCaption(const TitleStatus &status)
{
    if (status.DtUwg == 0)
        return u"Uwagi: ..."_s;
    return u"Uwagi: "_s + DateToText(status.DtUwg) + u' ' +
           QString(status.Uwagi).replace(u'&', u"&&"_s);
}

bool TitleStatusFlow::approve(TitleStatus &status, const QStringList &missing,
                              QStringList remarks) const
{
    if (!missing.isEmpty())
        remarks.prepend(u"Dla tytułu wykonawczego nie wprowadzono:\n- "_s +
                        missing.join(u"\n- "_s));
    remarks += u"Czy zatwierdzić TW do wydruku ?"_s;
    if (!services_.prompter.MsgBoxYesNo(paragraphs(remarks), {}, {}))
        return false;
    status.SetStatusDate(TitleStatus::Date::Approved, 0, services_.calendar);
    return true;
}

bool TitleStatusFlow::askDate(_TSetP &fields, const QString &caption, PackedDate earliest)
{
    if (date_ == 0)
        date_ = services_.calendar.today();
    if (fields.GetDate(1) == 0)
        fields.SetDate(1, date_);
    TFRPAR1 dialog(fields, 420, caption, services_, window_);
    dialog.ButPomoc->hide();
    dialog.Panel->OnRecordCheck = [&](_TRPar &) {
        return fields.GetDate(1) < earliest ? FieldVerdict(FieldVerdict::WrongValue, 1) : 0;
    };
    return dialog.exec() == QDialog::Accepted;
}

bool TitleStatusFlow::confirm(TitleStatus &status, TitleStatus::Date kind, PackedDate titleDate)
{
    _TSetP fields;
    const bool isReceipt = kind == TitleStatus::Date::ReceiptConfirmed;
    fields.AddField(u"Data"_s, isReceipt ? u"Data przyjęcia przez US"_s : u"Data potwierdzenia"_s,
                    ValueType::DT, 10, 0, 0, TextOption::NP);
    if (!askDate(fields, u"Ewidencja TW"_s, titleDate))
        return false;
    status.SetStatusDate(kind, fields.GetDate(1), services_.calendar);
    return true;
}

bool TitleStatusFlow::remark(TitleStatus &status, PackedDate titleDate)
{
    _TSetP fields = layoutOf<TitleStatus>().MakeSubSet(u"DtUwg Uwagi");
    fields.SetOptions(2, TextOption::NL);
    fields.SetDate(1, status.DtUwg); // whoever only reads the remark keeps it
    fields.SetText(2, status.Uwagi);
    const bool isConfirmed = askDate(fields, u"U W A G I"_s, titleDate);
    const PackedDate date = fields.GetDate(1);
    if (date != status.DtUwg)
        date_ = date;
    if (isConfirmed)
        status.SetStatusDate(TitleStatus::Date::Remark, date, services_.calendar,
                             fields.GetTrimText(2));
    return isConfirmed;
}

bool TitleStatusFlow::withdraw(TitleStatus &status, const QString &number) const
{
    const bool wasReceived = status.IsReceiptConfirmed();
    const QString what = wasReceived ? u" przyjęcia przez US "_s : u" wysłania do US "_s;
    if (!services_.prompter.mayLose(u"Czy wycofać potwierdzenie"_s + what, titles_ + number + u'?',
                                    caption_))
        return false;
    using enum TitleStatus::Date;
    status.ClearStatusDate(wasReceived ? ReceiptConfirmed : Sent);
    return true;
}
