// How the designer of form definitions is built, and how table, text and pages follow each other.
// Files and test data are in form_designer_files.cpp, pages and fields in form_designer_pages.cpp.
#include "forms/windows/form_designer.h"

#include "forms/windows/form_download.h"
#include "help/windows/help_window.h"
#include "platform/settings.h"
#include "print/windows/print_dialog.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/record_grid.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QCheckBox>
#include <QComboBox>
#include <QDir>
#include <QDoubleSpinBox>
#include <QHBoxLayout>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QRadioButton>
#include <QStackedWidget>
#include <QTextBlock>
#include <QToolBar>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

static _TSetP lengths(const QStringList &captions)
{
    _TSetP fields;
    for (const QString &caption : captions)
        fields.AddField(u"p%1"_s.arg(fields.Count() + 1), caption, ValueType::F, 7, 2);
    return fields;
}

FormDesigner::FormDesigner(const WindowServices &services, QWidget *owner)
    : TViewFormBMP(u"Nowy formularz"_s, services, owner)
    , services_(services)
    , font_(u"Courier New"_s, 10)
    , fieldRow_(fieldTable())
    , blockRow_(lengths({u"Start [mm]"_s, u"Stop  [mm]"_s}))
    , pointRow_(lengths({u"Wys.[mm]"_s}))
    , KomLine_(new _TKomLineGOX)
{
    form_.folder =
        services.settings.ReadStrValue(u"Formularz"_s, u"StartDir"_s).value_or(QString());
    if (form_.folder.isEmpty() || !QDir(form_.folder).exists())
        form_.folder = documentsFolder();
    makeCommands();
    definition_ = makeDefinition();
    addAbovePages(definition_);
    connect(area_, &PageArea::doubleClicked, this, &FormDesigner::placeField);
    load(form_);
    markChanged(false);
}

void FormDesigner::makeCommands()
{
    QAction *first = toolBar_->actions().constFirst();
    addCommand(
        {u"SBNewForm"_s, u"&Nowy"_s, u"Nowa definicja formularza"_s, u"new"_s},
        [this] { SBNewFormClick(); }, first);
    addCommand(
        {u"SBReadForm"_s, u"W&czytaj"_s, u"Wczytaj definicję z pliku .frm"_s, u"open"_s,
         Qt::CTRL | Qt::Key_O},
        [this] { SBReadFormClick(); }, first);
    addCommand(
        {u"SBSaveForm"_s, u"&Zapisz"_s, u"Zapisz definicję w pliku .frm"_s, u"save"_s,
         Qt::CTRL | Qt::Key_S},
        [this] { SBSaveFormClick(); }, first);
    preview_ = addCommand(
        {u"BtnPreview"_s, u"Podg&ląd"_s, u"Pokaż same strony formularza, bez definicji"_s,
         u"show"_s, Qt::Key_F9},
        [this] { drawPages(); }, first);
    preview_->setCheckable(true);
    connect(preview_, &QAction::toggled, this, [this](bool on) { definition_->setVisible(!on); });
    toolBar_->insertSeparator(first);

    const auto addSwitch = [&](const QString &name, const QString &text, const QString &hint) {
        QAction *action = addCommand(
            {name, text, hint}, [this] { drawPages(); }, first);
        action->setCheckable(true);
        return action;
    };
    testSwitch_ = addSwitch(u"CB_TestView"_s, u"Dane testowe"_s,
                            u"Wypełnij pola formularza danymi testowymi"_s);
    auto *menu = new QMenu(this);
    menu->addAction(u"Utwórz testowy zestaw danych"_s, this, [this] { editTestData(); });
    menu->addAction(u"Wczytaj zestaw danych testowych z dysku"_s, this, [this] { readTestData(); });
    menu->addAction(u"Zapisz zestaw danych testowych na dysku"_s, this, [this] { saveTestData(); });
    testSwitch_->setMenu(menu);
    imageSwitch_ = addSwitch(u"CB_PrintBMP"_s, u"Drukuj ramki"_s, u"Obrazy stron formularza"_s);
    imageSwitch_->setChecked(true);
    emptySwitch_ = addSwitch(u"CBPustyForm"_s, u"P&usty formularz"_s, u"Strony bez pól"_s);
    toolBar_->insertSeparator(first);
    if (FormServer().isConfigured())
        addCommand(
            {u"SBtnGetFTP"_s, u"Pobierz"_s, u"Pobierz formularze z serwera (VELT)"_s, u"down"_s},
            [this] {
                TGetForm_From_FTP download(FormServer(), form_.folder, services_, this);
                if (download.Open())
                    download.exec();
            },
            first);
    addCommand(
        {u"SBHelp"_s, u"Pomoc"_s, u"Pomoc"_s, u"help"_s, Qt::Key_F1},
        [this] { ShowHelp(u"FormDefinition"_s, services_, this); }, first);
}

// --- The definition above the pages

QWidget *FormDesigner::makeDefinition()
{
    auto *panel = new QWidget;
    panel->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Maximum);
    auto *column = new QVBoxLayout(panel);
    column->setContentsMargins(Look::margin, Look::gap, Look::margin, Look::gap);
    column->setSpacing(Look::gap);
    column->addLayout(makeHeader());
    column->addWidget(makeFieldTable());

    pageTools_ = new QWidget;
    auto *tools = new QHBoxLayout(pageTools_);
    tools->setContentsMargins(0, 0, 0, 0);
    tools->setSpacing(2 * Look::margin);
    tools->addLayout(makePageTools());
    tools->addLayout(makePageTables());
    tools->addLayout(makeFontTools(), 1);
    column->addWidget(pageTools_);
    column->addWidget(KomLine_);
    return panel;
}

QLayout *FormDesigner::makeHeader()
{
    auto *row = new QHBoxLayout;
    const auto add = [&](const QString &caption, QWidget *input, const QString &name, int stretch) {
        auto *label = new QLabel(caption);
        label->setBuddy(input);
        input->setObjectName(name);
        row->addWidget(label);
        row->addWidget(input, stretch);
    };
    const auto length = [this](double usual) {
        auto *box = new QDoubleSpinBox;
        box->setRange(1, 2000);
        box->setDecimals(1);
        box->setValue(usual);
        connect(box, &QDoubleSpinBox::valueChanged, this, &FormDesigner::changed);
        return box;
    };
    EKoment_ = new QLineEdit;
    EKoment_->setMaxLength(200);
    connect(EKoment_, &QLineEdit::textEdited, this, &FormDesigner::changed);
    w_mm_ = length(210);
    h_mm_ = length(297);
    Frm_dpi_ = new QComboBox;
    Frm_dpi_->addItems({u"72"_s, u"96"_s, u"150"_s, u"200"_s, u"300"_s});
    connect(Frm_dpi_, &QComboBox::activated, this, &FormDesigner::changed);
    add(u"Komenta&rz:"_s, EKoment_, u"EKoment"_s, 1);
    add(u"&Szerokość formularza (mm): "_s, w_mm_, u"w_mm"_s, 0);
    add(u"Wyso&kość formularza (mm) : "_s, h_mm_, u"h_mm"_s, 0);
    add(u"DPI formularza:"_s, Frm_dpi_, u"Frm_dpi"_s, 0);

    RB_Tab_ = new QRadioButton(u"Tabela"_s);
    RB_Tab_->setObjectName(u"RB_Tab"_s);
    RB_Tab_->setChecked(true);
    RB_tekst_ = new QRadioButton(u"Tekst"_s);
    RB_tekst_->setObjectName(u"RB_tekst"_s);
    connect(RB_Tab_, &QRadioButton::clicked, this, [this] {
        if (isText())
            toTable();
    });
    connect(RB_tekst_, &QRadioButton::clicked, this, [this] {
        if (!isText())
            toText();
    });
    row->addSpacing(Look::margin);
    row->addWidget(RB_Tab_);
    row->addWidget(RB_tekst_);
    return row;
}

QWidget *FormDesigner::makeFieldTable()
{
    fieldTable_ = new _TTabela(fieldRow_, services_.calendar, nullptr, 6);
    fieldTable_->setObjectName(u"TabelaOpisPol"_s);
    hint_ = new QLabel;
    hint_->setMinimumHeight(fontMetrics().height());
    fieldTable_->HintLabel = hint_;
    int number = 0;
    for (const FieldColumn &column : fieldColumns())
        fieldTable_->SetColHint(++number, column.hint.toString());
    fieldTable_->OnReportError = [this](int code, const QString &text) {
        KomLine_->ShowError(code, text);
    };
    fieldTable_->OnCellAccepted = [this](_TTabela &grid) {
        if (grid.CellChanged())
            changed();
    };

    fieldTable_->setContextMenuPolicy(Qt::ActionsContextMenu);
    const auto add = [this](const QString &text, auto routine) {
        auto *action = new QAction(text, fieldTable_);
        connect(action, &QAction::triggered, this, [this, routine] {
            routine();
            changed();
        });
        fieldTable_->addAction(action);
    };
    add(u"Wstaw wiersz"_s, [this] { fieldTable_->InsertRow(fieldTable_->CurRow()); });
    add(u"Kopiuj wartość pola w dół"_s, [this] {
        const int col = fieldTable_->CurCol();
        const QString text = fieldTable_->cellText(col, fieldTable_->CurRow());
        for (int row = fieldTable_->CurRow() + 1; row <= fieldTable_->DataRows(); ++row)
            fieldTable_->SetCellText(row, col, text);
    });
    add(u"Usuń wiersz"_s, [this] { fieldTable_->DeleteRow(fieldTable_->CurRow()); });

    MemoDefP_ = new QPlainTextEdit;
    MemoDefP_->setObjectName(u"MemoDefP"_s);
    MemoDefP_->setFont(Look::fixedFont());
    MemoDefP_->setLineWrapMode(QPlainTextEdit::NoWrap);
    connect(MemoDefP_, &QPlainTextEdit::textChanged, this, [this] {
        if (!isLoading_)
            markChanged(true);
    });

    auto *table = new QWidget;
    auto *column = new QVBoxLayout(table);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(Look::gap / 2);
    column->addWidget(fieldTable_);
    column->addWidget(hint_);
    forms_ = new QStackedWidget;
    forms_->addWidget(table);
    forms_->addWidget(MemoDefP_);
    forms_->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Maximum);
    return forms_;
}

QLayout *FormDesigner::makePageTools()
{
    auto *grid = new QGridLayout;
    grid->setVerticalSpacing(Look::gap / 2);
    CBFileList_ = new QComboBox;
    CBFileList_->setObjectName(u"CBFileList"_s);
    CBFileList_->setMinimumContentsLength(24);
    connect(CBFileList_, &QComboBox::currentIndexChanged, this, &FormDesigner::choosePage);
    const auto button = [this](const QString &name, const QString &text, auto routine) {
        auto *made = new QPushButton(text);
        made->setObjectName(name);
        made->setAutoDefault(false);
        connect(made, &QPushButton::clicked, this, routine);
        return made;
    };
    SBAddObraz_ = button(u"SBAddObraz"_s, u"Dodaj ( &+ )"_s, [this] { SBAddObrazClick(); });
    SBDelObraz_ = button(u"SBDelObraz"_s, u"Usuń ( &- )"_s, [this] { SBDelObrazClick(); });
    LRozmiarStrony_ = new QLabel;
    CBResource_ = new QCheckBox(u"Formularz występuje w \"zasobach programu\""_s);
    CBResource_->setObjectName(u"CBResource"_s);
    resource_ = new QLineEdit;
    resource_->setObjectName(u"resource"_s);
    resource_->setMaxLength(16);
    resource_->setToolTip(u"Ident.zasobu"_s);
    connect(CBResource_, &QCheckBox::clicked, this, &FormDesigner::takePageTables);
    connect(resource_, &QLineEdit::textEdited, this, &FormDesigner::takePageTables);

    grid->addWidget(new QLabel(u"Strony formularza:"_s), 0, 0);
    grid->addWidget(CBFileList_, 0, 1, 1, 3);
    grid->addWidget(SBAddObraz_, 1, 1);
    grid->addWidget(button(u"SBAddEmptyPage"_s, u"Pusta"_s,
                           [this] { addPage(form_.LoadPageImage(u"PUSTA.STRONA"_s)); }),
                    1, 2);
    grid->addWidget(SBDelObraz_, 1, 3);
    grid->addWidget(LRozmiarStrony_, 2, 0, 1, 4);
    grid->addWidget(CBResource_, 3, 0, 1, 3);
    grid->addWidget(resource_, 3, 3);
    return grid;
}

QLayout *FormDesigner::makePageTables()
{
    auto *grid = new QGridLayout;
    grid->setVerticalSpacing(Look::gap / 2);
    const auto add = [&](int column, const QString &title, const QString &name, _TSetP &row,
                         bool _TSetP_BitMap::*isDrawn, const QString &hint) {
        auto *table = new _TTabela(row, services_.calendar, nullptr, 3);
        table->setObjectName(name);
        table->OnCellAccepted = [this](_TTabela &accepted) {
            if (accepted.CellChanged())
                takePageTables();
        };
        auto *box = new QCheckBox(u"pokaż podział"_s);
        box->setToolTip(hint);
        connect(box, &QCheckBox::toggled, this, [this, isDrawn](bool on) {
            form_.*isDrawn = on;
            drawPages();
        });
        grid->addWidget(new QLabel(title), 0, column);
        grid->addWidget(box, 0, column + 1);
        grid->addWidget(table, 1, column, 1, 2);
        return table;
    };
    blocks_ = add(0, u"Definicja bloków"_s, u"blocks"_s, blockRow_, &_TSetP_BitMap::drawBlocks,
                  u"Pokaż punkty podziału bloków (linia kropkowana) niebieska"_s);
    points_ = add(2, u"Definicja punktów podziału"_s, u"splitPoints"_s, pointRow_,
                  &_TSetP_BitMap::drawSplitPoints,
                  u"Pokaż punkty podziału bloków (linia kreskowo-kropkowana) czerwona"_s);
    return grid;
}

// --- Table, text and pages

bool FormDesigner::isText() const
{
    return forms_->currentWidget() == MemoDefP_;
}

QStringList FormDesigner::lines()
{
    if (isText())
        return MemoDefP_->toPlainText().split(u'\n');
    takeHeader();
    return definitionHead(form_) + fieldLines();
}

void FormDesigner::takeHeader()
{
    form_.title = EKoment_->text().trimmed();
    form_.size = {w_mm_->value(), h_mm_->value()};
    form_.dpi = Frm_dpi_->currentText().toInt();
    form_.measurePages();
}

void FormDesigner::load(const _TSetP_BitMap &form)
{
    isLoading_ = true;
    form_ = form;
    EKoment_->setText(form.title);
    w_mm_->setValue(form.size.width());
    h_mm_->setValue(form.size.height());
    const QString dpi = QString::number(form.dpi);
    if (Frm_dpi_->findText(dpi) < 0)
        Frm_dpi_->addItem(dpi); // a definition keeps its own
    Frm_dpi_->setCurrentText(dpi);

    fieldTable_->ClearRows();
    for (int n = 1; n <= form.Count(); ++n) {
        describeField(form, n, fieldRow_);
        fieldTable_->AppendRow();
        fieldTable_->RecordToRow(fieldTable_->DataRows());
    }
    fieldTable_->GoToCell(1, 1);
    fieldTable_->ClearModified();

    CBFileList_->clear();
    for (const FormPage &page : form.pages)
        CBFileList_->addItem(page.file.toUpper());
    CBResource_->setChecked(form.hasResources);
    isLoading_ = false;
    choosePage(CBFileList_->currentIndex());
    drawPages();
}

void FormDesigner::showForm(QWidget *shown)
{
    forms_->setCurrentWidget(shown);
    for (QWidget *input :
         std::initializer_list<QWidget *>{EKoment_, w_mm_, h_mm_, Frm_dpi_, pageTools_})
        input->setEnabled(!isText());
    (isText() ? RB_tekst_ : RB_Tab_)->setChecked(true);
}

void FormDesigner::showAsText(const QStringList &lines)
{
    isLoading_ = true;
    MemoDefP_->setPlainText(lines.join(u'\n'));
    isLoading_ = false;
    showForm(MemoDefP_);
    MemoDefP_->setFocus();
}

void FormDesigner::showAsTable(const _TSetP_BitMap &form)
{
    showForm(forms_->widget(0));
    load(form);
}

void FormDesigner::toText()
{
    if (isAccepted())
        showAsText(lines());
    else
        RB_Tab_->setChecked(true);
}

/// A text that cannot be read stays as it is.
void FormDesigner::toTable()
{
    _TSetP_BitMap form = current();
    if (isSound(form))
        showAsTable(form);
    else
        RB_tekst_->setChecked(true);
}

/// With the fields that are typed now.
_TSetP_BitMap FormDesigner::current()
{
    if (!isText())
        takeHeader();
    _TSetP_BitMap form = form_;
    if (isText())
        form = _TSetP_BitMap::CreateFromLines(form_.folder, lines());
    else
        form.setFields(fieldLines());
    form.file = form_.file;
    return form;
}

/// Tells what is wrong, line by line, and enters the first of them. Images that are missing can be
/// mended in the table, too.
bool FormDesigner::isSound(const _TSetP_BitMap &form)
{
    QStringList errors;
    int firstLine = 0;
    for (const auto &[line, text, isError] : form.problems)
        if (isError) {
            firstLine = firstLine == 0 ? line : firstLine;
            errors += u"wiersz %1:  %2"_s.arg(line).arg(text);
        }
    if (errors.isEmpty())
        return true;
    constexpr qsizetype mostLines = 10;
    services_.prompter.MsgBoxError(u"Definicja formularza zawiera błędy:\n\n"_s +
                                       errors.first(std::min(mostLines, errors.size())).join(u'\n'),
                                   {}, u"Definicja formularza"_s);
    MemoDefP_->setTextCursor(QTextCursor(MemoDefP_->document()->findBlockByNumber(firstLine - 1)));
    MemoDefP_->setFocus();
    return false;
}

void FormDesigner::changed()
{
    if (isLoading_)
        return;
    drawPages();
    markChanged(true);
}

void FormDesigner::markChanged(bool isChanged)
{
    isChanged_ = isChanged;
    const QString file =
        form_.file.isEmpty() ? u"nie utworzono pliku z opisem"_s : u"opis w pliku: "_s + form_.file;
    const QString title = form_.title.isEmpty() ? u"Nowy formularz"_s : form_.title;
    setName(title);
    setWindowTitle(
        u"Formularz: %1      /%2%3/"_s.arg(title, file, isChanged ? u" (zmieniony)"_s : QString()));
}

void FormDesigner::drawPages()
{
    if (isLoading_)
        return;
    _TSetP_BitMap drawn = current();
    drawn.drawBlocks = form_.drawBlocks;
    drawn.drawSplitPoints = form_.drawSplitPoints;
    drawn.drawImages = imageSwitch_->isChecked();
    drawn.drawFields = !emptySwitch_->isChecked();
    if (testSwitch_->isChecked()) {
        if (testData_.IsAllEmpty())
            drawn.FillSamples(services_.calendar);
        else
            drawn.CopyValuesByName(testData_);
    }
    ShowImages(drawn.drawAll());
}
