#include "toolkit/look.h"

#include "toolkit/program_style.h"

#include <QApplication>
#include <QPalette>
#include <QScreen>

#include <algorithm>

using namespace Qt::StringLiterals;

// Pictures in a static library are only linked in when someone asks for them by this name.
static void loadPictures()
{
    Q_INIT_RESOURCE(icons);
}

namespace Look
{

static constexpr QColor disabledText{140, 151, 163};
static constexpr QColor groove{216, 224, 232};

static QPalette palette()
{
    QPalette colours(text, surface, surface, border, quietText, text, text, surface, ground);
    colours.setColor(QPalette::AlternateBase, tint);
    colours.setColor(QPalette::Button, surface);
    colours.setColor(QPalette::Highlight, accent);
    colours.setColor(QPalette::HighlightedText, surface);
    colours.setColor(QPalette::Link, accent);
    colours.setColor(QPalette::ToolTipBase, surface);
    colours.setColor(QPalette::ToolTipText, text);
    colours.setColor(QPalette::PlaceholderText, quietText);
    for (const auto role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText})
        colours.setColor(QPalette::Disabled, role, disabledText);
    colours.setColor(QPalette::Disabled, QPalette::Base, ground);
    return colours;
}

/// The command under the mouse keeps its dark picture, which the accent colour would swallow.
static QPalette menuPalette()
{
    QPalette colours = palette();
    colours.setColor(QPalette::Highlight, idle);
    colours.setColor(QPalette::HighlightedText, text);
    return colours;
}

static QString styleSheet()
{
    QString sheet = uR"(
QPushButton {
    padding: 6px 16px;
    border: 1px solid $border; border-radius: 4px; background: $surface; color: $text;
}
QPushButton:hover { background: $tint; }
QPushButton:pressed, QPushButton:checked { background: $border; }
QPushButton:focus { border: 2px solid $accent; padding: 5px 15px; }
QPushButton:default { border-color: $accent; }
QPushButton:disabled { color: $disabled; background: $ground; }
QToolBar { border: none; border-bottom: 1px solid $border; padding: 4px; spacing: 4px; }
QToolBar QToolButton { padding: 5px 8px; border: 1px solid transparent; border-radius: 4px; }
QToolBar QToolButton:hover, QToolBar QToolButton:focus { border-color: $border; background: $tint; }
QToolBar QToolButton:focus { border-color: $accent; }
QToolBar QToolButton:pressed, QToolBar QToolButton:open { background: $border; }
QToolBar QToolButton[popupMode="1"], QToolBar QToolButton[popupMode="2"] { padding-right: 22px; }
QToolBar QToolButton::menu-button { border: none; width: 18px; }
QToolBar QToolButton::menu-indicator { subcontrol-position: center right; right: 6px; }
QToolBar QToolBarExtension[popupMode="2"] {
    background: $idle; padding: 0; qproperty-icon: url(:/icons/down.svg);
}
QToolBar QToolBarExtension::menu-indicator { image: none; }
QDialogButtonBox { dialogbuttonbox-buttons-have-icons: 0; }
QProgressBar {
    border: none; border-radius: 4px; background: $groove; max-height: 8px; min-height: 8px;
}
QProgressBar::chunk { border-radius: 4px; background: $accent; }
QScrollBar { background: $ground; border: none; }
QScrollBar:vertical { width: 12px; }
QScrollBar:horizontal { height: 12px; }
QScrollBar::handle { background: $disabled; border: 3px solid $ground; border-radius: 6px; }
QScrollBar::handle:hover { background: $quiet; }
QScrollBar::handle:vertical { min-height: 28px; }
QScrollBar::handle:horizontal { min-width: 28px; }
QScrollBar::add-line, QScrollBar::sub-line { width: 0; height: 0; }
QScrollBar::add-page, QScrollBar::sub-page { background: none; }
QAbstractScrollArea::corner { background: $ground; border: none; }
QToolTip { border: 1px solid $border; padding: 3px; background: $surface; color: $text; }
)"_s;
    const std::pair<QLatin1String, QColor> colours[] = {
        {"$accent"_L1, accent},   {"$idle"_L1, idle},
        {"$border"_L1, border},   {"$ground"_L1, ground},
        {"$surface"_L1, surface}, {"$text"_L1, text},
        {"$tint"_L1, tint},       {"$disabled"_L1, disabledText},
        {"$quiet"_L1, quietText}, {"$groove"_L1, groove},
    };
    for (const auto &[name, colour] : colours)
        sheet.replace(name, colour.name());
    return sheet;
}

void apply(QApplication &application)
{
    loadPictures();
    application.setStyle(new ProgramStyle);
    application.setPalette(palette());
    application.setPalette(menuPalette(), "QMenu");
    application.setPalette(menuPalette(), "QMenuBar");
    application.setFont(textFont());
    application.setStyleSheet(styleSheet());
}

QFont textFont()
{
    QFont font(u"Arial"_s, 10);
    font.setStyleHint(QFont::SansSerif);
    return font;
}

QFont fixedFont()
{
    QFont font(u"Courier New"_s, 10);
    font.setStyleHint(QFont::Monospace);
    return font;
}

QIcon icon(const QString &name)
{
    loadPictures();
    return QIcon(u":/icons/%1.svg"_s.arg(name));
}

static constexpr QSize frame(20, 40); ///< of a window, as thick as any system draws it

QSize onScreen(const QWidget &window, const QSize &wanted)
{
    return wanted.boundedTo(window.screen()->availableGeometry().size() - frame);
}

QPoint onScreen(const QWidget &window, const QSize &size, QPoint wanted)
{
    const QRect room = window.screen()->availableGeometry();
    const QSize rest = room.size() - frame - size;
    return {std::clamp(wanted.x(), room.left(), room.left() + std::max(0, rest.width())),
            std::clamp(wanted.y(), room.top(), room.top() + std::max(0, rest.height()))};
}

void openOverOwner(QWidget &window, const QSize &wanted)
{
    window.resize(onScreen(window, wanted));
    if (const QWidget *owner = window.parentWidget())
        window.move(onScreen(window, window.size(),
                             owner->window()->geometry().center() - window.rect().center()));
}

} // namespace Look
