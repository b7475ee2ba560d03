// A Prompter for tests: it answers from a list and keeps what it was asked.
#pragma once

#include "toolkit/prompter.h"

#include <QPrinter>
#include <QRegularExpression>
#include <QTest>

class ScriptedPrompter : public Prompter
{
public:
    /// The answers to come, in order. Without one, a box with a single button is accepted and every
    /// other is closed.
    QList<Answer> answers;
    /// The file or folder names to come; without one the dialog is cancelled.
    QList<QString> files;
    /// Where printouts go, as PDF; without a name the printer dialog is cancelled.
    QString printTo;

    QList<Question> questions;
    QList<FileChoice> fileChoices;

    /// "caption: text [buttons]" of each question so far.
    QStringList asked() const
    {
        QStringList lines;
        for (const Question &question : questions)
            lines += QStringLiteral("%1: %2 [%3]")
                         .arg(question.caption, question.text, question.buttons);
        return lines;
    }

    Answer ask(QWidget *, const Question &question) override
    {
        questions += question;
        if (losesByEnter(question))
            QTest::qFail(qUtf8Printable(QStringLiteral("Enter would say yes: ") + question.text),
                         __FILE__, __LINE__);
        if (!answers.isEmpty())
            return answers.takeFirst();
        return {question.buttons.contains(QLatin1Char('|')) ? 0 : 1, question.states};
    }
    QString fileToOpen(QWidget *, const FileChoice &choice) override { return nextFile(choice); }
    QString newFile(QWidget *, const FileChoice &choice) override { return nextFile(choice); }
    QString folder(QWidget *, const FileChoice &choice) override { return nextFile(choice); }
    bool choosePrinter(QWidget *, QPrinter &printer) override
    {
        printer.setOutputFileName(printTo);
        return !printTo.isEmpty();
    }

private:
    /// No question about deleting, replacing or giving up may have "Tak" preselected, but the one
    /// behind a code that was typed to get its data.
    static bool losesByEnter(const Question &question)
    {
        static const QRegularExpression loss(QStringLiteral(
            "Czy (?!zastąpić dane "
            "wprowadzone)[^?]*(usunąć|zastąpić|wycofać|przerwać|zakończyć|zamknąć)"));
        const QString preselected =
            question.buttons.section(u'|', question.defaultButton - 1, question.defaultButton - 1);
        return QString(preselected).remove(u' ').remove(u'&').startsWith(QLatin1String("Tak")) &&
               loss.match(question.text).hasMatch();
    }

    QString nextFile(const FileChoice &choice)
    {
        fileChoices += choice;
        return files.isEmpty() ? QString() : files.takeFirst();
    }
};
