#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "print/printed_pages.h"
#include "print/text_file.h"
#include "print/unsaved_texts.h"
#include "print/windows/drawing_display.h"
#include "print/windows/report_edit.h"

#include <QAbstractButton>
#include <QAction>
#include <QApplication>
#include <QClipboard>
#include <QDir>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QTimer>

using namespace Qt::StringLiterals;

static const QStringList note{u"Nota &^Żółkiewska^& Ewa"_s, u"Kwota: 12,50 zł"_s,
                              u"@|&/Strona/& druga"_s, u"koniec"_s};

static const Drawing drawnNote{.name = u"Nota"_s, .draw = [](_OZE_Graphics &job) {
                                   job.PrintLineAt(u"N O T A"_s, 0, job.DefaultFont);
                               }};

class TextViewerTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init();
    void cleanup() { viewer_.reset(); }

    void hidesMarkupUntilItIsEdited();
    void takesLinesThatHoldSeveral();
    void typesInsteadOfOrBetween();
    void leavesStepByStep();
    void asksBeforeAChangedTextIsLost();
    void whatIsOnPaperIsNotLost_data();
    void whatIsOnPaperIsNotLost();
    void keepsAChangedTextWhenTheSystemEnds();
    void wrapsEditedTextsOnPaper();
    void finds_data();
    void finds();
    void changesTheFont();

    void printsWhatIsShown();
    void writesPdfFiles();
    void proposesTheFolderOfTheLastPdfFile();
    void printsChosenPages();
    void printsTheSelection();
    void printsADocumentAsItIsDrawn();
    void printsAnEditedDocumentAsText();
    void tellsWhenAPdfFileCannotBeWritten();

    void importsAndSaves();
    void takesIncludedFilesAlongWhenAllowed();
    void importsWithoutTheClipboard();
    void keepsTheTextWhenSavingFails();

    void showsReports();
    void placesTheWindow();
    void printsAtOnce();

private:
    void press(const QKeySequence &keys)
    {
        viewer_->activateWindow(); // the progress window was in front
        QVERIFY(QTest::qWaitForWindowActive(viewer_.get()));
        QTest::keySequence(QApplication::focusWidget(), keys);
    }
    QString shown() const { return edx_->toPlainText(); }
    QString message() const { return partOf<QLabel>(*viewer_, u"message"_s)->text(); }
    QString file(const QString &name) const { return program_->folder.filePath(name); }
    QList<QStringList> printed(const QString &name) const
    {
        QList<QStringList> pages;
        for (const PrintedPage &page : printedPages(file(name)))
            pages += page.lines();
        return pages;
    }

    std::unique_ptr<TestServices> program_;
    std::unique_ptr<TFvlt_ed2> viewer_;
    ReportEdit *edx_ = nullptr;
};

void TextViewerTest::init()
{
    program_ = std::make_unique<TestServices>();
    viewer_ = std::make_unique<TFvlt_ed2>(program_->services, nullptr);
    viewer_->setLines(note, u"Nota 5/12"_s);
    viewer_->show();
    viewer_->activateWindow();
    QVERIFY(QTest::qWaitForWindowActive(viewer_.get()));
    edx_ = partOf<ReportEdit>(*viewer_);
    QCOMPARE(QApplication::focusWidget(), edx_);
}

void TextViewerTest::hidesMarkupUntilItIsEdited()
{
    const QString read = u"Nota Żółkiewska Ewa\nKwota: 12,50 zł\nStrona druga\nkoniec"_s;
    QCOMPARE(shown(), read);
    type(u"x"_s);
    QCOMPARE(shown(), read);
    QCOMPARE(message(), u"Tryb edycji: Ctrl+E"_s);

    press(Qt::Key_Down);
    press(QKeySequence(u"Ctrl+E"_s));
    QCOMPARE(shown(), note.join(u'\n'));
    QCOMPARE(edx_->textCursor().blockNumber(), 1);
    type(u"Łączna "_s);
    press(QKeySequence(u"Ctrl+E"_s));
    QCOMPARE(shown(), QString(read).replace(u"Kwota"_s, u"Łączna Kwota"_s));
    QCOMPARE(edx_->lines()[0], note[0]);
}

void TextViewerTest::takesLinesThatHoldSeveral()
{
    viewer_->setLines({u"jeden\ndwa"_s, u"&^trzy^&"_s}, u"Nota"_s);
    press(QKeySequence::MoveToEndOfDocument);
    press(QKeySequence(u"Ctrl+E"_s));
    QCOMPARE(edx_->textCursor().blockNumber(), 2);
    QCOMPARE(shown(), u"jeden\ndwa\n&^trzy^&"_s);
}

void TextViewerTest::typesInsteadOfOrBetween()
{
    auto *mode = partOf<QLabel>(*viewer_, u"mode"_s);
    QCOMPARE(mode->text(), u" Przeglądanie "_s);
    press(QKeySequence(u"Ctrl+E"_s));
    QCOMPARE(mode->text(), u" Edycja /Wstawianie"_s);
    press(Qt::Key_Insert);
    QCOMPARE(mode->text(), u" Edycja /Nadpisywanie"_s);
    type(u"Pismo"_s);
    QVERIFY(shown().startsWith(u"Pismo&^"_s));
}

void TextViewerTest::leavesStepByStep()
{
    press(QKeySequence(u"Ctrl+E"_s));
    press(QKeySequence::Find);
    press(Qt::Key_Escape);
    QCOMPARE(QApplication::focusWidget(), edx_);
    QVERIFY(edx_->isEditing());
    press(Qt::Key_Escape);
    QVERIFY(!edx_->isEditing());
    press(Qt::Key_Escape);
    QVERIFY(!viewer_->isVisible());
}

void TextViewerTest::asksBeforeAChangedTextIsLost()
{
    press(QKeySequence(u"Ctrl+E"_s));
    type(u"Pismo "_s);
    viewer_->close();
    QVERIFY(viewer_->isVisible());
    QCOMPARE(program_->prompter.questions.size(), 1);

    program_->prompter.answers = {{1, {}}, {1, {}}}; // to save it
    viewer_->close();                                // but in no file
    QVERIFY(viewer_->isVisible());
    viewer_->setFileName(u"Nota Żółkiewska"_s);
    program_->prompter.files = {file(u"pismo.txt"_s)};
    viewer_->close();
    QVERIFY(!viewer_->isVisible());
    QCOMPARE(program_->prompter.fileChoices.last().name, u"Nota Żółkiewska.txt"_s);
    QVERIFY(readFile(file(u"pismo.txt"_s)).bytes.startsWith("Pismo Nota"));
}

/// The user presses "Przerwij".
class StoppedProgress : public PrintProgress
{
public:
    void addInfoLine(const QString &) override {}
    void addOperLine(const QString &) override {}
    void step() override {}
    bool aborted() const override { return true; }
};

void TextViewerTest::whatIsOnPaperIsNotLost_data()
{
    QTest::addColumn<QString>("before"); // the text is written as a PDF file
    QTest::addColumn<bool>("isAsked");
    QTest::newRow("all of it") << QString() << false;
    QTest::newRow("a selection") << u"select"_s << true;
    QTest::newRow("printing was stopped") << u"stop"_s << true;
}

void TextViewerTest::whatIsOnPaperIsNotLost()
{
    QFETCH(const QString, before);
    press(QKeySequence(u"Ctrl+E"_s));
    type(u"Pismo "_s);
    if (before == u"select")
        press(QKeySequence(u"Shift+End"_s));
    if (before == u"stop")
        viewer_->SetDocPrintProc([](const DocPrintRequest &request) {
            const bool isBegun = request.job.BeginPrint(request.documentName, 1);
            request.job.Progress = std::make_unique<StoppedProgress>();
            return isBegun;
        });
    program_->prompter.files = {file(u"a.pdf"_s)};
    press(QKeySequence(u"Ctrl+D"_s));
    QVERIFY(CheckFileExists(file(u"a.pdf"_s)));
    viewer_->close();
    QTEST(viewer_->isVisible(), "isAsked");
    QTEST(!program_->prompter.asked().isEmpty(), "isAsked");
}

/// Nobody answers a question then.
void TextViewerTest::keepsAChangedTextWhenTheSystemEnds()
{
    viewer_->keepAtSessionEnd();
    QCOMPARE(takeUnsavedTexts(program_->settings), QStringList());
    press(QKeySequence(u"Ctrl+E"_s));
    for (const QString &typed : {u"Pismo "_s, u"→ "_s}) { // no other text file has an arrow
        edx_->insertPlainText(typed);
        viewer_->keepAtSessionEnd();
    }
    const QStringList files = takeUnsavedTexts(program_->settings);
    QCOMPARE(files.size(), 2);
    QVERIFY(readTextFile(files[0]).lines[0].startsWith(u"Pismo Nota"));
    QVERIFY(readTextFile(files[1]).lines[0].startsWith(u"Pismo → Nota"));
    QCOMPARE(takeUnsavedTexts(program_->settings), QStringList());
}

/// A paragraph typed on one line.
void TextViewerTest::wrapsEditedTextsOnPaper()
{
    press(QKeySequence(u"Ctrl+E"_s));
    QStringList words;
    for (int i = 100; i < 170; ++i)
        words += QString::number(i);
    edx_->insertPlainText(u"&^"_s + words.join(u' ') + u"^&\n"_s);
    program_->prompter.files = {file(u"a.pdf"_s)};
    press(QKeySequence(u"Ctrl+D"_s));
    const QList<PrintedPage> pages = printedPages(file(u"a.pdf"_s));
    QCOMPARE(pages.size(), 2);
    QVERIFY(pages[0].width < pages[0].height);
    QCOMPARE(pages[0].texts[0].size, 10);
    const QStringList lines = pages[0].lines();
    QCOMPARE(lines.size(), 7);
    QCOMPARE(lines.first(5).join(u' '), words.join(u' '));
    QCOMPARE(lines[5], u"Nota Żółkiewska Ewa"_s);
}

void TextViewerTest::finds_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("option");
    QTest::addColumn<QStringList>("keys");
    QTest::addColumn<int>("found"); // where the match begins; -1 for none
    QTest::addColumn<QString>("told");
    const QStringList next{u"Return"_s};
    const QString none = u"Nie znaleziono: "_s;
    QTest::newRow("first") << u"a"_s << QString() << next << 3 << QString();
    QTest::newRow("next") << u"a"_s << QString() << QStringList{u"Return"_s, u"F3"_s} << 14
                          << QString();
    QTest::newRow("back") << u"a"_s << QString()
                          << QStringList{u"Return"_s, u"F3"_s, u"F3"_s, u"Shift+F3"_s} << 14
                          << QString();
    QTest::newRow("nothing above")
        << u"Nota"_s << QString() << QStringList{u"Shift+Return"_s} << -1 << u"Wyżej nie ma: "_s;
    QTest::newRow("nothing below")
        << u"Nota"_s << QString() << QStringList{u"Return"_s, u"F3"_s} << 0 << u"Niżej nie ma: "_s;
    QTest::newRow("any case") << u"żÓŁ"_s << QString() << next << 5 << QString();
    QTest::newRow("exact case") << u"żÓŁ"_s << u"&Uwzględniaj wielkość liter"_s << next << -1
                                << none;
    QTest::newRow("part of a word") << u"kwo"_s << QString() << next << 20 << QString();
    QTest::newRow("whole words") << u"kwo"_s << u"Tylko &całe wyrazy"_s << next << -1 << none;
}

void TextViewerTest::finds()
{
    QFETCH(QString, text);
    QFETCH(QString, option);
    QFETCH(QStringList, keys);
    QFETCH(QString, told);
    press(Qt::Key_F3); // asks what to find
    type(text);
    if (!option.isEmpty())
        partSaying<QAbstractButton>(*viewer_, option)->click();
    for (const QString &key : keys)
        press(QKeySequence(key));
    const QTextCursor caret = edx_->textCursor();
    QTEST(caret.hasSelection() ? caret.selectionStart() : -1, "found");
    QVERIFY2(told.isEmpty() ? message().isEmpty() : message().startsWith(told + text),
             qPrintable(message()));
}

void TextViewerTest::changesTheFont()
{
    auto *name = partOf<QAction>(*viewer_, u"TMIChangeFontName"_s);
    auto *size = partOf<QAction>(*viewer_, u"TMIChangeFontSize"_s);
    for (int round = 0; round < 2; ++round) {
        QCOMPARE(edx_->font().family(), u"Courier New"_s);
        QCOMPARE(name->text(), u"Zmień czcionkę tekstu na \"Times New Roman\""_s);
        QCOMPARE(size->text(), u"Zwiększ rozmiar czcionki tekstu"_s);
        name->trigger();
        size->trigger();
        QCOMPARE(edx_->font().family(), u"Times New Roman"_s);
        QCOMPARE(edx_->font().pointSize(), 12);
        QCOMPARE(name->text(), u"Zmień czcionkę tekstu na \"Courier New\""_s);
        QCOMPARE(size->text(), u"Zmniejsz rozmiar czcionki tekstu"_s);
        name->trigger();
        size->trigger();
    }
}

void TextViewerTest::printsWhatIsShown()
{
    program_->prompter.printTo = file(u"a.pdf"_s);
    press(QKeySequence::Print);
    const QList<PrintedPage> pages = printedPages(file(u"a.pdf"_s));
    QCOMPARE(pages.size(), 2);
    QCOMPARE(pages[0].texts[0].styled, u"Nota <b>Żółkiewska </b>Ewa"_s);
    QCOMPARE(pages[1].lines(), (QStringList{u"Strona druga"_s, u"koniec"_s}));
}

void TextViewerTest::writesPdfFiles()
{
    program_->prompter.files = {file(u"b.pdf"_s)};
    press(QKeySequence(u"Ctrl+D"_s));
    QCOMPARE(program_->prompter.fileChoices[0].name, u"Nota 5_12.pdf"_s);
    QCOMPARE(printed(u"b.pdf"_s).size(), 2);
    QCOMPARE(message(), u"Zapisano plik: "_s + QDir::toNativeSeparators(file(u"b.pdf"_s)));

    viewer_->setLines({QString(240, u'W')}, u"Szeroki wykaz"_s);
    program_->prompter.files = {file(u"c.pdf"_s)};
    press(QKeySequence(u"Ctrl+D"_s));
    const PrintedPage page = printedPages(file(u"c.pdf"_s)).value(0);
    QVERIFY(page.width > page.height);
}

/// The printer dialog, in which the user wants one page.
class PageChooser : public ScriptedPrompter
{
public:
    bool choosePrinter(QWidget *, QPrinter &printer) override
    {
        printer.setOutputFileName(printTo);
        printer.setPrintRange(QPrinter::PageRange);
        printer.setFromTo(2, 2);
        return true;
    }
};

void TextViewerTest::proposesTheFolderOfTheLastPdfFile()
{
    program_->prompter.files = {file(u"nota.pdf"_s)};
    press(QKeySequence(u"Ctrl+D"_s));
    press(QKeySequence(u"Ctrl+D"_s));
    QCOMPARE(program_->prompter.fileChoices.last().folder, program_->folder.path());
}

void TextViewerTest::printsChosenPages()
{
    PageChooser prompter;
    prompter.printTo = file(u"a.pdf"_s);
    _TDispPrintDok(
        {prompter, program_->calendar, program_->settings, program_->dataPath, program_->printouts})
        .PrintList(note, u"Nota"_s);
    QCOMPARE(printed(u"a.pdf"_s), (QList<QStringList>{{u"Strona druga"_s, u"koniec"_s}}));
}

void TextViewerTest::printsTheSelection()
{
    // "Żółkiewska" to "Kwota": the columns are others in the line with its tags.
    QTextCursor caret = edx_->textCursor();
    caret.setPosition(5);
    caret.setPosition(25, QTextCursor::KeepAnchor);
    edx_->setTextCursor(caret);
    program_->prompter.printTo = file(u"a.pdf"_s);
    press(QKeySequence::Print);
    QCOMPARE(printed(u"a.pdf"_s), (QList<QStringList>{{u"Żółkiewska Ewa"_s, u"Kwota"_s}}));

    // What the search has marked is no selection.
    press(QKeySequence::Find);
    type(u"zł"_s);
    press(Qt::Key_Return);
    press(QKeySequence::Print);
    QCOMPARE(printed(u"a.pdf"_s).size(), 2);

    edx_->setTextCursor(caret);
    program_->prompter.files = {file(u"b.pdf"_s)};
    press(QKeySequence(u"Ctrl+D"_s));
    QCOMPARE(printed(u"b.pdf"_s), (QList<QStringList>{{u"Żółkiewska Ewa"_s, u"Kwota"_s}}));
}

void TextViewerTest::printsADocumentAsItIsDrawn()
{
    viewer_->SetDocPrintProc(printsDrawing(program_->services, drawnNote));
    program_->prompter.files = {file(u"b.pdf"_s)};
    press(QKeySequence(u"Ctrl+D"_s));
    QCOMPARE(printed(u"b.pdf"_s), QList<QStringList>{{u"N O T A"_s}});
    QVERIFY(message().contains(u"b.pdf"_s));
    QCOMPARE(program_->prompter.asked(), QStringList());

    program_->prompter.files = {file(u"c.pdf"_s)};
    press(QKeySequence(u"Ctrl+Shift+D"_s)); // as text all the same
    QCOMPARE(printed(u"c.pdf"_s).size(), 2);
}

void TextViewerTest::printsAnEditedDocumentAsText()
{
    viewer_->SetDocPrintProc(printsDrawing(program_->services, drawnNote));
    press(QKeySequence(u"Ctrl+E"_s));
    type(u"Moja "_s);
    press(QKeySequence(u"Ctrl+E"_s));
    program_->prompter.printTo = file(u"a.pdf"_s);
    press(QKeySequence::Print); // the question is closed
    QVERIFY(!CheckFileExists(file(u"a.pdf"_s)));
    program_->prompter.answers = {{1, {}}};
    press(QKeySequence::Print);
    QCOMPARE(printed(u"a.pdf"_s).value(0).value(0), u"Moja Nota Żółkiewska Ewa"_s);
}

void TextViewerTest::tellsWhenAPdfFileCannotBeWritten()
{
    program_->prompter.files = {u"/nie/ma/a.pdf"_s};
    press(QKeySequence(u"Ctrl+D"_s));
    QCOMPARE(program_->prompter.asked(),
             QStringList{u"Drukarka: Nie znaleziono katalogu: %1 [OK]"_s.arg(
                 QDir::toNativeSeparators(u"/nie/ma"_s))});
    QCOMPARE(message(), QString());
}

void TextViewerTest::importsAndSaves()
{
    QVERIFY(!writeFile(file(u"stopka.txt"_s), "Za\xBF\xF3\xB3\xE6\r\n"_ba));
    QVERIFY(!writeFile(file(u"pismo.txt"_s), "Pismo\r\n{$INS stopka.txt}\r\n"_ba));
    press(QKeySequence(u"Ctrl+E"_s));
    program_->prompter.files = {file(u"pismo.txt"_s), file(u"nowe.txt"_s)};
    press(QKeySequence::Open);
    QVERIFY(shown().startsWith(u"Pismo\n{$INS stopka.txt}\nZażółć\n{$INS_END"_s));

    press(Qt::Key_Up);
    press(Qt::Key_Up);
    type(u"Gęślą "_s);
    press(QKeySequence::Save);
    QVERIFY(shown().startsWith(u"Pismo\n{$INS stopka.txt}\nNota &^"_s));
    QVERIFY(readFile(file(u"nowe.txt"_s)).bytes.startsWith("Pismo\r\n{$INS stopka.txt}\r\nNota"));
    QCOMPARE(readFile(file(u"stopka.txt"_s)).bytes, "G\xEA\x9Cl\xB9 Za\xBF\xF3\xB3\xE6\r\n"_ba);
}

void TextViewerTest::takesIncludedFilesAlongWhenAllowed()
{
    QVERIFY(QDir(program_->folder.path()).mkdir(u"inny"_s));
    QVERIFY(!writeFile(file(u"stopka.txt"_s), "stopka\r\n"));
    QVERIFY(!writeFile(file(u"pismo.txt"_s), "{$INS stopka.txt}\r\n"));
    press(QKeySequence(u"Ctrl+E"_s));
    const QString target = file(u"inny/nowe.txt"_s);
    program_->prompter.files = {file(u"pismo.txt"_s), target, target};
    press(QKeySequence::Open);

    press(QKeySequence::Save); // and no
    QVERIFY(!CheckFileExists(target));
    program_->prompter.answers = {{1, {}}};
    press(QKeySequence::Save);
    QVERIFY(readFile(target).bytes.startsWith("{$INS stopka.txt}\r\nNota"));
    QCOMPARE(readFile(file(u"inny/stopka.txt"_s)).bytes, "stopka\r\n"_ba);
}

void TextViewerTest::importsWithoutTheClipboard()
{
    QApplication::clipboard()->setText(u"ze\tschowka"_s);
    QVERIFY(!writeFile(file(u"a.txt"_s), "tekst"));
    press(QKeySequence(u"Ctrl+E"_s));
    program_->prompter.files = {file(u"a.txt"_s)};
    press(QKeySequence::Open);
    QVERIFY(shown().startsWith(u"tekst\nNota"_s));
    press(QKeySequence::Paste);
    QVERIFY(shown().startsWith(u"tekst\nze      schowkaNota"_s));
}

void TextViewerTest::keepsTheTextWhenSavingFails()
{
    QVERIFY(!writeFile(file(u"stary.txt"_s), "stary"));
    press(QKeySequence(u"Ctrl+E"_s));
    edx_->insertPlainText(u"≥ 5 "_s);
    program_->prompter.files = {file(u"stary.txt"_s)};
    program_->prompter.answers = {{1}};
    press(QKeySequence::Save);
    QCOMPARE(program_->prompter.questions.value(1).text,
             u"Znaku \"≥\" nie można zapisać w pliku tekstowym. Wiersz: 1"_s);
    QCOMPARE(readFile(file(u"stary.txt"_s)).bytes, "stary"_ba);
    QVERIFY(shown().startsWith(u"≥ 5 Nota"_s));
}

/// Calls what looks at the viewer while a show routine waits for it, then closes it.
static void whenShown(const std::function<void(TFvlt_ed2 &)> &look)
{
    QTimer::singleShot(0, [look] {
        auto *viewer = qobject_cast<TFvlt_ed2 *>(QApplication::activeModalWidget());
        look(*viewer);
        viewer->reject();
    });
}

void TextViewerTest::showsReports()
{
    QString caption;
    bool isMaximized = false;
    const auto look = [&](TFvlt_ed2 &viewer) {
        caption = viewer.windowTitle();
        isMaximized = viewer.isMaximized();
    };
    whenShown(look);
    ShowTextList(program_->services, nullptr, note, u"Nota"_s);
    QCOMPARE(caption, u"Nota"_s);
    QVERIFY(isMaximized);

    whenShown(look);
    _TDispPrintDok(program_->services).Show(note, QString(100, u'x'));
    QCOMPARE(caption, QString(80, u'x'));
    QVERIFY(!isMaximized);
}

void TextViewerTest::placesTheWindow()
{
    QRect place;
    bool mayEdit = true;
    whenShown([&](TFvlt_ed2 &viewer) {
        place = QRect(viewer.pos(), viewer.size());
        mayEdit = partOf<QAction>(viewer, u"TMIEdit"_s)->isVisible();
    });
    _TDispPrintDok(program_->services)
        .ShowAt({.left = 10, .top = 20, .width = 760}, note, u"Nota"_s, false);
    QCOMPARE(place.topLeft(), QPoint(10, 20));
    QCOMPARE(place.width(), 760);
    QVERIFY(!mayEdit);
}

void TextViewerTest::printsAtOnce()
{
    program_->prompter.printTo = file(u"a.pdf"_s);
    _TDispPrintDok(program_->services).PrintList(note, u"Nota"_s);
    QCOMPARE(printed(u"a.pdf"_s).size(), 2);
}

ADD_TESTS(TextViewerTest)
#include "text_viewer_test.moc"
