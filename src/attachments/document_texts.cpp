#include "attachments/document_texts.h"

#include "rates/program_tables.h"

#include <QFile>

using namespace Qt::StringLiterals;

// Resources of a library are registered by hand, outside of any namespace.
static void registerTexts()
{
    Q_INIT_RESOURCE(document_texts);
}

namespace
{
QList<QStringList> readTexts()
{
    registerTexts();
    QFile file(u":/attachments/document_texts.txt"_s);
    if (!file.open(QIODevice::ReadOnly))
        return {};
    QList<QStringList> texts;
    for (const QString &line : QString::fromUtf8(file.readAll()).split(u'\n', Qt::SkipEmptyParts)) {
        if (line.startsWith(u'|'))
            texts.last() += line.sliced(1, line.size() - 2);
        else
            texts += QStringList{line};
    }
    return texts;
}

/// The two lines of a legal basis; empty ones when the table has no such row.
struct LegalBasis {
    bool found = false;
    QStringList lines;
};
LegalBasis legalBasis(const TPLOAG &program, const QString &key)
{
    _opis_TBS *table = program.tables.Find(u"PRAWO");
    if (!table || !table->FindRow(key))
        return {false, {QString(), QString()}};
    return {true, {table->GetFieldText(u"Lin1"), table->GetFieldText(u"Lin2")}};
}

QString nameOfLegalTexts(const QString &benefit)
{
    return u"txt_"_s + benefit + u"_AN"_s;
}

/// On what law a reclaimed benefit is owed, for enforcement titles.
QStringList legalBasesOf(const TPLOAG &program, const KindOfBenefit &benefit)
{
    const QString code = benefit.code.toString();
    QStringList text = {nameOfLegalTexts(code)};
    for (int i = 0; i < benefit.legalBases; ++i)
        text += legalBasis(program, code + QString::number(i)).lines;
    return text;
}
} // namespace

void InitDocTextTemplates(TPLOAG &program)
{
    program.texts = {};
    for (QStringList &text : readTexts()) {
        const LegalBasis basis = legalBasis(program, u"TXUPO1"_s);
        if (text.first() == u"txt_UPO1" && basis.found)
            text = QStringList{text.first()} + basis.lines + QStringList{text.last()};
        program.texts.AddText(text);
    }
    for (const KindOfBenefit &benefit : kindsOfBenefits())
        if (benefit.legalBases > 0)
            program.texts.AddText(legalBasesOf(program, benefit));
}

LegalTexts legalTextsOf(BenefitKind kind, const TPLOAG &program)
{
    const QStringList *text = program.texts.FindText(nameOfLegalTexts(benefitCode(kind)));
    if (!text)
        return {};
    return {.kind = text->value(1),
            .kindInLetters = text->value(2),
            .act = text->mid(3, 2),
            .otherBasis = text->mid(5, 2),
            .priority = text->mid(7, 2)};
}

QString BenefitKindName(BenefitKind kind, const TPLOAG &program)
{
    const KindOfBenefit &benefit = describe(kind);
    const LegalBasis basis = legalBasis(program, benefitCode(kind) + u'0');
    return basis.found && benefit.legalBases > 0 ? basis.lines[1].left(60)
                                                 : benefit.name.toString();
}
