// Dictionaries: short lists of codes, or ranges of codes, with descriptions. A field that is bound
// to one accepts what the dictionary holds.
#pragma once

#include "core/field_set.h"

#include <QByteArray>
#include <QString>
#include <QStringList>

#include <initializer_list>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

class SlownikHandle
{
public:
    struct Entry {
        QByteArray key;    ///< in the form of the key field's type
        QByteArray endKey; ///< empty for a single key
        QString description;
    };

    /// The key has the type, width and decimals of that field.
    explicit SlownikHandle(const PoleDesc &keyField);

    QString name;  ///< of a registered dictionary, up to 12 characters
    QString title; ///< shown by the picker, up to 21 characters

    const PoleDesc &keyField() const { return key_.GetDesc(1); }
    /// In key order, equal keys in the order in which they were added. Letters are capitals.
    const std::vector<Entry> &entries() const { return entries_; }

    /// With an end key the entry holds all keys up to it. False when the key field refuses one.
    bool AddPOWlEntry(const QString &key, const QString &description, const QString &endKey = {});
    /// Keys that are values already; a single key has no end key.
    void AddPOWlEntryRaw(const QByteArray &key, const QByteArray &endKey,
                         const QString &description);

    /// The first entry that holds the value.
    const Entry *find(QByteArrayView value) const;
    /// The value of a text; nothing when the key field refuses it or it is empty.
    std::optional<QByteArray> keyOf(const QString &text) const;

private:
    QByteArray normalized(QByteArrayView value) const;

    _TSetP key_; ///< the key field alone
    std::vector<Entry> entries_;
};

/// A list of codes with their descriptions, for a field with that caption.
SlownikHandle codeList(const QString &caption, const QString &title,
                       std::initializer_list<std::pair<QString, QString>> codes);

/// The description of the first entry that holds the value; nothing when none does. Text keys are
/// compared without regard to case, and "*" in a code stands for any character. No dictionary means
/// no restriction: an empty description.
std::optional<QString> LookupPOWl(const SlownikHandle *handle, QByteArrayView value);
std::optional<QString> LookupPOWlByText(const SlownikHandle *handle, const QString &key);

/// The lines that the picker offers: " key - description", keys padded to one width.
QStringList FillPOWlLines(const SlownikHandle &handle);

/// Dictionaries that are found by their names.
class _TPOWl
{
public:
    /// None when no dictionary has the name (12 characters, without regard to case).
    SlownikHandle *FindByName(QStringView name) const;
    /// None when the name is taken.
    SlownikHandle *Register(const QString &name, const PoleDesc &keyField);

private:
    std::vector<std::unique_ptr<SlownikHandle>> dictionaries_;
};
