#include "app/calculators.h"

#include "app/calculator_hints.h"
#include "app/program.h"
#include "attachments/windows/attachment_commands.h"
#include "credit/windows/schedule_window.h"
#include "folders/windows/folder_commands.h"
#include "help/windows/help_window.h"
#include "kk/windows/credit_window.h"
#include "printouts/windows/title_display.h"
#include "rates/windows/handy_calculator.h"
#include "rates/windows/indexation_calculator.h"
#include "rn/windows/receivables_window.h"
#include "rnp/windows/benefits_calculator.h"
#include "sn/windows/sn_window.h"

#include <QWidget>

#include <algorithm>

using namespace Qt::StringLiterals;

// To add a calculator, write here how its window is made, without a parent, and name that in its
// line of the table.

/// One that offers the others.
template <typename Window>
static Window *calculator(Program &program, CalculatorWindows &windows)
{
    return new Window(program.services(), program.tables,
                      [&windows](QStringView other) { windows.open(other); });
}

static QWidget *receivables(Program &program, CalculatorWindows &windows)
{
    auto *window = calculator<TFYRT_RN>(program, windows);
    addAttachmentCommands(*window);
    addFolderCommands(*window, u"Skorowidz dokumentów"_s, allKinds);
    return window;
}

static QWidget *benefits(Program &program, CalculatorWindows &windows)
{
    auto *window = calculator<TFYRT_RNP>(program, windows);
    addAttachmentCommands(*window);
    addFolderCommands(*window, u"Skorowidz dokumentów   PP NP"_s, refundKinds);
    return window;
}

static QWidget *realEstateInstalments(Program &program, CalculatorWindows &windows)
{
    auto *window = calculator<TFYRT_sn>(program, windows);
    addFolderCommands(*window, DebtFields::RealEstate);
    return window;
}

static QWidget *credits(Program &program, CalculatorWindows &windows)
{
    auto *window = calculator<TFYRT_KK>(program, windows);
    addFolderCommands(*window, DebtFields::Credit);
    return window;
}

static QWidget *handyCalculator(Program &program, CalculatorWindows &)
{
    return new TFYRT_C1(program.services(), program.tables, program.folders.DeskFolderPath());
}

static QWidget *indexationCalculator(Program &program, CalculatorWindows &)
{
    return new TFYRT_C2(program.services(), program.tables);
}

static QWidget *creditSchedules(Program &program, CalculatorWindows &)
{
    return new TFYRT_KKHR(program.services(), program.tables);
}

static QWidget *programInfo(Program &program, CalculatorWindows &)
{
    ShowHelp(u"ProgramInfo"_s, program.services(), nullptr);
    return nullptr;
}

static QWidget *blankTitles(Program &program, CalculatorWindows &)
{
    PrintBlankTW1V7(program.services(), nullptr);
    return nullptr;
}

static constexpr Calculator table[] = {
    // clang-format off
    {u"RN",  u"Kalkulator odsetek i rozliczania należności",   u"F5",  Qt::Key_F5, 0x1F5F8B, hintRN,  receivables},
    {u"RNP", u"Kalkulator OPS - nienależnie pobranych św.",    u"F6",  Qt::Key_F6, 0x26757A, hintRNP, benefits},
    {u"C2",  u"Kalkulator waloryzacji kwot (wsk.GUS)",         u"F7",  Qt::Key_F7, 0x6B4E9B, hintC2,  indexationCalculator},
    {u"C1",  u"Podręczny kalkulator odsetek",                  u"F8",  Qt::Key_F8, 0xB0521B, hintC1,  handyCalculator},
    {u"SN",  u"Kalkulator gospodarki nieruchomościami.",       u"F9",  Qt::Key_F9, 0x3A7840, hintSN,  realEstateInstalments},
    {u"KK",  u"Kalkulator kredytowy",                          u"F10", 0,          0xA23B54, hintKK,  credits},
    {u"KK1", u"Harmonogramy + Kalkulator RRSO",                u"",    0,          0xA23B54, hintKK1, creditSchedules},
    {u"Inf", u"O programie",                                   u"F4",  Qt::Key_F4, 0x566473, u"",     programInfo},
    {u"TW1", u"Dodatek : Drukowanie formularza %1",            u"+",   0,          0x846312, hintTW1, blankTitles},
    // clang-format on
};

constexpr size_t addOnCount = 1; ///< at the end of the table

std::span<const Calculator> calculators()
{
    return std::span(table).first(std::size(table) - addOnCount);
}

std::span<const Calculator> addOns()
{
    return std::span(table).last(addOnCount);
}

CalculatorWindows::CalculatorWindows(Program &program)
    : program_(program)
{
}

CalculatorWindows::~CalculatorWindows() = default;

static void bringToFront(QWidget &window)
{
    window.setWindowState(window.windowState() & ~Qt::WindowMinimized);
    window.show();
    window.raise();
    window.activateWindow();
}

void CalculatorWindows::open(const Calculator &calculator)
{
    std::unique_ptr<QWidget> &window = windows_[calculator.id];
    if (!window)
        window.reset(calculator.open(program_, *this));
    if (window)
        bringToFront(*window);
}

void CalculatorWindows::open(QStringView id)
{
    const auto found = std::ranges::find(table, id, &Calculator::id);
    if (found != std::end(table))
        open(*found);
}

bool CalculatorWindows::keepAll()
{
    for (const auto &[id, window] : windows_) {
        auto *session =
            window ? window->findChild<DocumentSession *>({}, Qt::FindDirectChildrenOnly) : nullptr;
        if (session && !session->keep()) {
            bringToFront(*window);
            return false;
        }
    }
    return true;
}
