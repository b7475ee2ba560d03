// The debtor of a document, who is called "zobowiązany": name, address, PESEL number. Documents
// keep it in a section of their file; reminders, decisions and titles are addressed with it.
#pragma once

#include "core/field_set.h"

#include <QString>

class _Plt
{
public:
    _Plt();
    /// With a contact and remarks in place of the municipality, as credits have it.
    static _Plt CreateWithContact();

    /// `RZob`, `Imie`, `Naz`, `Ul`, `Dom`, `Lok`, `Mst`, `KodP`, `Pesel`, `Pczt` and `Gmina`, or
    /// `Kontkt` and `Uwg`.
    _TSetP fields;

    /// A debtor has a surname, or the second line of a firm's name.
    bool HasData() const;
    void Clear() { fields.ClearValues(); }
    /// Keeps nothing but the kind of debtor.
    void Anonymize();

    // --- Lines for documents

    QString GetName() const;         ///< "Jan Kowalski"
    QString GetSurnameFirst() const; ///< "Kowalski Jan"; firms keep the order of their name
    QString GetStreetLine() const;   ///< "ul.Długa 5/12"
    QString GetCityLine() const;     ///< "00-950 Warszawa"
    /// All of them in one line; empty without data.
    QString GetNameAddressLine() const;
    /// By that line. Spaces and capitals make no other name or address.
    bool isAddressedAs(QString line) const;
    QString GetPesel() const { return text(u"Pesel"); }
    /// Its eleven digits, as forms have it; empty when something else is written there.
    QString peselDigits() const;

private:
    QString text(QStringView field) const { return fields.GetTrimText(fields.FindField(field)); }
};
