// Starts the program. Until the main window is there, it offers a plain list of the windows that
// can be tried already.
#include "app/sample_form.h"
#include "app/sample_report.h"
#include "app/sample_table.h"
#include "core/calendar.h"
#include "platform/data_path.h"
#include "platform/settings.h"
#include "rates/program_tables.h"
#include "rates/windows/handy_calculator.h"
#include "rates/windows/indexation_calculator.h"
#include "toolkit/look.h"
#include "toolkit/message_lines.h"
#include "toolkit/progress_panel.h"
#include "toolkit/window_prompter.h"
#include "toolkit/window_services.h"

#include <QApplication>
#include <QDir>
#include <QLibraryInfo>
#include <QListWidget>
#include <QStandardPaths>
#include <QThread>
#include <QTranslator>

#include <functional>

using namespace Qt::StringLiterals;

struct Window {
    QString name;
    std::function<void(QWidget *owner)> open;
};

static void showQuestions(Prompter &prompter, QWidget *owner)
{
    const Answer answer = prompter.MessQuestAskChecks(
        owner, {50, 50}, u"Dostępna jest nowa wersja programu."_s, u"Aktualizacja programu"_s,
        {u"[X] Nie pokazuj ponownie tego komunikatu"_s},
        u"&Pobierz|&Otwórz stronę domową|&Zamknij"_s, u"0"_s, 3, MessageIcon::Information);
    _TMessSL lines;
    lines.AddText(u"Odpowiedź"_s);
    lines.AddBoxRule();
    lines.AddBoxText(u"Przycisk: %1"_s.arg(answer.button), 3);
    lines.AddBoxText(u"Pole wyboru: %1"_s.arg(answer.states), 3);
    lines.AddBoxRule();
    lines.ShowInWindow(prompter, owner);
}

static void showProgress(Prompter &prompter, QWidget *owner)
{
    _PGB progress(owner, u"Przetwarzanie zbiorów"_s, {u"Etap I"_s, u"Etap II"_s});
    progress.SetAbortQuestion(prompter);
    for (int stage = 1; stage <= 2 && !progress.aborted(); ++stage) {
        progress.SetMax(300);
        for (int i = 0; i < 300 && !progress.aborted(); ++i) {
            QThread::msleep(10);
            progress.Step();
        }
        progress.CheckStep(stage);
    }
}

static QList<Window> windowsBuiltSoFar(const WindowServices &services)
{
    return {
        {u"Okna pytań"_s, [&](QWidget *owner) { showQuestions(services.prompter, owner); }},
        {u"Postęp pracy"_s, [&](QWidget *owner) { showProgress(services.prompter, owner); }},
        {u"Panel parametrów"_s, [&](QWidget *) { showParameterPanel(services); }},
        {u"Okno parametrów"_s, [&](QWidget *owner) { showParameterDialog(services, owner); }},
        {u"Tabela"_s, [&](QWidget *owner) { showSampleTable(services, owner); }},
        {u"Podgląd wydruku"_s, [&](QWidget *owner) { showSampleReport(services, owner); }},
    };
}

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    Look::apply(application);
    QLocale::setDefault(QLocale(QLocale::Polish, QLocale::Poland));
    QTranslator dialogTexts;
    if (dialogTexts.load(u"qtbase_pl"_s, QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QApplication::installTranslator(&dialogTexts);

    WindowPrompter prompter;
    const SystemCalendar calendar;
    TRegistryVELT settings;
    const TPathVELT dataPath;
    const WindowServices services{prompter, calendar, settings, dataPath};
    TPLOAG tables(calendar);
    (void)tables.LoadTables({});
    const QString deskFolder = QStandardPaths::writableLocation(QStandardPaths::AppDataLocation);
    QDir().mkpath(deskFolder);
    TFYRT_C1 handyCalculator(services, tables, deskFolder);
    TFYRT_C2 indexationCalculator(services, tables);
    const QList<Window> windows =
        windowsBuiltSoFar(services) +
        QList<Window>{
            {u"Podręczny kalkulator odsetek"_s, [&](QWidget *) { handyCalculator.show(); }},
            {u"Kalkulator waloryzacji kwot"_s, [&](QWidget *) { indexationCalculator.show(); }},
        };
    QListWidget list;
    list.setWindowTitle(QStringLiteral("Kalkulator VELT"));
    for (const Window &window : windows)
        list.addItem(window.name);
    QObject::connect(&list, &QListWidget::itemActivated, &list,
                     [&] { windows.at(list.currentRow()).open(&list); });
    list.setCurrentRow(0);
    list.resize(420, 300);
    list.show();
    return QApplication::exec();
}
