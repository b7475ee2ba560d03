// Dictionaries: short lists of codes, or ranges of codes, with descriptions. A field that is bound
// to one accepts what the dictionary holds; the day-off calendar is one too.
#pragma once

#include "core/field_set.h"

#include <QString>
#include <QStringList>

#include <memory>
#include <optional>
#include <vector>

class SlownikHandle
{
public:
    struct Entry {
        QByteArray key;
        QByteArray endKey; ///< empty for a single key
        QString description;
    };

    /// The key has the type, width and decimals of that field.
    explicit SlownikHandle(const PoleDesc &keyField);

    QString name;  ///< of a registered dictionary, up to 12 characters
    QString title; ///< shown by the picker, up to 21 characters

    const PoleDesc &keyField() const { return keyField_; }
    const std::vector<Entry> &entries() const { return entries_; } ///< in key order
    bool hasRanges() const;
    bool hasDescriptions() const;

    /// False when the key field refuses a key.
    bool AddPOWlEntry(const QString &key, const QString &description);
    bool AddPOWlRange(const QString &key, const QString &endKey, const QString &description);

private:
    PoleDesc keyField_;
    std::vector<Entry> entries_;
};

/// The description of the first entry that holds the value; nothing when none does. Text keys are
/// compared without regard to case. No dictionary means no restriction: an empty description.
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
