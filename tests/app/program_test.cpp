#include "app/program.h"
#include "harness/harness.h"
#include "harness/scripted_prompter.h"
#include "print/unsaved_texts.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class ProgramTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<QTemporaryDir> folder_;

    /// What the program tells of its start.
    QString told(bool traces = false)
    {
        auto prompter = std::make_unique<ScriptedPrompter>();
        ScriptedPrompter &asked = *prompter;
        Program program(std::move(prompter), TRegistryVELT(folder_->filePath(u"settings"_s)),
                        {.chosen = folder_->filePath(u"VELT"_s)}, traces);
        rateToday = program.tables.rates(InterestKind::US).GetRateLabel();
        stamp = program.printouts.UserStampLines.value(0);
        program.tellStartProblems(nullptr);
        return asked.asked().join(u'\n');
    }
    void write(const QString &name, const QByteArray &text)
    {
        QFile file(folder_->filePath(u"VELT/YRT_CALC.SBD/"_s + name));
        QVERIFY(file.open(QIODevice::WriteOnly));
        file.write(text);
    }

    QString rateToday;
    QString stamp;

private Q_SLOTS:
    void init() { folder_ = std::make_unique<QTemporaryDir>(); }

    void startsWithNothing()
    {
        QCOMPARE(told(), QString());
        QVERIFY(rateToday.startsWith(u"     "));
        QCOMPARE(told(), QString());
    }

    void findsWhatWasSaved()
    {
        told();
        write(u"DSK.BTR/UserData.txt"_s, "Naz1|Gmina|\r\n");
        QCOMPARE(told(), QString());
        QCOMPARE(stamp, u"Gmina"_s);
    }

    /// Two programs work in one folder.
    void printsTheOfficeAsOthersHaveSavedIt()
    {
        told();
        Program program(std::make_unique<ScriptedPrompter>(),
                        TRegistryVELT(folder_->filePath(u"settings"_s)),
                        {.chosen = folder_->filePath(u"VELT"_s)});
        for (const QByteArray &saved : {"Naz1|Gmina|\r\n"_ba, "\0\xFF\x01"_ba}) {
            write(u"DSK.BTR/UserData.txt"_s, saved);
            program.tables.readChanged();
            QCOMPARE(program.printouts.UserStampLines.value(0), u"Gmina"_s);
        }
    }

    void damagedPartiesAreTold()
    {
        told();
        for (const QString &name : {u"UserData.txt"_s, u"Wierzyciel.txt"_s, u"WierzycielTW.txt"_s})
            write(u"DSK.BTR/"_s + name, "\0\xFF\x01");
        const QString message = told();
        for (const QStringView name : {u"UserData.txt", u"Wierzyciel.txt", u"WierzycielTW.txt"})
            QVERIFY2(message.contains(name), qUtf8Printable(message));
    }

    void damagedTablesAreToldAndReplaced()
    {
        told();
        const QString builtIn = rateToday;
        write(u"GLOB.BTR/ODSETKIU1.tbs"_s, "ODSETKIU1|3|Stawki|Ustawa|\r\n{prcR|Opr");
        write(u"GLOB.BTR/PRAWO.vtbs"_s, "\0\xFF\x01");
        const QString message = told();
        QVERIFY2(message.contains(u"ODSETKIU1.tbs"_s), qUtf8Printable(message));
        QVERIFY2(message.contains(u"PRAWO.vtbs"_s), qUtf8Printable(message));
        QCOMPARE(rateToday, builtIn);
    }

    void documentsQuoteTheLawAsTheUserHasIt()
    {
        Program program(std::make_unique<ScriptedPrompter>(),
                        TRegistryVELT(folder_->filePath(u"settings"_s)),
                        {.chosen = folder_->filePath(u"VELT"_s)});
        const auto reminder = [&] { return program.tables.texts.FindText(u"txt_UPO1"); };
        QVERIFY(reminder());
        write(u"GLOB.BTR/PRAWO.tbs"_s, "PRAWO|1|Prawo|\r\n{Ident|Id|6 XC}\r\n{Lin1|L|128 S}\r\n"
                                       "{Lin2|L|128 S}\r\nTXUPO1|Nowa ustawa|art. 5|\r\n");
        QCOMPARE(program.tables.Load(*program.tables.tables.Find(u"PRAWO")), QStringList());
        QCOMPARE(reminder()->value(1), u"Nowa ustawa"_s);
    }

    void textsThatTheLastSessionKeptAreNamedOnce()
    {
        TRegistryVELT settings(folder_->filePath(u"settings"_s));
        keepUnsavedText(settings, folder_->path(), u"Decyzja.txt"_s, {u"D e c y z j a"_s});
        QVERIFY(told().contains(QDir::toNativeSeparators(folder_->filePath(u"Decyzja.txt"_s))));
        QCOMPARE(told(), QString());
    }

    void worksWithoutAFolder()
    {
        QFile inTheWay(folder_->filePath(u"VELT"_s));
        QVERIFY(inTheWay.open(QIODevice::WriteOnly));
        QVERIFY(told().contains(QDir::toNativeSeparators(inTheWay.fileName())));
        QVERIFY(rateToday.contains(u'%'));
    }

    void tellsItsStepsOnRequest()
    {
        const QString steps = told(true);
        for (const QStringView step : {u"1. Start programu", u"3.2 Utworzono folder: ",
                                       u"3.3 Utworzono folder: ", u"5. Sprawdzanie danych"})
            QVERIFY2(steps.contains(step), qUtf8Printable(step.toString()));
    }
};

ADD_TESTS(ProgramTest)
#include "program_test.moc"
