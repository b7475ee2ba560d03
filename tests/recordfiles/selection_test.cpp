// Which entries what was typed finds, however they were written.
#include "harness/harness.h"
#include "recordfiles/selection.h"

using namespace Qt::StringLiterals;

class SelectionTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void finds_data()
    {
        QTest::addColumn<QString>("field");
        QTest::addColumn<int>("kind");
        QTest::addColumn<QString>("typed");
        QTest::addColumn<bool>("isFound");
        const auto add = [](const char *name, const QString &field, _SelectDIC::Kind kind,
                            const QString &typed, bool isFound) {
            QTest::newRow(name) << field << int(kind) << typed << isFound;
        };
        add("beginning of a name", u"naz"_s, _SelectDIC::Mask, u"Żak"_s, true);
        add("any character", u"naz"_s, _SelectDIC::Mask, u"ża* j"_s, true);
        add("without accents", u"naz"_s, _SelectDIC::Mask, u"zak"_s, true);
        add("no beginning", u"naz"_s, _SelectDIC::Mask, u"Jan"_s, false);
        add("more than the name", u"naz"_s, _SelectDIC::Mask, u"Żak Janusz"_s, false);
        add("word of a name", u"naz"_s, _SelectDIC::Contains, u"jan"_s, true);
        add("tax number without dashes", u"nip"_s, _SelectDIC::Contains, u"5260250274"_s, true);
        add("with other dashes", u"nip"_s, _SelectDIC::Contains, u"526-02-50-274"_s, true);
        add("beginning of a number", u"nr"_s, _SelectDIC::Mask, u"12"_s, true);
        add("other number", u"nr"_s, _SelectDIC::Mask, u"2"_s, false);
        add("amount without its blank", u"kw"_s, _SelectDIC::Contains, u"1234,5"_s, true);
        add("other tax number", u"nip"_s, _SelectDIC::Contains, u"5260250275"_s, false);
    }
    void finds()
    {
        QFETCH(const QString, field);
        QFETCH(const int, kind);
        QFETCH(const QString, typed);
        _TSetP entry;
        entry.AddField(u"naz"_s, u"Nazwa"_s, ValueType::S, 40);
        entry.AddField(u"nip"_s, u"NIP"_s, ValueType::NIP, 13);
        entry.AddField(u"nr"_s, u"Numer"_s, ValueType::LI, 5);
        entry.AddField(u"kw"_s, u"Kwota"_s, ValueType::ZD, 12, 2);
        entry.SetText(1, u"Żak Jan"_s);
        entry.SetText(2, u"526-025-02-74"_s);
        entry.SetText(3, u"123"_s);
        entry.SetText(4, u"1 234,50"_s);
        _SelectDIC selection(entry);
        selection.AddField(field, _SelectDIC::Kind(kind));
        selection.inputs.SetText(1, typed);
        selection.readInputs();
        QTEST(selection.Matches(entry), "isFound");
    }
};

ADD_TESTS(SelectionTest)
#include "selection_test.moc"
