// The editor of titles of the older form TYT-2 that a receivables document carries: what all of
// them have in common above, the receivables below, four to a title. Their status, templates and
// pages are handled as those of the newer forms.
#pragma once

#include "titles/windows/title_dialog.h"
#include "tyt/windows/older_title_print.h"

class QMenuBar;
class QVBoxLayout;
class TitleHeader;
class _Wierzyciel;

class TFYRT_TW2 : public TitleDialog
{
    Q_OBJECT

public:
    /// The title and the tables must outlive the window.
    TFYRT_TW2(_TYT &title, const QString &documentName, TPLOAG &tables,
              const WindowServices &services, QWidget *owner);
    ~TFYRT_TW2() override;

private:
    // --- What this form adds to the editor
    std::function<void()> store() override;
    QStringList missing() override;
    bool isComplete() override;
    void takeOffice(const TaxOffice &office) override;
    void refresh() override;
    void refreshHeader() override;

    // --- Making the window
    void makeCommands();
    QMenuBar *makeMenus();
    void makePanel();
    void makeGrid();
    void makeLayout();
    void SBtnTNClick();

    // --- The title
    void LoadFromTitle();
    /// As they stand in the window.
    std::vector<TitleRow> receivables();
    void numberReceivables();
    /// Of so many.
    int CurrentTitleNumber(int titles) const;
    std::set<int> markedTitles() const;

    // --- Checks
    FieldVerdict refuse(const QString &text, int field = 0);
    FieldVerdict CheckField(const _TSetP &fields, int n);
    FieldVerdict CheckRecord();

    void RefreshSum();

    // --- On paper
    void showTitle(TitleCopy copy);
    void showRegister();
    void showPages(const DrawnPages &pages, const QString &caption, const QString &beforeApproval);
    void SpeedBtnPrintClick();
    void SBtnXMLClick();
    /// None when he cannot be read, which is told.
    std::optional<_Wierzyciel> creditor() const;
    /// None without the creditor.
    std::optional<OlderTitleForms> forms() const;

    _TYT &title_;
    _TSetP fields_;
    _TSetP rowFields_;
    QChar loadedInterest_;
    OlderTitlePrint printChoice_;

    TitleHeader *header_;
    QVBoxLayout *form_ = nullptr; ///< of the fields and the receivables
    _TTabela *grid_;
};

/// Returns when the window is closed. `modified` of the title tells whether it was changed.
void EditTYT2(_TYT &title, const QString &documentName, const TitleDocument &document,
              TPLOAG &tables, const WindowServices &services, QWidget *owner);
