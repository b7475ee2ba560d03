// What every enforcement title asks of its document, whatever its form: before it is made, opened,
// printed or exported, and after it was edited.
#pragma once

#include "attachments/title_issue.h"

class ReceivablesWindow;

/// Of what is shown.
TitleBasis titleBasis(ReceivablesWindow &window);

/// What would be missing on the title is told before it is made.
bool isTitleWanted(ReceivablesWindow &window, const QStringList &lacks);

/// Before a title is opened that no longer says what is due. One that was sent stays as it is, and
/// one of which nothing is due any more. True when it was updated.
bool offerUpdate(_TW1 &title, ReceivablesWindow &window);
bool offerUpdate(_TYT &title, ReceivablesWindow &window);

/// Whoever has kept such a title is asked again before it is approved, printed or exported, but not
/// for each of these: `agreed` has the changes to which he has said yes in this editor.
bool mayIssueTitle(const _TW1 &title, ReceivablesWindow &window, QStringList &agreed);
bool mayIssueTitle(const _TYT &title, ReceivablesWindow &window, QStringList &agreed);

/// What was typed and given up is in the copy, but changes nothing.
void titleEdited(ReceivablesWindow &window, bool isChanged);
