// Which commands the calculator offers for a receivables document, and under which names: all of it
// follows from the state of the document by one function. Those for papers have one of their own.
#pragma once

#include "calculator/result_state.h"
#include "rn/calc_code.h"
#include "toolkit/command_set.h"

struct _DokRN1;

struct RnSituation {
    const _DokRN1 &document; ///< its attachments; rows are not looked at
    CalcCode code = {};
    ResultState::State result = ResultState::None;
    bool hasFile = false;     ///< the document was opened or saved
    bool hasBreaks = false;   ///< days without interest are typed
    bool breaksCount = false; ///< and they are left out
    bool hasNotes = true;     ///< payments may be for principal alone, with interest to follow
    QString decision = {};    ///< as the calculator calls the one that an attachment documents
};

CommandStates commandStates(const RnSituation &situation);
