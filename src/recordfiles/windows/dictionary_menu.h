// The menu "Słowniki": for every dictionary that is described in the data folder its windows.
#pragma once

#include <QMenu>

class TSLVELT;

class DictionaryMenu : public QMenu
{
    Q_OBJECT

public:
    DictionaryMenu(TSLVELT &dictionaries, QWidget *window);

    /// Looks which dictionaries there are. Without any there is no such menu.
    void refresh();

private:
    template <typename Window, typename... Arguments>
    void open(const QString &name, const Arguments &...arguments);

    TSLVELT &dictionaries_;
    QWidget *window_;
};
