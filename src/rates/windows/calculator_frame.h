// The window of a small calculator: without a border, dragged by its header, and gone as soon as
// the user turns to another program. It only hides, and shows the same again when it is called.
#pragma once

#include <QTimer>
#include <QWidget>

class QBoxLayout;
class WindowHeader;

class CalculatorFrame : public QWidget
{
    Q_OBJECT

public:
    /// The name stands in the header, without the program's.
    CalculatorFrame(const QString &name, QWidget *owner);

protected:
    /// Where the calculator puts its controls.
    QBoxLayout *content() const { return content_; }

    void showEvent(QShowEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

protected Q_SLOTS:
    virtual void TBtnHelpClick() = 0;

private:
    WindowHeader *makeHeader(const QString &name);
    void hideFromOthers();

    WindowHeader *header_;
    QBoxLayout *content_;
    QTimer leaving_; ///< runs when the program may no longer be the active one
    bool isPlaced_ = false;
};
