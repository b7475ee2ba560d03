/*
 * Carries one painter over the sheets of a printout. The first call of painter() begins the
 * device, endSheet only notes that a sheet is done, and the next painter() call asks for a new
 * page, so an ended sheet adds no empty one behind it. A failure stays in state_ until finish
 * reports it. A PDF is collected in memory and written to disk only there.
 */
#include "print/print_output.h"

#include "platform/files.h"

#include <QPdfWriter>

#include <algorithm>

using namespace Qt::StringLiterals;

static std::unique_ptr<QPdfWriter> makePdfWriter(QIODevice &file, const PrintTarget &target)
{
    auto writer = std::make_unique<QPdfWriter>(&file);
    writer->setResolution(PrintOutput::dpi);
    writer->setPageLayout(QPageLayout(target.paper, target.orientation, {}));
    writer->setTitle(target.documentName);
    return writer;
}

PrintOutput::PrintOutput(const PrintTarget &target)
    : pdf_(std::make_unique<QBuffer>())
    , pdfFile_(target.pdfFile)
{
    pdf_->open(QIODevice::WriteOnly);
    device_ = makePdfWriter(*pdf_, target);
}

PrintOutput::PrintOutput(std::unique_ptr<QPagedPaintDevice> printer)
    : device_(std::move(printer))
{
}

// Members go in reverse order of declaration: the painter before its device, and the device before
// the buffer it writes to.
PrintOutput::~PrintOutput() = default;

QSize PrintOutput::size() const
{
    return device_->pageLayout().paintRectPixels(dpi).size();
}

QRectF PrintOutput::areaInside(const QMarginsF &millimetres) const
{
    const QMarginsF blank = device_->pageLayout().margins(QPageLayout::Millimeter);
    // If 8 mm are wanted and the device leaves 5 blank, 3 mm or about 71 dots are missing. If it
    // leaves 10, none are.
    const auto missing = [](double wanted, double edge) {
        return std::max(0.0, wanted - edge) * dpi / 25.4;
    };
    return QRectF(QPointF(), size())
        .adjusted(missing(millimetres.left(), blank.left()),
                  missing(millimetres.top(), blank.top()),
                  -missing(millimetres.right(), blank.right()),
                  -missing(millimetres.bottom(), blank.bottom()));
}

QPainter *PrintOutput::painter()
{
    if (state_ == State::NotBegun) {
        if (painter_.begin(device_.get())) {
            // Callers keep painting in dots of 1/600 inch: on a device with 1200 the factor is 2.
            painter_.scale(device_->logicalDpiX() / double(dpi),
                           device_->logicalDpiY() / double(dpi));
            state_ = State::Painting;
        } else {
            state_ = State::Failed;
        }
    } else if (state_ == State::BetweenSheets) {
        state_ = device_->newPage() ? State::Painting : State::Failed;
    }
    return state_ == State::Failed ? nullptr : &painter_;
}

void PrintOutput::endSheet()
{
    if (state_ == State::Painting)
        state_ = State::BetweenSheets;
}

bool PrintOutput::sendSheets()
{
    if (pdf_)
        return false;
    if (painter_.isActive()) {
        // Ending the painter hands over the sheets, and NotBegun lets the next painter() call
        // start again on the changed paper.
        hasSentSheets_ = painter_.end();
        state_ = hasSentSheets_ ? State::NotBegun : State::Failed;
    }
    return true;
}

QString PrintOutput::finish()
{
    if (state_ == State::NotBegun)
        return hasSentSheets_ ? QString() : u"Na wybranych stronach nie ma nic do wydrukowania."_s;
    // The painter has to end before the buffer is read, as that completes the PDF.
    const bool printed = state_ != State::Failed && painter_.end();
    if (!printed)
        return u"Drukarka nie przyjęła całego wydruku."_s;
    return pdf_ ? writeFile(pdfFile_, pdf_->data()).message() : QString();
}
