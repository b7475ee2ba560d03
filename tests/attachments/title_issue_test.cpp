#include "attachments/title_claims.h"
#include "attachments/title_data_issue.h"
#include "core/money.h"
#include "harness/harness.h"
#include "rn/overdue.h"
#include "rn/random_documents.h"
#include "rn/settlement.h"

using namespace Qt::StringLiterals;

class TitleIssueTest : public QObject
{
    Q_OBJECT

    static PackedDate date(int month, int day) { return PackDate(2024, month, day); }

    static Receivable owed(double due, PackedDate dueDate, const QString &description,
                           double interestDue = 0)
    {
        Receivable row;
        row.kwtN = 1000;
        row.TerZ = dueDate;
        row.OpisN = description;
        row.result.principalDue = due;
        row.result.interestDue = interestDue;
        return row;
    }

    /// Settled on 31 May: two benefits, one of them without interest, and costs.
    static TitleBasis basis(const QString &code = u"US1K03"_s)
    {
        TitleBasis basis{
            .legalTexts = {.kind = u"Świadczenia"_s, .act = {u"Ustawa"_s, u"art. 30"_s}}};
        _DokRN1 &document = basis.document;
        document.main.header = {code, u"Kowalski - świadczenia"_s, date(5, 31), 0, 0};
        document.main.receivables = {owed(365.04, date(1, 31), u"Styczeń"_s, 12.1),
                                     owed(0.009, date(2, 29), u"zapłacone"_s),
                                     owed(100, date(3, 31), u"Marzec <NO>"_s),
                                     owed(11.6, date(4, 15), u"<KU> upomnienie"_s)};
        document.debtor.fields.ReadValuesLine(
            u"RZob|SP|Imie|Firma|Naz|Kowalski i syn|Mst|Lublin|Pczt|Lublin 1|");
        document.decision.NrDecUZ = u"7/2024"_s;
        document.decision.DtDecUZ = date(3, 1);
        return basis;
    }

    static QString positions(const _TW1 &title)
    {
        QStringList lines;
        for (const TitlePosition &p : title.Positions)
            lines += u"%1 %2-%3 ods. %4 od %5"_s.arg(p.amount)
                         .arg(DateToText(p.periodFrom), DateToText(p.periodTo))
                         .arg(p.interest)
                         .arg(DateToText(p.interestFrom));
        return lines.join(u" / "_s);
    }

private Q_SLOTS:
    void aTitleGrowsOutOfTheDocument()
    {
        const _TW1 title = newTitle(basis()).title.value();
        QCOMPARE(title.GetListLabel(), u"TW-1(7) Nr  z dnia 31.05.2024"_s);
        QCOMPARE(title.StatusSet.idTW, 100);
        QCOMPARE(title.StatusSet.SRN, u"NPSR"_s);
        QCOMPARE(title.obligorKind(), ObligorKind::Partnership);
        QCOMPARE(title.value(u"Naz"), u"Kowalski i syn"_s);
        QCOMPARE(title.value(u"DP1"), u"Ustawa"_s);
        QCOMPARE(title.value(u"DP2"), u"Świadczenia"_s);
        QCOMPARE(title.value(u"DP4"), u"Decyzja: 7/2024"_s);
        QCOMPARE(title.value(u"DP11"), u"15.04.2024"_s);
        QCOMPARE(title.CalcSummary().reminderCosts, 11.6);
        QCOMPARE(positions(title), u"365.04 2024.01.01-2024.01.31 ods. 12.1 od 2024.02.01 / "
                                   "100 2024.03.01-2024.03.31 ods. 0 od "_s);
    }

    /// A town, a name and an act that are as long as they can be typed stand on the title whole.
    void longTextsRunOn()
    {
        TitleBasis basis = this->basis();
        const QString kind = QString(u"opłata "_s).repeated(18).trimmed();
        const QString act = QString(u"ustawa "_s).repeated(18).trimmed();
        const QString journal = QString(u"poz. 1 "_s).repeated(18).trimmed();
        const QString town(36, u'W');
        basis.legalTexts = {
            .kind = kind, .act = {act, journal}, .otherBasis = {u"art. 1"_s, u"ust. 2"_s}};
        basis.document.debtor.fields.SetTextByName(u"Mst", town);
        const _TW1 title = newTitle(basis).title.value();
        QCOMPARE(title.value(u"DP2"), kind);
        QCOMPARE(QString(title.value(u"DP1") + u' ' + title.value(u"DP1_1")), act + u' ' + journal);
        QCOMPARE(title.value(u"DP13_1"), u"ust. 2"_s); // lines that fit stay as they are
        const _TYT older = titleDataOf(basis);
        const auto text = [&](QStringView name) {
            return older.positions.GetTrimText(older.positions.FindField(name));
        };
        QCOMPARE(QString(text(u"P29_1") + u' ' + text(u"P29_2")), act + u' ' + journal);
        QCOMPARE(text(u"P26"), town);
        _TSetP row = titleRowFields();
        QVERIFY(toRecord(older.rows.front(), row));
        QCOMPARE(titleRowFromRecord(row).P31, kind);
    }

    void firmsHaveOneName()
    {
        const _TW1 title = newTitle(basis(u"US1K00"_s)).title.value();
        QCOMPARE(title.obligorKind(), ObligorKind::Partnership);
        QCOMPARE(title.value(u"Nazwa"), u"Firma Kowalski i syn"_s);
    }

    /// What was typed for the debtor isn't typed again.
    void personsBringTheirPesel_data()
    {
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("pesel");
        QTest::addColumn<QString>("born");
        QTest::newRow("right") << u"440514-01359"_s << u"44051401359"_s << u"14.05.1944"_s;
        QTest::newRow("mistyped") << u"44051401358"_s << u"44051401358"_s << QString();
        QTest::newRow("another text") << u"paszport AB 1234567"_s << QString() << QString();
    }
    void personsBringTheirPesel()
    {
        QFETCH(QString, typed);
        TitleBasis document = basis();
        document.document.debtor.fields.SetTextByName(u"Pesel", typed);
        document.document.debtor.fields.SetTextByName(u"RZob", u"OF"_s);
        const _TW1 title = newTitle(document).title.value();
        QTEST(title.value(u"pesel"), "pesel");
        QTEST(title.value(u"dtur"), "born");
        const _TYT older = titleDataOf(document);
        QTEST(older.positions.GetTrimText(older.positions.FindField(u"P14")), "pesel");
        QTEST(older.positions.GetTrimText(older.positions.FindField(u"P12")), "born");
    }

    void interestByVersionAndDocument_data()
    {
        QTest::addColumn<int>("version");
        QTest::addColumn<QString>("code");
        QTest::addColumn<QString>("interest");
        QTest::addColumn<QString>("positions");
        const QString none = u"ods. 0 od "_s;
        QTest::newRow("statutory") << 7 << u"US1K00"_s << u"4"_s << u"365.04 "_s;
        QTest::newRow("on taxes") << 7 << u"PZ1K00"_s << u"1"_s << u"365.04 "_s;
        QTest::newRow("as on taxes") << 7 << u"PD1K00"_s << u"1"_s << u"ods. 12.1 "_s;
        QTest::newRow("paid first") << 7 << u"US2K00"_s << u"4"_s << u"ods. 12.1 "_s;
        QTest::newRow("none, (5)") << 5 << u"NO1K00"_s << u"6"_s << none;
        QTest::newRow("(4) rounds") << 4 << u"US1K00"_s << u"4"_s << u"365 "_s;
        QTest::newRow("(6)") << 6 << u"US1K00"_s << u"5"_s << u"365.04 "_s;
        QTest::newRow("first form") << 1 << u"US1K00"_s << u"2"_s << u"365 "_s;
        QTest::newRow("on taxes, exact") << 7 << u"PD1K00"_s << u"1"_s << u"365.04 "_s;
        QTest::newRow("of commerce") << 7 << u"TH1K00"_s << u"5"_s << u"365.04 "_s;
        QTest::newRow("of commerce, first form") << 1 << u"TH1K00"_s << u"2"_s << u"365 "_s;
    }
    void interestByVersionAndDocument()
    {
        QFETCH(int, version);
        QFETCH(QString, code);
        QFETCH(QString, positions);
        const _TW1 title = newTitle(basis(code), {}, version).title.value();
        QTEST(title.value(TitleField::Interest), "interest");
        QVERIFY2(this->positions(title).contains(positions), qPrintable(this->positions(title)));
    }

    /// What was paid of the interest before is not claimed again.
    void amountsAreThoseOfTheSettlement_data()
    {
        QTest::addColumn<QString>("code");
        for (const char *code : {"US1K00", "PD1K00", "PZ1K00", "US0K00"})
            QTest::addRow("%s", code) << QString::fromLatin1(code);
    }
    void amountsAreThoseOfTheSettlement()
    {
        QFETCH(QString, code);
        TitleBasis settled = basis(code);
        RnDocument &document = settled.document.main;
        document.receivables.resize(1);
        document.receivables[0].OdsP = 50;
        Payment &payment = document.payments.emplace_back();
        payment.kwtWpl = 30;
        payment.dtWpl = date(5, 1);
        payment.OpisWpl = u"<OD>"_s;
        document =
            settle(document, document.header.DtBr, InterestRates({{PackDate(2000, 1, 1), 10}}))
                .document;
        const ReceivableResult &due = document.receivables[0].result;
        QVERIFY(due.interestPaid == 30 && due.interestDue > 20);
        const TitlePosition position = newTitle(settled).title->Positions.at(0);
        QCOMPARE(position.amount, due.principalDue);
        QCOMPARE(position.interest, due.interestDue);
        QCOMPARE(titleDataOf(settled).rows.at(0).P37, RoundToUnit(due.interestDue, 0.1));
    }

    /// With its own day, whatever days the rows have.
    void costsOfTheReminder()
    {
        TitleBasis reminded = basis();
        ReminderRow letter;
        letter.dtUPO = date(4, 16);
        letter.dtPUPO = date(4, 20);
        letter.KU = 16;
        reminded.document.reminder.rows = {letter};
        const _TW1 title = newTitle(reminded).title.value();
        QCOMPARE(title.CalcSummary().reminderCosts, 27.6);
        QCOMPARE(title.value(u"DP11"), u"20.04.2024"_s);
        const TitleReceivable older = titleDataOf(reminded).receivables.at(0);
        QCOMPARE(older.KU, 27.6);
        QCOMPARE(older.dtPUPO, date(4, 20));

        _TW1 yearFirst = title; // as titles had it
        yearFirst.setValue(u"DP11", u"2024.04.20"_s);
        yearFirst.setValue(u"DP11_1", u"D.2: art. 13"_s);
        const _TW1 updated = updatedTitle(yearFirst, reminded).title.value();
        QCOMPARE(updated.value(u"DP11") + u' ' + updated.value(u"DP11_1"),
                 u"20.04.2024 D.2: art. 13"_s);
    }

    /// What was typed in a title stays in the one that takes its place, unless the document knows
    /// better.
    void typedCostsAreCarriedOver()
    {
        TitleBasis later = basis();
        later.document.main.receivables.pop_back();
        _TbTW titles;
        _TW1 &first = titles.Add(newTitle(later).title.value());
        first.setValue(u"NrTW", u"T/1"_s);
        first.setValue(u"DP11", u"15.04.2024"_s);
        first.setValue(u"DP12", u"11,60"_s);
        later.document.main.header.DtBr = date(6, 30);
        const _TW1 changed = changedTitle(later, titles).title.value();
        QCOMPARE(changed.value(u"DP11"), u"15.04.2024"_s);
        QCOMPARE(changed.CalcSummary().reminderCosts, 11.6);

        later.document.main.receivables.push_back(owed(0, date(4, 15), u"<KU>"_s));
        const _TW1 paid = changedTitle(later, titles).title.value();
        QCOMPARE(paid.value(u"DP11"), u"15.04.2024"_s);
        QCOMPARE(paid.CalcSummary().reminderCosts, 0.0);
    }

    /// Interest from before the due date is due, too, where the principal bears none. What a form
    /// cannot name is told instead.
    void allInterestIsNamedOrTold_data()
    {
        QTest::addColumn<QString>("code");
        QTest::addColumn<double>("named");
        QTest::newRow("statutory") << u"US1K00"_s << 71.1;
        QTest::newRow("on taxes") << u"PD1K00"_s << 71.1;
        for (const char *code : {"MX1K00", "KL1K00", "RW1K00", "UM1K00", "UZ1K00", "NO1K00"})
            QTest::addRow("%s", code) << QString::fromLatin1(code) << 0.0;
    }
    void allInterestIsNamedOrTold()
    {
        QFETCH(QString, code);
        QFETCH(double, named);
        constexpr double onPaidPrincipal = 7.5;
        TitleBasis settled = basis(code);
        std::vector<Receivable> &rows = settled.document.main.receivables;
        rows[1].result.interestDue = onPaidPrincipal;
        rows[2].result.interestDue = 59;
        const double all = 12.1 + onPaidPrincipal + 59;

        const _TW1 title = newTitle(settled).title.value();
        const _TYT older = titleDataOf(settled);
        double inTitle = 0;
        for (const TitlePosition &position : title.Positions)
            inTitle += position.interest;
        double inOlder = 0;
        for (const TitleRow &row : older.rows)
            inOlder += row.P37;
        QCOMPARE(inTitle, named);
        QCOMPARE(inOlder, named);
        QCOMPARE(unclaimedInterest(settled.settled(), namesInterest(title)),
                 RoundKwota(all - named));
        QCOMPARE(namesInterest(older), namesInterest(title));
    }

    /// Whatever a settlement says is due, a title claims or the user is told.
    void nothingThatIsDueIsForgotten()
    {
        RandomDocuments documents(20260315);
        const PackedDate day = PackDate(2022, 6, 30);
        const InterestRates rates({{PackDate(2010, 1, 1), 8}, {PackDate(2018, 1, 1), 11.25}});
        int titles = 0;
        for (int i = 0; i < 2000; ++i) {
            const QString kind = QStringList{u"US"_s, u"PD"_s, u"PZ"_s, u"MX"_s}[i % 4];
            TitleBasis settled;
            RnDocument &document = settled.document.main;
            document = documents.next(u"%1%2K"_s.arg(kind).arg(i % 5));
            document.header.DtBr = day;
            document = settle(document, day, rates).document;
            double due = 0;
            for (const Receivable &row : document.receivables)
                if (!row.ZAZ)
                    due += row.result.totalDue;
            const std::optional<_TW1> title = newTitle(settled).title;
            if (!title)
                continue;
            ++titles;
            double stated = title->CalcSummary().reminderCosts +
                            unclaimedInterest(document, namesInterest(*title));
            for (const TitlePosition &position : title->Positions)
                stated += position.amount + position.interest;
            for (const Receivable &row : document.receivables)
                if (isUnpaidPrincipal(row) && !isOverdue(row, day))
                    stated += row.result.totalDue;
            QVERIFY2(std::abs(stated - due) < 0.005,
                     qPrintable(u"document %1: %2 of %3"_s.arg(i).arg(stated).arg(due)));
        }
        QVERIFY(titles > 1000);
    }

    /// On the day of its due date a receivable can still be paid in time.
    void claimsWhatIsOverdue()
    {
        const InterestRates rates = InterestRates::fixed(9.25);
        const auto titleOf = [&](const QString &description, PackedDate dueDate) {
            RnDocument document;
            document.header = {u"US1K00"_s, {}, PackDate(2024, 5, 31), 0, 0};
            Receivable row;
            row.kwtN = 1000;
            row.TerZ = dueDate;
            row.OpisN = description;
            document.receivables = {row};
            const TitleBasis basis = basisOf({}, settle(document, document.header.DtBr, rates));
            return std::pair(newTitle(basis), titleDataOf(basis));
        };
        for (const QString &text : {u"Czynsz"_s, u"<NO> Grzywna"_s}) {
            const auto [today, olderToday] = titleOf(text, PackDate(2024, 5, 31));
            QVERIFY(!today.title);
            QVERIFY(olderToday.rows.empty());
            const auto [overdue, olderOverdue] = titleOf(text, PackDate(2024, 5, 30));
            QCOMPARE(overdue.title.value().Positions.size(), 1u);
            QCOMPARE(namesInterest(*overdue.title), text == u"Czynsz");
            QCOMPARE(namesInterest(olderOverdue), text == u"Czynsz");
        }
    }

    void olderTitlesTellTheInterest()
    {
        const auto code = [](const QString &document) {
            const _TYT title = titleDataOf(basis(document));
            return title.positions.GetTrimText(title.positions.FindField(u"P71"));
        };
        QCOMPARE(code(u"US1K00"_s) + code(u"PD1K00"_s) + code(u"PZ1K00"_s) + code(u"NO1K00"_s),
                 u"4221"_s);
    }

    void whyThereIsNone()
    {
        TitleBasis today = basis();
        today.document.main.receivables.resize(2);
        today.document.main.receivables.erase(today.document.main.receivables.begin());
        QVERIFY(newTitle(today).problem.startsWith(u"Brak nierozliczonych pozycji"));
        QVERIFY(newTitle(today, ObligorKind::Couple).title->IsManualNal());
        today.document.main.header.DtBr = 0;
        QVERIFY(newTitle(today).problem.startsWith(u"Nie została podana data"));
    }

    /// A couple's title keeps the second debtor, a company's its partners.
    void changedTitlesCarryEverythingOver()
    {
        _TbTW titles;
        _TW1 &first = titles.Add(newTitle(basis()).title.value());
        first.setValue(u"NrTW", u"T/1"_s);
        first.setValue(u"Naz2", u"Kowalska"_s);
        first.setValue(u"NazC", u"Nowak"_s);
        first.mark(TitleMark::PartCD | TitleMark::OrganInterest);
        first.Partners = {partnerFields(first.version())};
        first.StatusSet.dates.DtZatw = date(5, 31);
        QVERIFY(changedTitle(basis(), titles).problem.startsWith(u"Data \"Rozliczenie na\""));

        TitleBasis later = basis();
        later.document.main.header.DtBr = date(6, 30);
        later.document.main.receivables[0].result.principalDue = 300;
        const _TW1 changed = changedTitle(later, titles).title.value();
        QCOMPARE(changed.StatusSet.idTW, 200);
        QCOMPARE(changed.StatusSet.SRN, u"NPSR"_s);
        QCOMPARE(changed.ChangeNr(), 1);
        QVERIFY(changed.IsChanged() && !changed.IsApproved());
        QCOMPARE(changed.value(u"Naz2"), u"Kowalska"_s);
        QCOMPARE(changed.value(u"NazC"), u"Nowak"_s);
        QVERIFY(changed.has(TitleMark::PartCD) && changed.has(TitleMark::OrganInterest));
        QCOMPARE(changed.Partners.size(), 1);
        QCOMPARE(changed.Positions.front().amount, 300.0);

        titles.Add(changed);
        const _TW1 further = furtherTitle(titles).title.value();
        QCOMPARE(further.GetListLabel(), u"ZTW-1D(7) Nr T/1 z dnia 30.06.2024"_s);
        QCOMPARE(further.StatusSet.idTW, 201);
        QCOMPARE(further.value(u"Nrdtw"), u"1"_s);
        QCOMPARE(further.Positions, changed.Positions);
    }

    void interestIsThatOfTheDocumentNow_data()
    {
        QTest::addColumn<QString>("before");
        QTest::addColumn<QString>("document");
        QTest::addColumn<QString>("now");
        QTest::newRow("another kind") << u"4"_s << u"PD1K03"_s << u"1"_s;
        QTest::newRow("one without a code") << u"4"_s << u"MX1K03"_s << u"7"_s;
        QTest::newRow("typed in its place") << u"1"_s << u"MX1K03"_s << u"1"_s;
        QTest::newRow("none") << u"1"_s << u"NO1K03"_s << u"7"_s;
    }
    void interestIsThatOfTheDocumentNow()
    {
        QFETCH(QString, before);
        QFETCH(QString, document);
        _TbTW titles;
        _TW1 &first = titles.Add(newTitle(basis()).title.value());
        first.setValue(u"NrTW", u"T/1"_s);
        first.setValue(TitleField::Interest, before);
        TitleBasis later = basis(document);
        later.document.main.header.DtBr = date(6, 30);
        for (const IssuedTitle &issued :
             {changedTitle(later, titles), updatedTitle(first, later)}) {
            QTEST(issued.title->value(TitleField::Interest), "now");
            QCOMPARE(issued.title->Positions.front().interest > 0, namesInterest(*issued.title));
        }
        for (Receivable &row : later.document.main.receivables)
            row.result.principalDue = 0;
        QVERIFY(changedTitle(later, titles).problem.startsWith(u"Brak nierozliczonych pozycji"));
    }

    /// Fields and codes have other names on older forms.
    void olderTitlesAreTranslated()
    {
        _TbTW titles;
        _TW1 &old = titles.Add(_TW1(6));
        old.StatusSet.idTW = 100;
        old.MainSet.ReadValuesLine(
            u"NrTW|T/1|DtTW|01.02.2024|EP1|Ustawa|EP6|5|EP7|8,5|EP11_1|art. 3|"
            "E1P7|art. 115|G1012|ZUS|ImeD|Jan|");
        old.Positions = {{.amount = 5}};
        const _TW1 further = furtherTitle(titles).title.value();
        QCOMPARE(further.FormVersion(), 7);
        const std::pair<QStringView, QStringView> expected[] = {
            {u"DP1", u"Ustawa"},    {u"DP7", u"4"},     {u"DP8", u"8,5"}, {u"DP13_1", u"art. 3"},
            {u"D1P7", u"art. 115"}, {u"F1012", u"ZUS"}, {u"ImeC", u"Jan"}};
        for (const auto &[field, value] : expected)
            QCOMPARE(further.value(field), value.toString());
        QCOMPARE(further.Positions, old.Positions);

        // Half and raised interest on taxes have no number of their own any more.
        QString interest;
        for (const QChar code : u"12345678"_s) {
            old.setValue(TitleField::Interest, code);
            interest += furtherTitle(titles).title->value(TitleField::Interest);
        }
        QCOMPARE(interest, u"11134572"_s);
    }

    /// The newer forms have no part of their own for that spouse.
    void spousesWithJointPropertyStay()
    {
        _TbTW titles;
        _TW1 &old = titles.Add(_TW1(6));
        old.StatusSet.idTW = 100;
        old.setObligorKind(ObligorKind::JointProperty);
        old.MainSet.ReadValuesLine(u"NrTW|T/1|DtTW|01.02.2024|ImeB|Anna|NazB|Kowalska|");
        const _TW1 changed = changedTitle(basis(), titles).title.value();
        QCOMPARE(changed.value(u"Naz2"), u"Kowalska"_s);
        QCOMPARE(changed.value(u"DP6"), u"1"_s);

        TitleBasis owed = basis(u"US1K00"_s);
        owed.document.debtor.fields.SetTextByName(u"RZob", u"MW"_s);
        QCOMPARE(newTitle(owed).title->value(u"DP6"), u"1"_s);
    }

    void updatesKeepTheVersion()
    {
        _TW1 old(3);
        old.Positions = {{.amount = 5}};
        old.setValue(TitleField::Reminder2, u"went on"_s);
        old = updatedTitle(old, basis()).title.value();
        QCOMPARE(old.value(TitleField::Reminder2), QString());
        QCOMPARE(old.value(u"EP6"), u"5"_s);
        QCOMPARE(old.value(u"EP9"), u"15.04.2024"_s);
        QCOMPARE(old.Positions.size(), 2);

        TitleBasis paid = basis();
        for (Receivable &row : paid.document.main.receivables)
            row.result.principalDue = 0;
        QVERIFY(updatedTitle(old, paid).problem.startsWith(u"Brak nierozliczonych pozycji"));
    }
};

ADD_TESTS(TitleIssueTest)
#include "title_issue_test.moc"
