// Files, read and written whole. What goes wrong is returned with the words that the user is told;
// showing them is the caller's part.
#pragma once

#include <QByteArray>
#include <QString>

/// The number of an I/O error and the file it happened to; no error is 0.
struct FileProblem {
    static constexpr int Damaged = -1;

    int code = 0;
    QString name = {};
    int line = 0;        ///< the first that is damaged or missing
    QString advice = {}; ///< how the user mends a damaged file

    explicit operator bool() const { return code != 0; }
    /// "Nie znaleziono pliku: ..."
    QString message() const;
};

struct FileContent {
    QByteArray bytes = {};
    FileProblem problem = {};
};

/// The name is looked up without regard to case where the exact one is not there.
FileContent readFile(const QString &name);

/// Who may read a file: whoever its folder and the old file allow, or the user alone.
enum class FileReaders { Others, OwnerAlone };

/// Written to a temporary file, checked, then moved into place: the old file stays until the new
/// one is complete and on the disk. A file whose name differs only in case is the old file.
FileProblem writeFile(const QString &name, QByteArrayView bytes,
                      FileReaders readers = FileReaders::Others);
/// For a file or folder that is there already.
void hideFromOthers(const QString &name);

/// What programs that were killed while they wrote have left in a folder: the temporary files of
/// `name`, or of all.
void removeUnfinished(const QString &folder, const QString &name = {});

/// The name under which a file or folder is really there when only case tells the two apart. What
/// isn't there keeps its name, in the folder that is.
QString existingName(const QString &name);

/// True when a file of that name is there; a folder is none.
bool CheckFileExists(const QString &name);
/// -1 when there is no such file.
qint64 FileByteSize(const QString &name);

/// Progress bars count in 32 bits: the smallest power of ten by which a count must be divided to
/// fit.
qint64 FitIntDivisor(qint64 count);

/// A path of at most `length` characters: the beginning, "...", and as much of the end as fits.
QString ShortenPath(const QString &path, int length);
