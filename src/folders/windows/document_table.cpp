#include "folders/windows/document_table.h"

#include "core/polish_letters.h"
#include "toolkit/look.h"

#include <QFileInfo>

#include <algorithm>

using namespace Qt::StringLiterals;

void DocumentTable::setDocuments(std::vector<ListedDocument> documents)
{
    beginResetModel();
    documents_ = std::move(documents);
    arrange();
    endResetModel();
}

void DocumentTable::search(const QString &words)
{
    beginResetModel();
    words_ = words.split(u' ', Qt::SkipEmptyParts);
    arrange();
    endResetModel();
}

void DocumentTable::setUnsaved(const QString &file)
{
    unsaved_ = file;
    if (rowCount() > 0)
        Q_EMIT dataChanged(index(0, Heading), index(rowCount() - 1, Heading));
}

const ListedDocument *DocumentTable::at(const QModelIndex &index) const
{
    return index.isValid() ? &documents_[shown_[size_t(index.row())]] : nullptr;
}

int DocumentTable::rowOf(const QString &file) const
{
    return rowWhere([&](const ListedDocument &document) { return document.file == file; });
}

int DocumentTable::rowNamed(const QString &name) const
{
    return rowWhere([&](const ListedDocument &document) {
        return document.name().compare(name, Qt::CaseInsensitive) == 0;
    });
}

int DocumentTable::rowWhere(const std::function<bool(const ListedDocument &)> &isWanted) const
{
    const auto row =
        std::ranges::find_if(shown_, [&](size_t i) { return isWanted(documents_[i]); });
    return row == shown_.end() ? 0 : int(row - shown_.begin());
}

/// Sorts and searches again. The marks of rows follow by themselves.
void DocumentTable::arrange()
{
    shown_.clear();
    std::vector<QString> keys(documents_.size());
    for (size_t i = 0; i < documents_.size(); ++i) {
        if (!documents_[i].matches(words_))
            continue;
        shown_.push_back(i);
        keys[i] = text(documents_[i], column_);
    }
    std::ranges::stable_sort(shown_, [&](size_t a, size_t b) {
        if (order_ == Qt::DescendingOrder)
            std::swap(a, b);
        return Polish::compareNoCase(QStringView(keys[a]), QStringView(keys[b])) < 0;
    });
}

/// The chosen document stays chosen.
void DocumentTable::sort(int column, Qt::SortOrder order)
{
    Q_EMIT layoutAboutToBeChanged();
    const std::vector<size_t> before = shown_;
    column_ = column;
    order_ = order;
    arrange();
    for (const QModelIndex &old : persistentIndexList()) {
        const auto row = std::ranges::find(shown_, before[size_t(old.row())]) - shown_.begin();
        changePersistentIndex(old, index(int(row), old.column()));
    }
    Q_EMIT layoutChanged();
}

int DocumentTable::rowCount(const QModelIndex &parent) const
{
    return parent.isValid() ? 0 : int(shown_.size());
}

int DocumentTable::columnCount(const QModelIndex &parent) const
{
    return parent.isValid() ? 0 : int(ColumnCount);
}

// --- What it shows

QVariant DocumentTable::headerData(int section, Qt::Orientation orientation, int role) const
{
    static const QStringList titles{u"Identyfikator"_s,  u"Typ"_s,     u"Stan"_s,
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

QVariant DocumentTable::data(const QModelIndex &index, int role) const
{
    const ListedDocument *listed = at(index);
    if (!listed) // the view asks for the current cell when there is none
        return {};
    const ListedDocument &document = *listed;
    const bool isDoubtful = document.isReadable && !document.problem.isEmpty();
    switch (role) {
    case Qt::DisplayRole: return text(document, index.column());
    case Qt::ToolTipRole: return document.problem;
    case Qt::ForegroundRole: return document.isReadable ? QVariant() : Look::warningText;
    case Qt::BackgroundRole: return isDoubtful ? Look::warning : QVariant();
    default: return {};
    }
}

bool DocumentTable::isUnsaved(const ListedDocument &document) const
{
    const QFileInfo unsaved(unsaved_);
    return !unsaved_.isEmpty() && document.file.endsWith(unsaved.fileName()) &&
           QFileInfo(document.file) == unsaved;
}

QString DocumentTable::text(const ListedDocument &document, int column) const
{
    switch (column) {
    case Name: return document.name();
    case Type: return document.type;
    case Status: return document.status;
    case Heading:
        if (!document.isReadable)
            return document.problem;
        return document.heading + (isUnsaved(document) ? u"  (otwarty, zmiany niezapisane)"_s
                                   : !document.problem.isEmpty() ? u"  (do sprawdzenia)"_s
                                                                 : QString());
    case Debtor: return document.debtor;
    case Town: return document.town;
    case Changed: return document.changed.toString(u"yyyy.MM.dd  HH:mm"_s);
    default: return {};
    }
}
