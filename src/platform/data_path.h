// Where the program keeps its data: a base folder, in it a system folder (".SBD"), in that data-set
// folders (".BTR") with their files. A TPathVELT is one place in that order.
#pragma once

#include <QString>

#include <array>

class TPathVELT
{
public:
    static constexpr int levelLimit = 4;

    TPathVELT() = default;
    /// With a folder between the base folder and the system folder.
    static TPathVELT CreateSub(const QString &subfolder);
    /// Empty when the text is no path of this kind.
    static TPathVELT CreateParse(const QString &fullPath);
    /// The source down to its data set, with another description name.
    static TPathVELT CreateFrom(const TPathVELT &source, const QString &descName = {});

    void PushLevel(const QString &name);
    void PopLevel();
    bool AllLevelsSet() const { return count_ == levelLimit; }
    /// Adds the names in order, up to the first empty one.
    void SetLevels(const std::array<QString, levelLimit> &names);
    /// Goes to another data set of the same system.
    void SetLevel3(const QString &name);

    /// The path down to a level; a level that isn't set stands in it as "*".
    QString GetPath(int lastLevel) const;
    QString GetFullPath() const { return GetPath(count_); }
    /// The folder name of a level; empty when it isn't set.
    QString GetLevelName(int number) const;
    QString GetDescName() const;

    bool DataFileExists(const QString &fileName) const;
    bool DesFileExists(const QString &name) const;
    /// A record file is a description with its data.
    bool RecordFileExists(const QString &name) const;

    /// Takes a full path apart: the root, the folders down to the system folder, the system, the
    /// data set. False, and nothing changed, when the endings stand in the wrong place.
    bool ParsePath(const QString &text);

private:
    const QString &level(int number) const { return levels_[number - 1]; }

    QString subfolder_;
    std::array<QString, levelLimit> levels_;
    int count_ = 0;
};

QString DesFileName(const QString &folder, const QString &name);
