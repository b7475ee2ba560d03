// Where the keyboard is in a calculator's form.
#include "calculator/calculator_form.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "toolkit/receivables.h"
#include "toolkit/status_line.h"

#include <QKeySequence>

using namespace Qt::StringLiterals;

class CalculatorFormTest : public QObject
{
    Q_OBJECT

    static constexpr TableColumn columns[] = {{u"kwota"}, {u"termin"}, {u"opis"}};

private Q_SLOTS:
    /// What both tables hold after the keys. Each is entered where it was left.
    void theKeyboardStaysInItsCell_data()
    {
        QTest::addColumn<QString>("owed");
        QTest::addColumn<QString>("paid");
        const auto row = [](const char *keys, const char *owed, const char *paid) {
            QTest::newRow(keys) << QString::fromUtf8(owed) << QString::fromUtf8(paid);
        };
        row("1 OBLICZ 2 Enter", "2,00||", "||");
        row("1 Enter OBLICZ 2024.01.01 OBLICZ Escape", "1,00|2024.01.01|", "||");
        row("1 Enter Alt+2 5 OBLICZ 6 Enter 2024.01.06 Enter", "1,00||", "6,00|2024.01.06|");
        row("1 Enter Alt+2 5 Enter Alt+1 2024.01.01 Enter", "1,00|2024.01.01|", "5,00||");
        row("1 Up 2024.05.01 Enter 2 Enter", "2,00||", "||");
    }
    void theKeyboardStaysInItsCell()
    {
        const TestServices program;
        _TKomLineGOX line;
        ResultState result;
        DocumentChanges changes;
        const CalculatorParts parts{program.services, line, result, changes};
        _TSetP header;
        header.AddField(u"DtBr"_s, u"Na dzień"_s, ValueType::DT, 10);
        const auto table = [&parts](const QString &name, const QString &title) {
            auto *made = new EntryTable({name, name}, smallTableFields(), columns, parts);
            made->setTitle(title);
            return made;
        };
        CalculatorForm form(parts, header, table(u"NALEŻNOŚCI"_s, u"&1"_s),
                            table(u"WPŁAT"_s, u"&2"_s));
        form.resize(600, 500);
        form.show();
        QVERIFY(QTest::qWaitForWindowActive(&form));
        form.owed().grid().setFocus();
        for (const QString &word : QString::fromUtf8(QTest::currentDataTag()).split(u' ')) {
            if (word == u"OBLICZ") {
                QVERIFY(form.check());
            } else if (word.front().isUpper()) {
                const QKeyCombination key = QKeySequence(word)[0];
                press(key.key(), key.keyboardModifiers());
            } else {
                type(word);
            }
        }
        QTEST(rowsOf(form.owed().grid()).join(u' '), "owed");
        QTEST(rowsOf(form.paid().grid()).join(u' '), "paid");
    }
};

ADD_TESTS(CalculatorFormTest)
#include "calculator_form_test.moc"
