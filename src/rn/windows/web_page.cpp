// "TBtnHTML": the table of receivables as a web page, with what the settlement comes to above it.
#include "core/document_formats.h"
#include "core/result_sums.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"
#include "rn/windows/rn_form.h"

#include <QStandardPaths>

using namespace Qt::StringLiterals;

static QStringList sumLines(const std::vector<Receivable> &rows)
{
    using Result = ReceivableResult;
    const double charged = sumOf(rows, &Result::interestCharged);
    const double paid = sumOf(rows, &Result::principalPaid);
    const double due = sumOf(rows, &Result::principalDue);
    const double writtenOff = sumOf(rows, &Result::principalWrittenOff);
    const double interestWrittenOff = sumOf(rows, &Result::interestWrittenOff);
    const auto line = [](const QString &label, double sum) {
        const QString amount = FormatKwota12(sum);
        return label + amount.trimmed().rightJustified(amount.size(), u'.');
    };
    // What falls due later, or is marked, is in none of these sums.
    QStringList lines = {line(u"Należności (NG+KU)......."_s, paid + due + writtenOff),
                         line(u"Odsetki należne.........."_s, charged),
                         line(u"Ogółem należności........"_s, charged + paid + due + writtenOff)};
    if (!IsZeroAmount(writtenOff + interestWrittenOff))
        lines += line(u"Ogółem odpisy............"_s, writtenOff + interestWrittenOff);
    return lines << line(u"Ogółem wpłaty rozliczone."_s, paid + sumOf(rows, &Result::interestPaid))
                 << line(u"Należności do zapłacenia."_s, due + sumOf(rows, &Result::interestDue));
}

static void TBtnHTMLClick(ReceivablesWindow &window)
{
    const RnDocument document = window.document().shown();
    const RnHeader &header = document.header;
    QStringList lines = {u"Dokument: "_s + header.NazDok,
                         u"Stan należności na dzień: "_s + DateToText(header.DtBr),
                         QString(32, QChar::Nbsp) + window.resultLines().whole};
    lines += sumLines(document.receivables);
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
