// The first text that a program shows waits until the system has looked through its fonts. main()
// lets that begin early, so that it is done while the program connects to the screen.
#pragma once

#include <thread>

/// Nothing happens on systems that keep their fonts ready.
std::jthread readFontCatalogue();
