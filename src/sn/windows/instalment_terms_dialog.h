// The dialog in which the terms of real-estate instalments are typed. The prices by which a levy is
// indexed are looked up.
#pragma once

#include "sn/instalment_generation.h"
#include "sn/sn_code.h"
#include "toolkit/parameter_dialog.h"

class _Tabela_WSK_GUS;

/// What is typed there.
struct TypedInstalments {
    InstalmentTerms terms;
    PackedDate decision = 0; ///< on a levy
    double index = 0;        ///< of prices since then, in percent; 0: not known
    /// The days between which prices have it. That of others is looked up.
    std::pair<PackedDate, PackedDate> indexedDays = {};
};

class InstalmentTermsDialog
{
public:
    InstalmentTermsDialog(const SnCode &code, TypedInstalments &typed,
                          const _Tabela_WSK_GUS &prices, const WindowServices &services,
                          QWidget *owner);

    /// True when the terms are complete and the instalments are to be made.
    bool exec();

    static QString title(DebtKind kind);

private:
    int field(QStringView name) const { return fields_.FindField(name); }
    void take();
    void showIndexed();
    void followDays();
    bool isTooEarly() const;
    FieldVerdict checkField();
    FieldVerdict checkTerms();
    FieldVerdict check(const QString &name);
    FieldVerdict refuse(QStringView name, const QString &message);

    const DebtKind kind_;
    TypedInstalments &typed_;
    const _Tabela_WSK_GUS &prices_;
    _TSetP fields_;
    TFRPAR1 dialog_;
};
