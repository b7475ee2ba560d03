// The computations that the user of a small calculator has registered, and the bar from which they
// are registered, listed and cleared. They are gone when the program ends.
#pragma once

#include "core/record_list.h"
#include "toolkit/window_services.h"

#include <QWidget>

#include <vector>

class QLabel;
class QPushButton;

/// How registered computations are listed.
struct HistoryReport {
    /// Where a field stands in the line of a computation. Columns are counted from 1.
    struct Item {
        QString field;
        int column = 0;
        bool isTotalled = false;
        bool isLeftOutAtZero = false; ///< in the lines, not in the totals
    };
    QString caption; ///< of the viewer
    QString title;
    QString header;
    std::vector<Item> items;
};

class CalculationHistory : public QWidget
{
    Q_OBJECT

public:
    CalculationHistory(const _TSetP &fields, const HistoryReport &report,
                       const WindowServices &services);

    /// The computation that was made last. It can be registered now, or already is: the user
    /// decides whether that happens by itself.
    void offer(const _TSetP &computation);
    /// It no longer belongs to what is typed, and can't be registered any more.
    void withdraw();
    int count() const { return list_.Count(); }
    QStringList report() const;

public Q_SLOTS:
    void RegisterHistory();
    void SBtnDelHistClick();
    void SBtnDispHistClick();

private:
    void refresh();

    WindowServices services_;
    HistoryReport report_;
    _TSetP record_;
    _TbZapDOK list_;
    bool isPending_ = false; ///< the last computation is not registered

    QPushButton *isManual_;
    QPushButton *add_;
    QLabel *count_;
    QPushButton *clear_;
    QPushButton *show_;
};
