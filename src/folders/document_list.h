// The documents of a folder as the index lists them, whichever calculator they belong to.
#pragma once

#include <QDateTime>
#include <QString>
#include <QStringList>

#include <functional>
#include <optional>

struct ListedDocument {
    QString file = {}; ///< with its folder
    QString type = {};
    QString status = {}; ///< a letter for each attachment
    QString heading = {};
    QString debtor = {};
    QString town = {};
    QDateTime changed = {};
    QString problem = {}; ///< why it cannot be read, or what of it is damaged
    bool isReadable = true;

    QString name() const;
    bool operator==(const ListedDocument &) const = default;

    /// All words of a search stand somewhere in it, in any order and without regard to case
    /// and accents.
    bool matches(const QStringList &words) const;
};

/// What a calculator says of a file; nothing of one that belongs to another calculator.
using DescribeDocument = std::function<std::optional<ListedDocument>(const QString &file)>;

/// The files of a folder with that ending, in the order of their names. Without regard to case, as
/// other systems name them. Nothing when the folder cannot be read: it may have gone with its
/// drive.
std::optional<QStringList> documentFiles(const QString &folder, const QString &extension);
