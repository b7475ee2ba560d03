// The text with news that the maker publishes for the start of the program.
//
//     TITLE:Nowe stopy procentowe      optional
//     2026.01.12                       its date; "$$$$.$$.$$" is shown to everyone
//     the message, line by line
#pragma once

#include "core/dates.h"

#include <QByteArray>
#include <QString>
#include <QStringList>

struct News {
    QString caption = {}; ///< empty: the program's own
    QStringList lines = {};
    PackedDate date = 0; ///< 0: none could be read
    bool forEveryone = false;

    /// Whether this program shows it to a user who wants news, or doesn't.
    bool isShown(bool wanted, PackedDate programDate) const;
};

News readNews(const QByteArray &text);
