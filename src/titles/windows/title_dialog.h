// What the editors of enforcement titles have in common, whatever the form: the way of a title from
// approval to its return, its number, the tax offices, templates, and leaving. An editor derives
// its own, which says what its title is, what may be typed there, and how it is shown.
//
// What is typed soon stands in the title, so that the working copy of its document has it. Whoever
// closes the window without keeping it gets the title back as it was.
#pragma once

#include "rates/program_tables.h"
#include "titles/title_templates.h"
#include "titles/windows/title_status_flow.h"
#include "toolkit/command_set.h"
#include "updates/windows/needed_files.h"

#include <QDialog>
#include <QTimer>

class QLabel;
class QScrollArea;
class _TKomLineGOX;
class _TRPar;
class _TTabela;

class TitleDialog : public QDialog
{
    Q_OBJECT

public:
    /// Called when the title has another state, or what was typed so far.
    std::function<void()> OnChange;

public Q_SLOTS:
    /// The close box: asks before what was typed is lost.
    void reject() override;

protected:
    /// What a form has of its own in words and folders.
    struct Form {
        QString titles;  ///< "dla tytułu wykonawczego ", in questions
        QString caption; ///< of these
        QString templateFolder;
        std::span<const TemplateOption> templateOptions;
        NeededFiles files; ///< among them the list of tax offices; the folder by its name
        QString fetchFiles;
        QString filesFetched;
    };
    struct Identity {
        QString number;
        PackedDate date = 0;
    };

    /// Status and mark are the title's, which must outlive the window.
    TitleDialog(Form form, TitleStatus &status, bool &isModified, TPLOAG &tables,
                const WindowServices &services, QWidget *owner);
    ~TitleDialog() override;

    // --- What an editor answers

    virtual Identity identity() const = 0; ///< of the title, without what is typed
    virtual bool hasInput() const = 0;     ///< since forgetInput
    virtual void forgetInput() = 0;
    /// False when a value must be mended first; its field has the keyboard then.
    virtual bool isReadable() = 0;
    /// Puts what is typed into the title.
    virtual void store() = 0;
    /// A routine that gives the title back what store changes.
    virtual std::function<void()> undoOfStore() = 0;
    /// Whether the title can be approved. The first fault is told and gets the keyboard.
    virtual bool isComplete() = 0;
    /// After the status or the list of tax offices has changed.
    virtual void refresh() = 0;
    virtual void refreshHeader() = 0;

    virtual int numberField() const = 0;      ///< of the panel
    virtual QString numberPrefix() const = 0; ///< its dots are for the clerk's own number
    virtual void takeOffice() = 0;            ///< the current row of taxOffices_
    virtual _TSetP emptyTemplate() const = 0;
    virtual void toTemplate(_TSetP &values) = 0;
    virtual void fromTemplate(const _TSetP &values, const TemplateOption &option) = 0;

    // --- What it uses

    // Where the title is typed: hints stand at the foot, errors in the status line.
    _TRPar *newPanel(_TSetP &fields);
    _TTabela *newGrid(_TSetP &fields, int visibleRows, QWidget *parent);
    /// What was typed belongs to the title from now on. False as isReadable.
    bool takeOver();
    void leave();
    bool isChanged() const { return isModified_ || hasInput(); }
    /// By a command, not by typing.
    void noteChange();
    /// Of the commands that are made here.
    void refreshCommands();
    QString folder(QStringView name) const;
    QLabel *label(const QString &name) const;

    const WindowServices services_;
    TPLOAG &tables_;
    CommandSet commands_;
    _TKomLineGOX *KomLine_;
    QLabel *LabHint_;
    QScrollArea *PanUPD_; ///< around the panel
    _TRPar *panel_ = nullptr;
    std::unique_ptr<_opis_TBS> taxOffices_; ///< none when their list is empty

private:
    void makeCommands();
    void keepSoon();
    void keepTyped();
    void statusChanged();
    void approve();
    void insertNumber();
    void loadOffices();
    void chooseOffice();
    void fetchFiles();
    void getTemplate();
    void saveTemplate();

    const Form form_;
    TitleStatus &status_;
    bool &isModified_;
    TitleStatusFlow statusFlow_;
    std::vector<bool> templateOptions_; ///< those that are ticked
    QTimer typedSoon_;
    std::function<void()> undo_; ///< of what was typed since takeOver; none when it isn't stored
};
