#include "titles/title_templates.h"

#include "core/polish_letters.h"
#include "core/text_tools.h"
#include "titles/title.h"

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
    const auto textOf = [&](const _TSetP &set) {
        QString text;
        for (const QString &name : tokens(option.fields))
            text += set.GetTrimText(set.FindField(name));
        return text;
    };
    const bool isDate = option.mayBeDate &&
                        (deliveryDate(textOf(values)) != 0 || deliveryDate(textOf(fields)) != 0);
    if (isDate || textOf(values).isEmpty())
        return;
    const QString before = textOf(fields);
    fields.CopyByNames(option.fields, values);
    if (textOf(fields) != before)
        fields.CopyByNames(option.code, values); // the one that was there named the other text
}
