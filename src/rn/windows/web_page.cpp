// "TBtnHTML": the table of receivables as a web page, with what the settlement comes to above it.
#include "core/document_formats.h"
#include "core/money.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"
#include "rn/windows/rn_form.h"

#include <QStandardPaths>

using namespace Qt::StringLiterals;

static QStringList sumLines(const EntryTable &table)
{
    const auto line = [&](const QString &label, std::initializer_list<QStringView> columns) {
        double sum = 0;
        for (const QStringView column : columns)
            sum += table.total(column);
        const QString amount = FormatKwota12(sum);
        return label + amount.trimmed().rightJustified(amount.size(), u'.');
    };
    QStringList lines = {
        line(u"Należności (NG+KU)......."_s, {u"kwtN"}),
        line(u"Odsetki należne.........."_s, {u"kwt8"}),
        line(u"Ogółem należności........"_s, {u"kwt8", u"kwt1", u"kwt3", u"kwt9"})};
    if (!IsZeroAmount(table.total(u"kwt9") + table.total(u"kwt10")))
        lines += line(u"Ogółem odpisy............"_s, {u"kwt9", u"kwt10"});
    return lines << line(u"Ogółem wpłaty rozliczone."_s, {u"kwt1", u"kwt2"})
                 << line(u"Należności do zapłacenia."_s, {u"kwt3", u"kwt4"});
}

static void TBtnHTMLClick(ReceivablesWindow &window)
{
    const RnHeader header = window.document().shown().header;
    QStringList lines = {u"Dokument: "_s + header.NazDok,
                         u"Stan należności na dzień: "_s + DateToText(header.DtBr),
                         QString(32, QChar::Nbsp) + window.resultLines().whole};
    lines += sumLines(window.form().TabN());
    lines += u"Kalkulator VELT"_s;

    const QString name = window.session().name();
    window.form().TabN().grid().ExportHTML(
        window.services().prompter,
        {.lines = lines,
         .rowNumbers = true,
         .sums = true,
         .folder = QStandardPaths::writableLocation(QStandardPaths::DesktopLocation),
         .name = name.contains(u"nowy") ? u"CLC"_s : name});
}

void addWebPage(ReceivablesWindow &window)
{
    window.commands().setRoutine(u"TBtnHTML"_s, [&window] { TBtnHTMLClick(window); });
}
