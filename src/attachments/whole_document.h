// A receivables document with all that is attached to it, as its file holds it.
#pragma once

#include "attachments/liability_decision.h"
#include "attachments/paper_source.h"
#include "attachments/reminder.h"
#include "attachments/schedule.h"
#include "parties/debtor.h"
#include "rn/document_settlement.h"
#include "titles/title_list.h"
#include "tyt/title_data.h"

#include <optional>

struct _DokRN1 {
    QString fileName; ///< without its folder

    RnDocument main;
    RnDocument instalments;        ///< its receivables are the instalments that were granted
    bool showsInstalments = false; ///< the calculator shows them, not the main document
    /// All breaks as typed. The main document and the instalments have them, too, if they count.
    std::vector<Break> breaks;

    _Plt debtor;
    _UPO reminder;
    _HR schedule;
    _DecUZ decision;
    _TYT title;
    _TbTW titles;
    PaperSources sources;

    QByteArray unknownSections; ///< of its file

    const RnDocument &shown() const { return showsInstalments ? instalments : main; }
    RnDocument &shown() { return showsInstalments ? instalments : main; }

    bool appliesBreaks() const { return !main.breaks.empty(); }
    void applyBreaks(bool on);

    // --- What the index of documents shows

    /// Eight characters: "N" receivables, "H" instalments granted, "P" debtor, "D" decision,
    /// "R" repayment schedule, "U" reminder, "T" title; blank for what isn't there.
    QString GetStatusText() const;
    /// "PP NPSR"
    QString GetTypeText() const;
};

/// The same document without personal data, but for what stands in descriptions. Unknown sections
/// are left out, and sources, whose descriptions nobody sees.
_DokRN1 Anonymized(_DokRN1 document);

/// What it shows once it is opened, settled on another day. Instalments are settled from the
/// beginning of their period, with what was paid until that day.
SettledDocument settleOn(const _DokRN1 &document, PackedDate date, const TPLOAG &tables);
