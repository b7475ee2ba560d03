#include "rn/later_rows.h"

#include "core/document_formats.h"

#include <QStringList>

using namespace Qt::StringLiterals;

QString LaterRows::text() const
{
    QStringList texts;
    const auto add = [&texts](const QString &name, const Sum &rows) {
        if (rows.count > 0)
            texts += u"%1: %2 (%3 zł)"_s.arg(name, QString::number(rows.count),
                                             amountInText(rows.amount));
    };
    add(u"należności"_s, receivables);
    add(u"odpisy"_s, writeOffs);
    add(u"wpłaty"_s, payments);
    add(u"zwroty"_s, refunds);
    return texts.isEmpty() ? QString() : u"   Pominięto późniejsze "_s + texts.join(u", ");
}
