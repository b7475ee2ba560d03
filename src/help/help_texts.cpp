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

    QStringList lines;
    for (QString line : QString::fromUtf8(file.readAll()).chopped(1).split(u'\n')) {
        if (line.startsWith("{+"_L1)) {
            lines += helpText(line.mid(2).chopped(1), values);
            continue;
        }
        line.replace("{banner}"_L1, helpBanner());
        line.replace("{version}"_L1, programVersionMark());
        line.replace("{homeFolder}"_L1, QDir::toNativeSeparators(values.homeFolder));
        line.replace("{tablesFolder}"_L1, QDir::toNativeSeparators(values.tablesFolder));
        lines += line;
    }
    return lines;
}
