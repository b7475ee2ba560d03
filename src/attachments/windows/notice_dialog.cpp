#include "attachments/windows/notice_dialog.h"

#include "titles/title.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/status_line.h"
#include "toolkit/window_services.h"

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

static void proposePeriod(_TSetP &fields, const TitleChange &change)
{
    std::map<PackedDate, double> payments = change.costs.payments;
    for (const NoticeRow &row : change.rows)
        payments.insert(row.payments.begin(), row.payments.end());
    if (payments.empty())
        return;
    fields.SetDate(PaidFrom, payments.begin()->first);
    fields.SetDate(PaidTo, payments.rbegin()->first);
}

std::optional<_TDokumentZaw::Terms> askNoticeTerms(_TSetP &said, const _TW1 &title,
                                                   const TitleChange &change,
                                                   const WindowServices &services, QWidget *owner)
{
    _TSetP fields = said;
    proposePeriod(fields, change);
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
        const bool isFromRefused = from < summary.date || from > change.date;
        if (!isFromRefused && to >= from && to <= change.date)
            return 0;
        dialog.StatusLine->ShowError(0, u"Niedopuszczalna data"_s);
        return {FieldVerdict::AlreadyTold, isFromRefused ? PaidFrom : PaidTo};
    };
    if (dialog.exec() != QDialog::Accepted)
        return {};
    said = fields;
    return _TDokumentZaw::Terms{fields.GetTrimText(Designation), fields.GetDate(PaidFrom),
                                lastDay(fields), fields.GetTrimText(PaymentText)};
}
