// Lays report lines out on pages: a header on the first, column headers and page numbers on all,
// lines kept together. They are printed, or collected as the text that the viewer shows. Every
// report and every text form of a document goes through here.
#pragma once

#include "print/line_painter.h"
#include "print/print_ui.h"

#include <QStringList>

/// The page header that a job makes by itself when it is given none: the user's stamp with titles,
/// the date and the page number beside it.
struct PageHeading {
    QStringList stampLines = {};
    QString title1 = {};
    QString title2 = {};
    QString systemText = {};
    QString dateText = {};
};

/// On a page of text that is collected, not printed.
inline constexpr int collectedPage = 66;

class _OZE
{
public:
    /// Collects the lines. A line that begins a later page carries the page-break mark, so that
    /// the text is printed with the same pages.
    _OZE(QStringList &lines, const QString &jobName, int lineWidth, PageHeading heading = {});
    /// Prints them, once BeginPrint has opened the printer.
    _OZE(PrintUi &ui, const QString &jobName, int lineWidth, PageHeading heading = {});
    ~_OZE();
    Q_DISABLE_COPY_MOVE(_OZE)

    /// Lines that are going to be printed, told before BeginPrint: the font is chosen so that the
    /// longest fits, and so that pages which they have already stay whole.
    void expectLines(const QStringList &lines);
    /// Offers all pages, pages by number and, when there is one, the selection. False when the user
    /// cancels; what is printed then goes nowhere. The progress is shown for a number of lines
    /// above 0.
    bool BeginPrint(const QString &documentName, int progressMax);
    /// Ends the printout and tells what failed; true when all of it is printed. Happens by itself
    /// when the job goes.
    bool Done();

    void SetFontStyle(TextStyles style);
    /// Blanks before each printed line, 0 to 80.
    void SetLeftMargin(int characters);
    /// Prints nothing else. A selection that ends before it begins is none.
    void SetSelection(const TextSelection &selection);

    /// Padded or cut to the line's width; repeated on every page.
    void AddHeaderLine(const QString &text);

    /// Makes the line blank; texts are then put at its columns.
    void ClearLine();
    /// Prints the line, on the same page as the `keep` lines that follow it. False when the
    /// printout is to be stopped.
    bool PrintLine(int keep);
    bool PrintText(const QString &text, int keep);

    void PrintRule();
    /// From a column to another counted from the right end.
    void PrintRulePart(int startColumn, int rightIndent);
    void PrintEmptyLine();
    /// One line without headers and without keeping it together with others.
    bool EmitLine(const QString &text);

    bool FitsOnPage(int lines) const { return lines < LinesPerPage - LineNo + 1; }
    void NewPage();
    void PrintPageHeader();
    void PrintColumnHeader(bool withPageNo);

    PrintTarget Target;
    bool SkipDialog = false; ///< print to the target as it is
    /// Lines that would go beyond the sheet are broken at the job's width, where the letters would
    /// otherwise have to be smaller. Set before lines are expected.
    bool WrapsLines = false;

    QString Line; ///< what PrintLine prints
    int LineWidth;
    int LinesPerPage = collectedPage;
    int LineNo = 1; ///< of the next line on its page
    /// 0 before the first line. A caller that puts another document into the same job sets -1, and
    /// LineNo beyond the page when it is to begin on a new one.
    int PageNo = 0;
    bool RuleAtPageEnd = false; ///< closes a full page with a rule
    QStringList ColumnHeader;
    QStringList PageHeader; ///< in place of the job's own
    std::unique_ptr<PrintProgress> Progress;

private:
    int allowedEnlargement(const LineMarkup &markup) const;
    void emitRow(const QString &text, const LineMarkup &markup, int enlargement);
    void print(QString line, const LineMarkup &markup, int enlargement);
    void printStampHeader();
    void printOwnColumnHeader();
    bool putPageNo(QString &line) const;
    QString systemText() const;

    QStringList *lines_ = nullptr;
    PrintUi *ui_ = nullptr;
    QString jobName_;
    PageHeading heading_;
    TextStyles style_ = {};
    int leftMargin_ = 0;
    std::optional<TextSelection> selection_;
    int longestLine_ = 0;
    int longestPage_ = 0;

    std::unique_ptr<PrintOutput> output_; ///< while the printer is open
    std::unique_ptr<LinePainter> painter_;
    int points_ = 10;
    bool failed_ = false;

    int linesEmitted_ = 0;
    double usedHeight_ = 0; ///< of the page, printed or not
    int headerEnd_ = 0;     ///< the line after the page's headers
    int pageNoColumn_ = 0;  ///< where the page number ends
    bool beginsPage_ = false;
    bool lastWasRule_ = false;
};

/// Prints lines that have their pages already, until the user stops it.
void PrintLines(const QStringList &lines, _OZE &job);
