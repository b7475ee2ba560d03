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
    if (services.settings.readSwitch(subKey, alwaysSetting, false))
        move_ = Always;
    else if (services.settings.readSwitch(subKey, asksSetting, false))
        move_ = Ask;

    const auto add = [this](Move move, const QString &name, const QString &text) {
        QAction *item = addAction(text);
        item->setObjectName(name);
        item->setCheckable(true);
        item->setChecked(move == move_);
        connect(item, &QAction::triggered, this, [this, move] { choose(move); });
    };
    add(Never, u"TMINoChangeTerz"_s,
        u"Nie zmieniaj terminu zapłaty należności gdy dzień wolny od pracy"_s);
    add(Ask, u"TMIAsk4ChangeTerZ"_s,
        u"Pytaj o zmianę terminu zapłaty należności gdy dzień wolny od pracy"_s);
    add(Always, u"TMIAutoChangeTerz"_s,
        u"Automatycznie zmieniaj dzień wolny od pracy na pierwszy dzień roboczy"_s);
}

void DueDateOptions::choose(Move move)
{
    move_ = move;
    services_.settings.writeSwitch(subKey_, asksSetting, move == Ask);
    services_.settings.writeSwitch(subKey_, alwaysSetting, move == Always);
}

void DueDateOptions::addPicture(QToolBar &bar)
{
    auto *picture = new QLabel;
    picture->setPixmap(Look::icon(u"calendar"_s).pixmap(16, 16));
    picture->setContentsMargins(0, 0, Look::gap, 0);
    QAction *place = bar.insertWidget(bar.actions().value(0), picture);
    const auto refresh = [this, picture, place] {
        picture->setToolTip(checkedAction()->text());
        place->setVisible(checkedAction() != actions().constFirst());
    };
    connect(this, &QActionGroup::triggered, picture, refresh);
    refresh();
}
