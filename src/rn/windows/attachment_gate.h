// What every command asks that makes or corrects a paper out of a settled document.
#pragma once

#include <QStringList>

class ReceivablesWindow;
struct Settlement;

/// The rows and tables that a paper made from the settlement would leave out.
QStringList leftOut(ReceivablesWindow &window, const Settlement &settlement);

/// False when there is no settlement that is up to date, which is told, or when the user doesn't
/// want to go on without what it leaves out, or with a day that is still to come. Another one may
/// go into the paper, too.
bool CanMakeAttachment(ReceivablesWindow &window, const Settlement *other = nullptr);
