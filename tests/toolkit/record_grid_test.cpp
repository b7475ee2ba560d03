// The record grid as its user drives it: with keys and the mouse.
#include "core/dictionary.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "receivables.h"
#include "toolkit/dictionary_picker.h"
#include "toolkit/index_definition.h"
#include "toolkit/look.h"
#include "toolkit/record_grid.h"
#include "toolkit/summary_grid.h"

#include <QApplication>
#include <QClipboard>
#include <QDesktopServices>
#include <QDialog>
#include <QHeaderView>
#include <QLabel>
#include <QLineEdit>
#include <QMenuBar>
#include <QShortcut>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class RecordGridTest : public QObject
{
    Q_OBJECT

    TestServices program_;
    _TSetP fields_;
    std::unique_ptr<QWidget> window_;
    _TTabela *table_ = nullptr;
    QStringList told_;

    void click(int col, int row, Qt::KeyboardModifiers modifiers = Qt::NoModifier)
    {
        const QModelIndex cell = table_->rows().index(row - 1, col - 1);
        QTest::mouseClick(table_->viewport(), Qt::LeftButton, modifiers,
                          table_->visualRect(cell).center());
    }

    QString place() const { return u"%1,%2"_s.arg(table_->CurCol()).arg(table_->CurRow()); }

    /// The current one, at its right edge, where no text is.
    QColor colourOfCell() const
    {
        const QRect cell = table_->visualRect(table_->currentIndex());
        const QImage screen = table_->viewport()->grab().toImage();
        return screen.pixelColor(cell.right() - 6, cell.center().y());
    }

    void makeTable()
    {
        window_ = std::make_unique<QWidget>();
        window_->resize(700, 400);
        table_ = new _TTabela(fields_, program_.services, window_.get());
        table_->resize(700, 360);
        table_->OnReportError = [this](int code, const QString &text) {
            if (code == -1)
                told_.clear();
            else
                told_ += code == 0 ? text : QString::number(code);
        };
        window_->show();
        QVERIFY(QTest::qWaitForWindowActive(window_.get()));
        table_->setFocus();
    }

private Q_SLOTS:
    void init()
    {
        fields_ = smallTableFields();
        program_.calendar.time = QDateTime(QDate(2024, 5, 1), QTime(12, 0));
        program_.prompter = {};
        told_.clear();
        makeTable();
    }
    void cleanup() { window_.reset(); }

    void enterWalksThroughTheRowsAndAddsThem()
    {
        type(u"1234,5\nx\nCzynsz\n99\n"_s);
        QCOMPARE(place(), u"2,2"_s);
        QCOMPARE(rowsOf(*table_), (QStringList{u"1 234,50|2024.05.01|Czynsz"_s, u"99,00||"_s}));
        QVERIFY(table_->TableModified);

        press(Qt::Key_Enter, Qt::ShiftModifier | Qt::KeypadModifier);
        QCOMPARE(place(), u"1,3"_s);
        type(u"\n\n\n"_s); // an empty last row: no other one is added
        QCOMPARE(place(), u"1,3"_s);
        QCOMPARE(table_->DataRows(), 3);
        press(Qt::Key_Up);
        QCOMPARE(table_->DataRows(), 2);
        press(Qt::Key_Tab);
        QCOMPARE(place(), u"2,2"_s);
        press(Qt::Key_Backtab);
        press(Qt::Key_Backtab);
        QCOMPARE(place(), u"3,1"_s);
    }

    /// Keys, and the cells that they make of two rows. The last column has results. Small words are
    /// what the mouse and the program do meanwhile.
    void itTakesWhatIsTypedAsSpreadsheetsDo_data()
    {
        QTest::addColumn<QString>("cells");
        const auto row = [](const char *keys, const char *cells) {
            QTest::newRow(keys) << QString::fromUtf8(cells);
        };
        row("5 Enter 2024.03.01 Enter c Enter", "5,00|2024.03.01|c|9 2,00|2024.01.02|b|9");
        row("5 6 Escape", "1,00|2024.01.01|a|9 2,00|2024.01.02|b|9");
        row("program 5 Shift+Enter 6 Shift+Enter 7 Shift+Enter",
            "5,00|2024.01.01|a|9 6,00|2024.01.02|b|9 7,00||| |||");
        row("Delete Right Ctrl+Y Right Ctrl+V", "||7|9 2,00|2024.01.02|b|9");
        row("End 5 Delete Ctrl+Y Ctrl+\\ Ctrl+V Ctrl+X", "1,00|2024.01.01|a|9 2,00|2024.01.02|b|9");
        row("End Enter End Enter 5 Enter", "1,00|2024.01.01|a|9 2,00|2024.01.02|b|9 5,00|||");
        row("below 5 Enter", "1,00|2024.01.01|a|9 2,00|2024.01.02|b|9 5,00|||");
        row("insert below below 5 Enter", "1,00|2024.01.01|a|9 2,00|2024.01.02|b|9 5,00|||");
        row("twice-below 5 Enter", "1,00|2024.01.01|a|9 2,00|2024.01.02|b|9 5,00|||");
        row("Right 2024 below .5 below", "1,00|.5|a|9 2,00|2024.01.02|b|9"); // no dates
        row("5 insert 6 Enter", "6,00||| 5,00|2024.01.01|a|9 2,00|2024.01.02|b|9");
        row("Right Right F2 5 Enter", "1,00|2024.01.01|a5|9 2,00|2024.01.02|b|9");
        row("wrong 5 Enter", "5,00|2024.01.01|a|9 2,00|2024.01.02|b|9");
        row("delete 5 Enter", "5,00|2024.01.02|b|9");
        row("Down Down 300 Down 40 Down Down", "1,00|2024.01.01|a|9 2,00|2024.01.02|b|9 "
                                               "300,00||| 40,00||| |||");
    }
    void itTakesWhatIsTypedAsSpreadsheetsDo()
    {
        fields_.AddField(u"wynik"_s, u"Wynik"_s, ValueType::S, 5);
        fields_.SetStateBits(4, FieldState::Locked);
        makeTable();
        appendRows(*table_, {u"1|2024.01.01|a|9"_s, u"2|2024.01.02|b|9"_s});
        QApplication::clipboard()->setText(u"7"_s);
        press(Qt::Key_Home);
        for (const QString &word : QString::fromUtf8(QTest::currentDataTag()).split(u' ')) {
            if (word == u"program") {
                table_->GoToCell(1, 1);
            } else if (word == u"wrong") {
                table_->GoToWrongCell(1, 1);
            } else if (word == u"delete") {
                table_->DeleteRow(1);
            } else if (word == u"insert") {
                table_->InsertRow(1);
            } else if (word == u"below") {
                QTest::mouseClick(table_->viewport(), Qt::LeftButton, {}, {9, 300});
            } else if (word == u"twice-below") { // where the new row will have its results
                const QRect result = table_->visualRect(table_->rows().index(1, 3));
                const QPoint place = result.center() + QPoint(0, result.height());
                QTest::mouseClick(table_->viewport(), Qt::LeftButton, {}, place);
                QTest::mouseDClick(table_->viewport(), Qt::LeftButton, {}, place);
            } else if (word.front().isUpper()) {
                const QKeyCombination key = QKeySequence(word)[0];
                press(key.key(), key.keyboardModifiers());
            } else {
                type(word);
            }
        }
        QTEST(rowsOf(*table_).join(u' '), "cells");
        QCOMPARE(program_.prompter.asked(), QStringList());
    }

    void aBadCellIsNotLeft()
    {
        fields_.SetOptions(3, TextOption::NP);
        appendRows(*table_, {u"1|2024.01.01|a"_s, u"2|2024.01.02|b"_s, u"3|2024.01.03|c"_s});
        const QString message = u"Błąd: Błędna wartość pola : \"Termin\" "_s;
        click(2, 2);
        type(u"2024.13.1\n"_s);
        QCOMPARE(told_, QStringList{message});
        QCOMPARE(place(), u"2,2"_s);
        QCOMPARE(colourOfCell(), Look::error);

        click(1, 1);
        QCOMPARE(told_, (QStringList{message, message}));
        QCOMPARE(place(), u"2,2"_s);
        table_->selectRow(0);
        QVERIFY(!table_->GoToCell(1, 3));
        press(Qt::Key_Down);
        QCOMPARE(place(), u"2,2"_s);
        QCOMPARE(table_->selectionModel()->selectedIndexes().size(), 1);
        QCOMPARE(table_->cellText(2, 2), u"2024.13.1"_s);

        press(Qt::Key_End); // the slip is mended where it is
        press(Qt::Key_Backspace);
        QCOMPARE(colourOfCell(), Look::surface);
        type(u"\n"_s);
        QCOMPARE(place(), u"2,2"_s);
        type(u"2024.12.1\n"_s); // or replaced
        QCOMPARE(told_, QStringList());
        QCOMPARE(table_->cellText(2, 2), u"2024.12.01"_s);

        press(Qt::Key_Delete);
        press(Qt::Key_Left);
        QCOMPARE(told_, QStringList{u"Błąd: Opuszczona wartość pola: \"Opis\" "_s});
        QCOMPARE(place(), u"3,2"_s);
        press(Qt::Key_Escape);
        QCOMPARE(table_->cellText(3, 2), u"b"_s);
        press(Qt::Key_Left);
        QCOMPARE(place(), u"2,2"_s);
    }

    /// "OBLICZ" checks what is still being typed.
    void aTextThatACheckRefusesIsReplacedOrGivenBack()
    {
        appendRows(*table_, {u"1|2024.01.01|a"_s});
        click(1, 1);
        for (const bool isReplaced : {true, false}) {
            type(u"12 34"_s);
            QVERIFY(!table_->CheckAllRows());
            if (isReplaced)
                type(u"5\n"_s);
            else
                press(Qt::Key_Escape);
            QCOMPARE(table_->cellText(1, 1).trimmed(), u"5,00"_s);
            click(1, 1);
        }
    }

    /// Whoever only passes a cell that was pasted wrong goes on, and hears of it.
    void aCellThatWasBadBeforeIsLeft()
    {
        appendRows(*table_, {u"1|2024.01.01|a"_s, u"2|2024.01.02|b"_s});
        table_->rows().setCell(2, 2, u"2024.13.1"_s);
        QVERIFY(table_->GoToCell(2, 2));
        press(Qt::Key_Backtab);
        QCOMPARE(place(), u"1,2"_s);
        QCOMPARE(told_.size(), 1);
        QVERIFY(!table_->CheckAllRows());
        QCOMPARE(place(), u"2,2"_s);
    }

    /// Typed or pasted, in the cell and when the whole table is checked.
    void whatMayMeanTwoThingsIsRefused_data()
    {
        QTest::addColumn<int>("col");
        QTest::addColumn<QString>("text");
        QTest::addColumn<QString>("told");
        QTest::newRow("amount") << 1 << u"2.500"_s
                                << u"Podaj dwie cyfry po przecinku albo żadnej"_s;
        QTest::newRow("parts of a grosz")
            << 1 << u"12,3456"_s << u"Podaj dwie cyfry po przecinku albo żadnej"_s;
    }
    void whatMayMeanTwoThingsIsRefused()
    {
        QFETCH(int, col);
        QFETCH(QString, text);
        QFETCH(QString, told);
        table_->GoToCell(col, 1);
        type(text + u'\n');
        QCOMPARE(told_, QStringList{u"Błąd: "_s + told});
        press(Qt::Key_Escape);

        QApplication::clipboard()->setText(text);
        press(Qt::Key_V, Qt::ControlModifier);
        QVERIFY2(told_.value(0).endsWith(told), qUtf8Printable(told_.value(0)));
        QVERIFY(table_->rows().isRefused(col, 1)); // which makes it red
        QVERIFY(!table_->CheckAllRows());
        table_->RowToRecordAt(1);
        QVERIFY(fields_.IsAllEmpty());
    }

    /// "5.12" means this year where it is typed. Elsewhere it had another one.
    void aPastedDateHasItsYear()
    {
        QApplication::clipboard()->setText(u"1\t5.12\ta"_s);
        press(Qt::Key_V, Qt::ControlModifier);
        QVERIFY(!table_->CheckAllRows());
        QCOMPARE(place(), u"2,1"_s);
        type(u"5.12\n"_s);
        QVERIFY(table_->CheckAllRows());
        QCOMPARE(rowsOf(*table_), QStringList{u"1,00|2024.05.12|a"_s});
    }

    void aCellIsOpenedEmptiedAndTakenBack()
    {
        appendRows(*table_, {u"1|2024.01.01|Czynsz"_s, u"2|2024.01.02|b"_s});
        table_->GoToCell(3, 1);
        const QShortcut ofWindow(Qt::Key_F2, table_->window(), [] { QFAIL("it left the table"); });
        press(Qt::Key_F2);
        type(u" za maj"_s); // behind the last sign
        QCOMPARE(table_->cellText(3, 1), u"Czynsz za maj"_s);
        QApplication::clipboard()->setText(QString(200, u'x'));
        press(Qt::Key_V, Qt::ControlModifier);
        QVERIFY(table_->cellText(3, 1).startsWith(u"Czynsz za majxx"));
        QVERIFY(told_.value(0).contains(u"nie zmieścił się"));
        press(Qt::Key_Escape);
        QCOMPARE(table_->cellText(3, 1), u"Czynsz"_s);

        press(Qt::Key_Home);
        press(Qt::Key_Delete);
        QCOMPARE(rowsOf(*table_), (QStringList{u"|2024.01.01|Czynsz"_s, u"2,00|2024.01.02|b"_s}));
        press(Qt::Key_Escape);
        QCOMPARE(table_->cellText(1, 1).trimmed(), u"1,00"_s);

        press(Qt::Key_End, Qt::ControlModifier | Qt::ShiftModifier);
        press(Qt::Key_Delete);
        press(Qt::Key_Escape); // of several texts it gives back none
        QCOMPARE(rowsOf(*table_), (QStringList{u"||"_s, u"||"_s}));
    }

    void escapeTakesBackOnlyWhatWasTyped_data()
    {
        QTest::addColumn<QString>("how");
        QTest::addColumn<QString>("text");
        QTest::newRow("import") << u"import"_s << u"7,00"_s;
        QTest::newRow("paste") << u"paste"_s << u"8,00"_s;
        QTest::newRow("the only row is deleted") << u"delete"_s << QString();
    }
    void escapeTakesBackOnlyWhatWasTyped()
    {
        QFETCH(const QString, how);
        if (how == u"import") {
            const QTemporaryDir folder;
            ScriptedPrompter prompter;
            prompter.files = {folder.filePath(u"tabela.csv"_s)};
            QVERIFY(!writeFile(prompter.files.first(), "7;2024.01.01;a;\r\n"));
            QCOMPARE(table_->ImportCSV(prompter), QString());
        } else if (how == u"paste") {
            QApplication::clipboard()->setText(u"8\t2024.01.01\ta"_s);
            press(Qt::Key_V, Qt::ControlModifier);
        } else {
            type(u"5\n"_s);
            table_->GoToCell(1, 1);
            table_->DeleteRow(1);
        }
        press(Qt::Key_Escape);
        QTEST(table_->cellText(1, 1).trimmed(), "text");
        type(u"9"_s);
        press(Qt::Key_Escape);
        QTEST(table_->cellText(1, 1).trimmed(), "text");
    }

    void closedCellsTakeNothing()
    {
        type(u"12,3"_s);
        QCOMPARE(table_->cellText(1, 1), u"12,3"_s); // also while it is being typed
        QCOMPARE(table_->rows().ColTotals(1), 12.3);
        press(Qt::Key_Escape);
        QVERIFY(table_->IsEmpty());

        press(Qt::Key_End);
        QTest::sendKeyEvent(QTest::Click, table_, Qt::Key_Z, u"Ż"_s,
                            Qt::ControlModifier | Qt::AltModifier); // AltGr
        type(u"ółw"_s);
        QCOMPARE(table_->cellText(3, 1), u"Żółw"_s);
        press(Qt::Key_Escape);
        press(Qt::Key_Home);

        fields_.SetStateBits(1, FieldState::Locked);
        type(u"5"_s);
        QVERIFY(table_->IsEmpty());
        QVERIFY(told_.value(0).endsWith(u"nie można pisać."));
        fields_.ClearStateBits(1, FieldState::Locked);
        table_->DisableEdit();
        type(u"5\n\n\n"_s);
        QVERIFY(table_->IsEmpty());
        QCOMPARE(table_->DataRows(), 1);
    }

    /// No row can follow, so Enter stays in the cell, and has taken its text all the same.
    void escapeTakesBackNothingThatEnterHasTaken()
    {
        appendRows(*table_, {u"1234,5|2024.01.01|"_s});
        fields_.SetStateBits(1, FieldState::Locked);
        press(Qt::Key_End);
        type(u"Czynsz\n"_s);
        QCOMPARE(place(), u"3,1"_s);
        press(Qt::Key_Escape);
        QCOMPARE(rowsOf(*table_), QStringList{u"1 234,50|2024.01.01|Czynsz"_s});
    }

    void lookingIntoACellChangesNothing()
    {
        appendRows(*table_, {u"1234,5|2024.01.01|"_s});
        table_->ClearModified();
        press(Qt::Key_F2);
        press(Qt::Key_Escape);
        press(Qt::Key_F2);
        press(Qt::Key_Return);
        press(Qt::Key_Right);
        press(Qt::Key_Delete); // the cell is empty
        QVERIFY(!table_->TableModified);
        QCOMPARE(rowsOf(*table_), QStringList{u"1 234,50|2024.01.01|"_s});
    }

    void typingRightAfterAClickLosesNothing()
    {
        const QPoint cell = table_->visualRect(table_->rows().index(0, 0)).center();
        QTest::mouseClick(table_->viewport(), Qt::RightButton, {}, cell); // for a menu
        QTest::qWait(QApplication::doubleClickInterval() + 100);
        QVERIFY(table_->hasFocus());
        click(1, 1);
        type(u"1"_s);
        QTest::qWait(QApplication::doubleClickInterval() + 100);
        type(u"2"_s);
        QCOMPARE(table_->cellText(1, 1), u"12"_s);
    }

    void whatWasTypedStaysWhenTheUserTurnsElsewhere()
    {
        QLineEdit other(window_.get());
        other.show();
        press(Qt::Key_Right);
        type(u"x"_s);
        other.setFocus();
        QCOMPARE(table_->cellText(2, 1), u"2024.05.01"_s);
        table_->setFocus();
        QCOMPARE(place(), u"2,1"_s);

        press(Qt::Key_Right);
        type(u"lokal"_s);
        QWidget otherWindow;
        otherWindow.show();
        QVERIFY(QTest::qWaitForWindowActive(&otherWindow));
        window_->activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(window_.get()));
        type(u" 12"_s);
        QCOMPARE(table_->cellText(3, 1), u"lokal 12"_s);
    }

    /// A cell can go while it is being typed. The next key must not land in some other control.
    void theKeyboardStaysInTheTable()
    {
        QLineEdit other(window_.get());
        other.show();
        appendRows(*table_, {u"1||a"_s, u"2||b"_s, u"3||c"_s});
        table_->GoToCell(1, 2);
        type(u"5"_s);
        table_->DeleteRow(2);
        QVERIFY(table_->hasFocus());
        type(u"6"_s);
        table_->DeleteRow(1); // another one; Esc still takes back what was typed
        press(Qt::Key_Escape);
        QCOMPARE(rowsOf(*table_), QStringList{u"3,00||c"_s});
        type(u"6"_s);
        table_->HideCol(1);
        QVERIFY(table_->hasFocus());
        QCOMPARE(place(), u"2,1"_s);
        type(u"x"_s);
        table_->ClearRows();
        QVERIFY(table_->hasFocus());
    }

    void theKeyboardComesBackFromAQuestion()
    {
        _TTabela second(fields_, program_.services, window_.get());
        second.show();
        second.setFocus();
        second.OnCellAccepted = [this](_TTabela &) {
            QDialog question(window_.get());
            QTimer::singleShot(0, &question, &QDialog::accept);
            question.exec();
        };
        type(u"5\n"_s);
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete); // the cell's box goes
        window_->activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(window_.get()));
        QCOMPARE(second.CurCol(), 2);
        QVERIFY(second.hasFocus());
    }

    void theKeyboardComesBackFromAMenu()
    {
        QMenuBar bar(window_.get());
        bar.addMenu(u"&Edycja"_s)->addAction(u"Kopiuj"_s);
        bar.show();
        type(u"5"_s);
        press(Qt::Key_E, Qt::AltModifier);
        press(Qt::Key_Escape, Qt::NoModifier, QApplication::activePopupWidget());
        press(Qt::Key_Escape, Qt::NoModifier, &bar);
        type(u"6\n"_s);
        QCOMPARE(rowsOf(*table_), QStringList{u"56,00||"_s});
        QVERIFY(table_->hasFocus());
    }

    /// As in spreadsheets; within the text the arrows only move.
    void rightLeadsOnBehindTheText()
    {
        type(u"15"_s);
        press(Qt::Key_Left);
        press(Qt::Key_Right);
        QCOMPARE(place(), u"1,1"_s);
        press(Qt::Key_Right);
        QCOMPARE(place(), u"2,1"_s);
        type(u"2024.03.15"_s);
        press(Qt::Key_Right);
        QCOMPARE(rowsOf(*table_), QStringList{u"15,00|2024.03.15|"_s});
    }

    void aDeletedRowLeavesItsPlaceToTheNext()
    {
        appendRows(*table_, {u"3||c"_s, u"2||b"_s, u"1||a"_s});
        table_->GoToCell(3, 1);
        table_->SortCol(1);
        QCOMPARE(place(), u"3,3"_s); // the cell goes with its row
        table_->DeleteRow(3);
        QCOMPARE(place(), u"3,2"_s);
        table_->DeleteRow(1);
        QCOMPARE(place(), u"3,1"_s);
        table_->ClearRows();
        QCOMPARE(place(), u"1,1"_s);
    }

    void anEmptyRowGoesWhenItIsLeft()
    {
        fields_.SetOptions(1, TextOption::NP);
        appendRows(*table_, {u"1||a"_s, u"2||b"_s, u"3||c"_s});
        QVERIFY(table_->GoToCell(3, 2));
        QVERIFY(table_->InsertRow(2));
        QVERIFY(!table_->InsertRow(2));
        QCOMPARE(place(), u"1,2"_s);
        press(Qt::Key_Down); // to the row that stood below it
        QCOMPARE(table_->DataRows(), 3);
        QCOMPARE(table_->cellText(3, table_->CurRow()), u"b"_s);

        table_->InsertRow(1);
        click(3, 4);
        QCOMPARE(table_->DataRows(), 3);
        QCOMPARE(table_->cellText(3, table_->CurRow()), u"c"_s);
        QCOMPARE(told_, QStringList());
    }

    void checksWholeRows()
    {
        fields_.SetOptions(2, TextOption::NPT);
        appendRows(*table_, {u"1|2024.01.01|a"_s, u"2||b"_s});
        table_->GoToCell(2, 2);
        type(u"\n"_s); // it may stay empty while the row is being typed
        QCOMPARE(place(), u"3,2"_s);
        QVERIFY(!table_->CheckAllRows());
        QCOMPARE(place(), u"2,2"_s);
        QCOMPARE(told_, QStringList{u"Błąd: Opuszczona wartość pola: \"Termin\" "_s});

        type(u"x"_s); // what is being typed counts
        table_->AddRowAtEnd();
        QVERIFY(table_->CheckAllRows());
        QCOMPARE(table_->cellText(2, 2), u"2024.05.01"_s);

        table_->OnRowCheck = [this](_TTabela &) {
            return fields_.GetReal(1) == 2 ? FieldVerdict(150, 3) : FieldVerdict();
        };
        told_.clear();
        QVERIFY(!table_->AllRowsValid());
        QCOMPARE(place(), u"2,2"_s);
        QVERIFY(!table_->FocusErrorCell());
        QCOMPARE(place(), u"3,2"_s);
        QCOMPARE(told_, QStringList{u"150"_s});
    }

    void theWindowHasItsSay()
    {
        QStringList events;
        table_->OnCellCheck = [this](_TTabela &) {
            return fields_.GetReal(1) < 0 ? FieldVerdict(99, 0, u"Kwota jest ujemna"_s) : 0;
        };
        table_->OnCellAccepted = [&](_TTabela &table) {
            events += table.CellChanged() ? u"changed"_s : u"same"_s;
        };
        table_->OnCellEnter = [&](_TTabela &) { events += place(); };
        table_->OnRowEnter = [&](_TTabela &) { events += u"row"_s; };
        QLabel hint;
        table_->HintLabel = &hint;
        table_->SetColHint(2, u"dzień zapłaty"_s);

        type(u"-1\n"_s);
        QCOMPARE(told_, QStringList{u"Błąd: Kwota jest ujemna"_s});
        QCOMPARE(events, QStringList());
        press(Qt::Key_Home);
        press(Qt::Key_Delete);
        type(u"\n"_s);
        QCOMPARE(hint.text(), u"Termin - dzień zapłaty"_s);
        type(u"\n"_s);
        QCOMPARE(hint.text(), u"Opis - "_s);
        type(u"\n"_s);
        QCOMPARE(events, (QStringList{u"changed"_s, u"2,1"_s, u"same"_s, u"3,1"_s, u"same"_s,
                                      u"row"_s, u"1,2"_s}));
    }

    void rowsAreAsHighAsTheirTexts()
    {
        appendRows(*table_, {u"1||raz dwa trzy czter"_s, u"2||b"_s});
        table_->SetOwnerDraw(false, true);
        table_->setColumnWidth(2, 90);
        table_->viewport()->repaint();
        QVERIFY(table_->rowHeight(0) > table_->rowHeight(1));
        table_->SortBy(u"kwota", false);
        table_->viewport()->repaint();
        QVERIFY(table_->rowHeight(0) < table_->rowHeight(1));
    }

    void passesOverHiddenColumns()
    {
        SummaryGrid *sums = table_->Utworz_TabStw();
        appendRows(*table_, {u"1|2024.01.01|a"_s});
        const int width = table_->columnWidth(1);
        table_->HideCol(2);
        QCOMPARE(sums->columnWidth(1), 0);
        type(u"\n"_s);
        QCOMPARE(place(), u"3,1"_s);
        press(Qt::Key_Left);
        QCOMPARE(place(), u"1,1"_s);
        table_->ShowAllCols();
        QCOMPARE(table_->columnWidth(1), width);
        table_->setColumnWidth(1, 200);
        QCOMPARE(sums->columnWidth(1), 200);
    }

    void offersDictionaries()
    {
        _TSetP fields;
        fields.AddField(u"kod"_s, u"Kod"_s, ValueType::A, 4);
        fields.AddField(u"nazwa"_s, u"Nazwa"_s, ValueType::S, 20);
        SlownikHandle kinds(fields.GetDesc(1));
        kinds.AddPOWlEntry(u"CZ"_s, u"Czynsz"_s);
        kinds.AddPOWlEntry(u"PN"_s, u"Podatek"_s);
        fields.SetDictHandle(1, &kinds);
        fields.SetKeyField(2, 1);
        fields_ = fields;
        makeTable();

        type(u"XX\n"_s);
        QCOMPARE(told_,
                 QStringList{u"Błąd: Podana wartość pola : \"Kod\" nie występuje w słowniku. "_s});
        auto *picker = table_->findChild<_TSlownik_OWL *>();
        QVERIFY(picker);
        press(Qt::Key_Down);
        press(Qt::Key_Return);
        QCOMPARE(table_->cellText(1, 1), u"PN"_s);
        QCOMPARE(told_, QStringList());
        type(u"\n"_s);
        QCOMPARE(rowsOf(*table_), QStringList{u"PN|Podatek"_s});
    }

    /// The entries of a record file are shown in a window that stays while the user looks around.
    void chosenEntryGoesToTheColumnThatAsked()
    {
        struct Shown : IndexDefinition {
            Answer lookUp(const QString &) const override { return Answer::Has; }
            void browse(QWidget *, const QString &, const TakeKey &take) override { taken = take; }
            void maintain(QWidget *, const QString &, const TakeKey &) override {}
            TakeKey taken;
        } dictionary;
        fields_ = {};
        fields_.AddField(u"kod"_s, u"Kod"_s, ValueType::S, 4);
        fields_.AddField(u"nazwa"_s, u"Nazwa"_s, ValueType::S, 20);
        fields_.SetIndexDef(1, &dictionary);
        makeTable();
        press(Qt::Key_Down, Qt::AltModifier); // as Ctrl+L
        click(2, 1);
        dictionary.taken(u"K7"_s);
        QCOMPARE(rowsOf(*table_), QStringList{u"K7|"_s});
    }

    void tabWalksThroughTheCellsAndLeavesAtTheEnds()
    {
        QLineEdit before(window_.get());
        QLineEdit after(window_.get());
        QWidget::setTabOrder(&before, table_);
        QWidget::setTabOrder(table_, &after);
        before.show();
        after.show();
        table_->setFocus();
        type(u"1\t"_s);
        press(Qt::Key_Tab);
        QCOMPARE(place(), u"3,1"_s);
        press(Qt::Key_Tab); // adds a row
        QCOMPARE(place(), u"1,2"_s);
        press(Qt::Key_Tab);
        press(Qt::Key_Tab);
        QCOMPARE(place(), u"3,2"_s);
        press(Qt::Key_Tab); // into which nothing was typed
        QVERIFY(after.hasFocus());
        table_->setFocus();
        press(Qt::Key_Up);
        QCOMPARE(place(), u"3,1"_s);

        table_->DisableEdit();
        table_->GoToCell(1, 1);
        press(Qt::Key_Tab);
        QVERIFY(after.hasFocus());
        table_->setFocus();
        table_->GoToCell(1, 1);
        press(Qt::Key_Backtab);
        QVERIFY(before.hasFocus());

        table_->setFocus();
        table_->hide(); // which Qt does with a Tab
        QCOMPARE(place(), u"1,1"_s);
    }

    void marksRowsOnlyForAWindowThatListens()
    {
        appendRows(*table_, {u"1||a"_s, u"2||b"_s, u"3||c"_s, u"4||d"_s});
        table_->ZaznaczPlusSelect();
        QCOMPARE(table_->rows().MarkedCount(), 0);

        int calls = 0;
        table_->OnMark = [&](_TTabela &, bool) { ++calls; };
        const QPoint cell = table_->visualRect(table_->rows().index(1, 2)).center();
        QTest::mouseClick(table_->viewport(), Qt::LeftButton, {}, cell);
        QTest::mouseDClick(table_->viewport(), Qt::LeftButton, {}, cell);
        QVERIFY(table_->RowIsMarked(2));
        table_->GoToCell(1, 4);
        table_->DisableEdit();
        type(u"`"_s);
        QCOMPARE(table_->rows().MarkedTotals(1), 6.0);
        table_->MarkRange();
        QCOMPARE(table_->GetMarkedRange().first, 2);
        QCOMPARE(table_->rows().MarkedCount(), 3);

        table_->GoToCell(1, 1);
        click(1, 3, Qt::ShiftModifier);
        table_->ZaznaczPlusSelect();
        QCOMPARE(table_->rows().MarkedCount(), 4);
        table_->ZaznaczMinusSelect();
        QCOMPARE(table_->rows().MarkedCount(), 1);
        table_->UnmarkAll();
        QCOMPARE(table_->rows().MarkedTotals(1), 0.0);
        QVERIFY(calls > 8);
    }

    void rowsAreDraggedByTheirHeaders()
    {
        appendRows(*table_, {u"1||a"_s, u"2||b"_s, u"3||c"_s});
        table_->OnMark = [](_TTabela &, bool) {};
        table_->Zaznacz(1, MarkMode::Mark);
        table_->verticalHeader()->moveSection(0, 2);
        QCOMPARE(rowsOf(*table_), (QStringList{u"2,00||b"_s, u"3,00||c"_s, u"#1,00||a"_s}));
        QCOMPARE(table_->verticalHeader()->visualIndex(0), 0);
        QVERIFY(table_->TableModified);
        QCOMPARE(place(), u"1,3"_s);
    }

    /// The empty row that is left by the press goes, and the others move up under the mouse.
    void theRowThatWasPressedIsDragged()
    {
        appendRows(*table_, {u"1||a"_s, u"2||b"_s, u"3||c"_s, u"4||d"_s});
        table_->InsertRow(2);
        QWidget *numbers = table_->verticalHeader()->viewport();
        const int height = table_->rowHeight(0);
        QTest::mousePress(numbers, Qt::LeftButton, {}, {9, 3 * height + 5}); // "c"
        QTest::mouseMove(numbers, {9, height});
        QTest::mouseMove(numbers, {9, 3});
        QTest::mouseRelease(numbers, Qt::LeftButton, {}, {9, 3});
        QCOMPARE(rowsOf(*table_),
                 (QStringList{u"3,00||c"_s, u"1,00||a"_s, u"2,00||b"_s, u"4,00||d"_s}));
    }

    void aBlockIsSelectedCopiedClearedAndPasted()
    {
        appendRows(*table_, {u"1|2024.01.01|a"_s, u"2|2024.01.02|b"_s, u"3|2024.01.03|c"_s});
        table_->GoToCell(2, 1);
        press(Qt::Key_Right, Qt::ShiftModifier);
        press(Qt::Key_Down, Qt::ShiftModifier);
        QCOMPARE(place(), u"2,1"_s);
        press(Qt::Key_X, Qt::ControlModifier);
        QCOMPARE(QApplication::clipboard()->text(), u"2024.01.01\ta\r\n2024.01.02\tb\r\n"_s);
        QCOMPARE(rowsOf(*table_), (QStringList{u"1,00||"_s, u"2,00||"_s, u"3,00|2024.01.03|c"_s}));
        press(Qt::Key_Down);
        QCOMPARE(place(), u"2,2"_s);
        press(Qt::Key_Down);
        press(Qt::Key_V, Qt::ControlModifier);
        QCOMPARE(rowsOf(*table_), (QStringList{u"1,00||"_s, u"2,00||"_s, u"3,00|2024.01.01|a"_s,
                                               u"|2024.01.02|b"_s}));

        QApplication::clipboard()->setText(u"2024.03.01"_s);
        press(Qt::Key_V, Qt::ControlModifier); // as good as typed
        QCOMPARE(table_->cellText(2, 3), u"2024.03.01"_s);
        press(Qt::Key_Escape);
        QCOMPARE(table_->cellText(2, 3), u"2024.01.01"_s);

        QApplication::clipboard()->setText(u"2024.01.01\ta\n2024.01.02\tb"_s);
        table_->GoToCell(2, 1);
        press(Qt::Key_F2); // also where a cell is open
        press(Qt::Key_V, Qt::ControlModifier);
        press(Qt::Key_Return);
        QCOMPARE(rowsOf(*table_).first(2),
                 (QStringList{u"1,00|2024.01.01|a"_s, u"2,00|2024.01.02|b"_s}));
    }

    void rowsAreSelectedByTheirNumbers()
    {
        appendRows(*table_, {u"1||a"_s, u"2||b"_s, u"3||c"_s, u"4||d"_s});
        const auto clickNumber = [this](int row, Qt::KeyboardModifiers held) {
            const int place = table_->rowViewportPosition(row - 1) + 5;
            QTest::mouseClick(table_->verticalHeader()->viewport(), Qt::LeftButton, held,
                              {9, place});
        };
        clickNumber(3, Qt::NoModifier);
        clickNumber(2, Qt::ShiftModifier);
        press(Qt::Key_X, Qt::ControlModifier);
        QCOMPARE(rowsOf(*table_), (QStringList{u"1,00||a"_s, u"||"_s, u"||"_s, u"4,00||d"_s}));
    }

    void searches_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<int>("from");
        QTest::addColumn<bool>("backwards");
        QTest::addColumn<bool>("wholeWords");
        QTest::addColumn<QString>("found");
        const int start = int(_TTabela::SearchFrom::Start);
        const int here = int(_TTabela::SearchFrom::Here);
        const int around = int(_TTabela::SearchFrom::Around);
        QTest::newRow("the first cell too") << u"1,0"_s << start << false << false << u"1,1"_s;
        QTest::newRow("the last cell too") << u"XABC"_s << start << true << false << u"3,4"_s;
        QTest::newRow("from the next cell on") << u"abc"_s << here << false << false << u"3,3"_s;
        QTest::newRow("whole words") << u"abc"_s << here << false << true << u"none"_s;
        QTest::newRow("around") << u"abc"_s << around << false << true << u"3,1"_s;
        QTest::newRow("back") << u"ŻÓŁ"_s << here << true << false << u"none"_s;
        QTest::newRow("back around") << u"ŻÓŁ"_s << around << true << false << u"3,2"_s;
    }
    void searches()
    {
        QFETCH(QString, text);
        QFETCH(int, from);
        QFETCH(bool, backwards);
        QFETCH(bool, wholeWords);
        appendRows(*table_, {u"1||x abc, y"_s, u"2||żółw"_s, u"3||abcd"_s, u"4||xabc"_s});
        table_->GoToCell(1, 2);
        const bool found = table_->FindText(text, _TTabela::SearchFrom(from),
                                            {.backwards = backwards, .wholeWords = wholeWords});
        QTEST(found ? place() : u"none"_s, "found");
    }

    void findsARowByItsColumn()
    {
        appendRows(*table_, {u"1||Ala"_s, u"2||kot Ali"_s, u"3||alfa"_s});
        QVERIFY(table_->FindPrefixInCol(3, u"al"_s, true));
        QCOMPARE(place(), u"3,3"_s);
        QVERIFY(table_->FindPrefixInCol(3, u"al"_s, true));
        QCOMPARE(place(), u"3,1"_s);
        QVERIFY(table_->FindInCol(3, u"ALI"_s, false));
        QCOMPARE(table_->RowCursor(), 2);
        QVERIFY(!table_->FindInCol(3, u"pies"_s, false));
    }

    void savesAndReadsFiles()
    {
        const QTemporaryDir folder;
        const QString name = folder.filePath(u"tabela.csv"_s);
        appendRows(*table_, {u"1|2024.01.01|a"_s});
        table_->ClearModified();
        ScriptedPrompter prompter;
        prompter.files = {name, name, folder.filePath(u"nie ma.csv"_s)};
        QVERIFY(table_->ExportCSV(prompter, false));
        QVERIFY(table_->ImportCSV(prompter));
        QVERIFY(table_->TableModified);
        QCOMPARE(rowsOf(*table_), (QStringList{u"1,00|2024.01.01|a"_s, u"1,00|2024.01.01|a"_s}));
        QVERIFY(!table_->ImportCSV(prompter));
        QCOMPARE(prompter.questions.size(), 1);
        QVERIFY(!table_->ImportCSV(prompter)); // cancelled
    }

    void itMayBeGoneWhenItsFileIsChosen()
    {
        struct : ScriptedPrompter {
            QWidget *table = nullptr;
            QString newFile(QWidget *, const FileChoice &) override
            {
                delete table;
                return u"tabela.csv"_s;
            }
        } prompter;
        prompter.table = table_;
        QVERIFY(!table_->ExportCSV(prompter));
    }

    void becomesAWebPage()
    {
        QDesktopServices::setUrlHandler(u"file"_s, this, "open");
        const QTemporaryDir folder;
        appendRows(*table_, {u"1234,5|2024.01.01|a & b"_s, u"2||"_s});
        table_->RefreshSumsLabel(3, u"Razem"_s);
        ScriptedPrompter prompter;
        QVERIFY(table_->ExportHTML(prompter,
                                   {.lines = {u"Należności"_s, u"stan na dziś"_s, u"stopka"_s},
                                    .rowNumbers = true,
                                    .sums = true,
                                    .folder = folder.path(),
                                    .name = u"tabela"_s,
                                    .ask = false}));
        QDesktopServices::unsetUrlHandler(u"file"_s);
        QCOMPARE(opened_, folder.filePath(u"tabela.HTM"_s));
        QCOMPARE(readFile(opened_).bytes, testData("receivables.htm"));
    }

    void keysCopyFromAboveAndClear()
    {
        appendRows(*table_, {u"1||a"_s, u"2||b"_s});
        table_->GoToCell(1, 1);
        press(Qt::Key_Backslash, Qt::ControlModifier); // nothing to copy, nor to ask about
        QVERIFY(program_.prompter.questions.isEmpty());
        click(3, 2);
        press(Qt::Key_Backslash, Qt::ControlModifier);
        press(Qt::Key_Left);
        press(Qt::Key_Left);
        press(Qt::Key_Y, Qt::ControlModifier);
        QCOMPARE(rowsOf(*table_), (QStringList{u"1,00||a"_s, u"||a"_s}));
        QLineEdit above(window_.get());
        above.show();
        table_->AboveControl = &above;
        press(Qt::Key_Up);
        press(Qt::Key_Up);
        QVERIFY(above.hasFocus());
    }

public Q_SLOTS:
    void open(const QUrl &page) { opened_ = page.toLocalFile(); }

private:
    QString opened_;
};

ADD_TESTS(RecordGridTest)
#include "record_grid_test.moc"
