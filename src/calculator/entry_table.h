// A table of a calculator: its name and its result above it, the rows that are typed, their totals
// below. Rows can be marked, and then stay out of the calculation. What is typed into it, pasted,
// marked or deleted changes the document and outdates the result.
#pragma once

#include "calculator/calculator_parts.h"
#include "core/row_columns.h"
#include "toolkit/record_grid.h"

class ElidedLabel;
class QToolBar;

/// The table in questions and messages.
struct TableNames {
    QString name;          ///< "NALEŻNOŚCI"
    QString marked;        ///< "Tabeli należności", in which rows are marked
    QString copied = name; ///< where its copy has another name
};

class EntryTable : public QWidget
{
    Q_OBJECT

public:
    /// With all columns that any view shows, in their order.
    EntryTable(const TableNames &names, const _TSetP &record, std::span<const TableColumn> columns,
               const CalculatorParts &parts);

    const TableNames &names() const { return names_; }
    _TTabela &grid() { return *grid_; }
    /// For commands, right of the name and the result.
    QToolBar &bar() { return *bar_; }

    /// A letter behind "&" leads the keyboard into the table.
    void setTitle(const QString &title);
    void setResultText(const QString &text);
    /// What stands in the row of totals below a column that has none.
    void setTotalsLabel(QStringView column, const QString &label);
    /// Shows those of a view. The others keep their values.
    void useColumns(std::span<const TableColumn> columns);
    /// Hides the named columns, separated by blanks, until all are shown again.
    void hideColumns(QStringView names);
    void showAllColumns();
    /// Takes the room that the other columns leave, and at least that of so many more letters.
    void setWideColumn(QStringView column, int letters = 0);
    /// A cell was left with another text than it had; an emptied amount shows a zero by then.
    std::function<void(_TTabela &grid)> onCellChanged;

    /// A table that takes no part stays as it is, but no result follows from it. A document that is
    /// opened or begun takes part whole.
    void setTakesPart(bool takesPart);
    bool takesPart() const { return takesPart_; }
    /// It is the one in which the user works.
    void setCurrent(bool isCurrent);
    /// A closed table shows nothing but its heading. A click there leads into it.
    void setOpen(bool isOpen);

    // --- Rows

    struct Row {
        RowTexts texts;
        bool isMarked = false;
    };
    /// In place of those that are there.
    void setRows(std::vector<Row> rows);
    /// Behind the others, as if it had been typed. The keyboard stays where it is.
    void addRow(const RowTexts &texts);
    /// The same rows with their results, sorted by that date, and without those in which nothing
    /// was typed. The keyboard stays in its row of data, or at the end.
    void setSettled(std::vector<Row> rows, QStringView date,
                    const std::function<bool(int row)> &isTyped);
    bool isResult(int col) const { return isResult_[size_t(col - 1)]; }
    void clearResults();
    /// On paper, in files and to other programs: without results that are out of date.
    int lastColumnToPassOn() const;
    double total(QStringView column) const;
    /// Some row has more than an amount of zero in one of the named columns, separated by blanks.
    bool hasValues(QStringView names) const;
    /// Empties the named columns.
    void clearColumns(QStringView names);

public Q_SLOTS:
    void SBtnZazClick();
    void SBtnDelZazClick();
    /// Removes all rows, after a question.
    void SBtnDelTabelaClick();
    /// Appends the rows of a CSV file.
    void importRows();
    /// As a CSV file with the titles of the columns.
    void exportRows();

Q_SIGNALS:
    void takesPartChanged();

protected:
    bool eventFilter(QObject *title, QEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    QLayout *makeHeading();
    void cellAccepted();
    void followRows();
    void userChanged();
    bool isAmount(int col) const;
    void showMarks();
    void showColours();
    void fitWideColumn();

    const TableNames names_;
    const CalculatorParts parts_;
    const _TSetP record_;
    _TSetP fields_;
    std::vector<bool> isResult_;
    std::vector<QColor> grounds_; ///< invalid for what is typed
    QLabel *title_;
    ElidedLabel *resultText_;
    QLabel *marks_; ///< a warning while rows are marked
    QToolBar *bar_;
    _TTabela *grid_;
    QWidget *body_; ///< the grid and its totals
    int wideColumn_ = 0;
    int wideColumnWidth_ = 0; ///< that it has at least
    bool takesPart_ = true;
    bool isFilling_ = false; ///< rows are set, not typed
};
