// The font and the colour that the designer gives to fields. A sample of it can be drawn with the
// mouse over a form, to see how it looks there.
#pragma once

#include "core/field_set.h"

#include <QColor>
#include <QFont>
#include <QWidget>

class QFrame;
class QLabel;

class SampleFont : public QWidget
{
    Q_OBJECT

public:
    explicit SampleFont(QWidget *parent = nullptr);

    /// A row of the table of fields that has this font.
    _TSetP asRow() const;
    /// Belongs to whoever has the fields.
    QAction *const TMICopyOpisFont;

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    void SBtnDemoFontClick();
    void SBtnColorClick();
    void describe();
    void LTestFontMouseDown(QPoint mouse);
    void LTestFontMouseMove(QPoint mouse);
    void LTestFontMouseUp();

    QFont font_;
    QColor colour_ = Qt::black;
    QLabel *LTestFont_;
    QLabel *description_;
    QFrame *sample_ = nullptr; ///< while the mouse button is held
};
