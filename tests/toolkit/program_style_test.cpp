#include "harness/harness.h"
#include "toolkit/program_style.h"

#include <QApplication>
#include <QLineEdit>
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

private:
    QString before_;
};

ADD_TESTS(ProgramStyleTest)

#include "program_style_test.moc"
