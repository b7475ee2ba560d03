#include "core/date_text.h"

#include "core/calendar.h"
#include "core/dates.h"
#include "core/polish_letters.h"

#include <QtEndian>

#include <algorithm>
#include <array>
#include <charconv>
#include <cstdlib>

namespace
{

/// A date of fewer characters has a year of two digits.
constexpr int widthOfFullYear = 9;

bool isDayFirst(ValueType type)
{
    return type == ValueType::DTW || type == ValueType::DTLW;
}

/// Takes whole numbers and the characters between them off a text.
class Reader
{
public:
    explicit Reader(QByteArrayView text)
        : text_(text)
    {
    }
    bool atEnd() const { return place_ == text_.size(); }
    /// Counted from 1.
    int position() const { return int(place_); }
    char next() { return text_[place_++]; }
    bool take(char c) { return !atEnd() && text_[place_] == c && ++place_; }

    /// Digits after blanks, or -1. What no date or time can use stays below 1 000 000.
    int number()
    {
        while (take(' ')) {
        }
        if (atEnd() || !Polish::isDigit(text_[place_]))
            return -1;
        int result = 0;
        const qsizetype start = place_;
        for (; !atEnd() && Polish::isDigit(text_[place_]); ++place_)
            result = std::min(10 * result + (text_[place_] - '0'), most);
        digits_ = int(place_ - start);
        return result;
    }
    /// Of the last number.
    int digits() const { return digits_; }

private:
    static constexpr int most = 999999;
    QByteArrayView text_;
    qsizetype place_ = 0;
    int digits_ = 0;
};

/// What a text with up to three numbers says.
struct DateNumbers {
    std::array<int, 3> numbers{};
    int count = 0;                      ///< 0 where something else stands in place of a number
    int error = ValueError::NotAllowed; ///< the position of the last separator
    /// The separators are usual ones, no number has a digit too many, and nothing follows.
    bool isPlain = true;
};

DateNumbers readNumbers(QByteArrayView text)
{
    DateNumbers result;
    Reader reader(text);
    while (result.count < 3 && !reader.atEnd()) {
        const int number = reader.number();
        if (number < 0) {
            result.count = 0;
            break;
        }
        const int digits = reader.digits();
        result.isPlain &= digits <= 2 || (digits == 4 && number >= 1000); // "015" may be 01 or 15
        result.numbers[result.count++] = number;
        if (!reader.atEnd()) {
            result.isPlain &= QByteArrayView("-./, ").contains(reader.next());
            result.error = reader.position();
        }
    }
    result.isPlain &= reader.atEnd();
    return result;
}

/// What one, two or three numbers mean; month 0 where they mean nothing.
YearMonthDay dateOf(const DateNumbers &read, bool dayFirst, const Calendar *calendar)
{
    const auto [first, second, third] = read.numbers;
    constexpr int longestMonth = 31;
    if (read.count == 3) {
        // A number that can only be the year shows the order, whatever the type's own is.
        const bool yearFirst = dayFirst ? first > longestMonth : third < 100;
        return yearFirst ? YearMonthDay{first, second, third} : YearMonthDay{third, second, first};
    }
    if (read.count == 0 || !calendar || (dayFirst && first > longestMonth))
        return {};

    const DateRec today = calendar->todayRec();
    if (read.count == 1)
        return {DateRecYear(today), DateRecMonth(today), first};
    const bool monthThenDay = dayFirst ? second > 12 && first <= 12 : !(first > 12 && second <= 12);
    return monthThenDay ? YearMonthDay{DateRecYear(today), first, second}
                        : YearMonthDay{DateRecYear(today), second, first};
}

/// "x" is today, "x-40" forty days ago; "r+1" goes on to a working day. 0 when it leaves the years
/// of a date record, or says something else.
DateRec relativeDate(QByteArrayView text, const Calendar &calendar)
{
    Reader reader(text);
    const bool toWorkDay = Polish::toUpper(reader.next()) == 'R';
    const bool back = reader.take('-');
    if (!back)
        reader.take('+');
    if (reader.atEnd())
        return calendar.todayRec();
    const int days = reader.number();
    if (days < 0 || !reader.atEnd())
        return 0;
    const int shift = back && days > 0 ? -days : days + 1;
    return ShiftDateRecWorkDay(calendar, calendar.todayRec(), shift, toWorkDay);
}

/// 0 for a day that no calendar has, or that the type cannot hold.
DateRec checkedDate(ValueType type, YearMonthDay date)
{
    const bool isRecord = isDateRec(type);
    if (!isRecord && date.year < 100)
        date.year += date.year < 50 ? 2000 : 1900;
    const int firstYear = isRecord ? FirstDateRecYear : DateBaseYear;
    const int lastYear = isRecord ? LastDateRecYear : LastPackedYear;
    if (date.year < firstYear || date.year > lastYear)
        return 0;
    if (date.day < 1 || date.day > DaysInMonth(date.year, date.month))
        return 0;
    return SetDateRec(date.year, date.month, date.day);
}

void putTwoDigits(int number, char *place)
{
    place[0] = char('0' + number / 10 % 10);
    place[1] = char('0' + number % 10);
}

} // namespace

int parseDate(ValueFormat format, QByteArrayView text, char *value, const Calendar *calendar)
{
    DateRec date = 0;
    int error = ValueError::None;
    if (!text.isEmpty()) {
        const char first = char(Polish::toUpper(text.front()));
        if (first == 'X' || first == 'R') {
            date = calendar ? relativeDate(text, *calendar) : 0;
            error = ValueError::NotAllowed;
        } else {
            const DateNumbers read = readNumbers(text);
            date = checkedDate(format.type, dateOf(read, isDayFirst(format.type), calendar));
            error = read.error;
        }
    }
    if (isDateRec(format.type)) {
        qToLittleEndian(date, value);
    } else {
        date = packed(date);
        qToLittleEndian(PackedDate(date), value);
    }
    return date == 0 ? error : ValueError::None;
}

bool isYearInDoubt(ValueFormat format, QByteArrayView text, const Calendar &calendar)
{
    constexpr qsizetype longestShortDate = 8; // "15.03.24"
    if (text.size() > longestShortDate || format.width < widthOfFullYear)
        return false;
    const DateNumbers read = readNumbers(text);
    if (read.count != 3 || std::ranges::max(read.numbers) >= 100)
        return false;
    if (isDateRec(format.type)) // it has no year of two digits
        return true;
    const YearMonthDay meant = dateOf(read, isDayFirst(format.type), &calendar);
    const PackedDate typed = packed(checkedDate(ValueType::DT, meant));
    const PackedDate other =
        packed(checkedDate(ValueType::DT, {meant.day, meant.month, meant.year}));
    // What people type is rather of late, or soon due, than of long ago or years ahead.
    const PackedDate soon = DateAddMonths(calendar.today(), 12);
    return other != 0 && other <= soon && (other > typed || typed > soon);
}

bool isPlainDate(QByteArrayView text)
{
    return text.isEmpty() || Polish::isLatinLetter(text.front()) || readNumbers(text).isPlain;
}

void formatDate(ValueFormat format, const char *value, ShortText &text)
{
    const bool isRecord = isDateRec(format.type);
    const DateRec date =
        isRecord ? qFromLittleEndian<DateRec>(value) : qFromLittleEndian<PackedDate>(value);
    if (date == 0)
        return;
    const auto [year, month, day] =
        isRecord ? YearMonthDay{DateRecYear(date), DateRecMonth(date), DateRecDay(date)}
                 : UnpackDate(PackedDate(date));
    const int yearDigits = isRecord || format.width >= widthOfFullYear ? 4 : 2;

    const bool dayFirst = isDayFirst(format.type);
    text.append(yearDigits + 6, '.');
    char *yearPlace = text.data() + (dayFirst ? 6 : 0);
    char *dayPlace = text.data() + (dayFirst ? 0 : yearDigits + 4);
    char *monthPlace = text.data() + (dayFirst ? 3 : yearDigits + 1);
    if (yearDigits == 4)
        putTwoDigits(year / 100, yearPlace);
    putTwoDigits(year, yearPlace + yearDigits - 2);
    putTwoDigits(month, monthPlace);
    putTwoDigits(day, dayPlace);
}

int parseTime(ValueFormat, QByteArrayView text, char *value, const Calendar *calendar)
{
    qint32 seconds = 0;
    if (text.startsWith('x') || text.startsWith('X')) {
        if (!calendar)
            return ValueError::NotAllowed;
        seconds = calendar->timeOfDay();
    } else if (!text.isEmpty()) {
        Reader reader(text);
        const int hours = reader.number();
        const char separator = text.contains('.') ? '.' : ':';
        const int minutes = reader.take(separator) ? reader.number() : -1;
        const int rest = reader.take(separator) ? reader.number() : -1;
        const auto isSixtieth = [](int number) { return number >= 0 && number < 60; };
        if (hours < 0 || hours > 9999 || !isSixtieth(minutes) || !isSixtieth(rest) ||
            !reader.atEnd())
            return ValueError::NotAllowed;
        seconds = (hours * 60 + minutes) * 60 + rest;
    }
    qToLittleEndian(seconds, value);
    return ValueError::None;
}

void formatTime(ValueFormat format, const char *value, ShortText &text)
{
    const auto seconds = qFromLittleEndian<qint32>(value);
    char hours[12];
    const auto end = std::to_chars(hours, hours + sizeof hours, seconds / 3600).ptr;
    const int length = int(end - hours);

    const int places = std::max(2, format.width - int(qstrlen(":mm:ss")));
    if (length > places) {
        text.append(places, '?');
    } else {
        text.append(places - length, places == 2 ? '0' : ' ');
        text.append({hours, end});
    }
    char rest[] = ":mm:ss";
    putTwoDigits(std::abs(seconds / 60 % 60), rest + 1);
    putTwoDigits(std::abs(seconds % 60), rest + 4);
    text.append(rest);
}
