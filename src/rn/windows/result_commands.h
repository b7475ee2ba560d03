// The commands that show, print or pass on what was settled. Each function here gives some commands
// of the window their routines and stands in a file of its own; the window calls them all.
#pragma once

class ReceivablesWindow;

void addInterestHistory(ReceivablesWindow &window);
void addPrintMenus(ReceivablesWindow &window);
void addSettlementCards(ReceivablesWindow &window);
void addStatement(ReceivablesWindow &window);
void addTablePrinting(ReceivablesWindow &window);
void addWebPage(ReceivablesWindow &window);

inline void addResultCommands(ReceivablesWindow &window)
{
    addInterestHistory(window);
    addSettlementCards(window);
    addStatement(window);
    addTablePrinting(window);
    addWebPage(window);
    addPrintMenus(window); // of all these
}
