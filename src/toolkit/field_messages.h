// What check routines answer, and what a refused value is told with: the codes of field sets,
// dictionaries and check routines in words. Parameter panels and record grids share both; they word
// a few codes differently.
#pragma once

#include <QString>

/// The answer of a check routine. `return FieldVerdict::WrongValue;` refuses the field that was
/// checked.
struct FieldVerdict {
    enum Code {
        MissingValue = 1,    ///< "Opuszczona wartość pola"
        WrongValue = 3,      ///< "Błędna wartość pola"
        NotInDictionary = 5, ///< "nie występuje w słowniku"
        IsRegistered = 111,  ///< "Pozycja jest już zarejestrowana"
        NoDataBase = 900,
        AlreadyTold = 1000 ///< the message is on the status line
    };

    FieldVerdict(int code_ = 0, int field_ = 0, QString messageText = {})
        : code(code_)
        , field(field_)
        , MessageText(std::move(messageText))
    {
    }

    int code;            ///< 0 accepts; 1 to 100 are worded below, others are the status line's
    int field;           ///< the field at fault, which gets the focus; 0: the one that was checked
    QString MessageText; ///< the words of a code that has none of its own, as 99
};

enum class FieldWording { Panel, Grid };

/// The message for a code from 1 to 100, at most 80 characters. `caption` names the field at fault;
/// without one the field is left out.
QString fieldMessage(FieldWording wording, int code, const QString &caption,
                     const QString &messageText);
