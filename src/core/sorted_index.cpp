#include "core/sorted_index.h"

#include "core/value_order.h"

QByteArray orderKey(const _TSetP &fields)
{
    QByteArray key;
    for (int i = 1; i <= fields.Count(); ++i) {
        const PoleDesc &field = fields.GetDesc(i);
        appendOrderKey(key, fields.GetBin(i).data(), field.ValueType, field.BinSize);
    }
    return key;
}
