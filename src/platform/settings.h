// What the user has chosen and the program remembers from run to run: switches, folders, places of
// windows. On Windows it is kept in the registry, elsewhere in a file of the user's configuration
// folder.
#pragma once

#include <QSettings>
#include <QString>

#include <optional>

/// Every value has a sub-key, "VELTYRT\Opcje startowe", and a name; letter case makes no difference
/// in either. Each call reads or writes the store itself, so programs that run at the same time see
/// and keep each other's changes.
class TRegistryVELT
{
public:
    /// The settings of the user.
    TRegistryVELT();
    /// Settings in a file of their own.
    explicit TRegistryVELT(const QString &file);

    bool HasValue(const QString &subKey, const QString &name) const;

    // Nothing when there is no such value, or one that cannot be read as this type.
    std::optional<int> ReadIntValue(const QString &subKey, const QString &name) const;
    std::optional<qint16> ReadShortValue(const QString &subKey, const QString &name) const;
    std::optional<bool> ReadBoolValue(const QString &subKey, const QString &name) const;
    std::optional<QString> ReadStrValue(const QString &subKey, const QString &name) const;

    // False when the value could not be kept, or its sub-key isn't there and may not be created.
    bool WriteShortValue(const QString &subKey, const QString &name, qint16 value,
                         bool mayCreate = true);
    bool WriteBoolValue(const QString &subKey, const QString &name, bool value,
                        bool mayCreate = true);
    bool WriteStrValue(const QString &subKey, const QString &name, const QString &value,
                       bool mayCreate = true);

    /// True when the value was there and is gone.
    bool RemoveValue(const QString &subKey, const QString &name);

    /// A switch kept as "Tak" or "Nie"; any other text, or none, means what is usual.
    bool readSwitch(const QString &subKey, const QString &name, bool usual) const;
    bool writeSwitch(const QString &subKey, const QString &name, bool on);

private:
    QVariant read(const QString &subKey, const QString &name) const;
    bool write(const QString &subKey, const QString &name, const QVariant &value, bool mayCreate);

    QString place_;
    QSettings::Format format_;
};

/// The text under the name, or else under the alternative name; empty when there is neither.
QString RegReadStrAlt(const TRegistryVELT &registry, const QString &subKey, const QString &name,
                      const QString &alternativeName = {});
bool RegWriteStr(TRegistryVELT &registry, const QString &subKey, const QString &name,
                 const QString &text);
