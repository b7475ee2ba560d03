// A table of a calculator: its name and its result above it, the rows that are typed, their totals
// below. Rows can be marked, and then stay out of the calculation. Locked columns hold results.
#pragma once

#include "calculator/result_state.h"
#include "toolkit/record_grid.h"
#include "toolkit/window_services.h"

class QToolBar;

class EntryTable : public QWidget
{
    Q_OBJECT

public:
    /// The name stands in questions and messages: "NALEŻNOŚCI". All columns that any view shows are
    /// in the set, in their order.
    EntryTable(const QString &name, const _TSetP &columns, const WindowServices &services,
               const ResultState &result);

    const QString &name() const { return name_; }
    _TTabela &grid() { return *grid_; }
    /// For commands, right of the name and the result.
    QToolBar &bar() { return *bar_; }

    /// A letter behind "&" leads the keyboard into the table.
    void setTitle(const QString &title);
    void setResultText(const QString &text);
    /// What stands in the row of totals below a column that has none.
    void setTotalsLabel(QStringView column, const QString &label);
    /// Shows the columns that this set has, with its captions. The others keep their values.
    void useColumns(const _TSetP &columns);
    /// Hides the named columns, separated by blanks, until all are shown again.
    void hideColumns(QStringView names);
    void showAllColumns();
    /// Takes the room that the other columns leave.
    void setWideColumn(QStringView column);
    /// The ground of a column; an invalid colour for those that are typed.
    std::function<QColor(int col)> columnColour;

    /// A table that takes no part stays as it is, but no result follows from it.
    void setTakesPart(bool takesPart);
    bool takesPart() const { return takesPart_; }
    /// It is the one in which the user works.
    void setCurrent(bool isCurrent);

    // --- Rows

    struct Row {
        RowTexts texts;
        bool isMarked = false;
    };
    /// In place of those that are there.
    void setRows(std::vector<Row> rows);
    void clearResults();
    /// Results that are out of date stay here.
    void copyToClipboard(bool titles) const;
    /// Something was typed, pasted, deleted or marked since the rows were set.
    bool isModified() const { return isModified_; }
    void forgetChanges();

public Q_SLOTS:
    void SBtnZazClick();
    void SBtnDelZazClick();
    /// Removes all rows, after a question.
    void SBtnDelTabelaClick();

Q_SIGNALS:
    /// By the user.
    void changed();

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    QLayout *makeHeading();
    void followRows();
    void userChanged();
    bool isResult(int col) const;
    bool isAmount(int col) const;
    void showMarks();
    void showColours();
    void fitWideColumn();

    const QString name_;
    const WindowServices services_;
    const ResultState &result_;
    _TSetP fields_;
    QLabel *title_;
    QLabel *resultText_;
    QLabel *marks_; ///< a warning while rows are marked
    QToolBar *bar_;
    _TTabela *grid_;
    int wideColumn_ = 0;
    int wideColumnWidth_ = 0; ///< that it has at least
    bool takesPart_ = true;
    bool isFilling_ = false; ///< rows are set, not typed
    bool isModified_ = false;
};
