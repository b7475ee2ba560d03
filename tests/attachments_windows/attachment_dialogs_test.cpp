#include "attachments/whole_document.h"
#include "attachments/windows/attachment_dialogs.h"
#include "harness/harness.h"
#include "harness/parameter_dialogs.h"
#include "harness/test_services.h"
#include "toolkit/status_line.h"

#include <QPushButton>

using namespace Qt::StringLiterals;

class AttachmentDialogsTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void decision();
    void reminder();
    void delivery();

private:
    TestServices program_;
};

void AttachmentDialogsTest::decision()
{
    _DecUZ decision;
    decision.NrDecUZ = u"OLD"_s;
    inDialog([](TFRPAR1 &dialog) {
        typeField(u"DEC/2"_s);
        typeField(QString()); // the date, without which there is no decision
        QVERIFY(dialog.StatusLine->text().contains(u"Opuszczona wartość"));
        typeField(u"2024.05.10"_s);
        dialog.ButWykonaj->click();
    });
    QVERIFY(EditParams(decision, PackDate(2024, 5, 17), program_.services, nullptr));
    QCOMPARE(decision.DtDecUZ, PackDate(2024, 5, 10));
    QCOMPARE(decision.NrDecUZ, u"DEC/2"_s);
}

void AttachmentDialogsTest::reminder()
{
    QCOMPARE(statutoryReminderCosts(PackDate(2021, 10, 12)), 11.60);
    QCOMPARE(statutoryReminderCosts(PackDate(2021, 10, 13)), 16.00);

    _DokRN1 document;
    document.debtor.fields.ReadValuesLine(u"Imie|Jan|Naz|Kowalski|Ul|Długa|Dom|5|Mst|Łódź|");
    document.decision.NrDecUZ = u"DEC/7"_s;
    document.decision.DtDecUZ = PackDate(2024, 2, 1);
    inDialog([](TFRPAR1 &dialog) {
        typeField(u"upo/3"_s); // not over the debtor's address
        dialog.ButWykonaj->click();
    });
    const auto row = EditParams(ReminderKind::Reminder, PackDate(2024, 5, 17), u"CZYNSZ"_s,
                                document, program_.services, nullptr);
    QVERIFY(row);
    QCOMPARE(row->Dluz, u"Jan Kowalski"_s);
    QCOMPARE(row->Adr1, u"ul.Długa 5"_s);
    QCOMPARE(row->NrUPO, u"UPO/3"_s);
    QCOMPARE(row->dtUPO, PackDate(2024, 5, 17));
    QCOMPARE(row->KU, 16.00);
    QCOMPARE(row->RodzN, u"CZYNSZ"_s);
    QCOMPARE(row->NrDecUZ, u"DEC/7"_s);

    inDialog([](TFRPAR1 &dialog) { dialog.ButWykonaj->click(); });
    const auto demand = EditParams(ReminderKind::PaymentDemand, PackDate(2024, 5, 17), {}, document,
                                   program_.services, nullptr);
    QVERIFY(demand);
    QCOMPARE(demand->KU, 0.0); // a demand for payment costs nothing
    QCOMPARE(demand->NrDecUZ, QString());
}

void AttachmentDialogsTest::delivery()
{
    _UPO reminder;
    reminder.rows.resize(2);
    reminder.rows[0].dtUPO = PackDate(2024, 3, 5);
    inDialog([](TFRPAR1 &dialog) {
        typeField(u"2024.03.04"_s);
        dialog.ButWykonaj->click();
        QVERIFY(dialog.isVisible());
        QVERIFY(dialog.StatusLine->text().contains(
            u"Data doręczenia powinna być późniejsza niż data upomnienia."));
        typeField(u"2024.03.05"_s);
        dialog.ButWykonaj->click();
    });
    QVERIFY(ConfirmDelivery(reminder, program_.services, nullptr));
    QCOMPARE(reminder.rows[1].dtPUPO, PackDate(2024, 3, 5));
}

ADD_TESTS(AttachmentDialogsTest)
#include "attachment_dialogs_test.moc"
