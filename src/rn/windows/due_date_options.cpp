#include "rn/windows/due_date_options.h"

#include "platform/settings.h"
#include "toolkit/look.h"

#include <QLabel>
#include <QToolBar>

using namespace Qt::StringLiterals;

static const QString asksSetting = u"AskKorektaTerZ"_s;
static const QString alwaysSetting = u"AutoChangeTerZ"_s;

DueDateOptions::DueDateOptions(const QString &subKey, const WindowServices &services,
                               QWidget *window)
    : QActionGroup(window)
    , subKey_(subKey)
    , services_(services)
{
    Move kept = Never;
    if (services.settings.readSwitch(subKey, alwaysSetting, false))
        kept = Always;
    else if (services.settings.readSwitch(subKey, asksSetting, false))
        kept = Ask;

    const auto add = [this, kept](Move move, const QString &name, const QString &text) {
        QAction *item = addAction(text);
        item->setObjectName(name);
        item->setCheckable(true);
        item->setChecked(move == kept);
    };
    add(Never, u"TMINoChangeTerz"_s,
        u"Nie zmieniaj terminu zapłaty należności gdy dzień wolny od pracy"_s);
    add(Ask, u"TMIAsk4ChangeTerZ"_s,
        u"Pytaj o zmianę terminu zapłaty należności gdy dzień wolny od pracy"_s);
    add(Always, u"TMIAutoChangeTerz"_s,
        u"Automatycznie zmieniaj dzień wolny od pracy na pierwszy dzień roboczy"_s);
    connect(this, &QActionGroup::triggered, this, [this] {
        services_.settings.writeSwitch(subKey_, asksSetting, move() == Ask);
        services_.settings.writeSwitch(subKey_, alwaysSetting, move() == Always);
    });
}

DueDateOptions::Move DueDateOptions::move() const
{
    return Move(actions().indexOf(checkedAction()));
}

void DueDateOptions::addPicture(QToolBar &bar)
{
    auto *picture = new QLabel;
    picture->setPixmap(Look::icon(u"calendar"_s).pixmap(16, 16));
    picture->setContentsMargins(0, 0, Look::gap, 0);
    QAction *place = bar.insertWidget(bar.actions().value(0), picture);
    const auto refresh = [this, picture, place] {
        picture->setToolTip(checkedAction()->text());
        place->setVisible(move() != Never);
    };
    connect(this, &QActionGroup::triggered, picture, refresh);
    refresh();
}
