// Damaged document files: none may change an amount without a word.
#include "attachments/rn_document_file.h"
#include "attachments/sample_document.h"
#include "core/text_sum.h"
#include "harness/damage.h"
#include "harness/harness.h"
#include "rn/calc_code.h"
#include "rn/windows/examples.h"

using namespace Qt::StringLiterals;

/// What decides an amount.
static std::pair<RnDocument, std::vector<Breaks::Period>> charged(RnDocument document)
{
    const std::vector<Breaks::Period> breaks = breaksOf(document).periods();
    PrepareCalc(document);
    document.breaks.clear();
    document.header.NazDok.clear();
    document.header.WspPrc = 0;
    return {document, breaks};
}

class DamagedDocumentsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void soundDocumentsAreNotDoubted()
    {
        for (const auto examples : {rnExamples(), benefitExamples()}) {
            for (const RnExample &example : examples) {
                _DokRN1 document;
                document.main = example.document();
                document.showsInstalments = CalcCode::of(document.main.header.KWF).schedule;
                if (document.showsInstalments)
                    document.instalments = std::exchange(document.main, {});
                QCOMPARE(readDocument(*writeDocument(document)).warning, QString());
            }
        }
    }

    void whatTheProgramHasSavedNeverChangesUnnoticed()
    {
        const QByteArray text = writeDocument(sampleDocument()).value();
        damageEverywhere(withSum(text), 7, [&](const Damage &damage) {
            const DocumentText read = readDocument(damage.text);
            QVERIFY2(!read.document || !read.warning.isEmpty() ||
                         writeDocument(*read.document) == text,
                     damage.what);
        });
    }

    /// They have no sum, but say most things twice.
    void whatOlderProgramsHaveSavedChangesNoRowUnnoticed()
    {
        _DokRN1 document = sampleDocument();
        document.keptLines.clear();
        const QByteArray text = writeDocument(document).value();
        const RnDocument saved = readDocument(text).document->main;
        QCOMPARE(readDocument(text).warning, QString());
        // What comes after the main document and its breaks is said once.
        const qsizetype end = text.indexOf("<HRDok>");
        damageEverywhere(text.first(end), 7, [&](const Damage &damage) {
            const DocumentText read = readDocument(damage.text + text.sliced(end));
            if (!read.document || !read.warning.isEmpty())
                return;
            QVERIFY2(charged(read.document->main) == charged(saved), damage.what);
        });
    }
};

ADD_TESTS(DamagedDocumentsTest)
#include "damaged_documents_test.moc"
