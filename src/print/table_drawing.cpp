#include "print/table_drawing.h"

#include "core/calendar.h"
#include "core/text_tools.h"
#include "platform/program_info.h"

#include <unordered_map>

using namespace Qt::StringLiterals;

namespace
{

const QString family = u"Tahoma"_s;
constexpr int largestPoints = 10;
constexpr int readablePoints = 8;
constexpr int shortestText = 25; ///< that takes several lines

/// Finds the widest of many texts without asking the font for each.
class WidestText
{
public:
    explicit WidestText(const PaperFont &font)
        : font_(font)
    {
    }

    void add(const QString &text, QString &widest, double &width)
    {
        double sum = 0;
        for (const QChar c : text)
            sum += widthOf(c);
        if (sum <= width)
            return;
        width = sum;
        widest = text;
    }

private:
    double widthOf(QChar c)
    {
        const auto [found, isNew] = widths_.try_emplace(c.unicode());
        if (isNew)
            found->second = font_.widthOf(c);
        return found->second;
    }

    const PaperFont &font_;
    std::unordered_map<char16_t, double> widths_;
};

/// What is drawn: the listed columns, and the row numbers as one more in front.
class DrawnTable
{
public:
    DrawnTable(const ListedTable &table, const QDateTime &now)
        : table_(table)
        , time_(DateTimeToText(now))
    {
        const PaperFont font(family, largestPoints);
        WidestText widest(font);
        for (int col = 1; col <= columnCount(); ++col) {
            ColumnTexts column{captionOf(col), {}};
            double width = 0;
            for (const ListedTable::Row &row : table.rows)
                widest.add(textOf(row, col), column.value, width);
            if (table.sums)
                widest.add(textOf(*table.sums, col), column.value, width);
            wide_.push_back(column);
            column.value.truncate(longestText(col));
            narrow_.push_back(column);
        }
    }

    /// In readable letters, without texts in narrower columns than on the screen.
    bool fitsWell(double paperWidth) const
    {
        return FitColumns(narrow_, PaperFont(family, largestPoints), paperWidth, readablePoints)
                   .sheets == 1;
    }

    /// Texts stay on one line where the letters remain readable, and else take as many as they
    /// need for that.
    TableFit fitInto(double paperWidth) const
    {
        const PaperFont font(family, largestPoints);
        TableFit fit = FitColumns(wide_, font, paperWidth, readablePoints);
        for (const int longest : {60, 40, shortestText}) {
            if (fit.sheets != 1)
                fit = FitColumns(withTextsUpTo(longest), font, paperWidth, readablePoints);
        }
        if (fit.sheets != 1)
            fit = FitColumns(withTextsUpTo(shortestText), font, paperWidth);
        return fit.sheets == 1 ? fit : FitColumns(narrow_, font, paperWidth);
    }

    /// True when the table, cut or not, fits the paper of the job.
    bool fit(_OZE_Graphics &job, const AskSplit &askSplit)
    {
        job.SetMargins(5, 6, 5, 6);
        fit_ = fitInto(job.PageWidthMM());
        if (fit_.sheets == 1)
            return true;
        const double width = MeasureColumns(narrow_, PaperFont(family, smallestTablePoints));
        return askSplit(PaperWidthText(width, job.BlankWidthMM()), fit_.sheets) && fit_.sheets > 0;
    }

    void draw(_OZE_Graphics &job) const
    {
        const PaperFont font(family, fit_.points);
        job.DefaultFont = font;
        job.LineSpacing = MMToDots(0.7);
        job.CellPadding = 0.8;
        job.DateTimeText = time_;
        job.TableWidth = fit_.width(1);
        job.SetColumns(captions(), RuleKind::Solid, RuleKind::Double);
        job.SetPartCount(fit_.sheets);
        job.GlueMarks = true;
        const double headingWidth = fit_.sheets > 1 ? fit_.width(1) : job.PageWidthMM();
        job.OnDocHeader = [&] {
            for (const QString &text : {table_.header, table_.title})
                for (const QString &line : WrapText(text, font.bold(), MMToDots(headingWidth)))
                    job.PrintLineAt(line, 0, font.bold());
        };
        _TSetP row = values();
        for (const ListedTable::Row &texts : table_.rows) {
            if (!printRow(job, row, texts))
                return;
            job.TableTitle = table_.title; // from the second page on
        }
        if (table_.rows.empty())
            job.keepTogether([] {}); // its headers say what is empty
        if (table_.sums) {
            fill(row, *table_.sums);
            job.keepTogether([&] {
                job.DrawRule(RuleKind::Heavy);
                job.DrawRow(row);
            });
            job.DrawRule(RuleKind::Heavy);
            job.PrintRecord(row);
        }
        job.DrawRule(RuleKind::Heavy);
        job.PrintSmallNote(programLine());
    }

private:
    int columnCount() const { return table_.columns.Count() + (table_.showsNumbers ? 1 : 0); }
    /// 0 for the row numbers.
    int listed(int col) const { return table_.showsNumbers ? col - 1 : col; }

    QString captionOf(int col) const
    {
        return listed(col) == 0 ? u"Lp."_s : table_.columns.GetPlainCaption(listed(col)).trimmed();
    }
    QString textOf(const ListedTable::Row &row, int col) const
    {
        const int column = listed(col);
        return column == 0 ? row.number.trimmed() : row.texts.value(column - 1).trimmed();
    }
    bool isRightAligned(int col) const
    {
        return listed(col) > 0 && isNumber(table_.columns.GetDesc(listed(col)).ValueType);
    }
    std::vector<ColumnTexts> withTextsUpTo(int longest) const
    {
        std::vector<ColumnTexts> columns = wide_;
        for (int col = 1; col <= columnCount(); ++col) {
            if (!isRightAligned(col))
                columns[size_t(col) - 1].value.truncate(longest);
        }
        return columns;
    }
    /// Longer texts take several lines.
    qsizetype longestText(int col) const
    {
        const PoleDesc &field = table_.columns.GetDesc(listed(col));
        const bool isLong = listed(col) > 0 && !isNumber(field.ValueType) && field.EditWidth > 0;
        return isLong ? std::max(field.EditWidth, shortestText) : 255;
    }

    /// The fields of all columns: captions reach to the middle between two values.
    _TSetP fields(bool areCaptions) const
    {
        _TSetP set = _TSetP::CreateForPrint();
        for (int col = 1; col <= columnCount(); ++col) {
            const TableFit::Column &place = fit_.columns[col - 1];
            PrintAttr print;
            print.FontName = family;
            print.FontSize = quint8(fit_.points);
            print.Page = fit_.sheets > 1 ? place.sheet : 0;
            print.X = place.x;
            print.MaxW = place.width;
            QString marks = isRightAligned(col) ? u"<"_s : QString();
            if (areCaptions) {
                const bool isLast = col == columnCount() || fit_.columns[col].sheet != place.sheet;
                marks = isLast ? u"|>.<|"_s : u"|>.<"_s;
                print.X -= columnGap / 2;
                print.MaxW += columnGap;
            }
            set.AddPrintField(u"k%1"_s.arg(col), marks, ValueType::S, 255, 0, 0, 0, print);
        }
        return set;
    }
    _TSetP captions() const
    {
        _TSetP set = fields(true);
        for (int col = 1; col <= columnCount(); ++col)
            set.SetText(col, captionOf(col));
        return set;
    }
    _TSetP values() const { return fields(false); }

    void fill(_TSetP &row, const ListedTable::Row &texts) const
    {
        for (int col = 1; col <= columnCount(); ++col)
            row.SetText(col, textOf(texts, col));
    }

    /// A double rule closes the table where a page ends. Measuring a row takes as long as drawing
    /// it, so that is looked for only where the end is near.
    bool printRow(_OZE_Graphics &job, _TSetP &row, const ListedTable::Row &texts) const
    {
        constexpr int nearTheEnd = 10; // lines
        fill(row, texts);
        if (!job.FitsOnPage(nearTheEnd * job.DefaultFont.lineHeight()))
            job.keepTogether([&] { job.DrawRow(row); });
        return job.PrintRecord(row);
    }

    const ListedTable table_;
    const QString time_;
    std::vector<ColumnTexts> wide_;   ///< with whole texts
    std::vector<ColumnTexts> narrow_; ///< with long texts about as wide as on the screen
    TableFit fit_;
};

} // namespace

Drawing drawingOf(const ListedTable &table, const QDateTime &now, const AskSplit &askSplit)
{
    const auto drawn = std::make_shared<DrawnTable>(table, now);
    constexpr double uprightWidth = 192; // of A4 between the margins
    return {.name = u"Tabela - "_s + table.title,
            .rows = int(table.rows.size()),
            .draw = [drawn](_OZE_Graphics &job) { drawn->draw(job); },
            .orientation =
                drawn->fitsWell(uprightWidth) ? QPageLayout::Portrait : QPageLayout::Landscape,
            .fits = [drawn, askSplit](_OZE_Graphics &job) { return drawn->fit(job, askSplit); }};
}
