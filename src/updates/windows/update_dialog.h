// The dialog in which the user says how far to go with a new version of the program, and in which
// folders the download and a copy of the running version go.
#pragma once

#include "toolkit/window_services.h"

#include <QDialog>

class QCheckBox;
class QLineEdit;
class QRadioButton;
class _TKomLineGOX;

struct UpdateChoices {
    enum Step { Check, Download, Install };

    Step step = Install;
    QString downloads = {};       ///< folder for what is fetched
    bool removesDownload = false; ///< once it is installed
    bool makesCopy = true;        ///< of the running version, before another is installed
    QString copies = {};          ///< folder for that
};

class _RParUpd : public QDialog
{
    Q_OBJECT

public:
    _RParUpd(const UpdateChoices &proposed, const WindowServices &services, QWidget *owner);

    /// After it was accepted, the folders that are needed are there.
    UpdateChoices choices() const;

    void accept() override;

private:
    /// A folder with "Zmień", and whether it may be made.
    struct FolderRow {
        QLineEdit *name;
        QCheckBox *mayCreate;
    };
    FolderRow addFolderRow(QWidget *group, const QString &caption, const QString &folder,
                           const QString &hint);
    bool isReady(const FolderRow &row);
    void ModeClick();

    const WindowServices services_;
    _TKomLineGOX *const KomLine_;
    QRadioButton *const RBCheck_;
    QRadioButton *const RBDownload_;
    QRadioButton *const RBInstall_;
    QWidget *const downloadGroup_;
    QWidget *const copyGroup_;
    QCheckBox *const CBDownload2_;
    QCheckBox *const CBKopia1_;
    FolderRow download_;
    FolderRow copy_;
};
