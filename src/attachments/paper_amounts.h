// What a paper says is owed. By its amounts a paper is known again, and whoever shows it is told
// which of them have changed.
#pragma once

#include <QStringList>

#include <vector>

class _TW1;
class _TYT;
class _UPO;
struct _HR;
struct RnDocument;

/// Of each row, in their order.
struct PaperAmounts {
    std::vector<double> principal = {};
    std::vector<double> interest = {};
    std::vector<double> costs = {};
};

PaperAmounts amountsOf(const _TW1 &title);
PaperAmounts amountsOf(const _TYT &title);
/// Without its own costs, and without what older letters demanded that wasn't overdue.
PaperAmounts amountsOf(const _UPO &reminder);
/// Of all instalments together.
PaperAmounts amountsOf(const _HR &schedule);
/// Of the rows that aren't marked.
PaperAmounts amountsOf(const RnDocument &settled);

/// "odsetki: było 12,10, jest 14,20". Rows of one day may have changed places.
QStringList differences(const PaperAmounts &before, const PaperAmounts &now);
