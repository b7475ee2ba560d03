// The documents of a folder as a table: those that match what is searched for, in the order of a
// column. The index of documents shows it.
#pragma once

#include "folders/document_list.h"

#include <QAbstractTableModel>

#include <functional>

class DocumentTable : public QAbstractTableModel
{
    Q_OBJECT

public:
    using QAbstractTableModel::QAbstractTableModel;

    enum Column { Name, Type, Status, Heading, Debtor, Town, Changed, ColumnCount };

    void setDocuments(std::vector<ListedDocument> documents);
    const std::vector<ListedDocument> &documents() const { return documents_; }
    /// Only documents that have all words stay.
    void search(const QString &words);
    /// The file whose document is open and has other changes, if any.
    void setUnsaved(const QString &file);

    /// None for an index that is none.
    const ListedDocument *at(const QModelIndex &index) const;
    /// The row of a file, or the first one.
    int rowOf(const QString &file) const;
    /// That of the document with this whole name, in whatever case, or the first one.
    int rowNamed(const QString &name) const;

    void sort(int column, Qt::SortOrder order) override;
    int rowCount(const QModelIndex &parent = {}) const override;
    int columnCount(const QModelIndex &parent = {}) const override;
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override;
    QVariant data(const QModelIndex &index, int role) const override;

private:
    bool isUnsaved(const ListedDocument &document) const;
    QString text(const ListedDocument &document, int column) const;
    int rowWhere(const std::function<bool(const ListedDocument &)> &isWanted) const;
    void arrange();

    std::vector<ListedDocument> documents_;
    std::vector<size_t> shown_; ///< in their order
    QStringList words_;
    int column_ = Name;
    Qt::SortOrder order_ = Qt::AscendingOrder;
    QString unsaved_;
};
