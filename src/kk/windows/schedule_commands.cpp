// The schedule of a credit that is settled: the window in which it is made, its way into the table
// of instalments, and the lock that keeps it there.
#include "attachments/schedule_generation.h"
#include "calculator/document_bar.h"
#include "credit/credit_schedule.h"
#include "credit/windows/schedule_window.h"
#include "kk/windows/credit_form.h"
#include "kk/windows/credit_window.h"
#include "rates/program_tables.h"
#include "sn/credit_document.h"
#include "toolkit/look.h"

#include <QAction>
#include <QApplication>
#include <QComboBox>

using namespace Qt::StringLiterals;

// --- The lock of header and instalments

void TFYRT_KK::setLocked(bool isLocked)
{
    isLocked_ = isLocked;
    form_->setLocked(isLocked);
    CBTbOds_->setEnabled(!isLocked);
    CBSpRozl_->setEnabled(!isLocked);
    QAction *command = commands()[u"TmiEditH"_s];
    command->setToolTip(isLocked ? u"Edycja danych harmonogramu splaty jest zablokowana."_s
                                 : u"Dozwolona jest edycja danych harmonogramu splaty"_s);
    command->setIconText(isLocked ? u"Zablokowany"_s : u"Edycja"_s);
    refresh();
}

void TFYRT_KK::TmiEditHClick()
{
    const bool mayChange = isLocked_ || !form_->owed().grid().IsEmpty();
    if (!mayChange)
        QApplication::beep();
    setLocked(isLocked_ != mayChange);
}

/// Into an emptied table something can be typed.
void TFYRT_KK::followTyping()
{
    if (isLocked_ && form_->owed().grid().IsEmpty())
        setLocked(false);
    const int moved = form_->movedDueDates();
    documentBar().setNote(moved == 0 ? QString() : u"Przesunięte terminy zapłaty: %1"_s.arg(moved));
}

// --- The schedule

/// The document has one, though maybe not in its table.
void TFYRT_KK::tellSchedule()
{
    const bool isThere = document().schedule.HasData();
    QAction *command = commands()[u"SBtnHarmonogram"_s];
    command->setIcon(Look::icon(isThere ? u"accept"_s : u"calendar"_s));
    command->setToolTip(isThere ? u"Jest HARMONOGRAM"_s : u"Przejdź do edycji harmonogramu"_s);
}

void TFYRT_KK::EnsureScheduleWindow()
{
    if (scheduleWindow_)
        return;
    scheduleWindow_ = std::make_unique<TFYRT_KKHR>(
        services(), tables(), document_.schedule,
        [this](const _Harmonogram &schedule) { return InsertSchedule(schedule); });
    connect(scheduleWindow_.get(), &TFYRT_KKHR::scheduleChanged, this, [this] {
        // The last whole one counts while a cost is half typed, or another credit is tried out.
        if (_DokSN1 now = document(); isScheduleOf(now.main.header, now.schedule))
            document_.schedule = std::move(now.schedule);
        parts().result.outdate(); // its costs are in the yearly rate
        changes().note();
        refresh();
    });
}

void TFYRT_KK::AcMkHRExecute()
{
    EnsureScheduleWindow();
    scheduleWindow_->show();
    scheduleWindow_->raise();
    scheduleWindow_->activateWindow();
}

bool TFYRT_KK::InsertSchedule(const _Harmonogram &schedule)
{
    auto document = typedDocument();
    if (!document)
        activateWindow(); // the fault is here
    if (!document || !schedule.IsConsistent() || !mayReplaceInstalments())
        return false;
    takeSchedule(*document, schedule, tables().calendar());
    document_.schedule = schedule;
    showCodeOf(document->header);
    showChanged(*document);
    form().goToFirstCell();
    showAgreedRate();
    setLocked(true);
    return true;
}

void TFYRT_KK::moveDueDates(bool toWorkDays)
{
    tables().readChanged();
    auto document = typedDocument();
    if (!document)
        return;
    for (Instalment &row : document->instalments)
        if (row.TerS != 0)
            row.TerZ = toWorkDays ? MoveToWorkDay(row.TerS, tables().calendar()) : row.TerS;
    _TTabela &grid = form().owed().grid();
    const int col = grid.CurCol();
    const int number = grid.CurRow();
    showChanged(*document);
    grid.GoToCell(col, number);
}
