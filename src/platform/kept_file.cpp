#include "platform/kept_file.h"

#include "core/text_encoding.h"
#include "core/text_sum.h"

#include <QCryptographicHash>

static QByteArray stampOf(const QByteArray &bytes)
{
    return QCryptographicHash::hash(bytes, QCryptographicHash::Sha256);
}

FileContent KeptFile::read()
{
    const FileContent content = readFile(name_);
    stamp_ = content.problem ? QByteArray() : stampOf(content.bytes);
    warning.clear();
    if (content.problem)
        return content;
    const auto [text, badLine] = asWindows1250(content.bytes);
    if (badLine > 0)
        return {{}, {FileProblem::Damaged, name_, badLine}};
    return {text, {}};
}

FileProblem KeptFile::write(QByteArrayView text)
{
    const QByteArray bytes = withSum(text.toByteArray());
    const FileProblem problem = writeFile(name_, bytes);
    if (!problem) {
        stamp_ = stampOf(bytes);
        warning.clear();
    }
    return problem;
}

KeptFile::Risk KeptFile::riskOfWriting() const
{
    // A file that is gone can't be overwritten. The content tells, not the time: that of a network
    // drive is coarse, and a copy that was put back is no change.
    const FileContent there = readFile(name_);
    if (stamp_ && !there.problem && stampOf(there.bytes) != *stamp_)
        return Risk::SavedByOthers;
    return !warning.isEmpty() && !there.problem ? Risk::MayBeDamaged : Risk::None;
}
