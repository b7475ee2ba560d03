#include "attachments/sample_document.h"
#include "harness/harness.h"
#include "rn/calc_code.h"
#include "rn/windows/rn_documents.h"

using namespace Qt::StringLiterals;

class RnDocumentsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void aNewDocumentKeepsTheView()
    {
        const _DokRN1 document = newDocument(*CalcCode::parse(u"US1HC3"));
        QCOMPARE(document.shown().header, (RnHeader{u"US1K03"_s, {}, 0, 0, 0}));
    }

    void whatCanBeSaved()
    {
        _DokRN1 document = newDocument({});
        QVERIFY(isEmpty(document));
        document.main.header.NazDok = u"Kowalski"_s;
        document.main.receivables.resize(1); // the row in which the user will type
        QVERIFY(isEmpty(document));
        document.debtor = sampleDocument().debtor;
        QVERIFY(!isEmpty(document));
    }
};

ADD_TESTS(RnDocumentsTest)
#include "rn_documents_test.moc"
