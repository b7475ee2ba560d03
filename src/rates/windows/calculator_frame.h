// The window of a small calculator: without a border, dragged by its header, and gone as soon as
// the user turns to another program. It only hides, and shows the same again when it is called.
#pragma once

#include <QWidget>

class QBoxLayout;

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
    QWidget *makeHeader(const QString &name);
    void programStateChanged(Qt::ApplicationState state);

    QWidget *header_;
    QBoxLayout *content_;
    bool isPlaced_ = false;
};
