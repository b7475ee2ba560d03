#include "harness/harness.h"
#include "harness/keyboard.h"
#include "toolkit/program_style.h"

#include <QApplication>
#include <QCheckBox>
#include <QHBoxLayout>
#include <QLineEdit>
#include <QMenuBar>
#include <QPushButton>
#include <QSignalSpy>
#include <QStyleFactory>
#include <QToolTip>
#include <QWheelEvent>

using namespace Qt::StringLiterals;

class ProgramStyleTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        before_ = QApplication::style()->name();
        QApplication::setStyle(new ProgramStyle);
    }
    void cleanupTestCase() { QApplication::setStyle(QStyleFactory::create(before_)); }

    /// As long as the text is plain, it is as wide as its characters.
    void showsTagsAsTheyStand()
    {
        const QString text = u"<b>Czynsz</b> <img src=\"http://nigdzie/x.png\">"_s;
        QLabel label(text);
        const int width = label.sizeHint().width();
        QVERIFY(width >= label.fontMetrics().horizontalAdvance(text));

        label.show();
        QToolTip::showText({}, text, &label);
        for (const QWidget *widget : QApplication::topLevelWidgets()) {
            if (widget->inherits("QTipLabel"))
                QCOMPARE(static_cast<const QLabel *>(widget)->textFormat(), Qt::PlainText);
        }
        QCOMPARE(QToolTip::text(), text);
        QToolTip::hideText();
    }

    void toolBarsAreReachedWithTheKeyboard()
    {
        QToolBar bar;
        QAction *print = bar.addAction(u"Drukuj"_s);
        bar.show();
        QVERIFY(bar.widgetForAction(print)->focusPolicy() & Qt::TabFocus);
    }

    /// A document with many papers was opened after one with few.
    void whatHasNoRoomOnAToolBarCanBeReached()
    {
        QWidget window;
        auto *line = new QHBoxLayout(&window);
        auto *bar = new QToolBar;
        line->addWidget(new QLineEdit);
        line->addWidget(bar);
        for (const QString &paper : {u"Decyzja"_s, u"Harmonogram"_s, u"Upomnienie"_s, u"Tytuł"_s})
            bar->addAction(paper)->setVisible(paper == u"Tytuł");
        window.resize(380, 60);
        window.show();
        QVERIFY(QTest::qWaitForWindowActive(&window));
        for (QAction *paper : bar->actions())
            paper->setVisible(true);
        const auto *others = bar->findChild<QToolButton *>(u"qt_toolbar_ext_button"_s);
        QTRY_VERIFY(others->isVisible());
        QCoreApplication::processEvents();
        QVERIFY(others->x() > bar->width() / 2);
    }

    void theWheelChangesNoListWithoutTheKeyboard()
    {
        QWidget window;
        auto *first = new QLineEdit(&window);
        auto *list = new QComboBox(&window);
        list->move(0, 100);
        list->addItems({u"a"_s, u"b"_s});
        window.show();
        QVERIFY(QTest::qWaitForWindowActive(&window));
        for (QWidget *focus : QWidgetList{first, list}) {
            focus->setFocus();
            QWheelEvent down({5, 5}, list->mapToGlobal(QPointF(5, 5)), {}, {0, -120}, {}, {},
                             Qt::NoScrollPhase, false);
            QApplication::sendEvent(list, &down);
            QCOMPARE(list->currentIndex(), focus == list ? 1 : 0);
        }
    }

    /// The next amount isn't typed into the field before.
    void aButtonIsPressedByItsLetterAtOnce()
    {
        QWidget window;
        auto *owed = new QLineEdit(&window);
        auto *next = new QLineEdit(&window);
        next->move(0, 50);
        auto *button = new QPushButton(u"&OBLICZ"_s, &window);
        button->move(0, 100);
        connect(button, &QPushButton::clicked, next, qOverload<>(&QWidget::setFocus));
        window.show();
        QVERIFY(QTest::qWaitForWindowActive(&window));
        owed->setFocus();
        type(u"300"_s);
        press(Qt::Key_O, Qt::AltModifier);
        type(u"5"_s);
        QCOMPARE(owed->text(), u"300"_s);
        QCOMPARE(next->text(), u"5"_s);

        QCheckBox all(u"&Wszystkie"_s, &window);
        all.show();
        press(Qt::Key_W, Qt::AltModifier);
        QVERIFY(all.hasFocus()); // as after a click
    }

    void aLetterLeadsThroughAMenu()
    {
        QMenu menu;
        for (const QString &command : {u"Zapisz"_s, u"Otwórz"_s, u"Zapisz jako"_s, u"&Drukuj"_s})
            menu.addAction(command);
        menu.addMenu(u"Upomnienie"_s)->addAction(u"Utwórz"_s);
        menu.addMenu(u"Załączniki"_s)->addAction(u"Tytuł"_s);
        menu.popup({});
        const QList<QAction *> commands = menu.actions();
        for (const int expected : {0, 2, 0}) {
            QTest::keyClick(&menu, Qt::Key_Z);
            QCOMPARE(menu.activeAction(), commands[expected]);
        }
        QTest::keyClick(&menu, Qt::Key_U);
        QVERIFY(commands[4]->menu()->isVisible());
        QSignalSpy printed(commands[3], &QAction::triggered);
        QTest::keyClick(&menu, Qt::Key_D);
        QCOMPARE(printed.size(), 1);
    }

    void theKeyboardComesBackFromTheSecondMenu()
    {
        QWidget window;
        QMenuBar bar(&window);
        for (const QString &title : {u"&DOKUMENT"_s, u"&EDYCJA"_s})
            bar.addMenu(title)->addAction(u"Nowy"_s);
        QLineEdit owed(&window);
        owed.move(0, 50);
        window.show();
        QVERIFY(QTest::qWaitForWindowActive(&window));
        owed.setFocus();
        for (const Qt::Key menu : {Qt::Key_D, Qt::Key_E}) {
            press(menu, Qt::AltModifier);
            QVERIFY(QApplication::activePopupWidget());
            QTest::keyClick(QApplication::activePopupWidget(), Qt::Key_Escape);
        }
        press(Qt::Key_Escape);
        QVERIFY(owed.hasFocus());
    }

private:
    QString before_;
};

ADD_TESTS(ProgramStyleTest)

#include "program_style_test.moc"
