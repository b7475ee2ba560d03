// Gives a calculator of receivables its index of documents and its summaries.
#pragma once

#include "folders/receivables_files.h"

class ReceivablesWindow;

/// The title stands above the index: "Skorowidz dokumentów   PP NP".
void addFolderCommands(ReceivablesWindow &window, const QString &title, BenefitKinds kinds,
                       const Profile &profile);
