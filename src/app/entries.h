// What can be pressed in the main window. An entry opens a calculator, or shows the table behind a
// rate, and fills with its colour under the mouse.
#pragma once

#include <QAbstractButton>

class Entry : public QAbstractButton
{
    Q_OBJECT

public:
    Entry(const QString &text, const QString &hint, const QColor &colour);

protected:
    bool event(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

    /// The same for all, so that neighbouring groups stand in line.
    int rowHeight() const;
    bool isLit() const { return underMouse() || isDown(); }
    /// Fills it when it is lit, and marks it for the keyboard.
    void paintGround(QPainter &painter) const;

    const QColor colour_;

private:
    void walk(QWidget *(QWidget::*step)() const);
};

/// A calculator: the key that opens it, and its name.
class CalculatorEntry : public Entry
{
    Q_OBJECT

public:
    CalculatorEntry(const QString &caption, const QString &badge, const QString &hint,
                    const QColor &colour);
    QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QString badge_;
};

/// A kind of interest and its rate.
class RateEntry : public Entry
{
    Q_OBJECT

public:
    RateEntry(const QString &caption, const QString &hint);

    /// The label of its table: a mark, when the rates are not the program's own, then the rate and
    /// the day from which it applies.
    void setLabel(const QString &label);
    QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QString caption_;
    QString hint_;
};
