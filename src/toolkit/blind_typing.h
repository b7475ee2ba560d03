// A table may open a question or a list about one cell while its user, with his eyes on his papers,
// types the next one. This tells his text from his answer.
#pragma once

#include <QApplication>
#include <QElapsedTimer>

class BlindTyping
{
public:
    /// True, with a beep, when the key belongs to such a text: it is no answer, or follows at once.
    bool takes(bool isAnswer)
    {
        constexpr int pause = 1000; // milliseconds after which somebody has looked up
        if (isAnswer && (!sinceText_.isValid() || sinceText_.hasExpired(pause)))
            return false;
        sinceText_.start();
        QApplication::beep();
        return true;
    }

private:
    QElapsedTimer sinceText_;
};
