// The commands by which a calculator issues enforcement titles for its document and works on them.
#pragma once

class QMenu;
class ReceivablesWindow;

/// Adds the commands to the window, and their menu to that of the attachments.
void addTitles(ReceivablesWindow &window, QMenu &attachments);
