// A calculator's window as its session sees it, without anything to be seen.
#pragma once

#include "calculator/document_session.h"
#include "core/windows1250.h"
#include "harness/test_services.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

/// A window whose document is a text. "damaged" is no document, and a cross cannot be saved.
class Window : public CalculatorDocument
{
public:
    explicit Window(TestServices &program, const DocumentKind &kind = {.extension = u"vyc"_s},
                    const QString &heading = {})
        : called(heading)
        , session(kind, *this, {program.services, statusLine, result, changes}, nullptr)
    {
        session.restore();
    }

    void type(const QString &typed)
    {
        text = typed;
        changes.note();
    }
    bool isChanged() const { return changes.areThere(); }

    std::optional<QByteArray> write(WriteFor purpose) const override
    {
        const QString written = purpose == WriteFor::Others ? u"someone\r\nelse\r\n"_s : text;
        return Windows1250::fromText(written);
    }
    Showing load(QByteArrayView file, const QString &) override
    {
        if (file == "damaged")
            return {Shown::Damaged, u"Uszkodzony wiersz: 1."_s};
        if (file == "declined")
            return {Shown::Declined};
        text = Windows1250::toText(file.trimmed());
        return {text == u"another code" ? Shown::AsNew : Shown::AsFile,
                text == u"doubtful" ? u"Sprawdź dane."_s : QString()};
    }
    void clear() override
    {
        text.clear();
        called.clear();
    }
    bool isEmpty() override { return text.isEmpty(); }
    QString heading() const override { return called; }
    bool isReadable() override { return text != u"half typed"; }
    QString leftOut() const override { return notInText; }
    void showCopy(const QStringList &lines, const QString &) override { shownCopy = lines; }

    QString text;
    QString called;
    QString notInText;
    QStringList shownCopy;
    ResultState result;
    DocumentChanges changes;
    _TKomLineGOX statusLine;
    DocumentSession session;
};

/// Of a document or a working copy, which has lines of its own before it.
inline QByteArray textIn(const QString &file)
{
    QByteArray text = readFile(file).bytes;
    while (text.startsWith("{$"))
        text.remove(0, text.indexOf('\n') + 1);
    return text.trimmed();
}
