// The texts with which statements, reminders, notes and decisions begin and end, and the names of
// the welfare benefits that are reclaimed. document_texts.txt holds the texts as they are printed,
// each line between two bars; legal bases come from the table of them, which users keep up to date.
#pragma once

#include <QString>

class TPLOAG;

/// Registers the texts under their names, "txt_RN1", "txt_UPO2" ..., in place of those that are
/// there: the table of legal bases may have changed.
void InitDocTextTemplates(TPLOAG &program);

/// The law by which a kind of benefit is reclaimed, for titles and reminders: a name, then eight
/// lines at most. Empty for other receivables.
QStringList LegalTexts(int benefitKind, const TPLOAG &program);

/// Of a kind of benefit as calculation codes know it; empty for 0 and 1.
QString BenefitKindName(int benefitKind, const TPLOAG &program);
