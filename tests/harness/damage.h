// Every way in which a bad disk, a broken transfer or a slip in an editor changes a text file, one
// at a time. Readers must refuse such a text, warn of it, or find in it what was saved.
#pragma once

#include <QByteArray>
#include <QList>

struct Damage {
    QByteArray text;
    QByteArray what; ///< "byte 1204", for the message of a test
};

/// Calls `check` with each damaged text. `step`: of how many bytes one is changed, and one length
/// tried.
template <typename Check>
void damageEverywhere(const QByteArray &text, qsizetype step, Check check)
{
    for (qsizetype i = 0; i < text.size(); i += step) {
        check(Damage{text.first(i), "cut at " + QByteArray::number(i)});
        QByteArray changed = text;
        // A digit becomes another one, a "|" a "}" and a line end something else.
        changed[i] = char(changed[i] ^ 1);
        check(Damage{changed, "byte " + QByteArray::number(i)});
    }
    const QList<QByteArray> lines = text.chopped(2).split('\n');
    for (qsizetype i = 0; i < lines.size(); ++i) {
        const auto checkLines = [&](const char *what, auto change) {
            QList<QByteArray> changed = lines;
            change(changed);
            check(Damage{changed.join('\n') + "\r\n", what + QByteArray::number(i + 1)});
        };
        checkLines("dropped line ", [&](auto &changed) { changed.removeAt(i); });
        checkLines("doubled line ", [&](auto &changed) { changed.insert(i, lines[i]); });
        if (i > 0)
            checkLines("swapped line ", [&](auto &changed) { changed.swapItemsAt(i - 1, i); });
    }
}
