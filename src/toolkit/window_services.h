// What every window needs from the program around it, handed to its constructor. The object made at
// start-up owns these things; a test makes its own.
#pragma once

class Calendar;
class IndexDefinitions;
class Prompter;
class TPathVELT;
class TRegistryVELT;
struct TParametryAP;

struct WindowServices {
    Prompter &prompter;
    const Calendar &calendar;
    TRegistryVELT &settings;
    const TPathVELT &dataPath;
    const TParametryAP &printouts;
    IndexDefinitions *dictionaries = nullptr; ///< those in record files; a program may have none
};
