// The commands that make papers out of a settled document, show, print and delete them.
#pragma once

class QMenu;
class ReceivablesWindow;
struct Command;

/// Gives all of them to the window, with their menu and the buttons of the papers that are there.
void addAttachmentCommands(ReceivablesWindow &window);

// Its parts, each in a file of its own, in the order of the menu.
void addReminder(ReceivablesWindow &window, QMenu &attachments);
void addLiabilityDecision(ReceivablesWindow &window, QMenu &attachments);
void addInstalments(ReceivablesWindow &window, QMenu &attachments);
void addOlderTitles(ReceivablesWindow &window, QMenu &attachments);
void addTitles(ReceivablesWindow &window, QMenu &attachments);
void addInterestNote(ReceivablesWindow &window);

/// That of the paper's button. While instalments are shown, the menu of all attachments is closed:
/// the schedule then has one of its own, and the reminder has none.
QMenu *menuOfSchedule(ReceivablesWindow &window);
QMenu *menuOfReminder(ReceivablesWindow &window);

/// For them: most routines need nothing but the window.
void addCommand(ReceivablesWindow &window, const Command &command,
                void (*routine)(ReceivablesWindow &));
