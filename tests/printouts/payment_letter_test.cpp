#include "attachments/reminder.h"
#include "core/document_formats.h"
#include "core/line_reader.h"
#include "core/text_tools.h"
#include "harness/harness.h"
#include "parties/title_creditor.h"
#include "print/test_print_ui.h"
#include "printouts/payment_letter.h"
#include "printouts/sample_statement.h"
#include "rn/calc_code.h"

using namespace Qt::StringLiterals;

/// The reminder and the payment demand, as a debtor gets them.
class PaymentLetterTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init();
    void isReadAsText_data();
    void isReadAsText();
    void namesTheInterest_data();
    void namesTheInterest();
    void threatensWithNoInterestThatIsNotCharged();
    void namesTheBenefit();
    void staysAsItWasMade();
    void isPrinted_data() { isReadAsText_data(); }
    void isPrinted();
    void fillsItsPages();
    void takesASecondSheetForWholeParagraphs();
    void nothingIsCutOff();
    void keepsWhatIsOwedAndByWhom();

private:
    _TDokumentUPO letter(const QString &code, int months) { return letter(code, months, code); }
    /// Of a document that has another code by now.
    _TDokumentUPO letter(const QString &code, int months, const QString &now)
    {
        RnDocument document = samples_.rents(months, 1);
        document.header.KWF = code;
        if (months > 3)
            document.receivables.back().OpisN = description_;
        ReminderRow row;
        row.Dluz = u"Jan Kowalski"_s;
        row.Adr1 = u"ul.Lipowa 14/12"_s;
        row.Adr2 = u"99-999 Przykładów"_s;
        row.Pesel = u"44051401458"_s;
        row.NrUPO = u"GK.3141.12.2022"_s;
        row.dtUPO = PackDate(2026, 5, 18);
        row.KU = 11.60;
        row.NrDecUZ = u"GK.3140.5.2022"_s;
        row.DtDecUZ = PackDate(2022, 3, 1);
        const auto kind = CalcCode::of(code).funds == FundMode::CP ? ReminderKind::PaymentDemand
                                                                   : ReminderKind::Reminder;
        for (Receivable &owed : document.receivables)
            owed.OpisN += marks_;
        RnHeader present;
        present.KWF = now;
        return {makeReminder(samples_.settled(document, row.dtUPO), kind, row), present, creditor_,
                samples_.program, samples_.printouts};
    }
    static QList<PrintedPage> pagesOf(const _TDokumentUPO &letter)
    {
        TestPrintUi ui;
        PrintTarget target;
        return PrintDrawing(ui, letter.printout().drawing, target) ? ui.pages()
                                                                   : QList<PrintedPage>();
    }
    static QString printed(const _TDokumentUPO &letter)
    {
        QString text;
        for (const PrintedPage &page : pagesOf(letter))
            text += words(page.lines());
        return text;
    }
    /// Without blanks, which are spread where lines are justified, and the marks that ask for it.
    static QString words(const QStringList &lines)
    {
        return lines.join(QString()).remove(u' ').remove(u'~');
    }

    SampleDocuments samples_;
    _WierzycielTW creditor_;
    QString description_;
    QString marks_; ///< of all receivables
};

void PaymentLetterTest::init()
{
    description_ = u"<NG> Rozliczenie wody i ogrzewania za sezon grzewczy"_s;
    samples_.printouts.ReminderStampLines = {u"Gmina Przykładów"_s, u"ul.Ratuszowa 1"_s,
                                             u"99-999 Przykładów"_s};
    samples_.printouts.UserAccount.SetAccount(u"Bank Przykładowy"_s, {}, {},
                                              u"PL61109010140000071219812874"_s);
    marks_.clear();
    creditor_ = {};
    creditor_.fields.ReadValuesLine(u"NazW1|Wójt Gminy Przykładów|AdrW1|ul. Ratuszowa 1|AdrW2|"
                                    "99-999 Przykładów|kasa|pokój 5, w godzinach 8.00 - 14.00|");
}

void PaymentLetterTest::isReadAsText_data()
{
    QTest::addColumn<QString>("code");
    QTest::addColumn<QString>("file");
    QTest::newRow("reminder") << u"US1K00"_s << u"reminder"_s;
    QTest::newRow("payment demand") << u"US2K20"_s << u"payment_demand"_s;
}

void PaymentLetterTest::isReadAsText()
{
    QFETCH(QString, code);
    QFETCH(QString, file);
    QString text;
    for (const QString &line : letter(code, 4).PrintText())
        text += StripTrailingBlanks(line) + u'\n';
    QCOMPARE(text, QString::fromUtf8(testData(qPrintable(file + u".txt"_s))));
}

void PaymentLetterTest::namesTheInterest_data()
{
    QTest::addColumn<QString>("code");
    QTest::addColumn<QString>("heading");
    QTest::addColumn<QString>("drawnHeading");
    QTest::addColumn<QString>("closing");

    QTest::newRow("none") << u"NO1K00"_s << QString() << QString()
                          << u"Kwoty powyżej wykazanych należności należy wpłacić"_s;
    QTest::newRow("statutory") << u"US1K00"_s << u"| Odsetki ustawowe za opóźnie- |"_s
                               << u"Odsetki ustawowe za opóźnienie"_s
                               << u"stawek odsetek ustawowych za opóźnienie od dnia 2026.05.19"_s;
    QTest::newRow("taxes") << u"PD1K00"_s << u"|     Odsetki za zwłokę        |"_s
                           << u"Odsetki za zwłokę"_s
                           << u"stawek odsetek za zwłokę od dnia 2026.05.19"_s;
    QTest::newRow("taxes in whole złote")
        << u"PZ1K00"_s << u"|     Odsetki za zwłokę        |"_s << u"Odsetki za zwłokę"_s
        << u"stawek odsetek za zwłokę od dnia 2026.05.19"_s;
    QTest::newRow("agreed") << u"MX1K00"_s << u"|     Odsetki za opóźnienie    |"_s
                            << u"Odsetki za opóźnienie"_s
                            << u"stawek odsetek za opóźnienie od dnia 2026.05.19"_s;
}

void PaymentLetterTest::namesTheInterest()
{
    QFETCH(QString, code);
    QFETCH(QString, heading);
    QFETCH(QString, drawnHeading);
    QFETCH(QString, closing);
    const _TDokumentUPO reminder = letter(code, 4);
    const QStringList text = reminder.PrintText();
    const QString page = printed(reminder);
    QCOMPARE(text.filter(u"Odsetki "_s).size(), heading.isEmpty() ? 0 : 1);
    QCOMPARE(text.filter(heading).isEmpty(), false);
    QCOMPARE(page.contains(u"Odsetki"_s), !drawnHeading.isEmpty());
    QVERIFY(page.contains(words({drawnHeading})));
    QVERIFY(words(text).contains(words({closing})));
    QVERIFY(page.contains(words({closing})));
    const bool isCharged = code != u"NO1K00"_s;
    const QString interest = words({FormatKwota(reminder.interest, 13)});
    QCOMPARE(words(text).contains(interest), isCharged);
    QCOMPARE(page.contains(interest), isCharged);
}

void PaymentLetterTest::threatensWithNoInterestThatIsNotCharged()
{
    for (const QString &code : {u"US1K00"_s, u"NO1K00"_s}) {
        marks_ = code.startsWith(u"US") ? u" <NO>"_s : QString();
        const _TDokumentUPO sent = letter(code, 4);
        const QString closing = words(sent.closing);
        QVERIFY2(!closing.contains(u"odsetkami"_s) && !closing.contains(u"dalszychodsetek"_s) &&
                     !closing.contains(u"Stawka"_s),
                 qPrintable(closing));
        QVERIFY(closing.contains(u"Pouczenie"_s));
    }
}

void PaymentLetterTest::namesTheBenefit()
{
    const _TDokumentUPO reminder = letter(u"US1K03"_s, 3);
    QVERIFY2(reminder.rows.front().description.endsWith(u" 2021.03"_s),
             qPrintable(reminder.rows.front().description));
    QCOMPARE(reminder.rows.back().description, u"N000KU Koszty upomnienia"_s);
}

void PaymentLetterTest::staysAsItWasMade()
{
    for (const QString &code : {u"US1K03"_s, u"US2K20"_s, u"NO1K00"_s, u"PZ1K00"_s}) {
        for (const QString &now : {u"NO1K00"_s, u"US1K04"_s, u"PD3K20"_s}) {
            const _TDokumentUPO sent = letter(code, 3, now);
            QCOMPARE(sent.PrintText(), letter(code, 3).PrintText());
            QCOMPARE(sent.title(), letter(code, 3).title());
        }
    }
}

/// Also after the document was saved, and when nobody has described the receivable.
void PaymentLetterTest::keepsWhatIsOwedAndByWhom()
{
    const QString name =
        u"Maksymilian Konstanty Grzegorz "_s + u"Brzęczyszczykiewicz-Gżegżółkowski"_s;
    const QString text =
        u"Rozliczenie wody i ogrzewania za sezon grzewczy 2020/2021, lokal 12, klatka II"_s;
    RnDocument document = samples_.rents(2, 0);
    document.receivables[0].OpisN = text;
    document.receivables[1].OpisN.clear();
    document.receivables[1].kwtN = 45'000'000;
    ReminderRow row;
    row.Dluz = name;
    row.dtUPO = PackDate(2026, 5, 18);
    QByteArray saved;
    QVERIFY(makeReminder(samples_.settled(document, row.dtUPO), ReminderKind::Reminder, row)
                .write(saved));
    _UPO read;
    LineReader lines(saved);
    read.read(lines);
    QCOMPARE(read.rows.size(), 2u);
    QCOMPARE(read.rows[0].Dluz, name);
    QCOMPARE(read.rows[0].description(), text);
    QCOMPARE(read.rows[1].description(), u"Należność główna"_s);
    QCOMPARE(read.rows[1].Kwt, 45'000'000.0);

    // A rate that is typed late, or gone, is not the one that the debtor has read.
    for (const auto &rates :
         std::vector<std::vector<RateRow>>{{}, {{PackDate(2020, 1, 1), 9.25}}}) {
        samples_.program.rates(InterestKind::US).SetRates(rates);
        const _TDokumentUPO again(read, {}, creditor_, samples_.program, samples_.printouts);
        QVERIFY(words(again.closing).contains(words({u"2026.05.18: 10,75 %"_s})));
    }

    row.RodzN = u"Opłata za pobyt"_s;
    const _UPO named =
        makeReminder(samples_.settled(document, row.dtUPO), ReminderKind::Reminder, row);
    QCOMPARE(named.rows[0].description(), row.RodzN);
    QCOMPARE(named.rows[1].description(), row.RodzN);
}

/// What stands on paper is what is read in the viewer.
void PaymentLetterTest::isPrinted()
{
    QFETCH(QString, code);
    const _TDokumentUPO sent = letter(code, 4);
    const QString page = printed(sent);
    for (const QString &part :
         sent.drawnStamp + sent.obligor + sent.opening + sent.closing +
             QStringList{sent.number, sent.date, u"PL61 1090 1014 0000 0712 1981 2874"_s})
        QVERIFY2(page.contains(words({part})), qPrintable(part));
    for (const _TDokumentUPO::Row &row : sent.rows)
        QVERIFY2(page.contains(words({row.description, FormatKwota(row.amount, 13), row.dueDate})),
                 qPrintable(row.description));
    for (const QString &line : sent.creditor)
        QVERIFY(sent.isDemand || page.contains(words({line})));
    QVERIFY(page.contains(words({u"Razem(zł):"_s, FormatKwota(sent.amount, 13)})));
    QCOMPARE(page.contains(words({u"Łącznie z odsetkami do zapłaty:"_s,
                                  FormatKwota(sent.amount + sent.interest, 13)})),
             sent.isDemand);
}

/// The sums stay with the last row, and the signature with the end of the text. What is between
/// them goes on: a few receivables and the whole instruction fill no second sheet.
void PaymentLetterTest::fillsItsPages()
{
    for (const QString &code : {u"US1K00"_s, u"US2K20"_s}) {
        for (int months = 3; months <= 50; months += 9) {
            const _TDokumentUPO sent = letter(code, months);
            const QList<PrintedPage> pages = pagesOf(sent);
            for (const PrintedPage &page : pages) {
                QVERIFY(page.texts.last().bottom < page.height - 13 * 72 / 25.4);
                const QString text = words(page.lines());
                QCOMPARE(text.contains(words({u"R a z e m  (zł):"_s})),
                         text.contains(words({sent.rows.back().description})));
                QVERIFY(&page == &pages.last() || page.texts.last().bottom > 0.8 * page.height);
            }
            const QString last = words(pages.last().lines());
            QVERIFY(last.contains(words({sent.closing.last()})));
            QVERIFY(last.contains(u"podpis"_s));
            QVERIFY(pages.size() == 1 || last.contains(words({sent.title()})));
        }
    }
}

/// An office prints thousands: what fits on a sheet needs no other.
void PaymentLetterTest::takesASecondSheetForWholeParagraphs()
{
    constexpr int mostOnASheet = 9;
    for (int months = 3; months <= 24; ++months) {
        const _TDokumentUPO sent = letter(u"US1K00"_s, months);
        const QList<PrintedPage> pages = pagesOf(sent);
        QCOMPARE(pages.size(), months <= mostOnASheet ? 1 : 2);
        const QString last = words({pages.first().lines().last()});
        for (const QString &line : sent.closing)
            QVERIFY2(words({line}) != last || !line.startsWith(u'~'), qPrintable(line));
    }
}

void PaymentLetterTest::nothingIsCutOff()
{
    const QString information =
        u"Wpłaty można rozłożyć na raty na wniosek zobowiązanego, złożony w siedzibie wierzyciela "
        "albo przesłany pocztą przed upływem terminu zapłaty, z dokumentami o sytuacji "
        "materialnej rodziny za trzy miesiące."_s;
    const QString name = u"Prezydent Miasta Stołecznego Przykładowa nad Rzeką Małą"_s;
    creditor_.fields.SetTextByName(u"infupo1", information);
    creditor_.fields.SetTextByName(u"NazW1", name);
    const _TDokumentUPO reminder = letter(u"US1K00"_s, 3);
    QStringList text = reminder.PrintText();
    QVERIFY(words(text).contains(words({information})));
    QVERIFY(text.join(u'\n').contains(u"| | Jan Kowalski"_s));
    QString page;
    for (const PrintedPage &sheet : pagesOf(reminder)) {
        page += words(sheet.lines());
        for (const PrintedText &part : sheet.texts)
            QVERIFY(part.right < sheet.width - 9 * 72 / 25.4);
    }
    QVERIFY(page.contains(words({information})));
    const _TDokumentUPO demand = letter(u"US2K20"_s, 4);
    QVERIFY(words(demand.PrintText()).contains(u"grzewczy"_s));
}

ADD_TESTS(PaymentLetterTest)
#include "payment_letter_test.moc"
