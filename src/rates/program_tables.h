// What all windows share for the whole run: the registered tables, the rates of every kind of
// interest, the working days, the price indices, the texts of documents and the dictionaries.
#pragma once

#include "core/dictionary.h"
#include "rates/price_indices.h"
#include "rates/rate_table.h"
#include "rates/work_calendar.h"

#include <QHash>
#include <QObject>
#include <QStringList>

#include <vector>

/// The table of legal bases for electronic enforcement titles. The program brings no rows for it.
constexpr QStringView legalBasisCodesName = u"eTW_KPP";

/// Named blocks of text: the first line is the name.
class _stale_TXT
{
public:
    void AddText(const QStringList &lines) { texts_.push_back(lines); }
    /// Without regard to case; none when there is no such text.
    const QStringList *FindText(QStringView name) const;

private:
    std::vector<QStringList> texts_;
};

class TPLOAG : public QObject
{
    Q_OBJECT

public:
    /// Before LoadTables there are no rates, and only Sundays are free. The clock must outlive it.
    explicit TPLOAG(const Calendar &clock);

    /// Registers all tables, whose copies lie in the folder, and loads them. The answer tells the
    /// user of copies that could not be used.
    [[nodiscard]] QStringList LoadTables(const QString &folder);
    /// Loads one of them anew, after its copies have changed, and tells all who compute with it.
    [[nodiscard]] QStringList Load(_opis_TBS &table);
    /// Takes over what other programs have saved in the folder since. Whoever is about to compute
    /// or to edit a table calls it: with nothing new it looks into the folder once.
    void readChanged();

    /// A line for each table of rates whose copy lacks some of the program.
    QStringList missingRates() const;

    /// The rates that a kind of interest charges; none for NO.
    _tabela_odsetek &rates(InterestKind kind);
    const _tabela_odsetek &rates(InterestKind kind) const;
    /// By which a document charges a kind of interest. What is agreed at one rate has no table, but
    /// the rate of the document; there are none when that is less than a hundredth of a percent.
    _tabela_odsetek ratesOfDocument(InterestKind kind, double agreedRate) const;
    const WorkCalendar &calendar() const { return calendar_; }
    const _Tabela_WSK_GUS &priceIndices() const { return priceIndices_; }

    TSLTBS tables;
    _TPOWl dictionaries;
    _stale_TXT texts;

Q_SIGNALS:
    /// Whoever shows a rate or a result computes it again.
    void tablesChanged();
    /// Somebody is about to compute with what others have saved: what isn't in tables is read now.
    void newestWanted();
    /// What the user must know of tables that others have changed.
    void changesDoubted(const QStringList &told);

private:
    QStringList read(_opis_TBS &table);

    std::vector<_tabela_odsetek> rates_; ///< by kind
    WorkCalendar calendar_;
    _Tabela_WSK_GUS priceIndices_;

    QString folder_;
    QHash<QString, QString> loadedCopies_; ///< as the folder listed them before they were read
    QStringList doubts_;                   ///< told last
};
