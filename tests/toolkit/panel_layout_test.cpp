#include "harness/harness.h"
#include "toolkit/panel_layout.h"

using namespace Qt::StringLiterals;

static constexpr PanelSpacing spacing{
    .lineHeight = 10, .betweenFields = 2, .titleHeight = 15, .smallestInput = 5};

static FieldSize field(int caption, int input)
{
    return {.caption = caption, .input = input};
}
static FieldSize newLine(FieldSize size, int emptyLines = 0, bool title = false)
{
    size.startsLine = !title;
    size.emptyLines = emptyLines;
    size.hasTitle = title;
    return size;
}

/// "top: input+width input+width" for each line.
static QString picture(const PanelPlan &plan)
{
    QString text;
    for (const FieldPlace &place : plan.fields) {
        if (place.column == 1)
            text += (text.isEmpty() ? u"%1:"_s : u" | %1:"_s).arg(place.top);
        text += u" %1+%2"_s.arg(place.input).arg(place.inputWidth);
    }
    return text;
}

using Fields = std::vector<FieldSize>;
Q_DECLARE_METATYPE(Fields)

class PanelLayoutTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void fieldsFlowIntoLines_data()
    {
        QTest::addColumn<Fields>("fields");
        QTest::addColumn<std::set<int>>("aligned");
        QTest::addColumn<QString>("lines");
        const std::set<int> none;
        QTest::newRow("no fields") << Fields{} << none << QString();
        QTest::newRow("what doesn't fit goes below")
            << Fields{field(10, 20), field(10, 20), field(10, 30), field(10, 30)} << none
            << u"0: 10+20 42+20 | 10: 10+30 52+30"_s;
        QTest::newRow("a field that begins a line, with a gap")
            << Fields{field(10, 20), newLine(field(10, 20), 2)} << none
            << u"0: 10+20 | 30: 10+20"_s;
        QTest::newRow("a gap within a line doesn't count")
            << Fields{field(10, 20), {.caption = 10, .input = 20, .emptyLines = 2}} << none
            << u"0: 10+20 42+20"_s;
        QTest::newRow("a gap below which the flow broke")
            << Fields{field(10, 80), {.caption = 10, .input = 20, .emptyLines = 1}} << none
            << u"0: 10+80 | 20: 10+20"_s;
        QTest::newRow("titles stand in a gap or make room")
            << Fields{newLine(field(10, 20), 0, true), newLine(field(10, 20), 1, true),
                      newLine(field(10, 20), 2, true)}
            << none << u"15: 10+20 | 40: 10+20 | 70: 10+20"_s;
        QTest::newRow("captions end at one edge")
            << Fields{field(10, 20), field(5, 10), newLine(field(30, 10)), field(20, 10)}
            << std::set<int>{1, 2} << u"0: 30+20 62+10 | 10: 30+10 62+10"_s;
        QTest::newRow("a field pushed out begins a line")
            << Fields{field(10, 40), field(10, 30), newLine(field(40, 10))} << std::set<int>{1}
            << u"0: 40+40 | 10: 40+30 | 20: 40+10"_s;
        QTest::newRow("a wide input shrinks, but stays usable")
            << Fields{field(10, 500), field(98, 500)} << none << u"0: 10+90 | 10: 98+5"_s;
    }
    void fieldsFlowIntoLines()
    {
        QFETCH(Fields, fields);
        QFETCH(std::set<int>, aligned);
        const PanelPlan plan = planPanel(fields, 100, spacing, aligned);
        QTEST(picture(plan), "lines");
        QCOMPARE(plan.height, fields.empty() ? 0 : plan.fields.back().top + spacing.lineHeight);
    }

    /// Alignment and line breaks push each other; this must end, with every field within the panel.
    void alignmentSettles()
    {
        Fields fields;
        for (int i = 0; i < 300; ++i)
            fields.push_back(field(5 + i * 7 % 23, 5 + i * 11 % 37));
        const PanelPlan plan = planPanel(fields, 100, spacing, {1, 2, 3, 4});
        for (const FieldPlace &place : plan.fields)
            QVERIFY(place.input + place.inputWidth <= 100);
    }

    void sizesFollowTheField()
    {
        const QFontMetrics font{QFont(u"Courier New"_s)};
        PoleDesc code;
        code.Width = 10;
        const int wide = measureField(code, font, font).input;
        code.EditWidth = 4;
        QCOMPARE(wide - measureField(code, font, font).input, 6 * font.horizontalAdvance(u'0'));
        QCOMPARE(measureField(code, font, font).caption, 0);
        code.Caption = u"Kwota "_s;
        QVERIFY(measureField(code, font, font).caption > font.horizontalAdvance(u"Kwota:"_s));

        code.SignOptions = SignOption::RowGap;
        code.RowGap = 19;
        QCOMPARE(measureField(code, font, font).emptyLines, 20);
        code.RowGap = 20;
        QCOMPARE(measureField(code, font, font).emptyLines, 1);
    }
};

ADD_TESTS(PanelLayoutTest)
#include "panel_layout_test.moc"
