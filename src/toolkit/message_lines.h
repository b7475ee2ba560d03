// Builds texts of fixed-width lines, plain or framed, for the text window and for printouts.
#pragma once

#include <QStringList>

class Prompter;
class QWidget;

class _TMessSL : public QStringList
{
public:
    /// The frame is `width` characters wide and stands two blanks from the left.
    explicit _TMessSL(int width = 60);

    // A line is composed in a buffer, then added. Columns are counted from 1 within the frame.
    void ClearLine();
    void ClearBoxLine();
    /// Writes over the buffer, which keeps its length.
    void PutText(const QString &text, int column);
    void AddLine() { append(line_); }

    void AddRule();
    /// Closes a frame or divides it.
    void AddBoxRule();
    void AddEmptyLine();
    void AddText(const QString &text);
    void AddBoxText(const QString &text, int column);

    /// The first line is the caption.
    void ShowInWindow(Prompter &prompter, QWidget *owner) const;

private:
    void frame();

    int width_;
    QString line_;
};
