// The documents of a folder as the index lists them, whichever calculator they belong to. Nothing
// is kept between two looks into a folder: what stands in the list stands in the files.
#pragma once

#include <QDateTime>
#include <QString>
#include <QStringList>

#include <functional>
#include <optional>
#include <vector>

struct ListedDocument {
    QString file = {}; ///< with its folder
    QString type = {};
    QString status = {}; ///< a letter for each attachment
    QString heading = {};
    QString debtor = {};
    QString town = {};
    QDateTime changed = {};
    qint64 size = 0;
    QString problem = {}; ///< why it cannot be read, or what of it may be damaged
    bool isReadable = true;

    QString name() const;
    /// All words of a search stand somewhere in it, in any order and without regard to case.
    bool matches(const QStringList &words) const;
};

/// What a calculator says of a file; nothing of one that belongs to another calculator.
using DescribeDocument = std::function<std::optional<ListedDocument>(const QString &file)>;

/// Called before each document with its number and their count; false ends the work.
using FolderProgress = std::function<bool(int done, int count)>;

/// The files of a folder with that ending. Without regard to case, as other systems name them.
QStringList documentFiles(const QString &folder, const QString &extension);

/// Another text when any of the files was changed, also by another computer.
QString stateOf(const QStringList &files);

struct DocumentList {
    std::vector<ListedDocument> documents = {};
    bool isWhole = true; ///< the work was not ended
};
DocumentList listDocuments(const QStringList &files, const DescribeDocument &describe,
                           const FolderProgress &progress = {});
