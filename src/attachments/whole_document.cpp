#include "attachments/whole_document.h"

#include "rn/calc_code.h"

#include <algorithm>

using namespace Qt::StringLiterals;

void _DokRN1::applyBreaks(bool on)
{
    main.breaks = on ? breaks : std::vector<Break>();
    instalments.breaks = main.breaks;
}

QString _DokRN1::GetStatusText() const
{
    const bool isReadable = HasData(main) && CalcCode::parse(main.header.KWF);
    const auto mark = [](bool isThere, char16_t letter) { return isThere ? letter : u' '; };
    const QChar marks[] = {isReadable ? u'N' : u'?',
                           mark(!instalments.receivables.empty(), u'H'),
                           u' ',
                           mark(debtor.HasData(), u'P'),
                           mark(decision.HasDecision(), u'D'),
                           mark(schedule.HasRows(), u'R'),
                           mark(!reminder.rows.empty(), u'U'),
                           mark(title.HasTitle() || !titles.isEmpty(), u'T')};
    return QString(marks, std::size(marks));
}

QString _DokRN1::GetTypeText() const
{
    const CalcCode code = CalcCode::of(main.header.KWF);
    return fundModeCode(code.funds) + u' ' + benefitCode(code.benefitKind);
}

_DokRN1 Anonymized(_DokRN1 document)
{
    Anonymize(document.main);
    Anonymize(document.instalments);
    document.schedule.Anonymize();
    document.debtor.Anonymize();
    document.reminder.Anonymize();
    document.decision.Anonymize();
    document.title.Anonymize();
    for (_TW1 &title : document.titles)
        title.Anonymize();
    document.sources.clear();
    document.unknownSections.clear();
    return document;
}

/// The rows that are settled, with a header that says on which day.
static RnDocument rowsOn(const _DokRN1 &document, PackedDate date)
{
    RnDocument rows = document.shown();
    if (document.showsInstalments)
        std::erase_if(rows.payments, [date](const Payment &row) { return bookedOn(row) > date; });
    else
        rows.header.DtBr = date;
    return rows;
}

SettledDocument settleOn(const _DokRN1 &document, PackedDate date, const TPLOAG &tables)
{
    return settleDocument(rowsOn(document, date), tables);
}
