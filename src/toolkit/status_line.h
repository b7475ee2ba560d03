// The line of an editing window that reports what happens there: information in green, warnings in
// yellow, errors in light red with a beep. Mistakes in typing are told here, never in a box.
#pragma once

#include "toolkit/elided_label.h"
#include "toolkit/look.h"

#include <QStringList>

class _TKomLineGOX : public ElidedLabel
{
    Q_OBJECT

public:
    explicit _TKomLineGOX(QWidget *parent = nullptr);

    void ShowInfo(const QString &text);
    /// "   UWAGA:  text !"
    void ShowWarning(const QString &text);
    /// All that aren't empty; without any the line is cleared. Returns what stands there now.
    QString ShowWarnings(QStringList texts);
    /// A result that should catch the eye.
    void ShowNotice(const QString &text);

    /// An error by its number, with the text it is about; 0 shows the text itself. -1 clears the
    /// line, -255 only beeps, and 1000 is kept back while a message stands.
    void ShowError(int code, const QString &text = {});
    void Clear() { ShowError(-1); }

    /// The colour of the line while nothing stands on it.
    void SetIdleColor(const QColor &colour);

private:
    void put(const QString &text, const QColor &background, const QColor &foreground = Look::text);

    QColor idle_ = Look::idle;
    bool messageStands_ = false;
};
