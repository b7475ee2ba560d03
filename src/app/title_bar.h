// The upper edge of the main window: its name and version, the options, and what a window frame
// has. The mouse moves the window by it.
#pragma once

#include <QAbstractButton>
#include <QWidget>

class QLabel;

class TitleBar : public QWidget
{
    Q_OBJECT

public:
    TitleBar();

    QLabel *const LabTitWer;
    QAbstractButton *const TbtnOpcje;

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;

private:
    QLabel *LDtMax_;
};
