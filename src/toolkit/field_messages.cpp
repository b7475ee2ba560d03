#include "toolkit/field_messages.h"

using namespace Qt::StringLiterals;

namespace
{

/// "%1" stands for the field: in panels `: "caption"`, in grids the same and a blank.
struct Wording {
    int code;
    const char16_t *panel;
    const char16_t *grid;
};

const Wording wordings[] = {
    {1, u"Opuszczona wartość pola %1", u"Opuszczona wartość pola%1"},
    {2, u"Za mała liczba znaków %1", u"Za mała liczba znaków "},
    {3, u"Błędna wartość pola %1", u"Błędna wartość pola %1"},
    {4, u"Błędna postać  pola %1", u"Błędna postać  pola %1"},
    {5, u"Podana wartość pola %1 nie występuje w słowniku. ",
     u"Podana wartość pola %1nie występuje w słowniku. "},
    {8, u"Powtórzona wartość pola ", u"Powtórzona wartość pola "},
    {9, u"Powtórzona wartość KLUCZA", u"Powtórzona wartość KLUCZA "},
    {10, u"Dokumentu nie znaleziono", nullptr},
    {11, u"Błędna wartość pola %1, pole nie może być równe 0",
     u"Błędna wartość pola %1, pole nie może być równe 0"},
    {12, u"Błędna wartość pola %1, pole nie może być większe od 0",
     u"Błędna wartość pola %1, pole nie może być większe od 0"},
    {13, u"Błędna wartość pola %1, pole nie może być mniejsze od 0",
     u"Błędna wartość pola %1, pole nie może być mniejsze od 0"},
    {21, u"Błędna liczba kontrolna IBAN", u"IBAN: Błędna liczba kontrolna rachunku"},
    {22, u"Błędna długość numeru IBAN", u"IBAN: Błędna długość rachunku "},
    {23, u"Niedopuszczalne znaki w numerze IBAN",
     u"IBAN: Niedopuszczalne znaki w numerze rachunku"},
    {24, u"Błędny kod kraju w numerze IBAN", u"IBAN: Błędny kod kraju w numerze rachunku"},
    {25, u"Błędna cyfra kontrolna", u"Błędna cyfra kontrolna"},
    {26, u"Podaj rok czterema cyframi", u"Podaj rok czterema cyframi"},
    {27, u"Podaj dwie cyfry po przecinku albo żadnej",
     u"Podaj dwie cyfry po przecinku albo żadnej"},
};

} // namespace

QString fieldMessage(FieldWording wording, int code, const QString &caption,
                     const QString &messageText)
{
    const bool inPanel = wording == FieldWording::Panel;
    for (const Wording &row : wordings) {
        const char16_t *words = inPanel ? row.panel : row.grid;
        if (row.code != code || !words)
            continue;
        QString field;
        if (!caption.isEmpty())
            field = u": \""_s + caption.trimmed() + (inPanel ? u"\""_s : u"\" "_s);
        return QString::fromUtf16(words).replace(u"%1"_s, field);
    }
    if (inPanel && code != 99)
        return QString::number(code);
    return messageText;
}
