#include "rates/table_rules.h"

#include "core/polish_letters.h"

#include <QSet>

using namespace Qt::StringLiterals;

QString TableFault::message() const
{
    return row > 0 ? u"Wiersz: %1\n"_s.arg(row) + why : QString();
}

TableFault firstRepeatedKey(const _TbZapDOK &rows)
{
    QSet<QString> keys;
    _TSetP row = rows.fields();
    for (int i = 1; i <= rows.Count(); ++i) {
        row.UnpackRecord(rows.record(i));
        const QString key = UpperCaseLong(row.GetTrimText(1));
        if (keys.contains(key))
            return {i, u"Powtórzona wartość KLUCZA : "_s + key};
        keys.insert(key);
    }
    return {};
}
