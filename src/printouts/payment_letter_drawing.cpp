// The reminder and the payment demand as they are printed, on A4 in portrait.
#include "core/document_formats.h"
#include "printouts/amount_texts.h"
#include "printouts/framed_header.h"
#include "printouts/payment_letter.h"
#include "printouts/signatures.h"
#include "printouts/template_text.h"
#include "printouts/text_line.h"

#include <QScopedValueRollback>

using namespace Qt::StringLiterals;

namespace
{

constexpr double lineStep = 4;
constexpr double interestX = 146;
constexpr double lastColumn = 190;

constexpr HeaderCell demandHeader[] = {
    {0, 8, 0, 10, u"Lp."},
    {8, interestX, 0, 5, u"N A L E Ż N O Ś C I"},
    {8, 99, 5, 10, u"Symbol i opis należności"},
    {99, 125, 5, 10, u"Kwota (zł)"},
    {125, interestX, 5, 10, u"Termin zapł."},
    {interestX, lastColumn, 0, 5, u"Odsetki za czas opóźnienia"},
    {interestX, 167, 5, 10, u"do dnia"},
    {167, lastColumn, 5, 10, u"Kwota (zł)"},
};

std::vector<HeaderCell> reminderHeader(const QString &interestHeading)
{
    std::vector<HeaderCell> cells = {
        {0, 8, 0, 15, u"Lp."},
        {8, interestX, 0, 5, u"N A L E Ż N O Ś Ć    P I E N I Ę Ż N A"},
        {8, 99, 5, 15, u"Rodzaj i okres którego dotyczy"},
        {99, 125, 5, 15, u"Kwota (zł)"},
        {125, interestX, 5, 15, u"Termin zapłaty"}};
    if (!interestHeading.isEmpty())
        cells.push_back({interestX, lastColumn, 0, 15, interestHeading});
    return cells;
}

QString interestHeading(const _TDokumentUPO &letter)
{
    if (!letter.showsInterest())
        return {};
    return u"Odsetki %1 z tytułu niezapłacenia należności w terminie naliczone na dzień: %2"_s.arg(
        letter.interestName(), letter.date);
}

/// The fields of a row, in both letters. The header of a reminder says for all rows until when the
/// interest is charged.
enum : int { Number = 1, Description, Amount, DueDate, InterestTo, Interest };
struct Column {
    const char16_t *caption;
    double x;
    double width;
};
constexpr Column reminderColumns[] = {{u"Lp<", 1, 6},
                                      {u"Opis", 9, 89},
                                      {u"Kwota<", 100, 24},
                                      {u">Termin zapł<", 126, 19},
                                      {u"Odsetki do", interestX, 1},
                                      {u"Odsetki<", 153, 30}};
constexpr Column demandColumns[] = {{u"Lp<", 1, 6},
                                    {u"Opis", 9, 89},
                                    {u"Kwota<", 100, 24},
                                    {u">Termin zapł<", 126, 19},
                                    {u">Data odsetki do<", 147, 19},
                                    {u"Odsetki<", 168, 20.5}};

} // namespace

/// Draws one letter.
class _TDokumentUPO::DrawnForm
{
public:
    DrawnForm(const _TDokumentUPO &letter, _OZE_Graphics &job)
        : letter_(letter)
        , job_(job)
        , heading_(interestHeading(letter))
        , small_(job.DefaultFont)
        , large_(small_.resized(10).bold())
        , row_(rowLayout())
        , rules_(_TSetP::CreateForPrint())
    {
        if (letter.isDemand) {
            addText(rules_, {}, small_, u"Należności"_s, {.MaxW = interestX});
            addText(rules_, {}, small_, u"|Odsetki"_s,
                    {.X = interestX, .MaxW = lastColumn - interestX});
        }
    }
    ~DrawnForm()
    {
        job_.OnDocHeader = {};
        job_.OnColumnHeader = {};
    }
    Q_DISABLE_COPY_MOVE(DrawnForm)

    void draw()
    {
        job_.LineSpacing = MMToDots(0.7);
        job_.TableTitle = letter_.title();
        if (!letter_.showsInterest())
            job_.TableWidth = interestX;
        job_.OnDocHeader = [this] { drawHeader(); };
        job_.OnColumnHeader = [this] {
            if (letter_.isDemand)
                drawFramedHeader(job_, demandHeader, small_);
            else
                drawFramedHeader(job_, reminderHeader(heading_), small_);
        };
        if (!drawRows())
            return;
        drawSums();
        drawClosing();
    }

private:
    _TSetP rowLayout() const
    {
        _TSetP layout = _TSetP::CreateForPrint();
        for (const Column &column : letter_.isDemand ? demandColumns : reminderColumns)
            addText(layout, {}, small_, QString::fromUtf16(column.caption),
                    {.X = column.x, .MaxW = column.width});
        return layout;
    }

    // --- Above the table

    void drawHeader()
    {
        const QScopedValueRollback spacing(job_.LineSpacing, textSpacing());
        const double stampWidth = drawStamp(job_, letter_.drawnStamp);
        job_.SetYMM(lineStep * double(letter_.drawnStamp.size() + 1));
        if (letter_.isDemand)
            drawDemandHeader(stampWidth);
        else
            drawReminderHeader();
        job_.SkipY(2);
        PrintTemplateGraphic(job_, letter_.opening, {}, textWidth());
        job_.SkipY(0.5);
    }

    /// Lines of text stand closer than those of the table.
    int textSpacing() const { return MMToDots(lineStep) - small_.lineHeight(); }
    double textWidth() const { return letter_.isDemand ? 160 : 180; }

    void drawReminderHeader()
    {
        constexpr double left = 70;
        constexpr double obligorX = 90;
        drawLine(job_, job_.GetYMM(),
                 TextLine(left)
                     .add(u"U P O M N I E N I E   Nr: "_s, large_)
                     .add(letter_.number, large_, 2));
        drawLine(job_, job_.GetYMM(),
                 TextLine(left).add(u"z dnia: "_s, small_).add(letter_.date, small_.bold(), 2));
        job_.SkipY(4);
        drawLine(
            job_, job_.GetYMM(),
            TextLine(0).addCell(u"Wierzyciel:"_s, small_, obligorX).add(u"Zobowiązany:"_s, small_));
        job_.SkipY(3);
        QStringList obligor = letter_.obligor;
        if (!letter_.pesel.isEmpty())
            obligor += u"Nr PESEL:   "_s + letter_.pesel;
        QStringList creditor = letter_.creditor;
        creditor.removeAll(QString());
        for (qsizetype n = 0; n < std::max(creditor.size(), obligor.size()); ++n)
            drawLine(job_, job_.GetYMM(),
                     TextLine(0)
                         .addCell(creditor.value(n), small_, obligorX - 5)
                         .addCell(obligor.value(n), small_.bold(), lastColumn - obligorX, 5));
    }

    void drawDemandHeader(double stampWidth)
    {
        constexpr double dateX = 145;
        constexpr double obligorX = 60;
        const auto titleAt = [this](double x) {
            return TextLine(x)
                .add(u"WEZWANIE DO ZAPŁATY   Nr: "_s, large_)
                .add(letter_.number, large_, 2);
        };
        const double width = titleAt(0).end(); // both may be long
        drawLine(job_, job_.GetYMM(),
                 titleAt(std::clamp(lastColumn - width, 0.0, stampWidth + 10)));
        drawLine(job_, job_.GetYMM(),
                 TextLine(dateX)
                     .add(u"data wystawienia: "_s, small_)
                     .add(letter_.date, small_.bold(), 2));
        job_.SkipY(8);
        drawLine(job_, job_.GetYMM(), TextLine(obligorX).add(u"Dłużnik:"_s, small_));
        job_.SkipY(3);
        for (const QString &line : letter_.obligor)
            drawLine(job_, job_.GetYMM(),
                     TextLine(obligorX).addCell(line, small_.bold(), lastColumn - obligorX));
    }

    // --- The table

    void setAmounts(_TSetP &layout, double amount, double interest) const
    {
        layout.SetText(Amount, FormatKwota(amount, 13));
        if (letter_.showsInterest())
            layout.SetText(Interest, FormatKwota(interest, 13));
    }

    void fill(const Row &row, int number)
    {
        row_.SetText(Number, u"%1."_s.arg(number, 2));
        row_.SetText(Description, row.description);
        row_.SetText(DueDate, row.dueDate);
        if (letter_.isDemand)
            row_.SetText(InterestTo, row.interestTo);
        setAmounts(row_, row.amount, row.interest);
    }

    /// False when the printout is to be stopped.
    bool drawRows()
    {
        int number = 0;
        for (const Row &row : letter_.rows) {
            fill(row, ++number);
            const int page = job_.PageNo;
            job_.keepTogether([&] {
                job_.DrawRule(RuleKind::Dotted);
                job_.DrawRow(row_, &rules_);
                if (&row == &letter_.rows.back())
                    drawSums();
            });
            if (job_.PageNo == page)
                job_.DrawRule(RuleKind::Dotted);
            if (!job_.PrintRecord(row_, &rules_))
                return false;
        }
        return true;
    }

    // --- What stays with the last row

    void drawSums()
    {
        job_.DrawRule(RuleKind::Heavy);
        _TSetP sums = rowLayout();
        sums.SetCaption(Description, u"Opis<");
        sums.SetText(Description, u"R a z e m  (zł):     "_s);
        setAmounts(sums, letter_.amount, letter_.interest);
        job_.DrawRow(sums);
        if (letter_.isDemand)
            drawToPay();
    }

    void drawToPay()
    {
        constexpr double left = 40;
        const QString text =
            letter_.namesInterest ? u"Łącznie z odsetkami do zapłaty:"_s : u"Suma do zapłaty:"_s;
        job_.SkipY(4);
        drawLine(job_, job_.GetYMM(),
                 TextLine(left)
                     .add(text, small_)
                     .add(FormatKwotaZl(letter_.toPay(), 13).trimmed(), small_.bold(), 2));
        job_.SkipY(3);
    }

    // --- Below the table: long instructions go on on the next page

    /// A justified line and one that ends in a colon belong to the next. The last two stay
    /// together: nobody signs an empty page.
    QList<QStringList> closingParagraphs() const
    {
        QList<QStringList> paragraphs(1);
        qsizetype left = letter_.closing.size();
        for (const QString &line : letter_.closing) {
            paragraphs.last() += line;
            const bool goesOn = line.startsWith(u'~') || line.trimmed().endsWith(u':');
            if (--left > 1 && !goesOn)
                paragraphs += QStringList();
        }
        return paragraphs;
    }

    void drawClosing()
    {
        const QScopedValueRollback spacing(job_.LineSpacing, 0);
        QList<QStringList> paragraphs = closingParagraphs();
        const QStringList last = paragraphs.takeLast();
        for (const QStringList &paragraph : std::as_const(paragraphs))
            drawOnPage([&] { PrintTemplateGraphic(job_, paragraph, {}, textWidth()); });
        drawOnPage([&] {
            PrintTemplateGraphic(job_, last, {}, textWidth());
            if (letter_.isDemand)
                PrintSignaturesGraphic(job_, 3);
            else
                PrintSignerGraphic(job_, 10);
            constexpr double besideSigner = 2.5; // on the line of the caption
            job_.SkipY(-besideSigner);
            job_.PrintSmallNote(letter_.note);
            job_.SkipY(besideSigner);
        });
    }

    void drawOnPage(const std::function<void()> &draw)
    {
        if (!job_.FitsOnPage(job_.heightOf(draw))) {
            job_.NewPage();
            drawPageLine(job_);
            job_.SkipY(lineStep);
        }
        draw();
    }

    const _TDokumentUPO &letter_;
    _OZE_Graphics &job_;
    const QString heading_;
    const PaperFont small_;
    const PaperFont large_;
    _TSetP row_;
    _TSetP rules_; ///< the one down the table of a demand
};

void _TDokumentUPO::PrintGraphic(_OZE_Graphics &job) const
{
    if (!rows.empty())
        DrawnForm(*this, job).draw();
}
