#include "rn/windows/rn_documents.h"

#include "attachments/rn_document_file.h"
#include "rn/calc_code.h"

using namespace Qt::StringLiterals;

bool isEmpty(const _DokRN1 &document)
{
    _DokRN1 empty;
    empty.showsInstalments = document.showsInstalments;
    empty.shown().header = document.shown().header;
    const auto text = writeDocument(document);
    return text && text == writeDocument(empty);
}

_DokRN1 newDocument(CalcCode code)
{
    code.schedule = false;
    code.writeOffColumns = false;
    code.refundColumns = false;
    _DokRN1 document;
    document.main.header.KWF = code.text();
    return document;
}
