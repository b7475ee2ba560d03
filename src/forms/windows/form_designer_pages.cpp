// The pages of a form definition, and what helps to fill its table of fields.
#include "core/text_tools.h"
#include "forms/windows/form_designer.h"
#include "platform/files.h"
#include "print/field_fonts.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/record_grid.h"
#include "toolkit/status_line.h"

#include <QCheckBox>
#include <QColorDialog>
#include <QComboBox>
#include <QDialogButtonBox>
#include <QFileInfo>
#include <QFontDialog>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QVBoxLayout>

#include <algorithm>

using namespace Qt::StringLiterals;

static constexpr size_t mostPages = 15;

// --- Pages

FormPage *FormDesigner::chosenPage()
{
    const int index = CBFileList_->currentIndex();
    return index >= 0 && index < int(form_.pages.size()) ? &form_.pages[size_t(index)] : nullptr;
}

void FormDesigner::SBAddObrazClick()
{
    const QString chosen = services_.prompter.fileToOpen(
        this, {.title = u"Wczytywanie obrazu z pliku BMP lub JPG"_s,
               .folder = form_.folder,
               .filters = {u"Bitmapa (*.bmp)"_s, u"Plik graficzny (*.jpg *.jpeg *.png)"_s,
                           u"Wszystkie pliki (*)"_s}});
    const QString name = chosen.isEmpty() ? QString() : imageInFolder(chosen);
    if (name.isEmpty())
        return;
    FormPage page = form_.LoadPageImage(name);
    if (page.isMissing)
        services_.prompter.MsgBoxError(u"Nie można wczytać obrazu z pliku:"_s, name,
                                       u"Dodawanie strony formularza"_s);
    else
        addPage(std::move(page));
}

/// Images lie beside the definition. Gives the name there; empty when the user doesn't want that.
QString FormDesigner::imageInFolder(const QString &chosen)
{
    const QFileInfo source(chosen);
    const QString caption = u"Kopiowanie obrazu do foldera \"formularza\""_s;
    if (QFileInfo(source.path()) == QFileInfo(form_.folder))
        return source.fileName();
    // What cannot be read needs no copy.
    const FileContent image = readFile(chosen);
    if (!services_.prompter.ReportIOError(image.problem))
        return {};
    const QString target = form_.folder + u'/' + source.fileName();
    const bool isThere = CheckFileExists(target);
    if (isThere ? !services_.prompter.mayWrite(target, caption)
                : services_.prompter.MessQuestAskOwned(
                      this,
                      u"W folderze: \r\n%1\r\nnie znaleziono pliku z obrazem: %2 !\r\n\r\n"
                      "Czy przekopiować plik z foldera: \r\n%3\r\ndo foldera: \r\n%1 ?"_s.arg(
                          form_.folder, source.fileName(), source.path()),
                      caption, u"T a k|N i e"_s, 1, MessageIcon::Warning, true) != 1)
        return {};
    return services_.prompter.ReportIOError(writeFile(target, image.bytes)) ? source.fileName()
                                                                            : QString();
}

void FormDesigner::addPage(FormPage page)
{
    if (form_.pages.size() >= mostPages)
        return;
    const int number = int(form_.pages.size()) + 1;
    page.resource = _TSetP_BitMap::IsEmptyPageName(page.file)
                        ? u"EMPTYPAGE"_s
                        : u"Page%1"_s.arg(number, 2, 10, QChar(u'0'));
    const QString name = page.file.toUpper();
    form_.pages.push_back(std::move(page));
    CBFileList_->addItem(name);
    CBFileList_->setCurrentIndex(number - 1);
    choosePage(number - 1);
    changed();
}

/// Only the last one goes: fields are placed by the numbers of pages.
void FormDesigner::SBDelObrazClick()
{
    if (form_.pages.empty())
        return;
    form_.pages.pop_back();
    CBFileList_->removeItem(CBFileList_->count() - 1);
    choosePage(CBFileList_->currentIndex());
    changed();
}

void FormDesigner::choosePage(int index)
{
    SBAddObraz_->setEnabled(form_.pages.size() < mostPages);
    SBDelObraz_->setEnabled(!form_.pages.empty() && index + 1 == int(form_.pages.size()));
    if (isLoading_)
        return;
    const FormPage *page = chosenPage();
    for (QWidget *input : std::initializer_list<QWidget *>{blocks_, points_, resource_})
        input->setEnabled(page);
    LRozmiarStrony_->setText(page ? u"rozmiar strony (mm) - szerokość X wysokość: %1 x %2"_s
                                        .arg(page->size.width(), 0, 'f', 1)
                                        .arg(page->size.height(), 0, 'f', 1)
                                  : QString());
    resource_->setText(page ? page->resource : QString());
    resource_->setVisible(CBResource_->isChecked());

    blocks_->ClearRows();
    points_->ClearRows();
    if (!page)
        return;
    for (const FormBlock &block : page->blocks) {
        blockRow_.SetReal(1, block.top);
        blockRow_.SetReal(2, block.bottom);
        blocks_->AppendRow();
        blocks_->RecordToRow(blocks_->DataRows());
    }
    for (const double point : page->splitPoints) {
        pointRow_.SetReal(1, point);
        points_->AppendRow();
        points_->RecordToRow(points_->DataRows());
    }
    area_->showPage(index + 1);
}

void FormDesigner::takePageTables()
{
    form_.hasResources = CBResource_->isChecked();
    resource_->setVisible(form_.hasResources);
    if (FormPage *page = chosenPage()) {
        page->resource = resource_->text().trimmed().toUpper();
        page->blocks.clear();
        for (int row = 1; row <= blocks_->DataRows(); ++row) {
            blocks_->RowToRecordAt(row);
            if (!blocks_->RowIsEmpty(row))
                page->blocks.push_back({blockRow_.GetReal(1), blockRow_.GetReal(2)});
        }
        page->splitPoints.clear();
        for (int row = 1; row <= points_->DataRows(); ++row) {
            points_->RowToRecordAt(row);
            if (!points_->RowIsEmpty(row))
                page->splitPoints.push_back(pointRow_.GetReal(1));
        }
        std::ranges::sort(page->blocks, {}, &FormBlock::top);
        std::ranges::sort(page->splitPoints);
    }
    changed();
}

// --- Fields

/// Rows without a name declare nothing yet.
QStringList FormDesigner::fieldLines()
{
    QStringList lines;
    for (int row = 1; row <= fieldTable_->DataRows(); ++row) {
        fieldTable_->RowToRecordAt(row);
        if (!fieldTable_->RowIsEmpty(row))
            lines += fieldLine(fieldRow_);
    }
    return lines;
}

/// What is being typed; an empty row asks for nothing.
bool FormDesigner::isAccepted()
{
    return fieldTable_->RowIsEmpty(fieldTable_->CurRow()) || fieldTable_->AcceptCell();
}

void FormDesigner::placeField(int page, QPointF place)
{
    if (isText() || !definition_->isVisible())
        return;
    const auto fill = [this](QStringView name, const QString &text) {
        const int col = fieldRow_.FindField(name);
        if (fieldTable_->CellIsEmpty(col, fieldTable_->CurRow()))
            fieldTable_->SetCellText(fieldTable_->CurRow(), col, text);
    };
    const auto hundredths = [](double length) {
        return QString::number(std::floor(length * 100) / 100, 'f', 2);
    };
    fill(u"Nstr", QString::number(page));
    fill(u"X", hundredths(place.x()));
    fill(u"Y", hundredths(place.y()));
    insertFont(true);
}

void FormDesigner::insertFont(bool onlyWhereEmpty)
{
    _TSetP sample = _TSetP::CreateForPrint();
    sample.InitPrintAttr(sample.AddField(u"x"_s, {}, ValueType::S, 1));
    SetPrintFontFrom(sample, 1, font_, colour_);
    _TSetP described = fieldTable();
    describeField(sample, 1, described);
    const int row = fieldTable_->CurRow();
    for (const QStringView name : {u"FS", u"FN", u"FSt", u"FC"}) {
        const int col = fieldRow_.FindField(name);
        if (!onlyWhereEmpty || fieldTable_->CellIsEmpty(col, row))
            fieldTable_->SetCellText(row, col, described.GetTrimText(col));
    }
    changed();
}

QLayout *FormDesigner::makeFontTools()
{
    auto *column = new QVBoxLayout;
    column->setSpacing(Look::gap / 2);
    const auto add = [&](const QString &text, auto routine) {
        auto *button = new QPushButton(text);
        button->setAutoDefault(false);
        connect(button, &QPushButton::clicked, this, routine);
        column->addWidget(button, 0, Qt::AlignLeft);
    };
    fontText_ = new QLabel;
    add(u"Czcionka"_s, [this] {
        bool isChosen = false;
        const QFont font = QFontDialog::getFont(&isChosen, font_, this);
        if (isChosen)
            font_ = font;
        describeFont();
    });
    add(u"Kolor"_s, [this] {
        if (const QColor colour = QColorDialog::getColor(colour_, this); colour.isValid())
            colour_ = colour;
        describeFont();
    });
    add(u"Wstaw opis czcionki do pola"_s, [this] { insertFont(false); });
    add(u"Opcje pola"_s, [this] { chooseOptions(); });
    column->insertWidget(0, fontText_);
    describeFont();
    connect(fieldTable_, &QAbstractItemView::doubleClicked, this, [this](const QModelIndex &cell) {
        if (cell.column() + 1 == fieldRow_.FindField(u"Opcje"))
            chooseOptions();
    });
    return column;
}

/// In the colour and the style that a new field gets.
void FormDesigner::describeFont()
{
    fontText_->setText(u"%1 %2"_s.arg(font_.family()).arg(font_.pointSize()));
    QFont font = font_;
    font.setPointSize(std::min(font.pointSize(), 12));
    fontText_->setFont(font);
    QPalette palette = fontText_->palette();
    palette.setColor(QPalette::WindowText, colour_);
    fontText_->setPalette(palette);
}

void FormDesigner::chooseOptions()
{
    struct Option {
        QString code;
        QString caption;
    };
    const Option options[] = {
        {u"NP"_s, u"pole nie może być \"puste\""_s},
        {u"P"_s, u"pole musi być całkowicie zapełnione"_s},
        {u"PLD"_s, u"pierwsza litera zamieniana na dużą"_s},
        {u"WLD"_s, u"wszystkie litery zamieniane są na duże"_s},
        {u"NAKT"_s, u"zakaz aktualizacji pola"_s},
        {u"N+"_s, u"liczba nie może być dodatnia"_s},
        {u"N-"_s, u"liczba nie może być ujemna"_s},
        {u"N0"_s, u"liczba nie może być równa 0"_s},
    };
    const int col = fieldRow_.FindField(u"Opcje");
    const int row = fieldTable_->CurRow();
    const QStringList present =
        fieldTable_->cellText(col, row).toUpper().replace(u',', u' ').split(u' ');

    QDialog dialog(this);
    dialog.setWindowTitle(u"Aktualnie ustawione opcje pola:"_s);
    auto *column = new QVBoxLayout(&dialog);
    QList<QCheckBox *> boxes;
    for (const Option &option : options) {
        boxes += new QCheckBox(option.caption);
        boxes.last()->setChecked(present.contains(option.code));
        column->addWidget(boxes.last());
    }
    auto *buttons = new QDialogButtonBox;
    buttons->addButton(u"Ustaw wybrane opcje"_s, QDialogButtonBox::AcceptRole);
    buttons->addButton(u"Powrót bez zmiany opcji"_s, QDialogButtonBox::RejectRole);
    connect(buttons, &QDialogButtonBox::accepted, &dialog, &QDialog::accept);
    connect(buttons, &QDialogButtonBox::rejected, &dialog, &QDialog::reject);
    column->addWidget(buttons);
    if (dialog.exec() != QDialog::Accepted)
        return;
    QStringList chosen;
    for (int i = 0; i < boxes.size(); ++i)
        if (boxes[i]->isChecked())
            chosen += options[i].code;
    fieldTable_->SetCellText(row, col, chosen.join(u','));
    changed();
}
