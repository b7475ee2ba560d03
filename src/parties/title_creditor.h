// The creditor as enforcement titles and reminders name him, and the data that electronic titles
// want besides: the creditor and the beneficiary with their addresses and accounts.
#pragma once

#include "core/field_set.h"
#include "platform/kept_file.h"

class TPathVELT;
class _Wierzyciel;

/// Where the program keeps him; whoever needs him reads the file.
QString titleCreditorFile(const TPathVELT &dataPath);

class _WierzycielTW
{
public:
    _WierzycielTW();

    _TSetP fields;
    /// Blank-separated names of the fields that each of the two dialogs shows.
    static const QString designation, electronicTitle;

    QString value(QStringView field) const { return fields.GetTrimText(fields.FindField(field)); }

    /// What nobody has typed for titles is that of the program's creditor, whose account comes
    /// first: money goes where he has it now.
    void completeFrom(const _Wierzyciel &creditor);

    /// All values are empty after a file that isn't there or cannot be read.
    FileProblem Load(KeptFile &file);
    /// For those who only read it. What is damaged is a problem, too.
    FileProblem Load(const QString &file);
    [[nodiscard]] FileProblem Save(KeptFile &file) const;

private:
    QString unknownValues_; ///< of the file; they go back to it
};

/// As titles, their notices and reminders name him: completed from the program's creditor. A
/// damaged file may lack his account, and money would go to another one: then he is empty, and
/// nothing is issued.
struct TitleCreditor {
    _WierzycielTW data = {};
    FileProblem problem = {};
};
TitleCreditor titleCreditor(const TPathVELT &dataPath);
