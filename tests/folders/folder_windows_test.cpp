#include "attachments/rn_document_file.h"
#include "attachments/sample_document.h"
#include "folders/folder_reader.h"
#include "folders/instalment_files.h"
#include "folders/windows/folder_commands.h"
#include "folders/windows/index_window.h"
#include "folders/windows/summary_window.h"
#include "harness/for_everyone.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/modal_windows.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/document_settlement.h"
#include "rn/windows/examples.h"
#include "rnp/windows/benefits_calculator.h"
#include "sn/windows/sn_examples.h"
#include "sn/windows/sn_window.h"
#include "toolkit/record_grid.h"
#include "toolkit/status_line.h"

#include <QComboBox>
#include <QHeaderView>
#include <QLineEdit>
#include <QPushButton>
#include <QTableView>

using namespace Qt::StringLiterals;

class FolderWindowsTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<TestServices> around_;
    std::unique_ptr<TPLOAG> tables_;
    QString told_; ///< with a card

    void save(const QString &name, const QString &surname, double amount)
    {
        _DokRN1 document;
        document.main.header = {u"NO1K00"_s, u"Czynsz"_s, TextToDate(u"2024.05.17"), 0, 0};
        document.main.receivables.resize(1);
        document.main.receivables[0].kwtN = amount;
        document.main.receivables[0].TerZ = TextToDate(u"2024.01.31");
        document.debtor.fields.SetTextByName(u"Naz", surname);
        QCOMPARE(SaveToFile(document, around_->folder.filePath(name)), QString());
    }

    IndexedCalculator calculator(const decltype(IndexedCalculator::open) &open,
                                 const QStringList &bookmarks = {}) const
    {
        return {.title = u"Skorowidz"_s,
                .extension = u"vyc"_s,
                .describe = [](const QString &f) { return describeReceivables(f, allKinds); },
                .folder = [this] { return around_->folder.path(); },
                .bookmarks = [bookmarks] { return bookmarks; },
                .unsaved = [] { return QString(); },
                .open = open};
    }

    /// Of the first document in the folder, unopened; empty when there is none.
    QString cardOn(const QString &date)
    {
        TFYRT_RN window(around_->services, *tables_, [](QStringView) {});
        addFolderCommands(window, u"Skorowidz"_s, allKinds);
        window.session().recentFolders.remember(around_->folder.path());
        window.show();
        window.commands()[u"TmiDIC"_s]->trigger();
        auto *index = partOf<TFYRT_DIC>(window);
        Q_EMIT partOf<QComboBox>(*index, u"folders"_s)->activated(1);
        const auto *rows = partOf<QTableView>(*index, u"documents"_s)->model();
        if (!QTest::qWaitFor([&] { return rows->rowCount() == 3; }))
            return {};
        partOf<QLineEdit>(*index, u"date"_s)->setText(date);
        const auto buttons = index->findChildren<QPushButton *>();
        const auto card = std::ranges::find(buttons, u"&Karta"_s, &QPushButton::text);
        const QString text = textShownBy([&] { (*card)->click(); }).text;
        Q_EMIT partOf<FolderReader>(*index)->changed(); // the folder is read again then
        told_ = partOf<_TKomLineGOX>(*index)->text();
        return text;
    }

private Q_SLOTS:
    void init()
    {
        around_ = std::make_unique<TestServices>();
        tables_ = std::make_unique<TPLOAG>(around_->calendar);
        QCOMPARE(tables_->LoadTables(around_->folder.path()), QStringList());
        save(u"a.vyc"_s, u"Nowak"_s, 100);
        save(u"b.vyc"_s, u"Kowalski"_s, 250);
        save(u"c.vyc"_s, u"Kowal"_s, 30);
    }

    void figuresAreThoseOfDocumentsSettledByHand_data()
    {
        QTest::addColumn<_DokRN1>("document");
        QTest::addColumn<bool>("isBenefit");
        for (const bool isBenefit : {false, true})
            for (const RnExample &example : isBenefit ? benefitExamples() : rnExamples()) {
                _DokRN1 document;
                const RnDocument rows = example.document();
                document.showsInstalments = CalcCode::of(rows.header.KWF).schedule;
                document.shown() = rows;
                QTest::addRow("%s", qPrintable(example.caption.toString()))
                    << document << isBenefit;
            }
        _DokRN1 everything = sampleDocument();
        QTest::newRow("breaks, a write-off, a refund, excluded rows") << everything << false;
        everything.applyBreaks(false);
        QTest::newRow("breaks that are switched off") << everything << false;
        everything.showsInstalments = true;
        Payment &instalment = everything.instalments.payments.emplace_back();
        instalment.kwtWpl = 150;
        instalment.dtWpl = PackDate(2024, 6, 20);
        QTest::newRow("instalments of a debt") << everything << false;
    }

    void figuresAreThoseOfDocumentsSettledByHand()
    {
        QFETCH(_DokRN1, document);
        QFETCH(bool, isBenefit);
        const QDir folder(around_->folder.filePath(u"dokumenty"_s));
        QVERIFY(QDir().mkpath(folder.path()));
        const QString file = folder.filePath(u"x.vyc"_s);
        QCOMPARE(SaveToFile(document, file), QString());
        std::unique_ptr<ReceivablesWindow> window;
        if (isBenefit)
            window = std::make_unique<TFYRT_RNP>(around_->services, *tables_, [](QStringView) {});
        else
            window = std::make_unique<TFYRT_RN>(around_->services, *tables_, [](QStringView) {});
        const PackedDate saved = document.shown().header.DtBr;
        for (const PackedDate date : {DateAddDays(saved, 500), saved}) {
            if (document.showsInstalments && date == saved)
                continue; // nothing was paid by then
            around_->prompter.answers = {{1}, {1}, {1}, {1}};
            QVERIFY(window->OpenFromIndex(file, date));
            QVERIFY(window->result());
            const RnDocument &byHand = window->result()->document;
            const DocumentTotals totals = CalcTotals(byHand);
            double overpaid = 0;
            for (const Payment &row : byHand.payments)
                overpaid += row.result.overpayment;
            std::vector<double> expected{totals.principalDue, totals.interestDue, totals.costsDue,
                                         totals.principalDue + totals.interestDue + totals.costsDue,
                                         overpaid};
            for (double &amount : expected)
                amount = RoundKwota(amount);
            const SummaryQuery query{.kind = SummaryKind::States, .to = date};
            const Summary summary = summarize({file}, query, *tables_);
            QCOMPARE(summary.leftOut, QStringList());
            QCOMPARE(summary.rows.at(0).amounts, expected);
            around_->prompter.answers = {{1}};
            window->changes().forget();
        }
    }

    /// Each calculator finds its own documents, and shows their cards unopened.
    void debtsInInstalments()
    {
        TFYRT_sn window(around_->services, *tables_, [](QStringView) {});
        addFolderCommands(window, DebtFields::RealEstate);
        _DokSN1 document;
        document.main = saleExample();
        const QString file = around_->folder.filePath(u"lokal.dsn"_s);
        QVERIFY(!writeFile(file, *writeSnDocument(document)));
        const auto listed = describeDebt(file, DebtFields::RealEstate);
        QCOMPARE(listed->type, u"SN"_s);
        QCOMPARE(listed->heading, document.main.header.NazDok);

        window.show();
        const auto compare = [&] {
            QVERIFY(!writeFile(file, *writeSnDocument(document)));
            QVERIFY(window.OpenFromIndex(file, document.main.header.DtBr));
            const auto unopened =
                settleOn(document, document.main.header.DtBr, *tables_).settlement;
            QVERIFY(window.result() && unopened);
            QCOMPARE(unopened->document.instalments, window.result()->document.instalments);
            for (size_t n = 0; n < document.main.payments.size(); ++n)
                QCOMPARE(unopened->document.payments[n].result,
                         window.result()->document.payments[n].result);
        };
        compare();
        QVERIFY(window.OpenFromIndex(file, PackDate(2008, 2, 1)));
        QVERIFY2(
            window.KomLine().text().endsWith(u"Pominięto późniejsze wpłaty: 2 (2 604,98 zł)"_s),
            qPrintable(window.KomLine().text()));
        // A share of the table's rates, which files may still hold, is none of an agreed one.
        document.main.header.KWF = u"UM1K3"_s;
        document.main.header.StPrc = 10;
        document.main.header.WspPrc = 50;
        compare();

        document.main.instalments[1].TerZ = 0; // "&OBLICZ" refuses it, too
        const SettledDebt unfinished = settleOn(document, document.main.header.DtBr, *tables_);
        QVERIFY(!unfinished.settlement);
        QCOMPARE(unfinished.problem, u"Tabela rat, wiersz 2: Nie podano terminu zapłaty raty."_s);
    }

    /// A card of such a day has no page.
    void thereIsNoCardOfADayWithoutDebts()
    {
        QCOMPARE(cardOn(u"2023.12.31"_s), QString());
        QCOMPARE(around_->prompter.asked(), QStringList());
    }

    /// Not that on which their period began: what was paid since then is on the card.
    void cardsOfInstalmentsNameTheirDay()
    {
        _DokRN1 document;
        document.instalments.header = {u"NO1H00"_s, u"Raty"_s, PackDate(2024, 4, 1), 0, 0};
        Receivable &row = document.instalments.receivables.emplace_back();
        row.kwtN = 500;
        row.TerZ = PackDate(2024, 5, 31);
        document.showsInstalments = true;
        QCOMPARE(SaveToFile(document, around_->folder.filePath(u"a.vyc"_s)), QString());
        const QString text = cardOn(u"2024.09.30"_s);
        QVERIFY2(text.contains(u"stan na : 2024.09.30"_s), qPrintable(text));
    }

    /// It is told on the line of the index.
    void cardsComeWithWhatTheyLeaveOut()
    {
        _DokRN1 document = *LoadFromFile(around_->folder.filePath(u"a.vyc"_s)).document;
        Payment &payment = document.main.payments.emplace_back();
        payment.kwtWpl = 40;
        payment.dtWpl = PackDate(2024, 2, 5);
        payment.ZAZ = true;
        document.breaks = {{PackDate(2024, 2, 1), PackDate(2024, 2, 5)}};
        QCOMPARE(SaveToFile(document, around_->folder.filePath(u"a.vyc"_s)), QString());
        QVERIFY(!cardOn(u"2024.05.17"_s).isEmpty());
        QCOMPARE(around_->prompter.asked(), QStringList());
        QVERIFY2(told_.contains(u"Przerwy wyłączone"_s) &&
                     told_.contains(u"Wyłączono z obliczeń - Tabela wpłat, wiersze: 1"_s),
                 qPrintable(told_));
    }

    /// It would open documents in a window that nobody sees.
    void indexClosesWithItsCalculator()
    {
        TFYRT_RN window(around_->services, *tables_, [](QStringView) {});
        addFolderCommands(window, u"Skorowidz"_s, allKinds);
        window.show();
        window.commands()[u"TmiDIC"_s]->trigger();
        const auto *index = partOf<TFYRT_DIC>(window);
        QVERIFY(index && index->isVisible());
        QVERIFY(window.close());
        QVERIFY(!index->isVisible());
    }

    void whatIsTypedFindsAndKeysOpen()
    {
        QWidget owner;
        QStringList opened;
        const auto open = [&](const QString &file, PackedDate date) {
            opened += QFileInfo(file).fileName() + u' ' + DateToText(date);
            return true;
        };
        TFYRT_DIC index(calculator(open), around_->services, &owner);
        index.show();
        auto *table = partOf<QTableView>(index, u"documents"_s);
        auto *search = partOf<QLineEdit>(index, u"search"_s);
        QTRY_COMPARE(table->model()->rowCount(), 3);
        QCOMPARE(hindrances(index), QString());
        QTest::sendKeyEvent(QTest::Click, table, Qt::Key_L, u"Ł"_s,
                            Qt::ControlModifier | Qt::AltModifier); // AltGr
        QCOMPARE(search->text(), u"Ł"_s);
        search->clear();
        type(u"kowal"_s, table); // also where the list has the keyboard
        QCOMPARE(search->text(), u"kowal"_s);
        QCOMPARE(table->model()->rowCount(), 2);
        press(Qt::Key_Down, search);
        QHeaderView *titles = table->horizontalHeader();
        for (const int row : {0, 1}) { // the other way round, and back
            QTest::mouseClick(titles->viewport(), Qt::LeftButton, {}, {5, 5});
            QVERIFY(table->selectionModel()->isRowSelected(row));
        }
        press(Qt::Key_Return, search);
        partOf<QLineEdit>(index, u"date"_s)->setText(u"2024.12.31"_s);
        press(Qt::Key_F1, search);
        QCOMPARE(opened, QStringList({u"c.vyc "_s, u"c.vyc 2024.12.31"_s}));
        search->setText(u"nikt"_s);
        press(Qt::Key_C, Qt::ControlModifier, table); // nothing is there to be copied
        QCOMPARE(table->model()->rowCount(), 0);

        // What others save meanwhile is there when the user comes back.
        index.show();
        search->clear();
        owner.show();
        owner.activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(&owner));
        save(u"d.vyc"_s, u"Abakowicz"_s, 70);
        save(u"bd.vyc"_s, u"Bak"_s, 70);
        save(u"a.vyc"_s, u"Nowak-Zenit"_s, 100);
        QCOMPARE(table->model()->rowCount(), 3);
        index.activateWindow();
        QTRY_COMPARE(table->model()->rowCount(), 5);
        search->setText(u"zenit"_s);
        QCOMPARE(table->model()->rowCount(), 1);
        search->setText(u"d"_s);
        QCOMPARE(table->model()->rowCount(), 2);
        QCOMPARE(table->currentIndex().siblingAtColumn(0).data(), u"d"_s); // that is its name
    }

    /// Enter comes before a slow drive has answered. A debtor has documents of one name in many
    /// folders.
    void theDocumentsOfAnotherFolderAreGone()
    {
        const QString other = around_->folder.filePath(u"2023"_s);
        QVERIFY(QDir().mkpath(other));
        QStringList opened;
        const auto open = [&](const QString &file, PackedDate) {
            opened += file;
            return false;
        };
        TFYRT_DIC index(calculator(open, {other}), around_->services, nullptr);
        index.show();
        auto *search = partOf<QLineEdit>(index, u"search"_s);
        const auto *rows = partOf<QTableView>(index, u"documents"_s)->model();
        QTRY_COMPARE(rows->rowCount(), 3);
        Q_EMIT partOf<QComboBox>(index, u"folders"_s)->activated(1);
        press(Qt::Key_Return, search);
        QCOMPARE(opened, QStringList());
        QCOMPARE(rows->rowCount(), 0);
    }

    void aSummaryAnswersWhatIsAskedNow()
    {
        TFYRT_SUM::Documents documents{u"vyc"_s};
        documents.unsaved = around_->folder.filePath(u"a.vyc"_s);
        TFYRT_SUM window(around_->folder.path(), documents, *tables_, around_->services, nullptr);
        partOf<QComboBox>(window, u"kind"_s)->setCurrentIndex(int(SummaryKind::States));
        auto *run = partOf<QPushButton>(window, u"run"_s);
        const auto grid = [&] { return partOf<_TTabela>(window, u"summary"_s); };
        run->click();
        QCOMPARE(hindrances(window), QString());
        QCOMPARE(grid()->DataRows(), 3);
        QVERIFY(window.findChild<QPushButton *>(u"remarks"_s)->isEnabled()); // of the unsaved one
        QCOMPARE(grid()->rows().ColTotals(4), 380.0);
        Q_EMIT grid()->horizontalHeader()->sectionDoubleClicked(3);
        QCOMPARE(grid()->cellText(2, 1).trimmed(), u"Kowal"_s); // who owes the least
        partOf<QPushButton>(window, u"aggregation"_s)->click();
        QCOMPARE(grid()->DataRows(), 1);
        QCOMPARE(grid()->cellText(2, 1).trimmed(), u"3"_s);
        type(u"nowak"_s, partOf<QLineEdit>(window, u"debtor"_s));
        QVERIFY(grid()->IsEmpty());
        run->click();
        QCOMPARE(grid()->rows().ColTotals(3), 100.0);
        partOf<QLineEdit>(window, u"to"_s)->setText(u"24.03.15"_s);
        run->click();
        QCOMPARE(partOf<QLineEdit>(window, u"to"_s)->text(), u"2024.03.15"_s);
    }
};

ADD_TESTS(FolderWindowsTest)
#include "folder_windows_test.moc"
