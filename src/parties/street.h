// The line of an address that names the street and the house, for letters and stamps.
#pragma once

#include <QString>

struct StreetAddress {
    QString street; ///< empty, a dash or the name of the place where there are no streets
    QString house;
    QString flat;
    QString place;
};

/// The street, or the place of a house that has none.
QString streetOrPlace(const StreetAddress &address);

/// "ul.Długa 5/12", "os. Słoneczne 5", "Kowale 12"; empty without a street. A long name is cut,
/// never the number behind it.
QString streetLine(const StreetAddress &address, int length);
