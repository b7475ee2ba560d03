/*
 * Turns a form definition into fields and pages, and records those pages with their values as
 * drawings. The Create functions fill lines and run parse(), which takes the size and resolution
 * of the form first, because the images of its pages are measured with them, and then sorts the
 * other lines into remarks, pages and fields. What goes wrong is kept in status and problems, and
 * the form is returned all the same. DrawPageWith() takes fonts and places, not only values, from
 * the fields it is given.
 */
#include "print/form_definition.h"

#include "core/polish_letters.h"
#include "core/windows1250.h"
#include "platform/kept_file.h"
#include "platform/program_info.h"
#include "print/text_fitting.h"

#include <QFileInfo>
#include <QImageReader>
#include <QRegularExpression>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{
constexpr int titleLength = 255;
// In millimetres. What is no longer than the first has no length.
constexpr double noLength = 0.009;
constexpr double largestPage = 2000;
constexpr double dotsOfMM = PrintOutput::dpi / 25.4;
const QString emptyPage = u"PUSTA.STRONA"_s;

/// What stands in a line between two signs; empty when one is missing.
QString between(const QString &line, QChar first, QChar last)
{
    // Without the first sign start is -1 and the second search runs from 0, but its result is then
    // dropped.
    const qsizetype start = line.indexOf(first);
    const qsizetype end = line.indexOf(last, start + 1);
    return start < 0 || end < 0 ? QString() : line.sliced(start + 1, end - start - 1);
}

std::vector<double> numbers(const QString &text)
{
    // Words that are no numbers, or lie outside 0 to 2000, are left out, so "20 x 60" gives two
    // numbers. readPageLine() counts the result to recognise a block.
    std::vector<double> found;
    for (const QString &word : text.split(u' ', Qt::SkipEmptyParts)) {
        bool isNumber = false;
        const double number = word.toDouble(&isNumber);
        if (isNumber && number >= 0 && number <= largestPage)
            found.push_back(number);
    }
    return found;
}

bool isSizeLine(const QString &capitals)
{
    const auto has = [&](QStringView word) { return capitals.contains(word); };
    return has(u":") && (has(u"SZER") || has(u"WYS") || has(u"DPI"));
}

/// False when the line declares no field.
bool addField(_TSetP &fields, const QString &line)
{
    // A line without its opening brace gets both: "Naz|Nazwisko|30 S" becomes "{Naz|Nazwisko|30
    // S}".
    const int n = fields.AddFieldDef(line.startsWith(u'{') ? line : u'{' + line + u'}');
    if (n <= 0)
        return false;
    const PrintAttr usual;
    if (fields.GetPrint(n).FontName.isEmpty())
        fields.SetPrintFontName(n, usual.FontName);
    if (fields.GetPrint(n).FontSize <= 0)
        fields.SetPrintFontSize(n, usual.FontSize);
    return true;
}

/// The last field keeps less than its line says.
bool isCut(const _TSetP &fields, const QString &line)
{
    // Looks at the field added last, so it may only follow a successful addField() for the same
    // line. An identifier of 14 characters that was kept as 12 gives 14 > 12.
    const PoleDesc &field = fields.GetDesc(fields.Count());
    const auto length = [&](int item) {
        return line.section(u'|', item, item).remove(u'{').trimmed().size();
    };
    return length(0) > field.Name.size() || length(1) > field.Caption.size();
}

bool isOnPage(int fieldPage, int page)
{
    constexpr int everyPage = 0;
    constexpr int oddPages = -1;
    constexpr int evenPages = -2;
    // On page 3 these are fields with 3, 0 or -1, on page 4 those with 4, 0 or -2.
    return fieldPage == page || fieldPage == everyPage ||
           fieldPage == (page % 2 == 1 ? oddPages : evenPages);
}

/// Of what the image claims and what the form says, the one that makes the page as wide as the form
/// is: many scans claim nothing sensible.
QSizeF sizeOf(const QImage &image, const _TSetP_BitMap &form)
{
    const QSizeF byForm = QSizeF(image.size()) * 25.4 / form.dpi;
    if (image.dotsPerMeterX() <= 0 || image.dotsPerMeterY() <= 0)
        return byForm;
    const QSizeF byImage(image.width() * 1000.0 / image.dotsPerMeterX(),
                         image.height() * 1000.0 / image.dotsPerMeterY());
    const auto error = [&](const QSizeF &size) {
        return std::abs(size.width() - form.size.width());
    };
    // Only widths are compared, and a tie goes to the form. For a form 210 mm wide at 200 dpi, a
    // scan of 1654 pixels is 210.06 mm wide by the form; if it claims 2835 dots per metre it is
    // 583 mm wide by itself, so the claim is ignored.
    return error(byImage) < error(byForm) ? byImage : byForm;
}
} // namespace

QImage readPageImage(const QByteArray &bytes)
{
    // A3 at 600 dpi in colour. What Qt allows by itself isn't enough for such an A4.
    constexpr int mostMegabytes = 300;
    // The limit holds for the whole process, not for this call alone. A3 has 7016 x 9921 pixels of
    // 4 bytes, about 266 MB.
    QImageReader::setAllocationLimit(mostMegabytes);
    return QImage::fromData(bytes);
}

_TSetP_BitMap::_TSetP_BitMap()
    : _TSetP(CreateForPrint())
{
}

_TSetP_BitMap _TSetP_BitMap::Create(const QString &folder, const QString &file)
{
    KeptFile definition(folder + u'/' + file);
    return Create(definition);
}

_TSetP_BitMap _TSetP_BitMap::Create(KeptFile &file)
{
    _TSetP_BitMap form;
    const QFileInfo info(file.name());
    form.folder = info.path();
    form.file = info.fileName();
    if (!CheckFileExists(file.name())) {
        form.status = Status::NotFound;
        return form;
    }
    const auto [bytes, problem] = file.read();
    if (problem) {
        form.status = Status::Unreadable;
        return form;
    }
    form.lines = Windows1250::toText(bytes).remove(u'\r').split(u'\n');
    form.parse();
    return form;
}

_TSetP_BitMap _TSetP_BitMap::CreateFromLines(const QString &folder, const QStringList &lines)
{
    _TSetP_BitMap form;
    form.folder = folder;
    form.lines = lines;
    form.parse();
    return form;
}

void _TSetP_BitMap::parse()
{
    if (lines.size() < 2 || !lines.first().startsWith(u"OPIS_FORM")) {
        status = Status::NoDefinition;
        problems = {{1, u"Opis formularza musi zaczynać się od słowa OPIS_FORMULARZA:"_s, true}};
        return;
    }
    const QString first = lines.first().trimmed();
    const qsizetype blank = first.indexOf(u' ');
    title = blank < 0 ? QString() : first.sliced(blank).trimmed().left(titleLength);
    readSizeLine(lines[1]);

    // The section only moves forward. Fields may follow the head directly, which gives a form
    // without pages, and once they have begun, a field may have "POLA:" or "OBRAZ:" in its text.
    enum { Head, Pages, Fields } section = Head;
    for (int i = 1; i < lines.size(); ++i) {
        const QString line = lines[i].trimmed();
        const QString capitals = UpperCaseLong(line);
        if (section == Head && capitals.contains(u"OBRAZ:")) {
            section = Pages;
        } else if (section != Fields && capitals.contains(u"POLA:")) {
            section = Fields;
            fieldsLine = lines[i];
        } else if (section == Head && !line.isEmpty() && !(i == 1 && isSizeLine(capitals))) {
            remarks += lines[i];
        } else if (section == Pages && !line.isEmpty()) {
            // A page whose image is missing is kept too, so the numbers of the pages after it
            // don't shift.
            pages.push_back(readPageLine(line));
            hasResources |= !pages.back().resource.isEmpty();
            // No file has such a name, but a field whose section doesn't begin.
            const bool isField = pages.back().file.contains(u'|');
            if (pages.back().isMissing)
                problems.push_back(
                    {i + 1, u"Nie można wczytać obrazu: "_s + pages.back().file, isField});
        } else if (section == Fields && !line.isEmpty()) {
            if (!addField(*this, line))
                problems.push_back({i + 1, u"Błędna definicja pola: "_s + line, true});
            else if (isCut(*this, line))
                problems.push_back(
                    {i + 1,
                     u"Pole może mieć najwyżej 12 znaków identyfikatora i 40 znaków opisu: "_s +
                         line,
                     true});
        }
    }
}

/// Each number follows its own word.
void _TSetP_BitMap::readSizeLine(const QString &line)
{
    const auto after = [&](const QString &word) {
        // The part before the colon passes over the rest of the word: in "SZEROKOŚĆ: 210" it takes
        // "OKOŚĆ", and 210 is captured. Without a match the capture is empty and becomes 0, which
        // the checks below refuse, so the default stays.
        const QRegularExpression number(word + u"[^:]*: *([0-9.]+)"_s);
        return number.match(UpperCaseLong(line)).captured(1).toDouble();
    };
    const auto isLength = [](double length) { return length > noLength && length <= largestPage; };
    if (const double width = after(u"SZER"_s); isLength(width))
        size.setWidth(width);
    if (const double height = after(u"WYS"_s); isLength(height))
        size.setHeight(height);
    if (const int resolution = int(after(u"DPI"_s)); resolution > 0)
        dpi = resolution;
}

FormPage _TSetP_BitMap::readPageLine(const QString &line) const
{
    static const QRegularExpression nameEnd(u"\\[|<|RES:"_s);
    static const QRegularExpression resourceEnd(u"\\[|<"_s);
    FormPage page = LoadPageImage(line.section(nameEnd, 0, 0).trimmed());
    page.resource = line.section(u"RES:"_s, 1).section(resourceEnd, 0, 0).trimmed();
    page.splitPoints = numbers(between(line, u'[', u']'));
    // "<20 60|60 100>" gives the blocks 20 to 60 and 60 to 100. A piece without exactly two
    // numbers is passed over, and so is the empty piece of a line without blocks.
    for (const QString &block : between(line, u'<', u'>').split(u'|'))
        if (const std::vector<double> ends = numbers(block); ends.size() == 2)
            page.blocks.push_back({ends[0], ends[1]});
    return page;
}

bool _TSetP_BitMap::IsEmptyPageName(const QString &name)
{
    // Case doesn't matter, and only the first 20 characters count, so a remark further to the
    // right is ignored.
    return UpperCaseLong(name.left(20).trimmed()) == emptyPage;
}

FormPage _TSetP_BitMap::LoadPageImage(const QString &name) const
{
    FormPage page{.file = name, .size = size};
    if (IsEmptyPageName(name))
        return page;
    const bool isInFolder = !name.isEmpty() && !name.contains(u'/') && !name.contains(u'\\') &&
                            !name.contains(u':') && name != u"..";
    if (isInFolder)
        page.image = readPageImage(readFile(folder + u'/' + name).bytes);
    page.isMissing = page.image.isNull();
    if (!page.isMissing)
        page.size = sizeOf(page.image, *this);
    return page;
}

void _TSetP_BitMap::measurePages()
{
    // sizeOf() depends on the width and dpi of the form, so the sizes found while reading no
    // longer fit after a change. Split points and blocks stay as they are, in millimetres.
    for (FormPage &page : pages)
        page.size = page.image.isNull() ? size : sizeOf(page.image, *this);
}

void _TSetP_BitMap::setFields(const QStringList &definitions)
{
    // Assigns only the base class: the old fields go with their values, while title, pages and
    // remarks stay.
    static_cast<_TSetP &>(*this) = CreateForPrint();
    for (const QString &definition : definitions)
        addField(*this, definition.trimmed());
}

void _TSetP_BitMap::CopyValuesByName(const _TSetP &source)
{
    for (int n = 1; n <= Count(); ++n)
        if (const int other = source.FindField(GetName(n)); other > 0)
            SetText(n, source.GetText(other));
}

// --- Drawing

void _TSetP_BitMap::DrawTextAt(QPainter &page, const _TSetP &fields, int n, const QString &text,
                               QPointF place)
{
    const PrintAttr &print = fields.GetPrint(n);
    const CellMarks marks = ParseCellMarkup(fields.GetCaption(n));
    const int width = qRound(print.MaxW * dotsOfMM);
    const PaperFont font(print);
    TextBox box{width, qRound(print.MaxH * dotsOfMM), print.MinFS};
    // Where there is one line, a text is cut off; but half a number is another number.
    box.isNumber =
        isNumber(fields.GetDesc(n).ValueType) ||
        (box.height == 0 && std::ranges::none_of(text, [](QChar c) { return c.isLetter(); }));
    FittedText fitted = fitText({text}, font, box, marks);
    // A height of 0 stands for a field of one line. When the text was broken into several, it is
    // fitted again in a box as high as one line at MinFS, or at FontSize when MinFS is 0.
    if (box.height == 0 && fitted.lines.size() > 1) { // one line, cut where it must be
        box.height = font.resized(print.MinFS > 0 ? print.MinFS : print.FontSize).lineHeight();
        fitted = fitText({text}, font, box, marks);
    }
    page.setFont(fitted.font.font());
    page.setPen(fitted.font.color());
    for (int i = 0; i < fitted.lines.size(); ++i) {
        // Without a width there is nothing to align in, so the text starts at its place. In 40 mm,
        // which are 945 dots, a line of 800 dots leaves 145 free: the indent is 145 for the right
        // edge and 72.5 for the centre.
        const double free = width > 0 ? width - fitted.font.widthOf(fitted.lines[i]) : 0;
        const TextAlign align = marks.alignOf(i + 1 == fitted.lines.size());
        const double indent = align == TextAlign::Right    ? free
                              : align == TextAlign::Centre ? free / 2
                                                           : 0;
        // drawText() takes a point on the baseline, while place is the upper left corner of the
        // box, hence the ascent.
        page.drawText(place * dotsOfMM + QPointF(indent, fitted.lineTop(i) + fitted.font.ascent()),
                      fitted.lines[i]);
    }
}

DrawnPage _TSetP_BitMap::DrawPageWith(const _TSetP &values, int n) const
{
    DrawnPage drawn;
    // A page that doesn't exist comes out blank, in the default size of 210 x 297 mm.
    if (n < 1 || n > int(pages.size()))
        return drawn;
    const FormPage &page = pages[size_t(n) - 1];
    drawn.size = page.size;
    if (drawImages)
        drawn.image = page.image;
    QPainter painter(&drawn.drawing);
    const QRectF paper({}, page.size * dotsOfMM);
    if (page.isMissing) {
        painter.setFont(PaperFont(u"Arial"_s, 12).font());
        painter.setPen(Qt::red);
        painter.drawText(paper, Qt::AlignCenter, u"Brak obrazu strony: "_s + page.file);
    }
    // drawFields is false in a new form, so a caller who wants the values on the page must set it.
    for (int field = 1; drawFields && field <= values.Count(); ++field) {
        const PrintAttr &print = values.GetPrint(field);
        const QString name = values.GetName(field);
        if (name.startsWith(u'$') && values.GetDesc(field).FieldNr == 0)
            continue; // a header or footer that is switched off
        const QString text =
            name == u"$Logo$" ? programLine() : values.GetNonZeroText(field).trimmed();
        if (values.HasPrint(field) && !text.isEmpty() && isOnPage(print.Page, n))
            DrawTextAt(painter, values, field, text, {print.X, print.Y});
    }

    const auto drawLine = [&](double y) {
        painter.drawLine(QPointF(0, y * dotsOfMM), QPointF(paper.width(), y * dotsOfMM));
    };
    constexpr double thickness = 0.3 * dotsOfMM;
    painter.setPen(QPen(Qt::red, thickness, Qt::DashDotLine));
    if (drawSplitPoints)
        std::ranges::for_each(page.splitPoints, drawLine);
    painter.setPen(QPen(Qt::blue, thickness, Qt::DotLine));
    for (const FormBlock &block : page.blocks)
        if (drawBlocks) {
            drawLine(block.top);
            drawLine(block.bottom);
        }
    return drawn;
}

DrawnPages _TSetP_BitMap::drawAll() const
{
    DrawnPages drawn;
    for (int n = 1; n <= int(pages.size()); ++n)
        drawn.push_back(DrawPage(n));
    return drawn;
}
