#include "attachments/windows/title_steps.h"

#include "attachments/document_texts.h"
#include "attachments/title_lacks.h"
#include "attachments/windows/attachment_gate.h"
#include "attachments/windows/changed_papers.h"
#include "core/text_tools.h"
#include "rn/calc_code.h"
#include "rn/windows/receivables_window.h"
#include "toolkit/prompter.h"

using namespace Qt::StringLiterals;

TitleBasis titleBasis(ReceivablesWindow &window)
{
    TPLOAG &tables = window.tables();
    InitDocTextTemplates(tables);
    TitleBasis basis{.document = window.document()};
    if (const Settlement *result = window.result())
        basis.terms = result->terms;
    const CalcCode code = CalcCode::of(basis.settled().header.KWF);
    basis.legalTexts = legalTextsOf(code.benefitKind, tables);
    return basis;
}

bool isTitleWanted(ReceivablesWindow &window, const QStringList &lacks)
{
    const QString text = paragraphs(lacks);
    return text.isEmpty() || window.services().prompter.MsgBoxYesNo(
                                 text + u'\n', u"Czy pomimo tego wystawić tytuł ?"_s,
                                 u"Wystawianie tytułu wykonawczego."_s);
}

void titleEdited(ReceivablesWindow &window, bool isChanged)
{
    if (isChanged)
        window.changes().note();
    else
        window.changes().forget();
}

// --- What titles of both forms have

static TitleStatus &statusOf(_TW1 &title)
{
    return title.StatusSet.dates;
}

static TitleStatus &statusOf(_TYT &title)
{
    return title.status;
}

static QString nameOf(const _TW1 &title)
{
    return title.GetListLabel();
}

static QString nameOf(const _TYT &title)
{
    return title.GetTitle();
}

template <typename Title>
static bool update(Title &title, ReceivablesWindow &window)
{
    const QStringList changes = changesOf(title, window);
    if (changes.isEmpty())
        return false;
    const _DokRN1 document = window.countedDocument();
    Prompter &prompter = window.services().prompter;
    const auto settled = settledFor(title, document, window.tables()).settlement;
    Renewal<Title> renewal;
    if (settled && window.typedDocument() && !isSent(title, document))
        renewal = renewed(title, basisOf(document, *settled));
    if (!renewal.title) {
        const QStringList texts = QStringList{changedText(changes)} + renewal.lacks;
        prompter.MsgBoxWarning(paragraphs(texts), {}, nameOf(title));
        return false;
    }
    QStringList texts = QStringList{changedText(changes)} + leftOut(window, *settled);
    texts << paidOnlyOnInstalments(window.document(), settled->date) << paidInPlanOnly(*settled);
    texts += renewal.lacks;
    if (statusOf(title).IsApproved())
        texts += u"Zaktualizowany tytuł trzeba ponownie zatwierdzić.\n"
                 "Jeżeli został już wysłany, wybierz \"Nie\" i potwierdź jego wysłanie."_s;
    if (!prompter.mayLose(paragraphs(texts) + u'\n',
                          u"Czy zaktualizować tytuł na dzień %1 ?"_s.arg(DateToText(settled->date)),
                          nameOf(title)))
        return false;
    keepSource(window.attachments().sources, title, settled->document);
    title = *std::move(renewal.title);
    statusOf(title).ClearStatusDate(TitleStatus::Date::Approved);
    return true;
}

template <typename Title>
static bool mayIssue(const Title &title, ReceivablesWindow &window, QStringList &agreed)
{
    const QStringList changes = changesOf(title, window);
    if (changes.isEmpty() || changes == agreed)
        return true;
    if (!window.services().prompter.mayLose(changedText(changes), u"Czy mimo to kontynuować ?"_s,
                                            nameOf(title)))
        return false;
    agreed = changes;
    return true;
}

bool offerUpdate(_TW1 &title, ReceivablesWindow &window)
{
    return update(title, window);
}

bool offerUpdate(_TYT &title, ReceivablesWindow &window)
{
    return update(title, window);
}

bool mayIssueTitle(const _TW1 &title, ReceivablesWindow &window, QStringList &agreed)
{
    return mayIssue(title, window, agreed);
}

bool mayIssueTitle(const _TYT &title, ReceivablesWindow &window, QStringList &agreed)
{
    return mayIssue(title, window, agreed);
}
