// The one-line text forms of a field set: lines that declare its fields, as layouts are kept in
// files, and lines that hold its values. "|" ends an item in both; within one it is written as "¦".
#include "core/field_set.h"
#include "core/text_tools.h"
#include "core/windows1250.h"

#include <QRegularExpression>

#include <algorithm>
#include <cmath>

using namespace Qt::StringLiterals;

namespace
{

struct Word {
    QStringView text;
    quint8 bit;
};
constexpr Word optionWords[] = {
    {u"NP", TextOption::NP},     {u"P", TextOption::P},     {u"PLD", TextOption::PLD},
    {u"WLD", TextOption::WLD},   {u"NPT", TextOption::NPT}, {u"", 32},
    {u"NAKT", TextOption::NAKT}, {u"NL", TextOption::NL},
};
constexpr Word signWords[] = {
    {u"N+", SignOption::NotPositive},
    {u"N-", SignOption::NotNegative},
    {u"N0", SignOption::NotZero},
};
constexpr Word styleWords[] = {{u"BOLD", 1}, {u"ITALIC", 2}, {u"UNDERLINE", 4}, {u"STRIKEOUT", 8}};

/// Takes the text before a separator, or all there is, off the front of a line.
template <typename View, typename Character>
View takeItem(View &line, Character separator)
{
    const qsizetype end = line.indexOf(separator);
    const View item = end < 0 ? line : line.first(end);
    line = end < 0 ? View() : line.sliced(end + 1);
    return item;
}

// --- Reading definitions

/// Takes an item of a definition off the front of a line.
QStringView takePart(QStringView &line, QChar separator)
{
    QStringView part = takeItem(line, separator);
    while (part.startsWith(u' '))
        part = part.sliced(1);
    return part;
}

/// 0 for what is no whole number; "$" begins a hexadecimal one.
int wholeNumber(QStringView text)
{
    if (text.endsWith(u' '))
        return 0;
    return text.startsWith(u'$') ? int(text.sliced(1).toUInt(nullptr, 16)) : text.toInt();
}

double realNumber(QStringView text)
{
    const double number = text.endsWith(u' ') ? 0 : text.toDouble();
    return std::isfinite(number) ? number : 0;
}

struct FieldOptions {
    int text = 0;
    int sign = 0;
};

FieldOptions readOptions(QStringView item)
{
    const auto bitOf = [](const auto &words, QStringView word) {
        const auto found = std::ranges::find_if(
            words, [&](const Word &w) { return w.text.compare(word, Qt::CaseInsensitive) == 0; });
        return found == std::end(words) ? 0 : found->bit;
    };
    FieldOptions options;
    for (QStringView word : item.split(item.contains(u',') ? u',' : u' ')) {
        word = word.trimmed();
        if (word.isEmpty())
            break;
        options.text |= bitOf(optionWords, word);
        options.sign |= bitOf(signWords, word);
    }
    return options;
}

// --- Writing definitions

/// "NP,P"; none for NL, which is a matter of the panel.
QString writtenOptions(quint8 options)
{
    QStringList words;
    for (const auto &[text, bit] : optionWords)
        if (options & bit && bit != TextOption::NL)
            words += text.toString();
    return words.join(u',');
}

/// " 14 ZF   2"
QString writtenFormat(const PoleDesc &desc, const QString &noDecimals)
{
    const QString decimals = QString::number(desc.Decimals).rightJustified(3);
    return u"%1 %2 %3"_s.arg(desc.Width, 3)
        .arg(QLatin1StringView(valueTypeCode(desc.ValueType)),
             desc.Decimals == 0 ? noDecimals : decimals);
}

} // namespace

int _TSetP::AddFieldDef(QStringView line)
{
    if (!line.startsWith(u'{'))
        return 0;
    line = line.sliced(1);
    std::array<QStringView, 5> parts;
    for (QStringView &part : parts) {
        const bool isLast = !line.contains(u'|');
        part = takePart(line, isLast ? u'}' : u'|');
        if (isLast)
            break;
    }
    const auto &[name, caption, format, options, print] = parts;

    static const QRegularExpression formatRuns(u"^([0-9 ]*)([A-Za-z ]*)([0-9 ]*)"_s);
    const QRegularExpressionMatch runs = formatRuns.match(format.toString());
    const ValueType type = valueTypeOfCode(runs.captured(2).trimmed().toLatin1());
    if (name.isEmpty() || type == ValueType::Text)
        return 0;
    const FieldOptions bits = readOptions(options);
    const int n = AddField(name.toString(), {}, type, wholeNumber(runs.capturedView(1).trimmed()),
                           wholeNumber(runs.capturedView(3).trimmed()), 0, bits.text);
    SetSignOptions(n, bits.sign);
    // In a caption "|" is a mark for grids and printouts, so it comes back.
    SetLongCaption(n, caption.toString().replace(u'¦', u'|'));
    readPrintPart(n, print);
    return n;
}

/// "page:x:y:field number:font size:font name:font style:colour:width:height:smallest font size"
void _TSetP::readPrintPart(int n, QStringView text)
{
    std::array<QStringView, 11> parts;
    for (QStringView &part : parts)
        part = takePart(text, u':');
    const auto &[page, x, y, nr, fontSize, fontName, style, color, maxW, maxH, minFontSize] = parts;

    int styleBits = 0;
    for (const auto &[word, bit] : styleWords)
        if (style.contains(word, Qt::CaseInsensitive))
            styleBits |= bit;
    constexpr int usualFontSize = 25;
    const int size = wholeNumber(fontSize);

    SetFieldNr(n, wholeNumber(nr));
    InitPrintAttr(n);
    SetPrintFont(n, size < 1 ? usualFontSize : size, styleBits, fontName.toString(),
                 quint32(wholeNumber(color)));
    SetPrintBox(n, wholeNumber(page), realNumber(x), realNumber(y), realNumber(maxW),
                realNumber(maxH), wholeNumber(minFontSize));
}

QString _TSetP::GetDefLine(int n) const
{
    if (!ValidIndex(n))
        return u"{}"_s;
    const PoleDesc &desc = GetDesc(n);
    const QString options = writtenOptions(desc.Options);
    return u'{' + asLineItem(desc.Name) + u'|' + asLineItem(desc.Caption) + u'|' +
           writtenFormat(desc, {}) + (options.isEmpty() ? QString() : u'|' + options) + u'}';
}

QString _TSetP::GetDescLine(int n) const
{
    if (!ValidIndex(n))
        return {};
    const PoleDesc &desc = GetDesc(n);
    const QString options = writtenOptions(desc.Options);
    return desc.Name.leftJustified(12) + u' ' + (u'\'' + desc.Caption + u'\'').leftJustified(40) +
           u" ("_s + writtenFormat(desc, u"   "_s) + u')' +
           (options.isEmpty() ? QString() : u" ["_s + options + u']');
}

// --- Value lines

void _TSetP::appendItem(QByteArray &line, int n, RowForm form) const
{
    constexpr char brokenBar = '\xA6';
    ShortText text = textBytes(n);
    char *begin = text.data();
    char *end = begin + text.size();
    if (form == RowForm::Record || GetDesc(n).ValueType != ValueType::S)
        begin = std::find_if(begin, end, [](char c) { return c != ' '; });
    std::replace(begin, end, '|', brokenBar);
    std::replace_if(
        begin, end, [](char c) { return c == '\r' || c == '\n'; }, ' ');
    line.append(begin, end - begin).append('|');
}

void _TSetP::appendRow(QByteArray &line, RowForm form) const
{
    for (int n = 1; n <= Count(); ++n)
        appendItem(line, n, form);
}

QByteArray _TSetP::TextsToLine() const
{
    QByteArray line;
    appendRow(line);
    return line;
}

bool _TSetP::LineToTexts(QByteArrayView line)
{
    ClearValues();
    bool ok = true;
    for (int n = 1; n <= Count(); ++n)
        ok &= setBytes(n, takeItem(line, '|'));
    return ok;
}

QString _TSetP::WriteValuesLine() const
{
    QString line;
    for (int n = 1; n <= Count(); ++n) {
        QByteArray item;
        appendItem(item, n, RowForm::Record);
        line += asLineItem(GetName(n)) + u'|' + Windows1250::toText(item);
    }
    return line;
}

bool _TSetP::ReadValuesLine(QStringView line)
{
    ClearValues();
    bool ok = true;
    while (!line.isEmpty()) {
        const int n = FindField(takeItem(line, u'|'));
        const QStringView value = takeItem(line, u'|');
        ok &= n < 0 || SetText(n, value);
    }
    return ok;
}
