// Sample documents, with which a newcomer tries the calculators of receivables.
#pragma once

#include "rn/rn_document.h"

#include <span>

class TPLOAG;
struct _DokRN1;

struct RnExample {
    QStringView command; ///< "TMIPrzyklad"
    QStringView caption; ///< in the menu
    RnDocument (*document)();
    QStringView told; ///< when its tables are filled; %1 is the settlement date
    QStringView toldCaption = u" VELT-YRT Przykładowe dane ";
    QStringView topic = {};   ///< of the help that explains it first
    QStringView message = {}; ///< that stays on the line of messages
    /// What else the document has.
    void (*attach)(_DokRN1 &document, TPLOAG &tables) = nullptr;
};

/// For receivables of every kind.
std::span<const RnExample> rnExamples();
/// For benefits that are to be returned.
std::span<const RnExample> benefitExamples();
