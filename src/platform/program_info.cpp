#include "platform/program_info.h"

#include "core/calendar.h"

using namespace Qt::StringLiterals;

QString programTitle()
{
    return u"Kalkulator VELT"_s;
}

QString programLine()
{
    return u"VELT Zudivazaro razaduzav"_s + programVersionMark();
}

QString programVersionMark()
{
    const QString version = QStringLiteral(VELT_VERSION).section(u'.', 0, 1);
    return u" * wersja "_s + version + u" * "_s + QStringLiteral(VELT_DATE);
}

QString ProgramVersionText(bool withDate)
{
    const QString version = QStringLiteral(VELT_VERSION);
    return withDate ? version + u" ("_s + QStringLiteral(VELT_DATE) + u')' : version;
}

PackedDate programDate()
{
    return TextToDate(QStringLiteral(VELT_DATE));
}

QString supportAddress()
{
    return QStringLiteral(VELT_SUPPORT_ADDRESS);
}

QString homePage()
{
    return QStringLiteral(VELT_HOME_PAGE);
}

QString legalBasisPage()
{
    return QStringLiteral(VELT_LEGAL_BASIS_PAGE);
}

QString TodayStamp(const Calendar &calendar)
{
    return u" /"_s + TodayText(calendar) + u'/';
}

QString FileTimeText(const QDateTime &time, bool withTime)
{
    if (!time.isValid())
        return u"????.??.??"_s;
    return time.toLocalTime().toString(withTime ? u"yyyy.MM.dd - HH:mm:ss"_s : u"yyyy.MM.dd"_s);
}

bool isTracing(const QStringList &arguments)
{
    return arguments.mid(1).join(u' ').contains(u"-TRACE"_s, Qt::CaseInsensitive);
}
