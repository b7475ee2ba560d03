// The notification that payments have changed what an enforcement title covers. The office sends it
// to the authority that enforces the title.
#pragma once

#include "core/dates.h"

#include <QString>
#include <QStringList>

#include <vector>

struct Settlement;
class _OZE;
class _TW1;
class _UPO;
class _WierzycielTW;

/// A receivable of the title, or its costs, and what was paid on it in the period.
struct NoticeRow {
    PackedDate arose = 0;
    double amount = 0; ///< as the title has it
    double due = 0;    ///< now
    double paid = 0;
    PackedDate paidOn = 0; ///< the last day
    QString description = {};
    double interestDue = 0; ///< which the title has beside the amount
    bool operator==(const NoticeRow &) const = default;
};

class _TDokumentZaw
{
public:
    /// What the user says in the dialog.
    struct Terms {
        QString Designation;
        PackedDate PaidFrom = 0;
        PackedDate PaidTo = 0;
        QString PaymentText; ///< who paid
    };
    /// The settlement is that of the title's document; its day is the day of the notification.
    _TDokumentZaw(const _TW1 &title, const Settlement &settlement, const _UPO &reminder,
                  const Terms &terms);

    PackedDate NoticeDate;
    QString KindText; ///< what all receivables are; without it each has its own description
    NoticeRow costs;  ///< of the reminder
    std::vector<NoticeRow> Rows;
    /// Nothing is due any more, neither interest nor costs.
    bool FullyExtinguished() const;

    /// The text for the viewer. The stamp is that of the office.
    QStringList PrintText(const QStringList &stamp, const _WierzycielTW &creditor) const;

private:
    double interestDue() const;
    QString changeText() const;
    void printTable(_OZE &job) const;

    Terms terms_;
    QString titleNumber_;
    QString titleDate_;
    QStringList authority_;
    QStringList obligor_;
};
