// Whatever the program asks or tells in a box of its own, and every file it lets the user choose,
// goes through one Prompter. Windows are handed it, and a test hands them one that answers from a
// list; so no window ever waits for a person who isn't there.
#pragma once

#include <QFont>
#include <QPoint>
#include <QString>
#include <QStringList>

#include <optional>

class QPrinter;
class KeptFile;
class QWidget;
struct FileProblem;

/// The pictures of message boxes, by the numbers that callers know.
enum class MessageIcon {
    None,
    Confirm,
    Error,
    Exclamation,
    Warning,
    Information,
    Question,
    NoEntry,
    Stop,
    Pause
};

/// A message with buttons, as TMessQuest shows it.
struct Question {
    QString text = {};
    QString caption = {};
    QString buttons = {}; ///< the captions, separated by "|"; at most six
    int defaultButton = 1;
    MessageIcon icon = MessageIcon::None;
    bool beep = false;

    int number = 0;         ///< above 0 it stands after the default button's caption: "Dalej (30)"
    QStringList lines = {}; ///< below the text; a line "[X] words" is a check box
    QString states = {};    ///< "1" or "0" for each check box
    std::optional<QPoint> offset = {}; ///< from the owner's corner; without one the box is centred
    std::optional<QFont> font = {};    ///< of the text
    bool printable = false;            ///< offers "&Drukuj"
};

struct Answer {
    int button = 0;      ///< from 1; 0 when the box was closed without a button
    QString states = {}; ///< of the check boxes; empty when the box was closed
};

/// What a file dialog offers.
struct FileChoice {
    QString title = {};
    QString folder = {};      ///< without one, where such a file was chosen last
    QString name = {};        ///< proposed
    QStringList filters = {}; ///< "Pliki tekstowe (*.csv)"
    QString extension = {};   ///< what the name must end in; no point before it
    QString beginning = {};   ///< what it must begin with, if anything; no "_" behind it
};

/// The name under which a file that the user chose will be written: with its ending, whatever else
/// it ends in (neither "Odsetki 12.05" nor "Alfa sp. z o.o" has one), and as the disk has it when
/// such a file is there.
QString completeName(const QString &chosen, const FileChoice &choice);

class Prompter
{
public:
    virtual ~Prompter() = default;

    virtual Answer ask(QWidget *owner, const Question &question) = 0;

    /// The chosen name with its folder; empty when the user cancels.
    virtual QString fileToOpen(QWidget *owner, const FileChoice &choice) = 0;
    /// As fileToOpen, for a file that is to be written. The name is as it was typed, and nobody was
    /// asked about a file that is there: callers want fileToSave.
    virtual QString newFile(QWidget *owner, const FileChoice &choice) = 0;
    virtual QString folder(QWidget *owner, const FileChoice &choice) = 0;
    /// Lets the user set up the printer; false when the user cancels. A selection is offered when
    /// the printer comes with that range.
    virtual bool choosePrinter(QWidget *owner, QPrinter &printer) = 0;

    /// The complete name of a file to be written. Asks before one that is there is replaced;
    /// whoever says no may choose another. Empty when the user cancels.
    QString fileToSave(QWidget *owner, const FileChoice &choice);

    // The common questions, each in one call. They return the number of the pressed button, or 0.

    int MessQuestAsk(const QString &text, const QString &caption, const QString &buttons,
                     int defaultButton, MessageIcon icon, bool beep = false);
    int MessQuestAskNumbered(const QString &text, const QString &caption, const QString &buttons,
                             int defaultButton, MessageIcon icon, bool beep, int number);
    int MessQuestAskOwned(QWidget *owner, const QString &text, const QString &caption,
                          const QString &buttons, int defaultButton, MessageIcon icon,
                          bool beep = false);
    int MessQuestAskOwnedFont(QWidget *owner, const QString &text, const QString &caption,
                              const QString &buttons, int defaultButton, MessageIcon icon,
                              bool beep, const QFont &font);
    Answer MessQuestAskChecks(QWidget *owner, QPoint offset, const QString &text,
                              const QString &caption, const QStringList &lines,
                              const QString &buttons, const QString &states, int defaultButton,
                              MessageIcon icon, bool beep = false);

    /// Prepared lines in a window of their own that can print them; the first is the caption.
    void ShowTextLines(QWidget *owner, const QStringList &lines, MessageIcon icon);
    void ShowTextLinesExcl(QWidget *owner, const QStringList &lines);

    /// Asks when there is such a file.
    bool mayWrite(const QString &file, const QString &caption);
    /// Asks when the file is no longer what was read or written here, or is damaged.
    bool mayReplace(const KeptFile &file, const QString &caption);

    /// "Tak" or "Nie"; closing the box means no.
    bool MsgBoxYesNo(const QString &text, const QString &secondLine, const QString &caption);
    /// The same for a question whose "Tak" deletes, replaces or gives up something: "Nie" is
    /// preselected, so that Enter keeps it.
    bool mayLose(const QString &text, const QString &secondLine, const QString &caption);
    void MsgBoxError(const QString &text, const QString &secondLine, const QString &caption);
    void MsgBoxWarning(const QString &text, const QString &secondLine, const QString &caption);

    /// Tells what went wrong with a file; true when nothing did.
    bool ReportIOError(const FileProblem &problem);
};
