#include "printouts/signatures.h"

#include "core/text_tools.h"
#include "print/canvas_job.h"
#include "print/text_job.h"

using namespace Qt::StringLiterals;

static const QString signer =
    u"(podpis i pieczątka z podaniem imienia, nazwiska i stanowiska służbowego)"_s;

static void printPlaces(_OZE &job, int emptyLines, const QString &dots, const QString &captions)
{
    const QString lines[] = {QString(), dots, captions};
    int keep = SignatureKeepCount(emptyLines);
    for (int i = 0; i < emptyLines; ++i)
        job.PrintText(QString(), keep--);
    for (const QString &text : lines) {
        job.ClearLine();
        PutAtColumn(text, job.Line, 1);
        job.PrintLine(keep--);
    }
}

void PrintSignatures(_OZE &job, int emptyLines)
{
    printPlaces(job, emptyLines, Blanks(39) + QString(30, u'.') + Blanks(9) + QString(44, u'.'),
                Blanks(42) + u"Sporządził/Zatwierdził:"_s + Blanks(21) + u"Pieczęć i podpisy:"_s);
}

void PrintSigner(_OZE &job, int emptyLines)
{
    printPlaces(job, emptyLines, Blanks(39) + QString(74, u'.'), Blanks(39) + signer);
}

/// Texts are centred near x: in a cell that is given in dots, as narrow as it is.
static void putNear(_OZE_Graphics &job, double x, int dots, const QString &text)
{
    job.TextOutCell(text, MMToDots(x), job.Y, dots, job.DefaultFont, TextAlign::Centre);
}

void PrintSignaturesGraphic(_OZE_Graphics &job, double distance)
{
    constexpr int cell = 60;
    constexpr double left = 85;
    constexpr double right = 150;
    job.SkipY(distance + 4);
    putNear(job, left, cell, QString(55, u'.'));
    putNear(job, right, cell, QString(55, u'.'));
    job.SkipY(4);
    putNear(job, left, cell, u"Sporządził/Zatwierdził:"_s);
    putNear(job, right, cell, u"Pieczęć i podpisy:"_s);
    job.SkipY(4);
}

void PrintSignerGraphic(_OZE_Graphics &job, double distance)
{
    constexpr double middle = 120;
    job.SkipY(distance + 2);
    putNear(job, middle, 110, QString(120, u'.'));
    job.SkipY(4);
    putNear(job, middle, 80, signer);
    job.SkipY(4);
}
