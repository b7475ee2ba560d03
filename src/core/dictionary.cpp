#include "core/dictionary.h"

#include "core/polish_letters.h"
#include "core/text_tools.h"
#include "core/value_order.h"
#include "core/windows1250.h"

#include <algorithm>

using namespace Qt::StringLiterals;

SlownikHandle::SlownikHandle(const PoleDesc &keyField)
{
    key_.AddFieldFromDesc(keyField);
}

std::optional<QByteArray> SlownikHandle::keyOf(const QString &text) const
{
    _TSetP key = key_;
    if (!IsNotBlank(text) || !key.SetText(1, text) || !key.HasText(1))
        return {};
    return key.PackRecord();
}

/// Keys are compared as the texts that people read: letters as capitals, numbers at the precision
/// of the key field.
QByteArray SlownikHandle::normalized(QByteArrayView value) const
{
    const QByteArray key = value.toByteArray().leftJustified(keyField().BinSize, '\0');
    ShortText text = ValueToText(keyField().format(), key.constData());
    UpperCaseShort(text.data(), text.size());
    QByteArray result(keyField().BinSize, '\0');
    return TextToValue(keyField().format(), text, result.data()) == 0 ? result : key;
}

bool SlownikHandle::AddPOWlEntry(const QString &key, const QString &description,
                                 const QString &endKey)
{
    const auto value = keyOf(key);
    const auto endValue = endKey.isEmpty() ? QByteArray() : keyOf(endKey);
    if (!value || !endValue)
        return false;
    AddPOWlEntryRaw(*value, *endValue, description);
    return true;
}

void SlownikHandle::AddPOWlEntryRaw(const QByteArray &key, const QByteArray &endKey,
                                    const QString &description)
{
    Entry entry{normalized(key), endKey.isEmpty() ? endKey : normalized(endKey),
                description.left(255)};
    const auto isBefore = [this](const Entry &a, const Entry &b) {
        return CompareValues(a.key.constData(), b.key.constData(), keyField().ValueType,
                             keyField().BinSize) < 0;
    };
    const auto place = std::upper_bound(entries_.begin(), entries_.end(), entry, isBefore);
    entries_.insert(place, std::move(entry));
}

const SlownikHandle::Entry *SlownikHandle::find(QByteArrayView value) const
{
    const ValueType type = keyField().ValueType;
    const int size = keyField().BinSize;
    // The field that asks may be wider than the keys; what goes beyond them is none of them.
    const QByteArrayView beyond = value.sliced(qMin<qsizetype>(size, value.size()));
    if (std::any_of(beyond.begin(), beyond.end(), [](char c) { return c != '\0'; }))
        return nullptr;

    const QByteArray sought = normalized(value.first(value.size() - beyond.size()));
    const auto holds = [&](const Entry &entry) {
        if (entry.endKey.isEmpty())
            return ValuesMatch(entry.key.constData(), sought.constData(), type, size);
        return CompareValues(entry.key.constData(), sought.constData(), type, size) <= 0 &&
               CompareValues(sought.constData(), entry.endKey.constData(), type, size) <= 0;
    };
    const auto found = std::find_if(entries_.begin(), entries_.end(), holds);
    return found == entries_.end() ? nullptr : &*found;
}

SlownikHandle codeList(const QString &caption, const QString &title,
                       std::initializer_list<std::pair<QString, QString>> codes)
{
    PoleDesc key;
    key.Caption = caption;
    key.ValueType = ValueType::XC;
    for (const auto &[code, description] : codes)
        key.Width = std::max(key.Width, quint8(code.size()));
    SlownikHandle list(key);
    list.title = title;
    for (const auto &[code, description] : codes)
        list.AddPOWlEntry(code, description);
    return list;
}

std::optional<QString> LookupPOWl(const SlownikHandle *handle, QByteArrayView value)
{
    if (!handle)
        return QString();
    const SlownikHandle::Entry *entry = handle->find(value);
    return entry ? std::optional(entry->description) : std::nullopt;
}

std::optional<QString> LookupPOWlByText(const SlownikHandle *handle, const QString &key)
{
    if (!handle)
        return QString();
    const auto value = handle->keyOf(key);
    return value ? LookupPOWl(handle, *value) : std::nullopt;
}

QStringList FillPOWlLines(const SlownikHandle &handle)
{
    const auto textOf = [&handle](const QByteArray &key) {
        return Windows1250::toText(ValueToText(handle.keyField().format(), key.constData()));
    };
    QStringList keys;
    qsizetype width = 0;
    for (const SlownikHandle::Entry &entry : handle.entries()) {
        QString key = textOf(entry.key);
        if (!entry.endKey.isEmpty())
            key += u".."_s + textOf(entry.endKey);
        width = qMax(width, key.size());
        keys.append(key);
    }
    QStringList lines;
    for (qsizetype i = 0; i < keys.size(); ++i) {
        const QString &description = handle.entries()[size_t(i)].description;
        lines.append((u' ' + keys.at(i).leftJustified(width) + u" - "_s + description).left(80));
    }
    return lines;
}

SlownikHandle *_TPOWl::FindByName(QStringView name) const
{
    for (const auto &dictionary : dictionaries_) {
        if (EqualNoCase(dictionary->name, name.left(12)))
            return dictionary.get();
    }
    return nullptr;
}

SlownikHandle *_TPOWl::Register(const QString &name, const PoleDesc &keyField)
{
    if (FindByName(name))
        return nullptr;
    dictionaries_.push_back(std::make_unique<SlownikHandle>(keyField));
    dictionaries_.back()->name = name.left(12);
    return dictionaries_.back().get();
}
