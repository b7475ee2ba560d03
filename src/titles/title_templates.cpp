#include "titles/title_templates.h"

#include "core/polish_letters.h"

#include <QDir>

_TSetP titleTemplate(const TitleVersion &version)
{
    return titleFields(version).MakeSubSet(version.templateFields);
}

QStringList titleTemplateNames(const QString &folder)
{
    const QString ending = QString::fromUtf16(titleTemplateEnding);
    QStringList names = QDir(folder).entryList({u'*' + ending}, QDir::Files, QDir::Name);
    for (QString &name : names)
        name = UpperCaseLong(name.chopped(ending.size()));
    return names;
}

void takeFromTemplate(_TSetP &fields, const _TSetP &values, const TemplateOption &option)
{
    fields.CopyByNames(option.fields, values);
}
