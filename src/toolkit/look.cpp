#include "toolkit/look.h"

#include <QApplication>
#include <QPalette>
#include <QStyleFactory>

#include <array>

using namespace Qt::StringLiterals;

// Pictures in a static library are only linked in when someone asks for them by this name.
static void loadPictures()
{
    Q_INIT_RESOURCE(icons);
}

namespace Look
{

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
        colours.setColor(QPalette::Disabled, role, QColor(140, 151, 163));
    return colours;
}

static QString styleSheet()
{
    return uR"(
QPushButton {
    min-height: 18px; min-width: 64px; padding: 5px 14px;
    border: 1px solid %1; border-radius: 4px; background: %2; color: %3;
}
QPushButton:hover { background: %4; }
QPushButton:pressed { background: %1; }
QPushButton:focus { border: 2px solid %5; padding: 4px 13px; }
QPushButton:default { border-color: %5; }
QPushButton:disabled { color: #8c97a3; background: %6; }
QProgressBar {
    border: none; border-radius: 4px; background: #d8e0e8; max-height: 8px; min-height: 8px;
}
QProgressBar::chunk { border-radius: 4px; background: %5; }
QScrollBar { background: %6; border: none; }
QScrollBar:vertical { width: 12px; }
QScrollBar:horizontal { height: 12px; }
QScrollBar::handle { background: #a9b6c3; border: 3px solid %6; border-radius: 6px; }
QScrollBar::handle:hover { background: #7f8fa0; }
QScrollBar::handle:vertical { min-height: 28px; }
QScrollBar::handle:horizontal { min-width: 28px; }
QScrollBar::add-line, QScrollBar::sub-line { width: 0; height: 0; }
QScrollBar::add-page, QScrollBar::sub-page { background: none; }
QToolTip { border: 1px solid %1; padding: 3px; background: %2; color: %3; }
)"_s.arg(border.name(), surface.name(), text.name(), tint.name(), accent.name(), ground.name());
}

void apply(QApplication &application)
{
    loadPictures();
    application.setStyle(QStyleFactory::create(u"Fusion"_s));
    application.setPalette(palette());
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

QIcon icon(MessageIcon message)
{
    constexpr std::array names = {""_L1,        "confirm"_L1,     "error"_L1,    "exclamation"_L1,
                                  "warning"_L1, "information"_L1, "question"_L1, "no-entry"_L1,
                                  "stop"_L1,    "pause"_L1};
    return message == MessageIcon::None ? QIcon() : icon("message-"_L1 + names[size_t(message)]);
}

} // namespace Look
