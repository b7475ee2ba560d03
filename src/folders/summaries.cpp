#include "folders/summaries.h"

#include "attachments/rn_document_file.h"
#include "core/money.h"
#include "core/polish_letters.h"
#include "folders/debt_before_instalments.h"
#include "folders/document_remarks.h"
#include "rn/document_settlement.h"
#include "rn/markers.h"
#include "rn/report_sums.h"
#include "rn/result_texts.h"

#include <QFileInfo>

#include <algorithm>
#include <map>

using namespace Qt::StringLiterals;

namespace
{

class Figures
{
public:
    double &operator[](Figure figure) { return amounts_[size_t(figure)]; }

    /// What is due, overdue or overpaid is no turnover.
    void begin(const Figures &before)
    {
        using enum Figure;
        for (const Figure figure : {PrincipalCharged, PrincipalPaid, InterestCharged, InterestPaid,
                                    CostsCharged, CostsPaid, Received})
            (*this)[figure] -= before.amounts_[size_t(figure)];
    }
    std::vector<double> of(const SummaryForm &form) const
    {
        std::vector<double> amounts;
        for (const SummaryForm::Amount &column : form.amounts)
            amounts.push_back(RoundKwota(amounts_[size_t(column.figure)]));
        return amounts;
    }

private:
    std::array<double, size_t(Figure::Count)> amounts_{};
};

/// Without the marks that steer the program. The day in the accounts is told in words: by it a
/// payment belongs to a period.
QString descriptionOf(const Payment &row)
{
    const QString text = StripMarkers(row.OpisWpl).trimmed();
    const PackedDate booked = bookedOn(row);
    return booked == row.dtWpl
               ? text
               : (text + u" (zaksięgowana "_s + DateToText(booked) + u')').trimmed();
}

QString addressOf(const _Plt &debtor)
{
    return (debtor.GetCityLine() + u' ' + debtor.GetStreetLine()).trimmed();
}

bool isWanted(const _DokRN1 &document, const SummaryQuery &query)
{
    const auto holds = [](const QString &text, const QString &wanted) {
        return LatinCapitals(text).contains(LatinCapitals(wanted.trimmed()));
    };
    return isOfKinds(document, query.kinds) &&
           holds(document.shown().header.NazDok, query.description) &&
           holds(document.debtor.GetSurnameFirst(), query.debtor) &&
           holds(addressOf(document.debtor), query.address);
}

/// Why a document has no rows, or what its rows don't count.
struct Remarks {
    QString leftOut = {};
    QStringList doubtful = {};
};

/// The rows of one document, each with the same beginning.
class DocumentRows
{
public:
    DocumentRows(const _DokRN1 &document, const SummaryQuery &query, TPLOAG &tables)
        : document_(document)
        , query_(query)
        , tables_(tables)
        , form_(summaryForm(query.kind))
        , start_{document.GetTypeText().trimmed(), document.debtor.GetSurnameFirst(),
                 QFileInfo(document.fileName).completeBaseName()}
    {
    }

    Remarks addTo(std::vector<SummaryRow> &rows) const
    {
        if (query_.kind == SummaryKind::Documents) {
            rows.push_back({start_ + description(), {}});
            return {};
        }
        const Settled now = settledOn(query_.to);
        if (!now.problem.isEmpty())
            return {.leftOut = now.problem};
        const PackedDate dayBefore = query_.from ? DateAddDays(query_.from, -1) : 0;
        const Settled before = dayBefore ? settledOn(dayBefore) : Settled();
        QStringList doubts = remarksOn(document_, now.settlements.back(), query_.to);
        if (query_.kind == SummaryKind::Payments) {
            addPayments(now, before, rows);
            return {.doubtful = doubts};
        }
        Figures figures = figuresOf(now.settlements, query_.to);
        if (dayBefore)
            figures.begin(figuresOf(before.settlements, dayBefore));
        // An overpayment is owed to the debtor, before the first day as well as on the last.
        using enum Figure;
        figures[Claimed] = figures[Received] + figures[AllDue] - figures[Overpaid];
        rows.push_back({start_, figures.of(form_)});
        doubts += lateInstalments(now.settlements.back(), query_.to).trimmed();
        if (figures[Overdue] > 0 && !document_.showsInstalments)
            doubts += postponed();
        return {.doubtful = doubts};
    }

private:
    /// It shows its receivables, as it was saved last. Granted instalments make the debt due later.
    QString postponed() const
    {
        const RnDocument &granted = document_.instalments;
        const bool isPostponed =
            granted.header.DtBr <= query_.to &&
            std::ranges::any_of(granted.receivables, [this](const Receivable &row) {
                return !row.ZAZ && row.TerZ >= query_.to;
            });
        return isPostponed ? u"Dokument pokazuje należności, więc nie liczą się terminy rat"_s
                           : QString();
    }

    QStringList description() const
    {
        return {document_.GetStatusText(), document_.shown().header.NazDok,
                addressOf(document_.debtor)};
    }

    /// What has been paid stands in all settlements, what is still due in the last.
    struct Settled {
        std::vector<Settlement> settlements = {};
        QString problem = {};

        void add(SettledDocument settled, PackedDate date)
        {
            if (!settled.settlement) {
                problem = settled.fault.whole();
                return;
            }
            std::erase_if(settled.settlement->document.payments,
                          [date](const Payment &row) { return bookedOn(row) > date; });
            settlements.push_back(*std::move(settled.settlement));
        }
    };
    Settled settledOn(PackedDate date) const
    {
        const auto settledAs = [&](const _DokRN1 &document, PackedDate day) {
            return settleOn(document, day, tables_);
        };
        Settled settled;
        const bool hasStart = document_.instalments.header.DtBr != 0; // or it is refused
        if (!document_.showsInstalments || !hasStart) {
            settled.add(settledAs(document_, date), date);
            return settled;
        }
        const DebtBeforeInstalments whole = debtBeforeInstalments(document_);
        const PackedDate last = std::min(date, whole.end);
        settled.add(settledAs(whole.document, last), last);
        if (date >= whole.end)
            settled.add(settledAs(document_, date), date);
        return settled;
    }

    static Figures figuresOf(const std::vector<Settlement> &settlements, PackedDate date)
    {
        using enum Figure;
        Figures figures;
        for (const Settlement &settled : settlements) {
            const ReportSums sums = CalcReportSums(settled.document, date);
            figures[PrincipalPaid] += sums.principal.debit;
            figures[InterestPaid] += sums.interest.debit;
            figures[CostsPaid] += sums.costs.debit;
            figures[Received] += sums.payments.debit + sums.overpayments.debit;
            figures[Overpaid] += sums.overpayments.debit;
            figures[Overdue] = sums.overdue.debit + sums.overdue.credit + sums.overdueCosts.credit;
        }
        const DocumentTotals totals = CalcTotals(settlements.back().document);
        figures[PrincipalDue] = totals.principalDue;
        figures[InterestDue] = totals.interestDue;
        figures[CostsDue] = totals.costsDue;
        figures[AllDue] = totals.principalDue + totals.interestDue + totals.costsDue;
        figures[PrincipalCharged] = figures[PrincipalPaid] + figures[PrincipalDue];
        figures[InterestCharged] = figures[InterestPaid] + figures[InterestDue];
        figures[CostsCharged] = figures[CostsPaid] + figures[CostsDue];
        return figures;
    }

    /// Payments of the period, and earlier ones of which something was refunded in it, or has paid
    /// what wasn't due before.
    void addPayments(const Settled &now, const Settled &before, std::vector<SummaryRow> &rows) const
    {
        for (size_t i = 0; i < now.settlements.size(); ++i) {
            // Both have the earlier payments in the same order.
            const std::vector<Payment> none;
            const std::vector<Payment> &earlier =
                i < before.settlements.size() ? before.settlements[i].document.payments : none;
            auto next = earlier.begin();
            for (const Payment &row : now.settlements[i].document.payments) {
                const bool isEarlier = next != earlier.end() && bookedOn(row) < query_.from;
                addPayment(row, isEarlier ? &*next++ : nullptr, rows);
            }
        }
    }

    void addPayment(const Payment &row, const Payment *before, std::vector<SummaryRow> &rows) const
    {
        using enum Figure;
        const PaymentResult was = before ? before->result : PaymentResult();
        Figures figures;
        figures[PrincipalPaid] = row.result.principal - was.principal;
        figures[InterestPaid] = row.result.interest - was.interest;
        figures[CostsPaid] = row.result.costs - was.costs;
        figures[Overpaid] = row.result.overpayment - was.overpayment;
        figures[Paid] = before ? 0 : row.kwtWpl + row.kwtWplOK;
        figures[Refunded] = figures[Paid] - figures[PrincipalPaid] - figures[InterestPaid] -
                            figures[CostsPaid] - figures[Overpaid];
        const std::vector<double> amounts = figures.of(form_);
        if (row.ZAZ || std::ranges::all_of(amounts, IsZeroAmount))
            return;
        QStringList texts{DateToText(row.dtWpl), descriptionOf(row)};
        if (before && IsZeroAmount(figures[Refunded]))
            texts = {DateToText(query_.to), u"zaliczenie wpłaty z "_s + texts.first()};
        else if (before)
            texts = {DateToText(row.dtZwrt), u"zwrot wpłaty z "_s + texts.first()};
        rows.push_back({start_ + texts, amounts});
    }

    const _DokRN1 &document_;
    const SummaryQuery &query_;
    TPLOAG &tables_;
    const SummaryForm &form_;
    const QStringList start_;
};

} // namespace

Summary summarize(const QStringList &files, const SummaryQuery &query, TPLOAG &tables,
                  const FolderProgress &progress)
{
    Summary summary;
    for (qsizetype i = 0; i < files.size(); ++i) {
        if (progress && !progress(int(i), int(files.size()))) {
            summary.isWhole = false;
            break;
        }
        LoadedDocument loaded = LoadFromFile(files[i]);
        const auto remark = [name = QFileInfo(files[i]).fileName(), &files, i](QString problem) {
            problem.replace(files[i], name);
            return problem.contains(name) ? problem : name + u": "_s + problem;
        };
        if (!loaded.document) {
            summary.leftOut += remark(loaded.problem);
            continue;
        }
        if (!isWanted(*loaded.document, query))
            continue;
        const Remarks remarks = DocumentRows(*loaded.document, query, tables).addTo(summary.rows);
        if (!remarks.leftOut.isEmpty()) {
            summary.leftOut += remark(remarks.leftOut);
            continue;
        }
        for (const QString &doubt : QStringList{loaded.problem} + remarks.doubtful) {
            if (!doubt.isEmpty())
                summary.doubtful += remark(doubt);
        }
    }
    return summary;
}

std::vector<SummaryRow> aggregated(const std::vector<SummaryRow> &rows)
{
    std::map<QString, std::pair<int, std::vector<double>>> types;
    for (const SummaryRow &row : rows) {
        auto &[count, sums] = types[row.texts.first()];
        ++count;
        sums.resize(row.amounts.size());
        for (size_t i = 0; i < sums.size(); ++i)
            sums[i] = RoundKwota(sums[i] + row.amounts[i]);
    }
    std::vector<SummaryRow> result;
    for (const auto &[type, sums] : types)
        result.push_back({{type, QString::number(sums.first)}, sums.second});
    return result;
}
