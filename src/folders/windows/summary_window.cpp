#include "folders/windows/summary_window.h"

#include "core/calendar.h"
#include "core/document_formats.h"
#include "help/windows/help_window.h"
#include "platform/settings.h"
#include "print/windows/report_display.h"
#include "rates/program_tables.h"
#include "toolkit/availability.h"
#include "toolkit/look.h"
#include "toolkit/progress_panel.h"
#include "toolkit/prompter.h"
#include "toolkit/record_grid.h"
#include "toolkit/scrolled_page.h"
#include "toolkit/status_line.h"
#include "toolkit/summary_grid.h"
#include "toolkit/typed_date.h"

#include <QComboBox>
#include <QDir>
#include <QGridLayout>
#include <QHeaderView>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QShortcut>

using namespace Qt::StringLiterals;

namespace
{

QString settingsKey()
{
    return u"VELTYRT\\Zestawienia"_s;
}

constexpr int amountWidth = 14;
constexpr int longestText = 120; // printed and copied whole, also where the column is narrower

/// The columns of the table, as they come from the documents or summed up by type.
_TSetP fieldsOf(const SummaryForm &form, bool isAggregated)
{
    _TSetP fields;
    const auto name = [&fields] { return u"K%1"_s.arg(fields.Count() + 1); };
    const SummaryForm::Text count{u"Liczba", 8};
    for (const auto &column : isAggregated ? std::vector{form.texts.front(), count} : form.texts)
        fields.AddField(name(), column.caption.toString(), column.type, longestText, 0,
                        column.width);
    for (const SummaryForm::Amount &column : form.amounts)
        fields.AddField(name(), column.caption.toString(), ValueType::ZD,
                        std::max(amountWidth, int(column.caption.size())), 2);
    return fields;
}

} // namespace

TFYRT_SUM::TFYRT_SUM(const QString &folder, const Documents &documents, TPLOAG &tables,
                     const WindowServices &services, QWidget *owner)
    : QDialog(owner)
    , documents_(documents)
    , tables_(tables)
    , services_(services)
    , folder_(folder)
    , folderName_(new QLabel)
    , kind_(new QComboBox)
    , from_(new QLineEdit)
    , to_(new QLineEdit(TodayText(services.calendar)))
    , description_(new QLineEdit)
    , debtor_(new QLineEdit)
    , address_(new QLineEdit)
    , aggregation_(new QPushButton(u"&Agregacja"_s))
    , remarksButton_(new QPushButton(u"&Uwagi"_s))
    , status_(new _TKomLineGOX)
{
    setObjectName(u"TFYRT_SUM"_s);
    setWindowTitle(u"VELT-YRT  Zbiorcze zestawienia danych dokumentów rozliczeń należności"_s);
    setWindowFlag(Qt::WindowMaximizeButtonHint);
    for (int i = 0; i < summaryKindCount; ++i)
        kind_->addItem(summaryForm(SummaryKind(i)).name.toString());
    const auto kept = [&](const QString &name) {
        return services_.settings.ReadStrValue(settingsKey(), name).value_or(QString());
    };
    kind_->setCurrentIndex(std::clamp(kept(u"Zestawienie"_s).toInt(), 0, summaryKindCount - 1));
    from_->setText(kept(u"DataOd"_s));
    aggregation_->setCheckable(true);
    aggregation_->setChecked(kept(u"Agregacja"_s) == u"TAK"_s);

    auto *page = new QWidget;
    page->setStyleSheet(u"QPushButton { padding: 6px 10px; }"
                        "QPushButton:focus { padding: 5px 9px; }"_s); // all on one line
    auto *whole = new QVBoxLayout(this);
    whole->setContentsMargins(0, 0, 0, 0);
    whole->addWidget(new ScrolledPage(page));
    auto *layout = new QVBoxLayout(page);
    layout->setContentsMargins(Look::margin, Look::margin, Look::margin, Look::margin);
    layout->setSpacing(Look::gap);
    layout->addLayout(makeChoices());
    place_ = new QVBoxLayout;
    place_->setSpacing(0);
    layout->addLayout(place_, 1);
    layout->addLayout(makeButtons());
    layout->addWidget(status_);
    Look::openOverOwner(*this, {1240, 640});

    connect(kind_, &QComboBox::currentIndexChanged, this, &TFYRT_SUM::showForm);
    for (QLineEdit *box : {from_, to_, description_, debtor_, address_}) {
        connect(box, &QLineEdit::textEdited, this, [this] {
            if (std::exchange(isCalculated_, false))
                showForm();
        });
    }
    showForm();
}

void TFYRT_SUM::Done()
{
    const auto keep = [&](const QString &name, const QString &value) {
        services_.settings.WriteStrValue(settingsKey(), name, value);
    };
    keep(u"Zestawienie"_s, QString::number(kind_->currentIndex()));
    keep(u"DataOd"_s, from_->text());
    keep(u"Agregacja"_s, aggregation_->isChecked() ? u"TAK"_s : u"NIE"_s);
}

QLayout *TFYRT_SUM::makeChoices()
{
    auto *choose = new QPushButton(u"Wybierz &folder"_s);
    choose->setAutoDefault(false);
    connect(choose, &QPushButton::clicked, this, [this] {
        const QString folder = services_.prompter.folder(
            this, {.title = u"Wybór foldera dokumentów"_s, .folder = folder_});
        if (folder.isEmpty())
            return;
        folder_ = folder;
        isCalculated_ = false;
        showForm();
    });
    folderName_->setTextFormat(Qt::PlainText);
    kind_->setObjectName(u"kind"_s);
    kind_->setMinimumWidth(fontMetrics().averageCharWidth() * 20);
    from_->setObjectName(u"from"_s);
    to_->setObjectName(u"to"_s);
    description_->setObjectName(u"description"_s);
    debtor_->setObjectName(u"debtor"_s);
    for (QLineEdit *box : {from_, to_})
        box->setMaximumWidth(fontMetrics().averageCharWidth() * 14);

    const auto caption = [](const QString &text, QWidget *box) {
        auto *label = new QLabel(text);
        label->setBuddy(box); // whose name it is for readers of the screen
        return label;
    };
    auto *grid = new QGridLayout;
    grid->setHorizontalSpacing(Look::gap);
    grid->addWidget(choose, 0, 0);
    grid->addWidget(folderName_, 0, 1, 1, 5);
    grid->addWidget(caption(u"Wybierz zestawienie"_s, kind_), 1, 0);
    grid->addWidget(kind_, 1, 1);
    grid->addWidget(caption(u"Data operacji od"_s, from_), 1, 2);
    grid->addWidget(from_, 1, 3);
    grid->addWidget(caption(u".. do"_s, to_), 1, 4);
    grid->addWidget(to_, 1, 5);
    grid->addWidget(caption(u"Opis dokumentu"_s, description_), 2, 0);
    grid->addWidget(description_, 2, 1);
    grid->addWidget(caption(u"Dłużnik"_s, debtor_), 2, 2);
    grid->addWidget(debtor_, 2, 3);
    grid->addWidget(caption(u"Adres"_s, address_), 2, 4);
    grid->addWidget(address_, 2, 5);
    for (const int boxes : {1, 3, 5})
        grid->setColumnStretch(boxes, 1);
    return grid;
}

QLayout *TFYRT_SUM::makeButtons()
{
    auto *buttons = new QHBoxLayout;
    buttons->setSpacing(Look::gap / 2);
    const auto add = [&](QPushButton *button, auto routine) {
        button->setAutoDefault(false);
        connect(button, &QPushButton::clicked, this, routine);
        buttons->addWidget(button);
        return button;
    };
    QPushButton *run = add(new QPushButton(u"&Oblicz"_s), [this] { calculate(); });
    run->setObjectName(u"run"_s);
    run->setDefault(true);
    add(aggregation_, [this] { showRows(); });
    aggregation_->setObjectName(u"aggregation"_s);
    aggregation_->setToolTip(u"Jeden wiersz dla każdego typu dokumentów"_s);
    add(remarksButton_, [this] { showRemarks(); });
    remarksButton_->setObjectName(u"remarks"_s);
    remarksButton_->setToolTip(u"Dokumenty pominięte i wymagające sprawdzenia"_s);
    buttons->addStretch();
    add(new QPushButton(u"&Pokaż"_s), [this] { print(GridOutput::Viewer); });
    QPushButton *paper = add(new QPushButton(u"&Drukuj"_s), [this] { print(GridOutput::Printer); });
    connect(new QShortcut(QKeySequence::Print, this), &QShortcut::activated, paper,
            &QPushButton::click);
    add(new QPushButton(u"&CSV"_s), [this] {
        if (hasResult() && grid_->ExportCSV(services_.prompter))
            status_->ShowInfo(u"Zestawienie zapisano w pliku CSV"_s);
    });
    add(new QPushButton(u"Do &schowka"_s), [this] {
        if (!hasResult())
            return;
        grid_->CopyToClipboard();
        status_->ShowInfo(u"Zestawienie skopiowano do schowka"_s);
    });
    add(new QPushButton(u"Po&moc"_s), [this] { ShowHelp(u"HelpSummaries"_s, services_, this); });
    add(new QPushButton(u"W&róć"_s), [this] { accept(); });
    return buttons;
}

// --- What is asked for

/// An empty first day means from the beginning.
PackedDate TFYRT_SUM::readDate(QLineEdit *box, bool mayBeEmpty, bool &isRight)
{
    if (!isRight || (mayBeEmpty && box->text().trimmed().isEmpty()))
        return 0;
    const PackedDate date =
        typedDate(*box, services_.calendar, *status_, u"Niewłaściwa data operacji"_s);
    isRight = date != 0;
    return date;
}

bool TFYRT_SUM::readQuery()
{
    bool isRight = true;
    query_ = {.kind = SummaryKind(kind_->currentIndex()),
              .description = description_->text(),
              .debtor = debtor_->text(),
              .address = address_->text(),
              .kinds = documents_.kinds};
    if (summaryForm(query_.kind).hasPeriod)
        query_.from = readDate(from_, true, isRight);
    query_.to = readDate(to_, false, isRight);
    if (isRight && query_.from > query_.to) {
        status_->ShowError(0, u"Data \"od\" jest późniejsza niż data \"do\""_s);
        from_->setFocus();
        return false;
    }
    return isRight;
}

void TFYRT_SUM::calculate()
{
    tables_.readChanged();
    status_->Clear();
    if (!readQuery())
        return;
    const std::optional<QStringList> files = documentFiles(folder_, documents_.extension);
    if (!files) {
        showForm();
        status_->ShowError(0,
                           u"Nie można odczytać foldera: "_s + QDir::toNativeSeparators(folder_));
        return;
    }
    {
        _PGB panel(this, kind_->currentText());
        panel.SetAbortQuestion(services_.prompter);
        panel.SetMax(int(files->size()));
        summary_ = summarize(*files, query_, tables_, [&](int, int) {
            panel.Step();
            return !panel.aborted();
        });
    }
    isCalculated_ = summary_.isWhole;
    remarks_ = summary_.leftOut + summary_.doubtful;
    if (!documents_.unsaved.isEmpty() && QFileInfo(documents_.unsaved).dir() == QDir(folder_))
        remarks_ +=
            u"%1: Dokument jest otwarty i zmieniony, a zestawienie obejmuje to, co zapisano "
            "w pliku."_s.arg(QFileInfo(documents_.unsaved).fileName());
    showRows();
    if (!summary_.isWhole)
        status_->ShowWarning(u"Przerwano - zestawienie jest niepełne i nie zostało pokazane"_s);
    else if (!summary_.leftOut.isEmpty())
        status_->ShowWarning(
            u"Pominięto dokumenty: %1.  Przyczyny pokazuje przycisk \"Uwagi\""_s.arg(
                summary_.leftOut.size()));
    else if (!remarks_.isEmpty())
        status_->ShowWarning(u"Są dokumenty do sprawdzenia. Pokazuje je przycisk \"Uwagi\""_s);
    else
        status_->ShowInfo(u"Liczba pozycji zestawienia: %1"_s.arg(summary_.rows.size()));
}

void TFYRT_SUM::showRemarks()
{
    ShowTextList(services_, this, remarks_, u"Uwagi do zestawienia: "_s + heading());
}

// --- The table

/// Another summary, another question: what was calculated before is no answer to it.
void TFYRT_SUM::showForm()
{
    isCalculated_ = false;
    folderName_->setText(QDir::toNativeSeparators(folder_));
    allow(*from_, summaryForm(SummaryKind(kind_->currentIndex())).hasPeriod,
          u"To zestawienie pokazuje stan na jeden dzień"_s);
    status_->Clear();
    showRows();
}

void TFYRT_SUM::showRows()
{
    const SummaryKind kind = SummaryKind(kind_->currentIndex());
    const bool isAggregated = aggregation_->isChecked();
    allow(*remarksButton_, isCalculated_ && !remarks_.isEmpty(),
          isCalculated_ ? u"nie ma żadnych"_s : u"najpierw naciśnij \"Oblicz\""_s);
    delete sums_;
    delete grid_;
    sums_ = nullptr;
    fields_ = fieldsOf(summaryForm(kind), isAggregated);
    grid_ = new _TTabela(fields_, services_, this, 10);
    grid_->setObjectName(u"summary"_s);
    grid_->setAccessibleName(kind_->currentText());
    grid_->DisableEdit();
    connect(grid_->horizontalHeader(), &QHeaderView::sectionDoubleClicked, grid_,
            [grid = grid_](int section) {
                grid->SortCol(section + 1);
                grid->GoToCell(section + 1, 1);
            });
    place_->addWidget(grid_, 1);

    if (isCalculated_) {
        const std::vector<SummaryRow> rows =
            isAggregated ? aggregated(summary_.rows) : summary_.rows;
        std::vector<RowTexts> texts;
        texts.reserve(rows.size());
        for (const SummaryRow &row : rows) {
            RowTexts cells;
            for (const QString &text : row.texts)
                cells.append(text);
            for (const double amount : row.amounts)
                cells.append(FormatKwota(amount, amountWidth).trimmed());
            texts.push_back(std::move(cells));
        }
        if (!texts.empty())
            grid_->rows().appendTexts(std::move(texts));
        if (!rows.empty() && !rows.front().amounts.empty()) {
            sums_ = grid_->Utworz_TabStw();
            place_->addWidget(sums_);
        }
    }
}

QString TFYRT_SUM::heading() const
{
    const SummaryForm &form = summaryForm(query_.kind);
    const QString start = query_.from ? u" od "_s + DateToText(query_.from) : QString();
    return form.name.toString() + start + (form.hasPeriod ? u" do "_s : u" na dzień "_s) +
           DateToText(query_.to);
}

/// Which documents were asked for, and whether all of them count: a printed table goes without this
/// window.
QString TFYRT_SUM::selection() const
{
    QStringList told{u"Folder: "_s + QDir::toNativeSeparators(folder_)};
    const auto add = [&](const QString &name, const QString &value) {
        if (!value.trimmed().isEmpty())
            told += name + value.trimmed();
    };
    add(u"Opis dokumentu: "_s, query_.description);
    add(u"Dłużnik: "_s, query_.debtor);
    add(u"Adres: "_s, query_.address);
    if (!summary_.leftOut.isEmpty())
        told += u"Pominięto dokumenty: %1"_s.arg(summary_.leftOut.size());
    if (!summary_.doubtful.isEmpty())
        told += u"Uwagi do dokumentów: %1"_s.arg(summary_.doubtful.size());
    return told.join(u"   "_s);
}

bool TFYRT_SUM::hasResult()
{
    if (!isCalculated_)
        status_->ShowError(0, u"Najpierw naciśnij \"Oblicz\""_s);
    return isCalculated_;
}

void TFYRT_SUM::print(GridOutput output)
{
    if (!hasResult())
        return;
    const GridListing listing{
        .header = selection(), .title = heading(), .fields = {}, .sums = sums_ != nullptr};
    PrintFields(*grid_, listing, output, services_, this);
}
