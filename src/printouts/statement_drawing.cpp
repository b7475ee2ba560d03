// The settlement statement as it is printed, on A4 in portrait.
#include "printouts/amount_texts.h"
#include "printouts/framed_header.h"
#include "printouts/statement.h"
#include "printouts/text_line.h"

using namespace Qt::StringLiterals;

namespace
{

const QString family = u"Tahoma"_s;

constexpr double lastColumn = 190;
constexpr HeaderCell receivablesHeader[] = {
    {0, 7, 0, 9, u"Lp."},
    {7, 57, 0, 9, u"Symbol / rodzaj należności"},
    {57, 134, 0, 4.5, u"N A L E Ż N O Ś C I   (zł)"},
    {57, 76, 4.5, 9, u"Kwota"},
    {76, 95, 4.5, 9, u"Termin zapł."},
    {95, 114, 4.5, 9, u"Wpłaty"},
    {114, 134, 4.5, 9, u"Do zapłaty"},
    {134, lastColumn, 0, 4.5, u"Odsetki z tytułu opóźnienia (zł)"},
    {134, 153, 4.5, 9, u"Kwota"},
    {153, 172, 4.5, 9, u"Wpłaty"},
    {172, lastColumn, 4.5, 9, u"Do zapłaty"},
};
constexpr HeaderCell paymentsHeader[] = {
    {0, lastColumn, 0, 4.5, u"R o z l i c z e n i e   w p ł a t"},
    {0, 7, 4.5, 13.5, u"Lp."},
    {7, 57, 4.5, 13.5, u"Opis wpłaty"},
    {57, 95, 4.5, 9, u"W p ł a t a   (zł)"},
    {57, 76, 9, 13.5, u"Kwota"},
    {76, 95, 9, 13.5, u"Data wpł."},
    {95, lastColumn, 4.5, 9, u"Podział kwoty wpłaty   (zł)"},
    {95, 114, 9, 13.5, u"Nal.główna"},
    {114, 134, 9, 13.5, u"Koszty"},
    {134, 153, 9, 13.5, u"Odsetki"},
    {153, 172, 9, 13.5, u"R a z e m"},
    {172, lastColumn, 9, 13.5, u"Nadpłata"},
};

/// The fields of a row: number, description, date, and the amounts.
enum : int { Number = 1, Description, Date, FirstAmount };
struct Column {
    const char16_t *caption;
    double x;
    double width;
};
constexpr Column columns[] = {
    {u"Lp<", 0, 6},       {u"Opis", 7, 49},     {u">Termin zapł.<", 76, 18},
    {u"Kwota<", 57, 18},  {u"Kwota<", 95, 18},  {u"Kwota<", 114, 18},
    {u"Kwota<", 133, 18}, {u"Kwota<", 152, 18}, {u"Kwota<", 171, 18},
};

_TSetP rowLayout()
{
    _TSetP layout = _TSetP::CreateForPrint();
    for (const Column &column : columns)
        addText(layout, {}, PaperFont(family, 8), QString::fromUtf16(column.caption),
                {.X = column.x, .MaxW = column.width});
    return layout;
}

void setAmounts(_TSetP &layout, const StatementRow &row)
{
    for (int n = 0; n < StatementRow::amountCount; ++n)
        layout.SetText(FirstAmount + n, row.amountText(n));
}

void drawSummary(_OZE_Graphics &job, const std::vector<StatementSum> &summary)
{
    constexpr double left = 40;
    constexpr double labelWidth = 40;
    constexpr double gap = 7;
    constexpr double amountWidth = 20;
    job.SkipY(4);
    for (const StatementSum &sum : summary) {
        const bool isTotal = &sum == &summary.front();
        const int points = isTotal ? 9 : 8;
        const TextLine line =
            TextLine(left)
                .addCell(QString::fromUtf16(sum.drawn), PaperFont(family, points), labelWidth, 0,
                         u"Suma<"_s)
                .addCell(FormatKwotaZl(sum.amount, 13), PaperFont(family, points + 1).bold(),
                         amountWidth, gap, u"Kwota<"_s);
        job.DrawRow(line.fields());
        if (isTotal && summary.size() > 1) {
            job.DrawRule(RuleKind::Dotted, left, 80);
            job.SkipY(0.8);
        }
    }
}

} // namespace

/// Draws one statement.
class _TDokumentRN::DrawnForm
{
public:
    DrawnForm(const _TDokumentRN &statement, _OZE_Graphics &job)
        : statement_(statement)
        , job_(job)
    {
    }
    ~DrawnForm()
    {
        job_.OnDocHeader = {};
        job_.OnColumnHeader = {};
    }
    Q_DISABLE_COPY_MOVE(DrawnForm)

    void draw()
    {
        job_.OnDocHeader = [this] { drawHeader(); };
        job_.OnColumnHeader = [this] {
            drawFramedHeader(job_, receivablesHeader, PaperFont(family, 8));
        };
        job_.TableTitle = u"Dłużnik: "_s + statement_.obligor();
        const bool hasPayments = !statement_.payments.rows.empty();
        const auto closeReceivables = [&] {
            drawSums(statement_.receivables);
            drawSummary(job_, statement_.receivablesSummary);
            if (!hasPayments)
                drawNotes();
        };
        if (!drawTable(statement_.receivables, closeReceivables) || !hasPayments)
            return;

        job_.OnColumnHeader = [this] {
            drawFramedHeader(job_, paymentsHeader, PaperFont(family, 8));
        };
        const auto closePayments = [&] {
            drawSums(statement_.payments);
            drawSummary(job_, statement_.paymentsSummary);
            drawNotes();
        };
        constexpr double gap = 6;
        job_.beginTable(gap, [&] {
            const std::vector<StatementRow> &rows = statement_.payments.rows;
            fill(rows.front());
            job_.DrawRow(row_);
            if (rows.size() == 1)
                closePayments();
        });
        drawTable(statement_.payments, closePayments);
    }

private:
    void drawHeader()
    {
        constexpr double stampStep = 4;
        constexpr double left = 65;
        const PaperFont small(family, 9);
        const PaperFont large(family, 10);

        const double stampWidth = drawStamp(job_, statement_.stamp);
        double top = stampStep * double(statement_.stamp.size() + 1);
        if (!statement_.decisionNumber.isEmpty()) {
            drawLine(job_, 10,
                     TextLine(std::max(left, stampWidth + 5))
                         .add(u"Załącznik do decyzji:"_s, small)
                         .add(statement_.decisionNumber, small.bold(), 1)
                         .add(u"z dnia:"_s, small, 1)
                         .add(statement_.decisionDate, small.bold(), 1));
            top = std::max(top, job_.GetYMM() + 2); // the stamp may be short
        }
        drawLine(job_, top,
                 TextLine(left)
                     .add(u"ROZLICZENIE NALEŻNOŚCI"_s, large.bold())
                     .add(u"wg stanu na dzień: "_s, small, 25)
                     .add(statement_.date, small.bold(), 2));

        // Both labels end with their colons below each other.
        constexpr double labelWidth = 17;
        constexpr double gap = 2;
        const double valueWidth = job_.TableWidth - left - labelWidth - gap;
        drawLine(job_, top + 6.3,
                 TextLine(left)
                     .addCell(u"Dokument :"_s, small, labelWidth, 0, u"~~Dokument"_s)
                     .addCell(statement_.title, small.bold(), valueWidth, gap));
        const QString obligor = statement_.obligor();
        const bool fits = large.bold().widthOf(obligor) <= MMToDots(valueWidth);
        drawLine(
            job_, job_.GetYMM() + 0.2,
            TextLine(left)
                .addCell(u"Dłużnik :"_s, small, labelWidth, 0, u"~~Zobowiązany"_s)
                .addCell(fits ? obligor : statement_.obligorName + u'~' + statement_.obligorAddress,
                         large.bold(), valueWidth, gap));
        drawLegend();
        job_.SkipY(4);
    }

    /// The text above the tables, which most documents don't have.
    void drawLegend()
    {
        if (statement_.header.join(QString()).trimmed().isEmpty())
            return;
        job_.SkipY(3.5);
        for (const QString &line : statement_.header)
            job_.PrintLineAt(line, 0, PaperFont(family, 9));
    }

    void fill(const StatementRow &row)
    {
        row_.SetText(Number, row.number == 0 ? u"- -"_s : u"%1."_s.arg(row.number, 3));
        row_.SetText(Description, row.description);
        row_.SetText(Date, row.date);
        setAmounts(row_, row);
    }

    /// With what closes it on the page of its last row. False when the printout is to be stopped.
    bool drawTable(const StatementTable &table, const std::function<void()> &close)
    {
        for (const StatementRow &row : table.rows) {
            fill(row);
            job_.keepTogether([&] {
                job_.DrawRow(row_);
                if (&row == &table.rows.back())
                    close();
            });
            if (!job_.PrintRecord(row_))
                return false;
        }
        close();
        return true;
    }

    void drawSums(const StatementTable &table)
    {
        job_.DrawRule(RuleKind::Heavy);
        _TSetP sums = rowLayout();
        sums.SetCaption(Description, u"Opis<");
        sums.SetText(Description, u"R a z e m :  "_s);
        setAmounts(sums, {.amounts = table.sums});
        job_.DrawRow(sums);
        job_.DrawRule(RuleKind::Heavy);
    }

    void drawNotes()
    {
        constexpr double noteHeight = 2;
        job_.SkipY(3.5);
        for (const QString &note : statement_.notes) {
            job_.PrintSmallNote(note);
            job_.SkipY(noteHeight);
        }
    }

    const _TDokumentRN &statement_;
    _OZE_Graphics &job_;
    _TSetP row_ = rowLayout();
};

void _TDokumentRN::PrintGraphic(_OZE_Graphics &job) const
{
    if (isEmpty) {
        job.SkipY(5);
        job.PrintLineAt(u"Brak należności do rozliczenia !!!"_s, 0, job.DefaultFont);
        return;
    }
    DrawnForm(*this, job).draw();
}
