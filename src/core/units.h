// Millimetres and printer dots, and rounding to a unit.
#pragma once

#include <QString>

double DotsToMm(int dots, int dpi);
/// Never shorter than asked.
int MmToDots(int dpi, double mm);
double SnapMmToDots(int dpi, double mm);
QString DigitsOnly(QStringView text);
