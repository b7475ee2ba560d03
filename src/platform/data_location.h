// Where the user's data lie: finds the folder, makes what is missing in it, and names its
// sub-folders by what is kept in them.
#pragma once

#include "platform/data_path.h"
#include "platform/files.h"

#include <QStringList>

/// The folders in which the program's own folder, "VELT", may stand.
struct DataPlaces {
    QString chosen = {};            ///< "VELT" itself, when the environment names it in VELT_DATA
    QStringList olderVersions = {}; ///< looked into first, and used when data there can be changed
    QString user = {};              ///< where the data of a new user go

    /// Those of this user on this system.
    static DataPlaces ofThisUser();
};

class DataLocation
{
public:
    explicit DataLocation(const DataPlaces &places = DataPlaces::ofThisUser());

    /// Makes the data-set folder and its sub-folders unless they are there, and removes what killed
    /// programs have left in them.
    [[nodiscard]] FileProblem CreateDataSetFolders() const;

    const QString &System_Path() const { return systemPath_; }
    QString dataSetFolder() const { return path_.GetPath(2); }
    /// The user's and the system's copies of tables.
    QString tablesFolder() const { return folder(u"GLOB"); }
    /// The home folder: documents are saved here unless the user chooses another.
    QString homeFolder() const { return folder(u"DANE"); }
    /// What the program keeps for itself from run to run; only its user may read there.
    QString DeskFolderPath() const { return folder(u"DSK"); }

    /// The home folder; SetLevel3 leads from it to the others.
    const TPathVELT &path() const { return path_; }

private:
    QString folder(QStringView name) const;

    bool isChosen_; ///< by the environment, perhaps for a whole office
    QString systemPath_;
    TPathVELT path_;
};
