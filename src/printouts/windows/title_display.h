// How enforcement titles come onto the screen and onto paper: filled ones from their editor, blank
// forms from the main window.
#pragma once

#include "toolkit/window_services.h"

class QWidget;
class _TW1;

/// Only an approved title can be printed from the window.
void ShowForm(const _TW1 &title, const WindowServices &services, QWidget *owner);
/// Asks for the numbers of copies first.
void PrintForm(const _TW1 &title, const WindowServices &services, QWidget *owner);
/// Asks what the forms shall consist of.
void PrintBlankTW1V7(const WindowServices &services, QWidget *owner);
