// How the cells of a record grid are drawn, and the box in which one is typed.
#pragma once

#include <QStyledItemDelegate>

struct PoleDesc;
class _TTabela;

/// A cell of a grid or of its row of totals: a flat ground with quiet lines, and the text where the
/// values of its field stand.
void drawGridCell(QPainter &painter, const QRect &cell, const QColor &background);
void drawGridText(QPainter &painter, const QRect &cell, const PoleDesc &field, QStringView text,
                  bool wraps = false);

class GridDelegate : public QStyledItemDelegate
{
    Q_OBJECT

public:
    explicit GridDelegate(_TTabela &grid);

    void paint(QPainter *painter, const QStyleOptionViewItem &option,
               const QModelIndex &index) const override;
    QSize sizeHint(const QStyleOptionViewItem &option, const QModelIndex &index) const override;

    QWidget *createEditor(QWidget *parent, const QStyleOptionViewItem &option,
                          const QModelIndex &index) const override;
    void setEditorData(QWidget *editor, const QModelIndex &index) const override;
    void setModelData(QWidget *editor, QAbstractItemModel *model,
                      const QModelIndex &index) const override;
    void updateEditorGeometry(QWidget *editor, const QStyleOptionViewItem &option,
                              const QModelIndex &index) const override;

    /// Where the current cell shows that its field has a dictionary.
    static QRect dictionaryButton(const QRect &cell);

    bool wrapsTexts = false;

protected:
    bool eventFilter(QObject *editor, QEvent *event) override;

private:
    QColor background(const QStyleOptionViewItem &option, const QModelIndex &index) const;

    _TTabela &grid_;
};
