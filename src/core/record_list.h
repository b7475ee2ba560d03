// The record list: records of one field set in order, with a cursor that loads one at a time into
// that set. Documents keep their items in it, rate tables their rows. The cursor is counted from 1;
// 0 is before the first record, Count() + 1 after the last.
#pragma once

#include "core/field_set.h"
#include "core/line_reader.h"

#include <QByteArray>
#include <QString>
#include <QStringList>

#include <deque>
#include <vector>

/// What a text of records says beside them.
struct RecordText {
    QString name;
    QString extra;      ///< further items of the header, joined by "|"
    QString sortFields; ///< blank-separated, in the spelling of the text's definitions
    QString comment;
    QStringList braceLines; ///< lines "{..." that stood before the header
};

class _TbZapDOK
{
public:
    /// The field set is the list's window to its records; it must outlive the list.
    explicit _TbZapDOK(_TSetP &fields, const QString &name = {});

    const QString &name() const { return name_; }
    _TSetP &fields() const { return *fields_; }
    void Clear(const QString &name = {});

    int Count() const { return int(before_.size() + after_.size()); }
    int cursor() const { return cursor_; }

    // --- Walking: Rewind, then Next until it is false. A failed step leaves the fields cleared.

    void Rewind() { cursor_ = 0; }
    void SeekEnd() { cursor_ = Count() + 1; }
    bool GoTo(int n);
    bool First();
    bool Next();
    bool Prior();

    // --- Changing

    void Append();
    /// Before the record at that position, which is counted from 0.
    void Insert(int position);
    void DeleteRange(int position, int count);
    /// The record at the cursor takes the values of the field set.
    void Replace();
    /// The next Next() loads the record that followed. Deleting many while walking stays linear.
    void DeleteCurrent();

    /// A record without loading it; counted from 1.
    const QByteArray &record(int n) const;
    void appendRecord(const QByteArray &record);

    /// Sorts by the named fields, as sortedOrder does.
    void Sort(QStringView names, bool ascending = true);

    // --- Text form, Windows-1250 with CR LF: a header line "name|count|extra|" and a line for each
    //     record; with definitions the layout stands between them.

    /// Both append to a text. False when a name, caption or extra text has a character that
    /// Windows-1250 lacks; the text is then of no use.
    [[nodiscard]] bool WriteText(QByteArray &out, const QString &name, const QString &extra) const;
    [[nodiscard]] bool WriteTextDefs(QByteArray &out, const QString &name, const QString &extra,
                                     const QString &sortFields, const QString &comment) const;
    /// Both replace the list's records by those that can be read.
    RecordText ReadText(LineReader &lines);
    /// Fields are matched by name, so a text of another layout is read too. A list whose field set
    /// has no fields yet takes the layout of the text. The rows end the text.
    RecordText ReadTextDefs(LineReader &lines);

private:
    void replaceRecords(std::deque<QByteArray> &&records);
    void moveGap(int position);

    // Records are inserted and deleted at the gap between the two, without moving the rest.
    std::deque<QByteArray> before_;
    std::deque<QByteArray> after_;
    QString name_;
    _TSetP *fields_;
    int cursor_ = 0;
};

/// The positions, counted from 0, that records of one layout take when sorted by the named fields:
/// texts without regard to case, amounts by their whole grosze. Equal records keep their order, and
/// come out reversed when descending. Names that no field has are passed over; when none is left,
/// nothing moves.
std::vector<int> sortedOrder(const std::vector<QByteArray> &records, const _TSetP &fields,
                             QStringView names, bool ascending = true);
