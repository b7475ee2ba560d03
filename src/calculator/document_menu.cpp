#include "calculator/document_menu.h"

#include "calculator/document_session.h"
#include "core/polish_letters.h"
#include "toolkit/look.h"

#include <QDir>

using namespace Qt::StringLiterals;

/// A path as a menu shows it.
static QString caption(const QString &path)
{
    return QDir::toNativeSeparators(path).replace(u'&', u"&&"_s);
}

DocumentMenu::DocumentMenu(DocumentSession &session, QWidget *window)
    : QMenu(u"&DOKUMENT"_s, window)
    , TMINowy(add(u"TMINowy"_s, u"Nowy"_s, u"new"_s))
    , TMILoadDokTXT(add(u"TMILoadDokTXT"_s, u"Pobierz dokument z pliku tekstowego"_s, u"open"_s))
    , TMISaveDokTxt(add(u"TMISaveDokTxt"_s, u"Zapisz dokument do pliku tekstowego"_s, u"save"_s))
    , TMISaveAsDokTxt(add(u"TMISaveAsDokTxt"_s, u"Zapisz jako ..."_s, u"save-as"_s))
    , TMIAnonymizeSaveAsDokTxt(add(u"TMIAnonymizeSaveAsDokTxt"_s,
                                   u"Usuń z zestawu dane osobowe i zapisz plik jako ..."_s))
    , session_(session)
{
    TMINowy->setToolTip(u"Nowy dokument"_s);
    TMINowy->setShortcuts({Qt::Key_F3, Qt::CTRL | Qt::Key_N});
    TMILoadDokTXT->setShortcuts({Qt::CTRL | Qt::Key_F5, Qt::CTRL | Qt::Key_O});
    connect(TMINowy, &QAction::triggered, &session, &DocumentSession::newDocument);
    connect(TMILoadDokTXT, &QAction::triggered, &session, [&session] { session.open(); });
    connect(TMISaveDokTxt, &QAction::triggered, &session, &DocumentSession::save);
    connect(TMISaveAsDokTxt, &QAction::triggered, &session, &DocumentSession::saveAs);
    connect(TMIAnonymizeSaveAsDokTxt, &QAction::triggered, &session,
            &DocumentSession::saveWithoutPersonalData);

    addSeparator();
    constexpr int shownDocuments = 8;
    for (int number = 1; number <= shownDocuments; ++number) {
        QAction *item = add(u"TmiHOD%1"_s.arg(number), {});
        connect(item, &QAction::triggered, &session,
                [&session, item] { session.open(item->data().toString()); });
        recentDocuments_ += item;
    }
    TMIClearHOD_ = add(u"TMIClearHOD"_s, u"\"Wyczyść\" historię otwieranych dokumentów"_s);
    connect(TMIClearHOD_, &QAction::triggered, &session,
            [&session] { session.recentDocuments.clear(); });

    addSeparator();
    TmiFldBase_ = add(u"TmiFldBase"_s, u"Folder DOMOWY:  "_s + caption(session.homeFolder()));
    TmiFldBase_->setEnabled(false);
    TMIFldBr_ = addMenu(QString());
    TMIFldBr_->setObjectName(u"TMIFldBr"_s);

    connect(this, &QMenu::aboutToShow, this, &DocumentMenu::showRecentDocuments);
    connect(this, &QMenu::aboutToShow, this, &DocumentMenu::showFolders);
    connect(&session, &DocumentSession::stateChanged, this, &DocumentMenu::refresh);
    refresh();
}

QAction *DocumentMenu::add(const QString &name, const QString &text, const QString &icon)
{
    QAction *action = addAction(text);
    action->setObjectName(name);
    if (!icon.isEmpty())
        action->setIcon(Look::icon(icon));
    return action;
}

void DocumentMenu::refresh()
{
    const bool hasFile = !session_.currentFile().isEmpty();
    const QKeySequence save = Qt::CTRL | Qt::Key_S; // asks for the name where there is none
    TMISaveDokTxt->setEnabled(hasFile);
    TMISaveDokTxt->setToolTip(hasFile ? QString()
                                      : u"%1: dokument nie ma jeszcze pliku, wybierz \"%2\""_s.arg(
                                            TMISaveDokTxt->text(), TMISaveAsDokTxt->text()));
    TMISaveDokTxt->setShortcut(hasFile ? save : QKeySequence());
    TMISaveAsDokTxt->setShortcut(hasFile ? QKeySequence() : save);
}

void DocumentMenu::showRecentDocuments()
{
    const QStringList paths = session_.recentDocuments.paths();
    for (qsizetype i = 0; i < recentDocuments_.size(); ++i) {
        QAction *item = recentDocuments_[i];
        const QString path = paths.value(i);
        item->setText(u"%1.%2"_s.arg(QString::number(i + 1), caption(path)));
        item->setData(path);
        item->setVisible(!path.isEmpty());
    }
    TMIClearHOD_->setEnabled(!paths.isEmpty());
}

void DocumentMenu::showFolders()
{
    const QString current = session_.currentFolder();
    TMIFldBr_->setTitle(u"Folder  BIEŻĄCY:  "_s + caption(current));
    TMIFldBr_->clear();

    QAction *home = TMIFldBr_->addAction(u"Zmień na DOMOWY"_s, &session_, &DocumentSession::goHome);
    home->setObjectName(u"TMISetDefFld"_s);
    home->setEnabled(!EqualNoCase(current, session_.homeFolder()));

    const QStringList folders = session_.recentFolders.paths();
    for (const QString &folder : folders)
        TMIFldBr_->addAction(caption(folder), &session_,
                             [this, folder] { session_.chooseFolder(folder); });

    QAction *clear = TMIFldBr_->addAction(u"\"Wyczyść\" historię wybieranych folderów"_s, &session_,
                                          [this] { session_.recentFolders.clear(); });
    clear->setObjectName(u"TMIClearHOF"_s);
    clear->setEnabled(!folders.isEmpty());
}
