// The table of a form's fields in its designer: what each is called and holds, where it stands on
// the pages, and in which font.
#pragma once

#include "core/field_set.h"

#include <QPointF>
#include <QWidget>

class QLabel;
class _TKomLineGOX;
class _TTabela;
struct WindowServices;

class FieldTable : public QWidget
{
    Q_OBJECT

public:
    /// Mistakes are told on the line.
    FieldTable(const WindowServices &services, _TKomLineGOX &line, QWidget *parent = nullptr);

    void load(const _TSetP &form);
    /// As they stand in a definition.
    QStringList lines();
    /// False when the cell that is being typed must be mended first.
    bool accept();

    /// Gives the current row a place on a page, in millimetres, and a font, where it has none, and
    /// goes on with what it lacks.
    void place(int page, QPointF millimetres, const _TSetP &font);
    void setFont(const _TSetP &font);
    /// Where the current row's field begins; page 0 when that is on every page.
    struct Place {
        int page = 0;
        QPointF millimetres;
    };
    Place currentPlace();
    bool currentIsEmpty() const;

Q_SIGNALS:
    void changed();
    void rowEntered();

private:
    void makeRowMenu();
    void TMI_KopiujClick();
    void TabelaOpisPolDblClick();
    void fill(QStringView column, const QString &text);

    _TSetP row_;
    _TTabela *grid_;
    QLabel *LabHint_;
};
