// The blocks of a form's page, and the points at which a block may be split: the designer shows
// those of one page.
#pragma once

#include "print/form_definition.h"

#include <QWidget>

class QCheckBox;
class QGridLayout;
class _TTabela;
struct WindowServices;

class PageDivision : public QWidget
{
    Q_OBJECT

public:
    /// Works on the pages of that form, which must outlive it.
    PageDivision(_TSetP_BitMap &form, const WindowServices &services, QWidget *parent = nullptr);

    /// After the form became another, or another page was chosen; 0: none.
    void showPage(int page);
    /// Gives the page that is shown what is typed.
    void takeTyped();

    QCheckBox *const CBShowBlok;
    QCheckBox *const CBShowPktPodzialu;

Q_SIGNALS:
    void changed();

private:
    struct Line {
        QString text;
        QColor colour;
    };
    _TTabela *addTable(QGridLayout &grid, const QString &title, QCheckBox &isDrawn,
                       const Line &line, _TSetP &row, const QString &name);

    _TSetP_BitMap &form_;
    const WindowServices &services_;
    int page_ = 0;
    _TSetP blockRow_;
    _TSetP pointRow_;
    _TTabela *blocks_;
    _TTabela *points_;
};
