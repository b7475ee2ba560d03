#include "print/windows/text_exchange.h"

#include "print/print_target.h"
#include "print/text_file.h"
#include "print/windows/print_dialog.h"
#include "toolkit/prompter.h"

#include <QFileInfo>
#include <QWidget>

using namespace Qt::StringLiterals;

static const QString textFilter = u"Zbiór tekstowy /*.txt (*.txt)"_s;

TextExchange::TextExchange(Prompter &prompter, QWidget *window)
    : prompter_(prompter)
    , window_(window)
{
}

std::optional<QStringList> TextExchange::import()
{
    const QString name = prompter_.fileToOpen(window_, {.title = u"Wstawianie z pliku tekstowego"_s,
                                                        .folder = documentsFolder(),
                                                        .filters = {textFilter},
                                                        .extension = u"txt"_s});
    if (name.isEmpty())
        return {};
    const TextFile file = readTextFile(name);
    if (!file.problem.isEmpty()) {
        showProblem(file.problem);
        return {};
    }
    const auto mayRead = [this](const QString &path) {
        return prompter_.MsgBoxYesNo(u"Czy wczytać plik z innego katalogu, wskazany w tekście ?"_s,
                                     path, window_->windowTitle());
    };
    return included_.ExpandIncludes(QFileInfo(name).absolutePath(), file.lines, mayRead);
}

std::optional<TextExchange::Saved> TextExchange::save(const QStringList &lines,
                                                      const QString &documentName)
{
    const QString name =
        prompter_.fileToSave(window_, {.title = u"Zapisz"_s,
                                       .folder = documentsFolder(),
                                       .name = suggestedFileName(documentName, u"txt"_s),
                                       .filters = {textFilter},
                                       .extension = u"txt"_s});
    if (name.isEmpty())
        return {};
    const auto collapsed = included_.CollapseIncludes(QFileInfo(name).absolutePath(), lines);
    if (!writeIncludedFiles(collapsed.files) || !write(name, collapsed.lines, false))
        return {};
    return Saved{name, collapsed.lines};
}

/// False when the text must not be saved without them.
bool TextExchange::writeIncludedFiles(const QList<IncludedFiles::ChangedFile> &files)
{
    for (const IncludedFiles::ChangedFile &file : files) {
        const bool mayWrite =
            file.wasReadHere || prompter_.mayLose(u"Czy zapisać wstawiony tekst w pliku ?"_s,
                                                  file.path, window_->windowTitle());
        if (!mayWrite || !write(file.path, file.lines, file.isUtf8))
            return false;
    }
    return true;
}

bool TextExchange::write(const QString &name, const QStringList &lines, bool asUtf8)
{
    const QString problem = writeTextFile(name, lines, asUtf8);
    if (!problem.isEmpty())
        showProblem(problem);
    return problem.isEmpty();
}

void TextExchange::showProblem(const QString &problem)
{
    prompter_.MsgBoxError(problem, {}, window_->windowTitle());
}
