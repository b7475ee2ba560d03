// The print job of drawn documents: statements, letters, cards and tables. A document places its
// texts and rules in millimetres, most of them as field sets whose fields have print attributes,
// and prints rows, which the job puts on pages under the document's headers.
//
// Lengths that a document chooses are millimetres, in a double, counted from the left margin and
// the top one. What is measured is in dots, in an int: the position on the page and heights.
#pragma once

#include "print/print_ui.h"
#include "print/text_fitting.h"

#include <functional>
#include <vector>

int MMToDots(double mm);

class _OZE_Graphics
{
public:
    explicit _OZE_Graphics(PrintUi &ui, const PaperFont &font = {QStringLiteral("Tahoma"), 9});
    ~_OZE_Graphics();
    Q_DISABLE_COPY_MOVE(_OZE_Graphics)

    // --- The printout

    PrintTarget Target;
    bool SkipDialog = false; ///< print to the target as it is

    /// Opens the printer or the PDF file. False when the user cancels. The progress is shown for a
    /// number of rows above 0.
    bool BeginDoc(const QString &documentName, int progressMax);
    /// Ends the printout and tells what failed; when the user has stopped it, a note says so on
    /// paper. True when all went well. Happens by itself when the job goes.
    bool Done();
    /// Ends it without a word before anything is printed.
    void Discard();
    /// The user has stopped the printout, or the printer fails.
    bool isStopped() const;

    // --- The page

    /// Counted from what every printer reaches, which is 4 mm inside the paper. They are 6
    /// at the sides and 10 above and below until a document wants others, before it prints.
    void SetMargins(double left, double top, double right, double bottom);
    /// For documents whose columns stand at fixed places: on narrower paper all becomes smaller.
    void ShrinkToWidth(double mm);
    double PageWidthMM() const;  ///< between them
    double BlankWidthMM() const; ///< beside them, on both sides together

    PaperFont DefaultFont;
    int LineSpacing = 10; ///< below every row, line and rule
    int Y = 0;            ///< where the next row begins
    int PageNo = 0;       ///< 0 before the first row

    double GetYMM() const;
    void SetYMM(double mm) { Y = MMToDots(mm); }
    void SkipY(double mm) { Y += MMToDots(mm); }
    bool FitsOnPage(int height) const { return Y + height <= pageHeight_; }
    /// The next row begins a page.
    void NewPage();
    /// How much lower the position is after what `draw` prints. Nothing is printed, and no page
    /// ends: so a block is measured by the code that draws it.
    int heightOf(const std::function<void()> &draw);
    /// Before rows and what must stay with them, such as totals and signatures. When they don't fit
    /// on the page a double rule closes the table, and the next row begins a page.
    void keepTogether(const std::function<void()> &draw);
    /// A page has room for what `draw` prints when nothing but the column header stands above it.
    bool hasRoomOnAPage(const std::function<void()> &draw);

    // --- Headers

    /// Draws what stands above the table on the first page, and leaves Y below it.
    std::function<void()> OnDocHeader;
    /// Draws the column header of each page in place of the job's own, and leaves Y below it.
    std::function<void()> OnColumnHeader;

    double TableX = 0;
    double TableWidth = 190;
    double CellPadding = 0;
    QString TableTitle;   ///< beside the page number
    QString DateTimeText; ///< above the page number

    /// The job's own column header: the values of the layout as texts, between rules.
    void SetColumns(const _TSetP &columns, RuleKind above = RuleKind::Solid,
                    RuleKind below = RuleKind::Solid);
    void PrintColumnHeader();
    /// Another table with its own column header, so many millimetres below the last one; on another
    /// page when the header and what `firstRows` draws don't fit.
    void beginTable(double gap, const std::function<void()> &firstRows);

    // --- Pages that are wider than the paper: each is cut into sheets, to be glued side by side. A
    // --- field stands on the sheet of its page number, with its X from that sheet's left margin.

    /// Before the first row, with the columns set.
    void SetPartCount(int n) { sheets_.resize(n > 1 ? n : 0); }
    bool GlueMarks = false; ///< shows where the sheets are to be cut and glued
    /// Where the columns of a sheet end, sheets counted from 1.
    double PartRightEdgeMM(int sheet) const;

    // --- Rows: on the first page below the headers, and on another page when they don't fit. False
    // --- when the printout is to be stopped.

    /// The fields beside each other, at their own Y below the top of the row. Fields with the same
    /// page above 0 stand below each other in the cell of the first. With a layout of rules its
    /// vertical rules are drawn beside the row.
    bool PrintRecord(const _TSetP &row, const _TSetP *rules = nullptr);
    bool PrintText(const QString &text, const PaperFont &font, TextAlign align = TextAlign::Left);
    int RowHeight(const _TSetP &row) const;
    /// Without headers and without looking whether it fits.
    void DrawRow(const _TSetP &row, const _TSetP *rules = nullptr);

    // --- Texts at their places

    /// Every field at its own place on the page, moved by so many dots. Returns where the lowest
    /// ends, without the move.
    int DrawRecord(const _TSetP &layout, int dx = 0, int dy = 0);
    /// The values in the middle of a box at Y, with rules above, below and between them. Y is then
    /// below it.
    void DrawRecordBox(const _TSetP &layout, double x, double width, double height, RuleKind above,
                       RuleKind below);
    /// Where the field's text ends, from its own Y.
    int FieldHeight(const _TSetP &layout, int n) const;

    void TextOutMM(const QString &text, double x, double y, double width, const PaperFont &font,
                   TextAlign align = TextAlign::Left);
    /// The same in dots.
    void TextOutCell(const QString &text, int x, int y, int width, const PaperFont &font,
                     TextAlign align = TextAlign::Left);
    /// A line at Y, or at the top of another page when it doesn't fit. The next one stands below
    /// it.
    void PrintLineAt(const QString &text, double x, const PaperFont &font, double width = 0,
                     TextAlign align = TextAlign::Left);
    /// In very small letters at Y, which stays.
    void PrintSmallNote(const QString &text, double x = 0);

    // --- Rules

    static int RuleThickness(RuleKind kind);
    /// The room that a rule takes at Y.
    int RuleHeight(RuleKind kind) const { return RuleThickness(kind) + LineSpacing; }
    /// Across the table at Y, which is then below it.
    void DrawRule(RuleKind kind);
    void DrawRule(RuleKind kind, double x, double width);
    void DrawRuleLine(RuleKind kind, double x1, double y1, double x2, double y2);
    void DrawRect(double x1, double y1, double x2, double y2);
    /// The vertical rules that the captions of a layout ask for, from one Y to another.
    void DrawFieldRules(const _TSetP &layout, int fromY, int toY);

private:
    struct Cell;
    struct RowPlan;
    RowPlan planRow(const _TSetP &row) const;
    RowPlan planColumnHeader() const;
    void drawPlan(const RowPlan &plan, int y);
    void drawRow(const RowPlan &plan, const _TSetP *rules);
    void drawText(const FittedText &text, const CellMarks &marks, int x, int y, int width);

    void measurePage();
    using Paint = std::function<void(QPainter &)>;
    void paint(const Paint &draw);
    void drawRuleDots(RuleKind kind, int x1, int y1, int x2, int y2);
    void beginRow(int height);
    void openPage();
    bool endRow();
    void printAbortNote();

    // --- Sheets. A page that isn't cut is its own, number 1.
    int sheetCount() const { return std::max(1, int(sheets_.size())); }
    int sheetOf(const PrintAttr &print) const { return sheets_.empty() ? 1 : print.Page; }
    bool isDrawnNow(const PrintAttr &print) const;
    double columnEnd(const _TSetP &layout, int n) const;
    double sheetWidth(int sheet) const;
    std::vector<int> sheetWidths() const;
    void onSheet(int sheet, const std::function<void()> &draw);
    void runAcrossSheets(const QString &text, int sheet, double x, int y, const PaperFont &font,
                         const std::vector<int> &widths);
    void drawPageLine();
    void drawPageLineOnSheets();
    void printSheets();
    void drawSheetMarks(QPainter &canvas, int sheet) const;

    PrintUi &ui_;
    QMarginsF margins_{6, 10, 6, 10};
    _TSetP columns_;
    RuleKind ruleAbove_ = RuleKind::Solid;
    RuleKind ruleBelow_ = RuleKind::Solid;

    std::unique_ptr<PrintOutput> output_; ///< while the printer is open
    std::unique_ptr<PrintProgress> progress_;
    double fixedWidth_ = 0; ///< that the paper must have; 0: any will do
    double scale_ = 1;      ///< in which all is drawn, so that it has
    QPointF corner_;        ///< of the margins
    int pageHeight_ = 0;    ///< between them
    int pageWidth_ = 0;
    std::vector<std::vector<Paint>> sheets_; ///< what stands on those of a page that is cut
    int sheet_ = 1;                          ///< on which is drawn
    int headerEnd_ = 0;                      ///< below the headers of the page
    bool hasHeader_ = false;                 ///< the page
    bool isMeasuring_ = false;
    bool failed_ = false;
};
