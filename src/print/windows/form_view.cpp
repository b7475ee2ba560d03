#include "print/windows/form_view.h"

#include "platform/files.h"
#include "platform/settings.h"
#include "print/windows/print_dialog.h"
#include "toolkit/availability.h"
#include "toolkit/elided_label.h"
#include "toolkit/look.h"
#include "toolkit/progress_panel.h"
#include "toolkit/prompter.h"
#include "toolkit/scrolled_page.h"

#include <QAction>
#include <QBuffer>
#include <QDir>
#include <QFileInfo>
#include <QHBoxLayout>
#include <QImage>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>
#include <QSplitter>
#include <QToolBar>
#include <QToolButton>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

static constexpr int buttonCount = 15;

TViewFormBMP::TViewFormBMP(const QString &name, const WindowServices &services, QWidget *owner)
    : QDialog(owner, Qt::Window)
    , toolBar_(new QToolBar)
    , area_(new PageArea)
    , name_(name)
    , services_(services)
    , pane_(new QSplitter)
    , pageRow_(new QHBoxLayout)
    , bottomRow_(new QHBoxLayout)
    , LProcent_(new QLabel)
    , position_(new ElidedLabel)
{
    setWindowTitle(u"Formularz: "_s + name);
    setMinimumSize(Look::onScreen(*this, {870, 500}));
    setWindowState(Qt::WindowMaximized);
    area_->setObjectName(u"ScrollBox1"_s);
    area_->setAccessibleName(u"Strony formularza"_s);
    LProcent_->setObjectName(u"LProcent"_s);
    position_->setObjectName(u"position"_s);

    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(0);
    makeToolBar();
    column->addWidget(toolBar_);
    makePageButtons();
    column->addLayout(pageRow_);
    pane_->setChildrenCollapsible(false);
    pane_->addWidget(area_);
    column->addWidget(pane_, 1);
    bottomRow_->setContentsMargins(Look::gap, Look::gap / 2, Look::gap, Look::gap / 2);
    bottomRow_->setSpacing(2 * Look::margin);
    bottomRow_->addWidget(position_);
    column->addLayout(bottomRow_);

    connect(area_, &PageArea::zoomChanged, this,
            [this](int percent) { LProcent_->setText(u"%1 %"_s.arg(percent)); });
    connect(area_, &PageArea::pointed, this, &TViewFormBMP::showPlace);
    position_->setText(u" "_s);
    area_->setFocus();
}

QAction *TViewFormBMP::addCommand(const Command &command, const std::function<void()> &routine,
                                  QAction *before)
{
    auto *action = new QAction(command.text, this);
    action->setIconText(command.text); // else its button loses the letter
    action->setObjectName(command.name);
    action->setShortcut(command.keys);
    action->setToolTip(
        command.keys.isEmpty()
            ? command.hint
            : u"%1 (%2)"_s.arg(command.hint, command.keys.toString(QKeySequence::NativeText)));
    if (!command.icon.isEmpty())
        action->setIcon(Look::icon(command.icon));
    connect(action, &QAction::triggered, this, routine);
    toolBar_->insertAction(before, action);
    return action;
}

QWidget *TViewFormBMP::addBesidePages(QWidget *widget)
{
    constexpr int narrowestPages = 180;
    area_->setMinimumWidth(narrowestPages);
    auto *beside = new ScrolledPage(widget, narrowestPages + pane_->handleWidth());
    pane_->insertWidget(0, beside);
    constexpr int half = 10000; // of more than any screen has
    pane_->setSizes({half, half});
    return beside;
}

void TViewFormBMP::addBehindPageNumbers(QWidget *widget)
{
    pageRow_->insertWidget(pageRow_->indexOf(LProcent_), widget);
}

void TViewFormBMP::addBelowPages(QWidget *widget)
{
    bottomRow_->addWidget(widget, 1);
}

void TViewFormBMP::makeToolBar()
{
    toolBar_->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
    constexpr int step = 5;
    addCommand({u"SBMinus5"_s,
                u"−"_s,
                u"Zmniejsz rozmiar podglądanego formularza o 5 %"_s,
                {},
                Qt::CTRL | Qt::Key_Minus},
               [this] { area_->setZoom(area_->zoom() - step); });
    addCommand({u"SBRozm100"_s,
                u"100 %"_s,
                u"Pokaż orginalny rozmiar formularza (100%)"_s,
                {},
                Qt::CTRL | Qt::Key_0},
               [this] { area_->setZoom(100); });
    addCommand({u"SBPlus5"_s,
                u"+"_s,
                u"Zwięsz rozmiar podglądanego formularza o 5 %"_s,
                {},
                Qt::CTRL | Qt::Key_Plus},
               [this] { area_->setZoom(area_->zoom() + step); });
    addCommand({u"SBFitPage"_s, u"Strona"_s, u"Dopasuj do strony"_s, {}, Qt::CTRL | Qt::Key_1},
               [this] { area_->fitPage(); });
    addCommand(
        {u"SBFitWidth"_s, u"Szerokość"_s, u"Dopasuj do szerokości"_s, {}, Qt::CTRL | Qt::Key_2},
        [this] { area_->fitWidth(); });
    toolBar_->addSeparator();
    outputs_ = {
        addCommand({u"SBPrintForm"_s, u"&Drukuj"_s, u"Drukuj formularz"_s, u"print"_s,
                    Qt::CTRL | Qt::Key_P},
                   [this] { printForm(); }),
        addCommand({u"SBtnPdf"_s, u"&PDF"_s, u"Zapisz w postaci dokumentu w formacie .pdf"_s,
                    u"pdf"_s, Qt::CTRL | Qt::Key_D},
                   [this] { savePdf(); }),
        addCommand({u"SBtnSave2File"_s, u"BMP"_s,
                    u"Zapisanie obrazu bitmapy w pliku dyskowym (*.bmp)"_s, u"save"_s},
                   [this] { SBtnSave2FileClick(); })};
    needPages_ = toolBar_->actions();
    auto *space = new QWidget;
    space->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    toolBar_->addWidget(space);
    addCommand({u"SBtnExit"_s, u"&Wstecz"_s, u"Wstecz"_s, u"back"_s}, [this] { reject(); });
}

void TViewFormBMP::makePageButtons()
{
    pageRow_->setContentsMargins(Look::gap, Look::gap / 2, Look::margin, Look::gap / 2);
    pageRow_->setSpacing(Look::gap / 2);
    pageRow_->addWidget(new QLabel(u"Strona:"_s));
    for (int page = 1; page <= buttonCount; ++page) {
        auto *button = new QToolButton;
        button->setObjectName(u"SBPage_%1"_s.arg(page));
        button->setText(page < 10    ? u"&%1"_s.arg(page)
                        : page == 10 ? u"1&0"_s
                                     : QString::number(page));
        connect(button, &QToolButton::clicked, this, [this, page] { SBPageClick(page); });
        button->hide();
        pageRow_->addWidget(button);
        pageButtons_ += button;
    }
    pageRow_->addStretch(1);
    pageRow_->addWidget(LProcent_);
}

void TViewFormBMP::ShowImages(DrawnPages pages)
{
    for (int i = 0; i < pageButtons_.size(); ++i)
        pageButtons_[i]->setVisible(i < int(pages.size()));
    for (QAction *command : std::as_const(needPages_)) {
        const QString whyNot = outputs_.contains(command) ? whyNoPrinting_ : QString();
        allow(*command, !pages.empty() && whyNot.isEmpty(),
              whyNot.isEmpty() ? u"formularz nie ma stron"_s : whyNot);
    }
    area_->setPages(std::move(pages));
}

void TViewFormBMP::SBPageClick(int page)
{
    area_->showPage(page);
}

void TViewFormBMP::forbidPrinting(const QString &reason)
{
    whyNoPrinting_ = reason;
    for (QAction *output : std::as_const(outputs_))
        allow(*output, false, reason);
}

void TViewFormBMP::showPlace(int page, QPointF place)
{
    const QPointF dots = place * dpi() / 25.4;
    position_->setText(page == 0 ? u" "_s
                                 : u"Strona: %1   X: %2 mm   Y: %3 mm     X: %4   Y: %5"_s.arg(page)
                                       .arg(place.x(), 0, 'f', 2)
                                       .arg(place.y(), 0, 'f', 2)
                                       .arg(int(dots.x()))
                                       .arg(int(dots.y())));
}

void TViewFormBMP::keyPressEvent(QKeyEvent *event)
{
    if (event->key() == Qt::Key_Plus || event->key() == Qt::Key_Minus)
        area_->setZoom(area_->zoom() + (event->key() == Qt::Key_Plus ? 5 : -5));
    else
        QDialog::keyPressEvent(event);
}

// --- Paper and files

void TViewFormBMP::printForm()
{
    if (print_)
        return print_();
    WindowPrintUi ui(services_, this);
    const DrawnPages pages = outputPages();
    PrintTarget target{.documentName = name_};
    target.toPage = int(pages.size());
    printPages(ui, pages, target);
}

void TViewFormBMP::savePdf()
{
    PrintTarget target{.documentName = name_};
    target.pdfFile =
        choosePdfFile(services_, this, u"Zapisywanie formularza w postaci dokumentu PDF"_s, name_);
    WindowPrintUi ui(services_, this);
    ui.OnSaved = [this](const QString &file) { showSaved(file); };
    if (!target.pdfFile.isEmpty())
        printPages(ui, outputPages(), target, 1, false);
}

/// Each page becomes a file of its own.
void TViewFormBMP::SBtnSave2FileClick()
{
    const QString key = u"Formularz"_s;
    const QString value = u"ImageSaveDir"_s;
    const QString lastFolder = services_.settings.ReadStrValue(key, value).value_or(QString());
    const QString caption = u"Zapisywanie formularza w postaci plików BMP"_s;
    const QString chosen = services_.prompter.fileToSave(
        this, {.title = caption,
               .folder = QDir(lastFolder).exists() && !lastFolder.isEmpty() ? lastFolder
                                                                            : documentsFolder(),
               .name = suggestedFileName(name_, u"bmp"_s),
               .filters = {u"Bitmapa (*.bmp)"_s},
               .extension = u"bmp"_s});
    if (chosen.isEmpty())
        return;
    const QFileInfo file(chosen);
    services_.settings.WriteStrValue(key, value, file.path());
    const DrawnPages pages = outputPages();
    _PGB progress(this, u"Zapisywanie formularza do plików BMP"_s);
    progress.HideAbort();
    progress.SetMax(int(pages.size()));
    int page = 0;
    for (const DrawnPage &drawn : pages) {
        const QString name = u"%1/%2%3.%4"_s.arg(file.path(), file.completeBaseName().trimmed(),
                                                 pageSuffix().arg(++page), file.suffix());
        QBuffer bytes;
        bytes.open(QIODevice::WriteOnly);
        pageImage(drawn, dpi()).save(&bytes, "BMP");
        if (!services_.prompter.mayWrite(name, caption) ||
            !services_.prompter.ReportIOError(writeFile(name, bytes.data())))
            return;
        progress.Step();
        showSaved(name);
    }
}

void TViewFormBMP::showSaved(const QString &file)
{
    position_->setText(u"Zapisano plik: "_s + QDir::toNativeSeparators(file));
}
