// The menu "Tabele stóp procentowych i parametrów" of the main window: every registered table to be
// edited, and the way back to the tables that came with the program.
#pragma once

#include "rates/program_tables.h"
#include "toolkit/window_services.h"

#include <QMenu>

class TableMenu : public QMenu
{
    Q_OBJECT

public:
    /// `window` is the one that its questions belong to.
    TableMenu(TPLOAG &tables, const WindowServices &services, QWidget *window);

    QAction *const Info1; ///< "Jak aktualizować  tabelę ?", for the owner to connect

private:
    void BuildRestoreMenu();
    void TMIAktTBSClick(_opis_TBS &table);
    void TMIRestoreDefClick(_opis_TBS &table);
    void TMIDeleteTabKPPClick(_opis_TBS &table);
    void TMIRestoreAllDefClick(const QList<_opis_TBS *> &replaced);
    bool setAside(_opis_TBS &table);
    bool ask(const QString &text, const QString &title) const;
    void tellDone(const QString &text) const;

    TPLOAG &tables_;
    const WindowServices services_;
    QWidget *window_;
    QMenu *TMIRestoreDef_;
};
