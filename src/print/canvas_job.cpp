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
    printSheets();
    progress_.reset();
    failed_ = !ui_.finish(*std::exchange(output_, {}), Target);
    return !failed_;
}

void _OZE_Graphics::Discard()
{
    output_.reset();
    progress_.reset();
}

bool _OZE_Graphics::isStopped() const
{
    return failed_ || (progress_ && progress_->aborted());
}

void _OZE_Graphics::printAbortNote()
{
    const double width = DotsToMm(pageWidth_, PrintOutput::dpi);
    const auto rules = [&](RuleKind above, RuleKind below) {
        if (sheets_.empty()) {
            DrawRule(above, 0, width);
            DrawRule(below, 0, width);
        }
    };
    const auto note = [&] {
        SkipY(5);
        rules(RuleKind::Solid, RuleKind::Dotted);
        PrintLineAt(u"Sporządzanie wydruku zostało przerwane przez użytkownika !!!"_s, 0,
                    DefaultFont);
        rules(RuleKind::Dotted, RuleKind::Solid);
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
    const double missing = MMToDots(fixedWidth_) - area.width();
    scale_ = missing > MMToDots(1) ? area.width() / MMToDots(fixedWidth_) : 1;
    corner_ = area.topLeft() / scale_;
    pageWidth_ = int(area.width() / scale_);
    pageHeight_ = int(area.height() / scale_);
}

void _OZE_Graphics::ShrinkToWidth(double mm)
{
    fixedWidth_ = mm;
    if (output_)
        measurePage();
}

double _OZE_Graphics::PageWidthMM() const
{
    return DotsToMm(pageWidth_, PrintOutput::dpi);
}

double _OZE_Graphics::BlankWidthMM() const
{
    return margins_.left() + margins_.right() + 2 * blankEdge;
}

double _OZE_Graphics::GetYMM() const
{
    return DotsToMm(Y, PrintOutput::dpi);
}

/// Paints at once, or when all sheets of the page are printed. Nothing while a block is measured,
/// on pages that the user hasn't asked for, and when the printer fails.
void _OZE_Graphics::paint(const Paint &draw)
{
    if (isMeasuring_ || !output_ || !Target.includesPage(std::max(PageNo, 1)))
        return;
    if (!sheets_.empty()) {
        sheets_[sheet_ - 1].push_back(draw);
    } else if (QPainter *canvas = output_->painter()) {
        canvas->save();
        canvas->scale(scale_, scale_);
        draw(*canvas);
        canvas->restore();
    } else {
        failed_ = true;
    }
}

void _OZE_Graphics::NewPage()
{
    if (isMeasuring_ || !output_)
        return;
    printSheets();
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
        openPage(); // what is drawn before the row stands below the headers, too
    }
}

bool _OZE_Graphics::hasRoomOnAPage(const std::function<void()> &draw)
{
    const int height = heightOf([&] {
        PrintColumnHeader();
        draw();
    });
    return height + RuleHeight(RuleKind::Double) <= pageHeight_;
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
