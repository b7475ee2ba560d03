// The window for one entry of a dictionary, typed in a panel. An entry that is fetched is reserved,
// so that nobody else changes it meanwhile.
#pragma once

#include "recordfiles/windows/dictionary_window.h"

class QToolButton;
class _TRPar;

class EntryWindow : public TFvl_dc3
{
    Q_OBJECT

public:
    /// With the entry that has the key, or with a new one that begins with it.
    EntryWindow(TSLVELT &registry, SkorowidzDesc &dictionary, const QString &startKey,
                QWidget *owner);

    /// The window was opened for a field: it closes with an entry that is inserted, whose
    /// identifier the field takes.
    bool TakesOnOK = false;
    const QString &takenKey() const { return takenKey_; }

protected:
    bool isModified() const override;
    void clearEntries() override;
    void showEntries() override;
    bool readEntries(Tag tag) override;
    void entriesWritten(Tag tag) override;
    QString currentKey() const override;
    PdfStore::Entry currentEntry() override { return opened_; }
    bool takesMany() const override { return false; }
    void updateMenus() override;

private:
    void openEntry();
    bool isOpened() const;
    void makeIdentifierMenu();
    void chooseRule(bool first);
    void Identyfikator();

    _TRPar *panel_;
    PdfStore::Entry opened_;
    QString takenKey_;
    QLabel *ImageRezerwowany;
    QToolButton *TBtnNumer;
    QAction *TMI_PWI = nullptr; ///< the first free identifier is given, else the next one
};
