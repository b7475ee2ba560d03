// The creditor of the receivables, as enforcement titles and the printouts of the calculators name
// him.
#pragma once

#include "core/field_set.h"
#include "platform/kept_file.h"

class TPathVELT;

/// Where the program keeps him.
QString creditorFile(const TPathVELT &dataPath);

class _Wierzyciel
{
public:
    _Wierzyciel();

    _TSetP fields;

    /// All values are empty after a file that isn't there or cannot be read.
    FileProblem Load(KeptFile &file);
    /// For those who only read it. What is damaged is a problem, too.
    FileProblem Load(const QString &file);
    [[nodiscard]] FileProblem Save(KeptFile &file) const;
};

/// With the command by which its data are typed and saved anew.
FileProblem damagedCreditor(const QString &file, const QString &command);
