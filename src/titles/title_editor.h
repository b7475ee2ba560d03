// What the editor of titles does, without its windows: it takes a title apart into the fields and
// tables that are shown, puts what was typed back, and knows which commands the title allows.
//
// Options and the status act on the title at once; typed values when they are taken over.
#pragma once

#include "titles/title_checks.h"
#include "titles/title_form.h"

struct TaxOffice;

class TitleEditor
{
public:
    explicit TitleEditor(_TW1 &title);

    _TW1 &title() const { return title_; }
    const TitleVersion &version() const { return title_.version(); }
    TitleCommands commands() const;

    /// The panel serves `form.fields`; showing the title anew replaces them all.
    TitleForm form;
    /// Lays the form out for the title and fills it.
    void show();
    /// Writes the typed fields into the title, with the rows of its tables.
    void take(std::vector<TitlePosition> positions, std::vector<_TSetP> partners);

    /// What an empty field that is being left takes from another one; empty when nothing.
    static QString valueFor(const _TSetP &fields, int n);
    /// What a title may lack, though most have it, as the form calls it and in its order.
    QStringList missing() const;
    TitleChecks checks() const { return {title_, form.fields, loadedInterest_}; }

    // These change the fields of the form and give what the user is told.
    QString applyTaxOffice(const TaxOffice &office);
    void applyLegalBasis(const QString &code, const QString &provision, const QString &kind);
    /// For a PESEL number that is typed in a field: another person was born on another day. Gives
    /// the name of the field that has the date, or nothing.
    QString applyPesel(int n, const QString &pesel);
    bool hasLegalBasis() const; ///< it would be replaced

    // The parts that an option of the version adds
    bool isOn(const PartOption &option) const;
    void setOption(const PartOption &option, bool on);

private:
    bool isExpected(int n) const;
    int find(TitleField field) const { return form.fields.FindField(version()[field]); }
    void setField(QStringView name, const QString &text) { form.fields.SetTextByName(name, text); }

    _TW1 &title_;
    QChar loadedInterest_;
};
