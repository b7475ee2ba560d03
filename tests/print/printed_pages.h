// Reads printed PDF files back: what stands on each page, where, and in which style.
#pragma once

#include <QProcess>
#include <QStringList>
#include <QTest>
#include <QXmlStreamReader>

/// A text as it lies on the page, measured in points from the upper left corner.
struct PrintedText {
    // Without blanks at its ends, unlike the styled text.
    QString text;
    QString styled; ///< with <b> and <i>
    double left = 0;
    double top = 0;
    double right = 0;
    double bottom = 0;
    // In whole points; 0 if the font of the text was not declared.
    int size = 0;
};

struct PrintedPage {
    double width = 0;
    double height = 0;
    QList<PrintedText> texts;

    /// The texts from top to bottom, those of one line from left to right with a blank between
    /// them.
    QStringList lines() const
    {
        // Foot of the line, then left edge, then text: the sorted maps put everything in reading
        // order, whatever the order in the PDF file.
        QMap<int, QMap<double, QString>> lines; // by their feet
        for (const PrintedText &text : texts) {
            const int foot = qRound(text.bottom);
            // Finds the first line whose foot is at most 3 points higher; the next test rejects it
            // if it lies more than 3 points lower. With a line at 100, a foot of 102 joins it and
            // one of 104 starts a new line.
            auto line = lines.lowerBound(foot - 3);
            if (line == lines.end() || line.key() > foot + 3)
                line = lines.insert(foot, {});
            line->insert(text.left, text.text);
        }
        QStringList result;
        for (const QMap<double, QString> &line : std::as_const(lines))
            result += line.values().join(QLatin1Char(' '));
        return result;
    }
};

// Expects the reader on the start of a text element and leaves it on its end. The attributes have
// to be read first, as they are gone once the reader moves on.
inline PrintedText readText(QXmlStreamReader &xml, const QMap<int, int> &sizes, double scale)
{
    const auto number = [&](const char *name) {
        return xml.attributes().value(QLatin1String(name)).toDouble() / scale;
    };
    PrintedText text;
    text.left = number("left");
    text.top = number("top");
    text.right = text.left + number("width");
    text.bottom = text.top + number("height");
    text.size = sizes.value(xml.attributes().value(QLatin1String("font")).toInt());
    // Character data has no name, so the loop runs on through it and through inner tags until the
    // closing text tag.
    for (xml.readNext(); xml.name() != QLatin1String("text"); xml.readNext()) {
        if (xml.isCharacters()) {
            text.text += xml.text();
            text.styled += xml.text();
        } else {
            const QString tag =
                xml.isStartElement() ? QStringLiteral("<%1>") : QStringLiteral("</%1>");
            text.styled += tag.arg(xml.name());
        }
    }
    text.text = text.text.trimmed();
    return text;
}

// Lets pdftohtml turn the PDF file into XML and collects pages, font sizes and texts in one pass.
inline QList<PrintedPage> printedPages(const QString &pdfFile)
{
    QProcess reader;
    reader.start(QStringLiteral("pdftohtml"),
                 {QStringLiteral("-xml"), QStringLiteral("-i"), QStringLiteral("-stdout"),
                  QStringLiteral("-zoom"), QStringLiteral("3"), pdfFile});
    // Also false if the program could not be started; qFatal then ends the whole test run.
    if (!reader.waitForFinished())
        qFatal("pdftohtml is missing: install poppler-utils");
    // Must equal the zoom passed above. Enlarged three times, positions keep thirds of a point:
    // 100 points arrive as 300.
    constexpr double scale = 3;
    QList<PrintedPage> pages;
    // Kept across pages, since a later page may use a font declared on an earlier one. A font has
    // to be declared before the texts that use it.
    QMap<int, int> sizes;
    QXmlStreamReader xml(reader.readAllStandardOutput());
    while (!xml.atEnd()) {
        if (xml.readNext() != QXmlStreamReader::StartElement)
            continue;
        const auto attributes = xml.attributes();
        if (xml.name() == QLatin1String("page"))
            pages += {attributes.value(QLatin1String("width")).toDouble() / scale,
                      attributes.value(QLatin1String("height")).toDouble() / scale,
                      {}};
        else if (xml.name() == QLatin1String("fontspec"))
            sizes[attributes.value(QLatin1String("id")).toInt()] =
                qRound(attributes.value(QLatin1String("size")).toDouble() / scale);
        else if (xml.name() == QLatin1String("text"))
            pages.last().texts += readText(xml, sizes, scale);
    }
    return pages;
}
