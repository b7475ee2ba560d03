#include "harness/for_everyone.h"
#include "harness/harness.h"
#include "harness/parameter_dialogs.h"
#include "harness/test_services.h"
#include "parties/windows/party_dialogs.h"

#include <QLineEdit>
#include <QPushButton>

using namespace Qt::StringLiterals;

class PartyDialogsTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<TestServices> program_;

    QString path(const QString &name) const { return program_->folder.filePath(name); }

    static void type(TFRPAR1 &dialog, int field, const QString &text)
    {
        dialog.Panel->FocusField(field);
        typeOver(text, dialog.Panel->input(field));
    }

    static void press(TFRPAR1 &dialog, const QString &text)
    {
        partSaying<QPushButton>(dialog, text)->click();
    }

private Q_SLOTS:
    void init() { program_ = std::make_unique<TestServices>(); }

    void confirmedDataAreKept()
    {
        _UserData user;
        inDialog([](TFRPAR1 &dialog) {
            type(dialog, 1, u"Gmina Lodz"_s);
            dialog.ButWykonaj->click();
        });
        QVERIFY(Edit(user, path(u"UserData.txt"_s), program_->services, nullptr));
        QCOMPARE(user.headerLines().first(), u"Gmina Lodz"_s);

        // A cancelled dialog changes neither what is in use nor the file.
        inDialog([](TFRPAR1 &dialog) { type(dialog, 1, u"Inna gmina"_s); });
        QVERIFY(!Edit(user, path(u"UserData.txt"_s), program_->services, nullptr));
        QCOMPARE(user.headerLines().first(), u"Gmina Lodz"_s);
        KeptFile file(path(u"UserData.txt"_s));
        _UserData read;
        QVERIFY(!read.Load(file));
        QCOMPARE(read.headerLines().first(), u"Gmina Lodz"_s);
        QCOMPARE(program_->prompter.asked(), QStringList());
    }

    /// An office has one file for all who work there.
    void whatOthersHaveSavedIsReplacedOnlyByAYes()
    {
        KeptFile file(path(u"UserData.txt"_s));
        inDialog([&](TFRPAR1 &dialog) {
            type(dialog, 1, u"Powiat"_s);
            _UserData theirs;
            theirs.fields.ReadValuesLine(u"Naz1|Miasto|");
            QVERIFY(!theirs.Save(file));
            // After the answer "Nie" the dialog is there again, with what was typed.
            inDialog([](TFRPAR1 &again) { again.ButWykonaj->click(); });
            dialog.ButWykonaj->click();
        });
        program_->prompter.answers = {{2}, {1}};
        _UserData user;
        QVERIFY(Edit(user, file.name(), program_->services, nullptr));
        QCOMPARE(user.headerLines().first(), u"Powiat"_s);
        QCOMPARE(program_->prompter.questions.size(), 2);
        QCOMPARE(program_->prompter.questions.first().defaultButton, 2);
    }

    /// Else they would be on today's letters, and gone tomorrow.
    void whatCannotBeWrittenIsNotUsedAndStaysOpen()
    {
        _UserData user;
        bool isOpenAgain = false;
        inDialog([&](TFRPAR1 &dialog) {
            type(dialog, 1, u"Powiat"_s);
            QVERIFY(QDir().mkdir(path(u"UserData.txt"_s))); // where the file should be
            inDialog([&](TFRPAR1 &again) {
                isOpenAgain = true;
                QCOMPARE(user.headerLines(), _UserData().headerLines());
                QVERIFY(QDir().rmdir(path(u"UserData.txt"_s)));
                again.ButWykonaj->click();
            });
            dialog.ButWykonaj->click();
        });
        QVERIFY(Edit(user, path(u"UserData.txt"_s), program_->services, nullptr));
        QVERIFY(isOpenAgain);
        QCOMPARE(user.headerLines().first(), u"Powiat"_s);
        QCOMPARE(program_->prompter.questions.size(), 1);
        QVERIFY(readFile(path(u"UserData.txt"_s)).bytes.startsWith("Naz1|Powiat|"));
    }

    void creditorIsTypedTheSameWay()
    {
        _Wierzyciel creditor;
        inDialog([](TFRPAR1 &dialog) {
            const QStringList needed = {
                u"Prezydent"_s, {},     {}, u"123"_s,    u"Polska"_s, {},         {}, {},
                u"Polna"_s,     u"1"_s, {}, u"Lublin"_s, {},          u"Lublin"_s};
            for (int n = 1; n <= needed.size(); ++n)
                type(dialog, n, needed[n - 1]);
            dialog.ButWykonaj->click();
        });
        QVERIFY(Edit(creditor, path(u"Wierzyciel.txt"_s), program_->services, nullptr));
        QVERIFY(creditor.fields.WriteValuesLine().startsWith(u"Naz1|Prezydent|"));
    }

    void longNamesRunOn()
    {
        _Wierzyciel creditor;
        creditor.fields.SetTextByName(
            u"Naz1", u"Miejsko-Gminny Ośrodek Pomocy Społecznej w Konstancinie-Jeziornie");
        _WierzycielTW titleCreditor;
        titleCreditor.completeFrom(creditor);
        QCOMPARE(titleCreditor.value(u"NazW1"), u"Miejsko-Gminny Ośrodek Pomocy Społecznej w"_s);
        QCOMPARE(titleCreditor.value(u"NazW2"), u"Konstancinie-Jeziornie"_s);

        // Electronic titles have both lines in one.
        const QString line = u"Prezydent Miasta Stołecznego Przykładowa nad Rzeką Małą XII"_s;
        titleCreditor = {};
        titleCreditor.fields.SetTextByName(u"NazW1", line);
        titleCreditor.fields.SetTextByName(u"NazW2", line);
        titleCreditor.completeFrom({});
        QCOMPARE(titleCreditor.value(u"WNaz"), QString(line + u' ' + line));
    }

    void aVillageOfficeHasItsPlaceForAStreet()
    {
        _Wierzyciel creditor;
        creditor.fields.ReadValuesLine(u"Ul|-|Dom|12|Mst|Kowale|KodP|80-180|");
        _WierzycielTW titleCreditor;
        titleCreditor.completeFrom(creditor);
        QCOMPARE(titleCreditor.value(u"AdrW1"), u"Kowale 12"_s);
    }

    /// Two dialogs share the file of the title creditor, and other programs write into it.
    void eachDialogKeepsWhatItDoesNotShow()
    {
        const QString file = path(u"WierzycielTW.txt"_s);
        const QString text = u"\uFEFFNazW1|Prezydent|WNaz|Gmina|nowe|łan|puste||\r\n"_s;
        QVERIFY(!writeFile(file, text.toUtf8())); // as editors save it
        _WierzycielTW creditor;
        inDialog([](TFRPAR1 &dialog) {
            type(dialog, 2, u"Miasta"_s);
            dialog.ButWykonaj->click();
        });
        QVERIFY(Edit(creditor, file, program_->services, nullptr));
        inDialog([](TFRPAR1 &dialog) {
            type(dialog, 12, u"Skarbnik"_s);
            dialog.ButWykonaj->click();
        });
        QVERIFY(EditETW(creditor, file, program_->services, nullptr));
        QCOMPARE(creditor.value(u"BNaz"), u"Skarbnik"_s);
        const QByteArray saved = readFile(file).bytes;
        QVERIFY(saved.startsWith("NazW1|Prezydent|NazW2|Miasta|"));
        QVERIFY(saved.contains("WNaz|Gmina|") && saved.contains("BNaz|Skarbnik|"));
        QVERIFY(saved.contains("BKonto||nowe|\xB3\x61n|\r\n"));
    }

    /// What the other dialog shows may be damaged, too, and saving ends the warnings.
    void aDamagedFileIsCheckedInBothDialogs()
    {
        const QString file = path(u"WierzycielTW.txt"_s);
        _WierzycielTW creditor;
        creditor.fields.ReadValuesLine(u"NazW1|Gmina|WKonto|61109010140000071219812874|"_s);
        KeptFile kept(file);
        QVERIFY(!creditor.Save(kept));
        QVERIFY(!writeFile(file, readFile(file).bytes.replace("WKonto|PL61", "WKonto|PL6x")));
        const auto close = [](TFRPAR1 &dialog) { dialog.reject(); };
        inDialog(close);
        Edit(creditor, file, program_->services, nullptr);
        inDialog(close);
        EditETW(creditor, file, program_->services, nullptr);
        const QStringList told = program_->prompter.asked();
        QCOMPARE(told.size(), 2);
        QVERIFY2(told[0].contains(u"w oknie \"Wierzyciel i beneficjent"_s), qPrintable(told[0]));
        QVERIFY2(told[1].contains(u"w oknie \"Oznaczenie wierzyciela"_s), qPrintable(told[1]));

        // Whoever is told that a paper can't be issued finds his way here.
        QVERIFY(creditor.Load(file).message().contains(u"-> \"Oznaczenie wierzyciela\""));
        inDialog([](TFRPAR1 &dialog) { dialog.ButWykonaj->click(); });
        program_->prompter.answers = {{1}, {1}};
        QVERIFY(Edit(creditor, file, program_->services, nullptr));
        QVERIFY(!creditor.Load(file));
    }

    void stampsAreSavedUnderTheNameThatWasAskedAbout()
    {
        _UserData user;
        user.fields.ReadValuesLine(u"Naz1|Gmina|");
        KeptFile file(path(u"UserData.txt"_s));
        KeptFile otherFile(path(u"UserData_biuro.txt"_s));
        QVERIFY(!user.Save(file));
        QVERIFY(!_UserData().Save(otherFile));

        ScriptedPrompter &prompter = program_->prompter;
        prompter.files = {path(u"UserData_nowe.txt"_s), path(u"biuro.txt"_s)};
        inDialog([](TFRPAR1 &dialog) {
            type(dialog, 2, u"Dzial"_s);
            press(dialog, u"&Zapisz w pliku"_s);
            dialog.OnHelpDoubleClick3();
        });
        Edit(user, path(u"UserData.txt"_s), program_->services, nullptr);
        QCOMPARE(prompter.fileChoices.first().name, u"UserData_"_s);
        QVERIFY(readFile(path(u"UserData_nowe.txt"_s)).bytes.startsWith("Naz1|Gmina|Naz2|Dzial|"));
        // The second name becomes that of another file, which the answer "no" keeps.
        QCOMPARE(prompter.questions.size(), 1);
        _UserData kept;
        QVERIFY(!kept.Load(otherFile));
        QVERIFY(kept.fields.IsAllEmpty());

        // The stamp of another office is shown, and in use when it is confirmed.
        prompter.files = {path(u"UserData_nowe.txt"_s)};
        QVERIFY(!_UserData().Save(file));
        inDialog([](TFRPAR1 &dialog) {
            press(dialog, u"W&czytaj z pliku"_s);
            dialog.ButWykonaj->click();
        });
        QVERIFY(Edit(user, path(u"UserData.txt"_s), program_->services, nullptr));
        QCOMPARE(user.headerLines().first(), u"Gmina"_s);
    }
};

ADD_TESTS(PartyDialogsTest)
#include "party_dialogs_test.moc"
