#include "printouts/change_notice.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "core/text_tools.h"
#include "parties/street.h"
#include "parties/title_creditor.h"
#include "print/line_painter.h"
#include "print/text_job.h"
#include "printouts/signatures.h"
#include "rn/benefit_period.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"
#include "rn/reminder_costs.h"
#include "rn/settlement.h"
#include "titles/title.h"

#include <algorithm>
#include <cmath>
#include <limits>

using namespace Qt::StringLiterals;

namespace
{
constexpr int lineWidth = 107;
constexpr int obligorWidth = 43; // of the box with his address
constexpr int nameWidth = 32;    // of a receivable

/// What is due of a receivable, and what was paid on it in the period.
void addReceivable(NoticeRow &row, const Settlement &settlement, int number,
                   const _TDokumentZaw::Terms &terms)
{
    const Receivable &receivable = settlement.document.receivables[size_t(number - 1)];
    row.description = StripMarkers(receivable.OpisN).trimmed();
    row.due += receivable.result.principalDue;
    row.interestDue += receivable.result.interestDue;
    for (const ZapRec &entry : settlement.ledger) {
        if (entry.kind != ZapKind::PrincipalPaid || entry.IdN != number ||
            entry.paid < terms.PaidFrom || entry.paid > terms.PaidTo)
            continue;
        row.paid += entry.amount;
        row.paidOn = std::max(row.paidOn, entry.paid);
    }
}

bool isOfPosition(const Receivable &receivable, const TitlePosition &position, int benefitKind)
{
    if (!IsKindNG(GetKindCode(receivable.OpisN)))
        return false;
    if (position.interestFrom != 0)
        return NextDay(receivable.TerZ) == position.interestFrom;
    const PackedDate from = GetBenefitPeriod(receivable.TerZ, benefitKind).from;
    return from == 0 ? position.periodFrom == 0 : from == position.periodFrom;
}

/// What was due of each receivable on the day of the title.
std::vector<double> dueOn(PackedDate day, const Settlement &settlement)
{
    std::vector<double> due;
    for (const Receivable &receivable : settlement.document.receivables)
        due.push_back(receivable.result.principalDue);
    for (const ZapRec &entry : settlement.ledger) {
        const bool isPaid =
            entry.kind == ZapKind::PrincipalPaid || entry.kind == ZapKind::Prepayment;
        if ((isPaid && entry.paid > day) ||
            (entry.kind == ZapKind::WriteOff && entry.receivableBooked > day))
            due[size_t(entry.IdN - 1)] += entry.amount;
    }
    return due;
}

/// The receivables from which the positions were made, by their row from 1; 0 where there is none.
/// Of several that match, the one whose amount is nearest: what had been paid before isn't in the
/// title.
std::vector<int> receivablesOf(const _TW1 &title, const Settlement &settlement)
{
    const std::vector<Receivable> &receivables = settlement.document.receivables;
    const std::vector<double> due = dueOn(title.CalcSummary().date, settlement);
    const int benefit = CalcCode::of(settlement.document.header.KWF).benefitKind;
    std::vector<int> numbers;
    std::vector<bool> isTaken(receivables.size());
    for (const TitlePosition &position : title.Positions) {
        int nearest = 0;
        double difference = std::numeric_limits<double>::max();
        for (size_t i = 0; i < receivables.size(); ++i) {
            const double other = std::abs(due[i] - position.amount);
            if (isTaken[i] || other >= difference ||
                !isOfPosition(receivables[i], position, benefit))
                continue;
            nearest = int(i) + 1;
            difference = other;
        }
        if (nearest > 0)
            isTaken[size_t(nearest - 1)] = true; // two of one month are two positions
        numbers.push_back(nearest);
    }
    return numbers;
}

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
                                      obligorWidth),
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

QString rowLine(const QString &text, const NoticeRow &row)
{
    QString line = textLine(text);
    PutAtColumn(amount(row.amount, 13), line, 51);
    PutAtColumn(amount(row.due, 13), line, 93);
    if (row.paid > leastAmount) {
        PutAtColumn(DateToTextDMY(row.paidOn), line, 68);
        PutAtColumn(u"(-)"_s + amount(row.paid, 11), line, 79);
    }
    return line;
}
} // namespace

_TDokumentZaw::_TDokumentZaw(const _TW1 &title, const Settlement &settlement, const _UPO &reminder,
                             const Terms &terms)
    : NoticeDate(settlement.date)
    , terms_(terms)
{
    const _TW1::Summary summary = title.CalcSummary();
    titleNumber_ = summary.number.left(20);
    titleDate_ = DateToTextDMY(summary.date);
    authority_ = twoLines(title.value(u"OE1")) + twoLines(title.value(u"OE2"));
    authority_.removeAll(QString());
    obligor_ =
        obligorLines(title) + QStringList{u"Tytuł: "_s + titleNumber_ + u" z dnia "_s + titleDate_};

    const std::vector<int> numbers = receivablesOf(title, settlement);
    for (size_t n = 0; n < numbers.size(); ++n) {
        const TitlePosition &position = title.Positions[n];
        NoticeRow &row =
            Rows.emplace_back(NoticeRow{.arose = position.periodFrom, .amount = position.amount});
        if (numbers[n] > 0)
            addReceivable(row, settlement, numbers[n], terms);
    }
    int number = 0;
    for (const Receivable &row : settlement.document.receivables) {
        ++number;
        if (IsKindMarked(GetKindCode(row.OpisN)))
            addReceivable(costs, settlement, number, terms);
    }
    costs.amount = summary.reminderCosts;
    const CostsDue due = costsDueOf(settlement.document, reminder);
    costs.due = due.areKnown ? due.amount : costs.amount; // typed ones were paid by nobody
}

double _TDokumentZaw::interestDue() const
{
    double due = costs.interestDue;
    for (const NoticeRow &row : Rows)
        due += row.interestDue;
    return due;
}

bool _TDokumentZaw::FullyExtinguished() const
{
    double due = costs.due + interestDue();
    for (const NoticeRow &row : Rows)
        due += row.due;
    return IsZeroGrosz(due);
}

QString _TDokumentZaw::changeText() const
{
    const QString from = DateToText(terms_.PaidFrom);
    return u"wynikającej z jej "_s + (FullyExtinguished() ? QString() : u"częściowego"_s) +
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
        QStringList lines{rowLine(texts.first(), row)};
        PutAtColumn(number.rightJustified(3), lines.first(), 2);
        for (const QString &text : texts.sliced(1))
            lines += textLine(text);
        lines += separator;
        int keep = int(lines.size());
        for (const QString &line : std::as_const(lines))
            job.PrintText(line, keep--);
        sum.amount += row.amount;
        sum.due += row.due;
    };
    if (!IsZeroAmount(costs.amount) || !IsZeroAmount(costs.due))
        print({u"Koszty upomnienia"_s}, costs, {});
    int number = 0;
    for (const NoticeRow &row : Rows) {
        const QString name = KindText.isEmpty() ? row.description : KindText;
        QStringList texts = wrapDescription(name, nameWidth);
        texts.first() = texts.first().trimmed() + u' ' + DateToTextDMY(row.arose);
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
    const QString date = DateToText(NoticeDate);
    QStringList lines;
    for (const QString &text : stamp)
        lines += text.leftJustified(lineWidth, u' ', true);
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
    job.ColumnHeader = {
        u" ---------------------------------------------------------------  "
        u"---------------------------------------- "_s,
        u"|  Nr |  Tytuł wykonawczy:  "_s + title.leftJustified(36, u' ', true) +
            u"||   Zaliczenia wpłat      |  Należności  |"_s,
        u"| poz.|---------------------------------------------------------||"
        u"-------------------------| wg stanu  na |"_s,
        u"|     |     Należność         / data powstania   |   K w o t a  ||    Data    |   Kwota  "
        u"  |  %1  |"_s.arg(date, -10),
        QString(lineWidth, u'-')};
    job.PrintColumnHeader(false);
    printTable(job);
    job.ColumnHeader.clear();
    if (!IsZeroGrosz(interestDue())) // which the table doesn't have
        job.PrintText(u"  Ponadto należne są odsetki, na dzień %1: %2 zł"_s.arg(
                          date, FormatKwota12(interestDue()).trimmed()),
                      1);
    constexpr int emptyLinesBefore = 3;
    PrintSignatures(job, emptyLinesBefore);
    return printed;
}
