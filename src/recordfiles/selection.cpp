/*
 * Tests dictionary entries against typed texts and, if wanted, one test of their tax numbers.
 * AddField keeps inputs and conditions_ in step, input n belonging to conditions_[n - 1].
 * readInputs must run before Matches, and SetNipTest after readInputs, which clears the test. For
 * repeated numbers CollectNip must see all entries in between.
 */
#include "recordfiles/selection.h"

#include "core/polish_letters.h"
#include "core/text_tools.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

constexpr int inputWidth = 16;
constexpr int nipWidth = 13;

bool matchesMask(const QString &text, const QString &mask)
{
    for (qsizetype i = 0; i < mask.size(); ++i) {
        // A "*" in the entry's text counts as well, and a "*" in the mask may stand past the end
        // of the text: "AB*" fits "AB", and "1*3" fits "1234". An empty mask fits everything.
        const bool isAny = mask[i] == u'*' || (i < text.size() && text[i] == u'*');
        if (!isAny && (i >= text.size() || text[i] != mask[i]))
            return false;
    }
    return true;
}

} // namespace

QString SearchedText(const QString &text, const PoleDesc &field)
{
    QString searched = LatinCapitals(StripTrailingBlanks(text));
    if (field.ValueType == ValueType::NIP || EqualNoCase(field.Name, u"NIP"))
        searched.remove(u'-');
    if (field.ValueType == ValueType::IBAN || isNumber(field.ValueType))
        searched.remove(u' ');
    return searched;
}

_SelectDIC::_SelectDIC(const _TSetP &record)
    : record_(record)
    , nipField_(std::max(0, record.FindField(u"NIP")))
{
}

void _SelectDIC::AddField(QStringView name, Kind kind, bool repeats)
{
    const int field = record_.FindField(name);
    if (field < 1 || (!repeats && inputs.FindField(name) > 0))
        return;
    const PoleDesc &described = record_.GetDesc(field);
    // Part of a number or a date is a text, too.
    inputs.AddField(described.Name, described.Caption, ValueType::S,
                    std::max<int>(described.Width, inputWidth), 0, inputWidth, TextOption::WLD);
    conditions_.push_back({field, kind});
}

void _SelectDIC::readInputs()
{
    nipTest_ = 0;
    seenNips_.clear();
    repeatedNips_.clear();
    for (size_t i = 0; i < conditions_.size(); ++i)
        conditions_[i].text =
            SearchedText(inputs.GetText(int(i + 1)), record_.GetDesc(conditions_[i].field));
}

bool _SelectDIC::Matches(const _TSetP &record) const
{
    const bool holds = std::ranges::all_of(conditions_, [&](const SelectionCondition &condition) {
        const QString text =
            SearchedText(record.GetText(condition.field), record.GetDesc(condition.field));
        return condition.kind == Mask ? matchesMask(text, condition.text)
                                      : text.contains(condition.text);
    });
    return holds && (nipTest_ == 0 || TestNip(record));
}

// --- Tax numbers

bool _SelectDIC::TestNip(const _TSetP &record) const
{
    const QString nip = record.GetTrimText(nipField_);
    switch (nipTest_) {
    case NoNip: return nip.isEmpty();
    // IsValidNip accepts an empty text, so entries without a number aren't counted as bad.
    case BadNip: return !IsValidNip(nip);
    default: return repeatedNips_.contains(NipDigits(nip));
    }
}

void _SelectDIC::CollectNip(const _TSetP &record)
{
    const QString digits = NipDigits(record.GetText(nipField_));
    if (digits.isEmpty() || !IsValidNip(digits))
        return;
    // The first sight of a number only notes it. The second puts it among the repeated ones, and
    // as Matches runs later it takes the first entry too.
    if (seenNips_.contains(digits))
        repeatedNips_.insert(digits);
    seenNips_.insert(digits);
}

bool IsValidNip(const QString &text)
{
    const QString number = text.startsWith("N-"_L1) ? text.sliced(2).left(nipWidth) : text;
    _TSetP nip;
    nip.AddField(u"NIP"_s, {}, ValueType::NIP, nipWidth);
    // The rules for a number are those of the NIP field itself: it is valid when the field accepts
    // it.
    return number.isEmpty() || nip.SetText(1, number);
}

QString NipDigits(const QString &text)
{
    const QString digits = DigitsOnly(text);
    return digits.size() == 10 && !digits.contains("000000"_L1) ? digits : QString();
}
