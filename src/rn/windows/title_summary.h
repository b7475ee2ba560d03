// The data of a title as a text: what it is made from, receivable by receivable, with a sum for
// each page.
#pragma once

class QWidget;
class _TYT;
struct WindowServices;

void ShowSummary(const _TYT &title, const WindowServices &services, QWidget *owner);
