// The field set: an ordered set of typed, named fields that is at once the layout of a record and
// one record with that layout. Every row, form, document part and block of settings is one.
//
// A set is a value: copying it costs two reference counts. Sets that were copied share their layout
// until one of them changes the description of a field. Fields are counted from 1; an index that no
// field has is harmless everywhere: setters do nothing, getters give nothing.
#pragma once

#include "core/dates.h"
#include "core/real6.h"
#include "core/value_types.h"

#include <QByteArray>
#include <QExplicitlySharedDataPointer>
#include <QSharedData>
#include <QString>
#include <QStringList>
#include <QtEndian>

#include <array>
#include <bit>
#include <memory>
#include <vector>

class Calendar;
class SlownikHandle;
class IndexDefinition;

/// Where and how a field's text stands on paper. Lengths are millimetres.
struct PrintAttr {
    quint8 FontStyle = 0; ///< 1 bold, 2 italic, 4 underline, 8 strikeout
    QString FontName = QStringLiteral("Courier New");
    int FontSize = 12;
    quint32 FontColor = 0; ///< blue, green and red byte from high to low
    int Page = 0;          ///< 0 every page, -1 odd pages, -2 even pages, else that page
    double X = 0;
    double Y = 0;
    double MaxW = 0; ///< 0: one line without a limit
    double MaxH = 0; ///< above 0: the text is fitted into MaxW x MaxH
    int MinFS = 0;   ///< smallest font size to which the text may shrink; 0: FontSize
    bool operator==(const PrintAttr &) const = default;
};

/// The description of a field. It holds no value.
struct PoleDesc {
    QString Caption; ///< up to 40 characters
    QString Name;    ///< up to 12 characters
    ::ValueType ValueType = ::ValueType::Text;
    quint8 Width = 0;
    quint8 Decimals = 0;
    quint8 Options = 0;     ///< TextOption
    quint8 SignOptions = 0; ///< SignOption
    quint8 RowGap = 0;      ///< empty line heights above the field in a panel
    quint16 State = 0;      ///< FieldState
    int BinSize = 0;
    int Offset = 0;      ///< where the value begins in the record, from 0
    int EditWidth = 0;   ///< visible characters of the field's edit box; 0: Width
    int SourceSetNr = 0; ///< of a field copied into a sub-set: the number of its source set
    int LinkIndex = 0;   ///< of a linked field: its source field; 0: not linked
    int KeyField = 0;    ///< the field whose dictionary key this one describes; 0: none
    int FieldNr = 0;     ///< the number by which form descriptions know the field; 0: none
    QString ShortCode;
    const SlownikHandle *DictHandle = nullptr; ///< not owned
    IndexDefinition *IndexDef = nullptr;       ///< not owned
    QStringList Choices;                       ///< of a choice field (OP)
    std::shared_ptr<const PrintAttr> Print;    ///< none when the field has no print attributes

    ValueFormat format() const { return {ValueType, Width, Decimals}; }
    bool isChoice() const { return ValueType == ::ValueType::OP; }
};

namespace FieldState
{
enum : quint16 {
    Locked = 2 ///< panels and grids accept no typing
};
}

class _TSetP
{
public:
    _TSetP();
    // Copied where others are moved, so that no set is ever left without a layout.
    _TSetP(const _TSetP &) = default;
    _TSetP &operator=(const _TSetP &) = default;

    /// A set whose fields get print attributes as they are added.
    static _TSetP CreateForPrint();

    int SetNr = 0; ///< the set's number among the sets of one owner

    int Count() const { return int(layout_->fields.size()); }
    int RecordSize() const { return layout_->recordSize; }
    bool PrintAttrsOn() const { return layout_->printAttrsOn; }

    // --- Adding fields: each gives the new field's index, which is the last one.

    int AddUnnamedField(const QString &caption, ValueType type, int width, int decimals = 0,
                        int editWidth = 0, int options = 0);
    int AddField(const QString &name, const QString &caption, ValueType type, int width,
                 int decimals = 0, int editWidth = 0, int options = 0);
    /// 0 when the descriptor's width is 0.
    int AddFieldFromDesc(const PoleDesc &desc);
    /// "{name|caption|width TYPE decimals|options|print}"; 0 when the line declares no field.
    int AddFieldDef(QStringView line);

    // --- Finding fields

    bool ValidIndex(int n) const { return n >= 1 && n <= Count(); }
    /// Without regard to case, by the first 12 characters; -1 when no field has the name.
    int FindField(QStringView name) const;
    int FindFieldAfter(QStringView name, int start) const;
    int FindByCaption(QStringView text) const;
    int FindByNr(int nr) const;
    /// Page -1 accepts any page.
    int FindByNrPage(int nr, int page) const;
    bool IsFieldName(QStringView name, int n) const;
    /// Every name followed by a blank.
    QString GetNameList() const;

    // --- Descriptions

    /// An empty one for an index that no field has. Valid until a field is added or described anew.
    const PoleDesc &GetDesc(int n) const
    {
        return ValidIndex(n) ? layout_->fields[n - 1] : noField;
    }
    QString GetCaption(int n) const { return GetDesc(n).Caption; }
    QString GetName(int n) const { return GetDesc(n).Name; }
    /// The caption without the marks that grids and printouts read.
    QString GetPlainCaption(int n) const;
    void SetCaption(int n, QStringView text);     ///< 30 characters are kept
    void SetLongCaption(int n, QStringView text); ///< 40 characters are kept
    void SetName(int n, QStringView name);
    void SetOptions(int n, int bits);
    void ClearOptions(int n, int bits);
    void SetSignOptions(int n, int bits);
    void SetRowGap(int n, int lines);
    void SetEditWidth(int n, int width);
    void SetStateBits(int n, int bits);
    void ClearStateBits(int n, int bits);
    void SetDictHandle(int n, const SlownikHandle *handle);
    void SetIndexDef(int n, IndexDefinition *definition);
    void SetKeyField(int n, int keyField);
    void SetFieldNr(int n, int nr);
    bool HasDict(int n) const;

    // --- Values as texts

    /// False, and an empty field, when the type refuses the text. Texts that depend on today are
    /// read only with a calendar.
    bool SetText(int n, QStringView text, const Calendar *calendar = nullptr);
    bool SetTextByName(QStringView name, QStringView text, const Calendar *calendar = nullptr);
    /// A text that stands in a table, where it may have been pasted. As a typed one it can be in
    /// doubt, but it never means today.
    bool SetTextOfCell(int n, QStringView text, const Calendar &calendar);
    /// What a user typed, checked against the field's options and `moreOptions`; 0 when accepted,
    /// else the number that panels and grids word. A text that the options refuse leaves the value
    /// as it was, one that the type refuses leaves the field empty.
    int SetInputTextErr(int n, QStringView text, const Calendar &calendar, int moreOptions = 0);
    bool SetInputText(int n, QStringView text, const Calendar &calendar);
    /// Numbers keep the leading blanks of their right-aligned form; a choice field gives its
    /// choice.
    QString GetText(int n) const;
    QString GetTrimText(int n) const;
    /// As GetText, but empty for a number that is 0.
    QString GetNonZeroText(int n) const;
    bool HasText(int n) const;

    // The same in Windows-1250, for files. A choice field is set by its number.
    bool setBytes(int n, QByteArrayView text);
    ShortText textBytes(int n) const;

    // --- Values as numbers and bytes; 0 for a field of another kind.

    double GetReal(int n) const;     ///< F, ZF, D, ZD
    qint32 GetLong(int n) const;     ///< B, I, W, LI, TM, WL
    qint16 GetInt(int n) const;      ///< I, W
    PackedDate GetDate(int n) const; ///< DT, DTW
    DateRec GetDateRec(int n) const; ///< DTL, DTLW
    bool GetLogical(int n) const;    ///< L
    /// Stores a number in a field of any number type, rounded as its type and decimals say. False,
    /// and an empty field, when the type cannot hold it.
    bool SetReal(int n, double value);
    bool SetLong(int n, qint64 value);    ///< also TM
    bool SetDate(int n, PackedDate date); ///< DT, DTW, DTL, DTLW
    bool SetDateRec(int n, DateRec date);

    /// `BinSize` bytes, in the form of the field's type.
    QByteArrayView GetBin(int n) const;
    void SetBin(int n, QByteArrayView value);
    QString FormatBin(int n, QByteArrayView value) const;

    /// Nothing was entered: no text, zero, or a value that was never set.
    bool IsEmptyOrZero(int n) const;
    bool IsAllEmpty() const;
    /// Choice fields keep their choice.
    void ClearValue(int n);
    void ClearValues();
    void ClearValuesByNames(QStringView names);

    // --- Choice fields

    void AddOption(int n, const QString &text);
    void SetOption(int n, int choice);
    /// Counted from 1; a field without a selection has choice 1.
    int GetOption(int n) const;
    QString GetOptionText(int n) const;
    bool IsOptionField(int n) const { return GetDesc(n).isChoice(); }

    // --- The record: the values of all fields in order, `RecordSize` bytes.

    const QByteArray &PackRecord() const { return record_; }
    /// A record of another length is cut or filled with zeros. Choices stay.
    void UnpackRecord(const QByteArray &record);

    // --- Lines of text

    /// "{}" for an index that no field has.
    QString GetDefLine(int n) const;
    /// The field as editors of layouts list it.
    QString GetDescLine(int n) const;
    /// "name|value|name|value|"
    QString WriteValuesLine() const;
    /// False when a field cannot read its value, and is left empty. Names of no field are passed
    /// over.
    bool ReadValuesLine(QStringView line);
    /// "value|value|" in Windows-1250, and back. Leading blanks go; tables keep those of S texts.
    enum class RowForm { Record, Table };
    QByteArray TextsToLine() const;
    void appendRow(QByteArray &line, RowForm form = RowForm::Record) const;
    /// False when a field cannot read its item, and is left empty.
    bool LineToTexts(QByteArrayView line);

    // --- Print attributes; nothing happens to a field that has none.

    void EnablePrintAttrs();
    void InitPrintAttr(int n);
    int AddPrintField(const QString &name, const QString &caption, ValueType type, int width,
                      int decimals, int editWidth, int options, const PrintAttr &print);
    int AddPrintFieldFromDesc(const PoleDesc &desc);
    /// The attributes of a field, or the all-zero ones.
    const PrintAttr &GetPrint(int n) const;
    bool HasPrint(int n) const { return GetDesc(n).Print != nullptr; }
    void SetPrintFont(int n, int size, int style, const QString &fontName, quint32 color);
    void SetPrintFontName(int n, const QString &fontName);
    void SetPrintFontColor(int n, quint32 color);
    void SetPrintFontStyle(int n, int style);
    void SetPrintFontSize(int n, int size);
    void SetPrintMinFontSize(int n, int size);
    // These take no 0 for all fields.
    void SetPrintBox(int n, int page, double x, double y, double maxW, double maxH,
                     int minFontSize);
    void SetPrintPage(int n, int page);
    void SetPrintX(int n, double x);
    void SetPrintY(int n, double y);
    void SetPrintMaxW(int n, double maxW);

    struct Range {
        int first = -1;
        int last = -1;
    };
    /// The first run of neighbouring fields of that page.
    Range FindPrintPageRange(int page) const;

    /// Every field gets its plain caption as its value, for a header row.
    void CaptionsToValues();
    /// Texts that show a field's full width, for previews and for measuring columns.
    void FillSample(int n, const Calendar &calendar);
    void FillSamples(const Calendar &calendar);
    void FillSampleAs(int n, const PoleDesc &like, char digit, char letter,
                      const Calendar &calendar);
    void FillSampleWith(int n, char digit, char letter, const Calendar &calendar);
    void FillSamplesWith(char digit, char letter, const Calendar &calendar);
    void FillSamplesFrom(const _TSetP &other, char digit, char letter, const Calendar &calendar);

    // --- Comparing

    int CompareBin(int n, QByteArrayView value) const;
    /// By the fields of the other set, in its order.
    int CompareByName(const _TSetP &other) const;

    // --- Sub-sets, and values that travel between sets

    /// Gives field n the value of another set's field. Between fields of one type it is copied as
    /// it is; between types it is converted, and texts are cut to the width. False, and an empty
    /// field, when the field's type cannot hold it.
    bool copyValue(int n, const _TSetP &source, int sourceField);
    /// Copies of the named fields, linked to them; a name given twice gives two fields.
    _TSetP MakeSubSet(QStringView names) const;
    /// Adds them to a set; with repeats off only names that it doesn't have yet.
    void MakeSubSetEx(QStringView names, _TSetP &target, bool repeats) const;
    void LinkByName(const _TSetP &source);
    void LoadLinkedValues(const _TSetP &source);
    void LoadSubSet(_TSetP &subSet) const;
    /// False when a field of the target cannot hold its value, and is left empty.
    bool StoreToLinked(_TSetP &target) const;
    void ClearLinkedValues(_TSetP &source) const;
    void CopyByName(const _TSetP &source);
    void CopyByNames(QStringView names, const _TSetP &source);
    /// Clears what the target has besides.
    void CopyTextByNameTo(_TSetP &target) const;
    void CopyTextByNr(const _TSetP &source);
    void TakeNrFrom(const _TSetP &form);
    /// Names all fields P_1, P_2, ... and gives their old names, which RestoreNames takes back.
    QStringList NumberNames();
    void RestoreNames(const QStringList &names);

private:
    using NameKey = std::array<char16_t, 12>; ///< a name in capitals, for finding it

    struct Layout : QSharedData {
        std::vector<PoleDesc> fields;
        std::vector<NameKey> nameKeys; ///< of the fields, in their order
        int recordSize = 0;
        bool printAttrsOn = false;
    };

    static NameKey keyOf(QStringView name);
    int findKey(const NameKey &key, int start) const;
    int append(PoleDesc desc);

    /// Calls `change` with the description of the field, if there is one.
    template <typename Change>
    void changeField(int n, Change change);
    /// Calls it with the print attributes of the field, if it has some.
    template <typename Change>
    void changePrint(int n, Change change);
    /// The same; with n = 0 for all fields.
    template <typename Change>
    void changePrints(int n, Change change);

    template <typename Number>
    Number valueAs(int n) const;
    /// The bytes of the field's value, all zero, for writing.
    char *emptied(int n);
    /// Gives an error of ValueError, and leaves the field empty, when the type refuses the text.
    int convert(int n, QByteArrayView text, const Calendar *calendar);
    bool isNothing(int n, double threshold) const;
    void readPrintPart(int n, QStringView text);
    void appendItem(QByteArray &line, int n, RowForm form) const;

    static const PoleDesc noField;

    QExplicitlySharedDataPointer<Layout> layout_;
    QByteArray record_;
    std::vector<int> choices_; ///< of choice fields, by field; those beyond its end have choice 1
};

// The rest is here because lists of a million records are walked with it.

inline void _TSetP::UnpackRecord(const QByteArray &record)
{
    record_ = record;
    if (record_.size() != RecordSize())
        record_.resize(RecordSize(), '\0');
}

template <typename Change>
void _TSetP::changeField(int n, Change change)
{
    if (!ValidIndex(n))
        return;
    layout_.detach();
    change(layout_->fields[n - 1]);
}

inline QByteArrayView _TSetP::GetBin(int n) const
{
    const PoleDesc &desc = GetDesc(n);
    return {record_.constData() + desc.Offset, desc.BinSize};
}

template <typename Number>
Number _TSetP::valueAs(int n) const
{
    return qFromLittleEndian<Number>(record_.constData() + GetDesc(n).Offset);
}

inline double _TSetP::GetReal(int n) const
{
    const PoleDesc &desc = GetDesc(n);
    switch (desc.ValueType) {
    case ValueType::F:
    case ValueType::ZF: return readReal6(record_.constData() + desc.Offset);
    case ValueType::D:
    case ValueType::ZD: return std::bit_cast<double>(valueAs<quint64>(n));
    default: return 0;
    }
}

inline qint32 _TSetP::GetLong(int n) const
{
    switch (GetDesc(n).ValueType) {
    case ValueType::B: return valueAs<quint8>(n);
    case ValueType::I: return valueAs<qint16>(n);
    case ValueType::W: return valueAs<quint16>(n);
    case ValueType::LI:
    case ValueType::TM:
    case ValueType::WL: return valueAs<qint32>(n);
    default: return 0;
    }
}

inline PackedDate _TSetP::GetDate(int n) const
{
    return isPackedDate(GetDesc(n).ValueType) ? valueAs<PackedDate>(n) : 0;
}
