// The kinds of persons who owe a receivable, by the codes that enforcement titles have for them.
#pragma once

class _TPOWl;

/// Adds them to the program's dictionaries as "RZob".
void RegisterObligorKindDictionary(_TPOWl &dictionaries);
