// Millimetres on paper and the printer's dots.
#pragma once

/// Rounded to 0.01 mm; MmToDots gives the same dots back. 0 for an unknown resolution.
double DotsToMm(int dots, int dpi);
/// Never shorter than asked.
int MmToDots(int dpi, double mm);
/// The length that is really drawn.
double SnapMmToDots(int dpi, double mm);
