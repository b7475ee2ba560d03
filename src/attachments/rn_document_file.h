// Receivables documents on disk. The index and the summaries read whole files here; the calculator
// reads and writes their text, with personal data or without.
#pragma once

#include "attachments/whole_document.h"

struct LoadedDocument {
    std::optional<_DokRN1> document; ///< none when the file could not be read
    QString problem; ///< what the user is told then, or of a document that is damaged
};
LoadedDocument LoadFromFile(const QString &path);

/// For whoever has no calculator open. What the user is told when the document could not be saved;
/// empty when it was. The old file stays until the new one is complete.
[[nodiscard]] QString SaveToFile(const _DokRN1 &document, const QString &path);

// The text of a file, in Windows-1250. It begins with the tables as the calculator shows them, with
// captions and results. The sections of the documents repeat their rows with all fields.

/// What the first table says beside its rows.
inline constexpr QStringView headerItems = u"NazDok DtBr KWF StPrc";
/// What a paper was made from begins with this and the paper's name.
inline constexpr QStringView sourceHeading = u"ZrodloPism|";

struct DocumentText {
    std::optional<_DokRN1> document; ///< what could be read; none when the text is another one
    QString warning = {};            ///< what the user must know of it
};
DocumentText readDocument(QByteArrayView text);
/// Nothing when the document has a character that Windows-1250 lacks.
std::optional<QByteArray> writeDocument(const _DokRN1 &document);
