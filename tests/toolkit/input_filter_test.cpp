#include "harness/harness.h"
#include "toolkit/input_filter.h"

#include <QLineEdit>

using namespace Qt::StringLiterals;

/// A text box with the filter of a field of that type.
struct FilteredBox {
    FilteredBox(ValueType type, int width, quint8 signOptions = 0)
    {
        PoleDesc field;
        field.ValueType = type;
        field.Width = quint8(width);
        field.SignOptions = signOptions;
        filter.setField(field);
    }
    QLineEdit box;
    InputFilter &filter = *new InputFilter(&box);
};

class InputFilterTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void onlyTextsRefuseKeys_data()
    {
        QTest::addColumn<ValueType>("type");
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("text");
        QTest::newRow("whole number") << ValueType::I << u"1a2,3"_s << u"1a2,3"_s;
        QTest::newRow("more than the width")
            << ValueType::ZD << u"-1 234 567,89"_s << u"-1 234 567,89"_s;
        QTest::newRow("text of the character set")
            << ValueType::S << u"Müłler “é"_s << u"Müłler “é"_s;
        QTest::newRow("text, other letters") << ValueType::S << u"Sørøn"_s << u"Srn"_s;
        QTest::newRow("no more than the width")
            << ValueType::S << u"0123456789ab"_s << u"0123456789"_s;
    }
    void onlyTextsRefuseKeys()
    {
        QFETCH(ValueType, type);
        QFETCH(QString, typed);
        FilteredBox filtered(type, 10);
        for (const QChar c : typed)
            filtered.box.insert(c);
        QTEST(filtered.box.text(), "text");
    }

    /// AltGr writes; on some systems it comes as Ctrl and Alt.
    void aLetterWithAltIsForMenus()
    {
        FilteredBox filtered(ValueType::S, 10);
        for (const Qt::KeyboardModifiers held :
             {Qt::KeyboardModifiers(Qt::AltModifier), Qt::ControlModifier | Qt::AltModifier})
            QTest::sendKeyEvent(QTest::Click, &filtered.box, Qt::Key_W, u"w"_s, held);
        QCOMPARE(filtered.box.text(), u"w"_s);
    }

    void whatIsLeftOutIsTold()
    {
        FilteredBox filtered(ValueType::S, 10);
        QString told;
        connect(&filtered.filter, &InputFilter::refused, this,
                [&](const QString &why) { told = why; });
        filtered.box.insert(u"Søren"_s);
        QCOMPARE(filtered.box.text(), QString());
        QVERIFY(told.contains(u"ø"));
        filtered.box.insert(u"opłata za maj"_s);
        QCOMPARE(filtered.box.text(), u"opłata za "_s);
        QVERIFY(told.contains(u"10"));
    }

    void pastedTextLosesWhatCameAlong_data()
    {
        QTest::addColumn<ValueType>("type");
        QTest::addColumn<QString>("pasted");
        QTest::addColumn<QString>("text");
        QTest::newRow("cell of a spreadsheet") << ValueType::ZD << u"1234,50\r\n"_s << u"1234,50"_s;
        QTest::newRow("unbreakable blanks") << ValueType::F << u"1\u00a0234,5"_s << u"1 234,5"_s;
        QTest::newRow("amount with its currency")
            << ValueType::ZD << u"1\u00a0234,50 zł\n"_s << u"1 234,50"_s;
        QTest::newRow("more than an amount")
            << ValueType::ZD << u"12,50 za luty"_s << u"12,50 za luty"_s;
        QTest::newRow("long text") << ValueType::S << u"pierwsza\ndruga"_s << u"pierwsza d"_s;
    }
    void pastedTextLosesWhatCameAlong()
    {
        QFETCH(ValueType, type);
        QFETCH(QString, pasted);
        FilteredBox filtered(type, 10);
        filtered.filter.show(u"old"_s);
        filtered.box.selectAll();
        filtered.box.insert(pasted);
        QTEST(filtered.box.text(), "text");
    }

    /// A value may hold characters that nobody can type, or more of them than fit.
    void shownTextsCanBeMended()
    {
        FilteredBox filtered(ValueType::S, 4);
        filtered.filter.show(u"??????"_s);
        QCOMPARE(filtered.box.text(), u"??????"_s);
        filtered.box.insert(u"1"_s);
        QCOMPARE(filtered.box.text(), u"??????"_s);
        for (int i = 0; i < 3; ++i)
            filtered.box.backspace();
        filtered.box.insert(u"ø"_s);
        filtered.box.insert(u"1"_s);
        QCOMPARE(filtered.box.text(), u"???1"_s);
    }
};

ADD_TESTS(InputFilterTest)
#include "input_filter_test.moc"
