#include "printouts/statement_summary.h"

#include "core/text_tools.h"
#include "print/text_job.h"
#include "printouts/amount_texts.h"
#include "printouts/text_line.h"

using namespace Qt::StringLiterals;

constexpr int amountWidth = 13;

void printSummary(_OZE &job, const StatementSummary &summary)
{
    constexpr int column = 22;
    job.PrintEmptyLine();
    int keep = int(summary.size()) + 1;
    for (const StatementSum &sum : summary) {
        const QString text =
            QString::fromUtf16(sum.text) + FormatKwotaZl(sum.amount, amountWidth) + sum.remark;
        job.ClearLine();
        PutAtColumn(text, job.Line, column);
        job.PrintLine(keep--);
        if (&sum == &summary.front() && summary.size() > 1)
            job.PrintRulePart(column, job.LineWidth - column - int(text.size()) + 1);
    }
}

void drawSummary(_OZE_Graphics &job, const StatementSummary &summary, double left)
{
    job.SkipY(4);
    for (const StatementSum &sum : summary) {
        const bool isTotal = &sum == &summary.front();
        const PaperFont font = job.DefaultFont.resized(isTotal ? 9 : 8);
        TextLine line(left);
        line.addCell(QString::fromUtf16(sum.drawn), font, 40, 0, u"Suma<"_s)
            .addCell(FormatKwotaZl(sum.amount, amountWidth), font.resized(font.points() + 1).bold(),
                     24, 3, u"Kwota<"_s);
        if (!sum.drawnRemark.isEmpty())
            line.add(sum.drawnRemark, font, 4);
        job.DrawRow(line.fields());
        if (isTotal && summary.size() > 1) {
            job.DrawRule(RuleKind::Dotted, left, 80);
            job.SkipY(0.8);
        }
    }
}
