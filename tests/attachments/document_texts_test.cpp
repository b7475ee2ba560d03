#include "attachments/document_texts.h"
#include "core/calendar.h"
#include "core/document_formats.h"
#include "harness/harness.h"
#include "rates/program_tables.h"
#include "rn/benefit_period.h"

using namespace Qt::StringLiterals;

class DocumentTextsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        QVERIFY(program_.LoadTables({}).isEmpty());
        InitDocTextTemplates(program_);
        InitDocTextTemplates(program_); // as whenever a table has changed
    }

    /// Placeholders are replaced in their places, so the lines must keep their lengths.
    void lines_data()
    {
        QTest::addColumn<QString>("name");
        QTest::addColumn<QList<int>>("lengths");
        const auto row = [](const char *name, const QList<int> &lengths) {
            QTest::newRow(name) << QString::fromLatin1(name) << lengths;
        };
        row("txt_RN1", {1});
        row("txt_RN1_DAFA", {99, 145});
        row("txt_RN1_NPSW", {87, 121});
        row("txt_UPO1", {1, 105, 112, 124});
        row("txt_UPO3", {1, 106, 31, 106, 106, 106, 106, 76});
        row("txt_WDZ2", {94, 96, 58});
        row("txt_NODS2", {1, 84, 96, 56});
        row("txt_HR2", {88, 68, 88, 88, 88, 1, 49, 1});
    }
    void lines()
    {
        QFETCH(const QString, name);
        const QStringList *text = program_.texts.FindText(name);
        QVERIFY(text);
        QList<int> found;
        for (const QString &line : text->sliced(1))
            found += int(line.size());
        QTEST(found, "lengths");
    }

    void legalBases()
    {
        const QStringList *text = program_.texts.FindText(u"txt_NPSW_AN");
        QVERIFY(text);
        QCOMPARE(text->size(), 7);
        QCOMPARE(text->at(1), u"Nienależnie pobrane świadczenie wychowawcze"_s);
        QCOMPARE(program_.texts.FindText(u"txt_DAFA_AN")->size(), 9);
        QCOMPARE(BenefitKindName(BenefitKind::DAFA, program_),
                 u"Zwrot świadcz. wypłac. z fund. aliment."_s);
        QCOMPARE(BenefitKindName(BenefitKind::ZPDR, program_), u"ZPDR"_s);
        QCOMPARE(BenefitKindName(BenefitKind::Various, program_), QString());
    }

    void formats()
    {
        QCOMPARE(FormatWplNr(7), u"W007."_s);
        QCOMPARE(FormatNalNr(1234), u"N1234."_s);
        QCOMPARE(FormatKwota12(1234.5), u"    1 234,50"_s);
        const PackedDate date = PackDate(2024, 2, 15);
        const PackedDate first = PackDate(2024, 2, 1);
        const PackedDate last = PackDate(2024, 2, 29);
        QCOMPARE(GetBenefitPeriod(date, BenefitKind::DAFA), (BenefitPeriod{date, 0, u"2024.02"_s}));
        QCOMPARE(GetBenefitPeriod(date, BenefitKind::NPSW),
                 (BenefitPeriod{first, last, u"2024.02"_s}));
        QCOMPARE(GetBenefitPeriod(date, BenefitKind::ZPDR), (BenefitPeriod{0, 0, u"2024.02"_s}));
        QCOMPARE(GetBenefitPeriod(0, BenefitKind::DAFA), BenefitPeriod());
    }

private:
    SystemCalendar clock_;
    TPLOAG program_{clock_};
};

ADD_TESTS(DocumentTextsTest)

#include "document_texts_test.moc"
