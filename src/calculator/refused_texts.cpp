#include "calculator/refused_texts.h"

#include "toolkit/parameter_panel.h"
#include "toolkit/record_grid.h"
#include "toolkit/value_reader.h"

#include <QLineEdit>

using namespace Qt::StringLiterals;

/// Not in its dialogs.
template <typename Widget>
static QList<Widget *> partsOf(const QWidget &window)
{
    QList<Widget *> parts = window.findChildren<Widget *>();
    parts.removeIf([&window](const Widget *part) { return part->window() != &window; });
    return parts;
}

QString refusedTexts(const QWidget &window)
{
    QStringList texts;
    for (const _TRPar *panel : partsOf<_TRPar>(window))
        for (int n = 1; panel->input(n); ++n)
            if (panel->IsFieldRefused(n))
                texts += u"Nie przyjęto wartości: \"%1\""_s.arg(
                    qobject_cast<QLineEdit *>(panel->input(n))->text().trimmed());
    for (const _TTabela *grid : partsOf<_TTabela>(window)) {
        RefusedValues refused; // of what is typed; results come anew
        for (int row = 1; row <= grid->DataRows(); ++row)
            for (int col = 1; col <= grid->FieldCount(); ++col)
                if (mayHold(grid->rows(), col) && grid->rows().isRefused(col, row))
                    refused.push_back({row, col, grid->cellText(col, row)});
        if (!refused.empty())
            texts += refusedText(grid->rows(), refused);
    }
    return texts.join(u";  ");
}
