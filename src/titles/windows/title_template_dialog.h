// Lets the user pick a template of titles, and say which of its values a title takes. Templates can
// be deleted here, too.
#pragma once

#include "titles/title_templates.h"
#include "toolkit/window_services.h"

#include <QDialog>

#include <span>
#include <vector>

class QListWidget;
class QPushButton;

class TitleTemplateDialog : public QDialog
{
    Q_OBJECT

public:
    /// `ticked` says for each option whether it is taken; it keeps what the user ticks. Options
    /// without any of the fields aren't offered.
    TitleTemplateDialog(const _TSetP &fields, std::span<const TemplateOption> options,
                        const QString &folder, std::vector<bool> &ticked,
                        const WindowServices &services, QWidget *owner);

    /// The file of the chosen template; empty when there is none.
    QString file() const;

private:
    void fill();
    void remove();

    const QString folder_;
    const WindowServices services_;
    QListWidget *ListBoxWZ_;
    QPushButton *SBtnPobierzWz_;
    QPushButton *SBtnDelWz_;
};
