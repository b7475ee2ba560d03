// The list of earlier versions of the program that were kept, from which one is chosen to come
// back.
#pragma once

#include "updates/program_copies.h"

#include <QDialog>

struct WindowServices;
class QLabel;
class QPushButton;
class QTreeWidget;

class TSelectRestoreVersion : public QDialog
{
    Q_OBJECT

public:
    TSelectRestoreVersion(const QString &programFile, const QString &folder,
                          const WindowServices &services, QWidget *owner);

    /// None while none is chosen.
    const SavedVersion *selected() const;

private:
    void fill();
    void showSelected();
    void BtnChangeFolderClick();

    const WindowServices &services_;
    const QString programFile_;
    QString folder_;
    std::vector<SavedVersion> versions_;
    QLabel *const LFolderName_;
    QLabel *const LProgramName_;
    QTreeWidget *const SGWykaz_;
    QPushButton *const BtnSelect_;
};
