// Whether a button or a command can be used now. A grey one says in its tool tip why.
#pragma once

#include <QString>
#include <QVariant>

/// What the control does, and why not now when there is a reason.
inline QString hintWith(const QString &hint, QStringView whyNot)
{
    if (whyNot.isEmpty() || hint.isEmpty())
        return hint + whyNot.toString();
    return QStringLiteral("%1: %2").arg(hint, whyNot);
}

/// The window may have given the control another hint meanwhile, which is then its own.
template <typename Control>
void explain(Control &control, QStringView whyNot)
{
    constexpr char own[] = "ownHint";
    constexpr char shown[] = "shownHint";
    if (control.toolTip() != control.property(shown).toString())
        control.setProperty(own, control.toolTip());
    const QString hint = hintWith(control.property(own).toString(), whyNot);
    control.setProperty(shown, hint);
    control.setToolTip(hint);
}

template <typename Control>
void allow(Control &control, bool isAllowed, const QString &whyNot)
{
    control.setEnabled(isAllowed);
    explain(control, isAllowed ? QStringView() : whyNot);
}
