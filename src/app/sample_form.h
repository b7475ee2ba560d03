// A form with thirty fields of all kinds, on which the parameter panel and the parameter dialog are
// tried by hand until windows of the program do that.
#pragma once

struct WindowServices;
class QWidget;

void showParameterPanel(const WindowServices &services);
void showParameterDialog(const WindowServices &services, QWidget *owner);
