// Hands pages, letters and folders to the programs that the user has for them.
#pragma once

class Prompter;
class QUrl;

/// Tells the address when nothing opens it, so that the user can.
void OpenInShell(Prompter &prompter, const QUrl &address);
