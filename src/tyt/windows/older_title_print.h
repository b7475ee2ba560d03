// Asks which titles of the form TYT-2 are to be printed, in which copies and pages, and whether
// their register is. What can be ticked follows from what is ticked, by one function.
#pragma once

#include "printouts/older_title_pages.h"

#include <QDialog>

#include <set>

enum class TitleScope { None, Current, All, Marked, Empty };

/// At first nothing is chosen. Copies are wanted as soon as they have pages.
struct OlderTitlePrint {
    TitleScope scope = TitleScope::None;
    std::set<int> authorityPages = {};
    std::set<int> obligorPages = {};
    bool authorityCopy = true;
    bool obligorCopy = true;
    bool listsTitles = true; ///< the register
    int registerCopies = 1;
    bool oddPages = false;
    bool evenPages = false;

    bool includes(int page) const { return page % 2 == 1 ? oddPages : evenPages; }
    bool printsPages() const { return oddPages || evenPages; }
    /// A copy without pages, and anything while no page passes, cannot be ticked.
    bool mayPrintAuthorityCopy() const { return printsPages() && !authorityPages.empty(); }
    bool mayPrintObligorCopy() const { return printsPages() && !obligorPages.empty(); }
    /// Copies wait until it is chosen of which titles they are.
    bool printsSomething() const
    {
        const bool isCopyWanted =
            (authorityCopy && mayPrintAuthorityCopy()) || (obligorCopy && mayPrintObligorCopy());
        return isCopyWanted ? scope != TitleScope::None : listsTitles && printsPages();
    }

    /// The pages of the chosen titles, in the order in which they are printed.
    DrawnPages titlePages(const OlderTitleForms &forms, const _TYT &data, int currentTitle,
                          const std::set<int> &markedTitles) const;
    DrawnPages registerPages(const OlderTitleForms &forms, const _TYT &data) const;
};

class QCheckBox;

class OlderTitlePrintDialog : public QDialog
{
    Q_OBJECT

public:
    struct Titles {
        int count = 0;
        int current = 1;
        bool areMarked = false;
    };
    OlderTitlePrintDialog(OlderTitlePrint &choice, const Titles &titles, int pagesOfAuthority,
                          int pagesOfObligor, QWidget *owner);

private:
    QWidget *makeScope(const Titles &titles);
    QWidget *makeCopy(const QString &title, bool &isWanted, std::set<int> &pages, int count,
                      QCheckBox *&box);
    QWidget *makeRegister();
    void refresh();

    OlderTitlePrint &choice_;
    QCheckBox *CB_T1_ = nullptr;
    QCheckBox *CB_T1z_ = nullptr;
    QCheckBox *CB_ETW_ = nullptr;
    QPushButton *SB_Print_;
};
