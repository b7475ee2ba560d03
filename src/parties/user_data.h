// The user's stamp: the office that uses the program, as its printouts name it.
#pragma once

#include "core/field_set.h"
#include "platform/kept_file.h"
#include "platform/program_params.h"

class _UserData
{
public:
    _UserData();

    _TSetP fields;

    /// All values are empty after a file that isn't there or cannot be read.
    FileProblem Load(KeptFile &file);
    [[nodiscard]] FileProblem Save(KeptFile &file) const;

    /// What every printout has at its top: two lines of the name, the town, the street, the shorter
    /// ones centred over the longest name.
    QStringList headerLines() const;
    /// The same without empty lines, and the street before the town, as reminders have it.
    QStringList stampLines() const;
    /// Where the office takes cash; may be empty.
    QString cashDesk() const;
    /// Gives the printouts all that they need of it.
    void BuildStampLines(TParametryAP &printouts) const;
};
