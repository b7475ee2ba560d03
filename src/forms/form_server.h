// Form definitions that the program's maker offers on a server: the signed list of them, and the
// files of each, which are as the signed list of their folder says. Blocks; windows let it run
// beside them.
#pragma once

#include "updates/folder_download.h"

struct OfferedForm {
    QString folder; ///< on the server
    QString id;     ///< names its folder here
    QString description;
    bool isHere = false; ///< all its files are, in the sizes that they have there
    bool operator==(const OfferedForm &) const = default;
};

/// The list of forms begins with its date, in a line of its own; 0 for one without.
PackedDate dateOfOffer(const QByteArray &text);
/// A line for each form, "folder|id|description"; one whose names might lead elsewhere is left out.
std::vector<OfferedForm> readOfferedForms(const QByteArray &text);

class FormServer
{
public:
    /// The settings keep the dates of its lists.
    explicit FormServer(TRegistryVELT &settings, UpdateServer server = formServer())
        : server_(std::move(server))
        , downloader_(server_.plainAllowed)
    {
        server_.memory = &settings;
    }

    bool isConfigured() const { return server_.isConfigured(); }

    struct Offer {
        TransferResult transfer;
        std::vector<OfferedForm> forms = {};
    };
    Offer offered(const QString &localFolder, const TransferProgress &progress = {}) const;
    FetchedFiles fetch(const OfferedForm &form, const TransferProgress &progress = {}) const;

private:
    UpdateServer serverOf(const OfferedForm &form) const;

    UpdateServer server_;
    Downloader downloader_;
};

/// "F_VAT7.BTR" in the local folder.
QString folderOfForm(const OfferedForm &form, const QString &localFolder);
