// The bar at the top of a calculator: what it settles, the lists by which the user chooses how, and
// the button that calculates. Which lists there are, and what stands in them, says the calculator.
#pragma once

#include <QWidget>

class QAction;
class QBoxLayout;
class QComboBox;
class QLabel;
class QPushButton;

class CalculatorBar : public QWidget
{
    Q_OBJECT

public:
    CalculatorBar();

    /// "PP", and what it stands for.
    void setView(const QString &code, const QString &text);

    struct List {
        QString name;    ///< as an object: "CBTbOds"
        QString caption; ///< above it; the letter behind its "&" leads here with Alt
        QString hint;
        QStringList lines;
        int stretch = 1; ///< of the room that is left
    };
    /// The buttons of the commands stand behind it. It is chosen from by QComboBox::activated.
    QComboBox *addList(const List &list, const QList<QAction *> &commands = {});
    /// For a calculator that leaves no choice.
    void addCommands(const QString &caption, const QList<QAction *> &commands);
    /// Beside its icon, while it is the one that the user looks for.
    void showName(const QString &command, bool isShown);
    /// The rate in force, behind the first caption. The button `DispTabOds`,
    /// which shows the table, is red where the user has changed the table.
    void setRate(const QString &text, bool isUsersTable);

    /// The button stands out while there is something to calculate.
    void setResultIsCurrent(bool isCurrent);

Q_SIGNALS:
    void SBtnObliczClick();

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    void addGroup(const QString &caption, QComboBox *list, const QList<QAction *> &commands,
                  int stretch);
    void fit();

    QLabel *LabWidok_;
    QLabel *LabWidok1_;
    QLabel *LabStopa_;
    QWidget *rateCaption_ = nullptr; ///< before it
    QPushButton *SBtnOblicz_;
    QBoxLayout *groups_;
};
