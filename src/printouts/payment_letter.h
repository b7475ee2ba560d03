// The letters that ask a debtor to pay: the reminder of a public creditor, which comes before
// enforcement, and the payment demand of civil law. They are read as text in the viewer and printed
// as drawn documents; both forms only place what stands here.
#pragma once

#include "attachments/reminder.h"
#include "printouts/printout.h"

#include <QStringList>

#include <vector>

class TPLOAG;
class _WierzycielTW;
struct RnHeader;
struct TParametryAP;

class _TDokumentUPO
{
public:
    /// As it was made, whatever has become of the document; see _UPO::code.
    _TDokumentUPO(const _UPO &reminder, const RnHeader &document, const _WierzycielTW &creditor,
                  const TPLOAG &program, const TParametryAP &printouts);

    /// In both forms, for the viewer and the printer.
    Printout printout() const;
    QStringList PrintText() const;
    void PrintGraphic(_OZE_Graphics &job) const;

    struct Row {
        QString description;
        double amount;
        QString dueDate;
        QString interestTo; ///< it is charged until this day
        double interest;
        bool bearsInterest; ///< otherwise it may still be due from before
    };

    CalcCode code; ///< by which the document was settled then
    bool isDemand;
    QString number;
    QString date;
    QStringList creditor; ///< two lines of the name, three of the address
    QStringList obligor;  ///< the name, two lines of the address
    QString pesel;        ///< may be empty
    QStringList stamp;    ///< of the text form
    QStringList drawnStamp;
    std::vector<Row> rows;
    double amount = 0; ///< of all rows
    double interest = 0;
    bool namesInterest; ///< what is to be paid in the end includes it
    // The texts before and after the table. A "~" in front of a line asks for a justified one,
    // where lines are drawn.
    QStringList opening;
    QStringList closing;
    QString note; ///< the program, and the day

    QString title() const; ///< "Upomnienie:GK 12/2024"
    /// "za zwłokę"; empty when none is charged.
    QString interestName() const;
    /// A reminder of a debt that bears no interest has no place for what was due from the start.
    bool showsInterest() const { return isDemand || code.interestKind != InterestKind::NO; }
    double toPay() const { return namesInterest ? amount + interest : amount; }

private:
    class DrawnForm;
};
