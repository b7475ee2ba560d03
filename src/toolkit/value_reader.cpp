#include "toolkit/value_reader.h"

#include "core/text_tools.h"
#include "toolkit/input_filter.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

bool ValueReader::endsValue(qsizetype place) const
{
    return place >= text_.size() || text_[place] == separator_ || text_[place] == u'\n' ||
           text_[place] == u'\r';
}

QStringView ValueReader::nextValue()
{
    if (!atEnd() && text_[position_] == u'"' && takeQuoted())
        return quoted_;
    const qsizetype start = position_;
    while (!endsValue(position_))
        ++position_;
    return text_.sliced(start, position_ - start);
}

bool ValueReader::takeQuoted()
{
    quoted_.clear();
    for (qsizetype i = position_ + 1; i < text_.size() && !partnersAreMissing_; ++i) {
        if (text_[i] == u'"' && i + 1 < text_.size() && text_[i + 1] == u'"') {
            ++i;
        } else if (text_[i] == u'"') {
            if (!endsValue(i + 1))
                return false;
            position_ = i + 1;
            return true;
        }
        quoted_ += text_[i];
    }
    partnersAreMissing_ = true;
    return false;
}

bool ValueReader::passSeparator()
{
    const bool isThere = !atEnd() && text_[position_] == separator_;
    position_ += isThere;
    return isThere;
}

void ValueReader::passLineBreak()
{
    if (!atEnd() && text_[position_] == u'\r')
        ++position_;
    if (!atEnd() && text_[position_] == u'\n')
        ++position_;
}

/// An amount without the marks between its thousands: "1.234,50", "1,234.50", "1.234.000".
static QString withoutThousands(const QString &amount)
{
    static const QRegularExpression grouped(
        u"^-?\\d{1,3}([.,])\\d{3}(?:\\1\\d{3})*(?:(?!\\1)[.,]\\d*|\\1\\d{3})$"_s);
    const QRegularExpressionMatch match = grouped.match(amount);
    return match.hasMatch() ? QString(amount).remove(match.captured(1)) : amount;
}

TakenValue takeValue(const GridModel &rows, int col, QStringView value)
{
    const PoleDesc &field = rows.field(col);
    QString text = asTyped(value.toString(), field.ValueType);
    if (isNumber(field.ValueType) && field.Decimals > 0)
        text = withoutThousands(text);
    const auto shown = rows.shown(col, text);
    const bool isCut = shown && !isNumber(field.ValueType) && text.size() > field.Width &&
                       shown->size() < StripTrailingBlanks(text).size();
    return {shown.value_or(text), !shown, isCut};
}

bool mayHold(const GridModel &rows, int col)
{
    return col <= rows.FieldCount() && !(rows.field(col).State & FieldState::Locked);
}

QString titleOf(const GridModel &rows, int col)
{
    return rows.headerData(col - 1, Qt::Horizontal, Qt::DisplayRole).toString();
}
