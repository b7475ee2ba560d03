// A dictionary that is kept in a record file, as panels and grids see it: a field that is bound to
// one takes the keys of its entries. Whoever keeps such dictionaries derives his own.
#pragma once

#include <QString>

#include <functional>

class QKeyEvent;
class QWidget;
class _TSetP;
struct WindowServices;

class IndexDefinition
{
public:
    virtual ~IndexDefinition() = default;

    enum class Answer { Has, Lacks, NotAvailable };
    virtual Answer lookUp(const QString &key) const = 0;

    using TakeKey = std::function<void(const QString &key)>;

    /// Shows the entries over the field's window, from the typed key on. The chosen key is handed
    /// over when the user takes one, as long as the field is there.
    virtual void browse(QWidget *field, const QString &typed, const TakeKey &take) = 0;
    /// Lets the user change the entry with the typed key, or add one, whose key is handed over.
    virtual void maintain(QWidget *field, const QString &typed, const TakeKey &take) = 0;

    /// What the dictionary command of a field does: with Shift it maintains, else it browses.
    void open(QWidget *field, const QString &typed, const TakeKey &take);
};

/// Ctrl+L or Alt+Down, with Shift or without.
bool isDictionaryKey(const QKeyEvent &key);

/// All of them, by name.
class IndexDefinitions
{
public:
    virtual ~IndexDefinitions() = default;

    /// Every field that has the name of a dictionary takes its values from there.
    virtual void bindFields(_TSetP &fields) = 0;
};

/// The set, bound to the dictionaries of the program before a panel or a grid is made for it.
_TSetP &withDictionaries(_TSetP &fields, const WindowServices &services);

/// What is wrong with the value of a field that is bound to a dictionary of either kind, as
/// FieldVerdict numbers it; 0: nothing.
int dictionaryFault(const _TSetP &fields, int n);
