#include "toolkit/status_line.h"

#include "toolkit/announcement.h"

#include <QApplication>

using namespace Qt::StringLiterals;

namespace
{

QString errorText(int code, const QString &text)
{
    switch (code) {
    case 0: return text;
    case 101: return u"Wskazano niewłaściwy plik"_s;
    case 110: return u"Dokument jest już zarejestrowany"_s;
    case 111: return u"Pozycja jest już zarejestrowana"_s;
    case 112: return u"Dokumentu nie znaleziono"_s;
    case 113: return u"Pozycja powtórzona w TABELI"_s;
    case 114: return u"Niewłaściwy numer dokumentu"_s;
    case 200: return u" "_s;
    case 900: return u"Błąd dostępu do bazy danych"_s;
    default: return u"???"_s;
    }
}

/// " Błąd: 101  Wskazano niewłaściwy plik  "stawki.tbs""
QString errorLine(int code, const QString &text)
{
    const QString what = errorText(code, text);
    const QString prefix = what.contains(u"Błąd"_s) ? u"  "_s : u"Błąd: "_s;
    const QString number = code > 0 ? QString::number(code) : QString();
    const QString about = code > 0 && !text.isEmpty() ? u"  \"%1\""_s.arg(text) : QString();
    return u' ' + prefix + number + u"  "_s + what + about;
}

} // namespace

_TKomLineGOX::_TKomLineGOX(QWidget *parent)
    : ElidedLabel(parent)
{
    setContentsMargins(Look::gap / 2, 0, Look::gap / 2, 0);
    setAutoFillBackground(true);
    setFixedHeight(fontMetrics().height() + Look::gap);
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    QFont bold = font();
    bold.setBold(true);
    setFont(bold);
    Clear();
}

void _TKomLineGOX::ShowInfo(const QString &text)
{
    put(text, Look::information);
}

void _TKomLineGOX::ShowWarning(const QString &text)
{
    const QString end = text.endsWith(u'!') ? QString() : u" !"_s;
    put(u"   UWAGA:  "_s + text + end, Look::warning);
}

QString _TKomLineGOX::ShowWarnings(QStringList texts)
{
    texts.removeAll(QString());
    if (texts.isEmpty())
        Clear();
    else
        ShowWarning(texts.join(u".\n"_s));
    return text();
}

void _TKomLineGOX::ShowNotice(const QString &text)
{
    put(text, Look::text, Look::notice);
}

void _TKomLineGOX::ShowError(int code, const QString &text)
{
    if (code == 1000 && messageStands_)
        return;
    if (code == -1) {
        put({}, idle_);
        messageStands_ = false;
        return;
    }
    QApplication::beep();
    if (code == -255)
        messageStands_ = true;
    else
        put(errorLine(code, text), Look::error);
}

void _TKomLineGOX::SetIdleColor(const QColor &colour)
{
    idle_ = colour;
    if (!messageStands_)
        Clear();
}

void _TKomLineGOX::put(const QString &text, const QColor &background, const QColor &foreground)
{
    messageStands_ = true;
    setText(text);
    setToolTip(text.trimmed());
    QPalette colours = palette();
    colours.setColor(QPalette::Window, background);
    colours.setColor(QPalette::WindowText, foreground);
    setPalette(colours);
    if (!text.isEmpty())
        announce(*this);
}
