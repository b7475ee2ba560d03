// Offers the form definitions of the maker's server and fetches those that the user ticks.
#pragma once

#include "forms/form_server.h"
#include "toolkit/window_services.h"

#include <QDialog>

#include <optional>

class QCheckBox;
class QLabel;
class QPushButton;
class QVBoxLayout;

class TGetForm_From_FTP : public QDialog
{
    Q_OBJECT

public:
    TGetForm_From_FTP(const FormServer &server, const QString &localFolder,
                      const WindowServices &services, QWidget *owner);

    /// Asks the server what it has, and shows it. False when there is nothing to choose from, which
    /// the user is told.
    bool Open();

private:
    void showTicked();
    void OKClick();
    std::optional<FetchedFiles> fetch(const OfferedForm &form, bool isLast);
    bool save(const OfferedForm &form, const std::vector<FetchedFile> &files);
    void BtnChangeLLPClick();

    const FormServer server_;
    QString localFolder_;
    const WindowServices services_;
    std::vector<OfferedForm> forms_;
    QList<QCheckBox *> boxes_;
    QVBoxLayout *list_;
    QLabel *folder_;
    QPushButton *fetch_;
};
