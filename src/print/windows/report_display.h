// How reports, documents and help texts reach the user: shown in the viewer, where they can be
// printed, or printed at once. Each call returns when the viewer is closed.
#pragma once

#include "print/windows/text_viewer.h"

/// A menu that a document puts on the viewer's tool bar.
struct OptionsMenu {
    QString caption = {};
    QMenu *menu = nullptr;
};

struct PrintableDoc {
    QStringList lines;
    QString caption;
    DocPrintProc print = {}; ///< without one the viewer prints the text
    int leftMargin = 0;
    OptionsMenu options = {};
    QString fileName = {}; ///< the one that is proposed; without it the caption
    /// What the user must know of the document. The viewer covers the line where he was told.
    QString remark = {};
};

/// The viewer on the whole screen.
void ShowPrintableDoc(const WindowServices &services, QWidget *owner, const PrintableDoc &document);

inline void ShowTextList(const WindowServices &services, QWidget *owner, const QStringList &lines,
                         const QString &caption)
{
    ShowPrintableDoc(services, owner, {lines, caption});
}
inline void ShowLinesWithPrint(const WindowServices &services, QWidget *owner,
                               const QStringList &lines, const QString &caption,
                               const DocPrintProc &proc)
{
    ShowPrintableDoc(services, owner, {lines, caption, proc});
}

/// For reports and help texts, in a window as large as the text.
class _TDispPrintDok
{
public:
    explicit _TDispPrintDok(const WindowServices &services, QWidget *owner = nullptr);

    void Show(const QStringList &lines, const QString &title) { ShowDoc(lines, title, {}); }
    void ShowDoc(const QStringList &lines, const QString &title, const DocPrintProc &proc);
    void ShowAt(const WindowPlace &place, const QStringList &lines, const QString &title,
                bool allowEdit);

    /// Prints without showing.
    void PrintList(const QStringList &lines, const QString &title);

private:
    WindowServices services_;
    QWidget *owner_;
};
