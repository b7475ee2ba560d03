// Lets the user pick a template of titles, and say which of its values a title takes. Templates can
// be deleted here, too.
#pragma once

#include "titles/title_templates.h"
#include "toolkit/window_services.h"

#include <QDialog>

#include <vector>

class QCheckBox;
class QListWidget;
class QPushButton;

class TitleTemplateDialog : public QDialog
{
    Q_OBJECT

public:
    /// `ticked` says for each option of the version whether it is taken; it keeps what the user
    /// ticks.
    TitleTemplateDialog(const TitleVersion &version, const QString &folder,
                        std::vector<bool> &ticked, const WindowServices &services, QWidget *owner);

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
