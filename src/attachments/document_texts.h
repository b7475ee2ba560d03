// The texts with which statements, reminders, notes and decisions begin and end, and the names of
// the welfare benefits that are reclaimed. document_texts.txt holds the texts as they are printed,
// each line between two bars; legal bases come from the table of them, which users keep up to date.
#pragma once

#include "rn/benefit_kinds.h"

#include <QStringList>

class TPLOAG;

/// Registers the texts under their names, "txt_RN1", "txt_UPO2" ..., in place of those that are
/// there: the table of legal bases may have changed.
void InitDocTextTemplates(TPLOAG &program);

/// The law by which a kind of benefit is reclaimed. All of it is empty for other receivables.
struct LegalTexts {
    QString kind = {};          ///< what is reclaimed, as titles call it
    QString kindInLetters = {}; ///< and as reminders and notices do
    // Two lines each
    QStringList act = {};
    QStringList otherBasis = {};
    QStringList priority = {};
};
LegalTexts legalTextsOf(BenefitKind kind, const TPLOAG &program);

/// As papers name it; empty for receivables of no benefit.
QString BenefitKindName(BenefitKind kind, const TPLOAG &program);
