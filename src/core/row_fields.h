// How the rows of a document, plain structs, become records of a field set and back. One list for
// each kind of row says both what the fields are and where their values stand in the row:
//
//     template <RowOf<Payment> Row, typename Visitor>
//     static void visitFields(Row &row, Visitor field)
//     {
//         field(Field{u"kwtWpl", u"Kwota wpłaty", ValueType::ZD, 12, 2}, row.kwtWpl);
//         ...
//
// The order of the fields is that of the values in document files.
#pragma once

#include "core/record_list.h"
#include "core/record_text.h"
#include "core/text_tools.h"

#include <concepts>
#include <vector>

/// A row to read from, or one to write to.
template <typename T, typename Row>
concept RowOf = std::same_as<std::remove_const_t<T>, Row>;

struct Field {
    const char16_t *name;
    const char16_t *caption;
    ValueType type;
    int width;
    int decimals = 0;
    int editWidth = 0;
    int options = 0;
};

inline void addField(_TSetP &fields, const Field &field)
{
    fields.AddField(QString::fromUtf16(field.name), QString::fromUtf16(field.caption), field.type,
                    field.width, field.decimals, field.editWidth, field.options);
}

/// The place of a field that has none in the row.
constexpr std::nullptr_t unused = nullptr;

/// Adds the fields to a layout.
struct LayOut {
    _TSetP &fields;
    void operator()(const Field &field, const auto &) const { addField(fields, field); }
};

/// Puts the values of a row into the fields. Not ok when a text has a character that Windows-1250
/// lacks; that field is then empty.
struct Store {
    _TSetP &fields;
    bool &ok;
    int n = 0;
    void operator()(const Field &, const auto &value) { ok &= store(++n, value); }
    bool store(int field, const QString &text) { return fields.SetText(field, text); }
    bool store(int field, double amount) { return fields.SetReal(field, amount); }
    bool store(int field, int number) { return fields.SetLong(field, number); }
    bool store(int field, bool mark) { return fields.SetLong(field, mark); }
    bool store(int field, PackedDate date)
    {
        fields.SetDate(field, date);
        return true;
    }
    bool store(int field, std::nullptr_t)
    {
        fields.ClearValue(field);
        return true;
    }
};

/// Takes the values of a row from the fields.
struct Load {
    const _TSetP &fields;
    int n = 0;
    void operator()(const Field &, auto &value) { load(++n, value); }
    void load(int field, QString &text)
    {
        text = fields.GetText(field);
        if (fields.GetDesc(field).ValueType != ValueType::S) // codes fill their width
            CutTrailingBlanks(text);
    }
    void load(int field, double &amount) { amount = fields.GetReal(field); }
    void load(int field, int &number) { number = fields.GetLong(field); }
    void load(int field, bool &mark) { mark = fields.GetLong(field) & 1; }
    void load(int field, PackedDate &date) { date = fields.GetDate(field); }
    void load(int, const std::nullptr_t &) {}
};

template <typename Row>
const _TSetP &layoutOf()
{
    static const _TSetP layout = [] {
        _TSetP fields;
        const Row row;
        visitFields(row, LayOut{fields});
        return fields;
    }();
    return layout;
}

template <typename Row>
[[nodiscard]] bool storeRow(const Row &row, _TSetP &fields)
{
    bool ok = true;
    visitFields(row, Store{fields, ok});
    return ok;
}

template <typename Row>
Row loadRow(const _TSetP &fields)
{
    Row row;
    visitFields(row, Load{fields});
    return row;
}

/// Appends the rows as the record list of that name. False when a text has a character that
/// Windows-1250 lacks.
template <typename Row>
[[nodiscard]] bool writeRows(QByteArray &out, const QString &name, const std::vector<Row> &rows,
                             const QString &extra = {})
{
    _TSetP fields = layoutOf<Row>();
    _TbZapDOK list(fields);
    bool ok = true;
    for (const Row &row : rows) {
        ok &= storeRow(row, fields);
        list.Append();
    }
    return list.WriteText(out, name, extra) && ok;
}

/// The same where each record repeats the header of the document: toRecord(header, row, fields).
template <typename Header, typename Row>
[[nodiscard]] bool writeRows(QByteArray &out, const QString &name, _TSetP fields,
                             const Header &header, const std::vector<Row> &rows)
{
    _TbZapDOK list(fields);
    bool ok = true;
    for (const Row &row : rows) {
        ok &= toRecord(header, row, fields);
        list.Append();
    }
    return ok && list.WriteText(out, name, {});
}

/// And back; without rows the header stays as it is.
template <typename Header, typename Row>
void readRows(LineReader &lines, _TSetP fields, Header &header, std::vector<Row> &rows)
{
    _TbZapDOK list(fields);
    list.ReadText(lines);
    rows.clear();
    while (list.Next()) {
        if (rows.empty())
            fromRecord(fields, header);
        fromRecord(fields, rows.emplace_back());
    }
}

/// Reads a record list, whatever its name.
template <typename Row>
RecordText readRows(LineReader &lines, std::vector<Row> &rows)
{
    _TSetP fields = layoutOf<Row>();
    _TbZapDOK list(fields);
    RecordText text = list.ReadText(lines);
    rows.clear();
    while (list.Next())
        rows.push_back(loadRow<Row>(fields));
    return text;
}
