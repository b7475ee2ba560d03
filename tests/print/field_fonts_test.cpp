#include "harness/harness.h"
#include "print/field_fonts.h"

#include <QImage>
#include <QPainter>

using namespace Qt::StringLiterals;

class FieldFontsTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void theChosenFontIsThatOnPaper()
    {
        _TSetP form = _TSetP::CreateForPrint();
        form.AddPrintField(u"A"_s, {}, ValueType::S, 10, 0, 0, 0, {});
        form.AddPrintField(u"B"_s, {}, ValueType::S, 10, 0, 0, 0, {});
        form.AddField(u"C"_s, {}, ValueType::S, 10); // not printed

        QFont font(u"Arial"_s, 9, QFont::Bold);
        font.setUnderline(true);
        const QColor darkRed(139, 1, 2);
        SetPrintFontFrom(form, 0, font, darkRed);
        QCOMPARE(form.GetPrint(1).FontColor, 0x02018Bu);

        QImage paper(10, 10, QImage::Format_RGB32);
        QPainter canvas(&paper);
        ApplyPrintFont(form, 2, canvas);
        const QFont onPaper = canvas.font();
        QCOMPARE(onPaper.family(), u"Arial"_s);
        QCOMPARE(onPaper.pixelSize(), 9 * 600 / 72); // dots, whatever the canvas
        QVERIFY(onPaper.bold() && onPaper.underline() && !onPaper.italic());
        QCOMPARE(canvas.pen().color(), darkRed);
        form.SetPrintFontStyle(2, 2 | 8);
        ApplyPrintFont(form, 3, canvas);
        QCOMPARE(canvas.font(), onPaper);
        ApplyPrintFont(form, 2, canvas);
        QVERIFY(canvas.font().italic() && canvas.font().strikeOut());
        QVERIFY(!canvas.font().bold() && !canvas.font().underline());
    }
};

ADD_TESTS(FieldFontsTest)
#include "field_fonts_test.moc"
