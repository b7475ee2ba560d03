#include "folders/summaries.h"

#include "core/money.h"
#include "core/polish_letters.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"
#include "rn/rn_document_file.h"

#include <QFileInfo>

#include <algorithm>
#include <map>

using namespace Qt::StringLiterals;

namespace
{

constexpr SummaryColumn documents[] = {
    {u"Typ", u"Typ", 8, false},
    {u"Dluznik", u"Dłużnik", 36, false},
    {u"Plik", u"Plik", 24, false},
    {u"Stan", u"Stan", 8, false},
    {u"NazDok", u"Opis dokumentu", 40, false},
    {u"Adres", u"Adres", 48, false},
};
constexpr SummaryColumn states[] = {
    {u"Typ", u"Typ", 8, false},
    {u"Dluznik", u"Dłużnik", 36, false},
    {u"kwtNG", u"Należność główna", 16, true},
    {u"kwtOds", u"Odsetki", 16, true},
    {u"kwtKoszt", u"Koszty", 16, true},
    {u"kwtRazem", u"Razem do zapłaty", 16, true},
    {u"kwtNad", u"Nadpłata", 16, true},
};
constexpr SummaryColumn turnover[] = {
    {u"Typ", u"Typ", 8, false},
    {u"Dluznik", u"Dłużnik", 36, false},
    {u"NGprz", u"Nal.główna przypis", 16, true},
    {u"NGwpl", u"Nal.główna wpłaty", 16, true},
    {u"NGsaldo", u"Nal.główna saldo", 16, true},
    {u"ODSprz", u"Odsetki przypis", 16, true},
    {u"ODSwpl", u"Odsetki wpłaty", 16, true},
    {u"ODSsaldo", u"Odsetki saldo", 16, true},
    {u"KOSprz", u"Koszty przypis", 16, true},
    {u"KOSwpl", u"Koszty wpłaty", 16, true},
    {u"KOSsaldo", u"Koszty saldo", 16, true},
};
constexpr SummaryColumn rb27[] = {
    {u"Typ", u"Typ", 8, false},
    {u"Dluznik", u"Dłużnik", 36, false},
    {u"Nalezn", u"Należności", 16, true},
    {u"Wplaty", u"Dochody wykonane", 16, true},
    {u"Pozost", u"Należności pozostałe", 16, true},
    {u"Zalegl", u"w tym zaległości", 16, true},
    {u"Nadpl", u"Nadpłaty", 16, true},
};
constexpr SummaryColumn payments[] = {
    {u"Typ", u"Typ", 8, false},
    {u"Dluznik", u"Dłużnik", 36, false},
    {u"DtWpl", u"Data wpłaty", 10, false},
    {u"OpisWpl", u"Opis wpłaty", 40, false},
    {u"kwtWpl", u"Kwota wpłaty", 16, true},
    {u"kwtNG", u"Nal.główna", 16, true},
    {u"kwtOds", u"Odsetki", 16, true},
    {u"kwtKoszt", u"Koszty", 16, true},
    {u"kwtNad", u"Nadpłata", 16, true},
};
constexpr SummaryForm forms[summaryKindCount] = {
    {u"Wykaz dokumentów", documents, false}, {u"Stany rozliczeń", states, false},
    {u"Obroty i salda", turnover, true},     {u"Dane do sprawozdań Rb-27", rb27, true},
    {u"Wpłaty w okresie", payments, true},
};

/// Of a claim up to a day, without what was written off.
struct Account {
    double charged = 0;
    double paid = 0;
    double due = 0;

    void add(double amountPaid, double amountDue)
    {
        charged += amountPaid + amountDue;
        paid += amountPaid;
        due += amountDue;
    }
};

struct Standing {
    Account principal;
    Account interest;
    Account costs;
    double overdue = 0;
    double received = 0;
    double overpaid = 0;
};

Standing standingOf(const Settlement &settled)
{
    Standing standing;
    for (const Receivable &row : settled.document.receivables) {
        if (row.ZAZ)
            continue;
        const ReceivableResult &result = row.result;
        (IsKindMarked(row.kpr) ? standing.costs : standing.principal)
            .add(result.principalPaid, result.principalDue);
        standing.interest.add(result.interestPaid, result.interestDue);
        if (row.TerZ < settled.date)
            standing.overdue += result.totalDue;
    }
    for (const Payment &row : settled.document.payments) {
        if (row.ZAZ)
            continue;
        standing.received += row.result.settled + row.result.overpayment;
        standing.overpaid += row.result.overpayment;
    }
    return standing;
}

std::vector<double> rounded(std::vector<double> amounts)
{
    for (double &amount : amounts)
        amount = RoundKwota(amount);
    return amounts;
}

bool holds(const QString &text, const QString &wanted)
{
    return UpperCaseLong(text).contains(UpperCaseLong(wanted.trimmed()));
}

/// The rows of one document, each with the same beginning.
class DocumentRows
{
public:
    DocumentRows(const _DokRN1 &document, const QString &file, const SummaryQuery &query,
                 TPLOAG &tables)
        : document_(document)
        , file_(file)
        , query_(query)
        , tables_(tables)
        , start_{document.GetTypeText().trimmed(), document.debtor.GetSurnameFirst()}
    {
    }

    /// Nothing when the document could not be settled.
    std::optional<std::vector<SummaryRow>> rows() const
    {
        if (query_.kind == SummaryKind::Documents)
            return std::vector{SummaryRow{start_ + description(), {}}};
        const auto settled = settleOn(document_, query_.to, query_.profile, tables_);
        if (!settled)
            return {};
        if (query_.kind == SummaryKind::Payments)
            return paymentsOf(*settled);
        Standing before;
        if (query_.from) {
            const PackedDate dayBefore = DateAddDays(query_.from, -1);
            before = standingOf(*settleOn(document_, dayBefore, query_.profile, tables_));
        }
        return std::vector{SummaryRow{start_, rounded(amountsOf(standingOf(*settled), before))}};
    }

private:
    QStringList description() const
    {
        const _Plt &debtor = document_.debtor;
        return {QFileInfo(file_).completeBaseName(), document_.GetStatusText(),
                document_.shown().header.NazDok,
                (debtor.GetCityLine() + u' ' + debtor.GetStreetLine()).trimmed()};
    }

    std::vector<double> amountsOf(const Standing &now, const Standing &before) const
    {
        const auto turnoverOf = [&](Account Standing::*account) {
            const Account &last = now.*account;
            const Account &first = before.*account;
            return std::array{last.charged - first.charged, last.paid - first.paid, last.due};
        };
        const auto principal = turnoverOf(&Standing::principal);
        const auto interest = turnoverOf(&Standing::interest);
        const auto costs = turnoverOf(&Standing::costs);
        const double due = now.principal.due + now.interest.due + now.costs.due;
        switch (query_.kind) {
        case SummaryKind::States:
            return {now.principal.due, now.interest.due, now.costs.due, due, now.overpaid};
        case SummaryKind::Turnover:
            return {principal[0], principal[1], principal[2], interest[0], interest[1],
                    interest[2],  costs[0],     costs[1],     costs[2]};
        case SummaryKind::Rb27:
            return {principal[0] + interest[0] + costs[0], now.received - before.received, due,
                    now.overdue, now.overpaid};
        default: return {};
        }
    }

    std::vector<SummaryRow> paymentsOf(const Settlement &settled) const
    {
        std::vector<SummaryRow> rows;
        for (const Payment &row : settled.document.payments) {
            const PackedDate booked = GetDateMarker(row.OpisWpl, row.dtWpl).date;
            const double received = row.kwtWpl + row.kwtWplOK;
            if (row.ZAZ || !booked || booked < query_.from || booked > query_.to || received == 0)
                continue;
            const PaymentResult &result = row.result;
            rows.push_back({start_ + QStringList{DateToText(row.dtWpl), row.OpisWpl},
                            rounded({received, result.principal, result.interest, result.costs,
                                     result.overpayment})});
        }
        return rows;
    }

    const _DokRN1 &document_;
    const QString &file_;
    const SummaryQuery &query_;
    TPLOAG &tables_;
    const QStringList start_;
};

bool isWanted(const _DokRN1 &document, const SummaryQuery &query)
{
    const _Plt &debtor = document.debtor;
    return isOfKinds(document, query.kinds) &&
           holds(document.shown().header.NazDok, query.description) &&
           holds(debtor.GetSurnameFirst(), query.debtor) &&
           holds(debtor.GetCityLine() + u' ' + debtor.GetStreetLine(), query.address);
}

} // namespace

const SummaryForm &summaryForm(SummaryKind kind)
{
    return forms[size_t(kind)];
}

Summary summarize(const QStringList &files, const SummaryQuery &query, TPLOAG &tables,
                  const FolderProgress &progress)
{
    Summary summary;
    for (qsizetype i = 0; i < files.size(); ++i) {
        if (progress && !progress(int(i), int(files.size()))) {
            summary.isWhole = false;
            break;
        }
        const QString name = QFileInfo(files[i]).fileName();
        const LoadedDocument loaded = LoadFromFile(files[i]);
        if (!loaded.document) {
            summary.leftOut += u"%1: %2"_s.arg(name, loaded.problem);
            continue;
        }
        if (!isWanted(*loaded.document, query))
            continue;
        const auto rows = DocumentRows(*loaded.document, files[i], query, tables).rows();
        if (rows)
            summary.rows.insert(summary.rows.end(), rows->begin(), rows->end());
        else
            summary.leftOut += u"%1: Nie znaleziono tabeli stóp procentowych"_s.arg(name);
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
        std::ranges::transform(sums, row.amounts, sums.begin(), std::plus());
    }
    std::vector<SummaryRow> result;
    for (const auto &[type, sums] : types)
        result.push_back({{type, QString::number(sums.first)}, rounded(sums.second)});
    return result;
}
