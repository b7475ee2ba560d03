// A report of several pages with every kind of markup, on which the viewer and printing are tried by
// hand until documents of the program do that.
#pragma once

struct WindowServices;
class QWidget;

void showSampleReport(const WindowServices &services, QWidget *owner);
