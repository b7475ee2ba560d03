// A row of the list of tax offices, in the words in which titles name the authority.
#pragma once

#include <QStringList>

struct TaxOffice {
    QString code, name, street, postcode, town;

    QString properName() const; ///< the list writes "URZAD"
    /// Name and address, as the forms call it that have no field for its code.
    QStringList authority() const;
    QString address() const;
    QString told() const; ///< to the user who has taken it
};
