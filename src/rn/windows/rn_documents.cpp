#include "rn/windows/rn_documents.h"

#include "print/windows/report_display.h"
#include "rn/calc_code.h"
#include "rn/rn_document_file.h"
#include "toolkit/prompter.h"

#include <algorithm>

using namespace Qt::StringLiterals;

/// The code and the header stay.
static _DokRN1 emptied(const _DokRN1 &document)
{
    _DokRN1 empty;
    empty.showsInstalments = document.showsInstalments;
    empty.shown().header = document.shown().header;
    return empty;
}

static bool isEmpty(const _DokRN1 &document)
{
    const auto text = writeDocument(document);
    return text && text == writeDocument(emptied(document));
}

static std::optional<QByteArray> write(_DokRN1 document, WriteFor purpose)
{
    const auto code = CalcCode::parse(document.shown().header.KWF);
    if (purpose != WriteFor::File && code && code->funds == FundMode::CP)
        document.removePublicLawAttachments();
    return writeDocument(purpose == WriteFor::Others ? Anonymized(std::move(document)) : document);
}

static DocumentRoutines::Shown show(const RnDocumentView &view, QByteArrayView text)
{
    const auto [document, badLine, refusedLine] = readDocument(text);
    if (!document)
        return {false, u"Uszkodzony wiersz: %1."_s.arg(badLine)};
    view.show(*document);
    const QString refused = u"Nie można odczytać wartości w wierszu %1 pliku"_s.arg(refusedLine);
    return {true, refusedLine == 0 ? QString() : refused};
}

static bool hasTitles(const _DokRN1 &document)
{
    return std::ranges::any_of(document.keptLines, [](const _DokRN1::KeptLines &kept) {
        return kept.text.toUpper().contains("<TW_1");
    });
}

/// A new document has the view of the one before, without instalments, write-offs and refunds.
static void clear(const RnDocumentView &view)
{
    CalcCode code = CalcCode::of(view.document().shown().header.KWF);
    code.schedule = false;
    code.writeOffColumns = false;
    code.refundColumns = false;
    _DokRN1 document;
    document.main.header.KWF = code.text();
    view.show(document);
}

static void showCopy(const _DokRN1 &document, const QStringList &lines, const QString &caption,
                     const WindowServices &services, QWidget *window)
{
    if (hasTitles(document))
        services.prompter.MsgBoxWarning(u"Tytuły wykonawcze TW-1 nie zostały zapisane w pliku,"_s,
                                        u"ponieważ zawierają dane osobowe."_s,
                                        u"Zapis bez danych osobowych"_s);
    ShowTextList(services, window, lines, caption);
}

DocumentRoutines documentRoutines(const RnDocumentView &view, const WindowServices &services,
                                  QWidget *window)
{
    return {
        .write = [view](WriteFor purpose) { return write(view.document(), purpose); },
        .show = [view](QByteArrayView text) { return show(view, text); },
        .clear = [view] { clear(view); },
        .isEmpty = [view] { return isEmpty(view.document()); },
        .isReadable = view.isReadable,
        .isChanged = view.isChanged,
        .forgetChanges = view.forgetChanges,
        .showText =
            [=](const QStringList &lines, const QString &caption) {
                showCopy(view.document(), lines, caption, services, window);
            },
    };
}
