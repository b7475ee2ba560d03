// The upper edge of the main window: its name and version, the options, and what a window frame
// has.
#pragma once

#include "toolkit/window_header.h"

#include <QAbstractButton>

class QLabel;

class TitleBar : public WindowHeader
{
    Q_OBJECT

public:
    TitleBar();

    QLabel *const LabTitWer;
    QAbstractButton *const VersionWarning; ///< seen once there is a newer version
    QAbstractButton *const TbtnOpcje;

    void warnOfNewVersion(const QString &hint);
    void showInternet(bool isThere);

protected:
    void mouseDoubleClickEvent(QMouseEvent *event) override;

private:
    QLabel *LDtMax_;
    QLabel *InternetConnection_; ///< seen once a server has been asked
};
