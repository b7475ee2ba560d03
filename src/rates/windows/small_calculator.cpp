#include "rates/windows/small_calculator.h"

#include "core/money.h"
#include "print/windows/grid_printing.h"
#include "rates/program_tables.h"
#include "toolkit/announcement.h"
#include "toolkit/look.h"
#include "toolkit/record_grid.h"

#include <QAction>
#include <QFormLayout>
#include <QHeaderView>
#include <QLabel>

using namespace Qt::StringLiterals;

SmallCalculator::SmallCalculator(const QString &name, const Captions &captions,
                                 PackedDate earliestFrom, PackedDate earliestTo,
                                 const WindowServices &services, TPLOAG &tables, QWidget *owner)
    : CalculatorFrame(name, owner)
    , services_(services)
    , tables_(tables)
    , today_(services.calendar.today())
    , from_(new DateInput(captions.from, earliestFrom, services.calendar))
    , amount_(new ValueInput(captions.amount, {ValueType::ZD, 14, 2}, services.calendar))
    , to_(new DateInput(captions.to, earliestTo, services.calendar))
    , results_(new QFormLayout)
    , LabKom_(makeResultLine())
{
    from_->setObjectName(u"TerZ"_s);
    amount_->setObjectName(u"kwt"_s);
    to_->setObjectName(u"DtBr"_s);
    useInput(*from_);
    useNumber(*amount_);
    useInput(*to_);
    from_->goOnTo(*amount_);
    amount_->goOnTo(*to_);
    to_->goRoundTo(*from_);
    content()->addLayout(makeInputs());
    content()->addWidget(LabKom_);
    connect(&tables, &TPLOAG::tablesChanged, this, [this] {
        if (isVisible()) // else it computes when it is shown
            compute();
    });
}

void SmallCalculator::Obliczenia()
{
    tables_.readChanged();
    compute();
}

QLayout *SmallCalculator::makeInputs()
{
    auto *LabWstawKwote = new QLabel(u"Wstaw kwotę i naciśnij Enter"_s);
    LabWstawKwote->setWordWrap(true);
    LabWstawKwote->setForegroundRole(QPalette::Link);
    QSizePolicy keepsRoom = LabWstawKwote->sizePolicy();
    keepsRoom.setRetainSizeWhenHidden(true);
    LabWstawKwote->setSizePolicy(keepsRoom);
    connect(amount_->box(), &QLineEdit::textChanged, LabWstawKwote,
            [=, this] { LabWstawKwote->setVisible(amount_->isBlank()); });

    results_->setVerticalSpacing(Look::gap);
    auto *middle = new QVBoxLayout;
    middle->addWidget(amount_);
    middle->addWidget(LabWstawKwote);
    middle->addStretch();
    middle->addLayout(results_);
    auto *columns = new QHBoxLayout;
    columns->setSpacing(2 * Look::gap);
    columns->addWidget(from_);
    columns->addLayout(middle, 1);
    columns->addWidget(to_);
    return columns;
}

QLabel *SmallCalculator::makeResultLine()
{
    auto *line = new QLabel;
    line->setObjectName(u"LabKom"_s);
    line->setAlignment(Qt::AlignCenter);
    line->setTextInteractionFlags(Qt::TextSelectableByMouse);
    QPalette colours(Look::text, Look::text);
    colours.setColor(QPalette::WindowText, QColor(170, 240, 180));
    line->setPalette(colours);
    QFont large = line->font();
    large.setPointSize(14);
    large.setBold(true);
    line->setFont(large);
    line->setFixedHeight(line->fontMetrics().height() + 2 * Look::gap);
    return line;
}

void SmallCalculator::useInput(ValueInput &input)
{
    input.panel().OnEscape = [this](_TRPar &) { close(); };
    // What is shown belongs to the values before, until the new one is accepted.
    connect(input.box(), &QLineEdit::textChanged, this, &SmallCalculator::Clear_Obliczenia);
    connect(&input, &ValueInput::accepted, this, &SmallCalculator::Obliczenia);
    connect(&input, &ValueInput::refused, this, [this, &input] { inputRefused(input); });
}

void SmallCalculator::useNumber(ValueInput &input)
{
    useInput(input);
    input.panel().OnFieldCheck = [&input](_TRPar &) -> FieldVerdict {
        return input.number() > leastAmount ? FieldVerdict() : FieldVerdict::AlreadyTold;
    };
}

QLabel *SmallCalculator::addResult(const QString &objectName, const QString &caption)
{
    auto *value = new QLabel;
    value->setObjectName(objectName);
    value->setAlignment(Qt::AlignRight);
    value->setTextInteractionFlags(Qt::TextSelectableByMouse);
    auto *name = new QLabel(caption);
    name->setForegroundRole(QPalette::PlaceholderText);
    results_->addRow(name, value);
    return value;
}

void SmallCalculator::showResult(const QString &text)
{
    LabKom_->setText(text);
    LabKom_->setAutoFillBackground(!text.isEmpty());
    if (!text.isEmpty())
        announce(*LabKom_);
}

void SmallCalculator::addBreakdown(_TTabela &grid, const QString &name)
{
    grid.setAccessibleName(name);
    grid.DisableEdit();
    grid.TintEvery = 2;
    grid.AboveControl = amount_->box();
    for (int col = 1; col <= grid.FieldCount(); ++col) {
        const bool isNarrow = grid.FieldSet().GetDesc(col).Width < 4;
        grid.horizontalHeader()->setSectionResizeMode(col - 1, isNarrow ? QHeaderView::Fixed
                                                                        : QHeaderView::Stretch);
    }
    for (QHeaderView *header : {grid.horizontalHeader(), grid.verticalHeader()})
        header->setHighlightSections(false);
    content()->addWidget(&grid, 1);

    const auto add = [&grid](const QString &objectName, const QString &text,
                             const std::function<void()> &routine) {
        auto *action = new QAction(text, &grid);
        action->setObjectName(objectName);
        connect(action, &QAction::triggered, &grid, routine);
        grid.addAction(action);
        return action;
    };
    const auto list = [this, &grid, name](GridOutput output) {
        PrintFields(
            grid,
            {.header = u"VELT-YRT"_s, .title = name + u": "_s + amountText(amount().number())},
            output, services(), this);
    };
    grid.setContextMenuPolicy(Qt::ActionsContextMenu);
    add(u"TMIPrintTab"_s, u"Wyświetl tabelę"_s, [list] { list(GridOutput::Viewer); });
    add(u"TMIPrint"_s, u"Drukuj tabelę"_s, [list] {
        list(GridOutput::Printer);
    })->setShortcut(QKeySequence::Print);
    add(u"TMIKopiujTab"_s, u"Kopiuj zaznaczony blok do schowka"_s,
        [&grid] { grid.CopySelectionToClipboard(true); });
}

void SmallCalculator::showEvent(QShowEvent *event)
{
    CalculatorFrame::showEvent(event);
    if (endsToday()) // the program may run for days
        to_->setDate(u"x"_s);
    today_ = services_.calendar.today();
    Obliczenia(); // the tables may be others, too
    amount_->panel().FocusField(1);
    amount_->box()->selectAll(); // the next one is typed over the last
}

QString amountText(double amount, int decimals)
{
    _TSetP value;
    value.AddUnnamedField({}, ValueType::ZD, 15, decimals);
    value.SetReal(1, amount);
    return value.GetTrimText(1);
}
