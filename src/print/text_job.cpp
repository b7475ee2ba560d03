#include "print/text_job.h"

#include "core/text_tools.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

constexpr auto pageNoMark = "$123"_L1;

QString pageNumber(int page)
{
    return u"%1"_s.arg(page, 4);
}

/// 12 characters, at the end of a line.
QString pageNoText(int page)
{
    return u" Strona "_s + pageNumber(page);
}

/// How many lines more an enlarged one takes.
int extraLines(int enlargement)
{
    switch (enlargement) {
    case 2: return 1;
    case 3:
    case 4: return 2;
    case 5:
    case 6: return 3;
    default: return 0;
    }
}

} // namespace

_OZE::_OZE(QStringList &lines, const QString &jobName, int lineWidth, PageHeading heading)
    : LineWidth(lineWidth)
    , lines_(&lines)
    , jobName_(jobName.left(20))
    , heading_(std::move(heading))
{
    ClearLine();
}

_OZE::_OZE(PrintUi &ui, const QString &jobName, int lineWidth, PageHeading heading)
    : LineWidth(lineWidth)
    , ui_(&ui)
    , jobName_(jobName.left(20))
    , heading_(std::move(heading))
{
    ClearLine();
}

_OZE::~_OZE()
{
    Done();
}

void _OZE::expectLines(const QStringList &lines)
{
    const int width = visibleWidth(lines);
    longestLine_ = std::max(longestLine_, WrapsLines ? std::min(width, LineWidth) : width);
    const int longest = std::max(collectedPage, linesOnPaper(longestLine_));
    int length = 0;
    for (const QString &line : lines) {
        const bool isNext = line.startsWith(BreakMark);
        if (isNext && length <= longest) // a longer one goes over several sheets anyway
            longestPage_ = std::max(longestPage_, length);
        length = isNext ? 1 : length + 1;
    }
}

bool _OZE::BeginPrint(const QString &documentName, int progressMax)
{
    if (!ui_)
        return false;
    Target.documentName = documentName;
    if (selection_)
        Target.range = PrintRange::Selection;
    output_ = ui_->open(Target, !SkipDialog);
    if (!output_)
        return false;

    expectLines(PageHeader + ColumnHeader);
    const TextGrid grid =
        fitText(*output_, leftMargin_ + std::max(LineWidth, longestLine_), longestPage_);
    points_ = grid.points;
    LinesPerPage = grid.linesPerPage;
    painter_ = std::make_unique<LinePainter>(*output_, points_);
    painter_->setStyle(style_);
    painter_->setLeftMargin(leftMargin_);
    pageNoColumn_ = LineWidth;
    LineNo = 1;
    if (progressMax > 0)
        Progress = ui_->showProgress(documentName, progressMax);
    return true;
}

bool _OZE::Done()
{
    if (!output_)
        return !failed_;
    const bool isStopped = Progress && Progress->aborted();
    if (isStopped) {
        const QString note = u"Sporządzanie wydruku zostało przerwane przez użytkownika !!!"_s;
        painter_->draw(note, readMarkup(note), 0);
    }
    painter_.reset();
    Progress.reset();
    failed_ = !ui_->finish(*std::exchange(output_, {}), Target) || isStopped;
    return !failed_;
}

void _OZE::SetFontStyle(TextStyles style)
{
    style_ = style;
    if (painter_)
        painter_->setStyle(style);
}

void _OZE::SetLeftMargin(int characters)
{
    leftMargin_ = std::clamp(characters, 0, 80);
    if (painter_)
        painter_->setLeftMargin(leftMargin_);
}

void _OZE::SetSelection(const TextSelection &selection)
{
    const bool isEmpty = std::pair(selection.lastLine, selection.lastColumn) <
                         std::pair(selection.firstLine, selection.firstColumn);
    selection_ = isEmpty ? std::nullopt : std::optional(selection);
}

void _OZE::AddHeaderLine(const QString &text)
{
    ColumnHeader += text.leftJustified(LineWidth, u' ', true);
}

void _OZE::ClearLine()
{
    Line = QString(LineWidth, u' ');
}

bool _OZE::PrintText(const QString &text, int keep)
{
    Line = text;
    return PrintLine(keep);
}

bool _OZE::PrintLine(int keep)
{
    if ((PageNo == 0 && LineNo == 1) || PageNo == -1) {
        PrintEmptyLine();
        PrintPageHeader();
        if (PageHeader.isEmpty())
            PrintEmptyLine();
        PrintColumnHeader(false);
        headerEnd_ = LineNo;
    } else if (!FitsOnPage(keep) && LineNo > headerEnd_) {
        if (RuleAtPageEnd && !lastWasRule_ && LineNo <= LinesPerPage)
            PrintRule();
        NewPage();
        PrintColumnHeader(true);
        headerEnd_ = LineNo;
    }
    const bool goOn = EmitLine(Line);
    lastWasRule_ = Line.size() >= LineWidth && LineWidth > 0 && Line[LineWidth - 1] == u'-';
    return goOn;
}

void _OZE::PrintRule()
{
    PrintRulePart(1, 0);
}

void _OZE::PrintRulePart(int startColumn, int rightIndent)
{
    const int start = std::max(startColumn, 1);
    QString rule(LineWidth, u' ');
    PutAtColumn(QString(std::max(0, LineWidth - rightIndent - start + 1), u'-'), rule, start);
    EmitLine(rule);
    lastWasRule_ = true;
}

void _OZE::PrintEmptyLine()
{
    EmitLine(u"  "_s);
}

bool _OZE::EmitLine(const QString &text)
{
    const LineMarkup markup = readMarkup(text);
    const int enlargement = allowedEnlargement(markup);
    ++linesEmitted_;
    if (WrapsLines && painter_) {
        constexpr int narrowest = 60; // that is easy to read
        const int width = std::max(LineWidth, narrowest);
        for (const LineMarkup &row : painter_->rowsOf(text, markup, enlargement, width))
            emitRow(text, row, enlargement);
    } else {
        emitRow(text, markup, enlargement);
    }
    if (Progress)
        Progress->step();
    return !failed_ && !(Progress && Progress->aborted());
}

void _OZE::emitRow(const QString &text, const LineMarkup &markup, int enlargement)
{
    const double height = painter_ ? painter_->heightOf(markup, enlargement) : 0;
    // Enlarged words may fill a page before it has all its lines.
    const bool isFull =
        LineNo > LinesPerPage || (painter_ && usedHeight_ + height > painter_->pageHeight());
    if (isFull || (markup.breaksPage && LineNo > 1))
        NewPage();
    PageNo = std::max(PageNo, 1);
    usedHeight_ += height;

    if (output_)
        print(text, markup, enlargement);
    else if (lines_)
        lines_->append(beginsPage_ && !markup.breaksPage ? BreakMark.toString() + text : text);
    beginsPage_ = false;
    LineNo += 1 + extraLines(enlargement);
}

/// 0 when the line would become smaller than 4 points or larger than 12.
int _OZE::allowedEnlargement(const LineMarkup &markup) const
{
    const int enlargement = markup.enlargement.value_or(0);
    const int size = points_ + enlargement;
    return size < 4 || size > 12 ? 0 : enlargement;
}

void _OZE::print(QString line, const LineMarkup &markup, int enlargement)
{
    if (Target.range == PrintRange::Selection) {
        if (linesEmitted_ < selection_->firstLine || linesEmitted_ > selection_->lastLine)
            return;
        if (linesEmitted_ == selection_->firstLine)
            BlankColumns(line, 1, selection_->firstColumn - 1);
        if (linesEmitted_ == selection_->lastLine)
            BlankColumns(line, selection_->lastColumn + 1, line.size());
    } else if (!Target.includesPage(PageNo)) {
        return;
    }
    if (markup.pauses && output_->sendSheets())
        ui_->PrinterPausePrompt();
    if (!painter_->draw(line, markup, enlargement))
        failed_ = true;
}

void _OZE::NewPage()
{
    if (painter_)
        painter_->endSheet();
    usedHeight_ = 0;
    beginsPage_ = true;
    LineNo = 1;
    ++PageNo;
}

void _OZE::PrintPageHeader()
{
    if (PageHeader.isEmpty()) {
        printStampHeader();
        return;
    }
    for (const QString &line : std::as_const(PageHeader))
        EmitLine(line);
}

/// Puts a title in the middle of what is free beside the stamp.
static void putTitle(QString &line, const QString &title, int indent)
{
    PadWithBlanks(line, indent + 2);
    if (line.size() - indent < title.size())
        line += QString(title.size(), u' ');
    const int space = int(line.size() - title.size()) - indent;
    PutAtColumn(title, line, indent + std::max(1, space / 2));
}

/// At the end of the line, at least one blank after what stands there.
static void putAtEnd(QString &line, const QString &text)
{
    PadWithBlanks(line, int(StripTrailingBlanks(line).size() + 1 + text.size()));
    PutAtColumn(text, line, int(line.size() - text.size()) + 1);
}

/// The user's stamp on the left, and beside it the titles, the date, and on the last line what
/// made the printout and its page number.
void _OZE::printStampHeader()
{
    const qsizetype count = heading_.stampLines.size();
    int indent = 10;
    for (const QString &line : std::as_const(heading_.stampLines)) {
        if (indent < line.size())
            indent = int(line.size()) + 4;
    }
    const qsizetype secondTitleAt = count > 3 ? 3 : 2;
    const bool followsTable = !ColumnHeader.isEmpty() && indent < ColumnHeader.first().size();
    const int headerWidth = followsTable ? int(ColumnHeader.first().size()) : LineWidth;
    int width = std::max(
        {LineWidth, indent + int(heading_.title1.size()), indent + int(heading_.title2.size())});

    for (qsizetype number = 1; number <= count; ++number) {
        QString line(width, u' ');
        PutAtColumn(heading_.stampLines[number - 1], line, 1);
        if (number == 1) {
            putTitle(line, heading_.title1, indent);
            putAtEnd(line, heading_.dateText);
        } else if (number == secondTitleAt) {
            putTitle(line, heading_.title2, indent);
        } else if (number == count) {
            PutAtColumn(systemText(), line, indent);
            PadWithBlanks(line, headerWidth);
            putAtEnd(line, pageNoText(PageNo));
            pageNoColumn_ = int(line.size());
        }
        width = std::max(width, int(line.size()));
        EmitLine(line);
    }
}

QString _OZE::systemText() const
{
    QString text;
    if (!heading_.systemText.isEmpty())
        text = u"System VELT: "_s + heading_.systemText;
    if (!jobName_.isEmpty())
        text += u"  Tab.: "_s + jobName_;
    return text;
}

void _OZE::PrintColumnHeader(bool withPageNo)
{
    if (!PageHeader.isEmpty()) {
        printOwnColumnHeader();
        return;
    }
    QStringList header = ColumnHeader;
    if (withPageNo && !header.isEmpty() && !putPageNo(header.first())) {
        QString above(LineWidth, u' ');
        putPageNo(above);
        EmitLine(above);
    }
    for (qsizetype i = 0; i < header.size(); ++i) {
        QString line = header[i];
        if (PageNo == 1 && LineNo < LinesPerPage && line.contains(pageNoMark))
            PutAtColumn(Blanks(11), line, LineWidth - 10);
        EmitLine(line);
        lastWasRule_ = false;
        if (i == 0)
            PrintRule();
    }
    if (!ColumnHeader.isEmpty() && !lastWasRule_)
        PrintRule();
}

/// A document with its own page header has its rules in the lines, and the place of the page number
/// in the first.
void _OZE::printOwnColumnHeader()
{
    const int page = LineNo > LinesPerPage ? PageNo + 1 : PageNo;
    for (qsizetype i = 0; i < ColumnHeader.size(); ++i) {
        QString line = ColumnHeader[i];
        if (i == 0)
            line.replace(pageNoMark, pageNumber(page));
        EmitLine(line);
    }
}

/// Behind the captions of a line. False when they leave no room: they stay whole then.
bool _OZE::putPageNo(QString &line) const
{
    const QString text = pageNoText(PageNo);
    const int column = std::max(LineWidth, pageNoColumn_) - 11;
    if (!line.mid(column - 1).remove(pageNoMark).trimmed().isEmpty())
        return false;
    if (LineWidth >= pageNoColumn_ && line.size() < column) {
        line += text;
        return true;
    }
    PadWithBlanks(line, column + 11);
    PutAtColumn(text, line, column);
    return true;
}

void PrintLines(const QStringList &lines, _OZE &job)
{
    for (const QString &line : lines) {
        if (!job.EmitLine(line))
            return;
        // Enlarged lines count for more than they take, which must not end a page before its mark:
        // only the end of the paper may.
        job.LineNo = std::min(job.LineNo, job.LinesPerPage);
    }
}
