// Files that are read, and replaced later.
#include "harness/harness.h"
#include "platform/kept_file.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class KeptFileTest : public QObject
{
    Q_OBJECT

    QTemporaryDir folder_;
    QString path_ = folder_.filePath(u"Kowalski.vyc"_s);

private Q_SLOTS:
    void init() { QVERIFY(!KeptFile(path_).write("8,50|\r\n")); }

    void isWrittenAsItIs() { QCOMPARE(readFile(path_).bytes, "8,50|\r\n"_ba); }

    /// Two windows, or two people, have the same document open.
    void noticesThatOthersHaveSaved()
    {
        using enum KeptFile::Risk;
        KeptFile ours(path_);
        KeptFile theirs(path_);
        ours.read();
        theirs.read();
        QCOMPARE(ours.riskOfWriting(), None);
        QVERIFY(!theirs.write("9,50|\r\n"));
        QCOMPARE(theirs.riskOfWriting(), None);
        QCOMPARE(ours.riskOfWriting(), SavedByOthers);
        QVERIFY(!theirs.write("8,50|\r\n")); // as it was
        QCOMPARE(ours.riskOfWriting(), None);

        QVERIFY(QFile::remove(path_));
        QCOMPARE(ours.riskOfWriting(), Missing);
        QCOMPARE(theirs.riskOfWriting(), Missing);
        ours.read();
        QCOMPARE(ours.riskOfWriting(), None); // there was nothing to lose
        QVERIFY(!theirs.write("7,50|\r\n"));
        QCOMPARE(ours.riskOfWriting(), SavedByOthers);
        QCOMPARE(KeptFile(path_).riskOfWriting(), None); // chosen for writing, never read
    }

    void asksBeforeWhatDamagedIsLost()
    {
        KeptFile file(path_);
        file.read();
        file.warning = u"Sprawdź dane."_s;
        QCOMPARE(file.riskOfWriting(), KeptFile::Risk::Damaged);
        QVERIFY(!file.write("8,50|\r\n"));
        QCOMPARE(file.riskOfWriting(), KeptFile::Risk::None);
    }

    /// A copy for the next start begins with what is known of its file. A damaged one must not keep
    /// the program from starting.
    void isKnownToTheNextStart()
    {
        KeptFile file(path_);
        file.read();
        file.warning = u"Sprawdź | dane."_s;
        QByteArray copy = file.asLine() + "8,50|\r\n";
        const KeptFile again = KeptFile::takeLine(copy);
        QCOMPARE(copy, "8,50|\r\n");
        QCOMPARE(again.name(), path_);
        QCOMPARE(again.warning, file.warning);
        QCOMPARE(again.riskOfWriting(), KeptFile::Risk::Damaged);

        copy = "{$PLIK:\r\n8,50|\r\n";
        QCOMPARE(KeptFile::takeLine(copy).name(), QString());
    }

    void readsWhatAnEditorHasSaved()
    {
        QVERIFY(!KeptFile(path_).write("Wie\x9C|\r\n"));
        QVERIFY(!writeFile(path_, u"\uFEFFWieś|\r\n"_s.toUtf8()));
        QCOMPARE(KeptFile(path_).read().bytes, "Wie\x9C|\r\n"_ba);

        QVERIFY(!writeFile(path_, u"a|\nПривет|\n"_s.toUtf8()));
        QVERIFY(KeptFile(path_).read().problem.message().endsWith(u"Kowalski.vyc, wiersz 2."));
    }
};

ADD_TESTS(KeptFileTest)
#include "kept_file_test.moc"
