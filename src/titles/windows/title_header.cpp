#include "titles/windows/title_header.h"

#include "toolkit/elided_label.h"
#include "toolkit/look.h"

#include <QHBoxLayout>
#include <QLabel>

using namespace Qt::StringLiterals;

QLabel *makeTitleLabel(const QString &name, bool isStrong)
{
    auto *label = new ElidedLabel; // a window must not outgrow its screen because a title was sent
    label->setObjectName(name);
    QFont font = label->font();
    font.setBold(isStrong);
    label->setFont(font);
    return label;
}

static QHBoxLayout *lineOf(const std::initializer_list<QLabel *> &labels)
{
    auto *line = new QHBoxLayout;
    line->setSpacing(2 * Look::gap);
    for (QLabel *label : labels)
        line->addWidget(label);
    line->addStretch();
    return line;
}

TitleHeader::TitleHeader(const std::initializer_list<QLabel *> &title, QLabel *sum)
    : LabStat_(makeTitleLabel(u"LabStat"_s))
    , LabStat1_(makeTitleLabel(u"LabStat1"_s))
    , LabDok_Y_Akt_(makeTitleLabel(u"LabDok_Y_Akt"_s))
{
    LabDok_Y_Akt_->setToolTip(u"Wskaźnik - Dokument został zaktualizowany w stosunko do wersji "
                              "zarejestrowanej"_s);
    QHBoxLayout *first = lineOf(title);
    sum->setSizePolicy(QSizePolicy::Minimum, QSizePolicy::Preferred); // always whole
    first->addWidget(sum);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(Look::gap / 2);
    layout->addLayout(first);
    layout->addLayout(lineOf({LabStat_, LabStat1_, LabDok_Y_Akt_}));
}

void TitleHeader::showState(const TitleStatus &status, bool isRegistered, const QString &received)
{
    LabStat_->setText((status.IsApproved() ? u" Przeglądanie/drukowanie"_s : u" Edycja danych"_s) +
                      (isRegistered ? u" zarejestrowanego"_s : u" niezarejestrowanego"_s) +
                      u" dokumentu "_s);
    LabStat_->setStyleSheet(status.IsApproved() ? QString()
                                                : u"background: %1;"_s.arg(Look::warning.name()));
    QString way;
    if (status.IsSent())
        way = u"Wysłany do US "_s + DateToText(status.DtWys);
    if (status.IsReceiptConfirmed())
        way += received + DateToText(status.DtPotw);
    LabStat1_->setText(way);
}

void TitleHeader::showUpdated(bool isUpdated, const QString &word)
{
    LabDok_Y_Akt_->setText(word);
    LabDok_Y_Akt_->setVisible(isUpdated);
}
