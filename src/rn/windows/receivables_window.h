// The calculator of receivables documents: what is owed and what was paid go in, "&OBLICZ" says
// what is due. TFYRT_RN is one; what another would do otherwise stands in its RnCalculator.
#pragma once

#include "attachments/whole_document.h"
#include "calculator/calculator_window.h"
#include "calculator/typed_document.h"
#include "rates/rate_table.h"
#include "rn/document_settlement.h"
#include "rn/windows/rn_calculator.h"

class BreaksPanel;
class DueDateOptions;
class QComboBox;
class RnForm;
class TPLOAG;
struct RnSituation;

class ReceivablesWindow : public CalculatorWindow
{
    Q_OBJECT

public:
    /// The tables must outlive the window. It begins with the document that was open last.
    ReceivablesWindow(const RnCalculator &calculator, const WindowServices &services,
                      TPLOAG &tables, const OpenCalculator &openCalculator);

    /// None once something was changed after it.
    const Settlement *result() const
    {
        return parts().result.isCurrent() ? &*settlement_ : nullptr;
    }
    /// What is shown, with all attachments, for whoever keeps or tells it. A text that is no value
    /// is nothing there. Rows in which nothing was typed do no harm.
    _DokRN1 document() const;
    /// As "&OBLICZ" takes it: without payments when their table takes no part.
    _DokRN1 countedDocument() const;
    /// The same for commands: none when there is such a text, which has the keyboard then.
    using Typed = TypedDocument<_DokRN1, ReceivablesWindow>;
    std::optional<Typed> typedDocument();
    /// For commands that change attachments and tell it afterwards.
    _DokRN1 &attachments() { return document_; }
    void attachmentsChanged();
    /// Shows the instalments that were granted, or the main document again. Instalments that aren't
    /// there begin as the receivables of the main document.
    void showInstalments(bool areShown);
    /// Shows what a command has made of the document.
    void showChanged(const Typed &document);
    /// Lets a command change rows of the tables. What was settled is settled again, and nothing is
    /// asked: the user has pressed no "OBLICZ", and was warned when he did.
    void changeRows(const std::function<void(RnForm &form)> &change);
    /// By which it is settled.
    _tabela_odsetek &TbOds();
    /// From which it follows what may be done.
    RnSituation situation();
    /// For the user to choose, as ways of payments. Otherwise both are always the same.
    bool offersInterest() const { return kind_.offersInterest; }
    /// With the tables and their totals.
    RnForm &form() { return *form_; }
    ResultLines resultLines() override;
    /// What was calculated by another code is no result any more.
    void changeCode(const CalcCode &code);

Q_SIGNALS:
    /// With another document, or in another view. Dialogs propose nothing that was said before.
    void begunAnew();
    /// Corrected, replaced or deleted by the user.
    void debtorChanged(const _Plt &before);

private:
    // --- The document
    std::optional<QByteArray> write(WriteFor purpose) const override;
    Showing load(QByteArrayView text, const QString &fileName) override;
    void clear() override;
    bool isEmpty() override;
    QString heading() const override;
    bool isReadable() override;
    void showCopy(const QStringList &lines, const QString &caption) override;
    void showDocument(const _DokRN1 &document, CalcCode code);
    void showOther(const _DokRN1 &document);
    bool acceptsCode(const QString &code, const CalcCode &instead, const QString &fileName);

    // --- Its settlement
    bool makeSettlement() override;
    void showResults() override;
    CommandStates commandStates() override;
    std::vector<_tabela_odsetek *> rateTables() override;
    QString rateText(const QString &rate) override { return kind_.texts(code_).rates.arg(rate); }
    QString columnsToHide() override;
    bool checkDate();
    bool warn();

    // --- The view
    void setCode(const CalcCode &code);
    void showChoices(const CalcCode &code);
    /// Beside those of public law.
    bool hasOtherViews() const;

    // --- Building it
    OptionalWarnings *makeWarnings();
    void addCommands();
    /// Their names, for the menu.
    QString addHelpCommands();
    void addLists();
    QMenu *makeViewMenu();
    QMenu *makeOptionsMenu();

    // --- Commands
    void showExample(const RnExample &example);
    void CBTbOdsChange(int line);
    void ComboBoxSRozlChange(int line);
    void TMIWidokOdpClick();
    void TMIWidokZwrotyClick();
    void switchColumns(bool CalcCode::*columns, EntryTable &table, QStringView amounts,
                       QStringView all, const QString &warning, const QString &question,
                       const QString &caption);
    void showPastedColumns();
    void TMIWidokLOPClick();
    void DispTabOdsClick();
    void AcPltExecute();
    void AcDelPltExecute();

    const RnCalculator kind_;
    CalcCode code_;
    _DokRN1 document_; ///< as it was opened, with its present attachments
    std::optional<Settlement> settlement_;
    _tabela_odsetek rates_{InterestKind::NO};

    DueDateOptions *dueDates_;
    OptionalWarnings *warnings_;
    RnForm *form_;
    BreaksPanel *PanLOP_;
    QComboBox *CBTbOds_ = nullptr;
    QComboBox *ComboBoxSRozl_ = nullptr;
};

/// For receivables of every kind.
class TFYRT_RN : public ReceivablesWindow
{
    Q_OBJECT

public:
    TFYRT_RN(const WindowServices &services, TPLOAG &tables, const OpenCalculator &openCalculator);
};
