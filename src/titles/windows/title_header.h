// The first two lines of the editors of titles: which title it is and what it claims, and below
// that its state. Other parts of the windows find the labels by their names.
#pragma once

#include "titles/title_status.h"

#include <QWidget>

class QLabel;

QLabel *makeTitleLabel(const QString &name, bool isStrong = false);

class TitleHeader : public QWidget
{
public:
    /// The sum stands at the end of the first line.
    TitleHeader(const std::initializer_list<QLabel *> &title, QLabel *sum);

    void showState(const TitleStatus &status, bool isRegistered, const QString &received);
    void showUpdated(bool isUpdated, const QString &word);

private:
    QLabel *LabStat_;
    QLabel *LabStat1_;
    QLabel *LabDok_Y_Akt_;
};
