// The sheets of one printout, on a printer or in a PDF file. Text jobs and drawn documents paint on
// them. Everything is measured in dots of 1/600 inch from the corner of the printable area, so that
// a printout is the same on every device.
#pragma once

#include "print/print_target.h"

#include <QBuffer>
#include <QMarginsF>
#include <QPainter>

#include <memory>

class QPagedPaintDevice;

class PrintOutput
{
public:
    static constexpr int dpi = 600;

    /// A PDF file, which appears on the disk when it is complete.
    explicit PrintOutput(const PrintTarget &target);
    /// A printer that has been set up.
    explicit PrintOutput(std::unique_ptr<QPagedPaintDevice> printer);
    ~PrintOutput();
    Q_DISABLE_COPY_MOVE(PrintOutput)

    /// The printable area of a sheet.
    QSize size() const;
    /// What is left of it when text keeps a distance from the paper's edges; where the device
    /// leaves more of an edge blank, that counts. So pages end alike everywhere, and a PDF file can
    /// be printed later without losing anything.
    QRectF areaInside(const QMarginsF &millimetres) const;

    /// Paints on the current sheet, which begins when something is painted: no sheet stays empty.
    /// Nothing when the printer doesn't take it.
    QPainter *painter();
    void endSheet();
    /// Prints what there is so far, before the paper is changed. False for a PDF file, which has no
    /// paper.
    bool sendSheets();

    /// Ends the printout. Returns what went wrong, in words for the user.
    QString finish();

private:
    enum class State { NotBegun, Painting, BetweenSheets, Failed };

    std::unique_ptr<QBuffer> pdf_;
    QString pdfFile_;
    std::unique_ptr<QPagedPaintDevice> device_;
    QPainter painter_;
    State state_ = State::NotBegun;
    bool hasSentSheets_ = false;
};
