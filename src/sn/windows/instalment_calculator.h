// The window of a calculator that settles a debt in instalments. What it does is the same for real
// estate and for credits; which lists, commands and rates it has, the derived windows say.
#pragma once

#include "calculator/calculator_window.h"
#include "calculator/typed_document.h"
#include "printouts/instalment_debt.h"
#include "sn/instalment_settlement.h"
#include "sn/sn_document_file.h"

class InstalmentForm;

class InstalmentCalculator : public CalculatorWindow
{
    Q_OBJECT

public:
    /// None once something was changed after it.
    const InstalmentSettlement *result() const;
    /// What is shown, with all attachments, for whoever keeps or tells it. A text that is no value
    /// is nothing there.
    virtual _DokSN1 document() const;
    virtual InstalmentForm &form() const = 0;
    /// What was settled, for its cards. There must be a result.
    InstalmentDebt debt() const;
    ResultLines resultLines() override;

protected:
    struct Texts {
        QString name;   ///< of the window as an object
        QString title;  ///< above it, without the version
        QString debtor; ///< the command that edits him
        QString debtorButton;
        QString debtorTitle; ///< above the dialog
    };
    InstalmentCalculator(const Texts &texts, const QString &extension, const QString &mark,
                         DebtFields fields, const WindowServices &services, TPLOAG &tables,
                         const OpenCalculator &openCalculator);
    void start(const Arrangement &arrangement);

    // --- What a calculator supplies

    /// Lists, captions and the fields of the header follow the calculation code.
    virtual void showCodeOf(const SnHeader &header) = 0;
    /// Before it is settled; false when the user wants to go on typing.
    virtual bool warn() { return true; }

    // --- The document
    std::optional<QByteArray> write(WriteFor purpose) const override;
    Showing load(QByteArrayView text, const QString &fileName) override;
    void clear() override;
    bool isEmpty() override;
    bool isReadable() override;
    void showCopy(const QStringList &lines, const QString &caption) override;
    virtual void showDocument(const _DokSN1 &document);
    /// In place of the present document, if the user agrees, and after the help on it.
    void showExample(const _DokSN &example, const QString &helpTopic = {});
    bool mayReplaceInstalments();
    /// What is typed, for commands: none when a text is no value; it has the keyboard then.
    using Typed = TypedDocument<_DokSN, InstalmentCalculator>;
    std::optional<Typed> typedDocument();
    /// Shows the header and the instalments as a command has made them.
    void showChanged(const Typed &document);

    bool makeSettlement() override;
    void showResults() override;
    QString columnsToHide() override;
    CommandState debtorButtonState() const;

    _DokSN1 document_; ///< as it was opened, with its present attachments

private:
    void addCommands(const Texts &texts);
    void AcPltExecute(const QString &title);

    std::optional<InstalmentSettlement> settlement_;
};
