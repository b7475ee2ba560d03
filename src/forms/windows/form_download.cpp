#include "forms/windows/form_download.h"

#include "toolkit/availability.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/scrolled_page.h"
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
    fetch_->setObjectName(u"BtnOK"_s);
    showTicked();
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
    auto *offered = new QWidget;
    offered->setLayout(list_);
    column->addWidget(new ScrolledPage(offered), 1);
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
                                       offer.transfer.message, u"Pobieranie definicji fomularzy"_s);
        return false;
    }
    for (const OfferedForm &form : forms_) {
        auto *box = new QCheckBox(u"Formularz: "_s + form.description +
                                  (form.isHere ? u" (pobrane)"_s : QString()));
        connect(box, &QCheckBox::toggled, this, &TGetForm_From_FTP::showTicked);
        list_->addWidget(box);
        boxes_ += box;
    }
    return true;
}

void TGetForm_From_FTP::showTicked()
{
    allow(*fetch_, std::ranges::any_of(boxes_, &QCheckBox::isChecked),
          u"Najpierw zaznacz formularze"_s);
}

/// Nothing is written before all that was asked for has come, or the user goes on without it.
void TGetForm_From_FTP::OKClick()
{
    std::vector<OfferedForm> ticked;
    for (size_t i = 0; i < forms_.size(); ++i)
        if (boxes_[qsizetype(i)]->isChecked())
            ticked.push_back(forms_[i]);
    std::vector<FetchedFiles> fetched;
    for (const OfferedForm &form : ticked) {
        auto files = fetch(form, fetched.size() + 1 == ticked.size());
        if (!files)
            return;
        fetched.push_back(std::move(*files));
    }
    for (size_t i = 0; i < ticked.size(); ++i)
        if (!save(ticked[i], fetched[i].files))
            break;
    accept();
}

/// No files of a form that failed; nothing when the user stops.
std::optional<FetchedFiles> TGetForm_From_FTP::fetch(const OfferedForm &form, bool isLast)
{
    FetchedFiles fetched =
        runBeside(this, services_.prompter, u"Pobieranie definicji formularza"_s,
                  [&](const TransferProgress &progress) { return server_.fetch(form, progress); });
    if (fetched.transfer)
        return fetched;
    constexpr int goOn = 2;
    const int answer = services_.prompter.MessQuestAskOwned(
        this,
        u"Wystąpił błąd podczas pobierania definicji formularza z serwera.\r\n%1\r\n\r\n%2"_s.arg(
            fetched.transfer.message,
            isLast ? u"Pobieranie definicji formularza zostało przerwane !"_s
                   : u"Czy kontynuować pobieranie definicji kolejnych formularzy ?"_s),
        caption, isLast ? u"D a l e j"_s : u"N i e|T a k"_s, 1, MessageIcon::Warning, true);
    if (answer != goOn)
        return {};
    return fetched;
}

/// False when the user doesn't want the other files any more.
bool TGetForm_From_FTP::save(const OfferedForm &form, const std::vector<FetchedFile> &files)
{
    if (files.empty())
        return true;
    const QString folder = folderOfForm(form, localFolder_);
    QDir().mkpath(folder);
    for (const FetchedFile &file : files) {
        const FileProblem problem = saveFetched(file, folder, services_.calendar);
        if (problem &&
            services_.prompter.MessQuestAskOwned(
                this,
                u"Wystąpił błąd podczas kopiowania pliku: \r\n\r\n%1\r\ndo: \r\n%2\r\n%3\r\n\r\n"
                "Kontynuować kopiowanie pozostałych plików ?"_s.arg(
                    file.name, QDir::toNativeSeparators(folder), problem.message()),
                u"-=-   Kopiowanie plików z serwera   -=-"_s, u"T a k|N i e"_s, 1,
                MessageIcon::Warning, true) != 1)
            return false;
    }
    return true;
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
