// The notification that payments have changed what an enforcement title covers. The office sends it
// to the authority that enforces the title.
#pragma once

#include "attachments/title_change.h"

#include <QStringList>

class _OZE;
class _TW1;
class _WierzycielTW;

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
    /// The notification is of the day of the change, and has the payments of the period.
    _TDokumentZaw(const _TW1 &title, TitleChange change, const Terms &terms);

    QString KindText; ///< what all receivables are; without it each has its own description

    /// The text for the viewer. The stamp is that of the office.
    QStringList PrintText(const QStringList &stamp, const _WierzycielTW &creditor) const;

private:
    QString changeText() const;
    void printTable(_OZE &job) const;

    TitleChange change_;
    Terms terms_;
    QString titleNumber_;
    QString titleDate_;
    QStringList authority_;
    QStringList obligor_;
};
