#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/scripted_prompter.h"
#include "toolkit/question_box.h"

#include <QLabel>
#include <QScrollArea>
#include <QScrollBar>
#include <QTemporaryDir>
#include <QTimer>

using namespace Qt::StringLiterals;

class QuestionBoxTest : public QObject
{
    Q_OBJECT

    ScriptedPrompter prompter_;

    /// Shows the question, presses the keys one after the other and returns the answer.
    Answer answer(const Question &question, const QList<QKeyCombination> &keys)
    {
        TMessQuest box(nullptr, question, prompter_);
        QTimer::singleShot(0, &box, [&] {
            QVERIFY(QTest::qWaitForWindowActive(&box));
            for (const QKeyCombination key : keys)
                press(key.key(), key.keyboardModifiers(), box.focusWidget());
        });
        return box.Run();
    }

private Q_SLOTS:
    void answersWithTheNumberOfTheButton_data()
    {
        QTest::addColumn<QString>("buttons");
        QTest::addColumn<int>("defaultButton");
        QTest::addColumn<QList<QKeyCombination>>("keys");
        QTest::addColumn<int>("button");
        const QString three = u"Jeden|Dwa|Trzy"_s;
        const QString letters = u"&Tak|&Nie"_s;
        using Keys = QList<QKeyCombination>;
        QTest::newRow("the default button") << three << 2 << Keys{Qt::Key_Return} << 2;
        QTest::newRow("no such default button") << three << 9 << Keys{Qt::Key_Return} << 1;
        QTest::newRow("no default button") << three << 0 << Keys{Qt::Key_Return} << 1;
        QTest::newRow("Tab") << three << 2 << Keys{Qt::Key_Tab, Qt::Key_Return} << 3;
        QTest::newRow("arrow") << three << 2 << Keys{Qt::Key_Left, Qt::Key_Space} << 1;
        QTest::newRow("Esc") << three << 2 << Keys{Qt::Key_Escape} << 0;
        QTest::newRow("letter") << letters << 1 << Keys{Qt::Key_N} << 2;
        QTest::newRow("a text typed on without looking")
            << letters << 1 << Keys{Qt::Key_R,     Qt::Key_A, Qt::Key_T,      Qt::Key_A,
                                    Qt::Key_Space, Qt::Key_2, Qt::Key_Return, Qt::Key_Escape}
            << 0;
        QTest::newRow("a new row of a table, without looking")
            << letters << 1
            << Keys{Qt::SHIFT | Qt::Key_Return, Qt::Key_2, Qt::Key_Return, Qt::Key_Escape} << 0;
    }
    void answersWithTheNumberOfTheButton()
    {
        QFETCH(QString, buttons);
        QFETCH(int, defaultButton);
        QFETCH(QList<QKeyCombination>, keys);
        const Question question{
            .text = u"Co dalej ?"_s, .buttons = buttons, .defaultButton = defaultButton};
        QTEST(answer(question, keys).button, "button");
    }

    void hasAtMostSixButtons()
    {
        const TMessQuest box(nullptr, {.buttons = u"1|2|3|4|5|6|7"_s}, prompter_);
        QCOMPARE(box.findChildren<QPushButton *>().size(), 6);
    }

    void countsAfterTheDefaultButton()
    {
        const Question question{.buttons = u"Dalej|Przerwij"_s, .defaultButton = 1, .number = 30};
        const TMessQuest box(nullptr, question, prompter_);
        QCOMPARE(box.findChildren<QPushButton *>().at(0)->text(), u"Dalej (30)"_s);
        QCOMPARE(box.findChildren<QPushButton *>().at(1)->text(), u"Przerwij"_s);
    }

    void linesWithABoxAreCheckBoxes()
    {
        const Question question{
            .text = u"Nowa wersja"_s,
            .buttons = u"Dalej"_s,
            .lines = {u"[X]  Pokazuj"_s, u"Opis & zmiany"_s, u"[X]Pobieraj"_s, u"[X]Pytaj"_s},
            .states = u"10"_s};
        {
            const TMessQuest box(nullptr, question, prompter_);
            const auto checks = box.findChildren<QCheckBox *>();
            QCOMPARE(checks.size(), 3);
            QCOMPARE(checks.at(0)->text(), u"Pokazuj"_s);
            QCOMPARE(box.findChildren<QLabel *>(u"Mess"_s).at(1)->text(), u"Opis & zmiany"_s);
        }
        QCOMPARE(answer(question, {Qt::Key_Return}).states, u"100"_s);
        QCOMPARE(answer(question, {Qt::Key_Tab, Qt::Key_Space, Qt::Key_Return}).states, u"000"_s);
        QCOMPARE(answer(question, {Qt::Key_Escape}).states, QString());
    }

    void aTextIsNeverTakenForMarkup()
    {
        const TMessQuest box(nullptr, {.text = u"<b>Kowalski</b> & syn"_s}, prompter_);
        QCOMPARE(partOf<QLabel>(box, u"Mess"_s)->textFormat(), Qt::PlainText);
    }

    void aLongPathIsNotCut()
    {
        const QString path = u'/' + QString(110, u'W');
        const TMessQuest box(nullptr, {.text = u"Tabela zapisana jest w folderze: "_s + path},
                             prompter_);
        const auto *label = partOf<QLabel>(box, u"Mess"_s);
        QVERIFY(label->minimumWidth() >= label->fontMetrics().horizontalAdvance(path));
        QVERIFY(label->minimumHeight() >= 2 * label->fontMetrics().height());
    }

    void aLongSentenceWrapsOnASmallScreen()
    {
        const TMessQuest box(nullptr, {.text = u"Dokument nie został zapisany. "_s.repeated(20)},
                             prompter_);
        QVERIFY(!box.findChild<QScrollArea *>());
        QVERIFY(box.sizeHint().width() < box.screen()->availableGeometry().width());
    }

    void aLongTextScrollsAndCanBePrinted()
    {
        QStringList lines{u"Opis tabeli"_s};
        for (int i = 1; i <= 200; ++i)
            lines += u"%1. Stawka odsetek ustawowych"_s.arg(i);
        prompter_.questions.clear();
        prompter_.ShowTextLinesExcl(nullptr, lines);
        const Question shown = prompter_.questions.constLast();
        QCOMPARE(shown.caption, u"Opis tabeli"_s);

        TMessQuest box(nullptr, shown, prompter_);
        box.show();
        QVERIFY(QTest::qWaitForWindowActive(&box));
        QVERIFY(box.height() <= box.screen()->availableGeometry().height());
        press(Qt::Key_PageDown, box.focusWidget());
        QVERIFY(box.findChild<QScrollArea *>()->verticalScrollBar()->value() > 0);

        QTemporaryDir folder;
        prompter_.printTo = folder.filePath(u"opis.pdf"_s);
        press(Qt::Key_D, box.focusWidget());
        QFile file(prompter_.printTo);
        QVERIFY(file.open(QIODevice::ReadOnly));
        QCOMPARE(file.readAll().count("/Type /Page\n"), 3);

        prompter_.questions.clear();
        prompter_.printTo = folder.filePath(u"brak/opis.pdf"_s);
        press(Qt::Key_D, box.focusWidget());
        QCOMPARE(prompter_.asked(),
                 QStringList(u"Błąd !!!: Wystąpił błąd podczas sporządzania wydruku ! [OK]"_s));
    }

    void staysOnTheScreen()
    {
        QWidget owner;
        const QRect screen = owner.screen()->availableGeometry();
        owner.setGeometry(screen.right() - 300, 100, 200, 100);
        const Question question{
            .text = u"Nowa wersja"_s, .buttons = u"Dalej"_s, .offset = QPoint(250, 50)};
        const TMessQuest box(&owner, question, prompter_);
        QCOMPARE(box.pos().y(), 150);
        QCOMPARE(box.pos().x() + box.sizeHint().width(), screen.right() - 10);
    }
};

ADD_TESTS(QuestionBoxTest)
#include "question_box_test.moc"
