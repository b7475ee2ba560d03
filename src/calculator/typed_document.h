// The document of a calculator as its commands get it: every value that was typed could be read. A
// command that changes the document gives it back as the same, so none can take a text that is no
// value for nothing, and show nothing in its place.
#pragma once

#include <utility>

/// Only the window makes one, in its typedDocument().
template <typename Document, typename Window>
class TypedDocument : public Document
{
    friend Window;
    explicit TypedDocument(Document document)
        : Document(std::move(document))
    {
    }
};
