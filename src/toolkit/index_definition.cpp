#include "toolkit/index_definition.h"

#include "core/dictionary.h"
#include "toolkit/field_messages.h"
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
    const auto held = key.modifiers() & ~(Qt::ShiftModifier | Qt::KeypadModifier);
    return (key.key() == Qt::Key_L && held == Qt::ControlModifier) ||
           (key.key() == Qt::Key_Down && held == Qt::AltModifier);
}

_TSetP &withDictionaries(_TSetP &fields, const WindowServices &services)
{
    if (services.dictionaries)
        services.dictionaries->bindFields(fields);
    return fields;
}

/// Codes must be in their dictionary. To a text it makes proposals, and any other may be typed.
static bool isFreeText(const PoleDesc &field)
{
    return field.ValueType == ValueType::S || field.ValueType == ValueType::AS ||
           field.ValueType == ValueType::U;
}

int dictionaryFault(const _TSetP &fields, int n)
{
    const PoleDesc &field = fields.GetDesc(n);
    if (field.DictHandle)
        return LookupPOWl(field.DictHandle, fields.GetBin(n)) ? 0 : FieldVerdict::NotInDictionary;
    if (!field.IndexDef || isFreeText(field))
        return 0;
    // Work goes on without a dictionary that cannot be used, which has been told.
    const bool isWrong =
        field.IndexDef->lookUp(fields.GetTrimText(n)) == IndexDefinition::Answer::Lacks;
    return isWrong ? FieldVerdict::NotInDictionary : 0;
}
