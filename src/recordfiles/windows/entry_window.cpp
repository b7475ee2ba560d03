#include "recordfiles/windows/entry_window.h"

#include "platform/settings.h"
#include "recordfiles/windows/record_lock.h"
#include "toolkit/availability.h"
#include "toolkit/look.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QActionGroup>
#include <QLabel>
#include <QMenu>
#include <QScrollArea>
#include <QToolBar>
#include <QToolButton>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

EntryWindow::EntryWindow(TSLVELT &registry, SkorowidzDesc &dictionary, const QString &startKey,
                         QWidget *owner)
    : TFvl_dc3(registry, dictionary,
               {u"Czy zastąpić dokument w słowniku ?"_s, u"Czy usunąć dokument ze słownika ?"_s},
               owner)
    , panel_(new _TRPar(entry_, services_.calendar))
    , ImageRezerwowany(new QLabel)
    , TBtnNumer(new QToolButton)
{
    makeIdentifierMenu();
    panel_->setContentsMargins(2 * Look::margin, Look::margin, 2 * Look::margin, Look::margin);
    panel_->OnStatusError = [this](int code, const QString &text) {
        status_->ShowError(code, text);
    };
    panel_->OnEscape = [this](_TRPar &) { reject(); };
    panel_->RecordToControlsNoZeros();
    auto *scroll = new QScrollArea;
    scroll->setWidget(panel_);
    scroll->setWidgetResizable(true);
    scroll->setFrameShape(QFrame::NoFrame);
    scroll->setFocusPolicy(Qt::NoFocus);
    column_->addWidget(scroll, 1);

    ImageRezerwowany->setPixmap(Look::icon(u"edit"_s).pixmap(16));
    ImageRezerwowany->setToolTip(u"Dokument zarezerwowany do edycji"_s);
    auto *mode = new QHBoxLayout;
    mode->setContentsMargins(Look::gap, Look::gap, Look::gap, Look::gap);
    mode->addStretch(1);
    mode->addWidget(ImageRezerwowany);
    mode->addWidget(LabEdit);
    column_->addLayout(mode);
    resize(Look::onScreen(*this, {720, std::max(300, panel_->heightForWidth(720) + 180)}));

    if (!startKey.isEmpty()) {
        if (gateway_.Table.TopSeekKey(startKey)) {
            loadEntries({gateway_.Table.position()});
            showEntries();
        } else {
            panel_->SetFieldText(keyColumn(), startKey);
        }
    }
    updateMenus();
    panel_->FocusField(1);
}

/// An identifier alone is typed to look for its entry.
bool EntryWindow::isModified() const
{
    if (!panel_->Modified() || !state_.isNew())
        return panel_->Modified();
    for (int n = 1; n <= entry_.Count(); ++n) {
        if (n != keyColumn() && !panel_->IsFieldEmpty(n))
            return true;
    }
    return false;
}

QString EntryWindow::currentKey() const
{
    return panel_->GetFieldText(keyColumn()).trimmed();
}

void EntryWindow::clearEntries()
{
    opened_ = {};
    panel_->ClearAll();
    panel_->ClearModified();
    panel_->EnableAll();
    panel_->FocusField(1);
}

/// The fields hold the entry that is edited from now on.
void EntryWindow::openEntry()
{
    const QString name = gateway_.nameOf(entry_);
    opened_ = {gateway_.seen(entry_).position, name};
    state_.AttachLock(std::make_unique<RecordLock>(
        registry_.reservations,
        u"%1.%2"_s.arg(dictionary_.file()->path, QString::number(opened_.position))));
    state_.OpenDok(name.isEmpty() ? u"-"_s : name, true);
}

/// Under another identifier the entry is a new one, which must not touch what stands there.
bool EntryWindow::isOpened() const
{
    return opened_.position > 0 && gateway_.seen(entry_).position == opened_.position;
}

void EntryWindow::showEntries()
{
    list_.Rewind();
    if (!list_.Next())
        return;
    panel_->RecordToControlsNoZeros();
    panel_->ClearModified();
    gateway_.forgetSeen();
    gateway_.noteSeen(entry_, listed_.front());
    openEntry();
    panel_->EnableAll(!state_.isReadOnly()); // what cannot be kept is not typed
    panel_->FocusField(1);
    // "w" marks a warning, "e" an error.
    const QString reason = state_.GetLockInfo();
    if (reason.startsWith(u'w'))
        status_->ShowWarning(reason.sliced(1));
    else if (!reason.isEmpty())
        status_->ShowError(0, reason.sliced(1));
}

bool EntryWindow::readEntries(Tag tag)
{
    if (tag == Delete) {
        constexpr int wrongKey = 114;
        panel_->ControlsToRecord();
        if (!isOpened()) {
            status_->ShowError(wrongKey);
            return false;
        }
    } else {
        panel_->OnRecordCheck = [&](_TRPar &) { return verdictOnKey(isOpened() ? tag : Insert); };
        const bool ok = panel_->CheckAllFields();
        panel_->OnRecordCheck = {};
        if (!ok)
            return false;
    }
    list_.Append();
    return true;
}

void EntryWindow::entriesWritten(Tag tag)
{
    if (tag == Delete) {
        clearEntries();
        state_.Reset();
        return;
    }
    panel_->ClearModified();
    list_.First();
    if (tag == Insert && TakesOnOK) {
        takenKey_ = entry_.GetTrimText(keyColumn());
        accept();
        return;
    }
    // What was new is an entry now, and stays with this user.
    if (!isOpened())
        openEntry();
    state_.modified = false;
}

void EntryWindow::updateMenus()
{
    TFvl_dc3::updateMenus();
    const QString whyNot = state_.isReadOnly() ? u"dokument jest tylko przeglądany"_s
                           : state_.isNew()    ? u"tej pozycji nie ma jeszcze w słowniku"_s
                                               : u"ta pozycja jest już w słowniku"_s;
    allow(*commands_[Insert], state_.CanAdd(), whyNot);
    allow(*commands_[Replace], state_.CanUpdate(), whyNot);
    allow(*commands_[Delete], state_.CanDelete(), whyNot);
    allow(*pdfMenu_->menuAction(), state_.CanUpdate(), whyNot);
    TBtnNumer->setEnabled(!state_.isReadOnly() && gateway_.Table.keyFields().size() == 1 &&
                          panel_->CurrentField() == keyColumn());
    ImageRezerwowany->setVisible(state_.isReserved() || state_.isNew());
    LabEdit->setText(state_.isReadOnly() ? u"Przeglądanie dokumentu"_s : u"Edycja dokumentu"_s);
}

// --- Free identifiers

void EntryWindow::makeIdentifierMenu()
{
    TBtnNumer->setText(u"&Identyfikator"_s);
    TBtnNumer->setToolTip(u"Wstawia wolny identyfikator, gdy kursor jest w polu klucza"_s);
    TBtnNumer->setPopupMode(QToolButton::MenuButtonPopup);
    auto *menu = new QMenu(TBtnNumer);
    auto *rules = new QActionGroup(menu);
    const auto add = [&](const QString &text, bool first) {
        QAction *rule = menu->addAction(text, this, [this, first] {
            chooseRule(first);
            Identyfikator();
        });
        rule->setCheckable(true);
        rules->addAction(rule);
        return rule;
    };
    QAction *TMI_NWI = add(u"Następy wolny"_s, false);
    TMI_PWI = add(u"Pierwszy wolny"_s, true);
    const bool isFirst =
        services_.settings.ReadBoolValue(u"Slowniki\\"_s + dictionary_.name(), u"FirstFree"_s)
            .value_or(false);
    (isFirst ? TMI_PWI : TMI_NWI)->setChecked(true);
    TBtnNumer->setMenu(menu);
    connect(TBtnNumer, &QToolButton::clicked, this, &EntryWindow::Identyfikator);
    tools_->addWidget(TBtnNumer);
    panel_->OnFieldEnter = [this](_TRPar &) { updateMenus(); };
}

/// The rule stays with the dictionary.
void EntryWindow::chooseRule(bool first)
{
    services_.settings.WriteBoolValue(u"Slowniki\\"_s + dictionary_.name(), u"FirstFree"_s, first);
}

void EntryWindow::Identyfikator()
{
    const std::optional<QString> key = TMI_PWI->isChecked() ? gateway_.FirstFreeKey(currentKey())
                                                            : gateway_.NextFreeKey(currentKey());
    if (key)
        panel_->SetFieldText(keyColumn(), *key);
    else
        status_->ShowError(0, u"Nie można wyznaczyć następnego wolnego identyfikatora"_s);
}
