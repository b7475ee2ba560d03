// The calculators that the main window offers, and their windows while the program runs.
#pragma once

#include <QRgb>
#include <QString>

#include <map>
#include <memory>
#include <span>

class CalculatorWindows;
class Program;
class QWidget;

/// An entry of the main window. In its caption and its hint, %1 is the newest form of enforcement
/// titles.
struct Calculator {
    QStringView id;
    QStringView caption;
    QStringView badge; ///< shown before the caption
    int key;           ///< Qt::Key that opens it; 0: none
    QRgb colour;       ///< of the badge, and of the whole entry under the mouse
    QStringView hint;
    /// Makes the window, which is then kept. What needs none does its work and returns nothing.
    QWidget *(*open)(Program &program, CalculatorWindows &windows);
};

// In the order of the main window.
std::span<const Calculator> calculators();
std::span<const Calculator> addOns();

class CalculatorWindows
{
public:
    explicit CalculatorWindows(Program &program);
    ~CalculatorWindows();
    Q_DISABLE_COPY_MOVE(CalculatorWindows)

    /// Shows the calculator's window, which is made on first use.
    void open(const Calculator &calculator);
    /// For calculators that offer another one.
    void open(QStringView id);
    /// Keeps their documents for the next start. False when one cannot be kept, which has been
    /// told; the user is led there.
    bool keepAll();

private:
    Program &program_;
    std::map<QStringView, std::unique_ptr<QWidget>> windows_;
};
