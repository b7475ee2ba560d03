#include "toolkit/dictionary_picker.h"

#include "core/windows1250.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QListWidget>
#include <QScreen>
#include <QScrollBar>
#include <QTimer>
#include <QToolButton>
#include <QVBoxLayout>

#include <algorithm>

using namespace Qt::StringLiterals;

static constexpr int shownLines = 14;

/// Takes the second click of whoever is used to clicking twice: the list is gone by then, and the
/// button below it would be pressed.
class SecondClick : public QObject
{
public:
    SecondClick()
        : QObject(qApp)
    {
        qApp->installEventFilter(this);
        QTimer::singleShot(QApplication::doubleClickInterval(), this, &QObject::deleteLater);
    }

protected:
    bool eventFilter(QObject *, QEvent *event) override
    {
        const bool isSecond = event->type() == QEvent::MouseButtonDblClick;
        if (isSecond || event->type() == QEvent::MouseButtonPress)
            qApp->removeEventFilter(this);
        return isSecond;
    }
};

QString pickerTitle(const QString &dictionary, int longestLine)
{
    if (longestLine >= dictionary.size() + 10)
        return u" Słownik: "_s + dictionary;
    if (longestLine >= dictionary.size() + 3)
        return u" S:"_s + dictionary;
    return dictionary;
}

_TSlownik_OWL::_TSlownik_OWL(const SlownikHandle &dictionary, QWidget *field)
    : QFrame(field, Qt::Popup)
    , dictionary_(dictionary)
    , field_(field)
    , list_(new QListWidget)
{
    setAttribute(Qt::WA_DeleteOnClose);
    setFrameShape(QFrame::StyledPanel);

    const QStringList lines = FillPOWlLines(dictionary);
    const auto longest =
        std::max_element(lines.begin(), lines.end(),
                         [](const QString &a, const QString &b) { return a.size() < b.size(); });

    auto *title = new QLabel(
        pickerTitle(dictionary.title, longest == lines.end() ? 0 : int(longest->size())));
    QFont bold = title->font();
    bold.setBold(true);
    title->setFont(bold);

    auto *close = new QToolButton;
    close->setText(u"X"_s);
    close->setAutoRaise(true);
    close->setFocusPolicy(Qt::NoFocus);
    connect(close, &QToolButton::clicked, this, [this] { Choose(false); });

    list_->setFont(field->font());
    list_->setUniformItemSizes(true);
    list_->setFrameShape(QFrame::NoFrame);
    list_->setAccessibleName(dictionary.title);
    list_->addItems(lines);
    list_->installEventFilter(this);
    connect(list_, &QListWidget::itemClicked, this, [this] {
        new SecondClick;
        Choose(true);
    });
    setFocusProxy(list_);

    auto *header = new QHBoxLayout;
    header->addWidget(title, 1);
    header->addWidget(close);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(1, 1, 1, 1);
    layout->setSpacing(0);
    layout->addLayout(header);
    layout->addWidget(list_);
}

/// Of a range, its first key.
QString _TSlownik_OWL::keyText(int row) const
{
    const QByteArray &key = dictionary_.entries().at(row).key;
    return Windows1250::toText(ValueToText(dictionary_.keyField().format(), key.constData()))
        .trimmed();
}

/// Below the field, or above it where there is more room.
QRect _TSlownik_OWL::place() const
{
    const QRect screen = field_->screen()->availableGeometry();
    const QRect field(field_->mapToGlobal(QPoint(0, 0)), field_->size());
    const int line = std::max(1, list_->sizeHintForRow(0));
    const int header = layout()->itemAt(0)->sizeHint().height() + 2;
    const int lines = std::clamp(list_->count(), 3, shownLines);
    QRect place(
        field.bottomLeft() + QPoint(0, 1),
        QSize(list_->sizeHintForColumn(0) + list_->verticalScrollBar()->sizeHint().width() + 8,
              header + lines * line + 4));
    place.setWidth(std::clamp(
        place.width(), std::min(layout()->minimumSize().width(), screen.width()), screen.width()));
    if (place.bottom() > screen.bottom() &&
        field.top() - screen.top() > screen.bottom() - field.bottom())
        place.moveBottom(field.top() - 1);
    place.moveLeft(std::clamp(place.left(), screen.left(),
                              std::max(screen.left(), screen.right() + 1 - place.width())));
    return place.intersected(screen);
}

void _TSlownik_OWL::Popup(const QString &typed, Choice choose)
{
    choose_ = std::move(choose);
    int current = 0;
    const QString key = typed.trimmed();
    for (int row = 0; row < list_->count() && !key.isEmpty(); ++row) {
        if (keyText(row).compare(key, Qt::CaseInsensitive) == 0)
            current = row;
    }
    list_->setCurrentRow(current);
    setGeometry(place());
    // Before it shows, so that the field sees a popup open and is not left.
    list_->setFocus(Qt::PopupFocusReason);
    show();
}

void _TSlownik_OWL::Choose(bool accept)
{
    const int row = list_->currentRow();
    const bool chosen = accept && row >= 0;
    const QString key = chosen ? keyText(row) : QString();
    const Choice choose = std::move(choose_);
    close();
    if (chosen && choose)
        choose(key);
}

bool _TSlownik_OWL::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() != QEvent::KeyPress)
        return QFrame::eventFilter(watched, event);
    const auto *key = static_cast<QKeyEvent *>(event);
    switch (key->key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
        if (!typing_.takes(true))
            Choose(true);
        return true;
    case Qt::Key_F1: Choose(true); return true;
    case Qt::Key_Escape: Choose(false); return true;
    default: break;
    }
    if (key->text().isEmpty() || !key->text().at(0).isPrint())
        return false;
    return typing_.takes(false);
}

/// A press on the field that opened the list only closes it; elsewhere it counts there, too.
void _TSlownik_OWL::mousePressEvent(QMouseEvent *event)
{
    const QPoint inField = field_->mapFromGlobal(event->globalPosition().toPoint());
    setAttribute(Qt::WA_NoMouseReplay, field_->rect().contains(inField));
    QFrame::mousePressEvent(event);
}
