#include "app/title_bar.h"

#include "app/entries.h"
#include "core/dates.h"
#include "platform/program_info.h"
#include "toolkit/look.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QPainter>

using namespace Qt::StringLiterals;

namespace
{

constexpr QColor onAccent{255, 255, 255};

/// A flat button: its text, or a drawn cross or line in place of one.
class BarButton : public Entry
{
public:
    enum Sign { Notice, Options, Minimize, Exit };

    BarButton(Sign sign, const QString &name, const QString &text, const QString &hint)
        : Entry(text, hint, onAccent)
        , sign_(sign)
    {
        setObjectName(name);
        setAccessibleName(hint);
        setFocusPolicy(Qt::TabFocus);
        setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    }

    QSize sizeHint() const override
    {
        const int words = fontMetrics().horizontalAdvance(text());
        const int width = sign_ == Options ? words + 34 : sign_ == Notice ? words + 20 : 32;
        return {width, 28};
    }

protected:
    void paintEvent(QPaintEvent *) override
    {
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(hasFocus() ? QPen(onAccent, 1.5) : QPen(Qt::NoPen));
        if (isLit())
            painter.setBrush(sign_ == Exit ? QColor(0xC4302B) : QColor(255, 255, 255, 45));
        painter.drawRoundedRect(QRectF(rect()).adjusted(1, 1, -1, -1), 4, 4);

        painter.setPen(QPen(onAccent, 1.5, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        const QPointF middle = QRectF(rect()).center();
        switch (sign_) {
        case Options: {
            const QPointF arrow(width() - 15, middle.y());
            painter.drawText(rect().adjusted(10, 0, 0, 0), Qt::AlignVCenter | Qt::TextShowMnemonic,
                             text());
            painter.drawPolyline(
                QPolygonF{arrow + QPointF(-4, -2), arrow + QPointF(0, 2), arrow + QPointF(4, -2)});
            break;
        }
        case Notice: painter.drawText(rect(), Qt::AlignCenter, text()); break;
        case Minimize: painter.drawLine(middle + QPointF(-5, 4), middle + QPointF(5, 4)); break;
        case Exit:
            painter.drawLine(middle + QPointF(-4.5, -4.5), middle + QPointF(4.5, 4.5));
            painter.drawLine(middle + QPointF(-4.5, 4.5), middle + QPointF(4.5, -4.5));
            break;
        }
    }

private:
    const Sign sign_;
};

QLabel *label(const QString &text, qreal size, int weight)
{
    auto *label = new QLabel(text);
    QFont font = label->font();
    font.setPointSizeF(size);
    font.setWeight(QFont::Weight(weight));
    label->setFont(font);
    QPalette colours = label->palette();
    colours.setColor(QPalette::WindowText, onAccent);
    label->setPalette(colours);
    return label;
}

QString changesOfThisVersion()
{
    QStringList lines{
        u"Zmiany w wersji: %1 z dnia: %2"_s.arg(ProgramVersionText(), DateToText(programDate())),
        {}};
    const QStringList tables{
        u"Odsetki ustawowe za opóźnienie"_s,        u"Odsetki maksymalne za opóźnienie"_s,
        u"Odsetki ustawowe kapitałowe"_s,           u"Odsetki podatkowe"_s,
        u"Stopy procentowe kredytu lombardowego"_s, u"Stopy procentowe redyskonta weksli"_s};
    for (const QString &table : tables)
        lines += u"%1. Zaktualizowano tabelę: %2 wg stanu na dzień %3"_s.arg(
            QString::number(tables.indexOf(table) + 1), table, DateToText(programDate()));
    return lines.join(u'\n');
}

QString aboutThisProgram()
{
    QStringList lines{programLine(), u"Wersja programu: %1"_s.arg(ProgramVersionText(true)),
                      homePage(), supportAddress()};
    lines.removeAll(QString());
    return lines.join(u'\n');
}

} // namespace

TitleBar::TitleBar()
    : LabTitWer(label(programVersionMark().trimmed(), 9, QFont::Normal))
    , VersionWarning(new BarButton(BarButton::Notice, u"VersionWarning"_s, u"Nowa wersja"_s, {}))
    , TbtnOpcje(new BarButton(BarButton::Options, u"TbtnOpcje"_s, u"&Opcje"_s,
                              u"Menu \"OPCJE programu\""_s))
    , LDtMax_(label(DateToText(MaxPackedDate()), 9, QFont::Normal))
    , InternetConnection_(label({}, 9, QFont::Normal))
{
    setObjectName(u"PanNagWin"_s);
    LabTitWer->setObjectName(u"LabTitWer"_s);
    LDtMax_->setObjectName(u"LDtMax"_s);
    LDtMax_->hide();
    InternetConnection_->setObjectName(u"InternetConnection"_s);
    InternetConnection_->hide();
    VersionWarning->setToolTipDuration(30000); // notes take longer to read than a hint
    VersionWarning->setEnabled(false);
    VersionWarning->hide();
    for (QLabel *withNotes : {LabTitWer, LDtMax_}) {
        withNotes->setToolTip(changesOfThisVersion());
        withNotes->setToolTipDuration(30000);
    }
    QAbstractButton *minimize =
        new BarButton(BarButton::Minimize, u"LabMinimize"_s, {}, u"Minimalizuj"_s);
    QAbstractButton *exit = new BarButton(BarButton::Exit, u"LabExit"_s, {}, u"Zakończ program"_s);
    connect(minimize, &QAbstractButton::clicked, this, [this] { window()->showMinimized(); });
    connect(exit, &QAbstractButton::clicked, this, [this] { window()->close(); });

    auto *layout = new QHBoxLayout(this);
    layout->setContentsMargins(22, 12, 12, 12);
    layout->setSpacing(4);
    QLabel *title = label(programTitle(), 15, QFont::Bold);
    title->setObjectName(u"LabTitVELT"_s);
    title->setToolTip(aboutThisProgram());
    for (QLabel *widget : {title, LabTitWer, LDtMax_, InternetConnection_})
        layout->addWidget(widget, 0, Qt::AlignBaseline);
    layout->addStretch();
    for (QAbstractButton *button : {VersionWarning, TbtnOpcje, minimize, exit})
        layout->addWidget(button);
}

void TitleBar::warnOfNewVersion(const QString &hint)
{
    VersionWarning->setToolTip(hint);
    VersionWarning->setEnabled(true);
    VersionWarning->show();
}

void TitleBar::showInternet(bool isThere)
{
    InternetConnection_->setText(isThere ? u">>==>>"_s : u">>==<<"_s);
    InternetConnection_->setToolTip(isThere ? QString() : u"Brak połączenia z internetem"_s);
    InternetConnection_->show();
}

/// For those who wonder how far the program's dates reach.
void TitleBar::mouseDoubleClickEvent(QMouseEvent *)
{
    LDtMax_->setVisible(LDtMax_->isHidden());
}
