// The data of a title as a text: what it is made from, receivable by receivable, with a sum for
// each page.
#pragma once

#include <QStringList>

class QWidget;
class _TW1;
class _TYT;
struct WindowServices;

QStringList summaryLines(const _TYT &title);
QStringList summaryLines(const _TW1 &title);
/// In the viewer.
void ShowSummary(const _TYT &title, const WindowServices &services, QWidget *owner);
void ShowSummary(const _TW1 &title, const WindowServices &services, QWidget *owner);
