// The rates of one kind of interest as the program uses them: read from a registered reference
// table, agreed in a contract, or given by a document.
#pragma once

#include "rates/interest.h"
#include "rates/interest_kinds.h"
#include "rates/reference_table.h"

#include <QStringList>

class _tabela_odsetek : public InterestRates
{
public:
    /// Without a table, as for the kinds NO and UM.
    explicit _tabela_odsetek(InterestKind kind);
    /// Registers the table; it has no rows before LoadKind.
    _tabela_odsetek(InterestKind kind, TSLTBS &tables, const QString &folder,
                    const QString &shortName, const QString &title);

    InterestKind kind() const { return kind_; }
    QString name() const { return interestKindName(kind_); }
    /// None for a kind without a table.
    _opis_TBS *table() const { return table_; }

    /// Takes the rates of the user's copy, the system's copy or the program, whichever comes first
    /// and is sound. The answer tells the user of copies that are not, line by line.
    [[nodiscard]] QStringList LoadKind();
    std::vector<RateRow> GetRates() const;
    void SetRates(const std::vector<RateRow> &rates);

    /// Only for the kind UM, and 0 takes its rate away.
    void SetFixedRate(double annual);
    /// "8.50 %", or empty.
    QString GetFixedRateText() const;

    /// " 10,75 % od 2025.05.08": the latest rate; empty when there is none.
    QString currentRateText() const;
    /// The latest rate behind four characters, ">" for the system's copy and "->|" for the user's.
    QString GetRateLabel() const;
    /// "9,25 % od 2026.03.05": those of the program that the table lacks since it begins.
    QStringList missingRates() const;
    /// All rates with their days, for the text viewer.
    QStringList ListRates() const;

    /// The first edited row that is not after the one before, or has its rate.
    static TableFault CheckTable(const _TbZapDOK &rows);

private:
    /// After the rows of the table have changed.
    void RebuildSegments();

    InterestKind kind_;
    _opis_TBS *table_ = nullptr;
};
