#include "printouts/change_notice.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "core/text_tools.h"
#include "parties/street.h"
#include "parties/title_creditor.h"
#include "print/line_painter.h"
#include "print/text_job.h"
#include "printouts/signatures.h"
#include "titles/title.h"

using namespace Qt::StringLiterals;

namespace
{
constexpr int lineWidth = 107;
constexpr int obligorWidth = 43; // of the box with his address, in which long lines run on
constexpr int nameWidth = 32;    // of a receivable

/// A name and its address, which a comma parts. Without one the whole stands in the first line.
QStringList twoLines(const QString &text)
{
    const qsizetype comma = text.indexOf(u',');
    return comma < 0 ? QStringList{text, {}}
                     : QStringList{text.first(comma).trimmed(), text.sliced(comma + 1).trimmed()};
}

QStringList creditorLines(const _WierzycielTW &creditor)
{
    QStringList lines;
    for (const QStringView field : {u"NazW1", u"NazW2", u"AdrW1", u"AdrW2", u"AdrW3"})
        if (const QString text = creditor.value(field); !text.isEmpty() || field != u"NazW2")
            lines += text;
    return lines;
}

/// Spouses who answer together have both their names, and one address when it is the same.
QStringList obligorLines(const _TW1 &title)
{
    const auto nameOf = [&](const QString &whose) {
        return QString(title.value(u"Ime"_s + whose) + u' ' + title.value(u"Naz"_s + whose))
            .trimmed();
    };
    const auto addressOf = [&](const QString &whose) {
        const QString town = title.value(u"mst"_s + whose);
        return QStringList{streetLine({title.value(u"ul"_s + whose), title.value(u"dom"_s + whose),
                                       title.value(u"lok"_s + whose), town},
                                      lineWidth),
                           QString(title.value(u"kodP"_s + whose) + u' ' + town).trimmed()};
    };
    const QString firm = title.value(u"Nazwa");
    if (title.obligorKind() >= ObligorKind::Partnership && !firm.isEmpty())
        return QStringList{firm} + addressOf({});
    QStringList lines{nameOf({})};
    const QStringList address = addressOf({});
    if (title.obligorKind() != ObligorKind::Couple)
        return lines + address;
    const QString spouse = u"2"_s;
    const QStringList other = addressOf(spouse);
    const bool livesElsewhere = !other.join(QString()).isEmpty() && other != address;
    if (livesElsewhere)
        lines += address;
    lines += nameOf(spouse);
    return lines + (livesElsewhere ? other : address);
}

QStringList wrapped(const QStringList &texts, int width)
{
    QStringList lines;
    for (const QString &text : texts)
        lines += wrapDescription(text, width);
    return lines;
}

QString amount(double value, int width)
{
    return FormatKwota(value, width);
}

QString textLine(const QString &text)
{
    QString line =
        u"|                                                               ||               "
        u"                         |"_s;
    PutAtColumn(text, line, 7);
    return line;
}

/// What is due stands after the last payment.
QStringList rowLines(const QStringList &texts, const NoticeRow &row)
{
    const qsizetype payments = qsizetype(row.payments.size());
    auto payment = row.payments.begin();
    QStringList lines;
    for (qsizetype i = 0; i < std::max(texts.size(), payments); ++i) {
        QString line = textLine(texts.value(i));
        if (i == 0)
            PutAtColumn(amount(row.amount, 13), line, 51);
        if (i < payments) {
            PutAtColumn(DateToTextDMY(payment->first), line, 68);
            PutAtColumn(u"(-)"_s + amount(payment->second, 11), line, 79);
            ++payment;
        }
        if (i == std::max<qsizetype>(payments - 1, 0))
            PutAtColumn(amount(row.due, 12), line, 94); // a payment ends at 92
        lines += line;
    }
    return lines;
}
} // namespace

_TDokumentZaw::_TDokumentZaw(const _TW1 &title, TitleChange change, const Terms &terms)
    : change_(std::move(change))
    , terms_(terms)
{
    const _TW1::Summary summary = title.CalcSummary();
    titleNumber_ = summary.number;
    titleDate_ = DateToTextDMY(summary.date);
    authority_ = twoLines(title.value(u"OE1")) + twoLines(title.value(u"OE2"));
    authority_.removeAll(QString());
    obligor_ =
        obligorLines(title) + QStringList{u"Tytuł: "_s + titleNumber_ + u" z dnia "_s + titleDate_};
    const auto isLeftOut = [&](const auto &payment) {
        return payment.first < terms_.PaidFrom || payment.first > terms_.PaidTo;
    };
    std::erase_if(change_.costs.payments, isLeftOut);
    for (NoticeRow &row : change_.rows)
        std::erase_if(row.payments, isLeftOut);
}

QString _TDokumentZaw::changeText() const
{
    const QString from = DateToText(terms_.PaidFrom);
    return u"wynikającej z jej "_s + (change_.isExtinguished() ? QString() : u"częściowego"_s) +
           (terms_.PaidFrom == terms_.PaidTo
                ? u" wygaśnięcia wskutek otrzymania wpłaty w dniu "_s + from
                : u" wygaśnięcia wskutek otrzymania wpłat w okresie: "_s + from + u" - "_s +
                      DateToText(terms_.PaidTo));
}

void _TDokumentZaw::printTable(_OZE &job) const
{
    const QString separator =
        u"|---------------------------------------------------------------||---------------"
        u"-------------------------|"_s;
    NoticeRow sum;
    const auto print = [&](const QStringList &texts, const NoticeRow &row, const QString &number) {
        QStringList lines = rowLines(texts, row);
        PutAtColumn(number.rightJustified(3), lines.first(), 2);
        lines += separator;
        constexpr int together = 6; // many payments may go on on the next page
        int keep = int(lines.size());
        for (const QString &line : std::as_const(lines))
            job.PrintText(line, std::min(keep--, together));
        sum.amount += row.amount;
        sum.due += row.due;
    };
    if (!IsZeroAmount(change_.costs.amount))
        print({u"Koszty upomnienia"_s}, change_.costs, {});
    int number = 0;
    for (const NoticeRow &row : change_.rows) {
        const QString name = KindText.isEmpty() ? row.description : KindText;
        QStringList texts = wrapDescription(name, nameWidth);
        // Beside a name that goes on below, the date stands in a column of its own.
        const qsizetype width = texts.size() > 1 ? nameWidth : 0;
        texts.first() = texts.first().leftJustified(width) + u' ' + DateToTextDMY(row.arose);
        print(texts, row, QString::number(++number));
    }
    QString total = u"                                  |    Razem(zł):               ||        "
                    u"                                |"_s;
    PutAtColumn(amount(sum.amount, 13), total, 51);
    PutAtColumn(amount(sum.due, 13), total, 93);
    job.PrintText(total, 2);
    job.PrintText(QString(34, u' ') + QString(lineWidth - 34, u'-'), 1);
}

QStringList _TDokumentZaw::PrintText(const QStringList &stamp, const _WierzycielTW &creditor) const
{
    const QString date = DateToText(change_.date);
    QStringList lines;
    for (qsizetype i = 0; i < stamp.size(); ++i)
        if (i != 1 || !stamp[i].trimmed().isEmpty()) // the second half of the office's name
            lines += stamp[i].leftJustified(lineWidth, u' ', true);
    if (lines.isEmpty())
        lines += QString(lineWidth, u' ');
    PutAtColumn(u"Data sporządzenia "_s + date, lines.first(), lineWidth - 30);
    lines += u"        "_s + terms_.Designation;
    for (const QString &text : authority_)
        lines += u"&|"_s + QString(35, u' ') + text;
    lines +=
        {u" "_s, u"&| ZAWIADOMIENIE O ZMIANIE NALEŻNOŚCI PIENIĘŻNEJ OBJĘTEJ TYTUŁEM WYKONAWCZYM"_s,
         u"  "_s + changeText(), u"  "_s + terms_.PaymentText, u" "_s};

    constexpr int creditorWidth = 46;
    const QStringList names = wrapped(creditorLines(creditor), creditorWidth);
    const QStringList obligor = wrapped(obligor_, obligorWidth - 1);
    lines +=
        u"  ------  Wierzyciel  ----------------------------          ---- Zobowiązany --------"_s +
        u"-------------------- "_s;
    for (qsizetype i = -1; i < qMax(names.size(), obligor.size()); ++i)
        lines += u" |  %1|        |  %2|"_s.arg(names.value(i), -creditorWidth)
                     .arg(obligor.value(i), -obligorWidth);
    lines +=
        u"  ------------------------------------------------          ------------------------"_s +
        u"--------------------- "_s;

    const QString title = titleNumber_ + u" z dnia "_s + titleDate_;
    lines += QString();

    QStringList printed;
    _OZE job(printed, {}, lineWidth);
    job.LinesPerPage = linesOnPaper(lineWidth);
    for (const QString &line : std::as_const(lines))
        job.EmitLine(line);
    job.PageHeader = lines; // it stands on the first page, the headings of the columns on all
    job.ColumnHeader = {u" ---------------------------------------------------------------  "
                        u"---------------------------------------- "_s};
    QString heading =
        u"|  Nr |  Tytuł wykonawczy:  %1||   Zaliczenia wpłat      |  Należności  |"_s;
    constexpr int titleWidth = 36;
    for (const QString &part : wrapDescription(title, titleWidth)) {
        job.ColumnHeader += heading.arg(part, -titleWidth);
        heading = u"|     |                     %1||                         |              |"_s;
    }
    job.ColumnHeader += {
        u"| poz.|---------------------------------------------------------||"
        u"-------------------------| wg stanu  na |"_s,
        u"|     |     Należność         / data powstania   |   K w o t a  ||    Data    |   Kwota  "
        u"  |  %1  |"_s.arg(date, -10),
        QString(lineWidth, u'-')};
    job.PrintColumnHeader(false);
    printTable(job);
    job.ColumnHeader.clear();
    constexpr int emptyLinesBefore = 3;
    PrintSignatures(job, emptyLinesBefore);
    return printed;
}
