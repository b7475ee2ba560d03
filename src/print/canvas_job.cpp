// How a drawn document is begun and ended, and how its rows come on pages under their headers.
#include "print/canvas_job.h"

#include "core/units.h"

using namespace Qt::StringLiterals;

/// The edge that no printer reaches, from which margins are counted.
static constexpr double blankEdge = 4;

int MMToDots(double mm)
{
    return MmToDots(PrintOutput::dpi, mm);
}

_OZE_Graphics::_OZE_Graphics(PrintUi &ui, const PaperFont &font)
    : DefaultFont(font)
    , ui_(ui)
{
}

_OZE_Graphics::~_OZE_Graphics()
{
    Done();
}

bool _OZE_Graphics::BeginDoc(const QString &documentName, int progressMax)
{
    Target.documentName = documentName;
    output_ = ui_.open(Target, !SkipDialog);
    if (!output_)
        return false;
    measurePage();
    if (progressMax > 0)
        progress_ = ui_.showProgress(documentName, progressMax);
    return true;
}

bool _OZE_Graphics::Done()
{
    if (!output_)
        return !failed_;
    if (progress_ && progress_->aborted())
        printAbortNote();
    const QString problem = output_->finish();
    failed_ = !problem.isEmpty();
    output_.reset();
    progress_.reset();
    if (failed_)
        ui_.report(problem);
    return !failed_;
}

bool _OZE_Graphics::isStopped() const
{
    return failed_ || (progress_ && progress_->aborted());
}

void _OZE_Graphics::printAbortNote()
{
    const double width = DotsToMm(pageWidth_, PrintOutput::dpi);
    const auto note = [&] {
        SkipY(5);
        DrawRule(RuleKind::Solid, 0, width);
        DrawRule(RuleKind::Dotted, 0, width);
        PrintLineAt(u"Sporządzanie wydruku zostało przerwane przez użytkownika !!!"_s, 0,
                    DefaultFont);
        DrawRule(RuleKind::Dotted, 0, width);
        DrawRule(RuleKind::Solid, 0, width);
    };
    if (!FitsOnPage(heightOf(note)))
        NewPage();
    note();
}

void _OZE_Graphics::SetMargins(double left, double top, double right, double bottom)
{
    margins_ = {left, top, right, bottom};
    if (output_)
        measurePage();
}

void _OZE_Graphics::measurePage()
{
    const QRectF area =
        output_->areaInside(margins_ + QMarginsF(blankEdge, blankEdge, blankEdge, blankEdge));
    corner_ = area.topLeft();
    pageWidth_ = int(area.width());
    pageHeight_ = int(area.height());
}

double _OZE_Graphics::GetYMM() const
{
    return DotsToMm(Y, PrintOutput::dpi);
}

/// What is painted. Nothing while a block is measured, on pages that the user hasn't asked for, and
/// when the printer fails.
QPainter *_OZE_Graphics::painter()
{
    if (isMeasuring_ || !output_ || !Target.includesPage(std::max(PageNo, 1)))
        return nullptr;
    QPainter *painter = output_->painter();
    failed_ = !painter;
    return painter;
}

void _OZE_Graphics::NewPage()
{
    if (isMeasuring_)
        return;
    output_->endSheet();
    PageNo = std::max(PageNo, 1) + 1;
    Y = 0;
    hasHeader_ = false;
}

int _OZE_Graphics::heightOf(const std::function<void()> &draw)
{
    const int start = Y;
    const bool wasMeasuring = std::exchange(isMeasuring_, true);
    draw();
    isMeasuring_ = wasMeasuring;
    return std::exchange(Y, start) - start;
}

void _OZE_Graphics::keepTogether(const std::function<void()> &draw)
{
    if (isMeasuring_)
        return;
    openPage();
    if (Y > headerEnd_ && !FitsOnPage(heightOf(draw) + RuleHeight(RuleKind::Double))) {
        DrawRule(RuleKind::Double);
        NewPage();
    }
}

void _OZE_Graphics::beginTable(double gap, const std::function<void()> &firstRows)
{
    const auto begin = [&] {
        SkipY(gap);
        PrintColumnHeader();
    };
    const int height = heightOf([&] {
        begin();
        firstRows();
    });
    if (!FitsOnPage(height + RuleHeight(RuleKind::Double))) {
        NewPage();
        return;
    }
    begin();
    headerEnd_ = Y;
}

/// Draws the headers that the page doesn't have yet.
void _OZE_Graphics::openPage()
{
    if (hasHeader_)
        return;
    hasHeader_ = true;
    if (PageNo == 0) {
        PageNo = 1;
        if (OnDocHeader)
            OnDocHeader();
    }
    PrintColumnHeader();
    headerEnd_ = Y;
}

void _OZE_Graphics::beginRow(int height)
{
    if (isMeasuring_)
        return;
    openPage();
    if (Y > headerEnd_ && !FitsOnPage(height)) { // a row that no page holds stays where it is
        NewPage();
        openPage();
    }
}

/// False when the printout is to be stopped.
bool _OZE_Graphics::endRow()
{
    if (progress_ && !isMeasuring_)
        progress_->step();
    return !isStopped();
}

bool _OZE_Graphics::PrintRecord(const _TSetP &row, const _TSetP *rules)
{
    beginRow(RowHeight(row));
    DrawRow(row, rules);
    return endRow();
}

bool _OZE_Graphics::PrintText(const QString &text, const PaperFont &font, TextAlign align)
{
    beginRow(font.lineHeight());
    TextOutCell(text, MMToDots(TableX), Y, MMToDots(TableWidth), font, align);
    Y += font.lineHeight() + LineSpacing;
    return endRow();
}

void _OZE_Graphics::PrintLineAt(const QString &text, double x, const PaperFont &font, double width,
                                TextAlign align)
{
    if (!isMeasuring_ && !FitsOnPage(font.lineHeight()))
        NewPage();
    TextOutCell(text, MMToDots(x), Y, MMToDots(width), font, align);
    Y += font.lineHeight() + LineSpacing;
}
