// The layout of a field set: its fields, how they are found, and their descriptions.
#include "core/field_set.h"

#include "core/polish_letters.h"
#include "core/value_order.h"

#include <algorithm>

namespace
{

constexpr int nameLength = 12;
constexpr int captionLength = 30;
constexpr int longCaptionLength = 40;

QString cut(QStringView text, int length)
{
    return text.first(qMin<qsizetype>(text.size(), length)).toString();
}

} // namespace

_TSetP::_TSetP()
    : layout_(new Layout)
{
}

int _TSetP::append(PoleDesc desc)
{
    layout_.detach();
    desc.BinSize = ValueSize(desc.ValueType, desc.Width);
    desc.Offset = layout_->recordSize;
    layout_->recordSize += desc.BinSize;
    layout_->nameKeys.push_back(keyOf(desc.Name));
    layout_->fields.push_back(std::move(desc));
    record_.append(layout_->recordSize - record_.size(), '\0');
    return Count();
}

int _TSetP::AddUnnamedField(const QString &caption, ValueType type, int width, int decimals,
                            int editWidth, int options)
{
    return AddField({}, caption, type, width, decimals, editWidth, options);
}

int _TSetP::AddField(const QString &name, const QString &caption, ValueType type, int width,
                     int decimals, int editWidth, int options)
{
    PoleDesc desc;
    desc.Name = cut(name, nameLength);
    desc.Caption = cut(caption, captionLength);
    desc.ValueType = type;
    // A choice is shown by its text, so these two say nothing about it.
    desc.Width = desc.isChoice() ? 3 : quint8(qBound(0, width, 255));
    desc.Decimals = desc.isChoice() ? 3 : quint8(qBound(0, decimals, 255));
    desc.EditWidth = editWidth;
    desc.Options = quint8(options);
    return append(std::move(desc));
}

int _TSetP::AddFieldFromDesc(const PoleDesc &source)
{
    if (source.Width == 0)
        return 0;
    PoleDesc desc;
    desc.Name = source.Name;
    desc.Caption = source.Caption;
    desc.ValueType = source.ValueType;
    desc.Width = source.Width;
    desc.Decimals = source.Decimals;
    desc.EditWidth = source.EditWidth;
    desc.Options = source.Options;
    desc.SignOptions = source.SignOptions;
    desc.FieldNr = source.FieldNr;
    desc.ShortCode = source.ShortCode;
    desc.Choices = source.Choices;
    desc.State = source.State & ~FieldState::Locked; // what is typed there is the same
    return append(std::move(desc));
}

// --- Finding fields

_TSetP::NameKey _TSetP::keyOf(QStringView name)
{
    NameKey key{};
    const auto length = qMin<qsizetype>(name.size(), nameLength);
    for (qsizetype i = 0; i < length; ++i) {
        const char16_t c = name[i].unicode();
        const bool isAscii = c < 128;
        key[i] = !isAscii               ? char16_t(QChar::toUpper(char32_t(c)))
                 : c >= 'a' && c <= 'z' ? c - 32
                                        : c;
    }
    return key;
}

int _TSetP::findKey(const NameKey &key, int start) const
{
    const auto &keys = layout_->nameKeys;
    if (start < 0 || start >= Count())
        return -1;
    const auto found = std::find(keys.begin() + start, keys.end(), key);
    return found == keys.end() ? -1 : int(found - keys.begin()) + 1;
}

int _TSetP::FindField(QStringView name) const
{
    return findKey(keyOf(name), 0);
}

int _TSetP::FindFieldAfter(QStringView name, int start) const
{
    return findKey(keyOf(name), start);
}

int _TSetP::FindByCaption(QStringView text) const
{
    for (int n = 1; n <= Count(); ++n)
        if (EqualNoCase(QStringView(GetDesc(n).Caption).trimmed(), text))
            return n;
    return -1;
}

bool _TSetP::IsFieldName(QStringView name, int n) const
{
    return ValidIndex(n) && layout_->nameKeys[n - 1] == keyOf(name);
}

QString _TSetP::GetNameList() const
{
    QString list;
    for (const PoleDesc &desc : layout_->fields)
        list += desc.Name + u' ';
    return list;
}

// --- Descriptions

constinit const PoleDesc _TSetP::noField;

void _TSetP::SetCaption(int n, QStringView text)
{
    changeField(n, [&](PoleDesc &desc) { desc.Caption = cut(text, captionLength); });
}

void _TSetP::SetLongCaption(int n, QStringView text)
{
    changeField(n, [&](PoleDesc &desc) { desc.Caption = cut(text, longCaptionLength); });
}

void _TSetP::SetName(int n, QStringView name)
{
    changeField(n, [&](PoleDesc &desc) { desc.Name = cut(name, nameLength); });
    if (ValidIndex(n))
        layout_->nameKeys[n - 1] = keyOf(name);
}

void _TSetP::SetOptions(int n, int bits)
{
    changeField(n, [&](PoleDesc &desc) { desc.Options |= bits; });
}

void _TSetP::ClearOptions(int n, int bits)
{
    changeField(n, [&](PoleDesc &desc) { desc.Options &= ~bits; });
}

void _TSetP::SetSignOptions(int n, int bits)
{
    changeField(n, [&](PoleDesc &desc) { desc.SignOptions |= bits; });
}

void _TSetP::SetRowGap(int n, int lines)
{
    changeField(n, [&](PoleDesc &desc) {
        desc.SignOptions |= SignOption::RowGap;
        desc.RowGap = quint8(lines);
    });
}

void _TSetP::SetEditWidth(int n, int width)
{
    changeField(n, [&](PoleDesc &desc) { desc.EditWidth = width; });
}

void _TSetP::SetStateBits(int n, int bits)
{
    changeField(n, [&](PoleDesc &desc) { desc.State |= bits; });
}

void _TSetP::ClearStateBits(int n, int bits)
{
    changeField(n, [&](PoleDesc &desc) { desc.State &= ~bits; });
}

void _TSetP::SetDictHandle(int n, const SlownikHandle *handle)
{
    changeField(n, [&](PoleDesc &desc) { desc.DictHandle = handle; });
}

void _TSetP::SetIndexDef(int n, IndexDefinition *definition)
{
    changeField(n, [&](PoleDesc &desc) { desc.IndexDef = definition; });
}

void _TSetP::SetKeyField(int n, int keyField)
{
    changeField(n, [&](PoleDesc &desc) { desc.KeyField = keyField; });
}

void _TSetP::SetFieldNr(int n, int nr)
{
    changeField(n, [&](PoleDesc &desc) { desc.FieldNr = nr; });
}

bool _TSetP::HasDict(int n) const
{
    return GetDesc(n).DictHandle || GetDesc(n).IndexDef;
}

// --- Comparing

int _TSetP::CompareBin(int n, QByteArrayView value) const
{
    const PoleDesc &desc = GetDesc(n);
    if (value.size() < desc.BinSize)
        return 0;
    return CompareValues(GetBin(n).data(), value.data(), desc.ValueType, desc.BinSize);
}

int _TSetP::CompareByName(const _TSetP &other) const
{
    for (int i = 1; i <= other.Count(); ++i) {
        const int n = findKey(other.layout_->nameKeys[i - 1], 0);
        if (n < 0)
            continue;
        // Values of another type or size are compared as this field would hold them.
        _TSetP converted = *this;
        converted.copyValue(n, other, i);
        if (const int result = CompareBin(n, converted.GetBin(n)))
            return result;
    }
    return 0;
}
