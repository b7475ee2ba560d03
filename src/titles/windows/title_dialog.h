// What the editors of enforcement titles have in common, whatever the form: the way of a title from
// approval to its return, its number, the tax offices, templates, and leaving. An editor describes
// its form as data, and adds what may be typed there and how it is shown.
//
// What is typed soon stands in the title, so that the working copy of its document has it. Whoever
// closes the window without keeping it gets the title back as it was.
#pragma once

#include "rates/program_tables.h"
#include "titles/tax_office.h"
#include "titles/title_templates.h"
#include "titles/windows/title_status_flow.h"
#include "toolkit/command_set.h"
#include "toolkit/record_grid.h"
#include "updates/windows/needed_files.h"

#include <QDialog>
#include <QPointer>
#include <QTimer>

class QLabel;
class QScrollArea;
class _TKomLineGOX;
class _TRPar;

/// What the document of a title hears of it, and says.
struct TitleDocument {
    std::function<void()> changed = {};        ///< it has another state, or what was typed so far
    QStringList told = {};                     ///< when the editor opens
    std::function<QStringList()> remarks = {}; ///< what is to be known of the title now
};

class TitleDialog : public QDialog
{
    Q_OBJECT

public:
    void setDocument(const TitleDocument &document);

public Q_SLOTS:
    /// The close box: asks before what was typed is lost.
    void reject() override;

protected:
    /// What a form has of its own in words, fields and folders.
    struct Form {
        QString titles;  ///< "dla tytułu wykonawczego ", in questions
        QString caption; ///< of these
        QString numberField, dateField;
        QString benefit; ///< its code begins the number
        QString insertNumber, insertNumberHint;
        QString templateFolder;
        QString takeTemplate, keepTemplate;
        _TSetP templateFields; ///< of the panel, or columns of a table
        std::span<const TemplateOption> templateOptions;
        NeededFiles files; ///< among them the list of tax offices; the folder by its name
        QString fetchFiles;
        QString filesFetched, filesNotFetched;
    };

    /// Status and mark are the title's, which must outlive the window.
    TitleDialog(Form form, TitleStatus &status, bool &isModified, TPLOAG &tables,
                const WindowServices &services, QWidget *owner);
    ~TitleDialog() override;

    // --- What an editor adds

    /// Puts what is typed into the title, and gives the routine that takes it back.
    virtual std::function<void()> store() = 0;
    /// What the title may lack when it is approved.
    virtual QStringList missing() = 0;
    /// Whether the title can be approved. The first fault is told and gets the keyboard.
    virtual bool isComplete() = 0;
    virtual void takeOffice(const TaxOffice &office) = 0;
    /// After the status or the list of tax offices has changed.
    virtual void refresh() = 0;
    virtual void refreshHeader() = 0;

    // --- What it uses

    // Where the title is typed: hints stand at the foot, errors in the status line.
    _TRPar *newPanel(_TSetP &fields);
    _TTabela *newGrid(_TSetP &fields, int visibleRows, QWidget *parent);
    /// Those of the document.
    QStringList remarks() const;
    int numberField() const;
    /// What was typed belongs to the title from now on. False when a value must be mended first;
    /// its field has the keyboard then.
    bool takeOver();
    void leave();
    bool isChanged() const { return isModified_ || hasInput(); }
    /// By a command, not by typing.
    void noteChange();
    /// Of the commands that are made here.
    void refreshCommands();
    /// Of the list; nothing when there is no such office.
    std::optional<TaxOffice> findOffice(const QString &code);
    bool hasOffices() const { return taxOffices_ != nullptr; }
    /// Tells of a wrong PESEL number, which stays: it may be what the obligor has.
    void checkPesel(const QString &number);
    QString folder(QStringView name) const;
    QLabel *label(const QString &name) const;

    const WindowServices services_;
    TPLOAG &tables_;
    CommandSet commands_;
    _TKomLineGOX *KomLine_;
    QLabel *LabHint_;
    QScrollArea *PanUPD_; ///< around the panel
    _TRPar *panel_ = nullptr;

private:
    struct Identity {
        QString number;
        PackedDate date;
    };
    Identity identity() const;

    void makeCommands();
    std::vector<_TTabela *> grids() const;
    bool hasInput() const; ///< since it was taken over
    bool isReadable();
    void keepSoon();
    void keepTyped();
    void statusChanged();
    void approve();
    void insertNumber();
    void loadOffices();
    TaxOffice currentOffice() const;
    void chooseOffice();
    void fetchFiles();
    void getTemplate();
    void takeFromTemplate(const _TSetP &values, const TemplateOption &option);
    void saveTemplate();

    const Form form_;
    TitleDocument document_;
    TitleStatus &status_;
    bool &isModified_;
    TitleStatusFlow statusFlow_;
    _TSetP *fields_ = nullptr; ///< of the panel
    std::vector<QPointer<_TTabela>> grids_;
    std::unique_ptr<_opis_TBS> taxOffices_; ///< none when their list is empty
    std::vector<bool> templateOptions_;     ///< those that are ticked
    QTimer typedSoon_;
    std::function<void()> undo_; ///< of what was typed since takeOver; none when it isn't stored
};
