// Gives a calculator its index of documents, and one of receivables its summaries.
#pragma once

#include "folders/receivables_files.h"
#include "sn/sn_document_fields.h"

class InstalmentCalculator;
class ReceivablesWindow;

/// The title stands above the index: "Skorowidz dokumentów   PP NP".
void addFolderCommands(ReceivablesWindow &window, const QString &title, BenefitKinds kinds);
void addFolderCommands(InstalmentCalculator &window, DebtFields fields);
