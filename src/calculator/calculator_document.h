// What a calculator does with its document when the session asks for it. The session knows the
// document only as the text of its file.
#pragma once

#include <QByteArray>
#include <QString>

#include <optional>

/// A copy for others has no personal data.
enum class WriteFor { File, Others };

class CalculatorDocument
{
public:
    virtual ~CalculatorDocument() = default;

    /// The text of the document's file, in Windows-1250; nothing when it has a character that such
    /// a file cannot hold. What is shown stays as it is, because the disk may refuse the text.
    virtual std::optional<QByteArray> write(WriteFor purpose) const = 0;
    /// What the user may take for a part of the document, and isn't in its text. He is told when he
    /// has saved it, or when it is there again after a start.
    virtual QString leftOut() const = 0;

    enum class Shown {
        Damaged,  ///< and refused: what was shown before stays
        Declined, ///< by the user, after a question; the same
        AsFile,
        AsNew, ///< as another document than the file holds: saving must not replace that one
    };
    struct Showing {
        Shown result = Shown::Damaged;
        QString problem = {}; ///< why not, or what of the document is damaged
        bool isShown() const { return result == Shown::AsFile || result == Shown::AsNew; }
    };
    /// Shows the document of a file. What the last run has left comes without a name.
    virtual Showing load(QByteArrayView text, const QString &fileName) = 0;
    /// Shows a new document.
    virtual void clear() = 0;

    virtual bool isEmpty() = 0; ///< there is nothing to save but perhaps its heading
    /// What its user calls it. Empty where he calls it nothing.
    virtual QString heading() const { return {}; }
    /// All that was typed can be saved. What cannot has been told, and has the keyboard.
    virtual bool isReadable() = 0;

    /// Shows the user a copy for others, as it was saved.
    virtual void showCopy(const QStringList &lines, const QString &caption) = 0;
};
