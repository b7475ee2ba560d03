// The bar on which the parts of an official form stand: a click, or Ctrl with the number of its
// place, leads to the part, and a tick tells that it is filled in.
#pragma once

#include <QStringList>
#include <QWidget>

#include <functional>
#include <vector>

class QToolButton;

struct PartLabel {
    QString text;
    QString hint;
};

class PartBar : public QWidget
{
    Q_OBJECT

public:
    explicit PartBar(QWidget *parent = nullptr);

    /// Counted from 0, in the order of the bar.
    std::function<void(int part)> OnPart;
    std::function<void()> OnBegin;
    std::function<void()> OnEnd;

    void setParts(const std::vector<PartLabel> &parts);
    void setComplete(int part, bool complete);

private:
    QToolButton *addButton(const QString &text, const QString &hint,
                           const std::function<void()> &routine);

    std::vector<QToolButton *> parts_;
    QToolButton *end_;
};
