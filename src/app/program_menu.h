// The menu "Opcje" of the main window: the user's data, the options of the start, the tables, and
// where the data lie.
#pragma once

#include <QMenu>

#include <optional>

class Program;
class UpdateCommands;

class ProgramMenu : public QMenu
{
    Q_OBJECT

public:
    ProgramMenu(Program &program, UpdateCommands &updates, QWidget *window);

private Q_SLOTS:
    void TMIUserDataClick();
    void TMiMailToVeltClick();
    void TMIHomePageClick();
    void TMIFolderDanychClick();
    void Info1Click();
    void TMIFormDefinitionsClick();

private:
    /// What leads to an address is disabled while the program has none.
    void add(const QString &name, const QString &caption, void (ProgramMenu::*click)(),
             const std::optional<QString> &address = {});
    void addUpdateCommands();
    void addUpdateCommand(const QString &name, const QString &caption, bool isEnabled,
                          void (UpdateCommands::*click)());
    void addStartOptions();

    Program &program_;
    UpdateCommands &updates_;
    QWidget *window_;
};
