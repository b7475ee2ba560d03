#include "forms/windows/form_test_data.h"

#include "platform/values_file.h"
#include "toolkit/availability.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/prompter.h"
#include "toolkit/window_services.h"

#include <QMenu>
#include <QPushButton>

#include <algorithm>

using namespace Qt::StringLiterals;

static const QStringList filters = {u"Zestaw danych testowych formularza (*.tsp)"_s};

FormTestData::FormTestData(Form form, const WindowServices &services, QWidget *window)
    : QObject(window)
    , form_(std::move(form))
    , services_(services)
    , window_(window)
{
}

QMenu *FormTestData::makeMenu()
{
    auto *menu = new QMenu(window_);
    const QList<QAction *> typing = {menu->addAction(u"Utwórz testowy zestaw danych"_s, this,
                                                     &FormTestData::TMIIniDataTestClick),
                                     menu->addAction(u"Utwórz nowy zestaw danych testowych"_s, this,
                                                     &FormTestData::SBtnDTNowyClick)};
    menu->addAction(u"Wczytaj zestaw danych testowych z dysku"_s, this,
                    &FormTestData::SBtnDTReadClick);
    QAction *save = menu->addAction(u"Zapisz zestaw danych testowych na dysku"_s, this,
                                    &FormTestData::SBtnDTSaveClick);
    connect(menu, &QMenu::aboutToShow, this, [this, typing, save] {
        for (QAction *command : typing)
            allow(*command, form_().Count() > 0, u"formularz nie ma pól"_s);
        allow(*save, !values_.IsAllEmpty(), u"najpierw go utwórz"_s);
    });
    return menu;
}

void FormTestData::fill(_TSetP_BitMap &form) const
{
    if (values_.IsAllEmpty())
        form.FillSamples(services_.calendar);
    else
        form.CopyValuesByName(values_);
}

void FormTestData::TMIIniDataTestClick()
{
    const _TSetP_BitMap form = form_();
    _TSetP fields;
    constexpr int widest = 60;
    for (int n = 1; n <= form.Count(); ++n) {
        PoleDesc desc = form.GetDesc(n);
        desc.EditWidth = std::min(int(desc.Width), widest);
        desc.Options = TextOption::NL;
        fields.AddFieldFromDesc(desc);
    }
    fields.CopyByName(values_);
    TFRPAR1 dialog(fields, 700, u"Dane testowe formularza"_s, services_, window_);
    dialog.ButPomoc->hide();
    if (dialog.exec() != QDialog::Accepted)
        return;
    values_ = fields;
    Q_EMIT changed();
}

void FormTestData::SBtnDTNowyClick()
{
    clear();
    Q_EMIT changed();
    TMIIniDataTestClick();
}

void FormTestData::SBtnDTReadClick()
{
    const _TSetP_BitMap form = form_();
    const QString file = services_.prompter.fileToOpen(
        window_, {.title = u"Wczytywanie zestawu danych testowych formularza z dysku"_s,
                  .folder = form.folder,
                  .filters = filters,
                  .extension = u"tsp"_s});
    if (file.isEmpty())
        return;
    _TSetP read = form;
    if (!services_.prompter.ReportIOError(readValuesFile(file, read)))
        return;
    values_ = read;
    Q_EMIT changed();
}

void FormTestData::SBtnDTSaveClick()
{
    const QString file = services_.prompter.fileToSave(
        window_, {.title = u"Zapisywanie zestawu danych testowych formularza na dysku"_s,
                  .folder = form_().folder,
                  .filters = filters,
                  .extension = u"tsp"_s});
    if (!file.isEmpty())
        services_.prompter.ReportIOError(writeValuesFile(file, values_));
}
