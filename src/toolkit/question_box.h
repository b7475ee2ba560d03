// The box in which the program asks and tells: a text with a picture, check boxes where the
// question has them, and up to six buttons. Windows reach it through their Prompter.
#pragma once

#include "toolkit/blind_typing.h"
#include "toolkit/prompter.h"

#include <QCheckBox>
#include <QDialog>
#include <QPushButton>

class QVBoxLayout;

class TMessQuest : public QDialog
{
    Q_OBJECT

public:
    /// The prompter lets the user choose the printer when the text is printed.
    TMessQuest(QWidget *owner, const Question &question, Prompter &prompter);

    /// Shows the box until the user answers.
    Answer Run();

protected:
    void keyPressEvent(QKeyEvent *event) override;
    bool eventFilter(QObject *button, QEvent *event) override;

private Q_SLOTS:
    void BBPrintClick();

private:
    QSize largestMessage() const;
    QWidget *makeMessage();
    void addText(QVBoxLayout *column, const QString &text);
    void addCheckBox(QVBoxLayout *column, const QString &caption);
    QLayout *makeButtons();
    void moveToOffset(QPoint offset);
    QPushButton *buttonOf(const QKeyEvent &key) const;
    bool isText(const QKeyEvent &key);

    Question question_;
    Prompter &prompter_;
    QList<QCheckBox *> checkBoxes_;
    QList<QPushButton *> buttons_;
    BlindTyping typing_;
};
