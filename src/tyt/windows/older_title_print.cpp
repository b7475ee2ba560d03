#include "tyt/windows/older_title_print.h"

#include "toolkit/look.h"

#include <QCheckBox>
#include <QGroupBox>
#include <QHBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QRadioButton>
#include <QSpinBox>

using namespace Qt::StringLiterals;

static void append(DrawnPages &pages, DrawnPages more, const std::set<int> &wanted,
                   const OlderTitlePrint &choice)
{
    for (int n = 1; n <= int(more.size()); ++n) {
        if (wanted.contains(n) && choice.includes(n))
            pages.push_back(std::move(more[size_t(n - 1)]));
    }
}

DrawnPages OlderTitlePrint::titlePages(const OlderTitleForms &forms, const _TYT &data,
                                       int currentTitle, const std::set<int> &markedTitles) const
{
    DrawnPages pages;
    const auto add = [&](const _TYT &titles, int title) {
        if (authorityCopy)
            append(pages, forms.titlePages(titles, title, TitleCopy::Authority), authorityPages,
                   *this);
        if (obligorCopy)
            append(pages, forms.titlePages(titles, title, TitleCopy::Obligor), obligorPages, *this);
    };
    if (scope == TitleScope::Empty) {
        add({}, 1);
        return pages;
    }
    for (int title = 1; title <= data.CalcSummary().pages; ++title) {
        if (scope == TitleScope::All || (scope == TitleScope::Current && title == currentTitle) ||
            (scope == TitleScope::Marked && markedTitles.contains(title)))
            add(data, title);
    }
    return pages;
}

DrawnPages OlderTitlePrint::registerPages(const OlderTitleForms &forms, const _TYT &data) const
{
    DrawnPages pages;
    if (!listsTitles)
        return pages;
    DrawnPages all = forms.registerPages(data);
    for (int n = 1; n <= int(all.size()); ++n) {
        if (includes(n))
            pages.push_back(std::move(all[size_t(n - 1)]));
    }
    return pages;
}

// --- The dialog

OlderTitlePrintDialog::OlderTitlePrintDialog(OlderTitlePrint &choice, const Titles &titles,
                                             int pagesOfAuthority, int pagesOfObligor,
                                             QWidget *owner)
    : QDialog(owner)
    , choice_(choice)
    , SB_Print_(new QPushButton(u"&Drukuj"_s))
{
    setWindowTitle(u"Drukowanie tytułów TYT-2 i ewidencji"_s);
    auto *copies = new QHBoxLayout;
    copies->addWidget(makeCopy(u"Egzemplarz dla organu egzekucyjnego"_s, choice.authorityCopy,
                               choice.authorityPages, pagesOfAuthority, CB_T1_));
    copies->addWidget(makeCopy(u"Egzemplarz dla zobowiązanego"_s, choice.obligorCopy,
                               choice.obligorPages, pagesOfObligor, CB_T1z_));

    SB_Print_->setObjectName(u"SB_Print"_s);
    SB_Print_->setDefault(true);
    auto *cancel = new QPushButton(u"Anuluj"_s);
    connect(SB_Print_, &QPushButton::clicked, this, &QDialog::accept);
    connect(cancel, &QPushButton::clicked, this, &QDialog::reject);
    auto *buttons = new QHBoxLayout;
    buttons->addStretch();
    buttons->addWidget(SB_Print_);
    buttons->addWidget(cancel);

    auto *layout = new QVBoxLayout(this);
    layout->setSpacing(Look::gap);
    layout->addWidget(makeScope(titles));
    layout->addLayout(copies);
    layout->addWidget(makeRegister());
    layout->addLayout(buttons);
    refresh();
}

QWidget *OlderTitlePrintDialog::makeScope(const Titles &titles)
{
    auto *group = new QGroupBox(u"Zakres"_s);
    auto *line = new QHBoxLayout(group);
    if (titles.count == 0)
        choice_.scope = TitleScope::Empty;
    else if (choice_.scope == TitleScope::Marked && !titles.areMarked)
        choice_.scope = TitleScope::All;
    const struct {
        QString name;
        QString caption;
        TitleScope scope;
        bool isEnabled;
    } scopes[] = {
        {u"RB_Akt"_s, u"Wskazany TW(%1)"_s.arg(titles.current), TitleScope::Current,
         titles.count > 0},
        {u"RB_All"_s, u"Wszystkie TW(%1)"_s.arg(titles.count), TitleScope::All, titles.count > 0},
        {u"RB_Sel"_s, u"Pozycje zazn."_s, TitleScope::Marked, titles.areMarked},
        {u"RB_Pusty"_s, u"Pusty"_s, TitleScope::Empty, true},
    };
    for (const auto &[name, caption, scope, isEnabled] : scopes) {
        auto *button = new QRadioButton(caption);
        button->setObjectName(name);
        button->setEnabled(isEnabled);
        button->setChecked(scope == choice_.scope);
        connect(button, &QRadioButton::clicked, this, [this, scope = scope] {
            choice_.scope = scope;
            refresh();
        });
        line->addWidget(button);
    }
    return group;
}

QWidget *OlderTitlePrintDialog::makeCopy(const QString &title, bool &isWanted, std::set<int> &pages,
                                         int count, QCheckBox *&box)
{
    auto *group = new QWidget;
    auto *column = new QVBoxLayout(group);
    column->setContentsMargins(0, 0, 0, 0);
    box = new QCheckBox(title);
    connect(box, &QCheckBox::clicked, this, [this, &isWanted](bool on) {
        isWanted = on;
        refresh();
    });
    column->addWidget(box);
    for (int page = 1; page <= count; ++page) {
        auto *pageBox = new QCheckBox(u"Strona %1"_s.arg(page));
        pageBox->setChecked(pages.contains(page));
        connect(pageBox, &QCheckBox::clicked, this, [this, &pages, page](bool on) {
            if (on)
                pages.insert(page);
            else
                pages.erase(page);
            refresh();
        });
        auto *indented = new QHBoxLayout;
        indented->addSpacing(2 * Look::margin);
        indented->addWidget(pageBox);
        column->addLayout(indented);
    }
    column->addStretch();
    return group;
}

QWidget *OlderTitlePrintDialog::makeRegister()
{
    auto *group = new QWidget;
    auto *line = new QHBoxLayout(group);
    line->setContentsMargins(0, 0, 0, 0);
    CB_ETW_ = new QCheckBox(u"Ewidencja tytułów wykonawczych"_s);
    connect(CB_ETW_, &QCheckBox::clicked, this, [this](bool on) {
        choice_.listsTitles = on;
        refresh();
    });
    auto *copies = new QSpinBox;
    copies->setRange(1, 5);
    copies->setValue(choice_.registerCopies);
    connect(copies, &QSpinBox::valueChanged, this, [this](int n) { choice_.registerCopies = n; });
    line->addWidget(CB_ETW_);
    line->addWidget(new QLabel(u"Liczba egzemplarzy"_s));
    line->addWidget(copies);
    line->addStretch();
    for (const auto &[name, caption, isWanted] :
         {std::tuple(u"CB_S135"_s, u"Strony nieparzyste"_s, &choice_.oddPages),
          std::tuple(u"CB_S246"_s, u"Strony parzyste"_s, &choice_.evenPages)}) {
        auto *box = new QCheckBox(caption);
        box->setObjectName(name);
        box->setChecked(*isWanted);
        connect(box, &QCheckBox::clicked, this, [this, wanted = isWanted](bool on) {
            *wanted = on;
            refresh();
        });
        line->addWidget(box);
    }
    return group;
}

void OlderTitlePrintDialog::refresh()
{
    const auto show = [](QCheckBox *box, bool isWanted, bool isPossible) {
        box->setEnabled(isPossible);
        box->setChecked(isWanted && isPossible);
    };
    show(CB_T1_, choice_.authorityCopy, choice_.mayPrintAuthorityCopy());
    show(CB_T1z_, choice_.obligorCopy, choice_.mayPrintObligorCopy());
    show(CB_ETW_, choice_.listsTitles, choice_.printsPages());
    SB_Print_->setEnabled(choice_.printsSomething());
}
