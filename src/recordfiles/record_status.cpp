/*
 * Builds the Polish report of a failed record file operation and judges how grave the failure is.
 * A report starts from the status number: its range gives the heading and the code line, and a
 * second table may extend that line or replace it. The marks in the joined text are then filled
 * from the status, the bars split it into lines, and the further details follow. Wording for the
 * store's numbers and for the file system's comes from two separate tables through one lookup.
 * Nothing here keeps state between calls.
 */
#include "recordfiles/record_status.h"

#include "recordfiles/record_store.h"

#include <QStringList>

#include <algorithm>
#include <span>

using namespace Qt::StringLiterals;

namespace
{

struct NumberedText {
    int number;
    const char16_t *text;
};

constexpr NumberedText storeTexts[] = {
    {1, u"Błędny kod operacji"},
    {2, u"Błąd WE/WY "},
    {3, u"Zbiór nie został otwarty"},
    {6, u"Błędny numer klucza"},
    {8, u"Błędna pozycja"},
    {11, u"Błędna nazwa zbioru"},
    {12, u"Zbioru nie znaleziono"},
    {17, u"Błąd zamknięcia zbioru"},
    {18, u"Brak miejsca na dysku"},
    {20, u"Nie został załadowany MENEDŻER REKORDÓW"},
    {21, u"Bufor klucza jest zbyt krótki"},
    {22, u"Bufor danych jest zbyt krótki"},
    {25, u"Błąd tworzenia zbioru"},
    {28, u"Błędna długość rekordu"},
    {29, u"Błędna długość klucza"},
    {30, u"Zbiór nie jest prawidłowym zbiorem menedżera rekordów"},
    {36, u"Błąd transakcji"},
    {43, u"Błędny adres rekordu"},
    {46, u"Niewłaściwy dostęp do zbioru"},
    {47, u"Maks.liczba zbiorów - zmień parametr Page Size menedżera rekordów"},
    {49, u"Błędny typ klucza"},
    {54, u"Błędna wielkość strony - zbiór jest uszkodzony"},
    {59, u"Podany zbiór już istnieje"},
    {80, u"Konflikt - zmieniono rekord"},
    {81, u"Błąd rezerwacji - zmień parametr Locks menedżera rekordów"},
    {84, u"Rekord w użyciu"},
    {85, u"Zbiór w użyciu"},
    {86, u"Pełna tablica zbiorów - zmień parametr Files menedżera rekordów"},
    {87, u"Pełna tabl.ident. - zmień parametr Handle menedżera rekordów"},
    {91, u"Błąd dostępu do serwera"},
    {92, u"Pełna tabl.trans. - zmień parametr Transactions menedżera rekordów"},
    {94, u"Błąd praw dostępu"},
    {95, u"Przerwane zostało połączenie z bazą danych"},
    {99, u"MENEDŻER REKORDÓW kwestionuje prawa dostępu"},
};

// The same number means different things in the two tables: 6 is a bad key number above and an
// improper handler here. A status text picks the table by its mark, as status 3 does with %T and
// status 4 with %F, although both marks are filled from the same `engine`.
constexpr NumberedText ioTexts[] = {
    {2, u"Nie znaleziono zbioru"},
    {3, u"Nie znaleziono katalogu"},
    {4, u"Zbyt wiele otwartych plików"},
    {5, u"Zabroniony dostęp"},
    {6, u"Niewłaściwy handler"},
    {12, u"Niewłaściwy dostęp"},
    {15, u"Niewłaściwy numer napędu"},
    {16, u"Niewykonalne usunięcie katalogu"},
    {17, u"Niewykonalne przemianowanie"},
    {100, u"Błąd odczytu z dysku"},
    {101, u"Błąd zapisu na dysku"},
    {102, u"Błąd skojarzenia pliku ze zbiorem"},
    {103, u"Plik nie otwarty"},
    {104, u"Plik nie otwarty do wprowadzania"},
    {105, u"Plik nie otwarty do wyprowadzania"},
    {106, u"Dana wejściowa nie jest liczbą"},
    {150, u"Dysk zabezpieczony przed zapisem"},
    {152, u"Naped dysku niegotowy ( brak dyskietki )"},
    {162, u"Próba dostępu do zajętego zbioru / 162 /"},
    {250, u"Błąd wczytywania etykiety ( wersja programu )"},
};

// A linear search, so the tables need no order. An unknown number is still told, padded on the
// left: 7 with width 5 gives "Numer błędu:    7". A number wider than that is not cut.
QString textOf(std::span<const NumberedText> texts, int number, int width)
{
    const auto found = std::ranges::find(texts, number, &NumberedText::number);
    return found != texts.end() ? QString::fromUtf16(found->text)
                                : u"Numer błędu:"_s + QString::number(number).rightJustified(width);
}

// --- The report. What a status adds to its code is text with the marks
//     %S status, %E the store's number, %I position, %N name of the field, %X index letter,
//     %T the store's text, %F the file system's text; "|" begins another line.

struct StatusText {
    quint8 status;
    const char16_t *text;
    bool followsCode = false; ///< it stands behind the code, not in its place
};

// A macro, because only literals can be joined to their neighbours at compile time. The leading
// bar puts the sentence on a line of its own.
#define END_WORK u"|Należy zakończyć pracę systemu !!!"

// A status without a row, such as 51 to 53, is reported by its heading and code line alone.
constexpr StatusText statusTexts[] = {
    {1, u"Błąd dostępu do katalogu!"},
    {2, u"Zbioru nie znaleziono!"},
    {3, u"Błąd We/Wy :%E|%T" END_WORK},
    {4, u"Błąd wczytywania etykiety:%E|%F"},
    {5, u"Podano błędne hasło."},
    {6, u"Próba otwarcia otwartego zbioru."},
    {7, u"Błędny numer generacji zbioru."},
    {8, u"Zbiór pusty"},
    {9, u"Zbyt wiele otwartych zbiorów !"},
    {10, u"Zbiór jest uszkodzony: części pozycji może brakować.|"
         "Pozostałe można przeglądać i kopiować, ale nie zmieniać."},
    {11, u" znak:%I|Błędny identyfikator pola klucza: \"%N\"!", true},
    {12, u" znak:%I|Niedopuszczalny znak w opisie pól klucza !", true},
    {13, u"Błędny w etykiecie zbioru."},
    {14, u"Błędna wartość liczby dokumentów wprowadzonych.|Wskazana jest kompresja pliku .DAT ."},
    {16, u" znak:%I|Błędny identyfikator pola danych wyjściowych: \"%N\"!", true},
    {17, u" znak:%I|Niedopuszczalny znak w opisie pól danych wyjściowych !", true},
    {18, u" znak:%I|Niedopuszczalny znak w opisie pól danych wyjściowych !", true},
    {20, u"%X|Błąd otwarcia indeksów (wszystkich) !|%T", true},
    {21, u"%X|Błąd otwarcia indeksu aktywnego !|%T", true},
    {22, u"%X|Aktywny indeks jest pusty!", true},
    {25, u" znak:%I|Dodatkowa tablica TOP - błędny znak w opisie klucza", true},
    {30, u"Jest ustawiony wskaźnik błędu: YE_TOP !" END_WORK},
    {31, u"Próba zamknięcia nieotwartego zbioru"},
    {32, u"Błąd We/Wy :%E|%T"},
    {40, u"%X nr.błędu:%E", true},
    {41, u"%X nr.błędu:%E", true},
    {42, u"%X nr.błędu:%E", true},
    {54, u"Na podstawie indeksu aktywnego pobrano |z pliku .DAT rekord wcześniej usunięty."},
    {55, u"Próba dostępu do nieotwartego zbioru."},
    {60, u"Błąd operacji We/Wy na pliku .DAT !|%T"},
    {61, u"%X|Błąd operacji We/Wy na pliku indeksowym !|%T" END_WORK, true},
    {71, u"Błąd konwersji  pola:%N znak:%I"},
    {80, u"Jest ustawiony wskanik błędu: YE_TOP !" END_WORK},
    {81, u"Próba dostępu do nieotwartego zbioru"},
    {91, u" nr.błędu:%E", true},
    {92, u"%X nr.błędu:%E", true},
    {101, u" nr.błędu:%E", true},
    {102, u"%X nr.błędu:%E", true},
    {111, u" nr.błędu:%E", true},
    {112, u"%X nr.błędu:%E", true},
    {113, u"%X nr.błędu:%E", true},
    {150, u"Jest ustawiony wskaźnik błędu: YE_TOP !" END_WORK},
};

#undef END_WORK

struct StatusRange {
    quint8 last;
    const char16_t *heading;
    const char16_t *code;
};

// Must stay in ascending order of `last`, since the search halves it. A range begins just after
// the one before it: 30 still belongs to opening, 31 to closing, and 151 falls behind the table.
constexpr StatusRange statusRanges[] = {
    {30, u"           Błąd otwarcia zbioru:           ", u"Kod powrotu:%S"},
    {50, u"           Błąd zamknięcia zbioru:           ", u" Kod powrotu:%S"},
    {80, u"           Błędna  operacja na  zbiorze:           ", u" Kod powrotu:%S"},
    {150, u"           Błąd dostępu do zbioru:           ", u" Kod powrotu:%S"},
};

QString threeWide(int number)
{
    return QString::number(number).rightJustified(3);
}

// %N is filled last, so that a field name containing something like %S is shown as it stands. The
// caller splits at the bars afterwards, so a bar within an inserted text would begin a new line
// too.
QString filled(QString text, const TopStatus &status)
{
    // Index 1 becomes A and 3 becomes C. `index` also feeds %I, so it is the text of the status
    // that decides whether the number is told as an index or as a character position.
    constexpr char16_t beforeFirstIndex = u'A' - 1;
    text.replace(u"%S"_s, threeWide(status.status));
    text.replace(u"%E"_s, threeWide(status.engine));
    text.replace(u"%I"_s, threeWide(status.index));
    text.replace(u"%X"_s, u" Indeks: .ix"_s + QChar(char16_t(beforeFirstIndex + status.index)));
    text.replace(u"%T"_s, BtrStatusText(status.engine));
    text.replace(u"%F"_s, IoErrorText(status.engine));
    return text.replace(u"%N"_s, status.identifier);
}

} // namespace

bool TopStatus::isConflict() const
{
    return status == UpdateFailed && engine == StoreError::Conflict;
}

bool TopStatus::endsWork() const
{
    // No other status ends the work, whatever the store's number is. A read that fails with
    // Damaged ends it; an opening that fails with Damaged doesn't.
    if (status != ReadFailed && status != InsertFailed && status != DeleteFailed &&
        status != UpdateFailed)
        return false;
    // These come from other users, from rights and from what was to be written, and the file is as
    // good as before.
    return engine != StoreError::Conflict && engine != StoreError::InUse &&
           engine != StoreError::NoRight && engine != StoreError::TooLong;
}

QString BtrStatusText(int number)
{
    // Both values go into one call of arg(), which fills the places in a single pass, so nothing
    // in the second value can be taken for a place.
    return u"Błąd sieciowy (%1) :%2 !"_s.arg(QString::number(number),
                                             textOf(storeTexts, number, 5));
}

QString IoErrorText(int number)
{
    return u"Błąd WE/WY :"_s + textOf(ioTexts, number, 3) + u" !"_s;
}

QString TopErrorText(const TopStatus &status, const QString &file)
{
    if (status.ok())
        return {};
    // Finds the first range whose `last` is not below the status: 60 is above 50 and so lands in
    // the range up to 80.
    const auto range =
        std::ranges::lower_bound(statusRanges, status.status, {}, &StatusRange::last);
    QStringList lines;
    if (range == std::end(statusRanges)) {
        lines = {QString(), u"    Nierozpoznany kod powrotu     "_s, QString()};
    } else {
        // Status 11 with index 5 keeps the code and gives "Kod powrotu: 11 znak:  5", with the
        // message on the next line. Status 2 has its code replaced by "Zbioru nie znaleziono!".
        QString text = QString::fromUtf16(range->code);
        const auto own = std::ranges::find(statusTexts, status.status, &StatusText::status);
        if (own != std::end(statusTexts))
            text = (own->followsCode ? text : QString()) + QString::fromUtf16(own->text);
        // The details join after filling and splitting, so marks and bars in them stay plain text,
        // as they do in the file name.
        lines = QStringList{QString::fromUtf16(range->heading), file} +
                filled(text, status).split(u'|') + status.details;
    }
    // The cut is made before the indent is added, so a line has at most 83 characters ahead of its
    // line end.
    constexpr int longestLine = 80;
    QString report;
    for (const QString &line : lines)
        report += u"   "_s + line.left(longestLine) + u"\r\n"_s;
    return report;
}
