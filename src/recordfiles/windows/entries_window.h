// The window for many entries of a dictionary: the rows of a table, filled by a selection or from
// the index browser, changed, printed, and written back together.
#pragma once

#include "recordfiles/selection.h"
#include "recordfiles/windows/dictionary_window.h"

class SummaryGrid;
class _TRPar;
class _TTabela;

class EntriesWindow : public TFvl_dc3
{
    Q_OBJECT

public:
    EntriesWindow(TSLVELT &registry, SkorowidzDesc &dictionary, QWidget *owner);

protected:
    bool isModified() const override;
    void clearEntries() override;
    void showEntries() override;
    bool readEntries(Tag tag) override;
    void entriesWritten(Tag tag) override;
    QString currentKey() const override;
    PdfStore::Entry currentEntry() override;
    bool takesMany() const override { return true; }
    void updateMenus() override;

private:
    QWidget *makeSelectionPanel();
    void makeSelectionMenu();
    void makeEditMenu();
    void setUpGrid();

    void select(int nipTest = 0);
    /// Shows each entry to the visitor, in the fields of the gateway; the user may stop it.
    void readAll(const QString &caption, const std::function<void(const StoredRecord &)> &visit);
    void TMIDelColClick();
    void TBtnPrintClick();

    _SelectDIC selection_;
    _TRPar *selectionPanel_;
    _TTabela *grid_;
    SummaryGrid *sums_ = nullptr; ///< below the grid when there are amounts
};
