#include "toolkit/prompter.h"

#include "platform/kept_file.h"
#include "toolkit/look.h"

#include <QDir>
#include <QFileInfo>

using namespace Qt::StringLiterals;

QString completeName(const QString &chosen, const FileChoice &choice)
{
    const QFileInfo file(chosen);
    QString name = file.fileName();
    if (!name.startsWith(choice.beginning, Qt::CaseInsensitive))
        name.prepend(choice.beginning + u'_');
    if (const QString ending = u'.' + choice.extension; !name.endsWith(ending, Qt::CaseInsensitive))
        name += ending;
    return existingName(file.dir().filePath(name));
}

QString Prompter::fileToSave(QWidget *owner, const FileChoice &choice)
{
    FileChoice proposed = choice;
    for (;;) {
        const QString chosen = newFile(owner, proposed);
        if (chosen.isEmpty())
            return {};
        const QString file = completeName(chosen, choice);
        if (mayWrite(file, choice.title))
            return file;
        proposed.folder = QFileInfo(file).path();
        proposed.name = QFileInfo(file).fileName();
    }
}

bool Prompter::mayWrite(const QString &file, const QString &caption)
{
    return !CheckFileExists(file) ||
           mayLose(u"Istnieje plik: "_s + QDir::toNativeSeparators(existingName(file)),
                   u"Czy zastąpić ten plik ?"_s, caption);
}

/// What all the common questions have.
static Question question(const QString &text, const QString &caption, const QString &buttons,
                         int defaultButton, MessageIcon icon, bool beep)
{
    return {.text = text,
            .caption = caption,
            .buttons = buttons,
            .defaultButton = defaultButton,
            .icon = icon,
            .beep = beep};
}

int Prompter::MessQuestAsk(const QString &text, const QString &caption, const QString &buttons,
                           int defaultButton, MessageIcon icon, bool beep)
{
    return MessQuestAskOwned(nullptr, text, caption, buttons, defaultButton, icon, beep);
}

int Prompter::MessQuestAskNumbered(const QString &text, const QString &caption,
                                   const QString &buttons, int defaultButton, MessageIcon icon,
                                   bool beep, int number)
{
    Question asked = question(text, caption, buttons, defaultButton, icon, beep);
    asked.number = number;
    return ask(nullptr, asked).button;
}

int Prompter::MessQuestAskOwned(QWidget *owner, const QString &text, const QString &caption,
                                const QString &buttons, int defaultButton, MessageIcon icon,
                                bool beep)
{
    return ask(owner, question(text, caption, buttons, defaultButton, icon, beep)).button;
}

int Prompter::MessQuestAskOwnedFont(QWidget *owner, const QString &text, const QString &caption,
                                    const QString &buttons, int defaultButton, MessageIcon icon,
                                    bool beep, const QFont &font)
{
    Question asked = question(text, caption, buttons, defaultButton, icon, beep);
    asked.font = font;
    return ask(owner, asked).button;
}

Answer Prompter::MessQuestAskChecks(QWidget *owner, QPoint offset, const QString &text,
                                    const QString &caption, const QStringList &lines,
                                    const QString &buttons, const QString &states,
                                    int defaultButton, MessageIcon icon, bool beep)
{
    Question asked = question(text, caption, buttons, defaultButton, icon, beep);
    asked.lines = lines;
    asked.states = states;
    asked.offset = offset;
    return ask(owner, asked);
}

void Prompter::ShowTextLines(QWidget *owner, const QStringList &lines, MessageIcon icon)
{
    if (lines.isEmpty())
        return;
    ask(owner, {.text = lines.mid(1).join(u'\n'),
                .caption = lines.first(),
                .buttons = u" Zamknij "_s,
                .icon = icon,
                .beep = true,
                .font = Look::fixedFont(),
                .printable = true});
}

void Prompter::ShowTextLinesExcl(QWidget *owner, const QStringList &lines)
{
    ShowTextLines(owner, lines, MessageIcon::Exclamation);
}

static QString withSecondLine(const QString &text, const QString &secondLine)
{
    return secondLine.isEmpty() ? text : text + u'\n' + secondLine;
}

static constexpr int yes = 1;
static constexpr int no = 2;

bool Prompter::mayReplace(const KeptFile &file, const QString &caption)
{
    QString why;
    QString question = u"Czy zastąpić plik ?"_s;
    switch (file.riskOfWriting()) {
    case KeptFile::Risk::None: return true;
    case KeptFile::Risk::SavedByOthers:
        why = u"Plik zapisano w międzyczasie w innym oknie lub na innym komputerze.\n"
              u"Jeśli go zastąpisz, tamte zmiany zostaną utracone."_s;
        break;
    case KeptFile::Risk::Missing:
        why = u"Tego pliku już tu nie ma: przeniesiono go, usunięto albo odłączono dysk.\n"
              u"Jeśli jest gdzie indziej, tam pozostanie bez Twoich zmian."_s;
        question = u"Czy mimo to zapisać go tutaj ?"_s;
        break;
    case KeptFile::Risk::Damaged:
        why = file.warning + u"\nPo zastąpieniu pliku nie da się już sprawdzić, co w nim było."_s;
        break;
    }
    const QString name = QDir::toNativeSeparators(file.name());
    return mayLose(u"%1\n\n%2\n"_s.arg(name, why), question, caption);
}

bool Prompter::MsgBoxYesNo(const QString &text, const QString &secondLine, const QString &caption)
{
    return MessQuestAsk(withSecondLine(text, secondLine), caption, u"&Tak|&Nie"_s, yes,
                        MessageIcon::Question) == yes;
}

bool Prompter::mayLose(const QString &text, const QString &secondLine, const QString &caption)
{
    return MessQuestAsk(withSecondLine(text, secondLine), caption, u"&Tak|&Nie"_s, no,
                        MessageIcon::Question) == yes;
}

void Prompter::MsgBoxError(const QString &text, const QString &secondLine, const QString &caption)
{
    MessQuestAsk(withSecondLine(text, secondLine), caption, u"OK"_s, 1, MessageIcon::Error);
}

void Prompter::MsgBoxWarning(const QString &text, const QString &secondLine, const QString &caption)
{
    MessQuestAsk(withSecondLine(text, secondLine), caption, u"OK"_s, 1, MessageIcon::Warning);
}

bool Prompter::ReportIOError(const FileProblem &problem)
{
    if (problem)
        MsgBoxError(problem.message(), {}, u"  ! Błąd Wejścia/Wyjścia "_s);
    return !problem;
}
