#include "harness/harness.h"
#include "harness/test_services.h"
#include "print/test_print_ui.h"
#include "printouts/older_title_pages.h"
#include "printouts/sample_statement.h"
#include "rn/title_data_issue.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/status_line.h"
#include "tyt/windows/older_title_window.h"

#include <QAction>
#include <QLabel>

using namespace Qt::StringLiterals;

Q_DECLARE_METATYPE(OlderTitlePrint)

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
        TitleBasis basis;
        basis.document.main = samples_.settled(rents, rents.header.DtBr).document;
        basis.document.debtor = samples_.debtor;
        basis.terms.rates = samples_.program.rates(InterestKind::US);
        basis.legalTexts = {u"txt"_s, u"Czynsz"_s, {}, u"Ustawa"_s};
        return titleDataOf(basis);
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

    void pagesShowTheirTitle()
    {
        _TYT data = title();
        data.positions.SetTextByName(u"P5", u"T2107/001"_s);
        const OlderTitleForms forms({}, _TSetP());
        TestPrintUi ui;
        PrintTarget target;
        QVERIFY(printPages(ui, forms.titlePages(data, 2, TitleCopy::Obligor), target));
        const QString second = ui.pageLines().value(0).join(u'\n');
        for (const QString &shown :
             {u"T2107/001/2"_s, u"Kowalski Jan"_s, u"2021.05"_s, u"dla zobowiązanego"_s})
            QVERIFY2(second.contains(shown), qPrintable(shown));
        QVERIFY(!second.contains(u"2021.04"));
        QVERIFY(printPages(ui, forms.registerPages(data), target));
        const QString list = ui.pageLines().value(0).join(u'\n');
        QVERIFY(list.contains(u"3 712,50") && list.contains(u"T2107/001/1"));
    }

    void whatIsPrintedFollowsFromTheBoxes_data()
    {
        QTest::addColumn<OlderTitlePrint>("choice");
        QTest::addColumn<int>("titles"); ///< pages: two of each copy
        QTest::addColumn<int>("registers");
        using enum TitleScope;
        QTest::newRow("all") << OlderTitlePrint{} << 8 << 1;
        QTest::newRow("current") << OlderTitlePrint{.scope = Current, .listsTitles = false} << 4
                                 << 0;
        QTest::newRow("marked") << OlderTitlePrint{.scope = Marked, .authorityCopy = false} << 2
                                << 1;
        QTest::newRow("empty") << OlderTitlePrint{.scope = Empty} << 4 << 1;
        QTest::newRow("even pages") << OlderTitlePrint{.oddPages = false} << 4 << 0;
    }
    void whatIsPrintedFollowsFromTheBoxes()
    {
        QFETCH(OlderTitlePrint, choice);
        const _TYT data = title();
        const OlderTitleForms forms({}, _TSetP());
        QTEST(int(choice.titlePages(forms, data, 1, {2}).size()), "titles");
        QTEST(int(choice.registerPages(forms, data).size()), "registers");
    }

    void theWindowGuardsAndApproves()
    {
        TestServices around;
        _TYT data = title();
        data.positions.SetTextByName(u"P28", u"Przykładów"_s);
        TFYRT_TW2 window(data, u"Najem"_s, samples_.program, around.services, nullptr);
        auto *panel = window.findChild<_TRPar *>();
        const auto run = [&](const char16_t *name) {
            window.findChild<QAction *>(QString::fromUtf16(name))->trigger();
        };
        const auto type = [&](const char16_t *caption, const QString &text) {
            for (int n = 1; panel->input(n); ++n) {
                if (panel->FieldHint(n).contains(QString::fromUtf16(caption)))
                    panel->SetFieldText(n, text);
            }
        };
        run(u"SBtnWstawNrETW");
        run(u"SBtnZatwTW"); // its dots must be replaced first, and other fields are empty
        QVERIFY(!data.status.IsApproved());
        type(u"Numer ewidencji", u"T2107/001"_s);
        type(u"M-Małżeństwo", u"F"_s);
        type(u"Dane adresowe organu", u"ul.Długa 1"_s);
        type(u"Orzeczenie z dnia", u"01.02.2021"_s);
        type(u"Numer orzeczenia", u"12"_s);
        around.prompter.answers = {{1, {}}};
        run(u"SBtnZatwTW");
        QVERIFY2(data.status.IsApproved(), qPrintable(window.findChild<_TKomLineGOX *>()->text()));
        QVERIFY(data.modified);
        QCOMPARE(data.positions.GetTrimText(data.positions.FindField(u"P5")), u"T2107/001"_s);
        QCOMPARE(data.rows.size(), 5u);

        auto *grid = window.findChild<_TTabela *>();
        grid->GoToCell(2, 1);
        QTest::keyClicks(grid, u"inna"_s); // what is approved stays as it is
        run(u"TNIExit");
        QCOMPARE(data.rows.front().P31, u"Czynsz"_s);
    }
};

ADD_TESTS(OlderTitlesTest)
#include "older_titles_test.moc"
