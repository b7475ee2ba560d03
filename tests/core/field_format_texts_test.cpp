#include "core/field_format_texts.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

class FieldFormatTextsTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void wordsOfOptions()
    {
        QCOMPARE(FieldOptionsText(0), QString());
        QCOMPARE(FieldOptionsText(TextOption::NP | TextOption::PLD), u"NP,PLD"_s);
        QCOMPARE(FieldOptionsText(0xff), u"NP,P,PLD,WLD,NPT,NCVP,NAKT,NL"_s);
        QCOMPARE(FieldSignOptionsText(SignOption::NotPositive | SignOption::NotZero |
                                      SignOption::RowGap),
                 u"N+,N0"_s);
    }

    void formats()
    {
        QCOMPARE(FieldFormatText({ValueType::DT, 10}), u" 10 DT"_s);
        QCOMPARE(FieldFormatText({ValueType::ZF, 14, 2}), u" 14 ZF  2"_s);
    }
};

ADD_TESTS(FieldFormatTextsTest)
#include "field_format_texts_test.moc"
