// The editor of titles of the older form TYT-2 that a receivables document carries: what all of
// them have in common above, the receivables below, four to a title. Their status, templates and
// pages are handled as those of the newer forms.
#pragma once

#include "rates/reference_table.h"
#include "titles/windows/title_status_flow.h"
#include "toolkit/command_set.h"
#include "toolkit/record_grid.h"
#include "tyt/windows/older_title_print.h"

#include <QDialog>

#include <functional>

class QMenuBar;
class QScrollArea;
class QVBoxLayout;
class TPLOAG;
class TitleHeader;
class _TKomLineGOX;
class _TRPar;

class TFYRT_TW2 : public QDialog
{
    Q_OBJECT

public:
    /// The title and the tables must outlive the window.
    TFYRT_TW2(_TYT &title, const QString &documentName, TPLOAG &tables,
              const WindowServices &services, QWidget *owner);
    /// Called when the title has another state, or what was typed so far.
    std::function<void()> OnChange;
    ~TFYRT_TW2() override;

public Q_SLOTS:
    /// The close box: asks before what was typed is lost.
    void reject() override;

private:
    // --- Making the window
    void makeCommands();
    QMenuBar *makeMenus();
    void makePanel();
    void makeGrid();
    void makeLayout();
    void SBtnTNClick();

    // --- The title
    void LoadFromTitle();
    /// False when a value must be mended first; its field has the keyboard then.
    bool SaveToTitle();
    bool isChanged() const;
    /// As they stand in the window.
    std::vector<TitleRow> receivables();
    void numberReceivables();
    void noteChange();
    int CurrentTitleNumber() const;
    std::set<int> markedTitles() const;

    // --- Checks
    FieldVerdict refuse(const QString &text, int field = 0);
    FieldVerdict CheckField(const _TSetP &fields, int n);
    FieldVerdict CheckRecord();

    // --- What is shown of it
    void RefreshHeader();
    void RefreshSum();
    void RefreshState();

    // --- Commands
    void leave();
    void approve();
    void statusChanged();
    void SBtnWstawNrETWClick();
    void SBtnEWDUSClick();
    void LoadTaxOffices();
    void TMIGetBitMapsClick();
    void TmiGetTWZClick();
    void TmiMkTWZClick();
    void showTitle(TitleCopy copy);
    void showRegister();
    void SpeedBtnPrintClick();
    void SBtnXMLClick();
    OlderTitleForms forms() const;
    QString folder(QStringView name) const;
    QLabel *label(const QString &name) const;

    _TYT &title_;
    TPLOAG &tables_;
    const WindowServices services_;
    _TSetP fields_;
    _TSetP rowFields_;
    QChar loadedInterest_;
    std::unique_ptr<_opis_TBS> taxOffices_;
    TitleStatusFlow statusFlow_;
    std::vector<bool> templateOptions_;
    OlderTitlePrint printChoice_;

    CommandSet commands_;
    _TKomLineGOX *KomLine_;
    TitleHeader *header_;
    QLabel *LabHint_;
    QScrollArea *PanUPD_;
    QVBoxLayout *form_ = nullptr; ///< of the fields and the receivables
    _TRPar *panel_ = nullptr;
    _TTabela *grid_;
};

/// Returns when the window is closed. `modified` of the title tells whether it was changed.
void EditTYT2(_TYT &title, const QString &documentName, TPLOAG &tables,
              const WindowServices &services, QWidget *owner, const std::function<void()> &changed);
