#include "forms/windows/page_list.h"

#include "core/polish_letters.h"
#include "forms/windows/page_images.h"
#include "platform/files.h"
#include "toolkit/availability.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/record_grid.h"
#include "toolkit/window_services.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDir>
#include <QFileInfo>
#include <QGridLayout>
#include <QLabel>
#include <QPushButton>
#include <QSignalBlocker>

using namespace Qt::StringLiterals;

static constexpr size_t mostPages = 15;
static constexpr int resourceNameLength = 16;
static const QString emptyPage = u"PUSTA.STRONA"_s;

enum ResourceColumn { PageName = 1, ResourceName };

static _TSetP resourceRow()
{
    _TSetP row;
    row.AddField(u"p1"_s, u"Nazwa strony"_s, ValueType::S, 20);
    row.AddField(u"p2"_s, u"Ident.zasobu"_s, ValueType::S, resourceNameLength, 0, 0,
                 TextOption::NPT);
    row.SetStateBits(PageName, FieldState::Locked);
    return row;
}

PageList::PageList(_TSetP_BitMap &form, const WindowServices &services, QWidget *parent)
    : QWidget(parent)
    , form_(form)
    , services_(services)
    , resource_(resourceRow())
    , CBFileList_(new QComboBox)
    , EFolder_(new QLabel)
    , LRozmiarStrony_(new QLabel)
    , CBResource_(new QCheckBox(u"Formularz występuje w \"zasobach programu\""_s))
    , pageImages_(new _TTabela(resource_, services, this, 3))
{
    CBFileList_->setObjectName(u"CBFileList"_s);
    EFolder_->setObjectName(u"EFolder"_s);
    LRozmiarStrony_->setObjectName(u"LRozmiarStrony"_s);
    CBResource_->setObjectName(u"CBResource"_s);
    pageImages_->setObjectName(u"pageImages"_s);
    pageImages_->setAccessibleName(u"Zasoby stron"_s);
    connect(CBFileList_, &QComboBox::currentIndexChanged, this, &PageList::showPage);
    connect(CBResource_, &QCheckBox::clicked, this, &PageList::CBResourceClick);
    connect(&pageImages_->rows(), &GridModel::dataChanged, this, &PageList::changed);
    constexpr int nameWidth = 120; // both columns are seen
    pageImages_->setColumnWidth(PageName - 1, nameWidth);

    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(Look::gap / 2);
    auto *caption = new QLabel(u"Strony formularza:"_s);
    caption->setBuddy(CBFileList_); // whose name it is for readers of the screen
    column->addWidget(caption);
    column->addWidget(CBFileList_);
    column->addLayout(makeButtons());
    column->addWidget(new QLabel(u"rozmiar strony (mm) - szerokość X wysokość  (dpi): "_s));
    column->addWidget(LRozmiarStrony_);
    column->addWidget(EFolder_);
    column->addWidget(CBResource_);
    column->addWidget(pageImages_);
    column->addStretch();
    load();
}

QLayout *PageList::makeButtons()
{
    auto *row = new QHBoxLayout;
    const auto add = [&](const QString &name, const QString &text, auto click) {
        auto *button = new QPushButton(text);
        button->setObjectName(name);
        button->setAutoDefault(false);
        connect(button, &QPushButton::clicked, this, click);
        row->addWidget(button);
        return button;
    };
    SBAddObraz_ = add(u"SBAddObraz"_s, u"Dodaj ( &+ )"_s, &PageList::SBAddObrazClick);
    SBAddEmptyPage_ = add(u"SBAddEmptyPage"_s, u"Pusta"_s, &PageList::SBAddEmptyPageClick);
    SBDelObraz_ = add(u"SBDelObraz"_s, u"Usuń ( &- )"_s, &PageList::SBDelObrazClick);
    return row;
}

void PageList::load()
{
    const QSignalBlocker quiet(CBFileList_);
    CBFileList_->clear();
    for (const FormPage &page : form_.pages)
        CBFileList_->addItem(UpperCaseLong(page.file));
    showFolder();
    loadResources();
    showPage();
}

void PageList::showFolder()
{
    constexpr int characters = 40;
    const QString folder = QDir::toNativeSeparators(form_.folder);
    EFolder_->setText(ShortenPath(UpperCaseLong(folder), characters));
    EFolder_->setToolTip(folder);
}

int PageList::chosenPage() const
{
    return CBFileList_->currentIndex() + 1;
}

void PageList::choosePage(int page)
{
    CBFileList_->setCurrentIndex(page - 1);
}

void PageList::showPage()
{
    const bool isLast = chosenPage() == int(form_.pages.size());
    for (QPushButton *add : {SBAddObraz_, SBAddEmptyPage_})
        allow(*add, form_.pages.size() < mostPages,
              u"Formularz ma najwyżej %1 stron"_s.arg(mostPages));
    allow(*SBDelObraz_, isLast && !form_.pages.empty(),
          form_.pages.empty() ? u"Formularz nie ma stron"_s : u"Usuwa się tylko ostatnią stronę"_s);
    showSize();
    Q_EMIT pageChosen(chosenPage());
}

void PageList::showSize()
{
    if (chosenPage() < 1) {
        LRozmiarStrony_->clear();
        return;
    }
    const FormPage &page = form_.pages[size_t(chosenPage()) - 1];
    const int dpi =
        page.image.isNull() ? form_.dpi : qRound(page.image.width() * 25.4 / page.size.width());
    LRozmiarStrony_->setText(u"%1 x %2 (%3)"_s.arg(page.size.width(), 0, 'f', 1)
                                 .arg(page.size.height(), 0, 'f', 1)
                                 .arg(dpi));
}

// --- Adding and removing

void PageList::SBAddObrazClick()
{
    const QString chosen = services_.prompter.fileToOpen(
        this, {.title = u"Wczytywanie obrazu z pliku BMP lub JPG"_s,
               .folder = form_.folder,
               .filters = {u"Bitmapa (*.bmp)"_s, u"Plik graficzny (*.jpg *.jpeg *.png)"_s,
                           u"Wszystkie pliki (*)"_s}});
    if (chosen.isEmpty())
        return;
    const QString image = bringPageImage(chosen, form_.folder, services_, this);
    if (!image.isEmpty())
        add(image);
}

void PageList::SBAddEmptyPageClick()
{
    add(emptyPage);
}

void PageList::add(const QString &image)
{
    if (form_.pages.size() >= mostPages)
        return;
    SyncPageImagesTable();
    FormPage page = form_.LoadPageImage(image);
    if (form_.hasResources && image != emptyPage)
        page.resource = UpperCaseLong(QFileInfo(image).completeBaseName()).left(resourceNameLength);
    form_.pages.push_back(std::move(page));
    nameResources();
    showLast();
}

/// Only the last one goes: fields are placed by the numbers of pages.
void PageList::SBDelObrazClick()
{
    if (form_.pages.empty()) // a key clicks a moment after it was pressed
        return;
    SyncPageImagesTable();
    form_.pages.pop_back();
    showLast();
}

/// It can be chosen only when it has been drawn.
void PageList::showLast()
{
    load();
    Q_EMIT changed();
    choosePage(int(form_.pages.size()));
}

// --- Resources

void PageList::CBResourceClick()
{
    SyncPageImagesTable();
    form_.hasResources = CBResource_->isChecked();
    nameResources();
    loadResources();
    Q_EMIT changed();
}

/// Those that have no name yet.
void PageList::nameResources()
{
    int number = 0;
    for (FormPage &page : form_.pages) {
        ++number;
        if (form_.hasResources && page.resource.isEmpty())
            page.resource = _TSetP_BitMap::IsEmptyPageName(page.file)
                                ? u"EMPTYPAGE"_s
                                : u"Page%1"_s.arg(number, 2, 10, QChar(u'0'));
    }
}

void PageList::loadResources()
{
    const QSignalBlocker quiet(this);
    CBResource_->setChecked(form_.hasResources);
    pageImages_->setVisible(form_.hasResources);
    pageImages_->ClearRows();
    for (const FormPage &page : form_.pages) {
        resource_.SetText(PageName, UpperCaseLong(page.file));
        resource_.SetText(ResourceName, page.resource);
        pageImages_->AppendRow();
        pageImages_->RecordToRow(pageImages_->DataRows());
    }
    pageImages_->GoToCell(ResourceName, 1);
}

void PageList::SyncPageImagesTable()
{
    if (!form_.hasResources)
        return;
    int row = 0;
    for (FormPage &page : form_.pages)
        if (const QString typed = pageImages_->cellText(ResourceName, ++row).trimmed();
            typed != page.resource)
            page.resource = UpperCaseLong(typed);
}
