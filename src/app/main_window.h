// The main window: opens the calculators, shows the rates in force and the tables behind them, and
// the options of the program. Closing it ends the program.
#pragma once

#include "app/calculators.h"

#include <QWidget>

class ProgramMenu;
class RateEntry;
class TitleBar;
class UpdateCommands;

class TYrtMain : public QWidget
{
    Q_OBJECT

public:
    /// Stands where it was closed, or where a new user's would.
    explicit TYrtMain(Program &program, bool atFirstPosition = false);

    /// Once the window is there: news and new versions are looked for, and shown when they come.
    void lookForNews();

protected:
    void changeEvent(QEvent *event) override;
    void closeEvent(QCloseEvent *event) override;
    bool eventFilter(QObject *receiver, QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private Q_SLOTS:
    void TbtnOpcjeClick();

private:
    QWidget *makeEntry(const Calculator &calculator);
    QWidget *makeCalculators();
    QWidget *makeAddOns();
    QWidget *makeRates();
    void showRates();

    Program &program_;
    CalculatorWindows windows_;
    TitleBar *titleBar_;
    UpdateCommands *updates_;
    QPoint position_; ///< at the start
    bool wasActive_ = false;
    std::vector<RateEntry *> rates_;
    ProgramMenu *menu_ = nullptr; ///< made when it is first opened
};
