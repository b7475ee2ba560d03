/*
 * Turns a form description and its data into drawn pages in three passes. Measuring builds parts,
 * rows and cells from what the marks and fields let through, shares out the widths and only then
 * wraps texts, because heights follow from widths. Dividing walks down the measured parts and
 * notes which run of rows stands on which page. Drawing goes over the same heights and offsets
 * again without measuring the rows anew, so a distance changed in a measuring method must be
 * changed in its drawing counterpart, too.
 */
#include "print/form_pages.h"

#include "print/text_fitting.h"

#include <QRegularExpression>

#include <algorithm>
#include <numeric>

using namespace Qt::StringLiterals;

namespace
{
constexpr double mm(double millimetres)
{
    return millimetres * PrintOutput::dpi / 25.4;
}

constexpr double edge = mm(10); ///< of the paper
// Together with the edge on both sides this makes 210 mm, the width of A4. pageEnd is a position
// counted from the top of the paper, not a height.
constexpr double pageWidth = mm(190);
constexpr double pageEnd = mm(297 - 10);
constexpr double footerHeight = mm(5);
constexpr double partGap = mm(1.2);
constexpr double wholePart = mm(120); ///< up to this height a part isn't divided between pages
constexpr double titleHeight = mm(5);
constexpr double labelWidth = mm(11);
constexpr double padding = mm(0.9);
constexpr double topPadding = mm(0.7);
constexpr double blankLine = mm(7);
constexpr double frameLine = mm(0.4);
constexpr double hairLine = mm(0.12);

constexpr double boxSize = mm(2.7);
constexpr double boxLine = mm(3.9);
constexpr double boxGap = mm(0.8);    ///< between a box and its text
constexpr double optionGap = mm(2.4); ///< between a text and the next box

constexpr double widthOfLetter = mm(1.7);
// Holds for texts. An amount may go below it, see fitCell().
constexpr int smallestValue = 8; ///< points to which a long value shrinks before it is wrapped

const QColor grey(0xD9, 0xD9, 0xD9);
const QColor lightGrey(0xEE, 0xEE, 0xEE);

// One set serves measuring and drawing alike. With different fonts in the two, lines would no
// longer fit the widths they were wrapped for.
struct Fonts {
    PaperFont caption{u"Arial"_s, 6.5, {}, QColor(0x33, 0x33, 0x33)};
    PaperFont value{u"Arial"_s, 10};
    PaperFont box{u"Arial"_s, 7.5};
    PaperFont text{u"Arial"_s, 7};
    PaperFont title{u"Arial"_s, 9, TextStyle::Bold};
    PaperFont heading{u"Arial"_s, 13, TextStyle::Bold};
    PaperFont symbol{u"Arial"_s, 11, TextStyle::Bold};
    PaperFont running{u"Arial"_s, 8};
};

// --- What stands on the form, measured, before it is divided between pages

struct Option {
    QString text;
    bool ticked = false;
    QPointF place = {}; ///< in the cell, below its caption
};

// Filled in two steps: makeCell() sets the content and the wanted width; after shareWidth() has
// settled the final width, fitCell() wraps, shrinks the font and sets the height.
struct Cell {
    double width = 0;
    bool canShrink = true; ///< where the row is too narrow
    QStringList caption = {};
    QStringList values = {};
    PaperFont font;
    bool isAmount = false;
    std::vector<Option> options = {};
    double height = 0;
};

struct Row {
    QString label = {};
    std::vector<Cell> cells = {};
    QStringList text = {};
    double height = 0;
};

struct Part {
    QString title = {};
    bool beginsPage = false;
    std::vector<Row> rows = {};

    // The start value is a double even without a title, since the other branch is one. A plain 0
    // would make accumulate cut the sum to whole numbers at each row.
    double height() const
    {
        return std::accumulate(rows.begin(), rows.end(), title.isEmpty() ? 0 : titleHeight,
                               [](double sum, const Row &row) { return sum + row.height; });
    }
};

// Such values stand at the right edge of their cell and are made smaller rather than wrapped.
bool isAmount(const PoleDesc &desc)
{
    using enum ValueType;
    return desc.ValueType == ZD || desc.ValueType == ZF || desc.ValueType == D ||
           desc.ValueType == F;
}

class FormMaker
{
public:
    FormMaker(const FormLayout &layout, const FormData &data)
        : layout_(layout)
        , data_(data)
    {
    }

    DrawnPages pages();

private:
    // --- Measuring
    std::vector<Part> parts() const;
    Part makePart(const FormPart &part, const _TSetP &values, int number) const;
    void addRows(Part &shown, const FormRow &row, const _TSetP &values) const;
    std::optional<Row> makeRow(const FormRow &row, const _TSetP &values,
                               const QString &label = {}) const;
    static void shareWidth(std::vector<Cell> &cells, double room);
    Cell makeCell(const FormCell &cell, const _TSetP &values) const;
    void addOptions(Cell &shown, const FormCell &cell, const QString &value) const;
    double wantedWidth(const FormCell &cell, const Cell &shown, const PoleDesc &desc) const;
    void fitCell(Cell &cell, int lines) const;
    double placeOptions(Cell &cell) const;

    // --- Drawing
    struct Stretch { ///< of a part that stands on one page
        const Part *part;
        size_t firstRow;
        // One past the last row of the stretch.
        size_t endRow;
        // Upper edge of the frame. With firstRow 0 the title, if there is one, lies below it and
        // above the rows.
        double top;
    };
    std::vector<std::vector<Stretch>> divide(const std::vector<Part> &parts) const;
    double headHeight() const;
    void drawHead(QPainter &painter) const;
    void drawRunning(QPainter &painter, int page, int count) const;
    void drawStretch(QPainter &painter, const Stretch &stretch) const;
    void drawRow(QPainter &painter, const Row &row, double y) const;
    void drawCell(QPainter &painter, const Cell &cell, double x, double y, double height) const;
    void drawText(QPainter &painter, const QString &text, const PaperFont &font, double x,
                  double y) const;

    // Only references are kept, so both must outlive the maker; formPages() uses it within one
    // expression.
    const FormLayout &layout_;
    const FormData &data_;
    const Fonts fonts_;
};

// --- Measuring

std::vector<Part> FormMaker::parts() const
{
    std::vector<Part> parts;
    const auto add = [&](const FormPart &part, const _TSetP &values, int number) {
        Part shown = makePart(part, values, number);
        // A part whose rows have all fallen out goes with its title. Its number is used up all the
        // same: when the second of three records gives no rows, the titles say 1 and 3.
        if (!shown.rows.empty())
            parts.push_back(std::move(shown));
    };
    for (const FormPart &part : layout_.parts) {
        if (!isMarked(part.marks, data_.marks))
            continue;
        if (part.list.isEmpty()) {
            add(part, data_.values, 1);
            continue;
        }
        int number = 0;
        // A list that the data doesn't have gives an empty vector here, and so no part.
        for (const _TSetP &record : data_.lists.value(part.list))
            add(part, record, ++number);
    }
    return parts;
}

Part FormMaker::makePart(const FormPart &part, const _TSetP &values, int number) const
{
    Part shown{.title = part.title, .beginsPage = part.beginsPage};
    for (const FormRow &row : part.rows) {
        if (!isMarked(row.marks, data_.marks))
            continue;
        addRows(shown, row, values);
        // "D.#. Należność" is that of several rows: "D.1 – D.3. Należność"
        const int count = int(data_.lists.value(row.list).size());
        // The title must still have its "#" here to begin with the label. For three records "D.#"
        // becomes "D.1 – D.3"; for a single one the title is left to the replacement below, which
        // makes it "D.1".
        if (!row.list.isEmpty() && count > 1 && shown.title.startsWith(row.label))
            shown.title.replace(0, row.label.size(),
                                QString(row.label).replace(u'#', u'1') + u" – "_s +
                                    QString(row.label).replace(u"#"_s, QString::number(count)));
    }
    // Has to come after the loop, which compares the title with labels that still contain "#".
    shown.title.replace(u"#"_s, QString::number(number));
    return shown;
}

// A row without a list takes its values from the part's record. A row with one takes them from the
// records of that list instead, also within a part that is itself repeated.
void FormMaker::addRows(Part &shown, const FormRow &row, const _TSetP &values) const
{
    if (row.list.isEmpty()) {
        if (std::optional<Row> made = makeRow(row, values))
            shown.rows.push_back(std::move(*made));
        return;
    }
    int number = 0;
    for (const _TSetP &record : data_.lists.value(row.list)) {
        // The number is the record's place in the list, so it counts on even when a record gives
        // no row.
        const QString label = QString(row.label).replace(u"#"_s, QString::number(++number));
        if (std::optional<Row> made = makeRow(row, record, label))
            shown.rows.push_back(std::move(*made));
    }
}

std::optional<Row> FormMaker::makeRow(const FormRow &row, const _TSetP &values,
                                      const QString &label) const
{
    Row shown{.label = label};
    if (!row.text.isEmpty()) {
        shown.text = WrapText(row.text, fonts_.text, pageWidth - 2 * padding);
        // The 1.4 mm are 0.7 above the paragraph, where drawRow() starts, and 0.7 below it. A
        // height in the description has no effect on a paragraph.
        shown.height = double(shown.text.size()) * fonts_.text.lineHeight() + mm(1.4);
        return shown;
    }
    std::vector<int> lines;
    for (const FormCell &cell : row.cells) {
        // Only the first field decides whether the cell is there. A cell without fields stays, as
        // one for a signature must.
        if (!cell.fields.isEmpty() && values.FindField(cell.fields.first()) < 1)
            continue;
        shown.cells.push_back(makeCell(cell, values));
        // Added after the check above, so that lines[i] belongs to cells[i]. It counts fields, not
        // values, because a blank form needs room for those that are empty.
        lines.push_back(std::max(1, int(cell.fields.size())));
    }
    if (shown.cells.empty())
        return {};

    // Before fitCell(), which wraps to the final width. Afterwards the cells and the label
    // together fill the page width exactly.
    shareWidth(shown.cells, pageWidth - (label.isEmpty() ? 0 : labelWidth));
    // The height from the description is a minimum: a cell that needs more makes the whole row
    // higher.
    shown.height = mm(row.height);
    for (size_t i = 0; i < shown.cells.size(); ++i) {
        fitCell(shown.cells[i], lines[i]);
        shown.height = std::max(shown.height, shown.cells[i].height);
    }
    return shown;
}

/// What is left over is shared in proportion. What is missing is taken from texts, which can wrap,
/// and only when that is too much for them from boxes, too.
void FormMaker::shareWidth(std::vector<Cell> &cells, double room)
{
    const auto widthOf = [&](auto isCounted) {
        double width = 0;
        for (const Cell &cell : cells)
            width += isCounted(cell) ? cell.width : 0;
        return width;
    };
    const auto all = [](const Cell &) { return true; };
    const auto isText = [](const Cell &cell) { return cell.canShrink && cell.options.empty(); };
    const auto canShrink = [](const Cell &cell) { return cell.canShrink; };
    const auto scale = [&](auto isScaled) {
        const double scaled = widthOf(isScaled);
        // The scaled cells get what the others leave. In a room of 190, texts of 100 and 60 beside
        // an amount of 50 lack 20: the factor is (190 - 210 + 160) / 160 = 0.875, which gives
        // 87.5, 52.5 and 50.
        const double factor = (room - widthOf(all) + scaled) / scaled;
        for (Cell &cell : cells)
            cell.width *= isScaled(cell) ? factor : 1;
    };
    constexpr double mostOfTexts = 0.4;
    const double missing = widthOf(all) - room;
    // The strict comparisons keep the factor above zero and rule out a division by zero when no
    // cell is of that kind. The last branch takes both a surplus and a lack too big for the
    // others, and there widths from the description change as well.
    if (missing > 0 && missing < mostOfTexts * widthOf(isText))
        scale(isText);
    else if (missing > 0 && missing < widthOf(canShrink))
        scale(canShrink);
    else
        scale(all);
}

Cell FormMaker::makeCell(const FormCell &cell, const _TSetP &values) const
{
    // The caption is one unbroken string until fitCell() wraps it.
    Cell shown{.caption = {cell.caption}, .font = fonts_.value};
    const PoleDesc &first =
        values.GetDesc(cell.fields.isEmpty() ? 0 : values.FindField(cell.fields.first()));
    // Empty values are skipped, so the cell can have fewer values than fields, and those that
    // remain move together.
    for (const QString &field : cell.fields)
        if (const QString value = values.GetNonZeroText(values.FindField(field)).trimmed();
            !value.isEmpty())
            shown.values += value;
    if (!cell.boxes.isEmpty()) {
        addOptions(shown, cell, shown.values.value(0));
        // Otherwise the code would be printed as a value beside the ticked box.
        shown.values.clear();
    }
    shown.isAmount = isAmount(first);
    // Amounts, other values that aren't texts and cells with a width of their own keep it as long
    // as the rest of the row can give way.
    shown.canShrink = cell.width <= 0 && (first.ValueType == ValueType::S || !cell.boxes.isEmpty());
    shown.width = wantedWidth(cell, shown, first);
    return shown;
}

/// A code that no box has is shown as one more, so that nothing typed is lost.
void FormMaker::addOptions(Cell &shown, const FormCell &cell, const QString &value) const
{
    // A single box is a yes or no: whatever value there is ticks it, and its text gets no number.
    if (cell.boxes.size() == 1) {
        shown.options = {{cell.boxes.first(), !value.isEmpty()}};
        return;
    }
    for (int i = 0; i < cell.boxes.size(); ++i) {
        // Codes count from 1 and are compared as text. With the boxes "osoba" and "podmiot" the
        // value "2" ticks "2. podmiot", while "3" matches neither and becomes a third, ticked box.
        const QString code = QString::number(i + 1);
        shown.options.push_back({code + u". "_s + cell.boxes[i], value == code});
    }
    const bool isKnown = std::ranges::any_of(shown.options, &Option::ticked);
    if (!value.isEmpty() && !isKnown)
        shown.options.push_back({value, true});
}

double FormMaker::wantedWidth(const FormCell &cell, const Cell &shown, const PoleDesc &desc) const
{
    if (cell.width > 0)
        return mm(cell.width);
    using enum ValueType;
    double width = desc.Width * widthOfLetter;
    if (!shown.options.empty()) {
        // The loop adds a gap after each option, the last one included; the one taken off here
        // makes up for that.
        width = 2 * padding - optionGap;
        for (const Option &option : shown.options)
            width += boxSize + boxGap + fonts_.box.widthOf(option.text) + optionGap;
    } else if (desc.ValueType != S) {
        // A number is measured as a row of zeros in the value font. Of the 3.5 mm the padding on
        // both sides takes 1.8.
        width = fonts_.value.widthOf(QString(desc.Width, u'0')) + mm(3.5);
    }
    // The caption has room on three lines.
    double widestWord = 0;
    // The widest word sets a lower limit, so that a caption has to be broken inside a word only if
    // shareWidth() narrows the cell later.
    for (const QString &word : cell.caption.split(u' '))
        widestWord = std::max(widestWord, fonts_.caption.widthOf(word));
    // Dividing by 2.4 instead of 3 leaves slack for lines that words don't fill. A caption of 48
    // mm asks for 20.9 mm, of which 19.1 are room for text: three lines offer 57.3.
    return std::max(
        {width, widestWord + 2 * padding, fonts_.caption.widthOf(cell.caption) / 2.4 + padding});
}

void FormMaker::fitCell(Cell &cell, int lines) const
{
    const double room = cell.width - 2 * padding;
    // Takes the whole caption from the first string and replaces it by the wrapped lines, so a
    // second call for the same cell would lose all but the first line.
    cell.caption = WrapText(cell.caption.value(0), fonts_.caption, room);
    cell.height = 2 * topPadding + double(cell.caption.size()) * fonts_.caption.lineHeight();
    if (!cell.options.empty()) {
        cell.height += placeOptions(cell);
        return;
    }
    const auto widest = [&] {
        double width = 0;
        for (const QString &value : cell.values)
            width = std::max(width, cell.font.widthOf(value));
        return width;
    };
    // Goes down a point at a time until the widest value fits. Texts go from 10 to 8 and are
    // wrapped below if that isn't enough; amounts go on shrinking, as figures split over two lines
    // could be read as two amounts.
    while (widest() > room && (cell.isAmount || cell.font.points() > smallestValue))
        cell.font = cell.font.resized(cell.font.points() - 1);
    if (widest() > room) {
        QStringList wrapped;
        for (const QString &value : cell.values)
            wrapped += WrapText(value, cell.font, room);
        cell.values = wrapped;
    }
    // On a blank form the first writing line shares its 7 mm with one line of the caption. Two
    // fields under a one-line caption make a cell of 1.4 + 14 = 15.4 mm. Otherwise lines keep the
    // height of the full-size font even when the letters have shrunk, and drawCell() counts on
    // that.
    cell.height += data_.isBlank ? lines * blankLine - fonts_.caption.lineHeight()
                                 : std::max(1, int(cell.values.size())) * fonts_.value.lineHeight();
}

/// Side by side, on as many lines as they take. Gives their height.
double FormMaker::placeOptions(Cell &cell) const
{
    double x = padding;
    double y = 0;
    for (Option &option : cell.options) {
        const double width = boxSize + boxGap + fonts_.box.widthOf(option.text);
        // The first option of a line stays there even if it is too wide, or an empty line would
        // come before it. In a cell of the wanted width the last option ends 0.9 mm before the
        // edge; the limit of 0.45 mm leaves some play for rounding.
        if (x > padding && x + width > cell.width - padding / 2) {
            x = padding;
            y += boxLine;
        }
        option.place = {x, y};
        x += width + optionGap;
    }
    return y + boxLine;
}

// --- Dividing between pages

double FormMaker::headHeight() const
{
    // Must agree with drawHead(), which sets the heading lines at the same distance.
    return double(layout_.heading.size()) * fonts_.heading.lineHeight() + mm(1.5);
}

std::vector<std::vector<FormMaker::Stretch>> FormMaker::divide(const std::vector<Part> &parts) const
{
    // Further pages have the page number in the line on top, so their rows may reach down to
    // pageEnd. The first page begins below the heading and gives up the footer's height for its
    // number.
    const double runningEnd = edge + fonts_.running.lineHeight() + mm(1.5);
    std::vector<std::vector<Stretch>> pages(1);
    double y = edge + headHeight();
    const auto newPage = [&] {
        pages.emplace_back();
        y = runningEnd;
    };
    const auto end = [&] { return pages.size() == 1 ? pageEnd - footerHeight : pageEnd; };

    for (const Part &part : parts) {
        const double height = part.height();
        // On the first page, which ends at 282 mm, a part of 100 mm that would start at 200 moves
        // to the next page. One of 150 mm starts where it is and is divided.
        const bool isBetterWhole = y + height > end() && height <= wholePart;
        // Nothing is gained by leaving a page that is still empty, and it would come out as a
        // blank sheet.
        if ((part.beginsPage || isBetterWhole) && !pages.back().empty())
            newPage();
        for (size_t row = 0; row < part.rows.size();) {
            Stretch stretch{&part, row, row, y};
            // Only the first stretch of a part has the title; a continuation begins with its rows.
            if (row == 0 && !part.title.isEmpty())
                y += titleHeight;
            while (row < part.rows.size() && y + part.rows[row].height <= end())
                y += part.rows[row++].height;
            if (row == stretch.firstRow) { // not one fits
                // A row too high for an empty page is placed there anyway and runs over its end.
                // Moving it on would repeat forever.
                if (pages.back().empty())
                    y += part.rows[row++].height;
                else {
                    newPage();
                    // The stretch is dropped without being stored. The next round makes a new one
                    // with the top of the new page and, for row 0, makes room for the title again.
                    continue;
                }
            }
            stretch.endRow = row;
            pages.back().push_back(stretch);
            if (row < part.rows.size())
                newPage();
        }
        y += partGap;
    }
    return pages;
}

// --- Drawing

DrawnPages FormMaker::pages()
{
    // The stretches point into this vector, so it must stay alive and unchanged until the last
    // page is drawn.
    const std::vector<Part> parts = this->parts();
    // All pages are divided before the first is drawn, since each of them shows the total number.
    const auto stretches = divide(parts);
    DrawnPages pages(stretches.size());
    for (size_t i = 0; i < pages.size(); ++i) {
        QPainter painter(&pages[i].drawing);
        if (i == 0)
            drawHead(painter);
        drawRunning(painter, int(i) + 1, int(pages.size()));
        for (const Stretch &stretch : stretches[i])
            drawStretch(painter, stretch);
    }
    return pages;
}

/// With its upper edge at y.
void FormMaker::drawText(QPainter &painter, const QString &text, const PaperFont &font, double x,
                         double y) const
{
    painter.setFont(font.font());
    painter.setPen(font.color());
    // QPainter takes the point as the start of the baseline, hence the ascent.
    painter.drawText(QPointF(x, y + font.ascent()), text);
}

void FormMaker::drawHead(QPainter &painter) const
{
    double y = edge;
    for (const QString &line : layout_.heading) {
        const double x = edge + (pageWidth - fonts_.heading.widthOf(line)) / 2;
        drawText(painter, line, fonts_.heading, x, y);
        y += fonts_.heading.lineHeight();
    }
    drawText(painter, data_.symbol, fonts_.symbol,
             edge + pageWidth - fonts_.symbol.widthOf(data_.symbol), edge + mm(0.6));
}

/// The number of the page, and on further pages what tells the form from others.
void FormMaker::drawRunning(QPainter &painter, int page, int count) const
{
    const QString number = u"strona %1 z %2"_s.arg(page).arg(count);
    const double x = edge + pageWidth - fonts_.running.widthOf(number);
    if (page == 1) {
        drawText(painter, number, fonts_.running, x, pageEnd - fonts_.running.lineHeight());
        return;
    }
    QString text = layout_.running;
    static const QRegularExpression name(u"\\{(\\w+)\\}"_s);
    // A replacement changes the length of the text, so the old match's positions no longer hold
    // and the search is made anew from where the name stood. "Numer: {NrTW}" with the value 12
    // becomes "Numer: 12", on a blank form forty dots follow instead.
    for (QRegularExpressionMatch match = name.match(text); match.hasMatch();
         match = name.match(text, match.capturedStart())) {
        const int field = data_.values.FindField(match.captured(1));
        text.replace(match.capturedStart(), match.capturedLength(),
                     data_.isBlank ? QString(40, u'.') : data_.values.GetTrimText(field));
    }
    drawText(painter, data_.symbol + u"   "_s + text, fonts_.running, edge, edge);
    drawText(painter, number, fonts_.running, x, edge);
}

void FormMaker::drawStretch(QPainter &painter, const Stretch &stretch) const
{
    const Part &part = *stretch.part;
    double y = stretch.top;
    const auto drawLine = [&](double at) {
        painter.setPen(QPen(Qt::black, hairLine));
        painter.drawLine(QPointF(edge, at), QPointF(edge + pageWidth, at));
    };
    if (stretch.firstRow == 0 && !part.title.isEmpty()) {
        painter.fillRect(QRectF(edge, y, pageWidth, titleHeight), grey);
        drawText(painter, part.title, fonts_.title, edge + padding,
                 y + (titleHeight - fonts_.title.lineHeight()) / 2);
        y += titleHeight;
        drawLine(y);
    }
    for (size_t row = stretch.firstRow; row < stretch.endRow; ++row) {
        // The first row needs no line above it: the title's line or the frame is there already.
        if (row > stretch.firstRow)
            drawLine(y);
        drawRow(painter, part.rows[row], y);
        y += part.rows[row].height;
    }
    // The frame comes last, because the grey areas reach up to the edge and would cover the inner
    // half of its line.
    painter.setPen(QPen(Qt::black, frameLine, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
    painter.setBrush(Qt::NoBrush);
    painter.drawRect(QRectF(edge, stretch.top, pageWidth, y - stretch.top));
}

void FormMaker::drawRow(QPainter &painter, const Row &row, double y) const
{
    // A row has either a paragraph or cells. For a paragraph the label and the cells are empty,
    // and the rest of the method draws nothing.
    double lineY = y + mm(0.7);
    for (const QString &line : row.text) {
        drawText(painter, line, fonts_.text, edge + padding, lineY);
        lineY += fonts_.text.lineHeight();
    }
    double x = edge;
    // Takes x by reference, so it draws at the left edge of whatever comes next. The first cell
    // gets no rule from the loop: left of it is the frame or the rule of the label.
    const auto drawRule = [&] {
        painter.setPen(QPen(Qt::black, hairLine));
        painter.drawLine(QPointF(x, y), QPointF(x, y + row.height));
    };
    if (!row.label.isEmpty()) {
        painter.fillRect(QRectF(x, y, labelWidth, row.height), lightGrey);
        drawText(painter, row.label, fonts_.title,
                 x + (labelWidth - fonts_.title.widthOf(row.label)) / 2,
                 y + (row.height - fonts_.title.lineHeight()) / 2);
        x += labelWidth;
        drawRule();
    }
    for (const Cell &cell : row.cells) {
        if (&cell != &row.cells.front())
            drawRule();
        drawCell(painter, cell, x, y, row.height);
        x += cell.width;
    }
}

void FormMaker::drawCell(QPainter &painter, const Cell &cell, double x, double y,
                         double height) const
{
    double captionY = y + topPadding;
    for (const QString &line : cell.caption) {
        drawText(painter, line, fonts_.caption, x + padding, captionY);
        captionY += fonts_.caption.lineHeight();
    }
    for (const Option &option : cell.options) {
        // The place of an option already contains the padding from the cell's left edge, so x is
        // used bare here, unlike for captions.
        const QRectF box(QPointF(x, captionY + mm(0.5)) + option.place, QSizeF(boxSize, boxSize));
        painter.setPen(QPen(Qt::black, mm(0.18)));
        painter.setBrush(Qt::NoBrush);
        painter.drawRect(box);
        if (option.ticked) {
            painter.setPen(QPen(Qt::black, mm(0.45)));
            const double inside = mm(0.45);
            const QRectF cross = box.adjusted(inside, inside, -inside, -inside);
            painter.drawLine(cross.topLeft(), cross.bottomRight());
            painter.drawLine(cross.topRight(), cross.bottomLeft());
        }
        drawText(painter, option.text, fonts_.box, box.right() + boxGap,
                 box.center().y() - fonts_.box.lineHeight() / 2.0);
    }
    // At the lower edge, in smaller letters on the same lines.
    const double lineHeight = fonts_.value.lineHeight();
    // Counted up from the lower edge, so values in cells of one row line up however many lines
    // their captions have. The difference of the ascents cancels the one that drawText() adds and
    // puts shrunken letters on the baseline of full-size ones.
    double valueY = y + height - topPadding - double(cell.values.size()) * lineHeight +
                    fonts_.value.ascent() - cell.font.ascent();
    for (const QString &value : cell.values) {
        const double indent =
            cell.isAmount ? cell.width - padding - cell.font.widthOf(value) : padding;
        drawText(painter, value, cell.font, x + indent, valueY);
        valueY += lineHeight;
    }
}
} // namespace

DrawnPages formPages(const FormLayout &layout, const FormData &data)
{
    return FormMaker(layout, data).pages();
}
