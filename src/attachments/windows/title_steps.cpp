#include "attachments/windows/title_steps.h"

#include "attachments/document_texts.h"
#include "attachments/title_lacks.h"
#include "attachments/windows/attachment_gate.h"
#include "attachments/windows/changed_papers.h"
#include "rn/calc_code.h"

using namespace Qt::StringLiterals;

TitleBasis titleBasis(ReceivablesWindow &window)
{
    TitleBasis basis{.document = window.document()};
    if (const Settlement *result = window.result())
        basis.terms = result->terms;
    const CalcCode code = CalcCode::of(basis.settled().header.KWF);
    basis.legalTexts = legalTextsOf(code.benefitKind, window.tables());
    return basis;
}

void titleEdited(ReceivablesWindow &window, bool isChanged)
{
    if (isChanged)
        window.changes().note();
    else
        window.changes().forget();
}

template <typename Title>
static QStringList remarks(const Title &title, ReceivablesWindow &window)
{
    QStringList texts = {changesSince(title, window)};
    _DokRN1 document = window.countedDocument();
    document.showsInstalments = false;
    const PackedDate day = title.CalcSummary().date;
    const auto [settled, fault] = settleOn(document, day, window.tables());
    if (settled)
        texts += doubtfulPayments(window, *settled) + lacksOf(basisOf(document, *settled), title);
    else if (texts.first().isEmpty())
        texts += u"Nie można sprawdzić kwot: "_s + fault.whole();
    texts.removeAll(QString());
    return texts;
}

QStringList remarksOn(const _TW1 &title, ReceivablesWindow &window)
{
    return remarks(title, window);
}

QStringList remarksOn(const _TYT &title, ReceivablesWindow &window)
{
    return remarks(title, window);
}
