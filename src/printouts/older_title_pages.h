// The pages of the older title TYT-2 and of the register of such titles: on forms that the user has
// in his folder, when all of their files are there and can be read, and otherwise on the program's
// own.
#pragma once

#include "print/drawn_page.h"
#include "tyt/title_data.h"

enum class TitleCopy { Authority, Obligor };

class OlderTitleForms
{
public:
    /// The folder of the user's forms, and the creditor's fields.
    OlderTitleForms(const QString &folder, const _TSetP &creditor);

    /// What must be in the folder for its forms to be used.
    static QStringList usersFiles();
    /// They are there, but aren't used.
    bool areUsersFormsDamaged() const { return areDamaged_; }

    /// Title n of the data, counted from 1. Of the user's form the obligor gets the first two
    /// pages.
    DrawnPages titlePages(const _TYT &data, int title, TitleCopy copy) const;
    DrawnPages registerPages(const _TYT &data) const;

private:
    DrawnPages usersTitle(const _TYT &data, int title, TitleCopy copy) const;
    DrawnPages usersRegister(const _TYT &data) const;

    const QString folder_;
    const _TSetP creditor_;
    bool hasUsersForms_ = false;
    bool areDamaged_ = false;
};

/// "T/1207/001/2"
QString titleNumber(const _TYT &data, int title);
