#include "platform/values_file.h"

#include "core/document_sections.h"

FileProblem readValuesFile(KeptFile &file, _TSetP &fields)
{
    fields.ClearValues();
    const auto [text, problem] = file.read();
    if (!CheckFileExists(file.name()))
        return {};
    if (problem && problem.code != FileProblem::Damaged)
        return problem;
    LineReader lines(text);
    if (!problem)
        readValues(lines, fields);
    if (const int badLine = problem ? problem.line : lines.badLine())
        file.warning = FileProblem{FileProblem::Damaged, file.name(), badLine}.message();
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
    const bool isOther = !file.warning.isEmpty() && fields.IsAllEmpty();
    return isOther ? FileProblem{FileProblem::Damaged, name, 1} : problem;
}

FileProblem writeValuesFile(const QString &name, const _TSetP &fields)
{
    KeptFile file(name);
    return writeValuesFile(file, fields);
}
