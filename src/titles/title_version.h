// What tells the versions of the form TW-1 apart, as data. Titles, their files, the editor,
// the printed form and its electronic twin all read it here; nothing else asks which version a
// title has.
//
// Two families of forms exist: older ones describe the receivables in part E, others in part D.
#pragma once

#include "core/document_sections.h"
#include "core/field_set.h"
#include "core/money.h"
#include "parties/obligor_kinds.h"

#include <array>
#include <span>
#include <vector>

/// The bits of a title's status word `TTW`.
namespace TitleMark
{
enum : int {
    Changed = 0x0001,
    Further = 0x0004,
    Reissued = 0x0008,
    OrganInterest = 0x0100, ///< the enforcement authority charges further interest
    PartCD = 0x0200,        ///< the obligor in whose person the duty arose has a part of the form
    ManualNal = 0x0400,     ///< the receivables are typed in the title itself
    PartG1 = 0x1000,        ///< the authorities, part F or G
    PartG2 = 0x2000,
    PartH = 0x4000, ///< the clause
    PartI = 0x8000  ///< further titles
};
}

/// What the forms say of the receivables, and of each position. Part D and part E have names of
/// their own for it, and part E lacks some.
enum class TitleField : quint8 {
    Act, ///< and its second line
    Act2,
    Kind,
    Basis, ///< kind of legal basis
    Decision,
    DecisionDate,
    Concern, ///< joint property, or a duty tied to the obligor
    Interest,
    Rate,
    Rate2,
    Security,
    SecurityDate,
    Reminder, ///< when it was delivered, or why there was none
    Reminder2,
    ReminderCosts,
    OtherBasis,
    OtherBasis2,
    Priority,
    Priority2,
    // Of a position
    Block,
    Amount,
    InterestFrom,
    InterestAmount,
    EnforceableUntil,
    PeriodFrom,
    PeriodTo
};
inline constexpr int titleFieldCount = int(TitleField::PeriodTo) + 1;

/// What the numbers in the field of interest mean, from 1 on, each by its letter: t tax, h half of
/// it, r its raised rate, k tax on customs, s statutory, d statutory for delay, c commercial
/// transactions, e the rates of the ECB, n none. The first form has one number, o, for what later
/// ones tell apart; of several letters the first is meant, and the others are understood.
struct InterestCodes {
    QStringView meanings; ///< separated by blanks

    QChar of(QChar meaning) const; ///< null when the form has no such interest
    QChar meaningOf(QChar code) const;
    QChar none() const { return of(u'n'); }
    /// Statutory interest on arrears; also what an empty field is loaded with.
    QChar forDelay() const { return of(u'd'); }
    QChar highest() const;

    // When the receivables come from a document, and when they are typed in the title
    QStringView documentCaption = {}, typedCaption = {};
    QStringView documentHint = {}, typedHint = {};
};

/// Of the older form TYT-2, and of the register.
inline constexpr InterestCodes olderTitleInterest{.meanings = u"n tkr h osdce"};

/// A part of the form as the editor shows it. What a version has no field for falls out of it, and
/// the part with its last field. "#" in its texts stands for its letter.
struct TitleSection {
    enum Content : quint8 { Fields, Partners, Positions };

    QChar letter = {};          ///< as TitleVersion::lettered has it
    QStringView label = {};     ///< on the bar of parts; none: the bar doesn't have it
    QStringView hint = {};      ///< of the label
    QStringView olderHint = {}; ///< where the forms with part E have another
    QStringView title = {};     ///< above the first field
    QStringView fields = {};    ///< in order; "/" stands before one that begins a line
    QStringView suffix = {};    ///< of all names
    QStringView target = {};    ///< the field that the label leads to; none: the first one
    int kinds = 0;              ///< bits 1 << ObligorKind of those that have it; 0: all
    int marks = 0;              ///< it is there when the title has one of these; 0: always
    int versions = 0;           ///< bits 1 << number of those that have it; 0: all
    Content content = Fields;
};

/// A command of the editor that adds a part to the form or takes it away.
struct PartOption {
    QStringView name; ///< of the action
    QChar letter;     ///< of the part, which "#" stands for
    QStringView caption;
    QStringView field;            ///< a form without it doesn't have the part
    int marks;                    ///< that it sets
    int unset = 0;                ///< that it takes away when it is switched on
    int versions = 0;             ///< as those of a section
    bool isOfAuthorities = false; ///< these have a menu of their own
};

/// A group of fields that is taken from a template when its box is ticked.
struct TemplateOption {
    QStringView name; ///< of the check box
    QStringView caption;
    QStringView hint;
    QStringView fields;    ///< the lines of one text
    QStringView code = {}; ///< of what they name; it comes with them
    /// Where others have a text, a title may have a date, which is its own.
    bool mayBeDate = false;
};

enum class TitleExport { None, RegisterFile, ElectronicForm };

struct TitleVersion {
    int number = 0;
    QStringView label = {}; ///< "TW-1(7)"
    QStringView ident = {}; ///< the field by which files know the version; empty in the first two
    Section section = {};   ///< of document files
    QStringView folder = {};

    // --- The fields. The suffix tells whose they are: those of the second spouse end in "2".
    QChar receivablesPart;           ///< D or E
    QStringView mainFields;          ///< besides those of the receivables and the authorities
    QChar authoritiesPart;           ///< F or G; none in the first form
    QStringView spouseFields;        ///< of a couple that answers together, with the suffix "2"
    QStringView jointPropertyFields; ///< of the spouse who answers with joint property only: "B"
    QStringView partCDSuffix;        ///< of the obligor in whose person the duty arose
    QStringView partnerFields;
    QStringView partHFields, partIFields; ///< with lines of their own in files
    bool keepsEmptyPosition;              ///< its block in a file has a position without values

    // --- What is issued
    InterestCodes interest;
    bool roundsPositions; ///< to ten grosze
    TitleExport exportAs;

    // --- The editor
    std::span<const ObligorKind> kinds; ///< that its menu offers
    QStringView partA;                  ///< as titles of sections name it
    QStringView kindCaption;            ///< of the kind of receivables; none: the catalogue's
    QStringView obligorMessage;         ///< for a wrong code in `RZ`
    QStringView responsibilityMessage;
    QStringView noPartCDMessage; ///< for a responsibility that needs the part
    QStringView partCDQuestion;  ///< its line about the form; none: it isn't asked
    bool comparesResponsibility; ///< both spouses must have the same
    bool checksPeriods;          ///< of positions, and all positions on approval
    bool periodsOpenOnRequest;   ///< by "&Edycja"; otherwise while a title is edited
    QStringView purposeHint;     ///< of `celdtw`
    QStringView templateFields;  ///< what a template keeps
    std::span<const TemplateOption> templateOptions;

    /// The name of a field; empty when the form has none.
    QStringView operator[](TitleField field) const;
    /// With the letter of a part in place of "#". The part is named as on the forms with part D;
    /// those with part E have a part more before it. None is part A.
    QString lettered(QStringView text, QChar part) const;
    /// Whether its bit is among those of the versions; without any, all are meant.
    bool isOneOf(int versions) const { return versions == 0 || (versions & 1 << number) != 0; }
    /// An amount as its positions state it.
    double rounded(double amount) const
    {
        return roundsPositions ? RoundToUnit(amount, 0.1) : amount;
    }
};

inline constexpr int newestTitleVersion = 7; ///< the one that the menus offer
QString newestTitleLabel();                  ///< "TW-1(7)"
/// From 1 to 7.
const TitleVersion &titleVersion(int number);
/// The one whose titles stand in that section of a document.
const TitleVersion *titleVersionOf(Section section);

/// Of all versions, in the order of the form.
std::span<const TitleSection> titleSections();
/// Those of which the form has the part.
std::vector<PartOption> partOptions(const TitleVersion &version);

// --- The catalogue of fields. All layouts are made once.

/// All single values of a title.
const _TSetP &titleFields(const TitleVersion &version);
/// They stand in runs, of which files make a line each: the form's own fields, the second spouse,
/// the obligor in whose person the duty arose, the spouse with joint property, parts H and I. Gives
/// the last field of each run; a run may be empty.
std::array<int, 6> titleFieldRuns(const TitleVersion &version);
const _TSetP &partnerFields(const TitleVersion &version);
const _TSetP &positionFields(const TitleVersion &version);
/// What the status line says of a field of the title or a position; may be empty.
QString titleFieldHint(const TitleVersion &version, QStringView name, bool receivablesAreTyped);
