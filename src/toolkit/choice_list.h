// A drop-down list in which the user chooses only where it is open. Elsewhere each step of the
// arrows or of the wheel would be a choice, and change all that follows from it.
#pragma once

#include <QComboBox>

class ChoiceList : public QComboBox
{
    Q_OBJECT

public:
    using QComboBox::QComboBox;

protected:
    bool event(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;
};
