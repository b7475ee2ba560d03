// The last line of a printout of settled debts: how they were calculated, for whoever calculates
// them again.
#pragma once

#include <QString>

class TPLOAG;
struct RnDocument;
struct Settlement;

int breakCount(const RnDocument &document);

/// "US1K00", with "_OP" after it when there were breaks, and "(TOU)" when the rates are the user's.
QString codeLine(const RnDocument &document, const TPLOAG &program);
/// With "#N2#W1" for the rows that were left out.
QString codeLine(const Settlement &settlement, const TPLOAG &program);
