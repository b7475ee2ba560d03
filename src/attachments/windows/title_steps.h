// What every enforcement title takes from its document and is told of it, whatever its form.
#pragma once

#include "attachments/title_issue.h"

class ReceivablesWindow;

/// Of what is shown.
TitleBasis titleBasis(ReceivablesWindow &window);

/// What the title leaves out, cannot say or may not claim yet, and how its document has changed
/// since. Whoever approves it is asked about that.
QStringList remarksOn(const _TW1 &title, ReceivablesWindow &window);
QStringList remarksOn(const _TYT &title, ReceivablesWindow &window);

/// What was typed and given up is in the copy, but changes nothing.
void titleEdited(ReceivablesWindow &window, bool isChanged);
