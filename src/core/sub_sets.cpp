// Field sets made from the fields of others, and values that travel between sets: along links, by
// name and by field number.
#include "core/field_set.h"
#include "core/text_tools.h"

bool _TSetP::copyValue(int n, const _TSetP &source, int sourceField)
{
    if (!ValidIndex(n) || !source.ValidIndex(sourceField))
        return true;
    const PoleDesc &to = GetDesc(n);
    const PoleDesc &from = source.GetDesc(sourceField);
    const bool isSameType = to.ValueType == from.ValueType;
    if (isSameType && to.BinSize == from.BinSize) {
        SetBin(n, source.GetBin(sourceField));
        SetOption(n, source.GetOption(sourceField)); // a choice stands beside the record
        return true;
    }
    if (isNumber(to.ValueType) && isNumber(from.ValueType))
        return SetReal(n, numberOf(from.ValueType, source.GetBin(sourceField).data()));
    const bool toDate = isPackedDate(to.ValueType) || isDateRec(to.ValueType);
    if (toDate && isPackedDate(from.ValueType))
        return SetDate(n, source.GetDate(sourceField));
    if (toDate && isDateRec(from.ValueType))
        return SetDateRec(n, source.GetDateRec(sourceField));
    // What is right-aligned in its own width would be cut in this one.
    return SetText(n, isSameType ? source.GetText(sourceField) : source.GetTrimText(sourceField));
}

// --- Sub-sets

_TSetP _TSetP::MakeSubSet(QStringView names) const
{
    _TSetP subSet;
    MakeSubSetEx(names, subSet, true);
    return subSet;
}

void _TSetP::MakeSubSetEx(QStringView names, _TSetP &target, bool repeats) const
{
    for (const QString &name : tokens(names)) {
        const int source = FindField(name);
        if (source < 0 || (!repeats && target.FindField(name) > 0))
            continue;
        const PoleDesc from = GetDesc(source); // the target may be this set
        target.changeField(target.AddFieldFromDesc(from), [&](PoleDesc &copy) {
            copy.LinkIndex = source;
            copy.SourceSetNr = SetNr;
            copy.KeyField = from.KeyField;
            copy.IndexDef = from.IndexDef;
            copy.DictHandle = from.DictHandle;
            if (copy.Caption.isEmpty())
                copy.Caption = copy.Name;
        });
    }
}

// --- Along links

void _TSetP::LinkByName(const _TSetP &source)
{
    for (int n = 1; n <= Count(); ++n) {
        const int link = qMax(0, source.findKey(layout_->nameKeys[n - 1], 0));
        changeField(n, [&](PoleDesc &desc) { desc.LinkIndex = link; });
    }
}

void _TSetP::LoadLinkedValues(const _TSetP &source)
{
    for (int n = 1; n <= Count(); ++n)
        if (GetDesc(n).SourceSetNr == source.SetNr)
            copyValue(n, source, GetDesc(n).LinkIndex);
}

void _TSetP::LoadSubSet(_TSetP &subSet) const
{
    for (int n = 1; n <= subSet.Count(); ++n)
        subSet.copyValue(n, *this, subSet.GetDesc(n).LinkIndex);
}

bool _TSetP::StoreToLinked(_TSetP &target) const
{
    bool ok = true;
    for (int n = 1; n <= Count(); ++n)
        ok &= target.copyValue(GetDesc(n).LinkIndex, *this, n);
    return ok;
}

void _TSetP::ClearLinkedValues(_TSetP &source) const
{
    for (const PoleDesc &desc : layout_->fields)
        source.ClearValue(desc.LinkIndex);
}

// --- By name and number

void _TSetP::CopyByName(const _TSetP &source)
{
    for (int n = 1; n <= Count(); ++n)
        copyValue(n, source, source.findKey(layout_->nameKeys[n - 1], 0));
}

void _TSetP::CopyByNames(QStringView names, const _TSetP &source)
{
    for (const QString &name : tokens(names))
        copyValue(FindField(name), source, source.FindField(name));
}

void _TSetP::CopyTextByNameTo(_TSetP &target) const
{
    target.ClearValues();
    target.CopyByName(*this);
}

void _TSetP::CopyTextByNr(const _TSetP &source)
{
    for (int n = 1; n <= Count(); ++n)
        copyValue(n, source, source.FindByNr(GetDesc(n).FieldNr));
}

void _TSetP::TakeNrFrom(const _TSetP &form)
{
    for (int n = 1; n <= Count(); ++n) {
        const int formField = form.findKey(layout_->nameKeys[n - 1], 0);
        changeField(n, [&](PoleDesc &desc) {
            desc.FieldNr = form.GetDesc(formField).FieldNr;
            if (formField > 0)
                desc.ShortCode = form.GetDesc(formField).ShortCode;
        });
    }
}

// --- Names by position

QStringList _TSetP::NumberNames()
{
    QStringList names;
    for (int n = 1; n <= Count(); ++n) {
        names += GetName(n);
        SetName(n, QStringLiteral("P_%1").arg(n));
    }
    return names;
}

void _TSetP::RestoreNames(const QStringList &names)
{
    for (int n = 1; n <= names.size(); ++n)
        SetName(n, names[n - 1]);
}
