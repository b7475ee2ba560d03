// Builds a web page of one table: a heading, lines of text, the rows of a field set, a footer.
// Record grids export with it; the caller saves the page and opens it.
#pragma once

#include <QByteArray>
#include <QString>

class _TSetP;

class _HTML
{
public:
    void WriteHead(const QString &title);
    void WriteParagraph(const QString &text);
    /// Opens the table with the captions of the fields.
    void WriteHeaderRow(bool rowNumbers, const _TSetP &fields);
    /// One row with the values of the fields; the prefix, when there is one, is its number.
    void WriteRow(const QString &prefix, const _TSetP &fields, const QString &colour);
    void EndTable();
    void WriteFooter(const QString &text);

    /// In Windows-1250, as the page itself says.
    const QByteArray &page() const { return page_; }

    /// With ".HTM" at its end unless it has that ending in any case.
    static QString fileName(const QString &name);

private:
    void writeLine(const QString &html);
    void writeNumberCell(const QString &text);

    QByteArray page_;
};
