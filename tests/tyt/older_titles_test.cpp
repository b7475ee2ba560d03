#include "attachments/title_data_issue.h"
#include "core/line_reader.h"
#include "core/running_text.h"
#include "core/windows1250.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "platform/program_info.h"
#include "print/test_print_ui.h"
#include "printouts/older_title_pages.h"
#include "printouts/sample_statement.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/status_line.h"
#include "tyt/windows/older_title_window.h"

#include <QAction>
#include <QCheckBox>
#include <QClipboard>
#include <QDir>
#include <QHeaderView>
#include <QLabel>
#include <QPushButton>
#include <QTimer>

#include <functional>

using namespace Qt::StringLiterals;

Q_DECLARE_METATYPE(OlderTitlePrint)

/// A form definition whose fields stand in columns, so that each printed value tells its field.
class UsersForm
{
public:
    UsersForm(const QString &file, int pages, const QMap<int, QList<int>> &fieldsOfPages)
    {
        QStringList lines = {u"OPIS_FORMULARZA: Próba"_s,
                             u"SZEROKOŚĆ: 210 WYSOKOŚĆ: 297 DPI: 100"_s, u"OBRAZ:"_s};
        for (int page = 1; page <= pages; ++page)
            lines += u"PUSTA.STRONA"_s;
        lines += u"POLA:"_s;
        for (auto page = fieldsOfPages.begin(); page != fieldsOfPages.end(); ++page)
            for (const int number : *page) {
                const int place = int(fields_.size());
                lines += u"p%1_%2|pole|90 S||%1:%3:%4:%2:5:Arial"_s.arg(page.key())
                             .arg(number)
                             .arg(edge + place % columns * width)
                             .arg(edge + place / columns * height);
                fields_ += number;
            }
        if (writeFile(file, Windows1250::fromText(lines.join(u"\r\n"_s)).value()))
            qFatal("no room for the test's forms");
    }

    /// A line for each page, "500=T2107/001/1" and so on.
    QString values(const DrawnPages &pages) const
    {
        TestPrintUi ui;
        PrintTarget target;
        QString all;
        if (!printPages(ui, pages, target))
            return all;
        for (const PrintedPage &page : ui.pages()) {
            QMap<int, QString> found;
            for (const PrintedText &text : page.texts) {
                const int column = qRound((text.left / 72 * 25.4 - edge) / width);
                const int row = qRound((text.top / 72 * 25.4 - edge) / height);
                found[row * columns + column] = text.text;
            }
            QStringList line;
            for (auto value = found.begin(); value != found.end(); ++value)
                line += u"%1=%2"_s.arg(fields_.value(value.key())).arg(*value);
            all += line.join(u' ') + u'\n';
        }
        return all;
    }

private:
    static constexpr int edge = 12; ///< millimetres
    static constexpr int columns = 3;
    static constexpr int width = 62;
    static constexpr int height = 8;
    QList<int> fields_; ///< in the order of their places
};

class OlderTitlesTest : public QObject
{
    Q_OBJECT

    SampleDocuments samples_;

    /// Five months of rent and a reminder, nothing paid.
    _TYT title()
    {
        RnDocument rents = samples_.rents(5, 0);
        rents.header.DtBr = PackDate(2021, 7, 31);
        rents.receivables[1].OpisN += u"<NO>"_s;
        rents.receivables[1].kwtN = 742.54;
        Receivable costs;
        costs.kwtN = 16;
        costs.TerZ = PackDate(2021, 6, 20);
        costs.OpisN = u"<KU>Upomnienie"_s;
        rents.receivables.push_back(costs);
        TitleBasis basis = basisOf({}, samples_.settled(rents, rents.header.DtBr));
        basis.document.debtor = samples_.debtor;
        basis.legalTexts = {.kind = u"Czynsz"_s, .act = {u"Ustawa"_s}};
        return titleDataOf(basis);
    }

    /// All files that the user's forms consist of, but for their definitions.
    static QString folderWithScans(const TestServices &around)
    {
        TPathVELT path = around.dataPath;
        path.SetLevel3(u"TW"_s);
        const QString folder = path.GetFullPath();
        if (!QDir().mkpath(folder))
            qFatal("no folder for forms");
        for (const QString &file : OlderTitleForms::usersFiles())
            QImage(20, 20, QImage::Format_Mono).save(folder + u'/' + file, "BMP");
        return folder;
    }

private Q_SLOTS:
    void whatIsDueBecomesTitlesOfFour()
    {
        const _TYT made = title();
        QStringList rows;
        for (const TitleRow &row : made.rows)
            rows += u"%1 %2 %3 %4 %5"_s.arg(row.NrTW.trimmed(), row.P31, row.P32)
                        .arg(row.P33, 0, 'f', 2)
                        .arg(DateToText(row.P36));
        QCOMPARE(rows, QStringList({u"1 Czynsz 2021.01 742.50 2021.01.11"_s,
                                    u"1 Czynsz 2021.02 742.50 "_s,
                                    u"1 Czynsz 2021.03 742.50 2021.03.11"_s,
                                    u"1 Czynsz 2021.04 742.50 2021.04.11"_s,
                                    u"2 Czynsz 2021.05 742.50 2021.05.11"_s}));
        const auto text = [&](QStringView name) {
            return made.positions.GetTrimText(made.positions.FindField(name));
        };
        QCOMPARE(text(u"P10"), u"Kowalski Jan"_s);
        QCOMPARE(text(u"P71"), u"4"_s);
        QCOMPARE(text(u"P78"), u"16,00"_s);
        QCOMPARE(text(u"P79"), u"20.06.2021"_s);
        QCOMPARE(text(u"P29_1"), u"Ustawa"_s);
        QCOMPARE(made.CalcSummary().pages, 2);
    }

    void aTaxOfficeHasRoomForItsAddress()
    {
        const TaxOffice office{{},
                               u"WARMINSKO-MAZURSKI URZAD SKARBOWY W OLSZTYNIE"_s,
                               u"Marszałka Józefa Piłsudskiego 59A"_s,
                               u"10-950"_s,
                               u"OLSZTYN"_s};
        _TYT title;
        setRunningText(title.positions, u"P7 P7_1", office.authority());
        const auto text = [&](QStringView name) {
            return title.positions.GetTrimText(title.positions.FindField(name));
        };
        QCOMPARE(QString(text(u"P7") + u' ' + text(u"P7_1")), office.authority().join(u' '));
    }

    void pagesShowTheirTitle()
    {
        _TYT data = title();
        data.positions.SetTextByName(u"P5", u"TNPSR2107/0001"_s);
        data.positions.SetTextByName(u"P80_1", u"Art.15 par.5"_s);
        const OlderTitleForms forms({}, _TSetP());
        TestPrintUi ui;
        PrintTarget target;
        QVERIFY(printPages(ui, forms.titlePages(data, 2, TitleCopy::Obligor), target));
        const QString second = ui.pageLines().value(0).join(u'\n');
        for (const QString &shown :
             {u"TNPSR2107/0001/2"_s, u"Kowalski Jan"_s, u"2021.05"_s, u"dla zobowiązanego"_s})
            QVERIFY2(second.contains(shown), qPrintable(shown));
        QVERIFY(!second.contains(u"2021.04"));
        const QString back = ui.pageLines().value(1).join(u'\n');
        QVERIFY(back.contains(u"20.06.2021") && !back.contains(u"Art.15")); // he was reminded
        QVERIFY(printPages(ui, forms.registerPages(data), target));
        const QString list = ui.pageLines().value(0).join(u'\n');
        QVERIFY(list.contains(u"3 712,50") && list.contains(u"TNPSR2107/0001/1"));
        data.positions.ReadValuesLine(u"P10|Przedsiębiorstwo Budowlano-Remontowe Zenit|"
                                      "P23|Generała Władysława Andersa|P24|112A/3|P25|1044|"
                                      "P26|Konstancin-Jeziorna|P27|05-510|");
        QVERIFY(printPages(ui, forms.registerPages(data), target));
        const QString firm = ui.pageLines().constLast().join(u'\n');
        QVERIFY2(firm.contains(u"112A/3/1044") && firm.contains(u"Budowlano-Remontowe"),
                 qPrintable(firm));
        data.positions.ReadValuesLine(u"P23|Lipowa|P24|5|P26|Kowale|P27|80-180|P28|Gdańsk|");
        QVERIFY(printPages(ui, forms.registerPages(data), target));
        QVERIFY(
            ui.pageLines().constLast().join(u'\n').contains(u"80-180 Gdańsk, Kowale, Lipowa 5"));
        data.positions.SetTextByName(u"P23", u"KOWALE"); // where there are no streets
        QVERIFY(printPages(ui, forms.registerPages(data), target));
        const QString village = ui.pageLines().constLast().join(u'\n');
        QVERIFY2(village.contains(u"80-180 Gdańsk, KOWALE 5"), qPrintable(village));
    }

    /// The fields of the user's forms are known by their numbers alone.
    void usersFormsAreFilledByNumber()
    {
        const QTemporaryDir folder;
        for (const QString &file : OlderTitleForms::usersFiles()) {
            QImage scan(20, 20, QImage::Format_Mono);
            scan.fill(1);
            QVERIFY(scan.save(folder.filePath(file), "BMP"));
        }
        const UsersForm title(
            folder.filePath(u"TYT-2(2).frm"_s), 5,
            {{1, {50,   100,  500,  600,  701,  800,  901,  902,  1000, 1700, 2300, 2901, 3012,
                  3100, 3200, 3300, 3600, 3700, 4100, 4300, 4600, 5300, 6300, 7101, 7104, 99999}},
             {2, {7201, 7300, 7610, 7800, 7900, 8001, 8300, 99999}},
             {3, {10900, 11000, 99999}},
             {5, {45900, 46000}}});
        // The heading has twenty fields. A title has nine, the next one stands below them.
        QList<int> heading = {11111};
        for (int number = 100; number <= 1900; number += 100)
            heading += number;
        QList<int> rows = {0}; // so that the first title begins a line
        for (const int first : {10110, 10120})
            for (int field = 0; field < 9; ++field)
                rows += first + field;
        const UsersForm list(folder.filePath(u"ETW(5).frm"_s), 3,
                             {{1, heading + rows}, {4, {99999}}});
        _TYT data = this->title();
        data.positions.ReadValuesLine(
            u"P5|T2107/001|P6|31.07.2021|P7|Naczelnik US|P9|F|P10|Kowalski Jan|P23|Lipowa|P71|4|"
            "P78|16|P79|20.06.2021|P29_1|Ustawa|");
        data.rows[2].P33 = 0;
        _TSetP creditor;
        creditor.SetText(creditor.AddField(u"nab"_s, {}, ValueType::S, 40), u"Bank"_s);
        creditor.SetText(creditor.AddField(u"Naz1"_s, {}, ValueType::S, 40), u"Gmina"_s);
        const OlderTitleForms forms(folder.path(), creditor);
        QString text = title.values(forms.titlePages(data, 1, TitleCopy::Authority)) +
                       title.values(forms.titlePages(data, 2, TitleCopy::Obligor)) +
                       list.values(forms.registerPages(data));
        text.replace(programLine(), u"program"_s);
        QCOMPARE(text.split(u'\n'), QString::fromUtf8(testData("users_forms.txt")).split(u'\n'));

        // The first page has no closing part, the one for few titles has everything.
        const TitleRow row = data.rows.front();
        for (const auto &[titles, pages] : {std::pair(0, 1), std::pair(11, 1), std::pair(12, 2),
                                            std::pair(35, 2), std::pair(36, 3)}) {
            data.rows.assign(size_t(titles * _TYT::rowsOfPage), row);
            QCOMPARE(int(forms.registerPages(data).size()), pages);
        }
        data.positions.SetTextByName(u"P5", u"TNPSR2107/0001"_s);
        data.rows.assign(10 * _TYT::rowsOfPage, row);
        const QString numbers = list.values(forms.registerPages(data));
        QVERIFY2(numbers.contains(u"=TNPSR2107/0001/9 ") && numbers.contains(u"=TNPSR2107/0001/ "),
                 qPrintable(numbers));
    }

    void whatIsPrintedFollowsFromTheBoxes_data()
    {
        QTest::addColumn<OlderTitlePrint>("choice");
        QTest::addColumn<int>("titles"); ///< pages: two of each copy
        QTest::addColumn<int>("registers");
        const auto row = [](const char *name, int titles, int registers,
                            const std::function<void(OlderTitlePrint &)> &change) {
            OlderTitlePrint all{.scope = TitleScope::All,
                                .authorityPages = {1, 2},
                                .obligorPages = {1, 2},
                                .oddPages = true,
                                .evenPages = true};
            change(all);
            QTest::newRow(name) << all << titles << registers;
        };
        row("all", 8, 1, [](OlderTitlePrint &) {});
        row("current", 4, 0, [](OlderTitlePrint &choice) {
            choice.scope = TitleScope::Current;
            choice.listsTitles = false;
        });
        row("marked", 2, 1, [](OlderTitlePrint &choice) {
            choice.scope = TitleScope::Marked;
            choice.authorityCopy = false;
        });
        row("empty", 4, 1, [](OlderTitlePrint &choice) { choice.scope = TitleScope::Empty; });
        row("even pages", 4, 0, [](OlderTitlePrint &choice) { choice.oddPages = false; });
        row("nothing", 0, 0, [](OlderTitlePrint &choice) { choice = {}; });
    }
    void whatIsPrintedFollowsFromTheBoxes()
    {
        QFETCH(OlderTitlePrint, choice);
        const _TYT data = title();
        const OlderTitleForms forms({}, _TSetP());
        QTEST(int(choice.titlePages(forms, data, 1, {2}).size()), "titles");
        QTEST(int(choice.registerPages(forms, data).size()), "registers");
    }

    /// The user's form has more of them than the program's own.
    void nothingIsTickedAtFirst()
    {
        TestServices around;
        const QString folder = folderWithScans(around);
        const UsersForm form(folder + u"/TYT-2(2).frm"_s, 5, {{1, {500}}, {5, {45900}}});
        const UsersForm list(folder + u"/ETW(5).frm"_s, 3, {{1, {100}}});
        _TYT data = title();
        data.status.DtZatw = PackDate(2021, 7, 31);
        TFYRT_TW2 window(data, u"Najem"_s, samples_.program, around.services, nullptr);
        QString pages;
        int ticked = 0;
        QList<bool> mayPrint;
        QTimer::singleShot(0, &window, [&] {
            auto *dialog = qobject_cast<QDialog *>(QApplication::activeModalWidget());
            for (const QAbstractButton *box : dialog->findChildren<QAbstractButton *>()) {
                if (box->text().startsWith(u"Strona "))
                    pages += box->text().last(1);
                ticked += box->isChecked();
            }
            const auto *print = partOf<QPushButton>(*dialog, u"SB_Print"_s);
            mayPrint += print->isEnabled();
            for (QCheckBox *box : dialog->findChildren<QCheckBox *>())
                if (!box->isChecked())
                    box->click();
            mayPrint += print->isEnabled(); // of which titles ?
            partOf<QAbstractButton>(*dialog, u"RB_All"_s)->click();
            mayPrint += print->isEnabled();
            dialog->reject();
        });
        partOf<QAction>(window, u"TMIPrintDok"_s)->trigger();
        QCOMPARE(pages, u"1234512"_s);
        QCOMPARE(ticked, 0);
        QCOMPARE(mayPrint, QList<bool>({false, false, true}));
    }

    /// On them nothing would be printed.
    void damagedFormsOfTheUserAreToldAndReplaced()
    {
        TestServices around;
        const QString folder = folderWithScans(around); // which are no definitions
        _TYT data = title();
        QCOMPARE(OlderTitleForms(folder, _TSetP()).titlePages(data, 1, TitleCopy::Authority).size(),
                 2u);
        TFYRT_TW2 window(data, u"Najem"_s, samples_.program, around.services, nullptr);
        QTimer::singleShot(0, &window, [] { QApplication::activeModalWidget()->close(); });
        partOf<QAction>(window, u"SBtnDispETW"_s)->trigger();
        const QString told = partOf<_TKomLineGOX>(window)->text();
        QVERIFY2(told.contains(u"są uszkodzone"), qPrintable(told));
    }

    void theWindowGuardsAndApproves()
    {
        TestServices around;
        _TYT data = title();
        data.positions.SetTextByName(u"P28", u"Przykładów"_s);
        TFYRT_TW2 window(data, u"Najem"_s, samples_.program, around.services, nullptr);
        auto *panel = partOf<_TRPar>(window);
        const auto run = [&](const char16_t *name) {
            partOf<QAction>(window, QString::fromUtf16(name))->trigger();
        };
        const auto fill = [&](const char16_t *caption, const QString &text) {
            for (int n = 1; panel->input(n); ++n) {
                if (panel->FieldHint(n).contains(QString::fromUtf16(caption)))
                    panel->SetFieldText(n, text);
            }
        };
        run(u"SBtnWstawNrETW");
        run(u"TMIZatwTW"); // its dots must be replaced first, and other fields are empty
        QVERIFY(!data.status.IsApproved());
        fill(u"Numer ewidencji", u"T2107/001"_s);
        fill(u"M-Małżeństwo", u"F"_s);
        fill(u"Dane adresowe organu", u"ul.Długa 1"_s);
        fill(u"Orzeczenie z dnia", u"01.02.2021"_s);
        fill(u"Numer orzeczenia", u"12"_s);
        around.prompter.answers = {{1, {}}};
        run(u"TMIZatwTW");
        QVERIFY2(data.status.IsApproved(), qPrintable(partOf<_TKomLineGOX>(window)->text()));
        QVERIFY(data.modified);
        QCOMPARE(data.positions.GetTrimText(data.positions.FindField(u"P5")), u"T2107/001"_s);
        QCOMPARE(data.rows.size(), 5u);

        auto *grid = partOf<_TTabela>(window);
        grid->GoToCell(2, 1);
        type(u"inna"_s, grid); // what is approved stays as it is
        run(u"TNIExit");
        QCOMPARE(data.rows.front().P31, u"Czynsz"_s);
    }

    void aStoredTitleIsCalledRegistered()
    {
        TestServices around;
        QByteArray text;
        QVERIFY(title().write(text));
        LineReader lines(text);
        _TYT stored;
        stored.read(lines);
        for (const auto &[data, state] : {std::pair(title(), u" niezarejestrowanego"_s),
                                          std::pair(stored, u" zarejestrowanego"_s)}) {
            _TYT shown = data;
            TFYRT_TW2 window(shown, u"Najem"_s, samples_.program, around.services, nullptr);
            QVERIFY(partOf<QLabel>(window, u"LabStat"_s)->text().contains(state));
        }
    }

    /// What the program fills in for the clerk is a change, too, and may wait for its last part.
    void whatIsFilledInIsKept()
    {
        TestServices around;
        _TYT data = title();
        TFYRT_TW2 window(data, u"Najem"_s, samples_.program, around.services, nullptr);
        window.show();
        const auto run = [&](const char16_t *name) {
            partOf<QAction>(window, QString::fromUtf16(name))->trigger();
        };
        run(u"SBtnWstawNrETW");
        around.prompter.answers = {{2, {}}};
        window.close();
        QVERIFY(window.isVisible()); // it asked
        run(u"TNIExit");
        QVERIFY(!window.isVisible() && data.modified);
        QCOMPARE(data.positions.GetTrimText(data.positions.FindField(u"P5")), u"T2107/...."_s);
    }

    void whatIsTypedIsInTheTitleUntilItIsGivenUp()
    {
        TestServices around;
        _TYT data = title();
        const QString before = data.positions.GetTrimText(data.positions.FindField(u"P2"));
        const std::vector<TitleRow> rows = data.rows;
        TFYRT_TW2 window(data, u"Najem"_s, samples_.program, around.services, nullptr);
        int changes = 0;
        window.setDocument({.changed = [&changes] { ++changes; }});
        window.show();
        auto *panel = partOf<_TRPar>(window);
        panel->FocusField(1);
        type(u"T-12"_s, panel->input(1));
        QTRY_COMPARE(data.positions.GetTrimText(data.positions.FindField(u"P2")), u"T-12"_s);
        QCOMPARE(changes, 1);
        QVERIFY(!data.modified);
        around.prompter.answers = {{1, {}}};
        window.close();
        QVERIFY(!window.isVisible());
        QCOMPARE(data.positions.GetTrimText(data.positions.FindField(u"P2")), before);
        QVERIFY(data.rows == rows);
    }

    /// Also what the window doesn't show of it.
    void aReceivableKeepsItsRateWhereverItGoes()
    {
        TestServices around;
        _TYT data = title();
        data.rows[0].P34 = 11.5;
        std::vector<TitleRow> expected = data.rows;
        std::swap(expected[0], expected[1]);
        TFYRT_TW2 window(data, u"Najem"_s, samples_.program, around.services, nullptr);
        partOf<_TTabela>(window)->verticalHeader()->moveSection(0, 1);
        partOf<QAction>(window, u"TNIExit"_s)->trigger();
        QVERIFY(data.rows == expected);
    }

    void aReceivableTakesTheNumberOfTheTitleIntoWhichItIsDragged()
    {
        TestServices around;
        _TYT data = title();
        data.rows[4].P33 = 10;
        TFYRT_TW2 window(data, u"Najem"_s, samples_.program, around.services, nullptr);
        auto *grid = partOf<_TTabela>(window);
        grid->verticalHeader()->moveSection(4, 0);
        QStringList numbers;
        for (int row = 1; row <= grid->DataRows(); ++row)
            numbers += grid->cellText(1, row).trimmed();
        QCOMPARE(numbers, QStringList({u"1"_s, u"1"_s, u"1"_s, u"1"_s, u"2"_s}));
        grid->GoToCell(2, 2);
        const QString sum = partOf<QLabel>(window, u"LabSum"_s)->text();
        QVERIFY2(sum.endsWith(u"/1   2 237,50 zł"), qPrintable(sum));
        partOf<QAction>(window, u"TNIExit"_s)->trigger();
        QCOMPARE(data.rows.back().NrTW.trimmed(), u"2"_s);
    }

    /// A title has only what the document is owed: Enter adds no row, and one that was pasted is
    /// none.
    void aTextBelowTheReceivablesIsNoReceivable()
    {
        TestServices around;
        _TYT data = title();
        data.rows.pop_back();
        const std::vector<TitleRow> before = data.rows;
        TFYRT_TW2 window(data, u"Najem"_s, samples_.program, around.services, nullptr);
        window.show();
        auto *grid = partOf<_TTabela>(window);
        grid->GoToCell(2, 4);
        grid->setFocus();
        press(Qt::Key_Return, Qt::ShiftModifier, grid);
        QCOMPARE(grid->DataRows(), 4);
        QApplication::clipboard()->setText(before.back().P31 + u"\ninna"_s);
        press(Qt::Key_V, Qt::ControlModifier, grid);
        QCOMPARE(grid->DataRows(), 5);
        // It would begin the second title.
        const QString sum = partOf<QLabel>(window, u"LabSum"_s)->text();
        QVERIFY2(sum.endsWith(u"/1   2 970,00 zł"), qPrintable(sum));
        partOf<QAction>(window, u"TNIExit"_s)->trigger();
        QVERIFY(!window.isVisible());
        QVERIFY(data.rows == before);
    }

    void theKeyboardGoesFromTheReceivablesToTheFields()
    {
        TestServices around;
        _TYT data = title();
        TFYRT_TW2 window(data, u"Najem"_s, samples_.program, around.services, nullptr);
        window.show();
        auto *grid = partOf<_TTabela>(window);
        grid->setFocus();
        press(Qt::Key_Up, grid);
        auto *panel = partOf<_TRPar>(window);
        QCOMPARE(window.focusWidget(), panel->input(panel->CurrentField()));

        const int height = grid->height();
        for (const bool isLarge : {true, false}) {
            partOf<QAction>(window, u"SBtnTN"_s)->trigger();
            QTRY_COMPARE(grid->height() > height, isLarge);
        }
    }
};

ADD_TESTS(OlderTitlesTest)
#include "older_titles_test.moc"
