// The texts with which documents begin and end: users' words with places in them, "$kwtN" or
// "$okres", that a document fills. They stand in text and in drawn documents alike.
#pragma once

#include <QString>
#include <QStringList>

#include <vector>

class TPLOAG;
class _OZE;
class _OZE_Graphics;

struct Variable {
    QString name; ///< with its "$"
    QString value;
};
using Variables = std::vector<Variable>;

/// Puts the values over their places. Each covers its whole place and what follows, but ends one
/// blank before the next place, which moves as far as the line ends in blanks. The line keeps its
/// length.
QString ExpandVars(const QString &line, const Variables &variables);

/// The lines of a text without its name; none when there is no such text.
QStringList templateLines(const TPLOAG &program, const QString &name);

/// With the values in their places. A line that is nothing but a place takes as many lines of that
/// width as its value needs, and none without one: the empty lines around it become one.
QStringList fillTemplate(const QStringList &lines, const Variables &variables, int width);

/// A "~" in front of a line asks for a justified one, where lines are drawn.
QString templateLine(const QString &line, const Variables &variables);
QStringList templateText(const QStringList &lines, const Variables &variables);
/// On one page, when it has so many lines.
void PrintTemplate(_OZE &job, const QStringList &lines, const Variables &variables = {});
/// From the left margin, so many millimetres wide.
void PrintTemplateGraphic(_OZE_Graphics &job, const QStringList &lines, const Variables &variables,
                          double width);
