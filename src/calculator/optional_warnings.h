// The warnings that a calculator gives before it calculates. Each can be switched off, in the menu
// of options or from the question itself, and stays so.
#pragma once

#include "toolkit/window_services.h"

#include <QList>
#include <QObject>

#include <vector>

class EntryTable;
class QAction;

struct OptionalWarning {
    QString setting;  ///< under which it is kept: "WarnLOP"
    QString menuItem; ///< its name and its text in the menu
    QString menuText;
    QString caption; ///< of the question
};

class OptionalWarnings : public QObject
{
    Q_OBJECT

public:
    /// They are kept under the sub-key.
    OptionalWarnings(const QString &subKey, const std::vector<OptionalWarning> &warnings,
                     const WindowServices &services, QWidget *window);

    /// For the menu, in the order of the warnings.
    const QList<QAction *> &menuItems() const { return menuItems_; }

    /// Asks whether to go on; a warning that is switched off doesn't. Whoever closes the question
    /// stays.
    bool mayGoOn(const QString &setting, const QString &text);
    /// Before a calculation without the marked rows says how many there are in each table.
    bool mayExcludeRows(const std::vector<EntryTable *> &tables);

private:
    const std::vector<OptionalWarning> warnings_;
    const WindowServices services_;
    QWidget *window_;
    QList<QAction *> menuItems_;
};
