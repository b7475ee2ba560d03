// How a window with a receivables document serves its session: the document goes into the text of
// its file and comes back, and copies for others lose their personal data.
#pragma once

#include "calculator/document_session.h"
#include "rn/whole_document.h"

/// What the window itself has to do.
struct RnDocumentView {
    /// What is shown, with all attachments. Rows in which nothing was typed do no harm.
    std::function<_DokRN1()> document;
    /// A new document has no more than a calculation code.
    std::function<void(const _DokRN1 &document)> show;

    // Of grids and header, as in DocumentRoutines. A change of an attachment is told to the
    // session.
    std::function<bool()> isReadable;
    std::function<bool()> isChanged;
    std::function<void()> forgetChanges;
};

DocumentRoutines documentRoutines(const RnDocumentView &view, const WindowServices &services,
                                  QWidget *window);

inline DocumentKind receivablesDocuments()
{
    return {.extension = QStringLiteral("vyc")};
}
