// The list from which a key is chosen out of a dictionary. It opens below the field that asks for
// it and is gone when a choice is made, or when the user turns elsewhere.
#pragma once

#include "core/dictionary.h"
#include "toolkit/blind_typing.h"

#include <QFrame>

#include <functional>

class QListWidget;

class _TSlownik_OWL : public QFrame
{
    Q_OBJECT

public:
    /// Takes the chosen key as text.
    using Choice = std::function<void(const QString &key)>;

    /// Belongs to the field's widget and deletes itself when it closes.
    _TSlownik_OWL(const SlownikHandle &dictionary, QWidget *field);

    /// Opens the list at the entry that holds the key typed so far.
    void Popup(const QString &typed, Choice choose);
    void Choose(bool accept);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;

private:
    QString keyText(int row) const;
    QRect place() const;

    const SlownikHandle &dictionary_;
    QWidget *field_;
    QListWidget *list_;
    Choice choose_;
    BlindTyping typing_;
};

/// The title of a list whose longest line has that many characters.
QString pickerTitle(const QString &dictionary, int longestLine);
