#include "platform/values_file.h"

#include "core/document_sections.h"

FileProblem readValuesFile(KeptFile &file, _TSetP &fields)
{
    fields.ClearValues();
    const auto [text, problem] = file.read();
    if (!CheckFileExists(file.name()))
        return {};
    const bool isText = problem.code != FileProblem::Damaged;
    if (problem && isText)
        return problem;
    LineReader lines(text);
    const int badLine = isText ? readValues(lines, fields) : problem.line;
    file.warning = badLine == 0 ? lines.warning()
                                : FileProblem{FileProblem::Damaged, file.name(), badLine}.message();
    return {};
}

FileProblem writeValuesFile(KeptFile &file, const _TSetP &fields)
{
    QByteArray text;
    constexpr int writeFailed = 19;
    return writeValues(text, fields) ? file.write(text) : FileProblem{writeFailed, file.name()};
}

FileProblem readValuesFile(const QString &name, _TSetP &fields)
{
    KeptFile file(name);
    const FileProblem problem = readValuesFile(file, fields);
    if (problem || file.warning.isEmpty())
        return problem;
    return {FileProblem::Damaged, name, 1};
}

FileProblem writeValuesFile(const QString &name, const _TSetP &fields)
{
    KeptFile file(name);
    return writeValuesFile(file, fields);
}
