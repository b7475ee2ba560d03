/*
 * Finds the descriptions in the data folder and opens the record file that belongs to each.
 * _TbTop::Open keeps one RecordFile for each name in capitals; for a new one it reads the
 * description, checks the dictionaries that its keys link to, and opens the store with a layout
 * made from the fields and indexes. Failures come back as a TopStatus and are told once, through
 * TopReport, which also sets YE_TOP when the failure ends the work. From then on no further file
 * is opened.
 */
#include "recordfiles/open_files.h"

#include "core/code_pages.h"
#include "core/polish_letters.h"
#include "platform/data_path.h"
#include "platform/files.h"
#include "platform/kept_file.h"

#include <QDir>
#include <QFileInfo>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

/// What the bytes of a record depend on. Captions and options may change at any time.
QStringList fieldLines(const _TSetP &fields)
{
    QStringList lines;
    for (int n = 1; n <= fields.Count(); ++n) {
        const PoleDesc &field = fields.GetDesc(n);
        lines += u"%1 %2 %3 %4"_s.arg(field.Name.toUpper())
                     .arg(QLatin1StringView(valueTypeCode(field.ValueType)))
                     .arg(field.Width)
                     .arg(field.Decimals);
    }
    return lines;
}

// The layout holds the names of the index fields but not their fixed texts or links, so changing
// 'K' to another value in "rodzaj='K'" leaves it the same.
RecordStore::Layout layoutOf(const SkorowidzDef &description)
{
    QStringList indexLines;
    for (size_t i = 0; i < description.indexes.size(); ++i)
        indexLines += description.indexNames(i).toUpper();
    // The routine holds its own copies of the fields and indexes, so it doesn't depend on the
    // description afterwards. It is mutable because each record is unpacked into the same copy.
    // The keys come in the order of the indexes, the key of the entry first.
    return {fieldLines(description.fields), indexLines,
            [record = description.fields,
             indexes = description.indexes](const QByteArray &data) mutable {
                record.UnpackRecord(data);
                std::vector<QByteArray> keys;
                for (const KeySegments &segments : indexes)
                    keys.push_back(entryKey(record, segments));
                return keys;
            }};
}

/// Why no records should be begun with these fields: they would lose values. Empty when they may.
QString faultOfFields(const _TSetP &fields)
{
    // A name that leads to another field than the one it was taken from stands there twice; values
    // are matched by name, so one of the two could not be reached.
    for (int n = 1; n <= fields.Count(); ++n) {
        if (fields.FindField(fields.GetName(n)) != n)
            return u"Pole powtórzone: "_s + fields.GetName(n);
        if (fields.GetDesc(n).Width == 0)
            return u"Pole bez długości: "_s + fields.GetName(n);
    }
    return {};
}

/// The first field that a file has otherwise than its description.
QStringList difference(const QStringList &stored, const QStringList &described)
{
    // The comparison ends with the shorter list. When the file has three fields and the
    // description has the same three and a fourth, the file shows "brak pola" and the description
    // its fourth field.
    const auto [one, other] = std::ranges::mismatch(stored, described);
    const auto field = [](const QStringList &fields, QStringList::const_iterator line) {
        return line == fields.end() ? u"brak pola"_s : *line;
    };
    return {u"Pole w zbiorze: "_s + field(stored, one),
            u"Pole w opisie:  "_s + field(described, other)};
}

} // namespace

// Ends and conflicts are ordinary answers and pass silently. The status comes back unchanged, so a
// call can be wrapped in this one.
TopStatus RecordFile::TopReport(const TopStatus &status) const
{
    if (!status.ok() && !status.isEnd() && !status.isConflict())
        owner.report(status, path);
    return status;
}

_TbTop::_TbTop(const QString &folder)
    : folder_(existingName(folder))
{
}

QStringList _TbTop::described() const
{
    // The 4 is the length of ".des": names of up to 16 characters with the ending are taken, and
    // longer ones are left out.
    constexpr int longestName = 12;
    QStringList names;
    for (const QString &file : QDir(folder_).entryList({u"*.des"_s}, QDir::Files)) {
        if (file.size() <= longestName + 4)
            names += file.chopped(4).toUpper();
    }
    return names;
}

std::vector<_TbTop::Name> _TbTop::names() const
{
    std::vector<Name> names;
    for (const QString &name : described()) {
        SkorowidzDef description;
        // The status is ignored on purpose of the list: a dictionary with a bad description is
        // still named, by its title if the first line could be read and otherwise by its file
        // name.
        readDescription(KeptFile(DesFileName(folder_, name)).read().bytes, name, description);
        names.push_back({name, description.title.isEmpty() ? name : description.title});
    }
    std::ranges::sort(names, [](const Name &a, const Name &b) {
        return std::is_lt(Polish::compareNoCase(QStringView(a.title), QStringView(b.title)));
    });
    return names;
}

bool _TbTop::hasDictionary(const QString &name) const
{
    return !name.isEmpty() && CheckFileExists(DesFileName(folder_, name));
}

/// Follows the dictionaries from which the keys take values; none may lead back to where it began.
TopStatus _TbTop::describe(const QString &name, QStringList leadingHere, Reading reading,
                           SkorowidzDef &description) const
{
    if (!hasDictionary(name))
        return {TopStatus::NotFound};
    const QString path = DesFileName(folder_, name);
    const FileContent file = reading == Reading::Document ? KeptFile(path).read() : readFile(path);
    // A damaged text counts as a bad description, for which Open may try the plain bytes. Other
    // problems with the file don't lead to a second try.
    if (file.problem.code == FileProblem::Damaged)
        return {.status = TopStatus::BadDescription, .details = {file.problem.message()}};
    if (file.problem)
        return {TopStatus::DescriptionUnread, file.problem.code};
    const TopStatus status = readDescription(file.bytes, name, description);
    if (!status.ok())
        return status;
    // The list is a copy for each branch, so two fields may link to the same dictionary, but a way
    // back is found: when A links to B and B to A, the list is A, B as the link to A is met. B
    // then fails, and A reports its own segment that leads to B. The list is asked before
    // describe() is called again, which is what ends the recursion.
    leadingHere += description.name;
    for (const KeySegments &index : description.indexes) {
        for (size_t i = 0; i < index.size(); ++i) {
            SkorowidzDef linked;
            if (index[i].kind == KeySegment::Linked &&
                (leadingHere.contains(index[i].text) ||
                 !describe(index[i].text, leadingHere, reading, linked).ok()))
                return {.status = TopStatus::BadLinkedKey,
                        .index = int(i + 1),
                        .details = {u"%1=>%2"_s.arg(description.fields.GetName(index[i].field),
                                                    index[i].text)}};
        }
    }
    return {};
}

TopStatus _TbTop::open(RecordFile &file, const QString &name, Reading reading) const
{
    const TopStatus status = describe(name, {}, reading, file.description);
    if (!status.ok())
        return status;
    const QString records = existingName(file.path + ".DAT"_L1);
    const qint64 size = FileByteSize(records);
    // An empty file is not taken for a new dictionary, since its records may have been lost; the
    // user has to decide.
    if (size == 0)
        return {
            .status = TopStatus::EmptyFile,
            .details = {u"Przywróć go z kopii."_s, u"Jeżeli słownik jest nowy, usuń ten plik: "_s +
                                                       QFileInfo(records).fileName()}};
    const QString fault = faultOfFields(file.description.fields);
    // The fields are checked only where no record file was found. Records that exist are opened
    // even with such fields.
    if (size < 0 && !fault.isEmpty())
        return {.status = TopStatus::BadDescription, .details = {fault}};
    const RecordStore::Layout layout = layoutOf(file.description);
    if (file.store.open(records, layout))
        return {};
    // Fields that don't fit the records make this a bad description too, so that Open tries the
    // other reading before it gives up.
    if (file.store.error() == StoreError::WrongLayout)
        return {.status = TopStatus::BadDescription,
                .details = difference(file.store.fields(), layout.fields)};
    return {TopStatus::OpenFailed, file.store.error()};
}

std::shared_ptr<RecordFile> _TbTop::Open(const QString &name)
{
    // This makes an empty place for a new name, and a failed opening leaves it empty, so that the
    // next call tries again. The reference stays good when other names are added, as a std::map
    // doesn't move its entries.
    std::shared_ptr<RecordFile> &file = files_[name.toUpper()];
    if (file)
        return file;
    const QString path = folder_ + u'/' + name.toUpper();
    auto opened = std::make_shared<RecordFile>(*this, path);
    TopStatus status =
        YE_TOP ? TopStatus{TopStatus::OpenStopped} : open(*opened, name, Reading::Document);
    const bool isMisread =
        status.status == TopStatus::BadDescription || status.status == TopStatus::BadLinkedKey;
    // The second try starts with a fresh RecordFile, as the first has been partly filled. If it
    // fails as well, the status of the first is the one that is told.
    if (isMisread && CheckFileExists(path + ".DAT"_L1)) {
        // Older versions may have made the records from what they read there.
        auto older = std::make_shared<RecordFile>(*this, path);
        if (open(*older, name, Reading::Bytes).ok()) {
            opened = older;
            status = {};
        }
    }
    if (opened->TopReport(status).ok())
        file = opened;
    // A damaged file stays open for use. This is told only when it is opened, since later calls
    // return above.
    if (file && file->store.isDamaged())
        file->TopReport({TopStatus::OpenedDamaged});
    return file;
}

void _TbTop::report(const TopStatus &status, const QString &file)
{
    // Once set, the flag stays set whatever is reported later. It is set before the report is
    // shown, so that the handler already finds it.
    YE_TOP = YE_TOP || status.endsWork();
    if (OnReport)
        OnReport(TopErrorText(status, QDir::toNativeSeparators(file)));
}
