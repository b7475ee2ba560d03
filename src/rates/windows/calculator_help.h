// The help texts of the small calculators.
#pragma once

#include <QStringList>

QStringList handyCalculatorHelp();
QStringList indexationCalculatorHelp();
