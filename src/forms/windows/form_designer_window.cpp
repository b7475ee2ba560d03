// What the window of the designer of form definitions is made of.
#include "forms/form_server.h"
#include "forms/windows/field_table.h"
#include "forms/windows/form_designer.h"
#include "forms/windows/form_test_data.h"
#include "forms/windows/page_division.h"
#include "forms/windows/page_list.h"
#include "forms/windows/sample_font.h"
#include "help/windows/help_window.h"
#include "platform/settings.h"
#include "print/windows/print_dialog.h"
#include "toolkit/input_filter.h"
#include "toolkit/look.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QCheckBox>
#include <QComboBox>
#include <QDir>
#include <QGuiApplication>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QPlainTextEdit>
#include <QRadioButton>
#include <QRegularExpressionValidator>
#include <QStackedWidget>
#include <QToolBar>
#include <QToolButton>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

FormDesigner::FormDesigner(const WindowServices &services, QWidget *owner)
    : TViewFormBMP(u"Nowy formularz"_s, services, owner)
    , services_(services)
    , testData_(new FormTestData([this] { return current(); }, services, this))
    , KomLine_(new _TKomLineGOX)
{
    makeCommands();
    makeSwitches();
    definition_ = addBesidePages(makeDefinition());
    LHelpBmp_ = new QLabel(
        u"Uwaga - dwukrotne kliknięcie na obrazie wstawia aktualne współrzędne "
        u"(Strona,Wsp.X,Wsp.Y) "
        "oraz opis czcionki (Font-Size,Font-Nazwa,Font-Style,Font-Color)  do niezapełnionych  pól "
        "tabeli"_s);
    LHelpBmp_->setObjectName(u"LHelpBmp"_s);
    LHelpBmp_->setWordWrap(true);
    addBelowPages(LHelpBmp_);

    soon_.setSingleShot(true);
    soon_.setInterval(150ms);
    connect(&soon_, &QTimer::timeout, this, &FormDesigner::refresh);
    const auto refreshSoon = [this] { soon_.start(); };
    connect(fields_, &FieldTable::changed, this, refreshSoon);
    connect(fields_, &FieldTable::rowEntered, this, &FormDesigner::markField);
    connect(division_, &PageDivision::changed, this, refreshSoon);
    connect(MemoDefP_, &QPlainTextEdit::textChanged, this, &FormDesigner::showCaption);
    connect(pages_, &PageList::changed, this, &FormDesigner::refresh);
    connect(pages_, &PageList::pageChosen, this, [this](int page) {
        division_->takeTyped();
        division_->showPage(page);
        area_->showPage(page);
    });
    connect(testData_, &FormTestData::changed, this, [this] {
        testSwitch_->setChecked(true);
        refresh();
    });
    connect(area_, &PageArea::doubleClicked, this, &FormDesigner::ImageDblClick);
    connect(qGuiApp, &QGuiApplication::commitDataRequest, this, &FormDesigner::keepAtSessionEnd);

    _TSetP_BitMap form;
    form.folder = services.settings.ReadStrValue(u"Formularz"_s, u"StartDir"_s).value_or(QString());
    if (form.folder.isEmpty() || !QDir(form.folder).exists())
        form.folder = documentsFolder();
    startWith(form);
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
    save_ = addCommand(
        {u"SBSaveForm"_s, u"&Zapisz"_s, u"Zapisz definicję w pliku .frm"_s, u"save"_s,
         Qt::CTRL | Qt::Key_S},
        [this] { SBSaveFormClick(); }, first);
    // Of these two there is always one.
    preview_ = addCommand(
        {u"BtnPreview"_s, u"Podg&ląd"_s, u"Pokaż same strony formularza, bez definicji"_s,
         u"show"_s, Qt::Key_F9},
        [this] { BtnPreviewClick(); }, first);
    edit_ = addCommand(
        {u"SBEditForm"_s, u"&Edycja"_s, u"Wróć do definicji formularza"_s, u"edit"_s, Qt::Key_F9},
        [this] { showDefinition(true); }, first);
    edit_->setVisible(false);
    if (formServer().isConfigured())
        addCommand(
            {u"SBtnGetFTP"_s, u"Pobierz"_s, u"Pobierz formularze z serwera (VELT)"_s, u"down"_s},
            [this] { SBtnGetFTPClick(); }, first);
    addCommand(
        {u"SBHelp"_s, u"Pomoc"_s, u"Pomoc"_s, u"help"_s, Qt::Key_F1},
        [this] { ShowHelp(u"FormDefinition"_s, services_, this); }, first);
    toolBar_->insertSeparator(first);
}

/// What is drawn on the pages.
void FormDesigner::makeSwitches()
{
    auto *bar = new QToolBar;
    bar->setStyleSheet(u"QToolBar { border: none; }"_s);
    const auto add = [&](const QString &name, const QString &text, const QString &hint) {
        QAction *action = bar->addAction(text);
        action->setIconText(text); // with its letter
        action->setObjectName(name);
        action->setToolTip(hint);
        action->setCheckable(true);
        connect(action, &QAction::triggered, this, &FormDesigner::refresh);
        return action;
    };
    testSwitch_ =
        add(u"CB_TestView"_s, u"Dane testowe"_s, u"Wypełnij pola formularza danymi testowymi"_s);
    testSwitch_->setMenu(testData_->makeMenu());
    static_cast<QToolButton *>(bar->widgetForAction(testSwitch_))
        ->setPopupMode(QToolButton::MenuButtonPopup);
    imageSwitch_ = add(u"CB_PrintBMP"_s, u"Drukuj ramki"_s, u"Obrazy stron formularza"_s);
    imageSwitch_->setChecked(true);
    emptySwitch_ = add(u"CBPustyForm"_s, u"P&usty formularz"_s, u"Strony bez pól"_s);
    addBehindPageNumbers(bar);
}

QWidget *FormDesigner::makeDefinition()
{
    fields_ = new FieldTable(services_, *KomLine_);
    MemoDefP_ = new QPlainTextEdit;
    MemoDefP_->setObjectName(u"MemoDefP"_s);
    MemoDefP_->setFont(Look::fixedFont());
    MemoDefP_->setLineWrapMode(QPlainTextEdit::NoWrap);
    forms_ = new QStackedWidget;
    forms_->addWidget(fields_);
    forms_->addWidget(MemoDefP_);
    font_ = new SampleFont;
    connect(font_->TMICopyOpisFont, &QAction::triggered, this,
            [this] { fields_->setFont(font_->asRow()); });
    pages_ = new PageList(form_, services_);
    division_ = new PageDivision(form_, services_);

    auto *panel = new QWidget;
    auto *column = new QVBoxLayout(panel);
    column->setContentsMargins(Look::margin, 0, Look::margin, 0);
    column->setSpacing(Look::gap);
    column->addLayout(makeHeader());
    column->addWidget(forms_, 1);
    column->addWidget(font_);
    auto *tools = new QHBoxLayout;
    tools->setSpacing(2 * Look::margin);
    tools->addWidget(pages_);
    tools->addWidget(division_, 1);
    column->addLayout(tools);
    column->addWidget(KomLine_);
    return panel;
}

QLayout *FormDesigner::makeHeader()
{
    auto *grid = new QGridLayout;
    grid->setSpacing(Look::gap);
    const auto add = [&](int row, int column, const QString &caption, QWidget *input,
                         const QString &name, int columns = 1) {
        auto *label = new QLabel(caption);
        label->setBuddy(input);
        input->setObjectName(name);
        grid->addWidget(label, row, column);
        grid->addWidget(input, row, column + 1, 1, columns);
    };
    const auto refreshSoon = [this] { soon_.start(); };
    const auto text = [&] {
        auto *input = new QLineEdit;
        connect(input, &QLineEdit::textEdited, this, refreshSoon);
        return input;
    };
    const auto length = [&] {
        static const QRegularExpression millimetres(u"[0-9]{0,4}([.,][0-9]{0,2})?"_s);
        QLineEdit *input = text();
        input->setValidator(new QRegularExpressionValidator(millimetres, input));
        return input;
    };
    EKoment_ = text();
    commentFilter_ = new InputFilter(EKoment_);
    _TSetP comment;
    commentFilter_->setField(comment.GetDesc(comment.AddField(u"x"_s, {}, ValueType::S, 200)));
    w_mm_ = length();
    h_mm_ = length();
    Frm_dpi_ = new QComboBox;
    Frm_dpi_->addItems({u"72"_s, u"96"_s, u"150"_s, u"200"_s, u"300"_s});
    connect(Frm_dpi_, &QComboBox::activated, this, refreshSoon);
    add(0, 0, u"Komenta&rz:"_s, EKoment_, u"EKoment"_s, 3);
    add(1, 0, u"&Szerokość formularza (mm): "_s, w_mm_, u"w_mm"_s);
    add(1, 2, u"Wyso&kość formularza (mm) : "_s, h_mm_, u"h_mm"_s);
    add(1, 4, u"DPI formularza:"_s, Frm_dpi_, u"Frm_dpi"_s);

    RB_Tab_ = new QRadioButton(u"Tabela"_s);
    RB_Tab_->setObjectName(u"RB_Tab"_s);
    RB_Tab_->setChecked(true);
    RB_tekst_ = new QRadioButton(u"Tekst"_s);
    RB_tekst_->setObjectName(u"RB_tekst"_s);
    connect(RB_Tab_, &QRadioButton::clicked, this, &FormDesigner::RB_TabClick);
    connect(RB_tekst_, &QRadioButton::clicked, this, &FormDesigner::RB_tekstClick);
    grid->addWidget(RB_Tab_, 0, 4);
    grid->addWidget(RB_tekst_, 0, 5);
    return grid;
}
