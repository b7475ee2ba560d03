#include "platform/values_file.h"

#include "core/line_reader.h"
#include "core/windows1250.h"

FileProblem readValuesFile(const QString &name, _TSetP &fields)
{
    fields.ClearValues();
    if (!CheckFileExists(name))
        return {};
    const auto [bytes, problem] = readFile(name);
    if (!problem)
        fields.ReadValuesLine(Windows1250::toText(LineReader(bytes).next()));
    return problem;
}

FileProblem writeValuesFile(const QString &name, const _TSetP &fields)
{
    const std::optional<QByteArray> line = Windows1250::fromText(fields.WriteValuesLine());
    return line ? writeFile(name, *line + "\r\n") : FileProblem{19, name};
}
