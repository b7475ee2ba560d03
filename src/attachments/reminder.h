// The reminder or the demand for payment that a document carries: the receivables that are
// demanded, each with the data of the whole letter.
#pragma once

#include "core/dates.h"
#include "rn/calc_code.h"

#include <QString>

#include <vector>

class LineReader;
class _TSetP;
struct Settlement;

/// A claim of civil law is demanded, one of public law is reminded of.
enum class ReminderKind { Reminder, PaymentDemand };

struct ReminderRow {
    QString Dluz; ///< the debtor's name
    QString Adr1; ///< street line
    QString Adr2; ///< city line
    QString Pesel;
    QString NrUPO;          ///< number of the reminder
    PackedDate dtUPO = 0;   ///< its date
    double kwtUPO = 0;      ///< amount demanded
    double KU = 0;          ///< its costs
    QString RodzN;          ///< kind of receivable
    PackedDate dtPUPO = 0;  ///< delivered on
    QString NrDok;          ///< the letter's number and date once more, as printouts take them
    PackedDate dtDok = 0;   ///<
    QString Idn;            ///< "N001NG"; "N000KU" for the costs
    QString opis;           ///< description, in two lines
    QString opis1;          ///<
    double Kwt = 0;         ///< amount of the receivable
    PackedDate terZ = 0;    ///< due date
    PackedDate dtOds1 = 0;  ///< interest runs from; 0 when it bears none
    PackedDate dtOds2 = 0;  ///< and to
    double KwtODS = 0;      ///< interest
    QString NrDecUZ;        ///< the liability decision
    PackedDate DtDecUZ = 0; ///<
    double kwtUPON = 0;     ///< principal demanded
    double kwtUPOWpl = 0;   ///< payments
    double KwtODSWpl = 0;   ///< interest paid
    QString KWF;            ///< the document's calculation code
    double StPrc = 0;       ///< yearly rate of its day in percent; older letters have none
    bool operator==(const ReminderRow &) const = default;

    void describe(const QString &text);
    QString description() const;
};

_TSetP reminderFields();
ReminderRow reminderRowFromRecord(const _TSetP &fields);

class _UPO
{
public:
    std::vector<ReminderRow> rows;
    /// The table of receivables has its costs since the delivery. It alone says from then on what
    /// is due of them, whatever becomes of their row. Earlier versions didn't enter them.
    bool areCostsEntered = false;

    void Clear() { *this = {}; }

    struct Summary {
        PackedDate date = 0;
        PackedDate deliveryDate = 0;
        QString number;
        PackedDate decisionDate = 0;
        QString decisionNumber;
        QString KWF;
        double Kwt = 0; ///< of all rows
    };
    Summary CalcSummary() const;

    bool HasReminder() const { return !rows.empty() && rows.front().dtUPO != 0; }
    bool IsDelivered() const { return !rows.empty() && rows.front().dtPUPO != 0; }
    /// "Upomnienie: 12/2024 z dnia 2024.03.05"; in civil law it is a "Wezwanie do zapłaty".
    QString GetTitle() const;
    /// By which it was made. Older letters have no benefit and take that of the document.
    CalcCode code(const CalcCode &document) const;

    /// 0 when it has none; less than a złoty is none.
    double costs() const;
    /// They become a receivable of their own.
    void AddCostsRow();
    void setDeliveryDate(PackedDate date);
    /// False when there is no row.
    bool ClearDeliveryDate();
    void Anonymize();

    // The text in document files. Writing is false when a text has a character that Windows-1250
    // lacks.
    [[nodiscard]] bool write(QByteArray &out) const;
    void read(LineReader &lines);

    bool operator==(const _UPO &) const = default;
};

/// What the law charges the debtor for a reminder of that day.
double statutoryReminderCosts(PackedDate date);

/// Of a settled document: each receivable that is overdue, and the costs of a reminder. `letter` is
/// what all rows repeat. There are no rows when nothing is overdue.
_UPO makeReminder(const Settlement &settlement, ReminderKind kind, const ReminderRow &letter);
