#include "calculator/calculator_form.h"

#include "core/polish_letters.h"
#include "core/text_tools.h"
#include "toolkit/index_definition.h"
#include "toolkit/look.h"
#include "toolkit/status_line.h"

#include <QLabel>
#include <QLineEdit>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

CalculatorForm::CalculatorForm(const CalculatorParts &parts, const _TSetP &header, EntryTable *owed,
                               EntryTable *paid)
    : parts_(parts)
    , NagDok_(header)
    , ParDok_(new _TRPar(withDictionaries(NagDok_, parts.services), parts.services.calendar))
    , LabHint_(new QLabel)
    , tables_(new EntryTables(owed, paid, parts))
    , LabKWF_(new QLabel)
{
    ParDok_->setObjectName(u"ParDok"_s);
    ParDok_->setContentsMargins(0, Look::gap / 2, 0, 0);
    ParDok_->HintLabel = LabHint_;
    ParDok_->OnStatusError = [&line = parts.KomLine](int code, const QString &text) {
        line.ShowError(code, text);
    };
    ParDok_->NextControl = &owed->grid();
    owed->grid().AboveControl = ParDok_->input(1);
    for (EntryTable *table : {owed, paid})
        explain(table->grid());
    followHeader();

    LabHint_->setObjectName(u"LabHint"_s);
    LabHint_->setTextFormat(Qt::PlainText);
    LabHint_->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    LabKWF_->setObjectName(u"LabKWF"_s);
    LabKWF_->setTextFormat(Qt::PlainText);
    for (QLabel *label : {LabHint_, LabKWF_})
        label->setStyleSheet(u"color: %1;"_s.arg(Look::quietText.name()));

    auto *bottom = new QHBoxLayout;
    bottom->addWidget(LabHint_, 1);
    bottom->addWidget(LabKWF_);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(Look::gap / 2);
    layout->addWidget(ParDok_);
    layout->addWidget(tables_, 1);
    layout->addLayout(bottom);
}

void CalculatorForm::followHeader()
{
    for (int field = 1; field <= NagDok_.Count(); ++field) {
        const auto *box = qobject_cast<QLineEdit *>(ParDok_->input(field));
        if (!box)
            continue;
        const bool isName = EqualNoCase(NagDok_.GetName(field), u"NazDok");
        connect(box, &QLineEdit::textEdited, this, [this, isName](const QString &text) {
            if (isName)
                Q_EMIT renamed(StripTrailingBlanks(text));
            else
                parts_.result.outdate();
            parts_.changes.note();
        });
    }
}

// --- The header

void CalculatorForm::showHeader()
{
    ParDok_->RecordToControlsNoZeros();
}

const _TSetP &CalculatorForm::readHeader()
{
    ParDok_->ControlsToRecord();
    return NagDok_;
}

QString CalculatorForm::heading() const
{
    return ParDok_->GetFieldText(NagDok_.FindField(u"NazDok")).trimmed();
}

void CalculatorForm::setDate(PackedDate date)
{
    ParDok_->SetFieldText(NagDok_.FindField(u"DtBr"), DateToText(date));
}

void CalculatorForm::showCode(const QString &code)
{
    LabKWF_->setText(code);
}

void CalculatorForm::explain(_TTabela &grid) const
{
    grid.HintLabel = LabHint_;
}

// --- Where the keyboard goes

void CalculatorForm::goToField(QStringView headerField)
{
    ParDok_->FocusField(NagDok_.FindField(headerField));
}

void CalculatorForm::goToWrongCell(EntryTable &table, QStringView column, int row)
{
    table.grid().GoToWrongCell(table.grid().FieldSet().FindField(column), row);
}

void CalculatorForm::goToFirstCell()
{
    for (EntryTable *table : {&paid(), &owed()})
        table->grid().GoToCell(1, 1);
    tables_->enter(owed());
}

// --- Checks

void CalculatorForm::tell(const QString &error) const
{
    parts_.KomLine.ShowError(0, error);
}

/// Takes over what is being typed, or was left by a click or a letter with Alt, as if Enter had
/// ended it.
bool CalculatorForm::acceptTyped()
{
    for (EntryTable *table : {&owed(), &paid()}) {
        _TTabela &grid = table->grid();
        const bool hasKeyboard = table == tables_->current();
        if (!hasKeyboard && !grid.CellChanged())
            continue;
        if (!grid.AcceptCell()) {
            if (!hasKeyboard)
                grid.GoToWrongCell(grid.CurCol(), grid.CurRow());
            return false;
        }
        grid.RememberCellText();
    }
    return ParDok_->AcceptTyped();
}

bool CalculatorForm::check()
{
    return acceptTyped() && ParDok_->CheckAllFields();
}

bool CalculatorForm::isReadable()
{
    const bool isAccepted = acceptTyped();
    return ParDok_->CheckAllFields() && owed().grid().AllCellsReadable() &&
           paid().grid().AllCellsReadable() && isAccepted;
}
