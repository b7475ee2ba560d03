// A table of receivables in which the record grid can be tried, until the calculators have theirs.
#pragma once

struct WindowServices;
class QWidget;

void showSampleTable(const WindowServices &services, QWidget *owner);
