#include "forms/windows/form_download.h"

#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "updates/windows/beside.h"

#include <QCheckBox>
#include <QDir>
#include <QHBoxLayout>
#include <QLabel>
#include <QPushButton>

#include <algorithm>

using namespace Qt::StringLiterals;

static const QString caption = u"Pobieranie definicji formularzy"_s;

TGetForm_From_FTP::TGetForm_From_FTP(const FormServer &server, const QString &localFolder,
                                     const WindowServices &services, QWidget *owner)
    : QDialog(owner)
    , server_(server)
    , localFolder_(localFolder)
    , services_(services)
    , list_(new QVBoxLayout)
    , folder_(new QLabel(QDir::toNativeSeparators(localFolder)))
    , fetch_(new QPushButton(u"Pobierz zaznaczone"_s))
{
    setWindowTitle(caption);
    fetch_->setEnabled(false);
    auto *change = new QPushButton(u"Zmień folder lokalny"_s);
    auto *back = new QPushButton(u"Powrót"_s);
    connect(fetch_, &QPushButton::clicked, this, &TGetForm_From_FTP::OKClick);
    connect(change, &QPushButton::clicked, this, &TGetForm_From_FTP::BtnChangeLLPClick);
    connect(back, &QPushButton::clicked, this, &QDialog::reject);

    auto *folder = new QHBoxLayout;
    folder->addWidget(folder_, 1);
    folder->addWidget(change);
    auto *buttons = new QHBoxLayout;
    buttons->addStretch();
    buttons->addWidget(fetch_);
    buttons->addWidget(back);
    auto *column = new QVBoxLayout(this);
    column->setSpacing(Look::margin);
    column->addWidget(
        new QLabel(u"Zaznacz formularze których definicje mają być pobrane z serwera,\n"
                   "następnie \"kliknij\" \"Pobierz zaznaczone\""_s));
    column->addLayout(list_);
    column->addWidget(new QLabel(u"Folder lokalny w którym zapisane zostaną pobrane formularze"_s));
    column->addLayout(folder);
    column->addLayout(buttons);
}

bool TGetForm_From_FTP::Open()
{
    const FormServer::Offer offer = runBeside(parentWidget(), services_.prompter, caption,
                                              [this](const TransferProgress &progress) {
                                                  return server_.offered(localFolder_, progress);
                                              });
    forms_ = offer.forms;
    if (forms_.empty()) {
        services_.prompter.MsgBoxError(u"Na serwerze nie znaleziono definicji formularzy"_s,
                                       offer.transfer.message, caption);
        return false;
    }
    for (const OfferedForm &form : forms_) {
        auto *box = new QCheckBox(u"Formularz: "_s + form.description +
                                  (form.isHere ? u" (pobrane)"_s : QString()));
        connect(box, &QCheckBox::toggled, this,
                [this] { fetch_->setEnabled(std::ranges::any_of(boxes_, &QCheckBox::isChecked)); });
        list_->addWidget(box);
        boxes_ += box;
    }
    return true;
}

void TGetForm_From_FTP::OKClick()
{
    for (size_t i = 0; i < forms_.size(); ++i) {
        if (!boxes_[qsizetype(i)]->isChecked())
            continue;
        const TransferResult result =
            runBeside(this, services_.prompter, u"Pobieranie definicji formularza"_s,
                      [&](const TransferProgress &progress) {
                          return server_.save(forms_[i], localFolder_, progress);
                      });
        if (!result &&
            services_.prompter.MessQuestAskOwned(
                this,
                u"Wystąpił błąd podczas pobierania definicji formularza z serwera.\r\n"
                "%1\r\n\r\nCzy kontynuować pobieranie definicji kolejnych formularzy ?"_s.arg(
                    result.message),
                caption, u"N i e|T a k"_s, 1, MessageIcon::Warning, true) != 2)
            return;
    }
    accept();
}

void TGetForm_From_FTP::BtnChangeLLPClick()
{
    const QString chosen = services_.prompter.folder(
        this, {.title = u"Wybór foldera w którym zapisane będą pobrane formularze"_s,
               .folder = localFolder_});
    if (chosen.isEmpty())
        return;
    localFolder_ = chosen;
    folder_->setText(QDir::toNativeSeparators(chosen));
}
