// The data of an enforcement title of the form TYT-2: the positions of the form, a row for each
// receivable, four to a page, and the dates on which the title was approved and sent.
#pragma once

#include "core/field_set.h"
#include "titles/title_status.h"

#include <QString>

#include <vector>

class LineReader;

/// A receivable from which the title was made. Files don't keep it.
struct TitleReceivable {
    QString Dluz;          ///< the debtor's name
    double KU = 0;         ///< costs of the reminder
    PackedDate dtPUPO = 0; ///< on which the reminder was delivered
    QString opis;          ///< description
    double Kwt = 0;        ///< amount
    PackedDate terZ = 0;   ///< due date
    PackedDate dtOds1 = 0; ///< interest runs from
    double KwtODS = 0;     ///< interest that is due
};

/// A row of the form; names are its numbers there.
struct TitleRow {
    QString NrTW;       ///< number of the page
    QString P31;        ///< kind of receivable
    QString P32;        ///< "2024.05"
    double P33 = 0;     ///< principal
    double P34 = 0;     ///< rate of interest
    double P35 = 0;     ///< amount on which interest is charged
    PackedDate P36 = 0; ///< from that day
    double P37 = 0;     ///< interest
    /// Not only a text that was typed where no receivable stands.
    bool isReceivable() const;
    bool operator==(const TitleRow &) const = default;
};

_TSetP titleRowFields();
[[nodiscard]] bool toRecord(const TitleRow &row, _TSetP &fields);
TitleRow titleRowFromRecord(const _TSetP &fields);

class _TYT
{
public:
    _TYT();

    _TSetP positions; ///< `P2` to `P80`, and `ZOBOW`
    std::vector<TitleReceivable> receivables;
    std::vector<TitleRow> rows;
    TitleStatus status;
    QString benefit;         ///< code of its document's: "NPSR"; files keep it there
    bool modified = false;   ///< in the title's own window
    bool registered = false; ///< it has been stored with its document

    void Clear() { *this = {}; }

    struct Summary {
        PackedDate date = 0;
        QString number;
        int pages = 0;
        TitleReceivable first; ///< what all receivables have in common stands in the first
    };
    Summary CalcSummary() const;

    static constexpr int rowsOfPage = 4;
    /// It takes the rows that would need further ones.
    static constexpr int lastPage = 100;
    /// Both are counted from 1.
    static int PageOfRow(int row);
    /// As `NrTW` has it.
    static QString PageNumberOfRow(int row);
    struct PageTotals {
        double total = 0;          ///< of `P33`
        std::vector<double> pages; ///< page 1 stands first
    };
    PageTotals CalcPageTotals() const;

    bool HasTitle() const;
    /// "Tytuły wykonawcze TYT-2: 12/2024 z dnia 2024.03.05"
    QString GetTitle() const;
    void Anonymize();

    // The text in document files. Writing is false when a text has a character that Windows-1250
    // lacks.
    [[nodiscard]] bool write(QByteArray &out) const;
    void read(LineReader &lines);
};
