#include "updates/windows/restore_dialog.h"

#include "platform/program_info.h"
#include "toolkit/availability.h"
#include "toolkit/prompter.h"
#include "toolkit/window_services.h"

#include <QDir>
#include <QFileInfo>
#include <QHBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QTreeWidget>

using namespace Qt::StringLiterals;

TSelectRestoreVersion::TSelectRestoreVersion(const QString &programFile, const QString &folder,
                                             const WindowServices &services, QWidget *owner)
    : QDialog(owner)
    , services_(services)
    , programFile_(programFile)
    , folder_(folder)
    , LFolderName_(new QLabel)
    , LProgramName_(new QLabel)
    , SGWykaz_(new QTreeWidget)
    , BtnSelect_(new QPushButton(u"Wybierz"_s))
{
    setWindowTitle(u"Przywracanie poprzedniej wersji programu"_s);
    SGWykaz_->setObjectName(u"SGWykaz"_s);
    SGWykaz_->setAccessibleName(u"Poprzednie wersje programu"_s);
    SGWykaz_->setHeaderLabels(
        {u"Nazwa pliku z programem"_s, u" Wersja programu"_s, u" Data i godz.aktualizacji"_s});
    SGWykaz_->setRootIsDecorated(false);
    SGWykaz_->setMinimumSize(640, 220);
    BtnSelect_->setObjectName(u"BtnSelect"_s);
    LFolderName_->setTextFormat(Qt::PlainText);
    LProgramName_->setTextFormat(Qt::PlainText);
    auto *back = new QPushButton(u"Wróć"_s);
    auto *change = new QPushButton(u"Zmiana foldera"_s);
    change->setObjectName(u"BtnChangeFolder"_s);
    for (QPushButton *button : {back, change})
        button->setAutoDefault(false);

    auto *buttons = new QHBoxLayout;
    buttons->addWidget(change);
    buttons->addStretch();
    buttons->addWidget(BtnSelect_);
    buttons->addWidget(back);
    auto *layout = new QVBoxLayout(this);
    layout->addWidget(new QLabel(u"Wykaz poprzednich wersji programu zapisanych w folderze: "_s));
    layout->addWidget(LFolderName_);
    layout->addWidget(SGWykaz_);
    layout->addWidget(LProgramName_);
    layout->addLayout(buttons);

    connect(SGWykaz_, &QTreeWidget::itemSelectionChanged, this,
            &TSelectRestoreVersion::showSelected);
    connect(SGWykaz_, &QTreeWidget::itemDoubleClicked, this, &QDialog::accept);
    connect(BtnSelect_, &QPushButton::clicked, this, &QDialog::accept);
    connect(back, &QPushButton::clicked, this, &QDialog::reject);
    connect(change, &QPushButton::clicked, this, &TSelectRestoreVersion::BtnChangeFolderClick);
    fill();
}

const SavedVersion *TSelectRestoreVersion::selected() const
{
    const QList<QTreeWidgetItem *> rows = SGWykaz_->selectedItems();
    return rows.isEmpty() ? nullptr
                          : &versions_[size_t(SGWykaz_->indexOfTopLevelItem(rows.first()))];
}

void TSelectRestoreVersion::fill()
{
    LFolderName_->setText(QDir::toNativeSeparators(folder_));
    versions_ = savedVersions(programFile_, folder_);
    SGWykaz_->clear();
    for (const SavedVersion &version : versions_) {
        SGWykaz_->addTopLevelItem(
            new QTreeWidgetItem({QFileInfo(version.file).fileName(), version.versionText,
                                 FileTimeText(version.time, true)}));
    }
    for (int column = 0; column < SGWykaz_->columnCount(); ++column)
        SGWykaz_->resizeColumnToContents(column);
    if (!versions_.empty())
        SGWykaz_->setCurrentItem(SGWykaz_->topLevelItem(0));
    showSelected();
}

void TSelectRestoreVersion::showSelected()
{
    const QList<QTreeWidgetItem *> rows = SGWykaz_->selectedItems();
    LProgramName_->setText(
        rows.isEmpty() ? QString()
                       : u"%1   wersja: %2"_s.arg(rows.first()->text(0), rows.first()->text(1)));
    allow(*BtnSelect_, !rows.isEmpty(), u"W tym folderze nie ma zapisanych wersji"_s);
}

void TSelectRestoreVersion::BtnChangeFolderClick()
{
    const QString folder =
        services_.prompter.folder(this, {.title = windowTitle(), .folder = folder_});
    if (folder.isEmpty())
        return;
    folder_ = folder;
    fill();
}
