#include "print/report_pages.h"

#include "print/line_painter.h"
#include "print/text_job.h"

using namespace Qt::StringLiterals;

QStringList withColumnHeader(const QStringList &report, qsizetype first, qsizetype header,
                             const QString &title)
{
    constexpr qsizetype closing = 4; ///< the last row and the sums
    const QString pageNo = u"strona  $123"_s;
    const int width = visibleWidth(report);
    const QStringList columns = report.mid(first, header);
    QStringList pages;
    _OZE job(pages, {}, width);
    job.LinesPerPage = linesOnPaper(width);    // broad lines are printed small, and many on a sheet
    job.PageHeader = report.mid(1, first - 1); // the job begins with an empty line, as reports do
    job.ColumnHeader = columns;
    for (qsizetype line = first + header; line < report.size(); ++line) {
        const qsizetype left = report.size() - line;
        job.PrintText(report[line], left > closing ? 1 : int(left));
        job.ColumnHeader =
            QStringList{(u"  "_s + title).leftJustified(width - pageNo.size(), u' ', true) + pageNo,
                        report[first - 1]} +
            columns;
    }
    pages.first() = report.first();
    return pages;
}
