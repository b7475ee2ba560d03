// One value that is typed by itself, with its caption above it; a date can also be picked in the
// month below. The small calculators are made of these.
#pragma once

#include "toolkit/parameter_panel.h"

#include <QBoxLayout>
#include <QLineEdit>

class QCalendarWidget;

class ValueInput : public QWidget
{
    Q_OBJECT

public:
    ValueInput(const QString &caption, ValueFormat format, const Calendar &calendar,
               QBoxLayout::Direction toBox = QBoxLayout::TopToBottom);

    void setCaption(const QString &caption);
    /// Beside the box, for what there is to say about the value.
    QLabel &note() { return *note_; }
    /// A parameter panel of one field: its routines and its neighbours are set there.
    _TRPar &panel() { return panel_; }
    QLineEdit *box() const;
    /// Enter leads there, and Up back from there.
    void goOnTo(ValueInput &next);
    /// Of the last one: Enter begins anew, Tab goes on to what stands behind.
    void goRoundTo(ValueInput &first);

    // What stands in the box, accepted or not. Nothing is shown of a number that is 0.
    bool isBlank() const { return panel_.IsFieldEmpty(1); }
    double number();
    void setNumber(double number);
    void setText(const QString &text);

Q_SIGNALS:
    void accepted();
    /// The keyboard stays in the box.
    void refused();

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    PackedDate valueAsDate();

private:
    _TSetP value_;
    _TRPar panel_;
    QLabel *caption_;
    QLabel *note_;
    QString whyRefused_; ///< while the note says so
};

class DateInput : public ValueInput
{
    Q_OBJECT

public:
    DateInput(const QString &caption, PackedDate earliest, const Calendar &calendar);

    PackedDate date() { return valueAsDate(); }
    /// Also a text that depends on today: "x-1".
    void setDate(const QString &text);
    /// The month can show the date.
    bool isOffered();
    void setLatest(PackedDate date);

private:
    void dayPicked(QDate day);
    void showDay();

    QCalendarWidget *month_;
};
