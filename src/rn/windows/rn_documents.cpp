#include "rn/windows/rn_documents.h"

#include "print/windows/report_display.h"
#include "rn/calc_code.h"
#include "rn/rn_document_file.h"
#include "toolkit/prompter.h"

#include <algorithm>

using namespace Qt::StringLiterals;

bool isEmpty(const _DokRN1 &document)
{
    _DokRN1 empty;
    empty.showsInstalments = document.showsInstalments;
    empty.shown().header = document.shown().header;
    const auto text = writeDocument(document);
    return text && text == writeDocument(empty);
}

_DokRN1 newDocument(CalcCode code)
{
    code.schedule = false;
    code.writeOffColumns = false;
    code.refundColumns = false;
    _DokRN1 document;
    document.main.header.KWF = code.text();
    return document;
}

std::optional<QByteArray> documentText(_DokRN1 document, WriteFor purpose)
{
    if (purpose != WriteFor::File &&
        CalcCode::of(document.shown().header.KWF).funds == FundMode::CP)
        document.removePublicLawAttachments();
    return writeDocument(purpose == WriteFor::Others ? Anonymized(std::move(document)) : document);
}

static bool hasTitles(const _DokRN1 &document)
{
    return std::ranges::any_of(document.keptLines, [](const _DokRN1::KeptLines &kept) {
        return kept.text.toUpper().contains("<TW_1");
    });
}

void showCopyForOthers(const _DokRN1 &document, const QStringList &lines, const QString &caption,
                       const WindowServices &services, QWidget *window)
{
    if (hasTitles(document))
        services.prompter.MsgBoxWarning(u"Tytuły wykonawcze TW-1 nie zostały zapisane w pliku,"_s,
                                        u"ponieważ zawierają dane osobowe."_s,
                                        u"Zapis bez danych osobowych"_s);
    ShowTextList(services, window, lines, caption);
}
