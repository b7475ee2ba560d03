#include "forms/windows/field_options.h"

#include "toolkit/look.h"

#include <QCheckBox>
#include <QDialog>
#include <QDialogButtonBox>
#include <QLabel>
#include <QPushButton>
#include <QRegularExpression>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

namespace
{
struct Option {
    QStringView code;
    QStringView caption;
};
constexpr Option options[] = {
    {u"NP", u"pole nie może być \"puste\""},
    {u"P", u"pole musi być całkowicie zapełnione"},
    {u"WLD", u"wszystkie litery zamieniane są na duże"},
    {u"PLD", u"pierwsza litera zamieniana na dużą"},
    {u"NAKT", u"zakaz aktualizacji pola"},
    {u"N+", u"liczba nie może być dodatnia"},
    {u"N-", u"liczba nie może być ujemna"},
    {u"N0", u"liczba nie może być równa 0"},
};
} // namespace

std::optional<QString> chooseFieldOptions(const QString &present, QWidget *owner)
{
    static const QRegularExpression separators(u"[ ,]+"_s);
    const QStringList codes = present.toUpper().split(separators);

    QDialog dialog(owner);
    dialog.setObjectName(u"PnlOpcjePola"_s);
    dialog.setWindowTitle(u"Aktualnie ustawione opcje pola:"_s);
    auto *column = new QVBoxLayout(&dialog);
    column->setSpacing(Look::gap);
    auto *result = new QLabel;
    result->setObjectName(u"result"_s);
    QFont bold = result->font();
    bold.setBold(true);
    result->setFont(bold);
    column->addWidget(result);

    QList<QCheckBox *> boxes;
    const auto chosen = [&] {
        QStringList ticked;
        for (qsizetype i = 0; i < boxes.size(); ++i)
            if (boxes[i]->isChecked())
                ticked += options[i].code.toString();
        return ticked.join(u',');
    };
    const auto showChosen = [&] {
        const QString ticked = chosen();
        result->setText(ticked.isEmpty() ? u"Aktualnie wybrane opcje pola"_s : ticked);
    };
    for (const auto &[code, caption] : options) {
        auto *box = new QCheckBox(caption.toString());
        box->setObjectName(u"CB%1"_s.arg(boxes.size() + 1));
        box->setChecked(codes.contains(code));
        QObject::connect(box, &QCheckBox::toggled, result, [&showChosen] { showChosen(); });
        column->addWidget(box);
        boxes += box;
    }
    showChosen();

    auto *buttons = new QDialogButtonBox;
    buttons->addButton(u"Ustaw wybrane opcje"_s, QDialogButtonBox::AcceptRole)
        ->setObjectName(u"SBOpcjeOK"_s);
    buttons->addButton(u"Powrót bez zmiany opcji"_s, QDialogButtonBox::RejectRole)
        ->setObjectName(u"SBOpcjeNo"_s);
    QObject::connect(buttons, &QDialogButtonBox::accepted, &dialog, &QDialog::accept);
    QObject::connect(buttons, &QDialogButtonBox::rejected, &dialog, &QDialog::reject);
    column->addWidget(buttons);
    if (dialog.exec() != QDialog::Accepted)
        return {};
    return chosen();
}
