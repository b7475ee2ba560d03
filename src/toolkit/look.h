// How every window looks: colours, fonts, spacing and icons. Applied once to the application;
// windows take from here what the style doesn't give them by itself.
#pragma once

#include <QColor>
#include <QFont>
#include <QIcon>

class QApplication;
class QWidget;

namespace Look
{

void apply(QApplication &application);

inline constexpr QColor ground{246, 248, 250};
inline constexpr QColor surface{255, 255, 255};
inline constexpr QColor tint{237, 243, 248}; ///< every other row, headings
inline constexpr QColor border{190, 200, 211};
inline constexpr QColor text{27, 39, 51};
inline constexpr QColor quietText{86, 100, 115};
inline constexpr QColor accent{31, 95, 139};
inline constexpr QColor warningText{179, 38, 30}; ///< where no colour lies behind the text

// What a message means, as the status line and marked cells show it.
inline constexpr QColor idle{222, 229, 236};
inline constexpr QColor information{205, 239, 212};
inline constexpr QColor warning{255, 232, 153};
inline constexpr QColor error{255, 198, 192};
inline constexpr QColor notice{174, 240,
                               190}; ///< text of a notice, which stands on the dark of other texts

inline constexpr int margin = 12;
inline constexpr int gap = 8;

/// Arial, for all texts.
QFont textFont();
/// Courier New, for texts that are laid out in columns.
QFont fixedFont();

/// One of the pictures in icons/, by its file name: icon(u"print"_s).
QIcon icon(const QString &name);

/// The wanted size of a window, or what its screen has room for.
QSize onScreen(const QWidget &window, const QSize &wanted);
/// Where a window of this size begins: at the wanted place, or as near to it as leaves it whole.
QPoint onScreen(const QWidget &window, const QSize &size, QPoint wanted);

/// Opens a window in the middle of the one it belongs to, with this size or what the screen has
/// room for. Left to the system, it may open in a corner.
void openOverOwner(QWidget &window, const QSize &wanted);

} // namespace Look
