/*
 * Turns the fields of a form into rows of a table that can be edited, and turns such rows and the
 * head of the form back into definition text. The columns array fixes the shape of the table:
 * describeField() fills a row by position, while fieldLine() reads it by column name. The written
 * text must suit _TSetP_BitMap::parse(), which finds the sections by their words.
 */
#include "print/form_definition_text.h"

#include "core/field_format_texts.h"
#include "core/polish_letters.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{
using enum ValueType;
using namespace TextOption;

// The order must match the texts in describeField(), and fieldLine() finds cells by the first
// item, so a moved or renamed column needs a change there too.
constexpr FieldColumn columns[] = {
    {u"idp", u"Ident pola", S, 12, 0, NP, u" 12 znaków - dopuszczalne znaki: 0..9 a..z A..Z _"},
    {u"Opis", u"Opis pola", S, 40, 0, NP | NL, u" dopuszczalne znaki (ASCII)"},
    {u"Format", u"Format pola", S, 20, 0, NP | WLD,
     u" w postaci: xx FF yy - gdzie: xx-liczba znaków pola, FF-identyfikator formatu, yy-liczba "
     u"znaków po przecinku (dla liczb)"},
    {u"Nstr", u"Strona", I, 3, 0, NP | NL,
     u" numer strony. (0)wszystkie strony, (-1)wszystkie nieparzyste, (-2)wszystkie parzyste"},
    {u"X", u"Wsp.X", F, 7, 2, NPT, u" odstęp od lewej krawędzi w mm (w poziomie)"},
    {u"Y", u"Wsp.Y", F, 7, 2, NPT, u" odstęp od górnej krawędzi w mm (w pionie)"},
    {u"NrPola", u"Numer pola (XXXXYY)", LI, 6, 0, NPT, u" numer pola (Alias)"},
    {u"FS", u"Font-Size", I, 3, 0, NPT | NL, u" rozmiar czcionki"},
    {u"FN", u"Font-Nazwa", S, 60, 0, NPT, u" nazwa czcionki"},
    {u"FSt", u"Font-Style", S, 31, 0, 0, u" style czcionki (Bold,Italic,Underline,Strikeout)"},
    {u"FC", u"Font-Color", S, 9, 0, WLD | NPT | NL, u" kolor czcionki ($99999999)"},
    {u"Szer", u"Max.szer.", F, 7, 2, NPT, u" maksymalna szerokość pola w mm"},
    {u"Wys", u"Max.wys.", F, 7, 2, NPT, u" maksymalna wysokość pola w mm"},
    {u"FSMin", u"Font-Size(min)", I, 3, 0, NPT, u" minimalny rozmiar czcionki"},
    {u"Opcje", u"Opcje pola", S, 40, 0, WLD,
     u" wykaz opcji pola - dwukrotne kliknięcie - pomoc w ustaleniu opcji"},
};

// Must contain "Pola:", because parse() starts the fields at a line with that word.
const QString usualFieldsLine =
    u" Pola:  {Ident|Opis_pola|Format|Opcje|Strona:X:Y:Nr pola:Font Size:Font Name:Font Style:"
    "Font Color:Max szer:Max wys:Min Font Size }"_s;

QString millimetres(double length)
{
    // Writes a decimal point in every locale, as numbers() expects it: 25.5 becomes "25.50".
    return QString::number(length, 'f', 2);
}

QString styleText(int style)
{
    static const QStringList words = {u"Bold"_s, u"Italic"_s, u"Underline"_s, u"StrikeOut"_s};
    QStringList found;
    // Bit i stands for word i, so 5, with bits 0 and 2 set, gives "Bold Underline".
    for (int i = 0; i < words.size(); ++i)
        if (style & 1 << i)
            found += words[i];
    return found.join(u' ');
}

/// Brings a sign that begins a part of the lines into one column.
void align(QStringList &lines, const QString &sign)
{
    // Lines without the sign give -1 here and stay unchanged. With the sign at 10 in one line and
    // at 14 in another, the first gets 4 blanks before it.
    qsizetype column = 0;
    for (const QString &line : std::as_const(lines))
        column = std::max(column, line.indexOf(sign));
    for (QString &line : lines)
        if (const qsizetype place = line.indexOf(sign); place >= 0)
            line.insert(place, QString(column - place, u' '));
}

QString pageLine(const FormPage &page, bool hasResources)
{
    QString line = u"   "_s + UpperCaseLong(page.file);
    if (hasResources)
        line += u" RES:"_s + page.resource;
    QStringList blocks;
    for (const FormBlock &block : page.blocks)
        blocks += millimetres(block.top) + u' ' + millimetres(block.bottom);
    QStringList points;
    for (const double point : page.splitPoints)
        points += millimetres(point);
    if (!blocks.isEmpty())
        line += u"   <%1>"_s.arg(blocks.join(u'|'));
    if (!points.isEmpty())
        line += u"   [%1]"_s.arg(points.join(u' '));
    return line;
}
} // namespace

std::span<const FieldColumn> fieldColumns()
{
    return columns;
}

_TSetP fieldTable()
{
    constexpr int widest = 40; // on the screen
    _TSetP table;
    // Only FN, 60 wide, exceeds the limit and is given 40; the other columns are given 0.
    for (const FieldColumn &column : columns)
        table.AddField(column.name.toString(), column.caption.toString(), column.type, column.width,
                       column.decimals, column.width > widest ? widest : 0, column.options);
    return table;
}

void describeField(const _TSetP &form, int n, _TSetP &row)
{
    const PoleDesc &desc = form.GetDesc(n);
    const PrintAttr &print = form.GetPrint(n);
    QStringList options = {FieldOptionsText(desc.Options), FieldSignOptionsText(desc.SignOptions)};
    options.removeAll(QString());
    // One text for each column, in the order of the columns array. A colour of 255 becomes
    // "$000000FF".
    const QString texts[] = {
        desc.Name,
        desc.Caption,
        FieldFormatText(desc.format()),
        QString::number(print.Page),
        millimetres(print.X),
        millimetres(print.Y),
        QString::number(desc.FieldNr),
        QString::number(print.FontSize),
        print.FontName,
        styleText(print.FontStyle),
        u"$%1"_s.arg(print.FontColor, 8, 16, QChar(u'0')).toUpper(),
        millimetres(print.MaxW),
        millimetres(print.MaxH),
        QString::number(print.MinFS),
        options.join(u','),
    };
    row.ClearValues();
    for (int column = 0; column < int(std::size(texts)); ++column)
        row.SetText(column + 1, texts[column]);
}

QString fieldLine(const _TSetP &row)
{
    const auto text = [&](QStringView name) { return row.GetTrimText(row.FindField(name)); };
    QStringList print;
    // Empty cells stay as empty parts between the colons, so the parts after them keep their
    // places.
    for (const QStringView name :
         {u"Nstr", u"X", u"Y", u"NrPola", u"FS", u"FN", u"FSt", u"FC", u"Szer", u"Wys", u"FSMin"})
        print += text(name);
    // A bar in the caption would be read as its end, so it is replaced by a broken one.
    return u"   "_s + QStringList{text(u"idp"), text(u"Opis").replace(u'|', u'¦'), text(u"Format"),
                                  text(u"Opcje").toUpper(), print.join(u':')}
                          .join(u'|');
}

QStringList definitionHead(const _TSetP_BitMap &form)
{
    QStringList pages;
    for (const FormPage &page : form.pages)
        pages += pageLine(page, form.hasResources);
    // RES: comes first because the blanks put before it also move the "<" behind it.
    align(pages, u"RES:"_s);
    align(pages, u"<"_s);
    // The parser wants its first word at the very start of the first line and the size in the
    // second, so the remarks can't come earlier.
    return QStringList{u"OPIS_FORMULARZA: "_s + form.title,
                       u" Szerokość: %1 Wysokość: %2  DPI: %3"_s.arg(form.size.width())
                           .arg(form.size.height())
                           .arg(form.dpi)} +
           form.remarks + QStringList{u" Obraz:"_s} + pages +
           QStringList{form.fieldsLine.isEmpty() ? usualFieldsLine : form.fieldsLine};
}
