// The options of a field to be ticked, in place of typing their codes. The designer of forms opens
// it from its table of fields.
#pragma once

#include <QString>

#include <optional>

class QWidget;

/// "NP,WLD": the codes that the user has ticked; those in the present text are ticked at first.
/// Nothing when he leaves without a change.
std::optional<QString> chooseFieldOptions(const QString &present, QWidget *owner);
