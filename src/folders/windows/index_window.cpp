#include "folders/windows/index_window.h"

#include "core/calendar.h"
#include "core/polish_letters.h"
#include "help/windows/help_window.h"
#include "toolkit/look.h"
#include "toolkit/progress_panel.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QAbstractTableModel>
#include <QComboBox>
#include <QCoreApplication>
#include <QDir>
#include <QHBoxLayout>
#include <QHeaderView>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTableView>

#include <algorithm>

using namespace Qt::StringLiterals;

// --- The list that is shown: those documents that match the search, in the order of a column

class TFYRT_DIC::Model : public QAbstractTableModel
{
public:
    using QAbstractTableModel::QAbstractTableModel;

    enum Column { Name, Type, Status, Heading, Debtor, Town, Changed, ColumnCount };

    std::vector<ListedDocument> documents;

    void showMatching(const QString &search)
    {
        search_ = search;
        arrange();
    }
    void sort(int column, Qt::SortOrder order) override
    {
        column_ = column;
        order_ = order;
        arrange();
    }
    const ListedDocument *at(const QModelIndex &index) const
    {
        return index.isValid() ? &documents[shown_[size_t(index.row())]] : nullptr;
    }

    int rowCount(const QModelIndex &parent = {}) const override
    {
        return parent.isValid() ? 0 : int(shown_.size());
    }
    int columnCount(const QModelIndex &parent = {}) const override
    {
        return parent.isValid() ? 0 : int(ColumnCount);
    }
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override
    {
        static const QStringList titles{u"Identyfikator"_s, u"Typ"_s,     u"Stan"_s,
                                        u"Opis dokumentu"_s, u"Dłużnik"_s, u"Miejscowość"_s,
                                        u"Aktualizacja"_s};
        if (orientation == Qt::Horizontal && role == Qt::DisplayRole)
            return titles.value(section);
        if (orientation == Qt::Horizontal && role == Qt::ToolTipRole && section == Status)
            return u"N - należności, H - raty, P - dane zobowiązanego, D - decyzja,\n"
                   "R - harmonogram spłaty, U - upomnienie, T - tytuł wykonawczy"_s;
        return orientation == Qt::Vertical && role == Qt::DisplayRole ? QVariant(section + 1)
                                                                      : QVariant();
    }
    QVariant data(const QModelIndex &index, int role) const override
    {
        const ListedDocument &document = *at(index);
        if (role == Qt::ForegroundRole && !document.problem.isEmpty())
            return Look::warningText;
        return role == Qt::DisplayRole ? text(document, index.column()) : QVariant();
    }

private:
    static QString text(const ListedDocument &document, int column)
    {
        switch (column) {
        case Name: return document.name();
        case Type: return document.type;
        case Status: return document.status;
        case Heading: return document.problem.isEmpty() ? document.heading : document.problem;
        case Debtor: return document.debtor;
        case Town: return document.town;
        case Changed: return document.changed.toString(u"yyyy.MM.dd  HH:mm"_s);
        default: return {};
        }
    }

    void arrange()
    {
        beginResetModel();
        const QStringList words = search_.split(u' ', Qt::SkipEmptyParts);
        shown_.clear();
        for (size_t i = 0; i < documents.size(); ++i) {
            if (documents[i].matches(words))
                shown_.push_back(i);
        }
        std::vector<QString> keys(documents.size());
        for (const size_t i : shown_)
            keys[i] = text(documents[i], column_);
        const bool isDescending = order_ == Qt::DescendingOrder;
        std::ranges::stable_sort(shown_, [&](size_t a, size_t b) {
            if (isDescending)
                std::swap(a, b);
            return Polish::compareNoCase(QStringView(keys[a]), QStringView(keys[b])) < 0;
        });
        endResetModel();
    }

    QString search_;
    int column_ = Name;
    Qt::SortOrder order_ = Qt::AscendingOrder;
    std::vector<size_t> shown_;
};

// --- The window

TFYRT_DIC::TFYRT_DIC(IndexedCalculator calculator, const WindowServices &services, QWidget *owner)
    : QWidget(owner, Qt::Window)
    , calculator_(std::move(calculator))
    , services_(services)
    , folders_(new QComboBox)
    , search_(new QLineEdit)
    , date_(new QLineEdit(TodayText(services.calendar)))
    , table_(new QTableView)
    , count_(new QLabel)
    , status_(new _TKomLineGOX)
    , model_(new Model(this))
{
    setObjectName(u"TFYRT_DIC"_s);
    setWindowTitle(u"VELT-YRT  "_s + calculator_.title);
    table_->setObjectName(u"documents"_s);
    table_->setModel(model_);
    table_->setSelectionBehavior(QAbstractItemView::SelectRows);
    table_->setSelectionMode(QAbstractItemView::SingleSelection);
    table_->setAlternatingRowColors(true);
    table_->setShowGrid(false);
    table_->setWordWrap(false);
    table_->setSortingEnabled(true);
    table_->sortByColumn(Model::Name, Qt::AscendingOrder);
    table_->verticalHeader()->setDefaultSectionSize(fontMetrics().height() + 8);
    QHeaderView *titles = table_->horizontalHeader();
    const int character = fontMetrics().averageCharWidth();
    const int widths[Model::ColumnCount] = {22, 10, 11, 0, 26, 18, 19};
    for (int column = 0; column < Model::ColumnCount; ++column)
        titles->resizeSection(column, widths[column] * character);
    titles->setSectionResizeMode(Model::Heading, QHeaderView::Stretch);
    table_->installEventFilter(this);
    search_->installEventFilter(this);

    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(Look::margin, Look::margin, Look::margin, Look::margin);
    layout->setSpacing(Look::gap);
    layout->addLayout(makeTools());
    layout->addWidget(table_);
    layout->addLayout(makeButtons());
    layout->addWidget(status_);
    resize(1080, 620);

    connect(search_, &QLineEdit::textChanged, this, [this](const QString &text) {
        model_->showMatching(text);
        table_->selectRow(0);
        showCount();
    });
    connect(table_, &QTableView::doubleClicked, this, [this] { open(false); });
    connect(&watcher_, &QFileSystemWatcher::directoryChanged, this, [this] { isStale_ = true; });
}

QLayout *TFYRT_DIC::makeTools()
{
    folders_->setObjectName(u"folders"_s);
    folders_->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    folders_->setMinimumContentsLength(20);
    connect(folders_, &QComboBox::activated, this, [this](int line) {
        if (line == folders_->count() - 1)
            chooseFolder();
        else
            useFolder(folders_->itemData(line).toString());
    });
    search_->setObjectName(u"search"_s);
    search_->setPlaceholderText(u"Szukaj: plik, opis, dłużnik, miejscowość"_s);
    search_->setClearButtonEnabled(true);
    date_->setObjectName(u"date"_s);
    date_->setFixedWidth(fontMetrics().averageCharWidth() * 14);

    auto *tools = new QHBoxLayout;
    tools->addWidget(new QLabel(u"Folder:"_s));
    tools->addWidget(folders_, 1);
    tools->addWidget(search_, 1);
    tools->addWidget(new QLabel(u"Rozliczenie na:"_s));
    tools->addWidget(date_);
    return tools;
}

QLayout *TFYRT_DIC::makeButtons()
{
    auto *buttons = new QHBoxLayout;
    buttons->addWidget(count_);
    buttons->addStretch();
    const auto add = [&](const QString &caption, const QString &hint, auto routine) {
        auto *button = new QPushButton(caption);
        button->setToolTip(hint);
        connect(button, &QPushButton::clicked, this, routine);
        buttons->addWidget(button);
    };
    add(u"&Wstaw"_s, u"Otwórz wskazany dokument (Enter)"_s, [this] { open(false); });
    add(u"&Rozlicz"_s, u"Otwórz dokument i rozlicz go na podaną datę (F1)"_s, [this] { open(true); });
    if (calculator_.showCard)
        add(u"&Karta"_s, u"Pokaż kartę rozliczenia bez otwierania dokumentu"_s, [this] { showCard(); });
    add(u"&Pomoc"_s, {}, [this] { ShowHelp(u"HelpIndex"_s, services_, this); });
    add(u"W&róć"_s, u"Zamknij skorowidz (Esc)"_s, [this] { close(); });
    return buttons;
}

// --- The folder

void TFYRT_DIC::showEvent(QShowEvent *event)
{
    QWidget::showEvent(event);
    useFolder(calculator_.folder());
    search_->setFocus();
    search_->selectAll();
}

void TFYRT_DIC::changeEvent(QEvent *event)
{
    QWidget::changeEvent(event);
    if (event->type() == QEvent::ActivationChange && isActiveWindow() && isVisible() && isStale_)
        refresh();
}

void TFYRT_DIC::useFolder(const QString &folder)
{
    if (!watcher_.directories().isEmpty())
        watcher_.removePaths(watcher_.directories());
    folder_ = folder;
    watcher_.addPath(folder);
    QStringList folders{folder};
    for (const QString &bookmark : calculator_.bookmarks()) {
        if (QDir(bookmark) != QDir(folder) && QDir(bookmark).exists())
            folders += bookmark;
    }
    folders_->clear();
    for (const QString &path : folders)
        folders_->addItem(QDir::toNativeSeparators(path), path);
    folders_->addItem(u"Wybierz folder ..."_s);
    refresh();
}

void TFYRT_DIC::chooseFolder()
{
    folders_->setCurrentIndex(0);
    const QString folder =
        services_.prompter.folder(this, {.title = u"Wybór foldera dokumentów"_s, .folder = folder_});
    if (!folder.isEmpty())
        useFolder(folder);
}

void TFYRT_DIC::refresh()
{
    isStale_ = false;
    const ListedDocument *before = current();
    const QString file = before ? before->file : QString();

    const QStringList files = documentFiles(folder_, calculator_.extension);
    _PGB panel(this, u"Wykaz dokumentów"_s);
    panel.SetAbortQuestion(services_.prompter);
    panel.SetMax(int(files.size()));
    DocumentList list = listDocuments(files, calculator_.describe, [&](int, int) {
        panel.Step();
        return !panel.aborted();
    });
    model_->documents = std::move(list.documents);
    model_->showMatching(search_->text());
    int row = 0;
    for (int i = 0; i < model_->rowCount(); ++i) {
        if (model_->at(model_->index(i, 0))->file == file)
            row = i;
    }
    table_->selectRow(row);
    showCount();
    status_->Clear();
    if (!list.isWhole)
        status_->ShowWarning(u"Wykaz jest niepełny"_s);
}

void TFYRT_DIC::showCount()
{
    const auto damaged = std::ranges::count_if(
        model_->documents, [](const ListedDocument &document) { return !document.problem.isEmpty(); });
    QString text = u"Dokumenty: %1 z %2"_s.arg(QString::number(model_->rowCount()),
                                              QString::number(model_->documents.size()));
    if (damaged > 0)
        text += u",  uszkodzone: %1"_s.arg(damaged);
    count_->setText(text);
}

// --- The document under the cursor

const ListedDocument *TFYRT_DIC::current()
{
    return model_->at(table_->currentIndex());
}

std::optional<PackedDate> TFYRT_DIC::settlementDate()
{
    const PackedDate date = TextToDate(date_->text(), &services_.calendar);
    if (date) {
        date_->setText(DateToText(date));
        return date;
    }
    status_->ShowError(0, u"Niewłaściwa data rozliczenia"_s);
    date_->setFocus();
    date_->selectAll();
    return {};
}

void TFYRT_DIC::open(bool settles)
{
    const ListedDocument *document = current();
    if (!document)
        return;
    PackedDate date = 0;
    if (settles) {
        const auto typed = settlementDate();
        if (!typed)
            return;
        date = *typed;
    }
    status_->Clear();
    if (!document->problem.isEmpty())
        status_->ShowError(0, document->problem);
    else if (calculator_.open(document->file, date)) {
        hide(); // it would stand over the document that was asked for; F1 brings it back as it was
        parentWidget()->activateWindow();
    }
}

void TFYRT_DIC::showCard()
{
    const ListedDocument *document = current();
    const auto date = document && document->problem.isEmpty() ? settlementDate() : std::nullopt;
    if (date)
        calculator_.showCard(document->file, *date, this);
}

/// The list is walked from the search line, and what is typed in the list searches.
bool TFYRT_DIC::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() != QEvent::KeyPress)
        return QWidget::eventFilter(watched, event);
    auto *key = static_cast<QKeyEvent *>(event);
    switch (key->key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter: open(false); return true;
    case Qt::Key_F1: open(true); return true;
    case Qt::Key_Escape: close(); return true;
    case Qt::Key_Up:
    case Qt::Key_Down:
    case Qt::Key_PageUp:
    case Qt::Key_PageDown:
        if (watched == table_)
            return false;
        QCoreApplication::sendEvent(table_, event);
        return true;
    default: break;
    }
    const bool isTyped = !key->text().isEmpty() && key->text().at(0).isPrint() &&
                         !(key->modifiers() & (Qt::ControlModifier | Qt::AltModifier));
    if (watched != table_ || !isTyped)
        return false;
    search_->setFocus();
    QCoreApplication::sendEvent(search_, event);
    return true;
}
