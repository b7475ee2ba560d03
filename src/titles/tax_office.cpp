#include "titles/tax_office.h"

using namespace Qt::StringLiterals;

QString TaxOffice::properName() const
{
    QString proper = name.trimmed();
    if (const qsizetype found = proper.indexOf("URZAD"_L1); found >= 0)
        proper[found + 3] = u'Ą';
    return proper;
}

QString TaxOffice::address() const
{
    return u"ul."_s + street.trimmed() + u", "_s + postcode.trimmed() + u' ' + town.trimmed();
}

QStringList TaxOffice::authority() const
{
    return {u"Naczelnik Urzędu Skarbowego, "_s + properName() + u',', address()};
}

QString TaxOffice::told() const
{
    return u"  Pobrano dane organu egzekucyjnego: "_s + properName() + u"  "_s + town.trimmed();
}
