#include "core/record_list.h"

#include "core/money.h"
#include "core/record_text.h"
#include "core/text_tools.h"
#include "core/value_order.h"
#include "core/windows1250.h"

#include <QtEndian>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <iterator>
#include <numeric>

using namespace Qt::StringLiterals;

// --- The cursor

_TbZapDOK::_TbZapDOK(_TSetP &fields, const QString &name)
    : name_(name.left(80))
    , fields_(&fields)
{
}

void _TbZapDOK::Clear(const QString &name)
{
    before_.clear();
    after_.clear();
    name_ = name.left(80);
    Rewind();
}

const QByteArray &_TbZapDOK::record(int n) const
{
    const auto position = size_t(n - 1);
    return position < before_.size() ? before_[position] : after_[position - before_.size()];
}

bool _TbZapDOK::GoTo(int n)
{
    if (n < 1 || n > Count()) {
        fields_->ClearValues();
        return false;
    }
    cursor_ = n;
    fields_->UnpackRecord(record(n));
    return true;
}

bool _TbZapDOK::First()
{
    Rewind();
    return Next();
}

bool _TbZapDOK::Next()
{
    return GoTo(cursor_ + 1);
}

bool _TbZapDOK::Prior()
{
    return GoTo(cursor_ - 1);
}

// --- Changing

void _TbZapDOK::moveGap(int position)
{
    const auto place = size_t(position);
    while (before_.size() > place) {
        after_.push_front(std::move(before_.back()));
        before_.pop_back();
    }
    while (before_.size() < place) {
        before_.push_back(std::move(after_.front()));
        after_.pop_front();
    }
}

void _TbZapDOK::appendRecord(const QByteArray &record)
{
    (after_.empty() ? before_ : after_).push_back(record);
}

void _TbZapDOK::Append()
{
    appendRecord(fields_->PackRecord());
}

void _TbZapDOK::Insert(int position)
{
    moveGap(qBound(0, position, Count()));
    before_.push_back(fields_->PackRecord());
}

void _TbZapDOK::DeleteRange(int position, int count)
{
    if (position < 0 || position >= Count() || count <= 0)
        return;
    moveGap(position);
    after_.erase(after_.begin(), after_.begin() + qMin(count, int(after_.size())));
}

void _TbZapDOK::Replace()
{
    if (cursor_ < 1 || cursor_ > Count())
        return;
    moveGap(cursor_);
    before_.back() = fields_->PackRecord();
}

void _TbZapDOK::DeleteCurrent()
{
    if (cursor_ < 1 || cursor_ > Count())
        return;
    moveGap(cursor_);
    before_.pop_back();
    --cursor_;
}

// --- Sorting

namespace
{

/// Complete grosze: 10.005 counts as 10.00, and 0.29 as 29 although its double lies below that.
double wholeGrosze(double amount)
{
    const double nearest = Grosze(amount);
    const bool roundedUp = std::abs(nearest) / 100 > std::abs(amount) + 0.0001;
    return roundedUp ? nearest - std::copysign(1.0, amount) : nearest;
}

void appendSortKey(QByteArray &key, const char *value, const PoleDesc &field)
{
    if (field.ValueType == ValueType::D || field.ValueType == ValueType::ZD) {
        double amount = 0;
        std::memcpy(&amount, value, sizeof amount);
        amount = wholeGrosze(amount);
        appendOrderKey(key, reinterpret_cast<const char *>(&amount), ValueType::D, sizeof amount);
    } else {
        appendOrderKey(key, value, field.ValueType, field.BinSize);
    }
}

/// The keys of all records in one run of bytes.
QByteArray sortKeys(const std::vector<QByteArray> &records, const _TSetP &fields, QStringView names)
{
    std::vector<const PoleDesc *> sortFields;
    for (const QString &name : tokens(names)) {
        if (const int n = fields.FindField(name); n > 0)
            sortFields.push_back(&fields.GetDesc(n));
    }
    QByteArray keys;
    for (const QByteArray &record : records) {
        const QByteArray whole = record.leftJustified(fields.RecordSize(), '\0');
        for (const PoleDesc *field : sortFields)
            appendSortKey(keys, whole.constData() + field->Offset, *field);
    }
    return keys;
}

} // namespace

std::vector<int> sortedOrder(const std::vector<QByteArray> &records, const _TSetP &fields,
                             QStringView names, bool ascending)
{
    std::vector<int> order(records.size());
    std::iota(order.begin(), order.end(), 0);
    const QByteArray keys = sortKeys(records, fields, names);
    if (keys.isEmpty())
        return order;

    // Most comparisons are decided by the first eight bytes of the keys.
    struct Place {
        quint64 start = 0;
        int record = 0;
    };
    const size_t size = size_t(keys.size()) / records.size();
    const auto keyOf = [&](int record) { return keys.constData() + size * size_t(record); };
    std::vector<Place> places(records.size());
    for (const int record : order) {
        Place &place = places[size_t(record)];
        std::memcpy(&place.start, keyOf(record), qMin(size, sizeof place.start));
        place = {qFromBigEndian(place.start), record};
    }
    std::sort(places.begin(), places.end(), [&](const Place &a, const Place &b) {
        if (a.start != b.start)
            return a.start < b.start;
        const int result = std::memcmp(keyOf(a.record), keyOf(b.record), size);
        return result != 0 ? result < 0 : a.record < b.record;
    });
    if (!ascending)
        std::reverse(places.begin(), places.end());
    std::transform(places.begin(), places.end(), order.begin(),
                   [](const Place &place) { return place.record; });
    return order;
}

void _TbZapDOK::Sort(QStringView names, bool ascending)
{
    moveGap(Count());
    std::vector<QByteArray> records(std::move_iterator(before_.begin()),
                                    std::move_iterator(before_.end()));
    const std::vector<int> order = sortedOrder(records, *fields_, names, ascending);
    // Copied, so that they stand in memory as in the list: walking it is then five times as fast.
    for (size_t i = 0; i < order.size(); ++i) {
        const QByteArray &record = records[size_t(order[i])];
        before_[i] = QByteArray(record.constData(), record.size());
    }
    Rewind();
}

// --- Text form

bool _TbZapDOK::WriteText(QByteArray &out, const QString &name, const QString &extra) const
{
    if (!appendHeader(out, {name, Count(), extra.split(u'|')}))
        return false;
    appendRows(out, *this, _TSetP::RowForm::Record);
    return true;
}

bool _TbZapDOK::WriteTextDefs(QByteArray &out, const QString &name, const QString &extra,
                              const QString &sortFields, const QString &comment) const
{
    const auto appendSetting = [&out](const QString &setting, const QString &value) {
        const QString text = value.trimmed().toLower();
        return text.isEmpty() || appendLine(out, u'{' + setting + text + u'}');
    };
    if (!appendHeader(out, {name, Count(), extra.split(u'|')}) ||
        !appendDefinitions(out, *fields_) || !appendSetting(u"$SORT:"_s, sortFields) ||
        !appendSetting(u"$KOMENT:"_s, comment))
        return false;
    appendRows(out, *this, _TSetP::RowForm::Record);
    return true;
}

namespace
{

void take(RecordText &text, HeaderLine header)
{
    while (!header.items.isEmpty() && header.items.last().isEmpty())
        header.items.removeLast();
    text.name = header.name;
    text.extra = header.items.join(u'|');
}

/// The value of "{$SORT:value}"; nothing when the line has no such setting.
std::optional<QString> settingOf(const QString &line, const QString &setting)
{
    const qsizetype start = line.indexOf(setting, 0, Qt::CaseInsensitive);
    if (start < 0)
        return {};
    QString value = line.mid(start + setting.size()).trimmed();
    if (value.endsWith(u'}'))
        value.chop(1);
    return value.trimmed();
}

} // namespace

void _TbZapDOK::replaceRecords(std::deque<QByteArray> &&records)
{
    Clear();
    before_ = std::move(records);
    fields_->ClearValues();
}

RecordText _TbZapDOK::ReadText(LineReader &lines)
{
    RecordText text;
    for (skipEmptyLines(lines); isDefinition(lines.peek()); skipEmptyLines(lines))
        text.braceLines.append(Windows1250::toText(lines.next()));

    const HeaderLine header = takeHeader(lines);
    take(text, header);
    replaceRecords(readRows(lines, header.count, {}, *fields_));
    return text;
}

RecordText _TbZapDOK::ReadTextDefs(LineReader &lines)
{
    RecordText text;
    skipEmptyLines(lines);
    if (lines.atEnd())
        lines.refuseNext();
    int count = -1; // all that there are
    if (const auto header = readHeader(lines.peek())) {
        take(text, *header);
        count = header->count;
        lines.next();
    }

    _TSetP columns;
    for (skipEmptyLines(lines); isDefinition(lines.peek()); skipEmptyLines(lines)) {
        const QByteArrayView bytesOfLine = lines.next();
        const QString line = Windows1250::toText(bytesOfLine);
        if (const auto sortFields = settingOf(line, u"$SORT:"_s))
            text.sortFields = *sortFields;
        else if (const auto comment = settingOf(line, u"$KOMENT:"_s))
            text.comment = *comment;
        else if (!readDefinition(bytesOfLine, columns))
            lines.refuse();
    }
    if (columns.Count() > 0)
        text.sortFields = columns.MakeSubSet(text.sortFields).GetNameList().trimmed();

    *fields_ = layoutFor(*fields_, columns);
    replaceRecords(readRows(lines, count, columns, *fields_));
    skipEmptyLines(lines);
    if (!lines.atEnd() && !lines.peek().startsWith("{$SUMA:")) // earlier versions end with it
        lines.refuseNext();
    return text;
}
