#include "credit/windows/own_rates.h"

#include "credit/credit_fields.h"
#include "platform/data_path.h"
#include "rates/unsaved_edits.h"

#include <QCryptographicHash>
#include <QDir>

using namespace Qt::StringLiterals;

OwnRates::OwnRates(const std::vector<RateRow> &rates, const QString &folder)
    : table(InterestKind::UZ, tables, folder, u"HARMONOGRAM"_s,
            u"Stopy procentowe tego harmonogramu"_s)
{
    table.SetRates(rates);
    if (!folder.isEmpty())
        QDir().mkpath(folder);
}

OwnRates::~OwnRates()
{
    const QString folder = table.table()->folder();
    if (!folder.isEmpty() && !keptEdits(*table.table()))
        QDir(folder).removeRecursively();
}

QString folderOfEdits(const CreditTerms &terms, const std::vector<RateRow> &rates,
                      const TPathVELT &dataPath)
{
    _TSetP record = creditTermsFields();
    (void)toRecord(terms, record);
    const QString schedule =
        record.WriteValuesLine() + OwnRates(rates).table.ListRates().join(u'|');
    const QByteArray name =
        QCryptographicHash::hash(schedule.toUtf8(), QCryptographicHash::Sha1).toHex();
    TPathVELT desk = dataPath;
    desk.SetLevel3(u"DSK"_s);
    return desk.GetFullPath() + u"/Harmonogram-"_s + QString::fromLatin1(name);
}
