// The dialog in which the debtor of a document is typed.
#pragma once

#include <QString>

class QWidget;
class _Plt;
class _TPOWl;
struct WindowServices;

/// Kinds of debtors are picked from the dictionary "RZob", when there is one. False when it is
/// cancelled, which leaves the debtor as he is.
bool Edit(_Plt &debtor, const _TPOWl &dictionaries, const WindowServices &services, QWidget *owner,
          const QString &title = QStringLiteral("DANE ZOBOWIĄZANEGO"));
