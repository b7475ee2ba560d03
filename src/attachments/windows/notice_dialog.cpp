#include "attachments/windows/notice_dialog.h"

#include "titles/title.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/status_line.h"
#include "toolkit/window_services.h"

#include <algorithm>

using namespace Qt::StringLiterals;

enum NoticeField { Designation = 1, PaidFrom, PaidTo, PaymentText };

constexpr QStringView help[] = {
    u"VELT-YRT Zawiadomienie o zmianie wysokości należności pieniężnej.",
    u" ",
    u"Przed wystawianiem zawiadomienia należy dokonać rozliczenia należności ",
    u"na dzień jego sporządzenia.  Przyjęto, że datą otrzymania wpłaty jest ",
    u"data jej zaliczenia na należności. ",
    u" ",
    u"   Przykładowe dane:  ",
    u"  ------------------------------------------------  ",
    u"    Oznaczenie dokumentu: ZNAK/ABC.0000.001.2014",
    u"    Wpłaty zaliczone od : 2015.02.12 ",
    u"    .. do               : (może zostać opuszczona) ",
    u"    Wpłatę otrzymano od : Komornik Sądowy przy Sądzie Rejonowym",
    u"  -----------------------------------------------   ",
    u"    Po użyciu przycisku \"Wykonaj\" zostanie wyświetlony tekst zawiadomienia  ",
    u"    który będzie można wydrukować. ",
};

_TSetP noticeFields()
{
    using enum ValueType;
    using namespace TextOption;
    _TSetP fields;
    fields.AddUnnamedField(u"Oznaczenie dokumentu"_s, S, 40, 0, 20, NPT);
    fields.AddUnnamedField(u"Wpłaty zaliczone od "_s, DT, 10, 0, 0, NPT | NL);
    fields.AddUnnamedField(u"..do "_s, DT, 10, 0, 0, WLD);
    fields.AddUnnamedField(u"Opis wpłaty"_s, S, 80, 0, 64, NPT | NL);
    fields.SetText(PaymentText, u"od ...");
    return fields;
}

/// A single day needs no second one.
static PackedDate lastDay(const _TSetP &fields)
{
    const PackedDate to = fields.GetDate(PaidTo);
    return to == 0 ? fields.GetDate(PaidFrom) : to;
}

std::optional<_TDokumentZaw::Terms> askNoticeTerms(_TSetP &said, const _TW1 &title,
                                                   const TitleChange &change,
                                                   const WindowServices &services, QWidget *owner)
{
    _TSetP fields = said;
    fields.SetDate(PaidFrom, change.firstPaid);
    fields.SetDate(PaidTo, change.lastPaid);
    const _TW1::Summary summary = title.CalcSummary();
    TFRPAR1 dialog(
        fields, 560,
        u"Zmniejszenia należności: %1 z dnia %2"_s.arg(summary.number, DateToText(summary.date)),
        services, owner);
    dialog.SetHeader(u"Data sporządzenia zawiadomienia: "_s + DateToText(change.date));
    for (const QStringView line : help)
        dialog.Help.AddText(line.toString());
    dialog.Panel->OnRecordCheck = [&](_TRPar &) -> FieldVerdict {
        const PackedDate from = fields.GetDate(PaidFrom);
        const PackedDate to = lastDay(fields);
        if (fields.GetTrimText(PaymentText).contains("..."_L1)) {
            dialog.StatusLine->ShowError(0, u"Uzupełnij \"Opis wpłaty\": od kogo ją otrzymano"_s);
            return {FieldVerdict::AlreadyTold, PaymentText};
        }
        const auto refuse = [&](NoticeField field, const QString &reason) -> FieldVerdict {
            dialog.StatusLine->ShowError(0, u"Niedopuszczalna data: "_s + reason);
            return {FieldVerdict::AlreadyTold, field};
        };
        const auto omits = [](PackedDate day) {
            return u"okres nie obejmuje wpłaty z dnia "_s + DateToText(day);
        };
        if (from > change.firstPaid)
            return refuse(PaidFrom, omits(change.firstPaid));
        if (from < std::min(summary.date, change.firstPaid))
            return refuse(PaidFrom, u"tytuł jest z dnia "_s + DateToText(summary.date));
        if (to < change.lastPaid)
            return refuse(PaidTo, omits(change.lastPaid));
        if (to > change.date)
            return refuse(PaidTo, u"zawiadomienie jest z dnia "_s + DateToText(change.date));
        return 0;
    };
    if (dialog.exec() != QDialog::Accepted)
        return {};
    said = fields;
    return _TDokumentZaw::Terms{fields.GetTrimText(Designation), fields.GetDate(PaidFrom),
                                lastDay(fields), fields.GetTrimText(PaymentText)};
}
