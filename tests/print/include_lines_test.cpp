/*
 * Expands the include lines of a text into the files they name, collapses the result again and
 * compares line by line. The tests share one IncludedFiles object per run: it remembers what
 * expanding read, and by that collapsing tells changed files from untouched ones, so the order of
 * the two calls matters. A second class sends bytes and lines through the text file reader and
 * writer, to settle encodings, tabs and refused characters.
 */
#include "harness/harness.h"
#include "platform/files.h"
#include "print/include_lines.h"
#include "print/text_file.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class IncludeLinesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init();
    // Qt Test runs a slot once for each row of the slot with the same name and _data, so the two
    // must be renamed together.
    void putsFilesBelowTheirLines_data();
    void putsFilesBelowTheirLines();
    void writesBackOnlyWhatWasChanged();
    void leavesUnreadFilesAlone();
    void asksBeforeItLeavesTheFolder();
    void filesThatNameEachOtherEnd();
    void knowsFilesOfOtherFolders();

private:
    QString path(const QString &name) const { return folder_->filePath(name); }
    QStringList expanded(const QStringList &lines)
    {
        // Agrees to every file, so that no block is missing for want of consent.
        return files_.ExpandIncludes(folder_->path(), lines, [](auto) { return true; });
    }

    std::unique_ptr<QTemporaryDir> folder_;
    IncludedFiles files_;
};

void IncludeLinesTest::init()
{
    // Qt Test calls init before each test and each data row; the assignment deletes the previous
    // folder with its files.
    folder_ = std::make_unique<QTemporaryDir>();
    // Files read for an earlier row would otherwise still count as known.
    files_ = {};
    writeTextFile(path(u"Stopka.txt"_s), {u"Zażółć"_s, u"gęślą"_s});
    writeTextFile(path(u"pismo.txt"_s), {u"Szanowni"_s, u"{$INS Stopka.txt}"_s});
    writeTextFile(path(u"kolo.txt"_s), {u"raz"_s, u"{$INS kolo.txt}"_s, u"dwa"_s});
}

void IncludeLinesTest::putsFilesBelowTheirLines_data()
{
    QTest::addColumn<QStringList>("lines");
    QTest::addColumn<QStringList>("expected");
    // Lower case on purpose: the file is called Stopka.txt, so the lookup has to ignore case. The
    // end line repeats the name as typed, not as stored.
    const QString footer = u"{$ins stopka.txt}"_s;
    const QStringList footerBlock{footer, u"Zażółć"_s, u"gęślą"_s,
                                  u"{$INS_END- Koniec pliku: stopka.txt }"_s};
    QTest::newRow("two in a row") << QStringList{footer, footer} << footerBlock + footerBlock;
    QTest::newRow("one in another") << QStringList{u"{$INS pismo.txt }"_s}
                                    << QStringList{u"{$INS pismo.txt }"_s,
                                                   u"Szanowni"_s,
                                                   u"{$INS Stopka.txt}"_s,
                                                   u"Zażółć"_s,
                                                   u"gęślą"_s,
                                                   u"{$INS_END- Koniec pliku: Stopka.txt }"_s,
                                                   u"{$INS_END- Koniec pliku: pismo.txt }"_s};
    QTest::newRow("missing") << QStringList{u"{$INS Brak.txt}"_s}
                             << QStringList{u"{$INS Brak.txt}"_s,
                                            u"{$INS_END- nie znaleziono pliku: Brak.txt ! }"_s};
    // The inner line gets a notice instead of a second reading, and the rest of the file, "dwa",
    // still follows.
    QTest::newRow("itself") << QStringList{u"{$INS kolo.txt}"_s}
                            << QStringList{
                                   u"{$INS kolo.txt}"_s,
                                   u"raz"_s,
                                   u"{$INS kolo.txt}"_s,
                                   u"{$INS_END- plik wczytywałby się bez końca: kolo.txt ! }"_s,
                                   u"dwa"_s,
                                   u"{$INS_END- Koniec pliku: kolo.txt }"_s};
    // A line without a name, or with a blank before its brace, is ordinary text.
    QTest::newRow("no include lines") << QStringList{u"{$INS}"_s, u" {$INS Stopka.txt}"_s}
                                      << QStringList{u"{$INS}"_s, u" {$INS Stopka.txt}"_s};
}

/// And takes them away again when nothing was changed.
void IncludeLinesTest::putsFilesBelowTheirLines()
{
    QFETCH(QStringList, lines);
    const QStringList text = expanded(lines);
    QTEST(text, "expected");
    const auto collapsed = files_.CollapseIncludes(folder_->path(), text);
    QCOMPARE(collapsed.lines, lines);
    QCOMPARE(collapsed.files.size(), 0);
}

void IncludeLinesTest::writesBackOnlyWhatWasChanged()
{
    QStringList text = expanded({u"{$INS pismo.txt}"_s, u"{$INS kolo.txt}"_s, u"koniec"_s});
    // Only Stopka.txt holds this word, nested inside pismo.txt. Its block has to fold back into
    // one include line, or pismo.txt would count as changed too.
    text.replaceInStrings(u"gęślą"_s, u"jaźń"_s);
    const auto collapsed = files_.CollapseIncludes(folder_->path(), text);
    QCOMPARE(collapsed.lines,
             (QStringList{u"{$INS pismo.txt}"_s, u"{$INS kolo.txt}"_s, u"koniec"_s}));
    QCOMPARE(collapsed.files.size(), 1);
    QCOMPARE(collapsed.files[0].path, path(u"Stopka.txt"_s));
    QCOMPARE(collapsed.files[0].lines, (QStringList{u"Zażółć"_s, u"jaźń"_s}));
    QVERIFY(collapsed.files[0].wasReadHere);
}

void IncludeLinesTest::leavesUnreadFilesAlone()
{
    const QStringList missing = expanded({u"{$INS Brak.txt}"_s});
    // Nothing was read for this block, so "nowe" has to stay in the text when the end line goes;
    // otherwise typed words would be lost.
    const QStringList typed{u"{$INS Stopka.txt}"_s, u"nowe"_s,
                            u"{$INS_END- Koniec pliku: Stopka.txt }"_s, u"{$INS pismo.txt}"_s};
    const auto collapsed = files_.CollapseIncludes(folder_->path(), missing + typed);
    QCOMPARE(collapsed.files.size(), 0);
    QCOMPARE(collapsed.lines, (QStringList{u"{$INS Brak.txt}"_s, u"{$INS Stopka.txt}"_s, u"nowe"_s,
                                           u"{$INS pismo.txt}"_s}));
}

void IncludeLinesTest::asksBeforeItLeavesTheFolder()
{
    QStringList asked;
    const auto refuse = [&](const QString &file) {
        asked += file;
        return false;
    };
    // Both files lie outside "inny". The one that does not exist is asked about as well and gets
    // the same notice.
    for (const QString &file : {path(u"Stopka.txt"_s), path(u"Brak.txt"_s)}) {
        const QString line = u"{$INS %1}"_s.arg(file);
        const QStringList text = files_.ExpandIncludes(path(u"inny"_s), {line}, refuse);
        QCOMPARE(asked.last(), file);
        QCOMPARE(text, (QStringList{line, u"{$INS_END- nie wczytano pliku: %1 ! }"_s.arg(file)}));
    }
}

/// Without a limit these would be ten million files.
void IncludeLinesTest::filesThatNameEachOtherEnd()
{
    // Each file names the next one ten times, so 1.txt would be read 10 times, 2.txt 100 times and
    // 7.txt 10^7 times.
    for (int i = 0; i < 7; ++i)
        writeTextFile(path(u"%1.txt"_s.arg(i)), QStringList(10, u"{$INS %1.txt}"_s.arg(i + 1)));
    writeTextFile(path(u"7.txt"_s), {u"koniec"_s});
    // Stopka.txt stands last to show that the limit counts over the whole text: by then it is used
    // up.
    const QStringList lines{u"{$INS 0.txt}"_s, u"{$INS Stopka.txt}"_s};
    const QStringList text = expanded(lines);
    QVERIFY2(text.size() < 10'000, qPrintable(QString::number(text.size())));
    QCOMPARE(text.last(), u"{$INS_END- za dużo wstawianych plików, pominięto: Stopka.txt ! }"_s);
    const auto collapsed = files_.CollapseIncludes(folder_->path(), text);
    QCOMPARE(collapsed.lines, lines);
    // A block cut short by the limit must not pass for an edited file, or part of a file would
    // replace the whole.
    QCOMPARE(collapsed.files.size(), 0);
}

/// A text that is saved elsewhere takes its files along, but replaces none unasked.
void IncludeLinesTest::knowsFilesOfOtherFolders()
{
    const QStringList text = expanded({u"{$INS Stopka.txt}"_s});
    // The content is unchanged, yet the file is listed, because it was read from another folder
    // than the one given here.
    const auto collapsed = files_.CollapseIncludes(path(u"inny"_s), text);
    QCOMPARE(collapsed.files.size(), 1);
    QCOMPARE(collapsed.files[0].path, path(u"inny/Stopka.txt"_s));
    QVERIFY(!collapsed.files[0].wasReadHere);
}

class TextFileTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void readsBothEncodings_data();
    void readsBothEncodings();
    void refusesWhatItCannotWrite();
};

void TextFileTest::readsBothEncodings_data()
{
    QTest::addColumn<QByteArray>("bytes");
    QTest::addColumn<QStringList>("lines");
    // These bytes are no valid UTF-8, which tells the encodings apart. The empty line is kept, and
    // the last line needs no line break.
    QTest::newRow("Windows-1250") << "Za\xBF\xF3\xB3\xE6\r\n\r\n2"_ba
                                  << QStringList{u"Zażółć"_s, QString(), u"2"_s};
    QTest::newRow("UTF-8") << u"Zażółć\n"_s.toUtf8() << QStringList{u"Zażółć"_s};
    // Tab stops lie 8 columns apart: "a" gets 7 blanks, while the 8 digits end exactly on a stop
    // and get 8 more.
    QTest::newRow("tabs") << "a\t12345678\tb"_ba << QStringList{u"a       12345678        b"_s};
    QTest::newRow("UTF-8 with its mark")
        << "\xEF\xBB\xBF"_ba + u"Ż"_s.toUtf8() << QStringList{u"Ż"_s};
}

void TextFileTest::readsBothEncodings()
{
    QFETCH(QByteArray, bytes);
    QTemporaryDir folder;
    const QString name = folder.filePath(u"a.txt"_s);
    QVERIFY(!writeFile(name, bytes));
    QTEST(readTextFile(name).lines, "lines");
}

void TextFileTest::refusesWhatItCannotWrite()
{
    QTemporaryDir folder;
    const QString name = folder.filePath(u"a.txt"_s);
    QCOMPARE(writeTextFile(name, {u"Zażółć"_s}), QString());
    // Windows-1250 has no such character. The message counts lines from 1, and an empty message,
    // as above, means success.
    QCOMPARE(writeTextFile(name, {u"a"_s, u"x ≥ 5"_s}),
             u"Znaku \"≥\" nie można zapisać w pliku tekstowym. Wiersz: 2"_s);
    // The refused text must leave the earlier content in place, so the check has to come before
    // the file is replaced.
    QCOMPARE(readTextFile(name).lines, QStringList{u"Zażółć"_s});
}

ADD_TESTS(IncludeLinesTest)
ADD_TESTS(TextFileTest)
#include "include_lines_test.moc"
