#include "attachments/document_texts.h"
#include "harness/parameter_dialogs.h"
#include "print/printed_pages.h"
#include "rn/receivables_trial.h"
#include "toolkit/parameter_dialog.h"

#include <QPushButton>
#include <QTimer>

using namespace Qt::StringLiterals;

/// Interest notes, for what was paid too late.
class NoteCommandsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    /// It needs payments that paid principal first.
    void issuesInterestNotes()
    {
        ReceivablesTrial user;
        InitDocTextTemplates(user.tables);
        user.open();
        user.typeRows("TabN", {u"1200|2021.03.31|Czynsz I"_s, u"800|2022.02.15|Media"_s});
        user.typeRows("TabW", {u"500|2022.03.01|Przelew"_s});
        user.typeHeader(u"Lokal 12"_s, u"2024.05.17"_s);
        user.calculate();
        user.give("TmiPrintNODS");
        QVERIFY(user.program.prompter.asked().value(0).contains(u"1.Należność główna"_s));

        user.choose("ComboBoxSRozl", int(AllocationMode::PrincipalFirst));
        user.give("TmiPrintNODS");
        QVERIFY2(user.status().contains(u"jest możliwe po wykonaniu operacji \"Oblicz\""_s),
                 qPrintable(user.status()));
        user.calculate();
        user.program.printouts.UserStampLines = {u"Gmina Przykładów"_s};
        user.program.printouts.UserAccount.SetAccount(u"Gmina"_s, {}, {},
                                                      u"PL61109010140000071219812874"_s);
        user.program.prompter.questions.clear();
        user.program.prompter.printTo = user.program.folder.filePath(u"a.pdf"_s);
        const auto issue = [&](const QString &number) {
            QTimer::singleShot(0, user.window.get(), [&] {
                auto *dialog = qobject_cast<TFRPAR1 *>(QApplication::activeModalWidget());
                QVERIFY(dialog);
                QTRY_VERIFY(dialog->isAncestorOf(QApplication::focusWidget()));
                user.type(number);
                dialog->ButWykonaj->click();
            });
            user.give("TmiPrintNODS");
            return printedPages(user.program.prompter.printTo).value(0).lines();
        };
        const QStringList lines = issue(u"12"_s); // behind "NODS/"
        QCOMPARE(lines.value(0), u"NOTA ODSETKOWA   Nr: NODS/12"_s);
        QVERIFY(lines.join(u'\n').contains(u"Czynsz I 1 200,00 2021.03.31"_s));
        QVERIFY2(user.status().contains(u"brakuje: danych zobowiązanego"_s),
                 qPrintable(user.status()));
        QCOMPARE(issue({}).value(0), lines.value(0)); // what was typed is offered again
        inDialog([&](TFRPAR1 &dialog) {
            typeField(u"13"_s);
            typeField(u"14"_s);
            dialog.ButWykonaj->click();
        });
        user.give("TmiPrintNODS");

        const auto next = *user.window->typedDocument(); // of another debtor
        user.window->changes().forget();
        QVERIFY(user.window->session().newDocument());
        user.window->showChanged(next);
        user.calculate();
        const QStringList others = issue({});
        QCOMPARE(others.value(0), u"NOTA ODSETKOWA   Nr: NODS/"_s);
        QVERIFY(others.join(u' ').contains(u"w ciągu 14 dni"_s)); // as was said last
        QVERIFY(user.program.prompter.asked().filter(u"Czy "_s).isEmpty());
    }
};

ADD_TESTS(NoteCommandsTest)
#include "note_commands_test.moc"
