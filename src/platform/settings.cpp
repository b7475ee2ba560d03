#include "platform/settings.h"

#include <QStandardPaths>

using namespace Qt::StringLiterals;

/// The registry knows no letter case; in a file the key is kept in small letters to the same end.
static QString pathOf(QString key)
{
    return key.replace(u'\\', u'/').toLower();
}

static QString pathOf(const QString &subKey, const QString &name)
{
    return pathOf(subKey + u'/' + name);
}

static bool hasSubKey(QSettings &settings, const QString &subKey)
{
    settings.beginGroup(pathOf(subKey));
    const bool found = !settings.allKeys().isEmpty();
    settings.endGroup();
    return found;
}

#ifdef Q_OS_WIN
TRegistryVELT::TRegistryVELT()
    : place_(u"HKEY_CURRENT_USER\\SoftWare\\VELT"_s)
    , format_(QSettings::NativeFormat)
{
}
#else
TRegistryVELT::TRegistryVELT()
    : TRegistryVELT(QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) +
                    u"/VELT/settings.ini"_s)
{
}
#endif

TRegistryVELT::TRegistryVELT(const QString &file)
    : place_(file)
    , format_(QSettings::IniFormat)
{
}

QVariant TRegistryVELT::read(const QString &subKey, const QString &name) const
{
    return QSettings(place_, format_).value(pathOf(subKey, name));
}

bool TRegistryVELT::write(const QString &subKey, const QString &name, const QVariant &value,
                          bool mayCreate)
{
    QSettings settings(place_, format_);
    if (!mayCreate && !hasSubKey(settings, subKey))
        return false;
    settings.setValue(pathOf(subKey, name), value);
    settings.sync();
    return settings.status() == QSettings::NoError;
}

bool TRegistryVELT::HasValue(const QString &subKey, const QString &name) const
{
    return read(subKey, name).isValid();
}

std::optional<int> TRegistryVELT::ReadIntValue(const QString &subKey, const QString &name) const
{
    bool isNumber = false;
    const int value = read(subKey, name).toInt(&isNumber);
    return isNumber ? std::optional(value) : std::nullopt;
}

std::optional<qint16> TRegistryVELT::ReadShortValue(const QString &subKey,
                                                    const QString &name) const
{
    const std::optional<int> value = ReadIntValue(subKey, name);
    return value ? std::optional(qint16(*value)) : std::nullopt;
}

std::optional<bool> TRegistryVELT::ReadBoolValue(const QString &subKey, const QString &name) const
{
    const std::optional<int> value = ReadIntValue(subKey, name);
    return value ? std::optional(*value != 0) : std::nullopt;
}

std::optional<QString> TRegistryVELT::ReadStrValue(const QString &subKey, const QString &name) const
{
    const QVariant value = read(subKey, name);
    return value.isValid() ? std::optional(value.toString()) : std::nullopt;
}

bool TRegistryVELT::WriteShortValue(const QString &subKey, const QString &name, qint16 value,
                                    bool mayCreate)
{
    return write(subKey, name, int(value), mayCreate);
}

bool TRegistryVELT::WriteBoolValue(const QString &subKey, const QString &name, bool value,
                                   bool mayCreate)
{
    return write(subKey, name, int(value), mayCreate);
}

bool TRegistryVELT::WriteStrValue(const QString &subKey, const QString &name, const QString &value,
                                  bool mayCreate)
{
    return write(subKey, name, value, mayCreate);
}

bool TRegistryVELT::RemoveValue(const QString &subKey, const QString &name)
{
    QSettings settings(place_, format_);
    const QString path = pathOf(subKey, name);
    if (!settings.contains(path))
        return false;
    settings.remove(path);
    settings.sync();
    return settings.status() == QSettings::NoError;
}

bool TRegistryVELT::readSwitch(const QString &subKey, const QString &name, bool usual) const
{
    const QString text = ReadStrValue(subKey, name).value_or(QString()).trimmed().toUpper();
    return usual ? text != u"NIE" : text == u"TAK";
}

bool TRegistryVELT::writeSwitch(const QString &subKey, const QString &name, bool on)
{
    return WriteStrValue(subKey, name, on ? u"Tak"_s : u"Nie"_s);
}

QString RegReadStrAlt(const TRegistryVELT &registry, const QString &subKey, const QString &name,
                      const QString &alternativeName)
{
    if (const auto text = registry.ReadStrValue(subKey, name))
        return *text;
    if (alternativeName.trimmed().isEmpty())
        return {};
    return registry.ReadStrValue(subKey, alternativeName).value_or(QString());
}

bool RegWriteStr(TRegistryVELT &registry, const QString &subKey, const QString &name,
                 const QString &text)
{
    return registry.WriteStrValue(subKey, name, text);
}
