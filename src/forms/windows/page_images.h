// The images of a form's pages lie in the folder of its definition. Brings them there when a page
// is added, and when the definition is saved elsewhere.
#pragma once

#include <QString>

class QWidget;
struct WindowServices;

/// The name that the image has in the folder; empty when it cannot be read, which the user is told,
/// and when he doesn't want it there.
QString bringPageImage(const QString &image, const QString &folder, const WindowServices &services,
                       QWidget *window);
