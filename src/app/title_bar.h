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
    QAbstractButton *const TbtnOpcje;

protected:
    void mouseDoubleClickEvent(QMouseEvent *event) override;

private:
    QLabel *LDtMax_;
};
