#include "harness/harness.h"
#include "harness/keyboard.h"
#include "toolkit/dictionary_picker.h"

#include <QApplication>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPointer>

using namespace Qt::StringLiterals;

static PoleDesc keyField(ValueType type, int width)
{
    PoleDesc field;
    field.ValueType = type;
    field.Width = quint8(width);
    return field;
}

class DictionaryPickerTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init()
    {
        window_.show();
        window_.activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(&window_));
        box_.setFocus();
    }

    void keysChooseOrCancel_data()
    {
        QTest::addColumn<QList<Qt::Key>>("keys");
        QTest::addColumn<QString>("chosen");
        using Keys = QList<Qt::Key>;
        QTest::newRow("Enter") << Keys{Qt::Key_Return} << u"20"_s;
        QTest::newRow("F1, after a key in vain") << Keys{Qt::Key_1, Qt::Key_F1} << u"20"_s;
        QTest::newRow("Escape") << Keys{Qt::Key_Escape} << u"nothing"_s;
        QTest::newRow("a text typed on without looking")
            << Keys{Qt::Key_1, Qt::Key_5, Qt::Key_Return, Qt::Key_Escape} << u"nothing"_s;
    }
    void keysChooseOrCancel()
    {
        QFETCH(QList<Qt::Key>, keys);
        SlownikHandle numbers(keyField(ValueType::I, 4));
        numbers.AddPOWlEntry(u"10"_s, u"do dwudziestu"_s, u"19"_s);
        numbers.AddPOWlEntry(u"20"_s, u"dwadzieścia"_s);
        QString chosen = u"nothing"_s;
        QPointer<_TSlownik_OWL> picker = new _TSlownik_OWL(numbers, &box_);
        picker->Popup(u" 20"_s, [&](const QString &text) { chosen = text; });
        QWidget *list = picker->focusWidget();
        for (const Qt::Key key : keys)
            press(key, list);
        QTEST(chosen, "chosen");
        QCOMPARE(QApplication::focusWidget(), &box_);
        QTRY_VERIFY(!picker);
    }

    /// The key itself, whatever the field's width lets into the line.
    void shortKeysComeWithoutTheirDescription()
    {
        SlownikHandle codes(keyField(ValueType::S, 10));
        codes.AddPOWlEntry(u"AB"_s, u"Pierwszy"_s);
        QString chosen;
        auto *picker = new _TSlownik_OWL(codes, &box_);
        picker->Popup({}, [&](const QString &text) { chosen = text; });
        auto *list = partOf<QListWidget>(*picker);
        QCOMPARE(list->item(0)->text(), u" AB - Pierwszy"_s);
        const QPoint line = list->visualItemRect(list->item(0)).center();
        QTest::mouseClick(list->viewport(), Qt::LeftButton, {}, line);
        QCOMPARE(chosen, u"AB"_s);
        QVERIFY(!QApplication::activePopupWidget());
    }

    void titleFitsTheLines()
    {
        QCOMPARE(pickerTitle(u"Kody"_s, 14), u" Słownik: Kody"_s);
        QCOMPARE(pickerTitle(u"Kody"_s, 13), u" S:Kody"_s);
        QCOMPARE(pickerTitle(u"Kody"_s, 6), u"Kody"_s);
    }

private:
    QWidget window_;
    QLineEdit box_{&window_};
};

ADD_TESTS(DictionaryPickerTest)
#include "dictionary_picker_test.moc"
