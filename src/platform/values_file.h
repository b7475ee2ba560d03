// A single record kept in a file of its own, as one line "name|value|name|value|": the data of the
// program's user, of a creditor, of a debtor.
#pragma once

#include "core/field_set.h"
#include "platform/kept_file.h"

/// Fields that the file doesn't name, and all of them when it cannot be read, are empty afterwards.
/// A file that isn't there is no problem, and what is damaged is told by the file's warning.
FileProblem readValuesFile(KeptFile &file, _TSetP &fields);
[[nodiscard]] FileProblem writeValuesFile(KeptFile &file, const _TSetP &fields);

/// The same for a file that is read or written once. One without any value is a problem, too.
FileProblem readValuesFile(const QString &name, _TSetP &fields);
[[nodiscard]] FileProblem writeValuesFile(const QString &name, const _TSetP &fields);
