#include "core/field_format_texts.h"

#include <QStringList>

#include <span>

using namespace Qt::StringLiterals;

/// The words of bits 0, 1, 2 ...
static QString wordsOf(quint8 bits, std::span<const char *const> words)
{
    QStringList set;
    for (size_t bit = 0; bit < words.size(); ++bit)
        if (bits & (1 << bit))
            set += QString::fromLatin1(words[bit]);
    return set.join(u',');
}

QString FieldOptionsText(quint8 textOptions)
{
    static constexpr const char *words[] = {"NP", "P", "PLD", "WLD", "NPT", "NCVP", "NAKT", "NL"};
    return wordsOf(textOptions, words);
}

QString FieldSignOptionsText(quint8 signOptions)
{
    static constexpr const char *words[] = {"N+", "N-", "N0"};
    return wordsOf(signOptions, words);
}

QString FieldFormatText(ValueFormat format)
{
    QString text = u"%1 "_s.arg(format.width, 3) + QString::fromLatin1(valueTypeCode(format.type));
    if (format.decimals != 0)
        text += u"%1"_s.arg(format.decimals, 3);
    return text;
}
