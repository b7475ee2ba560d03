#include "toolkit/scrolled_page.h"

#include "toolkit/look.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QLayout>
#include <QScrollBar>

ScrolledPage::ScrolledPage(QWidget *content, int beside)
    : beside_(beside)
{
    setFrameShape(NoFrame);
    setFocusPolicy(Qt::NoFocus);
    setWidget(content);
    for (QWidget *ground : {viewport(), content}) // that of the window
        ground->setAutoFillBackground(false);
    following_.setSingleShot(true);
    following_.callOnTimeout(this, &ScrolledPage::showKeyboard);
    connect(qApp, &QApplication::focusChanged, &following_, [this](QWidget *, QWidget *now) {
        disconnect(cells_);
        if (auto *table = qobject_cast<QAbstractItemView *>(now); table && table->selectionModel())
            cells_ = connect(table->selectionModel(), &QItemSelectionModel::currentChanged,
                             &following_, [this, table] {
                                 if (!hasRoomFor(*table))
                                     follow();
                             });
        follow();
    });
}

QSize ScrolledPage::sizeHint() const
{
    QSize size = widget()->sizeHint();
    if (size.height() > maximumHeight())
        size.rwidth() += verticalScrollBar()->sizeHint().width();
    return size;
}

QSize ScrolledPage::minimumSizeHint() const
{
    const QSize together = widget()->minimumSizeHint() + QSize(beside_, 0);
    return {Look::onScreen(*this, together).width() - beside_, 0};
}

int ScrolledPage::neededHeight(int width) const
{
    const QLayout *layout = widget()->layout();
    return layout->hasHeightForWidth() ? layout->totalMinimumHeightForWidth(width)
                                       : layout->totalMinimumSize().height();
}

void ScrolledPage::fit()
{
    QSize room = maximumViewportSize();
    if (neededHeight(room.width()) > room.height())
        room.rwidth() -= verticalScrollBar()->sizeHint().width();
    room.setWidth(std::max(room.width(), widget()->minimumSizeHint().width()));
    room.setHeight(std::max(room.height(), neededHeight(room.width())));
    if (widget()->size() == room)
        return;
    widget()->resize(room);
    follow();
}

void ScrolledPage::resizeEvent(QResizeEvent *event)
{
    QScrollArea::resizeEvent(event);
    fit();
}

bool ScrolledPage::eventFilter(QObject *watched, QEvent *event)
{
    if (watched == widget() && event->type() == QEvent::LayoutRequest) {
        updateGeometry(); // a window as large as the page follows it
        fit();
    }
    return QScrollArea::eventFilter(watched, event);
}

bool ScrolledPage::hasRoomFor(const QWidget &part) const
{
    return part.size().boundedTo(viewport()->size()) == part.size();
}

/// What is under the mouse stays there until a double click would be over.
void ScrolledPage::follow()
{
    following_.start(QApplication::mouseButtons() ? QApplication::doubleClickInterval() : 0);
}

void ScrolledPage::showKeyboard()
{
    const QWidget *page = widget();
    QWidget *part = QApplication::focusWidget();
    if (!part || !page->isAncestorOf(part))
        return;
    if (QApplication::mouseButtons()) {
        follow();
        return;
    }
    // What scrolls by itself stands in something lower.
    for (QWidget *around = part; around != page; around = around->parentWidget())
        if (hasRoomFor(*around))
            part = around;
    QRect place(part->mapTo(page, QPoint()), part->size());
    const auto *table = qobject_cast<QAbstractItemView *>(part);
    if (table && !hasRoomFor(*table) && table->currentIndex().isValid()) {
        place = table->visualRect(table->currentIndex());
        place.moveTopLeft(table->viewport()->mapTo(page, place.topLeft()));
    }
    ensureVisible(place.right() + 1, place.bottom() + 1, 0, 0);
    ensureVisible(place.left(), place.top(), 0, 0); // where one begins to read
}
