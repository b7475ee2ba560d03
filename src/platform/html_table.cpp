#include "platform/html_table.h"

#include "core/field_set.h"
#include "core/windows1250.h"

using namespace Qt::StringLiterals;

static constexpr auto font = "<font face=\"Courier New\" size=\"2\">"_L1;

void _HTML::WriteHead(const QString &title)
{
    const QString shown = title.toHtmlEscaped();
    writeLine(u"<HTML>"_s);
    writeLine(u"<HEAD>"_s);
    writeLine(u"<TITLE>"_s + shown + u"</TITLE>"_s);
    writeLine(u"<META http-equiv=Content-Type content=\"text/html; charset=windows-1250\">"_s);
    writeLine(u" <style>"_s);
    writeLine(u"td {padding: 2px 2px;}"_s);
    writeLine(u"td {height:  10px ;}"_s);
    writeLine(u"</style> "_s);
    writeLine(u"</HEAD>"_s);
    writeLine(u"<BODY >"_s + font);
    writeLine(u"<H2><CENTER>"_s + shown + u"</CENTER></H2>"_s);
}

void _HTML::WriteParagraph(const QString &text)
{
    writeLine(u"<p style=\"line-height: 0.1cm; \">"_s + text.toHtmlEscaped() + u"</p>"_s);
}

void _HTML::WriteHeaderRow(bool rowNumbers, const _TSetP &fields)
{
    writeLine(u"<table border=1 cellspacing=\"0\" cellpadding=\"1\" > "_s);
    writeLine(u"<tr>"_s);
    if (rowNumbers)
        writeLine(u"<th>   Lp. </th>"_s);
    for (int n = 1; n <= fields.Count(); ++n)
        writeLine(u"<th>"_s + fields.GetCaption(n).toHtmlEscaped() + u"</th>"_s);
    writeLine(u"</tr>"_s);
}

void _HTML::WriteRow(const QString &prefix, const _TSetP &fields, const QString &colour)
{
    writeLine(u"<tr bgcolor=\""_s + colour.toHtmlEscaped() + u"\">"_s);
    if (!prefix.isEmpty())
        writeNumberCell(prefix);
    for (int n = 1; n <= fields.Count(); ++n) {
        switch (fields.GetDesc(n).ValueType) {
        case ValueType::S:
            writeLine(u"<td  >"_s + font + fields.GetText(n).toHtmlEscaped() + u"</font></td>"_s);
            break;
        case ValueType::I:
        case ValueType::F:
        case ValueType::D:
        case ValueType::ZD:
        case ValueType::LI: writeNumberCell(fields.GetText(n)); break;
        default: // dates and codes; a code of 0 is none
            writeLine(u"<td ><pre>"_s + font + fields.GetNonZeroText(n).trimmed().toHtmlEscaped() +
                      u"</font></pre></td>"_s);
        }
    }
    writeLine(u"</tr>"_s);
}

void _HTML::EndTable()
{
    writeLine(u"</table>"_s);
}

void _HTML::WriteFooter(const QString &text)
{
    writeLine(u"<HR>"_s);
    writeLine(text.toHtmlEscaped());
    writeLine(u"</FONT></BODY>"_s);
    writeLine(u"</HTML>"_s);
}

QString _HTML::fileName(const QString &name)
{
    return name.endsWith(".HTM"_L1, Qt::CaseInsensitive) ? name : name + u".HTM"_s;
}

void _HTML::writeNumberCell(const QString &text)
{
    writeLine(u"<td align=right ><pre>"_s + font + text.toHtmlEscaped() + u"</font></pre></td>"_s);
}

/// A character that Windows-1250 doesn't have is written by its number.
void _HTML::writeLine(const QString &html)
{
    for (const char32_t character : html.toUcs4()) {
        const auto byte =
            character < 0x10000 ? Windows1250::byteOf(QChar(char16_t(character))) : std::nullopt;
        if (byte)
            page_ += char(*byte);
        else
            page_ += "&#" + QByteArray::number(uint(character)) + ';';
    }
    page_ += "\r\n";
}
