#include "core/text_tools.h"
#include "harness/harness.h"
#include "print/test_print_ui.h"
#include "printouts/sample_statement.h"
#include "printouts/settlement_card.h"
#include "rn/random_documents.h"

#include <QFile>

using namespace Qt::StringLiterals;

/// What a settlement can bring: interest from the start, write-offs of principal and of interest,
/// costs, a payment before the due date, a deduction, a refund, an overpayment, a break, and rows
/// that are left out.
static RnDocument eventfulDocument()
{
    RnDocument document;
    document.header = {u"US4KC0"_s, u"Najem lokalu nr 12"_s, 0, 0, 0};
    const auto owe = [&](double amount, PackedDate due, const QString &text) -> Receivable & {
        Receivable row;
        row.kwtN = amount;
        row.TerZ = due;
        row.OpisN = text;
        document.receivables.push_back(row);
        return document.receivables.back();
    };
    const auto pay = [&](double amount, PackedDate date, const QString &text) -> Payment & {
        Payment row;
        row.kwtWpl = amount;
        row.dtWpl = date;
        row.OpisWpl = text;
        document.payments.push_back(row);
        return document.payments.back();
    };
    owe(742.5, PackDate(2021, 1, 10), u"Czynsz za 2021.01"_s).OdsP = 12.5;
    Receivable &partly =
        owe(1000, PackDate(2021, 2, 10),
            u"Rozliczenie wody i ogrzewania za sezon grzewczy 2020/2021, lokal 12"_s);
    partly.OdsP = 10;
    partly.kwtODP = 200;
    partly.dtODP = PackDate(2021, 5, 31);
    partly.OpisODP = u"Umorzenie"_s;
    owe(16, PackDate(2021, 4, 10), u"<KU>Upomnienie"_s);
    owe(100, PackDate(2021, 4, 20), u"<KS>Wpis sądowy"_s);
    Receivable &writeOff = owe(0, PackDate(2021, 6, 30), u"Decyzja GK 5/2021"_s);
    writeOff.kwtODP = 15;
    writeOff.dtODP = PackDate(2021, 6, 30);
    writeOff.OpisODP = u"<OD>"_s;
    owe(500, PackDate(2021, 8, 10), u"Czynsz za 2021.08"_s);
    owe(1234567.89, PackDate(2021, 9, 10), u"Kara umowna"_s).ZAZ = true;

    pay(800, PackDate(2021, 4, 15), u"Przelew, wyciąg nr 118<2021.04.16>"_s).kwtWplOK = 50;
    pay(1000, PackDate(2021, 7, 15),
        u"Przelew, wyciąg nr 201, wpłata za lipiec i część sierpnia 2021"_s);
    Payment &refunded = pay(900, PackDate(2021, 9, 15), u"Przelew"_s);
    refunded.kwtZwrt = 150;
    refunded.dtZwrt = PackDate(2021, 10, 1);
    document.breaks = {{PackDate(2021, 3, 1), PackDate(2021, 3, 31)}};
    return document;
}

class SettlementCardTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void dump()
    {
        for (const auto &[document, name] : {std::pair(eventfulDocument(), u"one"_s),
                                             std::pair(samples_.rents(40, 25), u"forty"_s)}) {
            for (const CardSide side : {CardSide::Receivables, CardSide::Payments}) {
                const _DokRN_Out card(samples_.settled(document, PackDate(2022, 6, 30)), side,
                                      u"KOWALSKI.vyc"_s, samples_.program, samples_.printouts);
                const QString file = u"/tmp/cards/%1%2"_s.arg(name).arg(int(side));
                TestPrintUi ui;
                ui.target.pdfFile = file + u".pdf"_s;
                PrintTarget target;
                QVERIFY(PrintDrawing(ui, card.printout().drawing, target, false));
                QFile text(file + u".txt"_s);
                QVERIFY(text.open(QIODevice::WriteOnly));
                text.write(card.PrintText().join(u'\n').toUtf8());
            }
        }
    }

private:
    SampleDocuments samples_;
};

ADD_TESTS(SettlementCardTest)
#include "settlement_card_test.moc"
