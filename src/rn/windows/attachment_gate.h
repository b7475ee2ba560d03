// What every command asks that makes an attachment out of a settled document.
#pragma once

class ReceivablesWindow;

/// False when there is no settlement that is up to date, which is told, or when the user doesn't
/// want to go on without the rows that it left out.
bool CanMakeAttachment(ReceivablesWindow &window);
