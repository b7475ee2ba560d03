// Asks how many copies of an enforcement title are to be printed and, for blank forms, what they
// consist of. The answers are proposed again the next time.
#pragma once

#include "printouts/title_pages.h"
#include "toolkit/window_services.h"

#include <QDialog>
#include <QMap>

#include <span>

struct TitlePrintChoice {
    QStringView name; ///< under which settings keep it
    QStringView caption;
    int usual;
    int most;                        ///< 1: yes or no
    int BlankTitle::*part = nullptr; ///< of a blank form that it counts
};

class TitlePrintDialog : public QDialog
{
    Q_OBJECT

public:
    enum Answer { Print = QDialog::Accepted, Preview = 2 };

    TitlePrintDialog(const QString &caption, const QString &settingsKey,
                     std::span<const TitlePrintChoice> choices, bool offersPreview,
                     const WindowServices &services, QWidget *owner);

    int operator[](const TitlePrintChoice &choice) const
    {
        return values_.value(choice.name.toString());
    }

public Q_SLOTS:
    void done(int answer) override;

private:
    QWidget *makeInput(const TitlePrintChoice &choice);

    const WindowServices services_;
    const QString settingsKey_;
    QMap<QString, int> values_;
};
