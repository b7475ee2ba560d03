#include "toolkit/input_filter.h"

#include "core/windows1250.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLineEdit>
#include <QRegularExpression>

#include <algorithm>
#include <utility>

using namespace Qt::StringLiterals;

bool isTyped(const QKeyEvent &key)
{
    const auto held = key.modifiers() & (Qt::ControlModifier | Qt::AltModifier);
    return !key.text().isEmpty() && key.text().at(0).isPrint() &&
           (!held || held == (Qt::ControlModifier | Qt::AltModifier));
}

QString asTyped(QString value, ValueType type)
{
    std::replace_if(
        value.begin(), value.end(), [](QChar c) { return c.isSpace(); }, u' ');
    const QString trimmed = value.trimmed();
    if (isPackedDate(type) || isDateRec(type)) {
        static const QRegularExpression more(u"(?<=\\d)( ?r\\.?|[ T]\\d\\d:\\d\\d.*)$"_s);
        return QString(trimmed).remove(more); // "12.05.2024 r.", "2024-05-12 00:00:00"
    }
    for (const QStringView currency : {u"zł", u"PLN"}) {
        if (isNumber(type) && trimmed.endsWith(currency, Qt::CaseInsensitive))
            return trimmed.chopped(currency.size()).trimmed();
    }
    return value;
}

InputFilter::InputFilter(QLineEdit *box)
    : QValidator(box)
    , box_(box)
    , before_(box->text())
{
    box->setValidator(this);
    box->installEventFilter(this);
    connect(box, &QLineEdit::textChanged, this, [this](const QString &text) { before_ = text; });
    connect(box, &QLineEdit::inputRejected, this, [] { QApplication::beep(); });
}

void InputFilter::setField(const PoleDesc &field)
{
    type_ = field.ValueType;
    width_ = isText(type_) ? field.Width : ShortText::capacity;
    chars_ = InputCharsOfType(type_);
}

void InputFilter::show(const QString &text)
{
    showing_ = true;
    box_->setText(text);
    showing_ = false;
}

/// A letter with Alt is meant for a menu. Where none has it, Qt would write it into the box.
/// And of a date or an amount a double click would select a part, the rest of which stayed.
bool InputFilter::eventFilter(QObject *box, QEvent *event)
{
    if (event->type() == QEvent::MouseButtonDblClick)
        isDoubleClick_ = !isText(type_);
    else if (event->type() == QEvent::MouseButtonRelease && std::exchange(isDoubleClick_, false))
        box_->selectAll();
    if (event->type() != QEvent::KeyPress)
        return QValidator::eventFilter(box, event);
    const auto &key = *static_cast<QKeyEvent *>(event);
    const bool isForMenu = key.modifiers() & Qt::AltModifier && !key.text().isEmpty() &&
                           key.text().at(0).isPrint() && !isTyped(key);
    if (isForMenu)
        event->ignore();
    return isForMenu;
}

/// What came from elsewhere often brings more along than the value.
QString InputFilter::cleaned(QString added) const
{
    while (added.endsWith(u'\n') || added.endsWith(u'\r'))
        added.chop(1);
    return asTyped(added, type_);
}

bool InputFilter::accepts(const QString &added) const
{
    if (!isText(type_))
        return true;
    if (const qsizetype place = Windows1250::firstRefused(added); place >= 0) {
        Q_EMIT refused(u"Znaku \"%1\" nie można zapisać, wpisz podobny"_s.arg(added[place]));
        return false;
    }
    return std::all_of(added.cbegin(), added.cend(), [this](QChar c) { return chars_.accepts(c); });
}

QValidator::State InputFilter::validate(QString &text, int &cursor) const
{
    if (showing_)
        return Acceptable;

    // A change leaves what stands behind the cursor and adds a run that ends there. Only that run
    // is judged, so that a text with a strange character in it can still be mended.
    const qsizetype behind = text.size() - cursor;
    const auto same =
        std::mismatch(before_.cbegin(), before_.cend(), text.cbegin(), text.cbegin() + cursor);
    const qsizetype start = std::min<qsizetype>(same.second - text.cbegin(),
                                                std::max<qsizetype>(0, before_.size() - behind));
    QString added = text.mid(start, cursor - start);
    if (added.isEmpty())
        return Acceptable;

    if (added.size() > 1)
        added = cleaned(added);
    const qsizetype room = std::max<qsizetype>(0, width_ - start - behind);
    const bool isTooLong = added.size() > room;
    if (isTooLong)
        Q_EMIT refused(u"Tekst nie zmieścił się cały. Znaków w tym polu: %1"_s.arg(width_));
    if (isTooLong && isText(type_))
        added.truncate(room); // a long remark may lose its end
    text.replace(start, cursor - start, added);
    cursor = int(start + added.size());
    return !added.isEmpty() && added.size() <= room && accepts(added) ? Acceptable : Invalid;
}
