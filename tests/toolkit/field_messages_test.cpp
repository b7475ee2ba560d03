#include "harness/harness.h"
#include "toolkit/field_messages.h"

using namespace Qt::StringLiterals;

class FieldMessagesTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void panelsAndGridsWordTheCodes_data()
    {
        QTest::addColumn<int>("code");
        QTest::addColumn<QString>("panel");
        QTest::addColumn<QString>("grid");
        const auto row = [](int code, const char *panel, const char *grid) {
            QTest::addRow("%d", code)
                << code << QString::fromUtf8(panel) << QString::fromUtf8(grid);
        };
        row(1, "Opuszczona wartość pola : \"Kwota\"", "Opuszczona wartość pola: \"Kwota\" ");
        row(2, "Za mała liczba znaków : \"Kwota\"", "Za mała liczba znaków ");
        row(3, "Błędna wartość pola : \"Kwota\"", "Błędna wartość pola : \"Kwota\" ");
        row(4, "Błędna postać  pola : \"Kwota\"", "Błędna postać  pola : \"Kwota\" ");
        row(5, "Podana wartość pola : \"Kwota\" nie występuje w słowniku. ",
            "Podana wartość pola : \"Kwota\" nie występuje w słowniku. ");
        row(9, "Powtórzona wartość KLUCZA", "Powtórzona wartość KLUCZA ");
        row(10, "Dokumentu nie znaleziono", "własny tekst");
        row(12, "Błędna wartość pola : \"Kwota\", pole nie może być większe od 0",
            "Błędna wartość pola : \"Kwota\" , pole nie może być większe od 0");
        row(22, "Błędna długość numeru IBAN", "IBAN: Błędna długość rachunku ");
        row(25, "Błędna cyfra kontrolna", "Błędna cyfra kontrolna");
        row(7, "7", "własny tekst");
        row(99, "własny tekst", "własny tekst");
    }
    void panelsAndGridsWordTheCodes()
    {
        QFETCH(int, code);
        QTEST(fieldMessage(FieldWording::Panel, code, u"Kwota"_s, u"własny tekst"_s), "panel");
        QTEST(fieldMessage(FieldWording::Grid, code, u"Kwota"_s, u"własny tekst"_s), "grid");
    }

    /// What they tell the user to do stands at their end.
    void longMessagesStayWhole()
    {
        const QString caption(40, u'x');
        QCOMPARE(fieldMessage(FieldWording::Panel, 11, caption, {}),
                 u"Błędna wartość pola : \"%1\", pole nie może być równe 0"_s.arg(caption));
        const QString reason(120, u'x');
        QCOMPARE(fieldMessage(FieldWording::Grid, 99, {}, reason), reason);
    }

    void withoutACaptionTheFieldIsLeftOut()
    {
        QCOMPARE(fieldMessage(FieldWording::Panel, 3, {}, {}), u"Błędna wartość pola "_s);
    }
};

ADD_TESTS(FieldMessagesTest)
#include "field_messages_test.moc"
