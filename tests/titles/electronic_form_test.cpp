#include "harness/harness.h"
#include "parties/title_creditor.h"
#include "titles/electronic_form.h"
#include "titles/sample_title.h"

#include <QXmlStreamReader>

using namespace Qt::StringLiterals;

class ElectronicFormTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void isWrittenWhole();
    void leavesOutWhatTheTitleHasNot();
    void takesAnyCharacter();
    void onlySomeVersionsHaveOne();
};

void ElectronicFormTest::isWrittenWhole()
{
    _TW1 title = sampleTitle(7);
    title.mark(TitleMark::PartCD | TitleMark::PartG1 | TitleMark::PartG2 |
               TitleMark::OrganInterest);
    _WierzycielTW creditor;
    fillFields(creditor.fields);
    creditor.fields.SetTextByName(u"WKonto", u"61109010140000071219812874");
    QCOMPARE(QString::fromUtf8(electronicForm(title, creditor.fields).xml),
             QString::fromUtf8(testData("electronic_form.xml")));
}

/// Typed values stay in a title when its kind or its options change.
void ElectronicFormTest::leavesOutWhatTheTitleHasNot()
{
    _TW1 title = sampleTitle(7);
    title.setObligorKind(ObligorKind::Person);
    title.StatusSet.TTW = 0;
    const QByteArray xml = electronicForm(title, {}).xml;
    for (const char *absent : {"Malzonek", "CzescB", "CzescC", "CzescF", "CzescG", "<Nazwa>Nazwa"})
        QVERIFY2(!xml.contains(absent), absent);
    QVERIFY(xml.contains("<Nazwisko>Naz</Nazwisko>"));
}

void ElectronicFormTest::takesAnyCharacter()
{
    const QString difficult = u"Żółć & <Synowie> \"S.A.\" 'x'"_s;
    _TW1 title(5);
    title.setValue(u"Naz", difficult);
    QXmlStreamReader xml(electronicForm(title, {}).xml);
    QString found;
    while (!xml.atEnd())
        if (xml.readNext() == QXmlStreamReader::StartElement && xml.name() == u"Nazwisko")
            found = xml.readElementText();
    QVERIFY2(!xml.hasError(), qUtf8Printable(xml.errorString()));
    QCOMPARE(found, difficult);
}

void ElectronicFormTest::onlySomeVersionsHaveOne()
{
    for (int version = 1; version <= newestTitleVersion; ++version)
        QCOMPARE(!electronicForm(_TW1(version), {}).xml.isEmpty(), version == 5 || version == 7);
}

ADD_TESTS(ElectronicFormTest)
#include "electronic_form_test.moc"
