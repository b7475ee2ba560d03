#include "harness/harness.h"
#include "sample_title.h"
#include "titles/tax_office.h"
#include "titles/title_editor.h"

#include <QTextStream>

using namespace Qt::StringLiterals;

class TitleEditorTest : public QObject
{
    Q_OBJECT

    /// The parts of a form as the editor shows them, a line each; "/" begins a line of the panel.
    static QString shown(const _TW1 &title)
    {
        const TitleForm form = titleForm(title);
        QString text = u"%1 %2\n"_s.arg(title.version().label, title.StatusSet.RFZob);
        for (size_t i = 0; i < form.parts.size(); ++i) {
            const ShownPart &part = form.parts[i];
            text += u"%1|%2|"_s.arg(part.label, part.title);
            const int end =
                i + 1 < form.parts.size() ? form.parts[i + 1].firstField : form.fields.Count() + 1;
            for (int n = part.firstField; n < end; ++n)
                text += (form.fields.GetDesc(n).Options & TextOption::NL ? u" / "_s : u" "_s) +
                        form.fields.GetName(n);
            text += u'\n';
        }
        return text;
    }

private Q_SLOTS:
    void everyFormHasItsParts()
    {
        QString all;
        const int options = TitleMark::PartCD | TitleMark::PartG1 | TitleMark::PartG2 |
                            TitleMark::PartH | TitleMark::PartI;
        for (const auto &[version, kind, marks] :
             {std::tuple(7, ObligorKind::Person, 0),
              std::tuple(7, ObligorKind::Couple, options | TitleMark::Further),
              std::tuple(7, ObligorKind::Partnership, int(TitleMark::Changed)),
              std::tuple(7, ObligorKind::JointProperty, 0), std::tuple(7, ObligorKind::Other, 0),
              std::tuple(5, ObligorKind::Person, options), std::tuple(4, ObligorKind::Person, 0),
              std::tuple(3, ObligorKind::JointProperty, options | TitleMark::Further),
              std::tuple(1, ObligorKind::Couple, options | TitleMark::Further)}) {
            _TW1 title(version);
            title.setObligorKind(kind);
            title.mark(marks);
            all += shown(title);
        }
        QCOMPARE(all.split(u'\n'), QString::fromUtf8(testData("forms.txt")).split(u'\n'));
    }

    /// The menu has no part that the form lacks.
    void optionsAreThoseOfTheForm()
    {
        const QString expected[] = {u"Czesc D"_s,
                                    u"Część D|Część G1|Część G1 i G2"_s,
                                    u"Część D|Część G1|Część G1 i G2"_s,
                                    u"Część C|Część F1|Część F1 i F2"_s,
                                    u"Część C|Część F1|Część F1 i F2|część H|część I"_s,
                                    u"Część D|Część G1|Część G1 i G2"_s,
                                    u"Część C|Część F1|Część F1 i F2"_s};
        for (int number = 1; number <= newestTitleVersion; ++number) {
            const TitleVersion &version = titleVersion(number);
            QStringList offered;
            for (const PartOption &option : partOptions(version))
                offered +=
                    version.lettered(option.caption, option.letter).remove(u"Formularz zawiera "_s);
            QCOMPARE(offered.join(u'|'), expected[number - 1]);
        }
    }

    /// What a change of the kind takes from sight stays in the title.
    void nothingIsLostByAnotherKind()
    {
        for (int version = 1; version <= newestTitleVersion; ++version) {
            _TW1 title = sampleTitle(version);
            const _TSetP before = title.MainSet;
            TitleEditor editor(title);
            for (const ObligorKind kind : title.version().kinds) {
                title.setObligorKind(kind);
                editor.show();
                editor.take(title.Positions, title.Partners);
            }
            QCOMPARE(title.Partners.size(), 2);
            for (int n = 1; n <= before.Count(); ++n) {
                const QString name = before.GetName(n);
                if (name.startsWith(u"RZ") || name == u"RTW" || name.startsWith(u"H010"))
                    continue; // follow from the title
                QVERIFY2(title.MainSet.GetText(n) == before.GetText(n), qPrintable(name));
            }
        }
    }

    void longClauseTakesShortLines()
    {
        _TW1 title(5);
        title.mark(TitleMark::PartH);
        TitleEditor editor(title);
        editor.form.fields.SetTextByName(u"H101", QString(49, u'a') + u" drugi wiersz"_s);
        editor.form.fields.SetTextByName(u"H102", u"trzeci"_s);
        editor.take({}, {});
        QCOMPARE(title.value(u"H0101"), QString(49, u'a'));
        QCOMPARE(title.value(u"H0102"), u"drugi wiersz trzeci"_s);
    }

    void fieldChecks_data()
    {
        QTest::addColumn<int>("version");
        QTest::addColumn<int>("marks");
        QTest::addColumn<QString>("loaded"); // code of interest
        QTest::addColumn<QString>("field");
        QTest::addColumn<QString>("value");
        QTest::addColumn<QString>("message");
        const int typed = TitleMark::ManualNal;
        const auto row = [](int version, int marks, const char16_t *loaded, const char16_t *field,
                            const char16_t *value, const char16_t *message) {
            const auto text = [](const char16_t *s) { return QString::fromUtf16(s); };
            QTest::addRow("%d: %s = %s", version, qPrintable(text(field)), qPrintable(text(value)))
                << version << marks << text(loaded) << text(field) << text(value) << text(message);
        };
        row(7, typed, u"", u"DP7", u"7", u"");
        row(7, typed, u"", u"DP7", u"8", u"Dopuszczalne wartości dla D poz. 7 : 1,2,3,4,5,6,7");
        row(5, typed, u"", u"DP7", u"7", u"Dopuszczalne wartości dla D poz. 7 : 1,2,3,4,5,6");
        row(3, typed, u"", u"EP6", u"8", u"");
        row(2, typed, u"", u"EP6", u"8", u"Dopuszczalne wartości dla E poz. 6 : 1,2,3,4,5,6,7");
        row(1, typed, u"", u"EP6", u"5", u"Dopuszczalne wartości dla E poz. 6 : 1,2,3,4");
        row(5, 0, u"4", u"DP7", u"4", u"");
        row(5, 0, u"4", u"DP7", u"5", u"Dopuszczalna wartości dla D poz. 7 \": 1 lub 4");
        row(5, 0, u"1", u"DP7", u"4", u"Dopuszczalna wartości dla D poz. 7 \": 1");
        row(7, 0, u"", u"RZ", u"0",
            u"Dopuszczalne wartości dla \"symbol rodzaju zobowiązanego\": 1,2");
        row(1, 0, u"", u"RZ", u"3",
            u"Dopuszczalne wartości dla \"symbol rodzaju zbowiązaneg\": 1,2");
        row(7, 0, u"", u"ROZ", u"", u"");
        row(7, TitleMark::PartCD, u"", u"ROZ", u"2", u"");
        row(7, 0, u"", u"ROZ", u"2", u"Formularz nie zawiera części C - włącz opcję \"Część C\"");
        row(5, 0, u"", u"ROZ", u"3", u"Formularz nie zawiera części D - włącz opcję \"Część D\"");
        row(7, 0, u"", u"NrTW", u"TNPSR2405/....",
            u"W numerze  TW zamiast \"...\" powinien być wstawiony numer kolejny np. 001");
        row(7, 0, u"", u"NrTW", u"TNPSR2405/001", u"");
        row(7, 0, u"", u"pesel", u"4405140135", u""); // confirmed in the debtor's dialog
    }
    void fieldChecks()
    {
        QFETCH(int, version);
        QFETCH(int, marks);
        QFETCH(QString, loaded);
        QFETCH(QString, field);
        QFETCH(QString, value);
        _TW1 title(version);
        title.mark(marks);
        title.setValue(TitleField::Interest, loaded);
        TitleEditor editor(title);
        const int n = editor.form.fields.FindField(field);
        editor.form.fields.SetText(n, value);
        const auto fault = editor.checks().field(n);
        QTEST(fault ? fault->text : QString(), "message");
    }

    void approvalChecks_data()
    {
        QTest::addColumn<QString>("values");
        QTest::addColumn<QString>("message");
        const auto row = [](const char *name, const char16_t *values, const char16_t *message) {
            QTest::newRow(name) << QString::fromUtf16(values) << QString::fromUtf16(message);
        };
        row("delivered on the day of the title", u"DP11|17.05.2024|DP12|11,60|", u"");
        row("delivered a day later", u"DP11|18.05.2024|DP12|11,60|",
            u"Niewłaściwa data upomnienia.");
        row("year first", u"DP11|2024.05.01 i 2024.05.02|DP12|11,60|", u"");
        row("before the decision", u"DP5|02.05.2024|DP11|01.05.2024|",
            u"Niewłaściwa data upomnienia.");
        row("decision after the title", u"DP5|18.05.2024|DP11|-|", u"Niewłaściwa data orzeczenia.");
        row("costs without a date", u"DP12|11,60|DP11|art. 15|",
            u"Nie podano daty potwierdzenia upomnienia.");
        row("no reminder, no basis", u"", u"Nie podano podstawy prawnej nie wysłania upomnienia.");
        row("no reminder, with its basis", u"DP11|art. 15|", u"");
        row("spouses differ", u"DP11|art. 15|ROZ|1|",
            u"Rodzaj odpowiedzialności zobowiązanego w bloku A.1. i A.2. musi być ten sam.");
    }
    void approvalChecks()
    {
        QFETCH(QString, values);
        _TW1 title(7);
        title.setObligorKind(ObligorKind::Couple);
        title.MainSet.ReadValuesLine(u"DtTW|17.05.2024|DP7|1|"_s + values);
        const TitleEditor editor(title);
        const auto fault = editor.checks().wholeTitle();
        QTEST(fault ? fault->text : QString(), "message");
    }

    /// Two persons of a couple have the same captions.
    void whatIsMissingIsNamedByItsPart()
    {
        _TW1 title(7);
        title.setObligorKind(ObligorKind::Couple);
        title.Positions = {{.amount = 100, .interestFrom = PackDate(2024, 2, 1)}};
        QCOMPARE(TitleEditor(title).missing(),
                 QStringList({u"A1: 2. Rodzaj odpowiedzialności"_s, u"A1: Imię"_s, u"A2: Imię"_s,
                              u"D: 1. Akt normatywny"_s, u"D: opis należności"_s,
                              u"D: 3. Podstawa prawna obowiązku"_s,
                              u"E: 1. Dalsze odsetki (menu \"Opcje\")"_s}));
    }

    /// Of a ruling, where the title says that there is one, and of a further title.
    void whatBelongsToATickedBoxIsMissingToo()
    {
        _TW1 title(7);
        title.mark(TitleMark::Further);
        title.MainSet.ReadValuesLine(u"OE1|US|NrTW|T/1|DtTW|17.05.2024|ROZ|1|Ime|Jan|Naz|Kowalski|"
                                     "mst|Lublin|DP1|Ustawa|DP2|Opłata|DP3|3|DP11|art. 15|"_s);
        QCOMPARE(
            TitleEditor(title).missing(),
            QStringList({u"5. Cel wydania dalszego tytułu"_s, u"D: 4. Rodzaj i numer orzeczenia"_s,
                         u"D: 5. Data wydania"_s, u"D: Należności (tabela bloków)"_s}));
    }

    void positionChecks()
    {
        const TitlePosition late{.amount = 0.01,
                                 .interest = -0.00005,
                                 .periodFrom = PackDate(2024, 2, 1),
                                 .periodTo = PackDate(2024, 1, 31)};
        using enum TitleField;
        QCOMPARE(positionFault(titleVersion(7), late, Amount), QString());
        QCOMPARE(positionFault(titleVersion(7), late, InterestAmount), QString());
        QCOMPARE(positionFault(titleVersion(7), late, PeriodTo), u"Błędna wartość \"Data do\"."_s);
        QCOMPARE(positionFault(titleVersion(4), late, PeriodTo), QString());
        const TitlePosition small{.amount = 0.005, .interest = -0.01};
        QCOMPARE(positionFault(titleVersion(4), small, Amount), u"Błędna wartość kwoty."_s);
        QCOMPARE(positionFault(titleVersion(4), small, InterestAmount), u"Błędna wartość kwoty."_s);
    }

    void taxOfficesFillTheirFields()
    {
        const TaxOffice office{u"1435"_s, u"PIERWSZY URZAD SKARBOWY WARSZAWA-SRODMIESCIE"_s,
                               u"Lindleya 14"_s, u"02-013"_s, u"WARSZAWA"_s};
        _TW1 newest(7);
        TitleEditor editor(newest);
        editor.applyTaxOffice(office);
        const auto value = [](const TitleEditor &in, QStringView name) {
            return in.form.fields.GetTrimText(in.form.fields.FindField(name));
        };
        QCOMPARE(value(editor, u"OE1"), u"PIERWSZY URZĄD SKARBOWY WARSZAWA-SRODMIESCIE,"_s);
        QCOMPARE(value(editor, u"OE2"), u"ul.Lindleya 14, 02-013 WARSZAWA"_s);
        QCOMPARE(value(editor, u"Kod_OE"), u"1435"_s);
        _TW1 older(4);
        TitleEditor other(older);
        other.applyTaxOffice(office);
        QCOMPARE(value(other, u"OE1") + u'|' + value(other, u"OE2"),
                 u"Naczelnik Urzędu Skarbowego, PIERWSZY URZĄD SKARBOWY|"
                 "WARSZAWA-SRODMIESCIE, ul.Lindleya 14, 02-013 WARSZAWA"_s);
    }

    void commandsFollowTheStatus()
    {
        _TW1 title(7);
        TitleEditor editor(title);
        TitleStatus &dates = title.StatusSet.dates;
        QCOMPARE(editor.commands(),
                 (TitleCommands{.edit = true, .changeNumber = true, .editPeriods = true}));
        dates.DtZatw = 1;
        QCOMPARE(editor.commands(),
                 (TitleCommands{.returnToEditing = true, .confirmSending = true}));
        dates.DtWys = 1;
        QCOMPARE(editor.commands(), (TitleCommands{.confirmReceipt = true, .withdraw = true}));
        dates.DtPotw = 1;
        QCOMPARE(editor.commands(), (TitleCommands{.withdraw = true}));
        dates = {};
        title.mark(TitleMark::Changed | TitleMark::ManualNal);
        QCOMPARE(editor.commands(), (TitleCommands{.edit = true, .editPositions = true}));
    }

    void numberBeginsWithKindAndMonth()
    {
        QCOMPARE(titleNumberPrefix(u"NPSR"_s, 0), QString());
        QCOMPARE(titleNumberPrefix(u"NPSR"_s, PackDate(2024, 5, 17)), u"TNPSR2405/...."_s);
    }
};

ADD_TESTS(TitleEditorTest)
#include "title_editor_test.moc"
