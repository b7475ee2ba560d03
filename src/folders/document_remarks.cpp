#include "folders/document_remarks.h"

#include "attachments/schedule_document.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "folders/debt_before_instalments.h"
#include "rn/result_texts.h"

using namespace Qt::StringLiterals;

/// "Tabela wpłat, wiersze: 2, 5"
template <typename Row>
static QStringList excludedRows(const QString &table, const std::vector<Row> &rows)
{
    QStringList numbers;
    for (size_t i = 0; i < rows.size(); ++i) {
        if (rows[i].ZAZ && isTyped(rows[i]))
            numbers += QString::number(i + 1);
    }
    return numbers.isEmpty() ? numbers
                             : QStringList{table + u", wiersze: "_s + numbers.join(u", ")};
}

/// What "&OBLICZ" would warn of.
static QStringList excludedText(const QStringList &tables)
{
    return tables.isEmpty() ? tables
                            : QStringList{u"Wyłączono z obliczeń - "_s + tables.join(u";  ")};
}

static QStringList excludedRows(const _DokRN1 &document)
{
    QStringList tables = excludedRows(u"Tabela należności"_s, document.main.receivables) +
                         excludedRows(u"Tabela wpłat"_s, document.main.payments);
    if (document.showsInstalments)
        tables += excludedRows(u"Tabela rat"_s, document.instalments.receivables) +
                  excludedRows(u"Tabela wpłat na raty"_s, document.instalments.payments);
    return excludedText(tables);
}

/// A document is settled by what it shows: its instalments, or the receivables. What the other has
/// beside that is left out, and what was planned counts as if somebody had paid it.
static QStringList countedOtherwise(const _DokRN1 &document, PackedDate to)
{
    QStringList texts;
    const auto add = [&texts](const QString &text, double amount) {
        if (!IsZeroAmount(amount))
            texts += u"%1: %2 zł"_s.arg(text, FormatKwota12(amount).trimmed());
    };
    const auto addPaid = [&](const QString &text, const std::vector<Payment> &rows, auto isMeant) {
        double amount = 0;
        for (const Payment &row : rows)
            amount += !row.ZAZ && bookedOn(row) <= to && isMeant(row) ? row.kwtWpl : 0;
        add(text, amount);
    };
    if (!document.showsInstalments) {
        addPaid(u"Dokument pokazuje należności, więc nie liczą się wpłaty na raty"_s,
                receivedOnInstalments(document.instalments, document.main),
                [](const Payment &) { return true; });
    } else {
        const DebtBeforeInstalments debt = debtBeforeInstalments(document);
        const bool areOwed = to >= debt.end;
        const auto isOfDebt = [begin = document.instalments.header.DtBr](const Payment &row) {
            return bookedOn(row) < begin;
        };
        double owed = 0;
        for (const Receivable &row : debt.unknownReceivables)
            owed += areOwed && !row.ZAZ && isOwedOn(row, to) ? row.kwtN : 0;
        add(u"Dokument pokazuje raty, więc nie liczą się należności spoza harmonogramu"_s, owed);
        addPaid(u"Dokument pokazuje raty, więc nie liczą się wpłaty na należności"_s,
                debt.unknownPayments,
                [&](const Payment &row) { return !isOfDebt(row) && !isPlanned(row); });
        addPaid(u"Harmonogram nie uwzględnia wpłat, które wpisano później"_s, debt.unknownPayments,
                [&](const Payment &row) { return areOwed && isOfDebt(row) && !isPlanned(row); });
    }
    addPaid(u"Liczą się zaplanowane wpłaty rat (*HR)"_s, document.shown().payments, isPlanned);
    return texts;
}

QStringList remarksOn(const _DokRN1 &document, const Settlement &settlement, PackedDate to)
{
    ResultSums sums = sumsOf(settlement);
    sums.ignoresBreaks = !sums.hasBreaks && !document.breaks.empty();
    QStringList remarks{doubtsOf(sums).trimmed()};
    remarks += excludedRows(document) + countedOtherwise(document, to);
    remarks.removeAll(QString());
    return remarks;
}

QStringList remarksOn(const _DokSN &document, const InstalmentSettlement &settlement)
{
    QStringList remarks{settlement.withoutRate.text().trimmed()};
    remarks += excludedText(excludedRows(u"Tabela rat"_s, document.instalments) +
                            excludedRows(u"Tabela wpłat"_s, document.payments));
    remarks.removeAll(QString());
    return remarks;
}
