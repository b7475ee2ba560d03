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

/// The question before a calculation without the marked rows: how many there are in each table.
/// Empty when there are none.
QString excludedRowsQuestion(const std::vector<const EntryTable *> &tables);

class OptionalWarnings : public QObject
{
    Q_OBJECT

public:
    /// They are kept under the sub-key.
    OptionalWarnings(const QString &subKey, const std::vector<OptionalWarning> &warnings,
                     const WindowServices &services, QWidget *window);

    /// For the menu, in the order of the warnings.
    const QList<QAction *> &menuItems() const { return menuItems_; }

    /// Asks whether to go on; a warning that is switched off doesn't, nor one that was agreed to.
    /// Whoever closes the question stays.
    bool mayGoOn(const QString &setting, const QString &text);
    /// What was agreed to held for the last document.
    void askAgain() { agreed_.clear(); }

private:
    const std::vector<OptionalWarning> warnings_;
    const WindowServices services_;
    QWidget *window_;
    QList<QAction *> menuItems_;
    QStringList agreed_;
};
