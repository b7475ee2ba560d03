#include "forms/windows/sample_font.h"

#include "print/field_fonts.h"
#include "print/form_definition_text.h"
#include "toolkit/look.h"

#include <QAction>
#include <QColorDialog>
#include <QFontDialog>
#include <QFrame>
#include <QGridLayout>
#include <QLabel>
#include <QMouseEvent>
#include <QPushButton>

using namespace Qt::StringLiterals;

SampleFont::SampleFont(QWidget *parent)
    : QWidget(parent)
    , TMICopyOpisFont(new QAction(u"Wstaw opis czcionki do pola"_s, this))
    , font_(u"Courier New"_s, 10)
    , LTestFont_(new QLabel(u"\"Kliknij\" napis aby zobaczyć podgląd "_s))
    , description_(new QLabel)
{
    const auto button = [this](const QString &name, const QString &text, auto click) {
        auto *made = new QPushButton(text);
        made->setObjectName(name);
        made->setAutoDefault(false);
        connect(made, &QPushButton::clicked, this, click);
        return made;
    };
    TMICopyOpisFont->setObjectName(u"TMICopyOpisFont"_s);
    auto *insert =
        button(u"insertFont"_s, TMICopyOpisFont->text(), [this] { TMICopyOpisFont->trigger(); });
    connect(TMICopyOpisFont, &QAction::changed, insert, [this, insert] {
        insert->setEnabled(TMICopyOpisFont->isEnabled());
        insert->setToolTip(TMICopyOpisFont->toolTip());
    });

    LTestFont_->setObjectName(u"LTestFont"_s);
    LTestFont_->setCursor(Qt::PointingHandCursor);
    LTestFont_->installEventFilter(this);
    description_->setObjectName(u"fontDescription"_s);
    for (QLabel *label : {LTestFont_, description_}) {
        label->setContextMenuPolicy(Qt::ActionsContextMenu);
        label->addAction(TMICopyOpisFont);
    }

    auto *grid = new QGridLayout(this);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setVerticalSpacing(0);
    grid->setHorizontalSpacing(Look::gap);
    grid->addWidget(button(u"SBtnDemoFont"_s, u"Czcionka"_s, [this] { SBtnDemoFontClick(); }), 0, 0,
                    2, 1);
    grid->addWidget(button(u"SBtnColor"_s, u"Kolor"_s, [this] { SBtnColorClick(); }), 0, 1, 2, 1);
    grid->addWidget(description_, 0, 2);
    grid->addWidget(LTestFont_, 1, 2);
    grid->addWidget(insert, 0, 3, 2, 1);
    grid->setColumnStretch(2, 1);
    describe();
}

_TSetP SampleFont::asRow() const
{
    _TSetP sample = _TSetP::CreateForPrint();
    sample.InitPrintAttr(sample.AddField(u"x"_s, {}, ValueType::S, 1));
    SetPrintFontFrom(sample, 1, font_, colour_);
    _TSetP row = fieldTable();
    describeField(sample, 1, row);
    return row;
}

void SampleFont::SBtnDemoFontClick()
{
    bool isChosen = false;
    const QFont font = QFontDialog::getFont(&isChosen, font_, this);
    if (isChosen)
        font_ = font;
    describe();
}

void SampleFont::SBtnColorClick()
{
    if (const QColor colour = QColorDialog::getColor(colour_, this); colour.isValid())
        colour_ = colour;
    describe();
}

/// "Arial 10 [Bold Italic] $00FF0000"
void SampleFont::describe()
{
    const _TSetP row = asRow();
    const auto text = [&](QStringView name) { return row.GetTrimText(row.FindField(name)); };
    const QString styles = text(u"FSt").isEmpty() ? QString() : u" [%1]"_s.arg(text(u"FSt"));
    description_->setText(text(u"FN") + u' ' + text(u"FS") + styles + u' ' + text(u"FC"));
    QPalette palette = LTestFont_->palette();
    palette.setColor(QPalette::WindowText, colour_);
    LTestFont_->setPalette(palette);
}

// --- The sample that follows the mouse

bool SampleFont::eventFilter(QObject *watched, QEvent *event)
{
    const auto *mouse = dynamic_cast<QMouseEvent *>(event);
    if (watched == LTestFont_ && mouse) {
        const QPoint place = window()->mapFromGlobal(mouse->globalPosition().toPoint());
        if (event->type() == QEvent::MouseButtonPress && mouse->button() == Qt::LeftButton)
            LTestFontMouseDown(place);
        else if (event->type() == QEvent::MouseMove)
            LTestFontMouseMove(place);
        else if (event->type() == QEvent::MouseButtonRelease)
            LTestFontMouseUp();
    }
    return QWidget::eventFilter(watched, event);
}

/// As large as on paper; its middle is white as paper is.
void SampleFont::LTestFontMouseDown(QPoint mouse)
{
    constexpr int edge = 10;
    sample_ = new QFrame(window());
    sample_->setObjectName(u"fontSample"_s);
    sample_->setFrameShape(QFrame::Box);
    sample_->setAutoFillBackground(true);
    auto *row = new QHBoxLayout(sample_);
    row->setContentsMargins(edge, edge, edge, edge);
    row->setSpacing(0);
    for (const QString &text : {u" Tekst"_s, u" przyk"_s, u"ładowy"_s}) {
        auto *part = new QLabel(text);
        part->setFont(font_);
        QPalette palette = LTestFont_->palette();
        palette.setColor(QPalette::Window, Qt::white);
        part->setPalette(palette);
        part->setAutoFillBackground(row->count() == 1);
        row->addWidget(part);
    }
    LTestFontMouseMove(mouse);
    sample_->show();
}

void SampleFont::LTestFontMouseMove(QPoint mouse)
{
    if (!sample_)
        return;
    sample_->adjustSize();
    sample_->move(mouse);
    sample_->raise();
}

void SampleFont::LTestFontMouseUp()
{
    delete sample_;
    sample_ = nullptr;
}
