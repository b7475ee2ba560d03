// How table, text and pages of a definition follow each other in its designer. The window is built
// in form_designer_window.cpp; its files are in form_designer_files.cpp.
#include "forms/windows/form_designer.h"

#include "core/polish_letters.h"
#include "forms/windows/field_table.h"
#include "forms/windows/form_test_data.h"
#include "forms/windows/page_division.h"
#include "forms/windows/page_list.h"
#include "forms/windows/sample_font.h"
#include "print/form_definition_text.h"
#include "toolkit/availability.h"
#include "toolkit/input_filter.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QCheckBox>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QRadioButton>
#include <QStackedWidget>
#include <QTextBlock>

using namespace Qt::StringLiterals;

bool FormDesigner::isText() const
{
    return forms_->currentWidget() == MemoDefP_;
}

QStringList FormDesigner::lines()
{
    if (isText())
        return MemoDefP_->toPlainText().split(u'\n');
    takeTyped();
    return definitionHead(form_) + fields_->lines();
}

void FormDesigner::takeTyped()
{
    const auto length = [](const QLineEdit *input, double usual) {
        const double typed = input->text().replace(u',', u'.').toDouble();
        return typed > 0 ? typed : usual;
    };
    const _TSetP_BitMap usual;
    form_.title = EKoment_->text().trimmed();
    form_.size = {length(w_mm_, usual.size.width()), length(h_mm_, usual.size.height())};
    form_.dpi = Frm_dpi_->currentText().toInt();
    form_.measurePages();
    pages_->SyncPageImagesTable();
    division_->takeTyped();
}

void FormDesigner::load(const _TSetP_BitMap &form)
{
    division_->showPage(0);
    form_ = form;
    commentFilter_->show(form.title);
    w_mm_->setText(QString::number(form.size.width()));
    h_mm_->setText(QString::number(form.size.height()));
    const QString dpi = QString::number(form.dpi);
    if (Frm_dpi_->findText(dpi) < 0)
        Frm_dpi_->addItem(dpi); // a definition keeps its own
    Frm_dpi_->setCurrentText(dpi);
    fields_->load(form);
    pages_->load();
    refresh();
}

void FormDesigner::showForm(QWidget *shown)
{
    forms_->setCurrentWidget(shown);
    for (QWidget *input : std::initializer_list<QWidget *>{EKoment_, w_mm_, h_mm_, Frm_dpi_})
        input->setEnabled(!isText());
    for (QWidget *tool : std::initializer_list<QWidget *>{font_, pages_, division_})
        tool->setVisible(!isText());
    (isText() ? RB_tekst_ : RB_Tab_)->setChecked(true);
}

void FormDesigner::showAsText(const QStringList &lines)
{
    MemoDefP_->setPlainText(lines.join(u'\n'));
    showForm(MemoDefP_);
    MemoDefP_->setFocus();
    refresh();
}

void FormDesigner::showAsTable(const _TSetP_BitMap &form)
{
    showForm(fields_);
    load(form);
    fields_->setFocus();
}

void FormDesigner::RB_tekstClick()
{
    if (isText())
        return;
    if (isAccepted())
        showAsText(lines());
    else
        RB_Tab_->setChecked(true);
}

/// A text that cannot be read stays as it is.
void FormDesigner::RB_TabClick()
{
    if (!isText())
        return;
    if (const _TSetP_BitMap form = current(); isSound(form))
        showAsTable(form);
    else
        RB_tekst_->setChecked(true);
}

/// With the fields that are typed now.
_TSetP_BitMap FormDesigner::current()
{
    _TSetP_BitMap form;
    if (isText()) {
        form = _TSetP_BitMap::CreateFromLines(form_.folder, lines());
    } else {
        takeTyped();
        form = form_;
        form.setFields(fields_->lines());
    }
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
    QTextCursor cursor(MemoDefP_->document()->findBlockByNumber(firstLine - 1));
    cursor.select(QTextCursor::LineUnderCursor);
    MemoDefP_->setTextCursor(cursor);
    MemoDefP_->setFocus();
    return false;
}

// --- What is seen of it

void FormDesigner::refresh()
{
    soon_.stop();
    const DrawnPages pages = drawn(true);
    for (QAction *command : {preview_, testSwitch_, imageSwitch_, emptySwitch_})
        allow(*command, !pages.empty(), u"formularz nie ma stron"_s);
    ShowImages(pages);
    pages_->showSize();
    showCaption();
    markField();
}

/// As the switches ask for. The lines of blocks and split points are no part of the form.
DrawnPages FormDesigner::drawn(bool withDivision)
{
    _TSetP_BitMap form = current();
    form.drawBlocks = withDivision && division_->CBShowBlok->isChecked();
    form.drawSplitPoints = withDivision && division_->CBShowPktPodzialu->isChecked();
    form.drawImages = imageSwitch_->isChecked();
    form.drawFields = !emptySwitch_->isChecked();
    if (testSwitch_->isChecked())
        testData_->fill(form);
    return form.drawAll();
}

void FormDesigner::showCaption()
{
    const bool isNew = form_.file.isEmpty() && !isChanged();
    allow(*save_, !isNew, u"definicja jest pusta"_s);
    setName((form_.title.isEmpty() ? u"Formularz"_s : form_.title) +
            (emptySwitch_->isChecked() ? u" - pusty formularz"_s : QString()));
    if (isNew) {
        setWindowTitle(u"Nowy formularz"_s);
        return;
    }
    QString suffix;
    if (isEditing())
        suffix = form_.file.isEmpty()
                     ? u"      /nie utworzono pliku z opisem/"_s
                     : u"      /opis w pliku:%1%2/"_s.arg(
                           UpperCaseLong(form_.file), isChanged() ? u" (zmieniony)"_s : QString());
    setWindowTitle(u"Formularz: "_s + form_.title + suffix);
}

/// Where the field of the current row begins.
void FormDesigner::markField()
{
    const bool isMarking = isEditing() && !isText();
    const FieldTable::Place place = isMarking ? fields_->currentPlace() : FieldTable::Place{};
    area_->markPlace(place.page, place.millimetres);
    LHelpBmp_->setVisible(isMarking && !form_.pages.empty());
    allow(*font_->TMICopyOpisFont, isMarking && !fields_->currentIsEmpty(),
          u"najpierw opisz pole w tabeli"_s);
}

void FormDesigner::BtnPreviewClick()
{
    if (isText() && !isSound(current()))
        return;
    showDefinition(false);
}

bool FormDesigner::isEditing() const
{
    return !definition_->isHidden();
}

void FormDesigner::showDefinition(bool on)
{
    definition_->setVisible(on);
    preview_->setVisible(on);
    edit_->setVisible(!on);
    refresh();
}

void FormDesigner::SBPageClick(int page)
{
    pages_->choosePage(page);
    TViewFormBMP::SBPageClick(page);
}

void FormDesigner::ImageDblClick(int page, QPointF place)
{
    if (isEditing() && !isText())
        fields_->place(page, place, font_->asRow());
}
