#include "help/help_texts.h"

#include "platform/program_info.h"

#include <QDir>
#include <QFile>

using namespace Qt::StringLiterals;

// Texts in a static library are only linked in when someone asks for them by this name.
static void loadTexts()
{
    Q_INIT_RESOURCE(help_texts);
}

QString helpBanner()
{
    return u"VELT-YRT  Kalkulator   V E L T  "_s + programVersionMark();
}

QStringList helpText(const QString &topic, const HelpValues &values)
{
    loadTexts();
    QFile file(u":/help/"_s + topic);
    if (!file.open(QIODevice::ReadOnly))
        qFatal("there is no help text %s", qPrintable(topic));

    const std::pair<QString, QString> known[] = {
        {u"{banner}"_s, helpBanner()},
        {u"{version}"_s, programVersionMark()},
        {u"{dataFolder}"_s, QDir::toNativeSeparators(values.dataFolder)},
        {u"{homeFolder}"_s, QDir::toNativeSeparators(values.homeFolder)},
        {u"{tablesFolder}"_s, QDir::toNativeSeparators(values.tablesFolder)},
        {u"{titlesInfoPage}"_s, values.titlesInfoPage},
        {u"{titlesPage}"_s, values.titlesPage},
        {u"{formServer}"_s, values.formServer},
    };
    QStringList lines;
    for (QString line : QString::fromUtf8(file.readAll()).chopped(1).split(u'\n')) {
        if (line.startsWith("{+"_L1)) {
            lines += helpText(line.mid(2).chopped(1), values);
            continue;
        }
        bool isComplete = true;
        for (const auto &[name, value] : known)
            if (line.contains(name)) {
                isComplete = isComplete && !value.isEmpty();
                line.replace(name, value);
            }
        if (isComplete)
            lines += line;
    }
    return lines;
}
