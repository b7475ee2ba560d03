// What a window shows: whole where the screen has room for it, and scrolled where it has not, also
// to the side, so that no window is wider than its screen. What
// has the keyboard is always in sight, with as much around it as fits.
#pragma once

#include <QScrollArea>
#include <QTimer>

class ScrolledPage : public QScrollArea
{
    Q_OBJECT

public:
    /// The content has a layout. It is never made lower than that allows. Something of that width
    /// may stand beside the page.
    explicit ScrolledPage(QWidget *content, int beside = 0);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

protected:
    void resizeEvent(QResizeEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    int neededHeight(int width) const;
    void fit();
    bool hasRoomFor(const QWidget &part) const;
    void follow();
    void showKeyboard();

    int beside_;
    QMetaObject::Connection cells_; ///< of the table that has the keyboard
    QTimer following_;              ///< runs when something else may have to come into sight
};
