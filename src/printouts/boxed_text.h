// The lines of settlement cards as text: a box around a table, rules within it, and texts that are
// put at their columns.
#pragma once

#include <QStringList>

struct PlacedText {
    int column; ///< from 1
    QString text;
};

class BoxedText
{
public:
    static constexpr int boxColumn = 3;  ///< where the box begins; it ends with the line
    static constexpr int textColumn = 5; ///< of groups, and of the rules inside the box

    explicit BoxedText(int lineWidth)
        : width_(lineWidth)
    {
    }

    QStringList lines;

    /// With the date at its end.
    QString titleLine(const QString &title, const QString &date) const;
    void add(std::initializer_list<PlacedText> texts) { add(texts, QString(width_, u' ')); }
    void addBoxed(std::initializer_list<PlacedText> texts) { add(texts, box(u' ')); }
    void addRule() { add({{boxColumn, QString(width_, u'-')}}); }
    void addBoxRule() { lines += box(u'-'); }
    /// Behind each other in the box, on as many lines as they take.
    void addParts(int column, const QStringList &parts);
    /// Within the box, below a group's heading or above its sums.
    void addGroupRule(QChar corner);
    /// With a mark before each line.
    void addContinuation(const QStringList &texts, int column, const QString &mark = {});

private:
    void add(std::initializer_list<PlacedText> texts, QString line);
    QString box(QChar filling) const;

    int width_;
};
