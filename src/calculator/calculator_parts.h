// What all parts of a calculator's window share. The window owns these things and hands them to
// each part that it makes.
#pragma once

#include "calculator/document_changes.h"
#include "calculator/result_state.h"
#include "toolkit/window_services.h"

class _TKomLineGOX;

struct CalculatorParts {
    const WindowServices &services;
    _TKomLineGOX &KomLine;    ///< where parts tell what is wrong
    ResultState &result;      ///< outdated by what is calculated with
    DocumentChanges &changes; ///< noted by what is saved
};
