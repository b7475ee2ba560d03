#include "toolkit/index_definition.h"

#include "core/dictionary.h"
#include "toolkit/window_services.h"

#include <QGuiApplication>
#include <QKeyEvent>

void IndexDefinition::open(QWidget *field, const QString &typed, const TakeKey &take)
{
    if (QGuiApplication::keyboardModifiers().testFlag(Qt::ShiftModifier))
        maintain(field, typed, take);
    else
        browse(field, typed, take);
}

bool isDictionaryKey(const QKeyEvent &key)
{
    return key.key() == Qt::Key_L &&
           (key.modifiers() & ~Qt::KeyboardModifiers(Qt::ShiftModifier)) == Qt::ControlModifier;
}

_TSetP &withDictionaries(_TSetP &fields, const WindowServices &services)
{
    if (services.dictionaries)
        services.dictionaries->bindFields(fields);
    return fields;
}

int dictionaryFault(const _TSetP &fields, int n)
{
    constexpr int notInDictionary = 5;
    constexpr int noDataBase = 900;
    const PoleDesc &field = fields.GetDesc(n);
    if (field.DictHandle)
        return LookupPOWl(field.DictHandle, fields.GetBin(n)) ? 0 : notInDictionary;
    if (!field.IndexDef)
        return 0;
    switch (field.IndexDef->lookUp(fields.GetTrimText(n))) {
    case IndexDefinition::Answer::Has: return 0;
    case IndexDefinition::Answer::Lacks: return notInDictionary;
    case IndexDefinition::Answer::NotAvailable: break;
    }
    return noDataBase;
}
