// The way of a title from approval to its return, as the editors of all forms ask for it:
// questions, dates, and what may not be earlier than the title.
#pragma once

#include "titles/title_status.h"
#include "toolkit/window_services.h"

#include <QStringList>

class QWidget;

/// Of the command that makes a remark: it tells the one that there is, which stands nowhere else.
QString remarkCaption(const TitleStatus &status);

class TitleStatusFlow
{
public:
    /// Named in questions as "dla tytułu wykonawczego ".
    TitleStatusFlow(const WindowServices &services, QWidget *window, const QString &titles,
                    const QString &caption)
        : services_(services)
        , window_(window)
        , titles_(titles)
        , caption_(caption)
    {
    }

    // Each is true when the status has changed.

    /// Names what the title lacks, and what else is to be known of it.
    bool approve(TitleStatus &status, const QStringList &missing, QStringList remarks) const;
    bool confirm(TitleStatus &status, TitleStatus::Date kind, PackedDate titleDate);
    bool remark(TitleStatus &status, PackedDate titleDate);
    /// The latest confirmation.
    bool withdraw(TitleStatus &status, const QString &number) const;

private:
    bool askDate(_TSetP &fields, const QString &caption, PackedDate earliest);

    const WindowServices services_;
    QWidget *window_;
    const QString titles_;
    const QString caption_;
    PackedDate date_ = 0; ///< proposed
};
