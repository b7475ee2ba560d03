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
    double index = 0;        ///< of prices since then, in percent; 0: not looked up yet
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
    FieldVerdict refuse(QStringView name, const QString &message);

    const DebtKind kind_;
    TypedInstalments &typed_;
    const _Tabela_WSK_GUS &prices_;
    /// The days between which prices have the index; that of others is looked up.
    std::pair<PackedDate, PackedDate> indexedDays_;
    _TSetP fields_;
    TFRPAR1 dialog_;
};
