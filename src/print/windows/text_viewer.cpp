#include "print/windows/text_viewer.h"

#include "platform/data_path.h"
#include "platform/files.h"
#include "print/unsaved_texts.h"
#include "print/windows/find_bar.h"
#include "print/windows/report_edit.h"
#include "toolkit/announcement.h"
#include "toolkit/availability.h"
#include "toolkit/elided_label.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"

#include <QAction>
#include <QApplication>
#include <QDir>
#include <QHBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QMenu>
#include <QScreen>
#include <QScrollBar>
#include <QTextBlock>
#include <QToolBar>
#include <QToolButton>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

static const QString courier = u"Courier New"_s;
static const QString times = u"Times New Roman"_s;
static constexpr int smallPoints = 9;
static constexpr int largePoints = 12;

TFvlt_ed2::TFvlt_ed2(const WindowServices &services, QWidget *owner)
    : QDialog(owner, Qt::Window)
    , services_(services)
    , printUi_(services, this)
    , exchange_(services.prompter, this)
    , edx_(new ReportEdit)
    , findBar_(new FindBar)
{
    setWindowTitle(u"Edytor"_s);
    setMinimumSize(Look::onScreen(*this, {750, 340}));
    edx_->setObjectName(u"edx"_s);
    findBar_->hide();

    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(0);
    column->addWidget(makeToolBar());
    column->addWidget(edx_, 1);
    column->addWidget(findBar_);
    column->addLayout(makeStatusBar());

    connect(edx_, &ReportEdit::cursorPositionChanged, this, &TFvlt_ed2::showPosition);
    connect(edx_, &ReportEdit::overwriteChanged, this, &TFvlt_ed2::UpdateMode);
    connect(findBar_, &FindBar::closed, this, &TFvlt_ed2::closeFindBar);
    connect(findBar_, &FindBar::find, this, &TFvlt_ed2::FindDialog1Find);
    connect(qGuiApp, &QGuiApplication::commitDataRequest, this, &TFvlt_ed2::keepAtSessionEnd);
    printUi_.OnSaved = [this](const QString &pdfFile) { showSaved(pdfFile); };
    changeFont(courier, smallPoints);
    UpdateMode();
    edx_->setFocus();
}

template <typename Slot>
QAction *TFvlt_ed2::addCommand(const QString &name, const QString &text, const QKeySequence &keys,
                               Slot slot, const QString &icon)
{
    auto *action = new QAction(text, this);
    action->setObjectName(name);
    action->setShortcut(keys);
    if (!icon.isEmpty())
        action->setIcon(Look::icon(icon));
    connect(action, &QAction::triggered, this, slot);
    addAction(action);
    return action;
}

QMenu *TFvlt_ed2::makeTextMenu()
{
    QAction *save = addCommand(u"TMIZapisz"_s, u"Zapisz"_s, QKeySequence::Save,
                               &TFvlt_ed2::TMIZapiszClick, u"save"_s);
    QAction *import = addCommand(u"TMIImport"_s, u"Wczytaj z pliku tekstowego"_s,
                                 QKeySequence::Open, &TFvlt_ed2::TMIImportClick, u"open"_s);
    QAction *paste = addCommand(
        u"TMIPasteFromClipboard"_s, u"Wczytaj tekst ze schowka"_s, QKeySequence::Paste,
        [this] { edx_->paste(); }, u"paste"_s);
    QAction *undo = addCommand(
        u"TMIUndo"_s, u"Cofnij ostatnią zmianę"_s, QKeySequence::Undo, [this] { edx_->undo(); },
        u"restore"_s);
    QAction *copy = addCommand(
        u"TMIToClipBoard"_s, u"Zapisz zazn. tekst do schowka"_s, QKeySequence::Copy,
        [this] { edx_->copy(); }, u"copy"_s);
    TMIEdit_ =
        addCommand(u"TMIEdit"_s, u"Tryb edycji"_s, Qt::CTRL | Qt::Key_E, &TFvlt_ed2::TMIEditClick);
    TMIEdit_->setCheckable(true);
    TMIChangeFontName_ =
        addCommand(u"TMIChangeFontName"_s, {}, {}, &TFvlt_ed2::TMIChangeFontNameClick);
    TMIChangeFontSize_ = addCommand(u"TMIChangeFontSize"_s, {}, Qt::CTRL | Qt::Key_Plus,
                                    &TFvlt_ed2::TMIChangeFontSizeClick);
    editCommands_ = {save, import, paste, undo};

    auto *menu = new QMenu(this);
    menu->addAction(save);
    menu->addSeparator();
    menu->addActions({import, paste, undo});
    menu->addSeparator();
    menu->addAction(copy);
    menu->addSeparator();
    menu->addActions({TMIEdit_, TMIChangeFontName_, TMIChangeFontSize_});
    return menu;
}

static QToolButton *makeButton(const QString &name, const QString &text, const QIcon &icon)
{
    auto *button = new QToolButton;
    button->setObjectName(name);
    button->setText(text);
    button->setIcon(icon);
    button->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
    return button;
}

/// A button for a command, with a second command behind its arrow.
static QToolButton *makeButton(const QString &name, QAction *command, QAction *second = nullptr)
{
    QToolButton *button = makeButton(name, command->text(), command->icon());
    button->setToolTip(u"%1 (%2)"_s.arg(command->toolTip(),
                                        command->shortcut().toString(QKeySequence::NativeText)));
    QObject::connect(button, &QToolButton::clicked, command, &QAction::trigger);
    if (second) {
        button->setMenu(new QMenu(button));
        button->menu()->addAction(second);
        button->setPopupMode(QToolButton::MenuButtonPopup);
    }
    return button;
}

QToolBar *TFvlt_ed2::makeToolBar()
{
    QAction *find = addCommand(u"TMIFind"_s, u"&Szukaj"_s, QKeySequence::Find,
                               &TFvlt_ed2::TMIFindClick, u"search"_s);
    addCommand(u"TMIFindNext"_s, {}, Qt::Key_F3, [this] { FindDialog1Find(false); });
    addCommand(u"TMIFindPrevious"_s, {}, Qt::SHIFT | Qt::Key_F3, [this] { FindDialog1Find(true); });
    QAction *paper = addCommand(
        u"TMIPrint"_s, u"&Drukuj"_s, QKeySequence::Print,
        [this] { print(Form::Document, To::Printer); }, u"print"_s);
    QAction *paperText =
        addCommand(u"TMIPrintTxt"_s, u"Utworz wydruk w trybie znakowym"_s,
                   Qt::CTRL | Qt::SHIFT | Qt::Key_P, [this] { print(Form::Text, To::Printer); });
    QAction *pdf = addCommand(
        u"TMIPrint2PDF"_s, u"&PDF"_s, Qt::CTRL | Qt::Key_D,
        [this] { print(Form::Document, To::Pdf); }, u"pdf"_s);
    pdf->setToolTip(u"Zapisz w postaci dokumentu w formacie .pdf"_s);
    QAction *pdfText =
        addCommand(u"TMIPDFPrintTxt"_s, u"Utwórz wydruk w trybie znakowym"_s,
                   Qt::CTRL | Qt::SHIFT | Qt::Key_D, [this] { print(Form::Text, To::Pdf); });

    QToolButton *text = makeButton(u"TBtnPlik"_s, u"&Tekst"_s, Look::icon(u"text"_s));
    text->setMenu(makeTextMenu());
    text->setPopupMode(QToolButton::InstantPopup);
    QToolButton *back = makeButton(u"SpeedBtnExitR"_s, u"&W"_s, Look::icon(u"back"_s));
    back->setToolTip(u"Wstecz"_s);
    connect(back, &QToolButton::clicked, this, &TFvlt_ed2::reject);

    auto *space = new QWidget;
    space->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    toolBar_ = new QToolBar;
    toolBar_->addWidget(text);
    toolBar_->addWidget(makeButton(u"TBtnFind"_s, find));
    toolBar_->addWidget(makeButton(u"TBtnPrint"_s, paper, paperText));
    toolBar_->addWidget(makeButton(u"TBtnPrint2PDF"_s, pdf, pdfText));
    space_ = toolBar_->addWidget(space);
    toolBar_->addWidget(back);
    return toolBar_;
}

QLayout *TFvlt_ed2::makeStatusBar()
{
    position_ = new QLabel;
    position_->setObjectName(u"position"_s);
    position_->setMinimumWidth(200);
    mode_ = new QLabel;
    mode_->setObjectName(u"mode"_s);
    mode_->setMinimumWidth(180);
    message_ = new ElidedLabel;
    message_->setObjectName(u"message"_s);
    message_->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    auto *row = new QHBoxLayout;
    row->setContentsMargins(Look::gap, Look::gap / 2, Look::gap, Look::gap / 2);
    row->addWidget(position_);
    row->addWidget(mode_);
    row->addWidget(message_, 1);
    return row;
}

void TFvlt_ed2::setLines(const QStringList &lines, const QString &caption)
{
    setWindowTitle(caption);
    edx_->setAccessibleName(caption);
    edx_->setLines(lines);
    kept_ = edx_->lines();
    width_ = visibleWidth(kept_);
    showPosition();
}

void TFvlt_ed2::SetOptionsMenu(const QString &caption, QMenu *menu)
{
    if (!menu)
        return;
    QToolButton *button = makeButton(u"TBtnSelect"_s, caption, Look::icon(u"options"_s));
    button->setMenu(menu);
    button->setPopupMode(QToolButton::InstantPopup);
    toolBar_->insertWidget(space_, button);
}

void TFvlt_ed2::AutoSize()
{
    const QFontMetrics metrics = edx_->fontMetrics();
    const int margins =
        2 * int(edx_->document()->documentMargin()) + edx_->verticalScrollBar()->sizeHint().width();
    // The width of one character has a fraction, which a long line makes whole.
    const QString longest(visibleWidth(edx_->lines()), u'M');
    const QSize text(metrics.horizontalAdvance(longest) + margins,
                     edx_->blockCount() * metrics.lineSpacing() + margins);
    const QSize bars(0, sizeHint().height() - edx_->sizeHint().height());
    const QSize room = screen()->availableSize() * 9 / 10; // for the window's frame
    resize((text + bars).boundedTo(room));
    SetBoundsRequest({});
}

void TFvlt_ed2::SetBoundsRequest(const WindowPlace &place)
{
    const QRect area = screen()->availableGeometry();
    QRect bounds(area.topLeft(),
                 QSize(place.width.value_or(width()), place.height.value_or(height())));
    bounds.moveCenter(area.center());
    bounds.moveTo(place.left.value_or(bounds.left()), place.top.value_or(bounds.top()));
    if (!place.width && bounds.right() > area.right())
        bounds.moveRight(area.right() - 10);
    if (!place.height && bounds.bottom() > area.bottom())
        bounds.setBottom(area.bottom() - 70);
    move(bounds.topLeft());
    resize(bounds.size());
}

void TFvlt_ed2::showPosition()
{
    const QTextCursor caret = edx_->textCursor();
    const QTextBlock block = edx_->document()->findBlock(caret.selectionStart());
    position_->setText(u"W: %1 K: %2 L: %3"_s.arg(block.blockNumber() + 1, 5)
                           .arg(caret.selectionStart() - block.position() + 1, 3)
                           .arg(edx_->blockCount(), 5));
    tell({});
}

void TFvlt_ed2::UpdateMode()
{
    const bool isEditing = edx_->isEditing();
    TMIEdit_->setChecked(isEditing);
    for (QAction *command : std::as_const(editCommands_))
        allow(*command, isEditing, u"najpierw włącz tryb edycji (Ctrl+E)"_s);
    if (!isEditing)
        mode_->setText(u" Przeglądanie "_s);
    else
        mode_->setText(edx_->overwriteMode() ? u" Edycja /Nadpisywanie"_s
                                             : u" Edycja /Wstawianie"_s);
}

void TFvlt_ed2::TMIEditClick()
{
    edx_->setEditing(!edx_->isEditing());
    UpdateMode();
}

/// The find bar is closed first, then the editing; what was typed isn't lost by one key.
void TFvlt_ed2::keyPressEvent(QKeyEvent *event)
{
    const bool isTyped = !event->text().isEmpty() && event->text()[0].isPrint() &&
                         event->modifiers() != Qt::AltModifier;
    if (isTyped && !edx_->isEditing() && TMIEdit_->isVisible())
        tell(u"Tryb edycji: Ctrl+E"_s);
    else if (event->key() != Qt::Key_Escape)
        QDialog::keyPressEvent(event);
    else if (findBar_->isVisible())
        closeFindBar();
    else if (edx_->isEditing())
        TMIEditClick();
    else
        reject();
}

void TFvlt_ed2::changeFont(const QString &family, int points)
{
    QFont font(family, points);
    font.setStyleHint(family == courier ? QFont::Monospace : QFont::Serif);
    edx_->setFont(font);
    const bool isCourier = family == courier;
    TMIChangeFontName_->setText(
        u"Zmień czcionkę tekstu na \"%1\""_s.arg(isCourier ? times : courier));
    TMIChangeFontSize_->setText(points == smallPoints ? u"Zwiększ rozmiar czcionki tekstu"_s
                                                      : u"Zmniejsz rozmiar czcionki tekstu"_s);
}

void TFvlt_ed2::TMIChangeFontNameClick()
{
    const QFont font = edx_->font();
    changeFont(font.family() == courier ? times : courier, font.pointSize());
}

void TFvlt_ed2::TMIChangeFontSizeClick()
{
    const QFont font = edx_->font();
    changeFont(font.family(), font.pointSize() == smallPoints ? largePoints : smallPoints);
}

void TFvlt_ed2::TMIFindClick()
{
    const QString selected = edx_->textCursor().selectedText();
    findBar_->open(selected.contains(QChar::ParagraphSeparator) ? QString() : selected);
}

void TFvlt_ed2::closeFindBar()
{
    findBar_->hide();
    edx_->setFocus();
}

void TFvlt_ed2::FindDialog1Find(bool up)
{
    const QString text = findBar_->text();
    if (text.isEmpty()) {
        TMIFindClick();
    } else if (!edx_->findText(text, findBar_->flags(), up)) {
        const bool isNowhere = edx_->document()->find(text, 0, findBar_->flags()).isNull();
        const QString told = isNowhere ? u"Nie znaleziono: %1"_s
                             : up      ? u"Wyżej nie ma: %1   (F3 szuka niżej)"_s
                                       : u"Niżej nie ma: %1   (Shift+F3 szuka wyżej)"_s;
        QApplication::beep();
        tell(told.arg(text));
    }
}

void TFvlt_ed2::TMIImportClick()
{
    if (const auto lines = exchange_.import())
        edx_->insertPlainText(lines->join(u'\n') + u'\n');
}

bool TFvlt_ed2::TMIZapiszClick()
{
    const QStringList lines = edx_->lines();
    const auto saved = exchange_.save(lines, documentName());
    if (!saved)
        return false;
    if (saved->lines != lines)
        edx_->setLines(saved->lines);
    kept_ = edx_->lines();
    showSaved(saved->file);
    return true;
}

bool TFvlt_ed2::isUnsaved() const
{
    return edx_->isEdited() && edx_->lines() != kept_;
}

void TFvlt_ed2::keepAtSessionEnd()
{
    if (isUnsaved())
        keepUnsavedText(services_.settings, services_.dataPath.GetFullPath(),
                        suggestedFileName(windowTitle(), u"txt"_s), edx_->lines());
}

void TFvlt_ed2::done(int result)
{
    enum Answers { Save = 1, Discard };
    const int answer = isUnsaved()
                           ? services_.prompter.MessQuestAskOwned(
                                 this,
                                 u"Zmiany w tekście nie należą do dokumentu i znikną razem z tym "
                                 "oknem.\nCzy zapisać tekst w pliku ?"_s,
                                 windowTitle(), u"&Tak|&Nie|&Anuluj"_s, Save, MessageIcon::Question)
                           : Discard;
    if (answer == Discard || (answer == Save && TMIZapiszClick()))
        QDialog::done(result);
}

void TFvlt_ed2::setRemark(const QString &text)
{
    remark_ = text;
    message_->setPalette(Look::warning);
    tell({});
}

void TFvlt_ed2::tell(const QString &text, const QString &hint)
{
    message_->setText(text.isEmpty() ? remark_ : text);
    message_->setAutoFillBackground(text.isEmpty() && !remark_.isEmpty());
    message_->setToolTip(hint);
    if (!text.isEmpty())
        announce(*message_);
}

void TFvlt_ed2::showSaved(const QString &file)
{
    const QString path = QDir::toNativeSeparators(file);
    const QString text = u"Zapisano plik: %1"_s;
    const int room = message_->width() / message_->fontMetrics().averageCharWidth();
    tell(text.arg(ShortenPath(path, room - int(text.size()))), path);
}

QString TFvlt_ed2::documentName() const
{
    return fileName_.isEmpty() ? windowTitle() : fileName_;
}

/// False when the printer doesn't have them all.
static bool printLines(const QStringList &lines, _OZE &job)
{
    if (job.Progress) {
        job.Progress->addInfoLine(u"Liczba linii w pliku: %1"_s.arg(lines.size()));
        job.Progress->addOperLine(u"Drukowanie pliku tekstowego"_s);
    }
    PrintLines(lines, job);
    return job.Done();
}

void TFvlt_ed2::print(Form form, To to)
{
    const QStringList lines = edx_->lines();
    int width = visibleWidth(lines);
    if (width == 0)
        return;
    const bool isEdited = edx_->isEdited();
    if (isEdited) // a paragraph that was typed on one line must not make all letters small
        width = std::min(width, width_);
    const bool asksDocument = form == Form::Document && docPrintProc_;
    _OZE job(printUi_, u"Wydruk"_s, width);
    job.SetLeftMargin(leftMargin_);
    job.WrapsLines = isEdited;
    job.expectLines(lines);
    if (to == To::Pdf) {
        job.Target.pdfFile = choosePdfFile(
            services_, this, u"Zapisz w postaci dokumentu w formacie .pdf"_s, documentName());
        if (job.Target.pdfFile.isEmpty())
            return;
    }
    if (!asksDocument || to == To::Pdf)
        job.Target.orientation = OrientationForWidth(width + leftMargin_);
    const auto selection = edx_->selection();
    if (selection)
        job.SetSelection(*selection);

    const bool isBegun = asksDocument
                             ? docPrintProc_({lines, printUi_, job, isEdited, selection.has_value(),
                                              documentName(), to == To::Pdf})
                             : job.BeginPrint(documentName(), int(lines.size()));
    if (isBegun && printLines(lines, job) && job.Target.range == PrintRange::AllPages)
        kept_ = lines;
}
