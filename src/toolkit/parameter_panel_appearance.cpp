// Where the rows of a parameter panel stand and how they look.
#include "toolkit/input_filter.h"
#include "toolkit/parameter_panel.h"

#include <QAction>
#include <QComboBox>
#include <QEvent>
#include <QLabel>
#include <QLineEdit>
#include <QPainter>

#include <algorithm>

using namespace Qt::StringLiterals;

/// Behind the field that the keyboard is in.
static constexpr QColor currentField{205, 224, 240};
/// Disabled widgets keep the colours of the style.
static void setColor(QWidget *widget, QPalette::ColorRole role, const QColor &color)
{
    QPalette colors = widget->palette();
    colors.setColor(QPalette::Active, role, color);
    colors.setColor(QPalette::Inactive, role, color);
    widget->setPalette(colors);
}

// --- Appearance

void _TRPar::Relayout()
{
    const QFontMetrics captions = fontMetrics();
    const QFontMetrics inputs(Look::fixedFont());
    sizes_.clear();
    inputHeight_ = 0;
    for (int n = 1; n <= count(); ++n) {
        describeRow(n);
        sizes_.push_back(input(n)->isHidden() ? FieldSize()
                                              : measureField(set_.GetDesc(n), captions, inputs));
        sizes_.back().hasTitle = row(n).title;
        inputHeight_ = std::max(inputHeight_, input(n)->sizeHint().height());
    }
    flowAgain();
}

void _TRPar::describeRow(int n)
{
    TEdit1 &row = this->row(n);
    const PoleDesc &field = set_.GetDesc(n);
    row.caption->setText(panelCaption(field).replace(u'&', u"&&"_s));
    if (!row.edit)
        return;
    row.filter->setField(field);
    row.edit->setReadOnly(isLocked(n));
    setColor(row.edit, QPalette::Base, isLocked(n) ? Look::ground : Look::surface);
    row.edit->setAlignment(isNumber(field.ValueType) ? Qt::AlignRight : Qt::AlignLeft);
    row.dictButton->setVisible(set_.HasDict(n));
    row.dictButton->setEnabled(!isLocked(n));
}

PanelPlan _TRPar::plan(int width) const
{
    const int letter = fontMetrics().averageCharWidth();
    return planPanel(sizes_, width,
                     {.lineHeight = inputHeight_ + inputHeight_ / 4,
                      .betweenFields = 3 * letter,
                      .titleHeight = 2 * inputHeight_,
                      .smallestInput = 10 * letter},
                     alignedColumns_);
}

void _TRPar::placeRows()
{
    const QRect area = contentsRect();
    const PanelPlan plan = this->plan(area.width());
    const int gap = fontMetrics().averageCharWidth();
    for (int n = 1; n <= count(); ++n) {
        const FieldPlace &place = plan.fields[size_t(n - 1)];
        const QPoint line = area.topLeft() + QPoint(0, place.top);
        row(n).caption->setGeometry(line.x() + place.caption, line.y(),
                                    place.input - place.caption - gap, inputHeight_);
        input(n)->setGeometry(line.x() + place.input, line.y(), place.inputWidth, inputHeight_);
        if (QLabel *title = row(n).title) {
            const QSize size = title->sizeHint();
            title->setGeometry(QRect(line - QPoint(0, size.height() + inputHeight_ / 3), size));
        }
    }
}

void _TRPar::flowAgain()
{
    updateGeometry();
    placeRows();
}

void _TRPar::AlignColumn(int n)
{
    alignedColumns_.insert(n);
    flowAgain();
}

void _TRPar::AddSectionTitle(int n, const QString &text, const QColor &background)
{
    if (!isField(n))
        return;
    delete row(n).title;
    auto *title = new QLabel(text, this);
    QFont bold = font();
    bold.setBold(true);
    title->setFont(bold);
    if (background.isValid()) {
        setColor(title, QPalette::Window, background);
        title->setAutoFillBackground(true);
        title->setMargin(3);
    }
    title->show();
    row(n).title = title;
    sizes_[size_t(n - 1)].hasTitle = true;
    flowAgain();
}

void _TRPar::AddSectionTitleAt(QStringView fieldName, const QString &text, const QColor &background)
{
    AddSectionTitle(set_.FindField(fieldName), text, background);
}

void _TRPar::FreeSectionTitles()
{
    for (int n = 1; n <= count(); ++n) {
        delete std::exchange(row(n).title, nullptr);
        sizes_[size_t(n - 1)].hasTitle = false;
    }
    flowAgain();
}

void _TRPar::SetCaptionColor(const QColor &color)
{
    captionColor_ = color;
    for (int n = 1; n <= count(); ++n)
        markRow(n);
}

void _TRPar::SetCaptionBackground(const QColor &color)
{
    for (TEdit1 &row : rows_) {
        setColor(row.caption, QPalette::Window, color);
        row.caption->setAutoFillBackground(true);
    }
}

void _TRPar::SetChoiceListColor(const QColor &color)
{
    for (TEdit1 &row : rows_) {
        if (row.list)
            setColor(row.list, QPalette::Button, color);
    }
}

void _TRPar::SetFieldHint(int n, const QString &text)
{
    if (!isField(n))
        return;
    row(n).hint = text;
    row(n).caption->setToolTip(text);
    input(n)->setToolTip(text);
    input(n)->setAccessibleDescription(text);
}

void _TRPar::SetFieldHints(FieldHints hints)
{
    for (const auto &[field, text] : hints)
        SetFieldHint(set_.FindField(field), text.toString());
}

QString _TRPar::FieldHint(int n) const
{
    return isField(n) ? row(n).hint : QString();
}

void _TRPar::EnableField(int n, bool enable)
{
    if (!isField(n))
        return;
    row(n).caption->setEnabled(enable);
    input(n)->setEnabled(enable);
}

bool _TRPar::IsFieldEnabled(int n) const
{
    return isField(n) && input(n)->isEnabled();
}

void _TRPar::EnableAll(bool enable)
{
    panelEnabled_ = enable;
    for (int n = 1; n <= count(); ++n)
        EnableField(n, enable);
}

void _TRPar::ShowField(int n, bool show)
{
    if (!isField(n))
        return;
    row(n).caption->setVisible(show);
    input(n)->setVisible(show);
    if (!show)
        forgetRefused(n);
}

/// A text that is no value goes with its field; nobody could mend it there.
void _TRPar::forgetRefused(int n)
{
    if (n == error_)
        setErrorField(0);
    if (row(n).edit && !_TSetP(set_).SetInputText(n, row(n).edit->text(), calendar_))
        showText(n, {});
}

void _TRPar::ShowAll(bool show)
{
    for (int n = 1; n <= count(); ++n)
        ShowField(n, show);
}

int _TRPar::heightForWidth(int width) const
{
    const QMargins margins = contentsMargins();
    return plan(width - margins.left() - margins.right()).height + margins.top() + margins.bottom();
}

QSize _TRPar::sizeHint() const
{
    const int width = 90 * fontMetrics().averageCharWidth();
    return {width, heightForWidth(width)};
}

QSize _TRPar::minimumSizeHint() const
{
    int width = 0;
    for (const FieldSize &size : sizes_)
        width = std::max(width, size.caption);
    return {width + 20 * fontMetrics().averageCharWidth(), inputHeight_};
}

/// The set may have got dictionaries and other options since the panel was made.
void _TRPar::showEvent(QShowEvent *event)
{
    Relayout();
    QWidget::showEvent(event);
}

void _TRPar::resizeEvent(QResizeEvent *)
{
    placeRows();
}

void _TRPar::changeEvent(QEvent *event)
{
    if (event->type() == QEvent::FontChange)
        Relayout();
    QWidget::changeEvent(event);
}

/// The field that the keyboard is in, and the one at fault, stand out by the band behind them.
void _TRPar::markRow(int n)
{
    if (!isField(n))
        return;
    setColor(row(n).caption, QPalette::WindowText,
             n == entered_ || n == error_ ? Look::text : captionColor_);
    update();
}

void _TRPar::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    for (const int n : {entered_, error_}) {
        if (!isField(n))
            continue;
        painter.setBrush(n == error_ ? Look::error : currentField);
        painter.drawRoundedRect(
            row(n).caption->geometry().united(input(n)->geometry()).adjusted(-4, -3, 4, 3), 4, 4);
    }
}
