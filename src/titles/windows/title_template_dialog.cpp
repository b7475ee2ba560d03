#include "titles/windows/title_template_dialog.h"

#include "platform/files.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"

#include <QCheckBox>
#include <QFile>
#include <QGroupBox>
#include <QHBoxLayout>
#include <QListWidget>
#include <QPushButton>

using namespace Qt::StringLiterals;

TitleTemplateDialog::TitleTemplateDialog(const _TSetP &fields,
                                         std::span<const TemplateOption> templateOptions,
                                         const QString &folder, std::vector<bool> &ticked,
                                         const WindowServices &services, QWidget *owner)
    : QDialog(owner)
    , folder_(folder)
    , services_(services)
    , ListBoxWZ_(new QListWidget)
    , SBtnPobierzWz_(new QPushButton(u"Pobierz"_s))
    , SBtnDelWz_(new QPushButton(u"Usuń"_s))
{
    setWindowTitle(u"Wzorce TW "_s);
    auto *options = new QGroupBox(u" Opcje pobierania "_s);
    auto *boxes = new QVBoxLayout(options);
    for (size_t i = 0; i < templateOptions.size(); ++i) {
        const TemplateOption &option = templateOptions[i];
        if (fields.MakeSubSet(option.fields).Count() == 0)
            continue; // the form has no such part
        auto *box = new QCheckBox(option.caption.toString().simplified());
        box->setObjectName(option.name.toString());
        box->setToolTip(option.hint.toString());
        box->setChecked(ticked[i]);
        connect(box, &QCheckBox::toggled, this, [&ticked, i](bool on) { ticked[i] = on; });
        boxes->addWidget(box);
    }
    boxes->addStretch();

    SBtnPobierzWz_->setToolTip(u"Pobierz wzorzec"_s);
    SBtnPobierzWz_->setDefault(true);
    SBtnDelWz_->setToolTip(u"Usuń wzorzec"_s);
    auto *cancel = new QPushButton(u"&Anuluj"_s);
    connect(SBtnPobierzWz_, &QPushButton::clicked, this, &QDialog::accept);
    connect(ListBoxWZ_, &QListWidget::itemDoubleClicked, this, &QDialog::accept);
    connect(SBtnDelWz_, &QPushButton::clicked, this, [this] { remove(); });
    connect(cancel, &QPushButton::clicked, this, &QDialog::reject);

    auto *lists = new QHBoxLayout;
    lists->addWidget(ListBoxWZ_, 1);
    lists->addWidget(options);
    auto *buttons = new QHBoxLayout;
    buttons->addStretch();
    for (QPushButton *button : {SBtnPobierzWz_, SBtnDelWz_, cancel})
        buttons->addWidget(button);
    auto *layout = new QVBoxLayout(this);
    layout->addLayout(lists, 1);
    layout->addLayout(buttons);
    resize(620, 380);
    fill();
    ListBoxWZ_->setFocus();
}

QString TitleTemplateDialog::file() const
{
    const QListWidgetItem *chosen = ListBoxWZ_->currentItem();
    return chosen ? existingName(folder_ + u'/' + chosen->text() +
                                 QString::fromUtf16(titleTemplateEnding))
                  : QString();
}

void TitleTemplateDialog::fill()
{
    ListBoxWZ_->clear();
    ListBoxWZ_->addItems(titleTemplateNames(folder_));
    ListBoxWZ_->setCurrentRow(0);
    for (QPushButton *button : {SBtnPobierzWz_, SBtnDelWz_})
        button->setEnabled(ListBoxWZ_->count() > 0);
}

void TitleTemplateDialog::remove()
{
    const QString name = ListBoxWZ_->currentItem()->text();
    if (!services_.prompter.mayLose(u"Czy usunąć wzorzec:"_s, name, u"Usuwanie wzorca TW"_s))
        return;
    const QString file = this->file();
    constexpr int accessRefused = 5;
    if (!QFile::remove(file) && CheckFileExists(file)) // else a colleague was quicker
        services_.prompter.ReportIOError({accessRefused, file});
    fill();
}
