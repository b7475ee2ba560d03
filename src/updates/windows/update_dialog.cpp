#include "updates/windows/update_dialog.h"

#include "help/windows/help_window.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/scrolled_page.h"
#include "toolkit/status_line.h"

#include <QCheckBox>
#include <QDir>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QRadioButton>

using namespace Qt::StringLiterals;

_RParUpd::_RParUpd(const UpdateChoices &proposed, const WindowServices &services, QWidget *owner)
    : QDialog(owner)
    , services_(services)
    , KomLine_(new _TKomLineGOX)
    , RBCheck_(new QRadioButton(u"Sprawdzić uaktualnienie"_s))
    , RBDownload_(new QRadioButton(u"Sprawdzić i pobrać uaktualnienie"_s))
    , RBInstall_(new QRadioButton(u"Sprawdzić, pobrać i zainstalować uaktualnienie"_s))
    , downloadGroup_(new QWidget)
    , copyGroup_(new QWidget)
    , CBDownload2_(new QCheckBox(u"po zainstalowaniu usunąć pobrany plik"_s))
    , CBKopia1_(new QCheckBox(u"Utworzyć kopię aktualnej wersji programu"_s))
{
    setWindowTitle(u"Sprawdzanie aktualizacji programu"_s);
    auto *content = new QWidget;
    auto *page = new QVBoxLayout(content);
    page->setContentsMargins(2 * Look::margin, Look::margin, 2 * Look::margin, Look::margin);
    page->setSpacing(Look::gap);

    const std::pair<QRadioButton *, QString> steps[] = {
        {RBCheck_, u"RBCheck"_s}, {RBDownload_, u"RBDownload"_s}, {RBInstall_, u"RBInstall"_s}};
    for (const auto &[button, name] : steps) {
        button->setObjectName(name);
        connect(button, &QRadioButton::toggled, this, &_RParUpd::ModeClick);
        page->addWidget(button);
    }

    download_ = addFolderRow(downloadGroup_, u"Po pobraniu plik zapisać w"_s, proposed.downloads,
                             u"Wybór foldera w którym ma być zapisany pobrany plik"_s);
    downloadGroup_->layout()->addWidget(CBDownload2_);
    CBDownload2_->setObjectName(u"CBDownload2"_s);
    CBDownload2_->setChecked(proposed.removesDownload);

    copyGroup_->setLayout(new QVBoxLayout);
    copyGroup_->layout()->addWidget(CBKopia1_);
    CBKopia1_->setObjectName(u"CBKopia1"_s);
    CBKopia1_->setChecked(proposed.makesCopy);
    auto *copyFolder = new QWidget;
    copy_ =
        addFolderRow(copyFolder, u"w folderze"_s, proposed.copies,
                     u"Wybór foldera w którym ma być zapisana kopia aktualnej wersji programu"_s);
    copy_.name->setObjectName(u"copies"_s);
    copyGroup_->layout()->addWidget(copyFolder);
    copyFolder->setEnabled(proposed.makesCopy);
    connect(CBKopia1_, &QCheckBox::toggled, copyFolder, &QWidget::setEnabled);
    for (QWidget *group : {downloadGroup_, copyGroup_, copyFolder}) {
        group->layout()->setContentsMargins(0, 0, 0, 0);
        group->layout()->setSpacing(Look::gap);
    }
    page->addSpacing(Look::gap);
    page->addWidget(downloadGroup_);
    page->addSpacing(Look::gap);
    page->addWidget(copyGroup_);
    page->addStretch();

    auto *run = new QPushButton(u"&Wykonaj"_s);
    auto *cancel = new QPushButton(u"&Anuluj"_s);
    auto *help = new QPushButton(u"&Pomoc"_s);
    run->setDefault(true);
    connect(run, &QPushButton::clicked, this, &_RParUpd::accept);
    connect(cancel, &QPushButton::clicked, this, &QDialog::reject);
    connect(help, &QPushButton::clicked, this,
            [this] { ShowHelp(u"HelpUpdates"_s, services_, this); });
    auto *buttons = new QHBoxLayout;
    buttons->setContentsMargins(2 * Look::margin, Look::gap, 2 * Look::margin, Look::margin);
    buttons->setSpacing(Look::gap);
    buttons->addStretch();
    for (QPushButton *button : {run, cancel, help})
        buttons->addWidget(button);

    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->addWidget(KomLine_);
    auto *scrolled = new ScrolledPage(content);
    const int room = Look::onScreen(*this, maximumSize()).height();
    scrolled->setMaximumHeight(room - KomLine_->maximumHeight() - buttons->sizeHint().height());
    layout->addWidget(scrolled);
    layout->addLayout(buttons);
    layout->setSizeConstraint(QLayout::SetFixedSize); // it follows the step

    steps[proposed.step].first->setChecked(true);
    steps[proposed.step].first->setFocus();
}

_RParUpd::FolderRow _RParUpd::addFolderRow(QWidget *group, const QString &caption,
                                           const QString &folder, const QString &hint)
{
    const FolderRow row{new QLineEdit(QDir::toNativeSeparators(folder)),
                        new QCheckBox(u"utworzyć folder gdy nie istnieje"_s)};
    row.name->setMinimumWidth(420);
    row.mayCreate->setObjectName(u"mayCreate"_s);
    row.mayCreate->setChecked(true);
    auto *label = new QLabel(caption);
    label->setBuddy(row.name);
    auto *change = new QPushButton(u"Zmień"_s);
    change->setAutoDefault(false);
    change->setToolTip(hint);
    connect(change, &QPushButton::clicked, this, [=, this] {
        const QString chosen =
            services_.prompter.folder(this, {.title = hint, .folder = row.name->text()});
        if (!chosen.isEmpty())
            row.name->setText(QDir::toNativeSeparators(chosen));
    });
    auto *line = new QHBoxLayout;
    line->addWidget(row.name, 1);
    line->addWidget(change);
    auto *rows = new QVBoxLayout(group);
    rows->addWidget(label);
    rows->addLayout(line);
    rows->addWidget(row.mayCreate);
    return row;
}

void _RParUpd::ModeClick()
{
    KomLine_->Clear();
    downloadGroup_->setVisible(!RBCheck_->isChecked());
    CBDownload2_->setVisible(RBInstall_->isChecked());
    copyGroup_->setVisible(RBInstall_->isChecked());
}

UpdateChoices _RParUpd::choices() const
{
    return {.step = RBCheck_->isChecked()      ? UpdateChoices::Check
                    : RBDownload_->isChecked() ? UpdateChoices::Download
                                               : UpdateChoices::Install,
            .downloads = QDir::fromNativeSeparators(download_.name->text().trimmed()),
            .removesDownload = CBDownload2_->isChecked(),
            .makesCopy = RBInstall_->isChecked() && CBKopia1_->isChecked(),
            .copies = QDir::fromNativeSeparators(copy_.name->text().trimmed())};
}

void _RParUpd::accept()
{
    const UpdateChoices chosen = choices();
    const bool fetches = chosen.step != UpdateChoices::Check;
    if ((!fetches || isReady(download_)) && (!chosen.makesCopy || isReady(copy_)))
        QDialog::accept();
}

/// Or says what is wrong with it.
bool _RParUpd::isReady(const FolderRow &row)
{
    const QString name = row.name->text().trimmed();
    const QString folder = QDir::fromNativeSeparators(name);
    if (QDir::isAbsolutePath(folder) &&
        (QDir(folder).exists() || (row.mayCreate->isChecked() && QDir().mkpath(folder))))
        return true;
    const bool wasMade = row.mayCreate->isChecked() && !name.isEmpty();
    KomLine_->ShowError(
        0, (wasMade ? u"Nie można utworzyć foldera: "_s : u"Nie znaleziono foldera: "_s) + name);
    row.name->setFocus();
    row.name->selectAll();
    return false;
}
